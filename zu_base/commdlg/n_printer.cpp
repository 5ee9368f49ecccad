/*
 * Answers questions about the printers of this computer and runs the dialogs for print and page
 * setup. Driver name, port, attributes and status all go through ask, which sends one command to
 * of_printer and hands back the value; the callers turn a null value into "" or -1. What is
 * confirmed in a dialog goes through take_over, while a cancelled dialog returns before anything
 * is stored.
 */
#include "zu_base/commdlg/n_printer.h"

#include "host/printing/print_dialogs.h"

int n_printer::of_getprinterlist(std::vector<QString>& printerlist) const {
    // No answer gives -1, but an answer without printers gives 0.
    const auto all = host::printers();
    if (!all)
        return -1;
    // The list only grows, so callers must go by the returned count and not by its size.
    if (printerlist.size() < all->size())
        printerlist.resize(all->size());
    for (std::size_t i = 0; i < all->size(); ++i) printerlist[i] = (*all)[i].name;
    return static_cast<int>(all->size());
}

// The result code of of_printer is dropped, so a failure shows only as a null answer. The three
// paper sizes mean nothing to these commands, and one variable serves for all of them.
host::value n_printer::ask(const QString& printername, int command) const {
    host::value answer;
    short unused = 0;
    of_printer(printername, command, answer, unused, unused, unused);
    return answer;
}

QString n_printer::of_getdrivername(const QString& printername) const {
    const auto name = ask(printername, printer_cmd_drivername);
    return name.is_null() ? "" : name.to_text();
}

QString n_printer::of_getportname(const QString& printername) const {
    const auto name = ask(printername, printer_cmd_portname);
    return name.is_null() ? "" : name.to_text();
}

int n_printer::of_getattribute(const QString& printername) const {
    const auto bits = ask(printername, printer_cmd_attributes);
    return bits.is_null() ? -1 : static_cast<int>(bits.to_integer());
}

long n_printer::of_getstatus(const QString& printername) const {
    const auto bits = ask(printername, printer_cmd_status);
    return bits.is_null() ? -1 : static_cast<long>(bits.to_integer());
}

int n_printer::of_getpapersize(const QString& printername, short& papersize, short& paperwidth,
                               short& paperheight) const {
    host::value none;
    return of_printer(printername, printer_cmd_papersize, none, papersize, paperwidth, paperheight);
}

QString n_printer::of_gethostprinter() const {
    // Keeps what stands before the first comma: "A,b,c" gives "A", and a name without a comma
    // comes back whole.
    return host::default_printer_name().section(',', 0, 0);
}

template <class Answer>
static void take_over(const Answer& answer) {
    // The printer becomes the default only once its settings have been accepted.
    if (host::change_printer(answer.printer, answer.settings))
        host::set_default_printer(answer.printer);
}

int n_printer::of_printsetup(unsigned long) const {
    using job = host::print_dialogs::job;
    const auto answer = host::the_print_dialogs().print(on_default_printer(job{.pages = job::only_all}));
    if (!answer)
        return -1;
    take_over(*answer);
    // Tells that the dialog was confirmed, not that the settings were accepted.
    return 1;
}

int n_printer::of_pagesetup(unsigned long, long& left, long& right, long& top, long& bottom) const {
    const auto answer = host::the_print_dialogs().page_setup(on_default_printer(host::print_dialogs::page{}));
    if (!answer)
        return -1;
    take_over(*answer);
    // Written only after confirmation, so the caller's margins survive a cancelled dialog.
    left = answer->left;
    right = answer->right;
    top = answer->top;
    bottom = answer->bottom;
    return 1;
}
