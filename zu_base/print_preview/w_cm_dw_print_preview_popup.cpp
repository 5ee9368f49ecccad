/*
 * Runs the preview window: it copies the given list into dw_print, and paging, zooming, printing,
 * saving and dragging then act on that copy. The constructor hooks up the window events,
 * connect_tools() the toolbar and connect_pointer() the mouse. Zoom requests from the list box and
 * from clicks on the page meet in ue_zoom, which reads the event's text. Actions that can change
 * the page or the page count end in ue_set_page, often posted so that it runs after the current
 * script. The mouse mode is kept in pointer_, and a drag in dragging_, held_ and place_.
 */
#include "zu_base/print_preview/w_cm_dw_print_preview_popup.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <algorithm>

#include "host/datawindow/printed_pages.h"
#include "host/object/message.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "host/window/dialogs.h"
#include "zu_base/commdlg/n_printer.h"
#include "zu_base/common/centring.h"
#include "zu_base/print_preview/w_cm_print_setup.h"

using host::file_kind;

namespace {

// The label and ending build the filter list of the save dialog; the ending also leads back from
// the chosen file name to the kind that save_as gets.
struct saved_kind {
    const char *label, *ending;
    file_kind kind;
};
/// Where several kinds have the same ending, a file name means the first one.
constexpr saved_kind kinds[] = {
    {"逗号隔开的各单元值", "txt", file_kind::csv},
    {"dBASE-II 格式（DBF文件）", "DBF", file_kind::dbase2},
    {"dBASE-III 格式（DBF文件）", "DBF", file_kind::dbase3},
    {"Data Interchange Format", "DIF", file_kind::dif},
    {"Microsoft Excel format", "XLS", file_kind::excel},
    {"Microsoft Excel 5 format", "XLS", file_kind::excel5},
    {"HTML 格式（近似于数据窗）", "HTM", file_kind::html_table},
    {"报表格式（可重新打开）", "PSR", file_kind::ps_report},
    {"SQL 语法", "SQL", file_kind::sql_insert},
    {"Microsoft Multiplan format", "MMF", file_kind::sylk},
    {"（默认）以Tab隔开的各列，以回车为一行", "txt", file_kind::text},
    {"Lotus 1-2-3 格式", "WKS", file_kind::wks},
    {"Lotus 1-2-3 格式", "WK1", file_kind::wk1},
    {"Windows Metafile format", "WMF", file_kind::wmf},
};

constexpr const char *hand = "res\\hand.cur", *holding_hand = "res\\hand2.cur", *arrow = "Arrow!";
// The upper limit is also the largest number that the three-place mask of em_font can hold.
constexpr int least_print_scale = 50, most_print_scale = 999;

}  // namespace

// Each entry must start with one digit, a slash, a divisor of one or two digits and then a space.
// The selection handler cuts at the first space, and ue_zoom reads fixed positions, so "10/1"
// would be misread. The first entry is the one selected on opening.
const std::vector<QString> w_cm_dw_print_preview_popup::zooms = {
    "1/1  - 100%", "1/10 - 10%",  "1/5  - 20%",  "1/4  - 25%",  "1/3  - 33%",  "1/2  - 50%",
    "2/3  - 67%",  "3/4  - 75%",  "4/5  - 80%",  "5/4  - 125%", "4/3  - 133%", "5/3  - 167%",
    "2/1  - 200%", "5/2  - 250%", "4/1  - 400%", "5/1  - 500%", "8/1  - 800%"};

zub_picture_design w_cm_dw_print_preview_popup::tool(const QString& picture, const QString& tip) {
    return {.buttontext = "", .tooltip = tip, .normalpicturename = picture, .buttonwidth = 24, .buttonheight = 23};
}

