/*
 * Sets up made-up desktops and checks that a screen_scale leaves a QT_SCALE_FACTOR which,
 * multiplied by the desktop's own dpi / 96, gives one fixed scale per screen size. Each case
 * describes its screen in a JSON file for Qt's offscreen platform and names that file in
 * QT_QPA_PLATFORM before the screen_scale is built. No application object is created.
 */
#include <QtTest>

#include "host/window/screen_scale.h"

class test_screen_scale : public QObject {
    Q_OBJECT

private slots:
    void fills_the_screen_whatever_the_desktop_adds() {
        const struct {
            int width, height;
            double scale;
        } screens[] = {{1024, 768, 1}, {1366, 768, 1}, {1920, 1080, 1.4}, {3840, 2160, 2.8}};
        qputenv("SHOP_SETTINGS", "/nowhere");
        for (const auto& screen : screens)
            for (const double dpi : {96, 120, 144, 192}) {
                QTemporaryFile desktop;
                QVERIFY(desktop.open());
                const QJsonObject shown{{"name", "one"},
                                        {"x", 0},
                                        {"y", 0},
                                        {"width", screen.width},
                                        {"height", screen.height},
                                        {"logicalDpi", dpi},
                                        {"logicalBaseDpi", 96},
                                        {"dpr", 1}};
                desktop.write(QJsonDocument{QJsonObject{{"screens", QJsonArray{shown}}}}.toJson());
                desktop.close();
                qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" + desktop.fileName().toUtf8());
                int argc = 1;
                char name[] = "test", *argv[] = {name, nullptr};
                const host::screen_scale scale{argc, argv};
                // For 1920 x 1080 at 144 dpi the desktop adds 1.5, so the factor must be about
                // 0.933 to give 1.4.
                QCOMPARE(qgetenv("QT_SCALE_FACTOR").toDouble() * dpi / 96, screen.scale);
            }
    }
};

QTEST_APPLESS_MAIN(test_screen_scale)
#include "test_screen_scale.moc"
