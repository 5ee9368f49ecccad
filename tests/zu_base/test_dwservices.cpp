#include <QtTest>

#include "host/window/window.h"
#include "zu_base/dwservices/kdr_u_dw.h"

namespace {

const char* const list = R"(release 7; datawindow(color=16777215) header(height=88) detail(height=96)
    table(column=(type=char(20) name=phone dbname="phone") column=(type=long name=level dbname="level" values="z	1/y	2/x	3"))
    data("b",1, "a",3, "c",2, )
    text(band=header name=phone_t text="电话" x=9 y=8 width=400 height=72)
    text(band=header name=level_t text="级别" x=409 y=8 width=400 height=72)
    column(band=detail id=1 x=9 y=8 width=400 height=80)
    column(band=detail id=2 x=409 y=8 width=400 height=80 edit.codetable=yes))";

class w_list : public host::window {
public:
    w_list() : window{{.width = 2000, .height = 1200}} {}
    kdr_u_dw dw{*this, {.x = 0, .y = 0, .width = 900, .height = 800}};
};

}  // namespace

class test_dwservices : public QObject {
    Q_OBJECT

private slots:
    void header_sorts() {
        host::open<w_list>();
        kdr_u_dw& dw = host::the<w_list>()->dw;
        QCOMPARE(dw.create(list), 1);
        const auto click = [&dw](const QString& name, const QString& band) {
            dw.clicked(0, 0, 0, host::dwobject{.name = name, .band = band});
            QString order;
            for (long row = 1; row <= dw.row_count(); ++row) order += dw.item_text(row, u"phone");
            return order;
        };
        QCOMPARE(click("phone", "detail"), "bac");
        QCOMPARE(click("_t", "header"), "bac");
        QCOMPARE(click("phone_t", "header"), "abc");
        QCOMPARE(click("phone_t", "header"), "cba");
        QCOMPARE(click("level_t", "header"), "acb");  // by the texts x, y, z, not by their numbers
        QCOMPARE(click("phone_t", "header"), "abc");

        QCOMPARE(dw.of_setsort(true), 0);
        QCOMPARE(dw.of_setsort(false), 1);
        QCOMPARE(click("phone_t", "header"), "abc");
        host::close(*host::the<w_list>());
    }
};

QTEST_MAIN(test_dwservices)
#include "test_dwservices.moc"
