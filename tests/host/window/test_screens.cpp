/*
 * Opens real windows on made-up desktops and checks their scale and the screen they land on. Both
 * tests first call use(), which writes the desktop to a file for Qt's offscreen platform, and then
 * build an application of their own, since Qt reads the platform and its scaling from the
 * environment as the application starts. That is why the program has no application in main.
 */
#include <QtTest>

#include "host/style/units.h"
#include "host/window/screen_scale.h"
#include "host/window/window.h"

using namespace host;

class test_screens : public QObject {
    Q_OBJECT

    /// Gives Qt a desktop with these screens, side by side.
    void use(const std::vector<QSize>& sizes, double dpi, int x = 0) {
        // The file is written anew on each call, so a running application must not count on a
        // later call to change its screens.
        QJsonArray screens;
        for (const auto& size : sizes) {
            screens += QJsonObject{{"name", QString::number(x)},
                                   {"x", x},
                                   {"y", 0},
                                   {"width", size.width()},
                                   {"height", size.height()},
                                   {"logicalDpi", dpi},
                                   {"logicalBaseDpi", 96},
                                   {"dpr", 1}};
            // With x = 1000 and a first width of 1366, the second screen starts at 2366.
            x += size.width();
        }
        QFile desktop{folder_.filePath("desktop")};
        QVERIFY(desktop.open(QFile::WriteOnly));
        desktop.write(QJsonDocument{QJsonObject{{"screens", screens}}}.toJson());
        qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" + desktop.fileName().toUtf8());
    }

    QTemporaryDir folder_;
    // Qt keeps a reference to argc and argv for as long as the application lives, so they are
    // members and not temporaries.
    int argc_ = 1;
    char name_[5] = "test";
    char* argv_[2] = {name_, nullptr};

private slots:
    void windows_fill_the_screen_whatever_the_desktop_adds() {
        const struct {
            QSize size;
            double scale;
        } screens[] = {{{1024, 768}, 1}, {{1366, 768}, 1}, {{1920, 1080}, 1.4}, {{3840, 2160}, 2.8}};
        qputenv("SHOP_SETTINGS", "/nowhere");
        const QByteArray factor = "1", font_dpi = "120";  // as some desktops set them
        qputenv("QT_SCALE_FACTOR", factor);
        qputenv("QT_FONT_DPI", font_dpi);
        for (const auto& screen : screens)
            for (const double dpi : {96, 120, 144, 192}) {
                use({screen.size}, dpi);
                // Built before the application, which reads the factor as it starts. The optional
                // lets the scale go first, so that the environment can be checked while the
                // application still exists.
                std::optional<screen_scale> scale{std::in_place, argc_, argv_};
                const QGuiApplication application{argc_, argv_};
                QCOMPARE(QGuiApplication::primaryScreen()->devicePixelRatio(), screen.scale);
                scale.reset();
                // Programs that this one starts get the old values.
                QCOMPARE(qgetenv("QT_SCALE_FACTOR"), factor);
                QCOMPARE(qgetenv("QT_FONT_DPI"), font_dpi);
            }
    }

    void windows_open_on_the_screen_in_use() {
        struct w_till : window {
            w_till() : window{{.width = 2286, .height = 1304, .center = true}} {}
        };
        struct w_question : window {
            w_question() : window{{.width = 914, .height = 800, .center = true}} {}
        };
        use({{1366, 768}, {1920, 1080}}, 96, 1000);
        const QApplication application{argc_, argv_};
        open<w_till>();
        QTRY_VERIFY(the<w_till>()->on_screen());
        const auto stands_in_middle_of = [](const window& one, int x) {
            return std::abs(one.widget()->geometry().center().x() - x) < 4;
        };
        QVERIFY(stands_in_middle_of(*the<w_till>(), 1000 + 1366 / 2));
        // 2600 lies beyond 2366, so the till now stands on the second screen, and the question
        // must open around 2366 + 960 = 3326.
        the<w_till>()->widget()->move(2600, 100);
        open<w_question>();
        const auto& question = *the<w_question>();
        QVERIFY(stands_in_middle_of(question, 1000 + 1366 + 1920 / 2));
        QCOMPARE(x_to_pixels(question.x()), question.widget()->x());

        // The window was on a third screen, which has been unplugged.
        question.widget()->move(5000, 300);
        // The screens end at 4286, so 5000 is on none of them. The signal is raised by hand, as
        // the offscreen desktop itself keeps both screens.
        auto* first = QGuiApplication::primaryScreen();
        emit qApp->screenRemoved(first);
        QTRY_VERIFY(first->geometry().contains(question.widget()->frameGeometry()));
        close(the<w_question>());
        close(the<w_till>());
    }
};

QTEST_APPLESS_MAIN(test_screens)
#include "test_screens.moc"