w_cm_dw_print_preview_popup::w_cm_dw_print_preview_popup(const host::ref<host::data_window>& adw_data)
    : window{{.x = 18,
              .y = 100,
              .width = 3639,
              .height = 2220,
              .backcolor = host::button_face,
              .icon = "Report5!",
              .windowstate = host::window_state::maximized}} {
    // The null test must come before the copy, which dereferences adw_data. The preview settings
    // are made on dw_print after copying, so the caller's list doesn't switch to preview.
    open.extend([this, adw_data] {
        if (!adw_data) {
            host::message_box("打印预览", "指定的参数无效，是空的。", host::icon::exclamation);
            host::close(*this);
            return;
        }
        gf_cm_center_window(*this);
        dw_print.copy_from(*adw_data);
        dw_print.modify("datawindow.print.preview=yes datawindow.print.preview.rulers=yes");
        ue_set_page();
        const auto name = dw_print.property("datawindow.print.documentname");
        // A document name of "?" counts as none, leaving just the suffix.
        set_title((name == "?" ? QString{} : name) + "  预览");
        ddlb_pre.select_item(1);
        em_font.set_text("100");
        dw_print.set_focus();
    });
    resize.extend([this](unsigned long, int newwidth, int newheight) {
        // Fills the window down to a margin of 8: with dw_print at x = 9, a new width of 3000
        // gives 2983. A window smaller than the margin gives 0, not a negative size.
        dw_print.set_size(std::max(0, newwidth - dw_print.x() - 8), std::max(0, newheight - dw_print.y() - 8));
    });
    ue_set_page.extend([this] {
        // The current page is the one that holds the first visible row, so a page shown only in
        // the lower part of the window doesn't count yet.
        const auto first = dw_print.property("datawindow.firstrowonpage");
        const auto page = host::number(dw_print.describe("evaluate('page()'," + first + ")")).to_integer();
        st_pages.set_text(QString{"%1/%2"}.arg(page).arg(page_count()));
    });
    ue_print.extend([this] {
        // The range may have been typed before the paper was changed: on larger paper a report has fewer pages.
        if (host::pages_in(dw_print.property("datawindow.print.page.range"), page_count()).empty())
            host::message_box(title(), QString{"页码范围不正确，共有%1页，请修改!!!"}.arg(page_count()));
        else if (const auto printed = dw_print.print(); !printed.problem.isEmpty())
            host::message_box(title(), printed.problem + " ...", host::icon::exclamation);
    });
    ue_saveas.extend([this] { return save(); });
    ue_open.extend([this] { open_report(); });
    connect_tools();
    connect_pointer();
}

void w_cm_dw_print_preview_popup::connect_tools() {
    const auto turn = [this](zub_picture_command_button& button, const std::function<void()>& to) {
        // `to` is captured by value because the argument may be a temporary that ends with the
        // call to turn(), while the handler runs much later.
        button.clicked.extend([this, to] {
            to();
            ue_set_page();
        });
    };
    turn(uo_first_page, [this] { dw_print.scroll_to_row(0); });
    turn(uo_prior_page, [this] { dw_print.scroll_page(false); });
    turn(uo_next_page, [this] { dw_print.scroll_page(true); });
    turn(uo_last_page, [this] { dw_print.scroll_to_row(dw_print.row_count() + 1); });
    uo_print.clicked.extend([this] { ue_print(); });
    uo_setup.clicked.extend([this] { ue_print_option(); });
    uo_exit.clicked.extend([this] { host::close(*this); });
    cbx_rule.clicked.extend(
        [this] { dw_print.set_property("datawindow.print.preview.rulers", cbx_rule.checked() ? "yes" : "no"); });

    ue_zoom.extend([this] {
        // A line feed marks a plain percentage: "\n125" gives 125. Otherwise the first character
        // is divided by the one or two after the slash: "2/3" gives 100.0 * 2 / 3 = 66.7, rounded
        // to 67, and "1/10" gives 10. Without a divisor above zero the 100 stays, and first(1) is
        // not reached on a text too short for it.
        const auto text = host::message().long_text;
        long long percent = 100;
        if (text.startsWith('\n'))
            percent = host::number(text.sliced(1)).to_integer();
        else if (const int below = text.mid(2, 2).trimmed().toInt(); below > 0)
            percent = std::lround(100.0 * text.first(1).toInt() / below);
        dw_print.set_property("datawindow.print.preview.zoom", percent);
        // The percentage is read back from dw_print, so the box shows what is in force and not
        // what was asked for.
        ddlb_pre.set_text(QString{"%1%"}.arg(zoom_percent()));
        ue_set_page.post();
    });
    ddlb_pre.selectionchanged.extend([this] {
        // "2/3  - 67%" is passed on as "2/3".
        if (const auto chosen = ddlb_pre.text(); !chosen.isEmpty())
            zoom(chosen.section(' ', 0, 0));
    });
    em_font.modified.extend([this] { scale_print(0); });
    cb_font_1.clicked.extend([this] { scale_print(-5); });
    cb_font_2.clicked.extend([this] { scale_print(5); });

    ue_printer_setup.extend([this] {
        n_printer{}.of_printsetup(0);
        ue_set_page();
    });
    ue_print_option.extend([this] {
        QString answer;
        host::open<w_cm_print_setup>(answer, page_count());
        // The dialog leaves the answer empty on cancelling, so copies and range keep their earlier
        // values.
        if (answer.isEmpty())
            return 0;
        // "2&1,3,5-12&2" splits into mode 2, the pages "1,3,5-12" and 2 copies. In mode all the
        // middle part is ignored and the range is cleared; in mode current the page is worked out
        // here, since the dialog doesn't know it.
        const auto parts = answer.split('&');
        QString pages = parts[0].toInt() == w_cm_print_setup::range ? parts[1] : "";
        if (parts[0].toInt() == w_cm_print_setup::current)
            pages = dw_print.describe("evaluate('page()'," + dw_print.property("datawindow.firstrowonpage") + ")");
        dw_print.set_property("datawindow.print.copies", parts[2]);
        dw_print.set_property("datawindow.print.page.range", pages);
        return 1;
    });
}

