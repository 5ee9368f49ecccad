#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <QDialog>
#include <QDoubleSpinBox>
#include <QPrinter>
#include <QRadioButton>
#include <QtTest>
#include <atomic>
#include <thread>

#include "host/datawindow/data_window.h"
#include "host/system/printer_settings.h"
#include "host/system/printers.h"
#include "host/window/dialogs.h"

// The toolkit finds printers through CUPS. These take the place of its functions: one printer, under any name that is
// asked for, which keeps what it is given. Only whether the server answers is asked of a real line.

namespace {

QTemporaryDir& folder() {
    static QTemporaryDir made;
    return made;
}
QString job;  // the option "media" and the number of pages
QByteArray printed_on;

struct option {
    char *name, *value;
};
struct destination {
    char *name, *instance;
    int is_default, options_count;
    option* options;
};

class server {
public:
    server() {
        sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof place;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&place), size) || listen(socket_, 9))
            qFatal("No server can be made here");
        getsockname(socket_, reinterpret_cast<sockaddr*>(&place), &size);
        qputenv("CUPS_SERVER", "127.0.0.1:" + QByteArray::number(ntohs(place.sin_port)));
        thread_ = std::thread{[this] {
            for (int line; (line = accept(socket_, nullptr, nullptr)) >= 0;) {
                const QByteArray answer = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
                char question[1000];
                if (recv(line, question, sizeof question, 0) > 0 && answers)
                    send(line, answer.data(), answer.size(), MSG_NOSIGNAL);
                else
                    recv(line, question, sizeof question, 0);
                close(line);
            }
        }};
    }
    ~server() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }

    std::atomic<bool> answers = true;

private:
    const int socket_ = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread_;
};

/// Describes a printer with one size of paper, in points; `longest` 0 = no other sizes. It leaves `edge` free on each
/// side.
void describe(const char* paper, int width, int height, int edge, int longest) {
    const QString sizes = R"ppd(*PPD-Adobe: "4.3"
*LanguageEncoding: ISOLatin1
*OpenUI *PageSize: PickOne
*DefaultPageSize: %1
*PageSize %1: ""
*CloseUI: *PageSize
*ImageableArea %1: "%4 %4 %5 %6"
*PaperDimension %1: "%2 %3"
*OpenUI *Duplex: PickOne
*DefaultDuplex: DuplexNoTumble
*Duplex None: ""
*Duplex DuplexNoTumble: ""
*Duplex DuplexTumble: ""
*CloseUI: *Duplex
)ppd";
    const QString any_length = R"ppd(*VariablePaperSize: True
*HWMargins: %1 %1 %1 %1
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 72 %2
*ParamCustomPageSize Height: 2 points 72 %3
)ppd";
    QFile file{folder().filePath("printer.ppd")};
    QVERIFY(file.open(QFile::WriteOnly));
    file.write(sizes.arg(paper).arg(width).arg(height).arg(edge).arg(width - edge).arg(height - edge).toLatin1());
    if (longest)
        file.write(any_length.arg(edge).arg(width).arg(longest).toLatin1());
}

}  // namespace

extern "C" {
destination* cupsGetNamedDest(void*, const char* name, const char*) {
    static char shared[] = "printer-is-shared", yes[] = "true", type[] = "printer-type", remote[] = "2",
                reasons[] = "printer-state-reasons", empty[] = "media-empty-warning";
    static option options[] = {{shared, yes}, {type, remote}, {reasons, empty}};
    return new destination{strdup(name ? name : "Test"), nullptr, 1, std::size(options), options};
}
int cupsGetDests(destination** all) {
    *all = cupsGetNamedDest(nullptr, nullptr, nullptr);
    return 1;
}
void cupsFreeDests(int, destination* all) {
    free(all->name);
    delete all;
}
const char* cupsGetPPD(const char*) {
    // The caller removes the file.
    static QByteArray copy;
    copy = folder().filePath("copy.ppd").toLocal8Bit();
    QFile::copy(folder().filePath("printer.ppd"), copy);
    return copy;
}
int refused = 0;  // what the server answers
int cupsLastError() {
    return refused;
}
int cupsPrintFile(const char* printer, const char* name, const char*, int count, option* options) {
    QFile file{name};
    if (!file.open(QFile::ReadOnly))
        return 0;
    printed_on = printer;
    job.clear();
    for (int i = 0; i < count; ++i)
        if (!qstrcmp(options[i].name, "media"))
            job = options[i].value;
    job += ' ' + QString::number(file.readAll().count("/MediaBox"));
    return 1;
}
}

