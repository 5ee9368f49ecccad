/*
 * Opens each gallery page of a folder, works its controls with mouse and keys, and saves one sheet
 * of pictures per page. check() at the end sets up the surroundings and runs checker::check() for
 * each entry, which looks at the page at rest and then passes its controls to try_out(). Pictures
 * gather in rows_: the page in the first row, then a row per control that also takes whatever its
 * click opened. Failures are counted and printed, and the run goes on.
 */
#include <QApplication>
#include <QDir>
#include <QMenu>
#include <QPainter>
#include <QTest>
#include <QTimer>

#include "host/system/machine.h"
#include "host/window/capture.h"
#include "host/window/window_parts.h"
#include "tests/gallery/w_gallery.h"
#include "tests/support/message_recorder.h"

namespace gallery {
namespace {

// A picture counts as blank when every pixel equals the one in the top left corner, whatever its
// colour.
bool blank(const QImage& picture) {
    const auto first = picture.pixel(0, 0);
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (picture.pixel(x, y) != first)
                return false;
    return true;
}

// Counts the paint events of the application while installed on it. Returning false lets each
// event go on to its receiver.
struct paint_counter : QObject {
    int count = 0;
    bool eventFilter(QObject*, QEvent* event) override {
        count += event->type() == QEvent::Paint;
        return false;
    }
};

class checker {
public:
    explicit checker(const QString& into) : into_{into} { QDir{}.mkpath(into); }
    void check(const listed& entry);
    void fail(const QString& text) {
        ++failures;
        std::fprintf(stderr, "%s: %s\n", qUtf8Printable(running_), qUtf8Printable(text));
    }
    /// Closes the menus and windows that a click has opened: they wait for an answer.
    void close_what_opened();

    int failures = 0;

private:
    void walk_through(QMenu& menu);
    void try_out(host::control& control);
    void expect_rest();
    void move(QPoint to) { QTest::mouseMove(window().windowHandle(), to); }
    void settle() {
        host::run_posted();
        QTest::qWait(1);
    }
    QWidget& window() { return *host::the<w_gallery>()->widget(); }
    void keep(QWidget& widget) { rows_.back().push_back(widget.grab()); }
    void save(const QString& name) const;