int w_cm_dw_print_preview_popup::save() {
    // When a report has several parts, the rows of the first one are saved.
    host::data_store* rows = &dw_print;
    // Looks for the first nested report in the layout; without one, `rows` stays on dw_print
    // itself. A child that can't be had leaves null, which is caught below.
    const auto& objects = dw_print.layout().objects;
    const auto part = std::ranges::find(objects, "report", &host::definition::clause::keyword);
    if (part != objects.end())
        rows = dw_print.child(dw_print.layout().name_of(*part));
    if (!rows) {
        host::message_box(title(), "对不起,无法得到数据内容.");
        return -1;
    }
    QStringList filters;
    for (const auto& [label, ending, kind] : kinds)
        filters += QString{"%1 (*.%2)"}.arg(label, QString{ending}.toLower());
    const auto answer =
        host::the_dialogs().save_file({.title = "请输入需要保存的文件名：", .kinds = filters << "所有文件 (*.*)"});
    if (!answer)
        return -1;
    const auto path = answer->paths.value(0);
    const auto name = QFileInfo{path}.fileName();
    // The answer 2 is the second button, cancel, which leaves the existing file alone.
    if (QFileInfo::exists(path) && host::message_box("另存为：", "文件“" + name + "”已经存在，覆盖该文件吗？",
                                                     host::icon::question, host::buttons::ok_cancel) == 2)
        return -1;
    // The kind follows from the last three characters of the name, not from the filter picked in
    // the dialog. "list.xls" becomes "XLS" and finds excel, the first entry with that ending, and
    // never excel5.
    const auto ending = name.right(3).toUpper();
    const auto found =
        std::ranges::find_if(kinds, [&](const saved_kind& one) { return QString{one.ending}.toUpper() == ending; });
    // The order of the two tests matters: for an unknown ending `found` points past the table and
    // must not be dereferenced.
    if (found == std::end(kinds) || rows->save_as(path, found->kind) != 1) {
        host::message_box(title(), "保存“" + path + "”时发生问题！", host::icon::stop_sign);
        return found == std::end(kinds) ? -1 : 1;
    }
    host::message_box(
        title(), QString{"保存\"%1(%2) 为 %3  保存成功！"}.arg(title(), rows == &dw_print ? "数据" : "子数据", path));
    return 1;
}

void w_cm_dw_print_preview_popup::open_report() {
    constexpr int begin = 1536;
    const QByteArray marker = "generateJavaScript=";
    const auto answer = host::the_dialogs().open_file(
        {.title = "选择报表文件", .kinds = {"PSR 文件 (*.psr *.PSR)"}, .must_exist = true});
    // Cancelling gives an empty path, which can't be opened, so it ends at the same return as an
    // unreadable file. The size test keeps sliced(begin) within the data.
    const auto path = answer ? answer->paths.value(0) : QString{};
    QFile file{path};
    if (!file.open(QIODevice::ReadOnly) || file.size() <= begin)
        return;
    auto syntax = file.readAll().sliced(begin);
    // Keeps the marker and the five bytes behind it and drops the rest. Without the marker
    // everything after the first 1536 bytes is used.
    if (const auto end = syntax.indexOf(marker); end >= 0)
        syntax.truncate(end + marker.size() + 5);
    // The extracted syntax is also written beside the chosen file, replacing an earlier one. If
    // that can't be written, the report is opened all the same.
    QFile copy{QFileInfo{path}.dir().filePath("Log_SV.srd")};
    if (copy.open(QIODevice::WriteOnly))
        copy.write(syntax);
    QString error;
    const auto text = QString::fromUtf8(syntax);
    dw_print.create(text, &error);
    if (error.isEmpty())
        return;
    const auto line = "\r" + QString{"-"}.repeated(90) + "\r";
    host::message_box("Create Error", "Error:\r\r" + error + "\r\r\rSyntax:\r\rLeft 200:" + line + text.left(200) +
                                          "\r\rRight 200:" + line + text.right(200));
}

