/*
 * Compares how fast the data window and Qt's table view paint while they scroll through the same
 * members. measure_painting() opens both with equal fonts, sizes and rows, finds their scroll
 * bars, and lets scroll() move each in turns by equal steps, handling events after each step so
 * that the painting falls into the measured time.
 */
#include <QCoreApplication>
#include <QHeaderView>
#include <QScrollBar>
#include <QTableView>

#include "benchmarks/comparison.h"
#include "benchmarks/measure.h"
#include "host/datawindow/data_window.h"
#include "host/style/font.h"
#include "host/style/units.h"
#include "host/window/window.h"

namespace {

struct w_members : host::window {
    w_members() : window{{.width = 5000, .height = 2700}} {}
    host::data_window dw_members{*this, {.width = 4800, .height = 2400}, {.dataobject = "members", .vscrollbar = true}};
};

/// Shows the same rows in the same font, with columns and rows of the same size.
void set_up(QTableView& table, QAbstractItemModel& members, const host::data_window& like) {
    table.setModel(&members);
    table.setFont(host::font(9));
    // Makes the bar's value count pixels, as scroll() needs when it adds a distance to it.
    table.setVerticalScrollMode(QTableView::ScrollPerPixel);
    table.setHorizontalScrollMode(QTableView::ScrollPerPixel);
    table.setWordWrap(false);
    table.verticalHeader()->hide();
    table.verticalHeader()->setSectionResizeMode(QHeaderView::Fixed);
    // The height of the detail band in "members"; the 509 below is the distance between its
    // columns.
    table.verticalHeader()->setDefaultSectionSize(host::y_to_pixels(96));
    for (int column = 0; column < members.columnCount(); ++column) table.setColumnWidth(column, host::x_to_pixels(509));
    table.resize(like.widget()->size());
    table.show();
}

QScrollBar& bar_of(const QWidget& list) {
    for (auto* bar : list.findChildren<QScrollBar*>())
        if (bar->orientation() == Qt::Vertical && bar->isVisible())
            return *bar;
    qFatal("The list does not scroll.");
}

/// Milliseconds for each of many steps down the list.
double scroll(QScrollBar& bar, int pixels) {
    constexpr int steps = 40;
    // Near the end the bar would stop at its maximum, and steps that move nothing would cost next
    // to nothing. With 600 pixels a step, a round needs 24,000 pixels ahead of it, or it starts
    // from the top.
    if (bar.value() + steps * pixels > bar.maximum())
        bar.setValue(0);
    // Paints the jump to the top before the clock starts.
    QCoreApplication::processEvents();
    return duration([&] {
               for (int step = 0; step < steps; ++step) {
                   bar.setValue(bar.value() + pixels);
                   QCoreApplication::processEvents();
               }
           }) /
           steps;
}

}  // namespace

void measure_painting(host::transaction& connection, members::model& members) {
    host::open<w_members>();
    auto& list = host::the<w_members>()->dw_members;
    list.set_transaction(connection);
    list.child(u"level_id")->set_transaction(connection);
    list.child(u"level_id")->retrieve(members::company);
    list.retrieve();
    QTableView table;
    set_up(table, members, list);
    // Lets both lists settle before bar_of() looks for a bar that is already visible.
    QCoreApplication::processEvents();

    auto &ours = bar_of(*list.widget()), &other = bar_of(table);
    // Both lists move by the same distance, taken from Qt's view, so that neither has more new
    // rows to draw.
    const int page = other.pageStep(), notch = 3 * host::y_to_pixels(96);
    compare(
        "draw the next page of a list", "Qt's table view",
        race(12, [&] { return scroll(ours, page); }, [&] { return scroll(other, page); }), "ms", {reach::at_most, 1});
    compare(
        "scroll a list by three lines", "the same view",
        race(40, [&] { return scroll(ours, notch); }, [&] { return scroll(other, notch); }), "ms", {reach::at_most, 1});
    host::close(host::the<w_members>());
}