    QString into_, running_;
    std::vector<std::vector<QPixmap>> rows_;
};

// Closes at most one thing per call, a popup before windows and dialogs. What lies beneath is left
// to the next call, which the timer in gallery::check() makes.
void checker::close_what_opened() {
    if (auto* opened = QApplication::activePopupWidget()) {
        keep(*opened);
        if (auto* menu = qobject_cast<QMenu*>(opened))
            walk_through(*menu);
        opened->close();
        return;
    }
    for (const auto& [type, open] : host::open_windows::all())
        if (&*open != &*host::the<w_gallery>() && open->visible()) {
            keep(*open->widget());
            // Leaves the loop at once, because closing can change the list that is being walked.
            return host::close(*open);
        }
    for (auto* top : QApplication::topLevelWidgets())
        if (qobject_cast<QDialog*>(top) && top->isVisible()) {
            keep(*top);
            return void(top->close());
        }
}

void checker::walk_through(QMenu& menu) {
    for (const auto* action : menu.actions()) {
        if (!action->isEnabled() || action->isSeparator())
            continue;
        // One press of Down has to reach the next action that is enabled and no separator, so the
        // keys and this loop advance together. Left closes a submenu again to keep them in step.
        QTest::keyClick(&menu, Qt::Key_Down);
        if (menu.activeAction() != action)
            fail("can't choose \"" + action->text() + "\" with the keys");
        keep(menu);
        if (action->menu()) {
            QTest::keyClick(&menu, Qt::Key_Right);
            keep(*action->menu());
            QTest::keyClick(action->menu(), Qt::Key_Left);
        }
    }
}

void checker::check(const listed& entry) {
    running_ = entry.name;
    rows_ = {{}};
    auto& shown = host::the<w_gallery>()->show_page(entry);
    settle();
    keep(*shown.widget());
    if (blank(rows_[0][0].toImage()))
        fail("shows nothing");
    expect_rest();
    // Held as references that can be tested, because a click may destroy controls of the page
    // while the loop still runs.
    std::vector<host::ref<host::control>> controls{shown.controls().begin(), shown.controls().end()};
    for (const auto& control : controls)
        if (control && control->visible() && control->enabled())
            try_out(*control);
    save(entry.name);
    host::the<w_gallery>()->close_page();
}

/// Takes pictures of a control under the mouse, pressed, clicked and with the focus.
void checker::try_out(host::control& control) {
    const host::ref<host::control> alive{control};
    auto* screen = window().windowHandle();
    const auto middle = control.widget()->mapTo(&window(), control.widget()->rect().center());
    rows_.emplace_back();
    // The first move enters the control a pixel beside its middle, the second is then a move
    // within it.
    move(middle - QPoint{1, 0});
    move(middle);
    settle();
    keep(*control.widget());
    // The events go to the window and not to the control, so they take the same way as real input.
    QTest::mousePress(screen, Qt::LeftButton, {}, middle);
    keep(*control.widget());
    QTest::mouseRelease(screen, Qt::LeftButton, {}, middle);
    settle();
    close_what_opened();
    // Takes the mouse off the control, so that the last picture shows the focus without the hover.
    // The capture is tested before alive, as a control that is gone may have left it behind.
    move({1, 1});
    settle();
    if (host::capturing())
        fail("keeps the mouse to itself");
    if (!alive)
        return;
    control.set_focus();
    settle();
    keep(*control.widget());
}

/// Fails when something repaints although nothing changes.
void checker::expect_rest() {
    // The first wait lets pending paints finish, the second counts. Two paint events still pass,
    // three fail.
    QTest::qWait(20);
    paint_counter paints;
    qApp->installEventFilter(&paints);
    QTest::qWait(30);
    if (paints.count > 2)
        fail(QString{"painted %1 times at rest"}.arg(paints.count));
}

// Goes through the rows twice with the same steps, first for the size and then to draw. A row with
// pictures of 100 x 40 and 60 x 50 takes 108 + 68 = 176 in width and 50 + 8 = 58 in height.
void checker::save(const QString& name) const {
    static constexpr int gap = 8;
    QSize size;
    for (const auto& row : rows_) {
        int width = 0, height = 0;
        for (const auto& picture : row) {
            width += picture.width() + gap;
            height = std::max(height, picture.height());
        }
        size = {std::max(size.width(), width), size.height() + height + gap};
    }
    QImage sheet{size.expandedTo({1, 1}), QImage::Format_RGB32};
    sheet.fill(Qt::white);
    QPainter painter{&sheet};
    int y = 0;
    for (const auto& row : rows_) {
        int x = 0, height = 0;
        for (auto picture : row) {
            // The layout counts in pixels. At a ratio of 2, a picture 200 pixels wide would be
            // drawn only 100 wide.
            picture.setDevicePixelRatio(1);
            painter.drawPixmap(x, y, picture);
            x += picture.width() + gap;
            height = std::max(height, picture.height());
        }
        y += height + gap;
    }
    sheet.save(into_ + '/' + name + ".png");
}

}  // namespace

/// Replaces what would change the computer. The system's dialogs are the real ones, and cancelled.
static void disconnect_computer() {
    host::the_machine() = {.set_clock = [](const auto&) { return false; },
                           .ping = [](const auto&, auto) { return false; },
                           .has_sound = [] { return false; },
                           .play = [](const auto&, auto, auto) { return false; },
                           .adapters = [] { return std::vector<host::machine::adapter>{}; }};
}

int check(const QString& folder, const QString& into) {
    disconnect_computer();
    checker checker{into};
    const message_recorder answers;
    host::set_error_report([&](const QString& text) { checker.fail(text); });
    // A blinking text cursor would repaint and count against a page at rest.
    QApplication::setCursorFlashTime(0);
    // A click that opens a modal window or menu doesn't return until that is closed. The timer
    // also fires in such a nested event loop and closes it from there.
    QTimer closer;
    QObject::connect(&closer, &QTimer::timeout, &closer, [&] { checker.close_what_opened(); });
    closer.start(20);
    int found = 0;
    for (const auto& entry : all())
        if (entry.folder == folder) {
            checker.check(entry);
            ++found;
        }
    if (found == 0)
        checker.fail("no page in " + folder);
    // The report refers to the local checker, so it has to be taken back before that goes.
    host::set_error_report({});
    return checker.failures;
}

}  // namespace gallery
