/*
 * Shows two modal dialogs, one for a print job and one for the page setup, both built on
 * printer_dialog with different rows added. Each starts from a first answer and returns nothing
 * when there is no printer or the user cancels. Choosing a printer refills the papers and settings
 * from that printer's data, and choosing a paper updates the size shown. A caller constructs the
 * dialog with at least one printer, calls choose to fill it, and calls confirmed after adding its
 * last row.
 */
#include "host/printing/print_dialogs.h"

#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QDialogButtonBox>
#include <QDoubleSpinBox>
#include <QFormLayout>
#include <QPageSize>
#include <algorithm>

#include "host/value/text.h"
#include "host/window/application.h"

namespace host {
namespace {

// Holds millimetres with one decimal, so one step of the last digit is one unit of the tenths in
// which printer_settings keeps width and length.
struct length_box : QDoubleSpinBox {
    length_box() {
        setDecimals(1);
        setMaximum(10000);
        setSuffix(u" 毫米"_s);
    }
};

struct number_box : QSpinBox {
    /// `highest` 0 = no limit.
    explicit number_box(int lowest = 1, int highest = 0) { setRange(lowest, highest > 0 ? highest : 9999); }
};

/// Asks for a printer and its settings. Qt's own dialogs would ask the print server by themselves, and freeze the
/// program as long as it doesn't answer.
class printer_dialog : public QDialog {
public:
    // The signals are connected after the lists are filled: adding the first printer already
    // changes the index, and would call show too early. The fields therefore stay unfilled until
    // choose is called.
    printer_dialog(const QString& title, std::vector<printer> all)
        : QDialog{QApplication::activeWindow()}, all_{std::move(all)} {
        setWindowTitle(title);
        for (const auto& one : all_) printer_.addItem(one.name);
        orientation_.addItems({u"纵向"_s, u"横向"_s});
        colour_.addItems({u"黑白"_s, u"彩色"_s});
        sides_.addItems({u"按打印机设置"_s, u"单面"_s, u"双面，长边翻页"_s, u"双面，短边翻页"_s});
        rows.addRow(u"打印机"_s, &printer_);
        rows.addRow(u"纸张"_s, &paper_);
        rows.addRow(u"宽度"_s, &width_);
        rows.addRow(u"长度"_s, &length_);
        rows.addRow(u"方向"_s, &orientation_);
        connect(&paper_, &QComboBox::currentIndexChanged, this, [this] { show_size(); });
        connect(&printer_, &QComboBox::currentIndexChanged, this, [this] { show(chosen().settings); });
    }

