/*
 * Registers two pages, one that opens the system's dialogs and one that asks for the computer's
 * printers. A trial runs one call in a lambda and returns the outcome as text, empty where a
 * dialog reports false. The dialog trials share a single nvo_commdlg, so a field that one of them
 * sets is still in place when the next one starts.
 */
#include "tests/gallery/gallery.h"
#include "zu_base/commdlg/n_printer.h"
#include "zu_base/commdlg/nvo_commdlg.h"

namespace {

struct dialogs : gallery::page {
    using page::page;
    nvo_commdlg dialog;
    long colour = 255;
    gallery::trial t1{*this, "opendialog", [this] {
                          // Captions and patterns alternate, parted by tabs; a semicolon parts two
                          // patterns under the same caption.
                          dialog.filter = "图片\t*.png;*.jpg\t所有文件\t*.*";
                          dialog.flags = nvo_commdlg::ofn_allowmultiselect;
                          return dialog.opendialog() ? dialog.pathname + "\\" + dialog.filename : "";
                      }};
    gallery::trial t2{*this, "savedialog", [this] { return dialog.savedialog() ? dialog.filename : ""; }};
    gallery::trial t3{*this, "fontdialog", [this] {
                          // Clears the multiselect flag that the opendialog trial may have left in
                          // the shared object.
                          dialog.flags = 0;
                          return dialog.fontdialog() ? dialog.facename : "";
                      }};
    gallery::trial t4{*this, "of_choosecolor",
                      [this] { return dialog.of_choosecolor(colour) ? QString::number(colour) : ""; }};
    gallery::trial t5{*this, "browseforfolder", [this] { return dialog.browseforfolder(holder(), "选择文件夹"); }};
    gallery::trial t6{*this, "printdialog", [this] {
                          dialog.flags = nvo_commdlg::pd_pagenums;
                          // With frompage 2 and topage 5 this reads "2 to 5".
                          return dialog.printdialog() ? QString{"%1 to %2"}.arg(dialog.frompage).arg(dialog.topage)
                                                      : "";
                      }};
};
const gallery::entry<dialogs> e1{"nvo_commdlg", "The system's dialogs"};

struct printer : gallery::page {
    using page::page;
    n_printer printers;
    // The vector is filled through the reference and then copied to a QStringList, which has join;
    // an empty list gives an empty text.
    gallery::trial t1{*this, "of_getprinterlist", [this] {
                          std::vector<QString> names;
                          printers.of_getprinterlist(names);
                          return QStringList(names.begin(), names.end()).join(", ");
                      }};
    gallery::trial t2{*this, "of_gethostprinter", [this] { return printers.of_gethostprinter(); }};
    gallery::trial t3{*this, "of_pagesetup", [this] {
                          long left = 0, right = 0, top = 0, bottom = 0;
                          return QString::number(printers.of_pagesetup(0, left, right, top, bottom));
                      }};
};
const gallery::entry<printer> e2{"n_printer", "The printers of this computer and their settings"};

}  // namespace
