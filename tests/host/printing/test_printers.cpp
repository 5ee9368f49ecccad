/*
 * Prints a small receipt on an imitated print server and looks at the jobs that arrive there:
 * printer, paper, options and number of pages. The server can change its paper, refuse jobs,
 * pause, or leave a request unanswered, and set_printers can put made-up printers in its place.
 * Each print returns a problem text and a doubtful flag, which tells whether something may still
 * come out in spite of the problem. Dialogs are answered by a timer, since they block their
 * caller.
 */
#include <QComboBox>
#include <QDialog>
#include <QDoubleSpinBox>
#include <QFormLayout>
#include <QtTest>

#include "host/datawindow/data_window.h"
#include "host/datawindow/printed_pages.h"
#include "host/printing/print_dialogs.h"
#include "host/printing/raw_print.h"
#include "tests/support/print_server.h"

namespace {

constexpr print_server::paper a4{210, 297, 6.35};

/// The field with this label in the dialog.
template <class Box>
Box& field(const QDialog& dialog, const QString& label) {
    // Goes by the label, as a user does, because the fields have no other handle here. Fields of
    // the asked type without a text label are passed over.
    const auto& rows = *dialog.findChild<QFormLayout*>();
    for (auto* box : dialog.findChildren<Box*>())
        if (const auto* text = qobject_cast<QLabel*>(rows.labelForField(box)); text && text->text() == label)
            return *box;
    // Ends the whole test program, so callers can use the result without a check.
    qFatal("The dialog has no such field");
}

}  // namespace