    // Relies on the combo box having the same order as `all_`, and on the list not being empty:
    // with no entry the index would be -1.
    const printer& chosen() const { return all_[static_cast<std::size_t>(printer_.currentIndex())]; }
    // An unknown name leaves the current printer selected, and then that printer's own settings
    // are shown instead of the given ones. The call of show is needed in both cases: selecting a
    // printer fills in its defaults, and selecting the current one again sends no signal.
    void choose(const QString& name, const printer_settings& settings) {
        printer_.setCurrentText(name);
        show(chosen().name == name ? settings : chosen().settings);
    }
    void add_job_settings() {
        rows.addRow(u"份数"_s, &copies_);
        rows.addRow({}, &collate_);
        rows.addRow(u"颜色"_s, &colour_);
        rows.addRow(u"双面打印"_s, &sides_);
    }
    void add_margins() {
        rows.addRow(u"左边距"_s, &left_);
        rows.addRow(u"右边距"_s, &right_);
        rows.addRow(u"上边距"_s, &top_);
        rows.addRow(u"下边距"_s, &bottom_);
    }
    // The buttons live only as long as this call, and their row goes below those already added, so
    // this comes last and once per dialog.
    bool confirmed() {
        QDialogButtonBox buttons{QDialogButtonBox::Ok | QDialogButtonBox::Cancel};
        rows.addRow(&buttons);
        connect(&buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
        connect(&buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
        return exec() == Accepted;
    }
    // The reverse of show. The first entry of orientation and colour stands for 1, while sides are
    // counted from 0. A width of 210.0 mm becomes 2100. Widgets whose rows weren't added still
    // give the value that show put in.
    printer_settings settings() const {
        return {.orientation = orientation_.currentIndex() + 1,
                .paper = paper_.currentData().toInt(),
                .width = qRound(width_.value() * 10),
                .length = qRound(length_.value() * 10),
                .copies = copies_.value(),
                .collate = collate_.isChecked() ? 1 : 0,
                .colour = colour_.currentIndex() + 1,
                .sides = sides_.currentIndex()};
    }
    print_dialogs::page page() const {
        // Rounded, because a decimal such as 4.2 has no exact binary form; it has to give 420.
        const auto hundredths = [](const length_box& box) { return qRound(box.value() * 100); };
        return {chosen().name,      settings(),       hundredths(left_),
                hundredths(right_), hundredths(top_), hundredths(bottom_)};
    }

    QFormLayout rows{this};

private:
    static constexpr int own_size = printer_settings::own_size;

    void show(const printer_settings& settings) {
        // Set before the list is refilled: clearing and filling it changes the index, which calls
        // show_size, and that reads `own_`.
        own_ = {.paper = own_size, .width = settings.width, .length = settings.length};
        paper_.clear();
        for (const int paper : chosen().papers)
            paper_.addItem(paper == own_size ? u"自定义"_s : QPageSize{QPageSize::id(paper)}.name(), paper);
        // Keeps the list from being empty for a printer whose papers aren't known. The 0 makes
        // show_size hide width and length.
        if (chosen().papers.empty())
            paper_.addItem(u"按打印机设置"_s, 0);
        // findData gives -1 for a paper that this printer doesn't offer; the first entry is taken
        // then.
        paper_.setCurrentIndex(std::max(0, paper_.findData(settings.paper)));
        show_size();
        orientation_.setCurrentIndex(settings.orientation == 2 ? 1 : 0);
        copies_.setValue(settings.copies);
        collate_.setChecked(settings.collate != 0);
        // Any value but 1 shows as colour, so an unset 0 comes back from settings as 2.
        colour_.setCurrentIndex(settings.colour == 1 ? 0 : 1);
        sides_.setCurrentIndex(settings.sides);
        const auto& sheet = chosen().sheet;
        left_.setValue(sheet.margin);
        right_.setValue(sheet.margin);
        top_.setValue(sheet.top);
        bottom_.setValue(sheet.bottom);
    }
    // Width and length can be edited for the own size, are shown but locked for a known paper, and
    // are hidden for paper 0. An empty list counts as 0 too, since an invalid QVariant converts to
    // 0.
    void show_size() {
        const int paper = paper_.currentData().toInt();
        const auto size = (paper == own_size ? own_ : printer_settings{.paper = paper}).size();
        width_.setValue(size.width());
        length_.setValue(size.height());
        for (auto* box : {&width_, &length_}) {
            box->setEnabled(paper == own_size);
            rows.setRowVisible(box, paper != 0);
        }
    }

    const std::vector<printer> all_;
    printer_settings own_;  ///< the size that is offered beside the known ones
    // The layout makes these widgets children of the dialog. As members they are destroyed before
    // the QDialog base and leave its list of children, so it doesn't delete them again.
    QComboBox printer_, paper_, orientation_, colour_, sides_;
    length_box width_, length_, left_, right_, top_, bottom_;
    number_box copies_;
    QCheckBox collate_{u"逐份打印"_s};
};

/// Shows a message when there are none.
std::vector<printer> printers_to_choose() {
    // A server that doesn't answer is treated like one that has no printers.
    auto all = printers().value_or(std::vector<printer>{});
    if (all.empty())
        message_box(u"打印"_s, u"没有可用的打印机 ..."_s, icon::exclamation);
    return all;
}

std::optional<print_dialogs::job> ask_for_job(const print_dialogs::job& first) {
    auto all = printers_to_choose();
    if (all.empty())
        return {};
    using job = print_dialogs::job;
    printer_dialog dialog{u"打印"_s, std::move(all)};
    dialog.add_job_settings();
    dialog.choose(first.printer, first.settings);
    // Declared after the dialog, so that these widgets are destroyed before it and it doesn't
    // delete them as its children.
    QCheckBox part{u"只打印部分页"_s};
    number_box from{first.lowest, first.highest}, to{from.minimum(), from.maximum()};
    if (first.pages != job::only_all) {
        dialog.rows.addRow({}, &part);
        dialog.rows.addRow(u"起始页"_s, &from);
        dialog.rows.addRow(u"结束页"_s, &to);
    }
    from.setValue(first.from);
    to.setValue(first.to);
    const auto allow = [&](bool range) {
        for (auto* box : {&from, &to}) box->setEnabled(range);
    };
    QObject::connect(&part, &QCheckBox::toggled, &dialog, allow);
    part.setChecked(first.pages == job::range);
    // setChecked sends no signal when the box already has that state, so the unticked start needs
    // this direct call to lock the page fields.
    allow(part.isChecked());
    if (!dialog.confirmed())
        return {};
    // Starts as a copy, so that the page range and its limits stay as they were when the box isn't
    // ticked.
    auto answer = first;
    answer.printer = dialog.chosen().name;
    answer.settings = dialog.settings();
    if (part.isChecked()) {
        // Pages entered in reverse are put in order: 7 to 3 becomes 3 to 7.
        answer.from = std::min(from.value(), to.value());
        answer.to = std::max(from.value(), to.value());
    }
    return answer;
}

std::optional<print_dialogs::page> ask_for_page(const print_dialogs::page& first) {
    auto all = printers_to_choose();
    if (all.empty())
        return {};
    printer_dialog dialog{u"页面设置"_s, std::move(all)};
    dialog.choose(first.printer, first.settings);
    dialog.add_margins();
    return dialog.confirmed() ? std::optional{dialog.page()} : std::nullopt;
}

}  // namespace

print_dialogs& the_print_dialogs() {
    static print_dialogs real{ask_for_job, ask_for_page};
    return real;
}

}  // namespace host
