/*
 * One object serves as both question and answer for the dialogs: a caller fills the public fields,
 * runs a dialog method and reads the same fields again. The fields are shared between the kinds of
 * dialog, so values set for one are still there when the next is run. `flags` in particular means
 * something else for each family of constants: 1 is `ofn_readonly`, `pd_selection` or
 * `cf_screenfonts`. The commands for printers come in by public inheritance and work without these
 * fields.
 */
#pragma once

#include <QStringList>
#include <array>

#include "host/window/window.h"
#include "zu_base/commdlg/printer_commands.h"

/// The system's dialogs. What they begin with is set here before, and what the user chose is read here after them.
class nvo_commdlg : public printer_commands {
public:
    // For the dialogs for files, printing and fonts; they add up. Those that mean nothing here are ignored.
    static constexpr long ofn_readonly = 1, ofn_overwriteprompt = 2, ofn_hidereadonly = 4, ofn_nochangedir = 8,
                          ofn_showhelp = 16, ofn_enablehook = 32, ofn_enabletemplate = 64,
                          ofn_enabletemplatehandle = 128, ofn_novalidate = 256, ofn_allowmultiselect = 512,
                          ofn_extensiondifferent = 1024, ofn_pathmustexist = 2048, ofn_filemustexist = 4096,
                          ofn_createprompt = 8192, ofn_shareaware = 16384, ofn_noreadonlyreturn = 32768,
                          ofn_notestfilecreate = 65536, ofn_nonetworkbutton = 131072, ofn_nolongnames = 262144,
                          ofn_explorer = 524288, ofn_nodereferencelinks = 1048576, ofn_longnames = 2097152;
    // `pd_allpages` is 0 and cannot be found with a mask; it holds when neither `pd_selection` nor
    // `pd_pagenums` is set. The two names with 262144 are one bit and cannot be told apart.
    static constexpr long pd_allpages = 0, pd_selection = 1, pd_pagenums = 2, pd_noselection = 4, pd_nopagenums = 8,
                          pd_collate = 16, pd_printtofile = 32, pd_printsetup = 64, pd_nowarning = 128,
                          pd_returndc = 256, pd_returnic = 512, pd_returndefault = 1024, pd_showhelp = 2048,
                          pd_enableprinthook = 4096, pd_enablesetuphook = 8192, pd_enableprinttemplate = 16384,
                          pd_enablesetuptemplate = 32768, pd_enableprinttemplatehandle = 65536,
                          pd_enablesetuptemplatehandle = 131072, pd_usedevmodecopies = 262144,
                          pd_usedevmodecopiesandcollate = 262144, pd_disableprinttofile = 524288,
                          pd_hideprinttofile = 1048576, pd_nonetworkbutton = 2097152;
    // `cf_both` is two bits, 1 + 2, so a test for it must compare the masked value with 3; a
    // result other than zero shows only that one of them is set. 1024 and 2048 have two names
    // each.
    static constexpr long cf_screenfonts = 1, cf_printerfonts = 2, cf_both = 3, cf_showhelp = 4, cf_enablehook = 8,
                          cf_enabletemplate = 16, cf_enabletemplatehandle = 32, cf_inittologfontstruct = 64,
                          cf_usestyle = 128, cf_effects = 256, cf_apply = 512, cf_ansionly = 1024,
                          cf_scriptsonly = 1024, cf_novectorfonts = 2048, cf_nooemfonts = 2048, cf_nosimulations = 4096,
                          cf_limitsize = 8192, cf_fixedpitchonly = 16384, cf_wysiwyg = 32768, cf_forcefontexist = 65536,
                          cf_scalableonly = 131072, cf_ttonly = 262144, cf_nofacesel = 524288, cf_nostylesel = 1048576,
                          cf_nosizesel = 2097152, cf_selectscript = 4194304, cf_noscriptsel = 8388608,
                          cf_novertfonts = 16777216;
    // The highest bit of a short is its sign, hence the negative number: simulated and bold
    // together are -32768 + 256 = -32512.
    static constexpr short bold_fonttype = 256, italic_fonttype = 512, regular_fonttype = 1024, screen_fonttype = 8192,
                           printer_fonttype = 16384, simulated_fonttype = -32768;

    bool opendialog();
    bool savedialog();
    /// The chosen printer becomes the default.
    bool printdialog();
    void setprinter(const QString& printername, const QString& driver, const QString& port);
    bool fontdialog();
    // Being const, it cannot leave its answer in the fields as the other dialogs can; the caller
    // has only the returned text.
    QString browseforfolder(host::window& awi_parent, const QString& as_caption) const;
    bool of_choosecolor(long& al_rgbresult);
    /// All bits of at least two numbers.
    long bitor_(const std::vector<long>& values) const;

    // Combine flags with | when one may already be set: adding `ofn_hidereadonly` twice gives 4 +
    // 4 = 8, which is `ofn_nochangedir`.
    long flags = 0, hwndparent = 0;
    QString filter = "";  ///< kind, TAB, pattern, TAB, kind …
    int filterindex = 1;
    QString initialdir = "", title = "", filename = "", pathname = "";
    std::vector<QString> files;
    int filecount = 0;
    int frompage = 1, topage = 1, minpage = 1, maxpage = 0, copies = 1;
    long rgbcolors = 0;
    short fonttype = 0, sizemin = 0, sizemax = 0;
    QString facename = "";
    long height = 0, weight = 0;
    bool italic = false, underline = false, strikeout = false;

private:
    QStringList kinds() const;
    bool take(const QStringList& paths);
    // Belongs to the object and not to a single call, so its contents can last from one dialog to
    // the next while the same object is used.
    std::array<host::colour, 16> own_colours_{};
};