class test_printers : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        // Set before anything is printed, so that settings stored during the tests land in a
        // temporary folder and not in the user's own configuration.
        qputenv("XDG_CONFIG_HOME", folder_.path().toLocal8Bit());
        // Six rows are more than one sheet of 176 mm holds but fit on one A4 sheet. The page
        // counts below depend on it.
        receipt_.create(R"dw(datawindow() detail(height=400) table(column=(type=long name=id)) data(1, 2, 3, 4, 5, 6)
            text(name=t_1 text="Shop" x=0 y=0 width=800 height=80))dw");
    }
    void init() {
        // Undoes what an earlier test did to the server: A4 is back in the printer, and requests
        // are answered again.
        server_.lay_in(a4);
        server_.fall_silent(0);
    }

    /// Receipts go on the paper that is in the printer, and a roll is cut behind the text.
    void takes_the_paper_of_the_printer() {
        const auto printed = [this] {
            const auto job = server_.jobs().back();
            // Each page of the document has one MediaBox, so counting them counts the pages.
            return QString{"%1 %2 %3"}.arg(job.printer, job.options["media"]).arg(job.document.count("/MediaBox"));
        };
        // With the fourth number the paper is a roll: one page, as long as the text needs. The
        // length is left open in the check. The same paper without that number is a fixed sheet,
        // and the receipt takes two of them.
        server_.lay_in({80, 176, 4, 1700});
        QCOMPARE(host::print(receipt_).problem, "");
        QVERIFY2(printed().startsWith("Test Custom.80x1") && printed().endsWith("mm 1"), qPrintable(printed()));
        server_.lay_in({80, 176, 4});
        QCOMPARE(host::print(receipt_).problem, "");
        QCOMPARE(printed(), "Test custom_80x176mm_80x176mm 2");
        server_.lay_in(a4);
        QCOMPARE(host::print(receipt_).problem, "");
        QCOMPARE(printed(), "Test iso_a4_210x297mm 1");
        const auto paper = host::paper_in(*host::printer_for_job());
        // The margin of 6.35 mm becomes 63.5 tenths, which lround takes up to 64.
        for (const double edge : {paper.margin, paper.top, paper.bottom}) QCOMPARE(std::lround(edge * 10), 64);

        // A printer named in the receipt goes before the default one, and an empty name brings the
        // default back.
        receipt_.set_property("datawindow.printer", "后台");
        QCOMPARE(host::print(receipt_).problem, "");
        QCOMPARE(printed(), "后台 iso_a4_210x297mm 1");
        receipt_.set_property("datawindow.printer", "");

        const long job = host::open_raw_job("drawer");
        // The length is given because the last byte is a zero, at which a plain C string would
        // end.
        QCOMPARE(host::send_raw(job, QByteArray{"\x1b@\0", 3}), 1);
        QCOMPARE(host::close_raw_job(job), 1);
        QCOMPARE(server_.jobs().back().document, (QByteArray{"\x1b@\0", 3}));

        server_.refuse_jobs(true);
        const auto refused = host::print(receipt_);
        QCOMPARE(refused.problem, "打印机没有接受打印任务");
        // A refused job is certain not to print, so the user may simply try again.
        QVERIFY(!refused.doubtful);
        server_.refuse_jobs(false);

        server_.pause_printers(true);
        const auto before = server_.jobs().size();
        const auto waits = host::print(receipt_);
        QCOMPARE(waits.problem, "已交给打印机，但打印机已暂停，恢复后才会打印");
        // The job did reach the server and can come out later. Printing again would then give a
        // second receipt, and doubtful is there to warn of that.
        QVERIFY(waits.doubtful && server_.jobs().size() == before + 1);
        QCOMPARE(host::close_raw_job(host::open_raw_job("drawer")), 1);
        server_.pause_printers(false);
    }

    /// A print server or a stored setting may name a paper of any size.
    void prints_on_whatever_is_called_a_paper() {
        const auto printed_on = [this](const host::printer& on) {
            // This one printer replaces those of the server until the empty function below brings
            // them back. The job itself still goes to the server, which shows the paper it was
            // sent with.
            host::set_printers([&] { return std::vector{on}; });
            const auto paper = host::paper_for(receipt_).value();
            const auto problem = host::print(receipt_).problem;
            host::set_printers({});
            return QString{"%1 %2 %3 %4"}
                .arg(paper.width - 2 * paper.margin)
                .arg(paper.height)
                .arg(server_.jobs().back().options["media"], problem);
        };
        const auto named = [](int width, int length, int orientation = 1) {
            // Width and length count in tenths of a millimetre: 800 and 1760 are a paper of 80 by
            // 176 mm.
            return host::printer_settings{.orientation = orientation,
                                          .paper = host::printer_settings::own_size,
                                          .width = width,
                                          .length = length};
        };
        // The usable width is 210 less two margins of 10. The space at the end stands before the
        // problem, which is empty.
        const QString a4 = "190 297 iso_a4_210x297mm ";
        QCOMPARE(printed_on({.settings = named(0, 0), .sheet = {0, 0, 10}}), a4);
        // A side that is zero, negative, tiny or huge makes the size useless, and A4 is taken
        // instead. As a length, 0 is replaced by -1, because a length of 0 is valid and means a
        // roll, as shown below.
        for (const int width : {0, -80, 1, 2'000'000'000}) {
            QCOMPARE(printed_on({.settings = named(width, 1000)}), a4);
            QCOMPARE(printed_on({.settings = named(1000, width == 0 ? -1 : width)}), a4);
        }
        // Margins wider than the sheet itself are dropped, so the full 80 mm remain usable.
        QCOMPARE(printed_on({.settings = named(800, 1760), .sheet = {80, 176, 500, 90, 90}}),
                 "80 176 custom_80x176mm_80x176mm ");
        // A roll isn't turned: it stays 80 mm wide with each orientation, even with a number that
        // is none.
        for (const int orientation : {1, 2, 99})
            QVERIFY(
                printed_on({.settings = named(800, 0, orientation), .sheet = {80, 0}}).startsWith("80 0 Custom.80x1"));
        host::data_store nothing;
        // Without any height there is no page, and the user is told so instead of an empty job
        // being sent.
        nothing.create("datawindow() detail(height=0)");
        host::set_printers([&] { return std::vector{host::printer{.settings = named(800, 0), .sheet = {80, 0}}}; });
        QCOMPARE(host::print(nothing).problem, "没有可打印的页面");
        host::set_printers({});
    }

    /// The next job is printed with what was chosen in the dialogs.
    void keeps_what_is_chosen() {
        const auto answer = [this](const auto& choose) {
            // Set before the dialog opens and run by the dialog's own event loop. choose is copied
            // because the function passed in is gone by then.
            QTimer::singleShot(0, this, [choose] {
                auto* dialog = static_cast<QDialog*>(QApplication::activeModalWidget());
                choose(*dialog);
                dialog->accept();
            });
        };
        const auto next_job = [this](const char* option) {
            const auto problem = host::print(receipt_).problem;
            // The problem is put in front, so a failed print shows up in the comparison instead of
            // passing with the options of an older job.
            return problem + server_.jobs().back().options[option];
        };
        // As long as nothing was chosen, none of these options is sent and the printer's own
        // defaults hold.
        QCOMPARE(next_job("print-color-mode") + next_job("sides") + next_job("copies"), "");
        answer([](const QDialog& dialog) {
            field<QComboBox>(dialog, "颜色").setCurrentText("黑白");
            field<QComboBox>(dialog, "双面打印").setCurrentText("双面，短边翻页");
            field<QSpinBox>(dialog, "份数").setValue(2);
        });
        // The dialog only returns the settings; change_printer makes them hold for the jobs that
        // follow.
        QVERIFY(host::change_printer("Test", host::the_print_dialogs().print({.printer = "Test"})->settings));
        QCOMPARE(next_job("print-color-mode"), "monochrome");
        QCOMPARE(next_job("sides"), "two-sided-short-edge");
        QCOMPARE(next_job("copies"), "2");

        answer([](const QDialog& dialog) {
            field<QDoubleSpinBox>(dialog, "左边距").setValue(25.4);
            field<QComboBox>(dialog, "纸张").setCurrentText("自定义");
            field<QDoubleSpinBox>(dialog, "宽度").setValue(100);
            field<QComboBox>(dialog, "方向").setCurrentText("横向");
        });
        const auto page = host::the_print_dialogs().page_setup({.printer = "Test"});
        // The setup gives margins in hundredths of a millimetre, so 25.4 mm are 2540. The top was
        // not touched and stays at the printer's 6.35 mm, with 0.05 allowed for rounding.
        QCOMPARE(page->left, 2540);
        QVERIFY(std::abs(page->top - 635) <= 5);
        QVERIFY(host::change_printer("Test", page->settings));
        // Only the width was changed, so the length is still the 297 of A4. The paper is named
        // upright, and the landscape shows in paper_in, which gives 297 by 100.
        QCOMPARE(next_job("media"), "custom_100x297mm_100x297mm");
        const auto paper = host::paper_in(*host::printer_for_job());
        QCOMPARE(std::pair(paper.width, paper.height), std::pair(297.0, 100.0));

        // Another printer comes with its own margins.
        host::set_printers(
            [] { return std::vector<host::printer>{{.name = "Test"}, {.name = "Receipts", .sheet = {80, 176, 4}}}; });
        answer([](const QDialog& dialog) { field<QComboBox>(dialog, "打印机").setCurrentText("Receipts"); });
        // These are the 4 mm of the chosen printer's sheet, neither the margin of the first
        // printer nor the 25.4 mm stored above.
        QCOMPARE(host::the_print_dialogs().page_setup({.printer = "Test"})->left, 400);
        host::set_printers({});

        const auto printer = *host::find_printer("Test");
        QVERIFY(printer.shared && printer.remote);
        QCOMPARE(printer.status, 0x10);
    }

    /// Whatever the server never answers, the till works again within ten seconds, and its message is true.
    void waits_for_no_server_that_does_not_answer() {
        // Each row moves the silence one request further. Up to the third nothing has been handed
        // over; at the fourth the job is with the server and only the answer is lost, so the
        // result is in doubt. A print doesn't depend on a fifth, and the last row succeeds.
        const std::pair<const char*, bool> expected[] = {{"没有可用的默认打印机", false},
                                                         {"没有可用的默认打印机", false},
                                                         {"打印机没有接受打印任务", false},
                                                         {"已交给打印机，但没有收到回答，不一定会打印", true},
                                                         {"", false}};
        int request = 0;
        for (const auto& [problem, doubtful] : expected) {
            QTest::qWait(1100);  // a silent server isn't asked for a second
            server_.fall_silent(++request);
            const auto before = server_.jobs().size();
            QElapsedTimer time;
            time.start();
            const auto printed = host::print(receipt_);
            QVERIFY2(time.elapsed() < 9000, qPrintable(QString::number(time.elapsed())));
            QCOMPARE(printed.problem, problem);
            QCOMPARE(printed.doubtful, doubtful);
            // Checks the message against the truth: a job may be at the server only if the print
            // succeeded or was called doubtful.
            QCOMPARE(server_.jobs().size() - before, doubtful || printed.problem.isEmpty() ? 1u : 0u);
        }
        // After the message that nothing is printed, nothing is printed later either.
        const auto before = server_.jobs().size();
        // The server is held up here for longer than the print is willing to wait, and the job
        // must not slip in after the user has read that it failed.
        server_.hang(3, std::chrono::seconds{6});
        QCOMPARE(host::print(receipt_).problem, "打印机没有接受打印任务");
        QTest::qWait(2000);
        QCOMPARE(server_.jobs().size(), before);
        // The held-up request leaves nothing behind that would spoil the next print.
        QCOMPARE(host::print(receipt_).problem, "");
        // The dialogs don't wait either.
        server_.fall_silent(1);
        QElapsedTimer time;
        time.start();
        // Both calls come back empty-handed, and together they have to stay within the nine
        // seconds.
        QVERIFY(!host::printers());
        QCOMPARE(host::default_printer_name(), "");
        QVERIFY2(time.elapsed() < 9000, qPrintable(QString::number(time.elapsed())));
    }

private:
    QTemporaryDir folder_;
    print_server server_;
    host::data_store receipt_;
};

QTEST_MAIN(test_printers)
#include "test_printers.moc"