class test_printers : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { qputenv("XDG_CONFIG_HOME", folder().path().toLocal8Bit()); }

    /// Receipts go on the paper that lies in the printer, and a roll is as long as what stands on it.
    void takes_the_paper_of_the_printer() {
        host::data_store receipt;
        receipt.create(R"dw(datawindow() detail(height=400) table(column=(type=long name=id)) data(1, 2, 3, 4, 5, 6)
            text(name=t_1 text="Shop" x=0 y=0 width=800 height=80))dw");

        describe("Roll", 227, 500, 11, 5000);
        QCOMPARE(host::print(receipt), 1);
        QVERIFY2(job.startsWith("Custom.80.") && job.endsWith("mm 1"), qPrintable(job));
        describe("Roll", 227, 500, 11, 0);
        QCOMPARE(host::print(receipt), 1);
        QCOMPARE(job, "Roll 2");
        describe("A4", 595, 842, 18, 0);
        QCOMPARE(host::print(receipt), 1);
        QCOMPARE(job, "A4 1");
        const auto paper = *host::printer_paper();
        for (const double edge : {paper.margin, paper.top, paper.bottom}) QCOMPARE(std::lround(edge * 10), 64);

        QCOMPARE(printed_on, "Test");
        receipt.set_property("datawindow.printer", "Office");
        QCOMPARE(host::print(receipt), 1);
        QCOMPARE(printed_on, "Office");

        refused = 0x0507;  // the printer takes no jobs
        QCOMPARE(host::print(receipt), -1);
        QCOMPARE(host::print_problem(), "打印机没有接受打印任务");
        refused = 0;
    }

    /// What is chosen in the dialogs is what the next job is printed with.
    void keeps_what_is_chosen() {
        describe("A4", 595, 842, 18, 0);
        const auto answer = [this](const auto& choose) {
            QTimer::singleShot(0, this, [choose] {
                auto* dialog = static_cast<QDialog*>(QApplication::activeModalWidget());
                choose(*dialog);
                dialog->accept();
            });
        };
        const auto next_job = [] {
            const auto device = host::start_print_job("", host::usual_paper);
            const auto* printer = dynamic_cast<QPrinter*>(device.get());
            return std::pair{printer->colorMode(), printer->duplex()};
        };
        QCOMPARE(next_job(), std::pair(QPrinter::Color, QPrinter::DuplexLongSide));
        answer([](QDialog& dialog) {
            for (const auto* name : {"grayscale", "duplexShort"}) dialog.findChild<QRadioButton*>(name)->click();
        });
        QVERIFY(host::change_printer("Test", host::the_dialogs().print({.printer = "Test"})->settings));
        QCOMPARE(next_job(), std::pair(QPrinter::GrayScale, QPrinter::DuplexShortSide));

        answer([](QDialog& dialog) { dialog.findChild<QDoubleSpinBox*>("leftMargin")->setValue(25.4); });
        const auto page = host::the_dialogs().page_setup({.printer = "Test"});
        QCOMPARE(std::pair(page->left, page->top), std::pair(2540, 635));

        const auto printer = *host::find_printer("Test");
        QVERIFY(printer.shared && printer.remote);
        QCOMPARE(printer.status, 0x10);
    }

    /// The toolkit would wait without end.
    void waits_for_no_server_that_does_not_answer() {
        host::data_store receipt;
        receipt.create("datawindow() detail(height=400) table(column=(type=long name=id)) data(1)");
        QCOMPARE(host::print(receipt), 1);
        server_.answers = false;
        QTest::qWait(1100);
        QElapsedTimer time;
        time.start();
        QCOMPARE(host::print(receipt), -1);
        QCOMPARE(host::print_problem(), "没有可用的默认打印机");
        QVERIFY2(time.elapsed() < 5000, qPrintable(QString::number(time.elapsed())));
    }

private:
    server server_;
};

QTEST_MAIN(test_printers)
#include "test_printers.moc"