// Adds `by` to the typed scale and keeps the result from 50 to 999: 98 and 5 give 103, 52 and -5
// give 50. An empty box counts as 100; it stays empty when merely left (`by` is 0), but a step
// fills it in.
void w_cm_dw_print_preview_popup::scale_print(int by) {
    const bool emptied = em_font.text().isEmpty();
    const auto typed = emptied ? host::decimal{100} : host::number(em_font.text());
    const auto scale = std::clamp<host::decimal>(typed.round(0) + by, least_print_scale, most_print_scale).to_text();
    if (!emptied || by != 0)
        em_font.set_text(scale);
    dw_print.set_property("datawindow.zoom", scale);
    ue_set_page.post();
}

void w_cm_dw_print_preview_popup::set_pointer(const QString& name) {
    dw_print.set_property("datawindow.pointer", name);
}

void w_cm_dw_print_preview_popup::switch_pointer(pointer mode) {
    // Asking for the current mode goes back to plain, and so does the right button, which asks for
    // plain itself.
    pointer_ = pointer_ == mode ? pointer::plain : mode;
    dragging_ = false;
    // The clicked button has already flipped its own state, so all three are set again from
    // pointer_. This releases the button of the mode just left, and as of_setstatus raises no
    // clicked, it can't loop.
    uo_move.of_setstatus(pointer_ == pointer::move);
    uo_zoomin.of_setstatus(pointer_ == pointer::zoom_in);
    uo_zoomout.of_setstatus(pointer_ == pointer::zoom_out);
    set_pointer(pointer_ == pointer::move       ? hand
                : pointer_ == pointer::zoom_in  ? "res\\zoomin.cur"
                : pointer_ == pointer::zoom_out ? "res\\zoomout.cur"
                                                : arrow);
}

void w_cm_dw_print_preview_popup::connect_pointer() {
    const auto place = [this] {
        return QPoint{dw_print.property("datawindow.horizontalscrollposition").toInt(),
                      dw_print.property("datawindow.verticalscrollposition").toInt()};
    };
    const auto show_place = [this](QPoint at) {
        st_xpos.set_text(QString::number(at.x()));
        st_ypos.set_text(QString::number(at.y()));
    };
    uo_move.clicked.extend([this] { switch_pointer(pointer::move); });
    uo_zoomin.clicked.extend([this] { switch_pointer(pointer::zoom_in); });
    uo_zoomout.clicked.extend([this] { switch_pointer(pointer::zoom_out); });
    dw_print.rbuttondown.extend([this] { switch_pointer(pointer::plain); });
    dw_print.scrollvertical.extend([this](long scrollpos) {
        ue_set_page.post();
        st_ypos.set_text(QString::number(scrollpos));
    });
    dw_print.ue_lbuttondown.extend([this, place, show_place](unsigned long, int x, int y) {
        // Both starting points are kept for the whole drag, as each later move is measured from
        // them.
        held_ = {x, y};
        place_ = place();
        show_place(place_);
        dragging_ = pointer_ == pointer::move;
        if (dragging_)
            set_pointer(holding_hand);
    });
    dw_print.ue_mousemove.extend([this](unsigned long, int x, int y) {
        if (!dragging_)
            return;
        // The pages follow the pointer, so the scroll position moves against it, scaled up when
        // the zoom is small. At 50 % a pointer that goes from 300 to 200 adds 100 * 100 / 50 =
        // 200, so 1000 becomes 1200. Starting from place_ each time keeps rounding from adding up.
        const QPointF to = place_ - (QPointF{QPoint{x, y}} - held_) * 100 / zoom_percent();
        dw_print.modify(QString{"datawindow.horizontalscrollposition=%1 datawindow.verticalscrollposition=%2"}
                            .arg(static_cast<int>(to.x()))
                            .arg(static_cast<int>(to.y())));
    });
    dw_print.ue_lbuttonup.extend([this, place, show_place] {
        // Ends the drag and tells in one step whether there was one; a release after a plain click
        // changes nothing.
        if (!std::exchange(dragging_, false))
            return;
        set_pointer(hand);
        show_place(place());
    });
    // The line feed makes ue_zoom take the number as a percentage: from 100, a click gives 125 or
    // 90. Zooming out stops once the zoom is 10 or less.
    dw_print.clicked.extend([this] {
        if (pointer_ == pointer::zoom_in)
            zoom('\n' + QString::number(zoom_percent() + 25));
        if (pointer_ == pointer::zoom_out && zoom_percent() > 10)
            zoom('\n' + QString::number(zoom_percent() - 10));
    });
}
