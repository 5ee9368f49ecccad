/*
 * Exercises the printer functions and the common dialogs, in part with the real Qt dialogs and in
 * part with functions put in their place. A real dialog blocks its caller, so a timer started
 * beforehand confirms or closes it from inside the dialog's own event loop. Functions set in
 * the_dialogs and the_print_dialogs stay set after their slot. The slots that need a real dialog
 * therefore stand before those that replace the same one, and Qt runs slots in the order of their
 * declaration.
 */
#include <QListView>
#include <QTemporaryDir>
#include <QtTest>

#include "host/printing/print_dialogs.h"
#include "host/system/drives.h"
#include "host/window/dialogs.h"
#include "tests/support/message_recorder.h"
#include "zu_base/commdlg/n_printer.h"
#include "zu_base/commdlg/nvo_commdlg.h"

class test_commdlg : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        // The folder has to be named before a default printer is chosen, so that the choice is
        // stored there and not in the settings of the user who runs the tests.
        qputenv("XDG_CONFIG_HOME", preferences_.path().toLocal8Bit());
        // Two printers that differ in what the tests ask for: a local one with three papers, and a
        // remote, shared one with a single paper that starts as the default.
        host::set_printers([] {
            return std::vector<host::printer>{{.name = "前台", .driver = "58mm", .port = "usb", .papers = {9, 11, 256}},
                                              {.name = "Office", .remote = true, .shared = true, .papers = {9}}};
        });
        host::set_default_printer("Office");
    }
    void cleanupTestCase() { host::set_printers({}); }

    void changes_what_is_printed_on() {
        const n_printer printers;
        // One place more than there are printers: the result is the number of printers, and the
        // third entry keeps its old text.
        std::vector<QString> names(3, "old");
        QCOMPARE(printers.of_getprinterlist(names), 2);
        QCOMPARE(names[0] + names[2], "前台old");
        // An unknown printer has an empty port name, so the sum is the driver name alone.
        QCOMPARE(printers.of_getdrivername("前台") + printers.of_getportname("none"), "58mm");
        QCOMPARE(printers.of_getstatus("none"), -1);

        // Paper 8 is not among the papers 9, 11 and 256 of this printer and is refused.
        QCOMPARE(printers.of_setpapersize("前台", 8, 0, 0), -1);
        // A length of 40000 does not fit a short and arrives as 40000 - 65536 = -25536. The
        // settings must hold 40000 again, while of_getpapersize hands the length back as a short
        // and so shows the negative number.
        QCOMPARE(printers.of_setpapersize("前台", 256, 580, static_cast<short>(40000)), 1);
        short paper = 0, width = 0, length = 0;
        QCOMPARE(printers.of_getpapersize("前台", paper, width, length), 1);
        QCOMPARE((QList<int>{paper, width, length}), (QList<int>{256, 580, -25536}));
        QCOMPARE(host::find_printer("前台")->settings.length, 40000);
        // With no measures given, the paper brings its own, in tenths of a millimetre: 1480 by
        // 2100. The 580 by 40000 of the paper before must not remain.
        QCOMPARE(printers.of_setpapersize("前台", 11, 0, 0), 1);
        printers.of_getpapersize("前台", paper, width, length);
        QCOMPARE((QList<int>{paper, width, length}), (QList<int>{11, 1480, 2100}));

        // A text where the command needs a number for the orientation must lead to -1.
        host::value across = "across";
        QCOMPARE(printers.of_printer("前台", n_printer::printer_cmd_setorientation, across, paper, width, length), -1);
        QCOMPARE(n_printer::dmpaper_env_invite + n_printer::dmpaper_a3_extra_transverse, 47 + 68);

        QCOMPARE(printers.of_setdefault("前台"), 1);
        // Both calls are refused for the empty name, and -1 and -1 add up to -2.
        QCOMPARE(printers.of_setdefault("") + printers.of_modifyprinter("", {}), -2);
        QCOMPARE(printers.of_getdrivername(""), "");
        QCOMPARE(printers.of_gethostprinter(), "前台");
        // Office was the default at the start and has lost that attribute to the printer chosen
        // above. A printer that is not remote counts as local, the other one as a network printer.
        QCOMPARE(printers.of_getattribute("前台"),
                 n_printer::printer_attribute_default | n_printer::printer_attribute_local);
        QCOMPARE(printers.of_getattribute("Office"),
                 n_printer::printer_attribute_shared | n_printer::printer_attribute_network);

        QCOMPARE(printers.of_modifyprinter("前台", {.dmpapersize = 8}), -1);
        // A paper size of 0 is accepted although the printer does not list it, unlike the 8 above,
        // and colour and sides are still stored.
        QCOMPARE(printers.of_modifyprinter("前台", {.dmpapersize = 0, .dmcolor = 1, .dmduplex = 3}), 1);
        const auto kept = host::find_printer("前台")->settings;
        QCOMPARE(std::pair(kept.colour, kept.sides), std::pair(1, 3));
        // The length is given because the text has a NUL inside, at which a plain C string would
        // end. The first call yields what stands before the NUL; the second asks beyond the end of
        // its text and adds nothing.
        QCOMPARE(printers.of_getstringfromblob({"\xC7\xB0\0C", 4}, 1) + printers.of_getstringfromblob("AB", 3), "前");
    }

    void keeps_the_paper_of_a_printer_that_does_not_tell() {
        host::set_printers([] {
            return std::vector<host::printer>{
                {.name = "roll", .settings = {.paper = 256, .width = 800, .length = 2000}}};
        });
        // Runs once of_printsetup has opened its dialog and started to wait; without it the call
        // would not return.
        QTimer::singleShot(0, this, [] { static_cast<QDialog*>(QApplication::activeModalWidget())->accept(); });
        QCOMPARE(n_printer{}.of_printsetup(0), 1);
        // The printer lists no papers, so the dialog can't offer the one in use. OK must still
        // leave its 800 by 2000 tenths, which size() gives as 80 by 200 millimetres.
        QCOMPARE(host::find_printer("roll")->settings.size(), (QSizeF{80, 200}));
        // Puts back the two printers and the default that the following slots count on.
        initTestCase();
    }

    void applies_what_was_confirmed() {
        const n_printer printers;
        long left = 7, right = 7, top = 7, bottom = 7;
        // An empty answer stands for a dialog that was cancelled: the result is -1 and the four
        // margins keep their 7.
        host::the_print_dialogs().page_setup = [](const auto&) { return std::nullopt; };
        QCOMPARE(printers.of_pagesetup(0, left, right, top, bottom), -1);
        QCOMPARE(left, 7);
        // Changes a printer, a setting and a margin in one answer, since they go to three places:
        // the default printer, the settings of that printer and the caller's variable.
        host::the_print_dialogs().page_setup = [](host::print_dialogs::page first) {
            first.printer = "Office";
            first.settings.orientation = 2;
            first.left = 2540;
            return std::optional{first};
        };
        QCOMPARE(printers.of_pagesetup(0, left, right, top, bottom), 1);
        QCOMPARE(left, 2540);
        QCOMPARE(printers.of_gethostprinter(), "Office");
        QCOMPARE(host::find_printer("Office")->settings.orientation, 2);

        // Confirms just a question that offers all pages and nothing else, so the result 1 below
        // shows that of_printsetup asks in that way.
        host::the_print_dialogs().print = [](const auto& first) {
            return first.pages == first.only_all ? std::optional{first} : std::nullopt;
        };
        QCOMPARE(printers.of_printsetup(0), 1);
    }

    void lists_the_files_of_a_pattern() {
        const QTemporaryDir folder;
        for (const char* name : {"README", "报表1.xls", "other.xls"})
            QVERIFY(QFile{folder.filePath(name)}.open(QFile::WriteOnly));
        nvo_commdlg dialog;
        dialog.initialdir = host::name_of(folder.path());
        // The pattern *.* has to find README too, which has no dot, so all three files count. The
        // second filter has two patterns split by a semicolon, of which the first matches one file
        // and the other none.
        for (const auto& [filter, count] : {std::pair{"所有文件\t*.*", 3}, {"报表\t报表*.xls;none", 1}}) {
            dialog.filter = filter;
            bool listed = false;
            QTimer::singleShot(0, this, [&] {
                auto* asked = QApplication::activeModalWidget();
                const auto* files = asked->findChild<QListView*>("listView");
                // The file model reads a folder in the background, so the rows appear some time
                // after the dialog does.
                listed = QTest::qWaitFor([&] { return files->model()->rowCount(files->rootIndex()) == count; });
                asked->close();
            });
            // The order matters: listed is set by the timer while opendialog waits, and has its
            // value when opendialog returns.
            QVERIFY(!dialog.opendialog() && listed);
        }
    }

    void opens_a_file_that_is_not_there_unless_it_must_be() {
        const QTemporaryDir folder;
        nvo_commdlg dialog;
        dialog.initialdir = host::name_of(folder.path());
        for (const long flags : {0L, nvo_commdlg::ofn_filemustexist}) {
            dialog.flags = flags;
            QTimer::singleShot(0, this, [] {
                auto* asked = static_cast<QFileDialog*>(QApplication::activeModalWidget());
                // Has to be started before accept, which may itself wait for the message box. If
                // there is no box, the cast yields null and nothing happens.
                QTimer::singleShot(0, [] {  // the message that there is no such file
                    if (auto* message = qobject_cast<QMessageBox*>(QApplication::activeModalWidget()))
                        message->close();
                });
                asked->selectFile("new.txt");
                // QFileDialog declares accept as protected, so it is called through the base
                // class.
                static_cast<QDialog*>(asked)->accept();
                // With ofn_filemustexist the dialog stays open after the message. Closing it lets
                // opendialog return false.
                asked->close();
            });
            QCOMPARE(dialog.opendialog(), flags == 0);
        }
    }

    void ok_leaves_a_font_as_it_was() {
        nvo_commdlg dialog;
        dialog.facename = "Noto Sans CJK SC";
        dialog.height = -14;
        dialog.weight = 700;
        QTimer::singleShot(0, this, [] { static_cast<QDialog*>(QApplication::activeModalWidget())->accept(); });
        QVERIFY(dialog.fontdialog());
        QCOMPARE(std::tuple(dialog.facename, dialog.height, dialog.weight),
                 std::tuple(QString{"Noto Sans CJK SC"}, -14L, 700L));
        // Without a name the dialog starts from some font, and OK must bring back the name of that
        // font.
        dialog.facename = "";
        QTimer::singleShot(0, this, [] { static_cast<QDialog*>(QApplication::activeModalWidget())->accept(); });
        QVERIFY(dialog.fontdialog() && !dialog.facename.isEmpty());
    }

    void names_files() {
        nvo_commdlg dialog;
        // Names and patterns alternate, separated by tabs. Several patterns of one name are split
        // by semicolons, which become spaces in the form that Qt wants.
        dialog.filter = "文本\t*.txt;*.text\tWord\t*.doc\t所有文件\t*.*";
        QStringList offered, chosen;
        int kind = 1;
        // Serves for opening and saving. It notes the kinds that were offered and answers with
        // chosen and kind, where an empty list means cancelled.
        const auto answer = [&](const host::dialogs::file_question& question) -> std::optional<host::dialogs::files> {
            offered = question.kinds;
            if (chosen.isEmpty())
                return {};
            return host::dialogs::files{chosen, kind};
        };
        host::the_dialogs().open_file = host::the_dialogs().save_file = answer;
        chosen = {"/data/报表/一.txt", "/data/报表/二.txt"};
        QVERIFY(dialog.opendialog());
        QCOMPARE(offered, (QStringList{"文本 (*.txt *.text)", "Word (*.doc)", "所有文件 (*.*)"}));
        // Folder, first name and count are compared as one text: C:\data\报表, then 一.txt, then 2.
        QCOMPARE(dialog.pathname + dialog.filename + QString::number(dialog.filecount), "C:\\data\\报表一.txt2");
        // A name without an ending gets that of the chosen kind, counted from 1. The kind *.* has
        // none to give, and a name with an ending keeps it: report.xls stays so although the kind
        // is *.doc.
        for (const auto& [typed, of_kind, name] : {std::tuple{"/d/report", 1, "report.txt"},
                                                   {"/d/report", 2, "report.doc"},
                                                   {"/d/report", 3, "report"},
                                                   {"/d/report.xls", 2, "report.xls"}}) {
            chosen = {typed};
            kind = of_kind;
            QVERIFY(dialog.savedialog());
            QCOMPARE(dialog.filename, name);
        }
        chosen = {};
        QVERIFY(!dialog.opendialog());
        // After cancelling, the folder of the last save remains, while the name is empty and the
        // count is 0.
        QCOMPARE(dialog.pathname + dialog.filename + QString::number(dialog.filecount), "C:\\d0");
    }

    void hands_back_what_is_printed() {
        using job = host::print_dialogs::job;
        nvo_commdlg dialog;
        dialog.flags = nvo_commdlg::pd_pagenums;
        dialog.topage = 5;
        host::the_print_dialogs().print = [](job first) {
            // Answers 2 as the first page only when the question was about a range, which shows
            // that pd_pagenums was passed on. The last page, 5, goes through unchanged.
            first.from = first.pages == job::range ? 2 : 0;
            first.settings.copies = 3;
            first.printer = "前台";
            return std::optional{first};
        };
        QVERIFY(dialog.printdialog());
        QCOMPARE(std::tuple(dialog.frompage, dialog.topage, dialog.copies), std::tuple(2, 5, 3));
        QCOMPARE(n_printer{}.of_gethostprinter(), "前台");
        host::the_print_dialogs().print = [](job first) {
            first.printer = "";  // to a file
            return std::optional{first};
        };
        // An empty printer name must leave the default printer as it was.
        QVERIFY(dialog.printdialog());
        QCOMPARE(n_printer{}.of_gethostprinter(), "前台");
    }

    void hands_back_fonts_and_colours() {
        nvo_commdlg dialog;
        host::the_dialogs().font = [](QFont first, bool) {
            first.setBold(true);
            return std::optional{first};
        };
        dialog.facename = "宋体";
        dialog.italic = true;
        QVERIFY(dialog.fontdialog());
        QCOMPARE(dialog.flags, 131395);
        QCOMPARE(dialog.facename, "宋体");
        QVERIFY(dialog.italic && dialog.weight == 700 && dialog.fonttype & nvo_commdlg::bold_fonttype);
        message_recorder messages;
        dialog.flags |= nvo_commdlg::cf_limitsize;
        dialog.sizemin = 8;
        dialog.sizemax = 20;
        // Halves the size at each question: 21 lies outside 8 to 20 and brings the message, then
        // the dialog asks again and gets 10, which is accepted.
        host::the_dialogs().font = [size = 42](QFont first, bool) mutable {
            first.setPointSize(size /= 2);
            return std::optional{first};
        };
        QVERIFY(dialog.fontdialog());
        // The height is the size in pixels with a minus sign, not the 10 points that were chosen.
        QCOMPARE(dialog.height, -QFontInfo(QFont("宋体", 10)).pixelSize());
        QCOMPARE(messages.take(), QStringList{"字号必须在8和20之间。"});
        host::the_dialogs().font = [](const QFont&, bool) { return std::nullopt; };
        QVERIFY(!dialog.fontdialog() && dialog.facename.isEmpty() && !dialog.italic);

        long colour = 255;
        // Adds 1 to the first of the user's own colours at each call and confirms when it reaches
        // 2. That happens at the second call only if the own colours are kept after a cancelled
        // one.
        host::the_dialogs().colour_of = [](host::colour, std::array<host::colour, 16>& own) {
            own[0] += 1;
            return own[0] == 2 ? std::optional<host::colour>{77} : std::nullopt;
        };
        QVERIFY(!dialog.of_choosecolor(colour) && colour == 255);
        QVERIFY(dialog.of_choosecolor(colour) && colour == 77);
        QCOMPARE(dialog.bitor_({1}), -1);
        QCOMPARE(messages.take(), QStringList{"这个函数需要2个值!"});
    }

private:
    QTemporaryDir preferences_;  // a printer that is chosen here must not become that of other tests
};

QTEST_MAIN(test_commdlg)
#include "test_commdlg.moc"
