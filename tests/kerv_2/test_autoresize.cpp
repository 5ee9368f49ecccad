/*
 * Opens a window with controls on it and on a tab page, resizes it once and compares the places.
 * Controls without a tag get one with their shares of the window and scale with it, while controls
 * that bring their own tag keep tag and place.
 */
#include <QtTest>

#include "host/window/tab.h"
#include "kerv_2/autoresize/w_autoresize.h"

namespace {

struct pages : host::tab {
    using tab::tab;
    struct first_page : host::tab_page {
        using tab_page::tab_page;
        // The button has no tag and will be scaled. The tab beside it carries "mine" and must be
        // left alone.
        host::command_button button{*this, {.x = 200, .y = 100, .width = 400, .height = 100}};
        host::tab nested{*this, {.x = 200, .y = 300, .width = 400, .height = 100, .tag = "mine"}};
    } first{*this, {.tag = "page"}};
};

struct w_pages : w_autoresize {
    w_pages() : w_autoresize{{.width = 2000, .height = 1104}} {}
    pages tab_1{*this, {.x = 100, .y = 100, .width = 1000, .height = 800}};
    host::rectangle frame{*this, {.x = 1200, .y = 100, .width = 400, .height = 200}};
    host::static_hyperlink link{*this, {.x = 1200, .y = 400, .width = 400, .height = 60, .tag = "link"}};
};

}  // namespace

class test_autoresize : public QObject {
    Q_OBJECT

private slots:
    void moves_what_lies_on_pages() {
        host::open<w_pages>();
        auto& w = *host::the<w_pages>();
        const auto place = [](const host::control& c) { return QList{c.x(), c.y(), c.width(), c.height()}; };
        // The shares are of the window, not of the page: 200/2000, 100/1000, 400/2000, 100/1000.
        // The height counts as 1000, although the window is made 1104 high.
        QCOMPARE(w.tab_1.first.button.tag(), "0.1/0.1/0.2/0.1");
        QCOMPARE(w.tab_1.first.tag() + w.tab_1.first.nested.tag() + w.link.tag(), "pageminelink");
        // Half the size in both directions, so 0.1/0.1/0.2/0.1 becomes 100, 50, 200, 50.
        w.resize(0, 1000, 500);
        QCOMPARE(place(w.tab_1), (QList{50, 50, 500, 400}));
        QCOMPARE(place(w.tab_1.first.button), (QList{100, 50, 200, 50}));
        QCOMPARE(place(w.tab_1.first.nested), (QList{200, 300, 400, 100}));
        QCOMPARE(place(w.frame), (QList{600, 50, 200, 100}));
        QCOMPARE(place(w.link), (QList{1200, 400, 400, 60}));
        host::close(w);
    }
};

QTEST_MAIN(test_autoresize)
#include "test_autoresize.moc"
