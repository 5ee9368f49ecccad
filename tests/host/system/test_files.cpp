#include <QtTest>

#include "host/system/drives.h"
#include "host/system/files.h"
#include "host/system/pictures.h"
#include "host/system/process.h"

class test_files : public QObject {
    Q_OBJECT

private slots:
    void initTestCase();
    void cleanupTestCase() { QDir::setCurrent(before_); }

    void finds_a_file_in_any_letter_case();
    void shows_a_drawing_before_the_file();
    void a_missing_picture_is_null();
    void runs_a_program_from_the_current_directory();

private:
    QByteArray content(const QString& name) const {
        QFile file{folder_.filePath(name)};
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray{};
    }

    QTemporaryDir folder_;
    QString before_ = QDir::currentPath();
};

void test_files::initTestCase() {
    QVERIFY(QDir::setCurrent(folder_.path()));
    QVERIFY(QDir{}.mkpath("pic/Sub"));
    QImage picture{10, 20, QImage::Format_RGB32};
    picture.fill(Qt::red);
    for (const char* name : {"pic/Sub/Red.PNG", "pic/both.png", "plain.bmp"}) QVERIFY(picture.save(name));
    QFile drawing{"pic/both.svg"};
    QVERIFY(drawing.open(QIODevice::WriteOnly));
    drawing.write(
        "<svg xmlns='http://www.w3.org/2000/svg' width='48' height='48'><rect width='48' height='48' "
        "fill='#00f'/></svg>");
}

void test_files::finds_a_file_in_any_letter_case() {
    const QString red = QDir{folder_.path()}.canonicalPath() + "/pic/Sub/Red.PNG";
    for (const QString name :
         {"pic\\Sub\\Red.PNG", "PIC/sub/red.png", "pic\\sub\\..\\SUB\\red.png", ".\\pic\\sub\\red.png"})
        QCOMPARE(QFileInfo{host::find_file(name)}.canonicalFilePath(), red);
    QCOMPARE(host::find_file(host::current_directory() + "\\pic\\SUB\\red.png"), red);
    QCOMPARE(host::find_file(host::name_of(red)), red);
    for (const QString name : {"", "pic\\none.png", "\\nowhere\\red.png", "C:\\nowhere\\red.png"})
        QCOMPARE(host::find_file(name), "");
}

void test_files::shows_a_drawing_before_the_file() {
    QCOMPARE(host::picture_size("pic\\both.png"), QSize(48, 48));
    QCOMPARE(host::load_picture("pic\\Both.ico").toImage().pixelColor(5, 5), QColor(Qt::blue));
    QCOMPARE(host::load_picture("both.png", {16, 24}).deviceIndependentSize(), QSizeF(16, 24));
    QCOMPARE(host::picture_size("pic\\sub\\red.png"), QSize(10, 20));
    const QPixmap red = host::load_picture("pic\\sub\\red.png", {40, 40});
    QCOMPARE(red.deviceIndependentSize(), QSizeF(40, 40));
    QCOMPARE(red.toImage().pixelColor(20, 20), QColor(Qt::red));
    QCOMPARE(host::load_picture("pic\\sub\\red.png", {40, 40}, Qt::KeepAspectRatio).deviceIndependentSize(),
             QSizeF(20, 40));
    QCOMPARE(host::load_picture("plain.bmp").deviceIndependentSize(), QSizeF(10, 20));
    QVERIFY(!host::load_picture("Update5!", {16, 16}).isNull());
}

void test_files::a_missing_picture_is_null() {
    for (const QString name : {"", "pic\\none.png", "NoSuch!", "pic", "pic\\"}) {
        QVERIFY2(host::load_picture(name, {16, 16}).isNull(), qPrintable(name));
        QVERIFY2(host::picture_size(name).isEmpty(), qPrintable(name));
    }
}

void test_files::runs_a_program_from_the_current_directory() {
    QFile program{"update me.exe"};
    QVERIFY(program.open(QIODevice::WriteOnly));
    program.write("#!/bin/sh\npwd > \"$1\"\n");
    program.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    program.close();
    QVERIFY(host::run("\"update me.exe\" \"ran; here\""));
    QTRY_COMPARE(content("ran; here").trimmed(), QDir{folder_.path()}.canonicalPath().toUtf8());
    QVERIFY(!host::run("no_such_program") && !host::run(""));
}

QTEST_MAIN(test_files)
#include "test_files.moc"
