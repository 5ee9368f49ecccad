#include <QtTest>

#include "host/style/units.h"
#include "host/window/application.h"
#include "host/window/controls.h"
#include "zu_base/resize/ratio_text.h"
#include "zu_base/resize/w_autosize.h"
#include "zu_base/resize/w_autosize_other.h"

namespace {

/// Opens itself with a control moved by its own open script.
class w_dialog : public w_autosize_other {
public:
    w_dialog() : w_autosize_other{{.width = 2400, .height = 1304}} {
        open.extend([this] {
            tag_at_open = cb.tag();
            cb.set_x(999);
        });
    }

    host::command_button cb{*this, {.x = 120, .y = 40, .width = 600, .height = 80, .tag = "old"}};
    host::static_text st{*this, {.x = 240, .y = 120, .width = 480, .height = 60}};
    host::check_box cbx{*this, {.x = 240, .y = 120, .width = 480, .height = 60}};
    host::line ln{*this, {}, {.beginx = 2200, .beginy = 300, .endx = 200, .endy = 300}};
    host::rectangle r{*this, {.x = 12, .y = 12, .width = 100, .height = 100, .tag = "mine"}};

    QString tag_at_open;
};

struct w_framed : w_autosize {
    w_framed() : w_autosize{{}} {}
};

}  // namespace

class test_resize : public QObject {
    Q_OBJECT

private slots:
    void opens_centred_and_recorded() {
        host::open<w_dialog>();
        const auto dialog = host::the<w_dialog>();
        const int screen = host::x_to_units(host::screen_width());
        QVERIFY(std::abs(dialog->x() - std::max((screen - 2400) / 2, 1)) <= 3);
        QCOMPARE(dialog->tag_at_open.section('/', 0, 0), "0.05");
        QCOMPARE(dialog->r.tag(), "mine");

        dialog->resize(0, 1234, 800);
        QCOMPARE(dialog->cb.x(), 61);  // where it stood before the dialog's own script moved it
        QCOMPARE(dialog->r.x(), 12);
        host::close(*dialog);
    }

    void keeps_shares() {
        host::open<w_dialog>();
        const auto dialog = host::the<w_dialog>();
        const auto place = [](const host::control& c) { return QList{c.x(), c.y(), c.width(), c.height()}; };

        for (host::control* c : {static_cast<host::control*>(&dialog->cb), static_cast<host::control*>(&dialog->st),
                                 static_cast<host::control*>(&dialog->cbx)})
            c->set_tag("0.123/0.5/0.25/0.1");
        dialog->ln.set_tag("0.1/0.2/0.9/0.2");
        for (const int width : {1234, 617, 1234}) dialog->resize(0, width, 800);
        QCOMPARE(place(dialog->cb), (QList{151, 400, 308, 80}));
        QCOMPARE(place(dialog->st), (QList{151, 400, 308, 60}));
        QCOMPARE(place(dialog->cbx), (QList{151, 400, 480, 60}));
        QCOMPARE(dialog->ln.endx(), 1110);

        dialog->cb.set_tag("0.29/0.01/-0.057/1");
        dialog->resize(0, 100, 100);
        QCOMPARE(place(dialog->cb), (QList{29, 1, -5, 100}));

        dialog->cb.set_tag("0.5/1");
        dialog->resize(0, 200, 200);
        QCOMPARE(place(dialog->cb), (QList{100, 200, -5, 100}));

        dialog->cb.set_tag("");
        dialog->resize(0, 200, 200);
        QCOMPARE(dialog->cb.x(), 100);
        host::close(*dialog);
    }

    void a_descendant_splits_the_tags() {
        struct w_halved : w_autosize_other {
            w_halved() : w_autosize_other{{}} {}
            void of_getbl(const QString&, QString& x, QString& y, QString& width, QString& height) const override {
                x = y = width = height = "0.5";
            }
            host::command_button cb{*this, {}};
        };
        host::open<w_halved>();
        host::the<w_halved>()->resize(0, 1000, 600);
        QCOMPARE(host::the<w_halved>()->cb.height(), 300);
        host::close(host::the<w_halved>());
    }

    void keeps_its_frame_closed() {
        host::open<w_framed>();
        const auto& w = *host::the<w_framed>();
        host::the<w_framed>()->resize(0, 2000, 1000);
        const int right = w.ln_3.endx(), bottom = w.ln_1.endy();
        QVERIFY(right > 1800 && right < 2000 && bottom > 800 && bottom < 1000);
        QCOMPARE((QList{w.ln_2.beginx(), w.ln_2.beginy(), w.ln_2.endx(), w.ln_2.endy()}),
                 (QList{right, w.ln_1.beginy(), right, bottom}));
        QCOMPARE((QList{w.ln_4.beginx(), w.ln_4.beginy(), w.ln_4.endx(), w.ln_4.endy()}),
                 (QList{w.ln_3.beginx(), bottom, right, bottom}));
        host::close(host::the<w_framed>());
    }

    void records_shares() {
        host::open<w_dialog>();
        const auto dialog = host::the<w_dialog>();
        dialog->cb.set_x(-48);
        record_ratios(*dialog, 2400, 1200, {host::control_type::rectangle});
        QCOMPARE(dialog->cb.tag(), "-0.02/0.033/0.25/0.067");
        QCOMPARE(dialog->ln.tag(), "0.917/0.25/0.083/0.25");
        host::close(*dialog);
    }
};

QTEST_MAIN(test_resize)
#include "test_resize.moc"
