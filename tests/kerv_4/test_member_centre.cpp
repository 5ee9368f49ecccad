/*
 * Works the member centre as a user at a till would, with simulated keys, clicks and scans, and
 * compares three things with what is expected: the messages that appear, the state of the controls
 * and the rows in the database. Work inside a dialog is queued before the click that opens it,
 * because that click returns only when the dialog has closed. Changes made by another till are
 * played by SQL statements run between two steps of the user. The tests share one database, one
 * till and one message recorder, so rows stored by one test are still there for the next.
 */
#include <QtTest>
#include <thread>

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_4/business/member_records.h"
#include "kerv_4/members/w_index_member.h"
#include "kerv_4/pages/w_member_add.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using user::type_into;

namespace {

// Looks the sheet up afresh for each call. It is dereferenced without a test, so initTestCase must
// have opened it.
w_index_member& centre() {
    return *host::the<w_index_member>();
}

/// Fills in the dialog that the click opens, name and card number first, and saves. Closes it when it stays open.
void in_dialog(const host::control& button, const QStringList& entries) {
    // Set only by the queued step. If the click returns without that step having run, the QVERIFY
    // at the end fails instead of letting an unopened dialog pass.
    bool opened = false;
    // Queued first, since the click below waits until the dialog is closed. The locals captured by
    // reference are still alive because this function is waiting in that click.
    host::run_later([&] {
        auto& dialog = *host::the<w_member_add>();
        opened = true;
        QCOMPARE(dialog.title(), button.text());
        for (const QString& entry : entries) {
            // An empty entry leaves its field as it is and only moves on: {"A", "T-4", "", "no
            // such level"} passes over the phone and types into the fourth field.
            if (!entry.isEmpty()) {
                // When a member is edited the field already has text. Selecting all of it makes
                // the entry replace the text, not add to it.
                user::press(Qt::Key_A, Qt::ControlModifier);
                user::type(entry);
            }
            user::press(Qt::Key_Return);
        }
        user::click(dialog.cb_save);
        // The window is looked up again instead of using the reference, because a successful save
        // has already closed it. After a refused save it must be closed here, or the click that
        // opened it would never return.
        if (host::the<w_member_add>())
            user::click(dialog.cb_close);
    });
    user::click(button);
    QVERIFY(opened);
}

}  // namespace

// QtTest runs the private slots in the order of their declaration on one object: initTestCase once
// before the others, cleanup after each test, cleanupTestCase at the end. Moving a test changes
// the rows that the later ones find.
class test_member_centre : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        // The database has to exist before the till and its windows, and the narrower column has
        // to be in place before a level is stored.
        books_.emplace();
        // On other servers the name of a level may be shorter.
        books_->run("ALTER TABLE store.kt_member_level MODIFY member_level varchar(4)");
        till_.emplace();
        host::open<w_frame>();
        host::open_sheet<w_index_member>();
        // Works off what was posted while the windows opened, before the first test sends any
        // input.
        host::run_posted();
    }
    // The till is ended here and not left to the destructor. Members are destroyed in reverse
    // order of declaration, so books_ would otherwise go before till_.
    void cleanupTestCase() { till_.reset(); }
    // A test has to take each message it expects; one that is left over fails it here. Showing the
    // member page again gives the next test a known place to start from.
    void cleanup() {
        QCOMPARE(messages_.take(), QStringList{});
        centre().show_page(centre().tab_1.tabpage_member);
    }

    // Follows one member from the first save through points, a note, a new name and the deletion.
    // Each part relies on what the part before it has stored.
    void accompanies_a_member() {
        auto& pages = centre().tab_1;
        // Kept for later: the list must have one row more after the save and exactly this number
        // again after the deletion.
        const long before = pages.tabpage_member.dw_member.row_count();
        in_dialog(pages.tabpage_member.cb_new_member, {"O'Neil", "T-1", "135 1111 2222"});
        QCOMPARE(messages_.take(), QStringList{"保存成功 ..."});
        const QString id = books_->read("SELECT id FROM store.kt_member WHERE card_number = 'T-1'");
        // read() puts a space between the columns. The phone is stored without its blanks, 135
        // 1111 2222 as 13511112222, the apostrophe in the name survives, and the new member gets
        // the same password value as member 5.
        QCOMPARE(books_->read("SELECT company_id, store_id, username, phone, level_id, sex, stay_money, delete_time, "
                              "password = (SELECT password FROM store.kt_member WHERE id = 5) "
                              "FROM store.kt_member WHERE id = " +
                              id),
                 "1 1 O'Neil 13511112222 0 0 0.00 null 1");

        centre().show_page(pages.tabpage_jf);
        // The second round starts from what the first has stored: 0 + 50 = 50, then 50 - 80 = -30.
        // A deduction by hand may therefore take the points below zero.
        for (const auto& [change, left] : {std::pair{"50", "50"}, {"-80", "-30"}}) {
            // The card is T-1; the lower case shows that the search ignores it.
            user::enter(pages.tabpage_jf.sle_jf, "t-1");
            // The last two are the phone and the card of the next customer.
            for (const char* none : {"12.5", "100-", "13673923456", "V000262"}) {
                // Typed into whatever has the focus. The message for each entry thus also shows
                // that the search led to the field for points and that a refusal stays there.
                user::enter(none);
                QCOMPARE(messages_.take(), QStringList{"请正确填写增减积分的数量 ..."});
            }
            type_into(pages.tabpage_jf.em_zjjf, change);
            QCOMPARE(pages.tabpage_jf.em_syjf.text(), left);
            user::press(Qt::Key_Return);  // the text may be a card: only the button stores points
            QCOMPARE(messages_.take(), QStringList{});
            // The first Return only led to the button, without a message; this one presses it.
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"积分增减成功 ..."});
        }
        // Deductions count in both columns: all_score is 50 - 80 = -30 as well, not the 50 points
        // once given.
        QCOMPARE(books_->read("SELECT stay_score, all_score FROM store.kt_member WHERE id = " + id), "-30 -30");
        // Each change leaves its own record, with score_status 1 for a gift and 2 for a deduction.
        // The count keeps its sign, and the rows come in the order of their ids.
        QCOMPARE(
            books_->read("SELECT employee_id, score_count, score_name, score_status, record_status "
                         "FROM store2.kt_member_score_record WHERE member_id = " +
                         id + " ORDER BY id"),
            li_employee_id.to_text() + " 50 人工赠送积分 1 3 " + li_employee_id.to_text() + " -80 人工扣减积分 2 3");

        centre().show_page(pages.tabpage_gj);
        user::enter(pages.tabpage_gj.sle_gj, "T-1");
        // A note of blanks counts as empty.
        user::type("  ");
        user::click(pages.tabpage_gj.cb_gj_sk);
        QCOMPARE(messages_.take(), QStringList{"请填写跟进内容 ..."});
        // One character above the limit of 255. Clicking into the field brings the focus back from
        // the button, so that Backspace removes one character of the note.
        user::paste(QString{256, u'好'});
        user::click(pages.tabpage_gj.cb_gj_sk);
        user::click(pages.tabpage_gj.mle_gj);
        user::press(Qt::Key_Backspace);
        user::click(pages.tabpage_gj.cb_gj_sk);
        QCOMPARE(messages_.take(), (QStringList{"跟进记录内容超过255个字，请删减部份内容...", "跟进记录保存成功 ..."}));
        // CHAR_LENGTH counts characters, not bytes, so the 255 Chinese characters count as 255.
        // The two blanks typed earlier add nothing to it.
        QCOMPARE(
            books_->read("SELECT CHAR_LENGTH(content) FROM store2.kt_member_follow_record WHERE member_id = " + id),
            "255");

        centre().show_page(pages.tabpage_member);
        auto& list = pages.tabpage_member;
        QCOMPARE(list.dw_member.row_count(), before + 1);
        // The search finds the phone with blanks although it is stored without them, and the name
        // in lower case with its apostrophe.
        for (const char* text : {"135 1111 2222", "o'neil"}) {
            user::enter(list.sle_member, text);
            QCOMPARE(list.dw_member.row_count(), 1);
        }
        // Only the first field is replaced; the others keep what was loaded.
        in_dialog(list.cb_edit_member, {"欧阳"});
        // One answer for each deletion below: 2 declines the first, 1 confirms the second.
        messages_.answer({2, 1});
        // The balance has changed at another till.
        books_->run("UPDATE store.kt_member SET stay_money = 2413 WHERE id = " + id);
        // The list was read before the balance changed, so a question that names 2,413.00 must
        // have read the balance again.
        user::click(list.cb_del_member);
        QVERIFY(messages_.take().last().contains("余额还有 2,413.00 元"));
        // The member is shown under his new name, which was not searched for.
        QCOMPARE(list.dw_member.row_count(), before + 1);
        books_->run("UPDATE store.kt_member SET phone = '13511112222，座机 0755-12345678-801' WHERE id = " + id);
        // The phone now holds more than digits. The check below shows that the deletion copes with
        // such a text.
        user::click(list.cb_del_member);
        QCOMPARE(messages_.take().last(), "会员 【欧阳】已删除 ...");
        QCOMPARE(list.dw_member.row_count(), before);
        // The row is not removed: the deletion sets delete_time and appends del to the phone,
        // while the name stays.
        QCOMPARE(books_->read("SELECT username, phone, delete_time IS NULL FROM store.kt_member WHERE id = " + id),
                 "欧阳 13511112222，座机 0755-12345678-801del 0");
        // The blank replaces the old search text and Backspace leaves the field empty, so that
        // Return searches for nothing and lists everybody.
        type_into(list.sle_member, " ");
        user::press(Qt::Key_Backspace);
        user::press(Qt::Key_Return);
        QCOMPARE(list.dw_member.row_count(), before);
    }

    void gives_a_card_number_once() {
        auto& add = centre().tab_1.tabpage_member.cb_new_member;
        const QString taken = "会员卡号/编号重复，请录入其他编号 ...";
        // The first row is a deleted member in another store of company 1, the second belongs to
        // company 2. A number stays taken within its company even after a deletion, so T-2 is
        // refused, while T-3 is free for company 1.
        books_->run(
            "INSERT INTO store.kt_member (company_id, store_id, card_number, username, delete_time) "
            "VALUES (1, 2, 'T-2', 'gone', '1'), (2, 3, 'T-3', 'elsewhere', NULL)");
        in_dialog(add, {"A", "T-2"});
        in_dialog(add, {"A", "T-3"});
        const auto& list = centre().tab_1.tabpage_member.dw_member;
        // The member just saved has become the current row.
        QCOMPARE(list.item_text(list.row(), u"card_number"), "T-3");
        in_dialog(add, {"", "T-4"});
        // The unknown level brings its message twice, because in_dialog goes on after the first
        // one with the wrong text still in the field.
        in_dialog(add, {"A", "T-4", "", "no such level"});
        QCOMPARE(messages_.take(), (QStringList{taken, "保存成功 ...", "请填写会员姓名 ...", "请从列表中选择 ...",
                                                "请从列表中选择 ..."}));
        // Typing replaces a card number that is taken, and goes to the next field after a generated one.
        desk::work_in<w_member_add>([&] { user::click(add); },
                                    [&](w_member_add& dialog) {
                                        user::click(dialog.cbx_1);
                                        user::type("generated");
                                        // After the first click the typed text became the name.
                                        // After this one it goes into the card number, where T-3
                                        // is refused because it was saved above.
                                        user::click(dialog.cbx_1);
                                        user::type("T-3");
                                        user::click(dialog.cb_save);
                                        user::type("T-40");
                                        // Puts a generated number in place of T-40 and moves on to
                                        // the phone. The length read below is therefore 10 and not
                                        // 4.
                                        user::click(dialog.cbx_1);
                                        user::type("13800000000");
                                        user::click(dialog.cb_save);
                                    });
        QCOMPARE(messages_.take(), (QStringList{taken, "保存成功 ..."}));
        QCOMPARE(
            books_->read("SELECT phone, CHAR_LENGTH(card_number) FROM store.kt_member WHERE username = 'generated'"),
            "13800000000 10");
        // Card numbers are cut to 60 characters: these two become the same.
        for (const QString end : {"1", "2"}) in_dialog(add, {"A", QString{60, u'0'} + end});
        // Both entries become the same 60 zeros once the 1 or 2 at the end is cut off, so the
        // comparison has to be made with the cut number.
        QCOMPARE(messages_.take(), (QStringList{"保存成功 ...", taken}));

        // Another till is saving the same number at this moment.
        std::thread other{[this] {
            // Locks the row of the company, inserts T-5 and holds both for two seconds before the
            // commit. A save that didn't wait for the lock would not see the uncommitted T-5 and
            // would store the number a second time.
            books_->run(
                "BEGIN NOT ATOMIC DECLARE one INT; SELECT id INTO one FROM store.kt_company WHERE id = 1 FOR UPDATE; "
                "INSERT INTO store.kt_member (company_id, card_number, username) VALUES (1, 'T-5', 'first'); "
                "DO SLEEP(2); COMMIT; END");
        }};
        // Gives the thread time to take its lock. The wait must stay well below the two seconds of
        // the transaction, or the save would start after the commit and test nothing.
        QTest::qWait(300);
        in_dialog(add, {"second", "T-5"});
        // From here on books_ is used by this thread again, so the other one must have finished
        // with it.
        other.join();
        QCOMPARE(messages_.take(), QStringList{taken});
        QCOMPARE(books_->read("SELECT username FROM store.kt_member WHERE card_number = 'T-5'"), "first");
    }

    /// Other programs may have given two members the same card, or none.
    void changes_members_whatever_their_cards() {
        const auto& list = centre().tab_1.tabpage_member;
        // In the second round another member, already renamed, holds the same card, and in the
        // third there is none. Since each twin becomes changed, the search for twin finds only the
        // newest row.
        for (const QString card : {"T-8", "T-8", ""}) {
            books_->run(
                "INSERT INTO store.kt_member (company_id, store_id, card_number, username) "
                "VALUES (1, 1, ?, 'twin')",
                {card});
            centre().st_new.clicked();
            user::enter(list.sle_member, "twin");
            in_dialog(list.cb_edit_member, {"changed"});
            QCOMPARE(messages_.take(), QStringList{"保存成功 ..."});
            // The newest row has the highest id. This shows that the change went to that member
            // and not to the earlier one with the same card.
            QCOMPARE(list.dw_member.item_text(list.dw_member.row(), u"id"),
                     books_->read("SELECT MAX(id) FROM store.kt_member WHERE username = 'changed'"));
        }
    }

    void fills_the_form_with_the_keyboard() {
        // A card number that could also be read as an id, needed for the recommenders below.
        books_->run("INSERT INTO store.kt_member (company_id, card_number, username) VALUES (1, '6', 'six')");
        // Collected in the dialog and compared after it has closed. A QCOMPARE that failed inside
        // the lambda would return from it before the click on cb_close, and the dialog would stay
        // open.
        QStringList seen;
        host::run_later([&seen] {
            auto& dialog = *host::the<w_member_add>();
            const auto look = [&] {
                for (const char16_t* column : {u"username", u"level_id", u"birthday"})
                    seen += dialog.dw_1.item_text(1, column);
            };
            // Enter leads to the button that saves, which leads back to a missing entry.
            for (int key = 0; key < 12; ++key) user::press(Qt::Key_Return);
            // Lands in the name, which was the missing entry that the Returns led back to.
            user::type("keys");
            // Three Returns lead from the name past card number and phone to the level, two Downs
            // choose the level with id 1, and the last Returns lead on to the birthday.
            for (const auto key : {Qt::Key_Return, Qt::Key_Return, Qt::Key_Return, Qt::Key_Down, Qt::Key_Down,
                                   Qt::Key_Return, Qt::Key_Return})
                user::press(key);
            // This is no date: the focus stays in the field until it is corrected.
            user::enter("1990-02-31");
            // Slashes and single digits are accepted; the form then holds 1990-05-01.
            user::enter("1990/5/1");
            // The picker begins with the birthday in the form, and a picked day is entered at once.
            user::click(dialog.cb_find);
            // Clicking again without a choice must leave the birthday alone: look() still sees
            // 1990-05-01.
            user::click(dialog.cb_find);
            look();
            user::click(dialog.cb_find);
            user::press(Qt::Key_A, Qt::ControlModifier);
            user::type("1991-06-02");
            look();
            user::enter("1992-07-03");
            dialog.dw_1.turn_to(u"card_number");
            user::scan("K-0001");
            dialog.dw_1.turn_to(u"recommender");
            user::scan("V000002");
            // The scanned card stays as text, while the recommender's card V000002 has been turned
            // into the member's id, 2.
            seen += dialog.dw_1.item_text(1, u"card_number") + ' ' + dialog.dw_1.item_text(1, u"recommend_id");
            // The recommender is entered by card number, or by an id that is no card number.
            for (const char* recommender : {"6", "5", "V9"}) {
                dialog.dw_1.set_column(dialog.dw_1.layout().column_number(u"recommender"));
                dialog.dw_1.set_focus();
                user::press(Qt::Key_A, Qt::ControlModifier);
                user::enter(recommender);
                // For 6 this is the id of the member with card 6, since a card number goes before
                // an id. No card is called 5, so it is taken as the id. V9 is neither, and the 5
                // accepted before it stays.
                seen += dialog.dw_1.item_text(1, u"recommend_id");
            }
            // After the message a click stays in the field, too; text that is typed next replaces it.
            user::click(dialog.dw_1, 700, 868);
            // Replaces the refused V9, without selecting it first, and the id becomes 2.
            user::enter("V000002");
            seen += dialog.dw_1.item_text(1, u"recommend_id");
            look();
            user::click(dialog.cb_close);
        });
        user::click(centre().tab_1.tabpage_member.cb_new_member);
        QCOMPARE(messages_.take(), (QStringList{"请填写会员姓名 ...", "请填写正确的生日，例如 1990-01-05 或 01-05 ...",
                                                "没有卡号为 V9 的会员，请填写推荐人的会员卡号 ...",
                                                "没有卡号为 V9 的会员，请填写推荐人的会员卡号 ..."}));
        QCOMPARE(seen, (QStringList{"keys", "1", "1990-05-01", "keys", "1", "1991-06-02", "K-0001 2",
                                    books_->read("SELECT id FROM store.kt_member WHERE card_number = '6'"), "5", "5",
                                    "2", "keys", "1", "1992-07-03"}));
    }

    /// One message appears, whatever is clicked next.
    void refuses_a_recommender_once() {
        // One pair of entries for each way of leaving the field, compared when the dialog has
        // closed.
        QStringList messages, expected;
        host::run_later([&] {
            auto& form = *host::the<w_member_add>();
            // Enters a complete date in the picker and ends it with the given key, which takes the
            // focus away from the recommender by way of the picker.
            const auto end_birthday = [&](Qt::Key key) {
                form.uo_rq.show();  // as after an earlier click into the birthday
                user::click(form.uo_rq);
                user::type("19900512");
                user::press(key);
            };
            // Seven ways to leave the field: two by way of the picker, two clicks elsewhere in the
            // form and three on other controls. Each could bring the message a second time when
            // the focus moves back.
            const std::function<void()> clicks[] = {
                [&] { end_birthday(Qt::Key_Tab); },        [&] { end_birthday(Qt::Key_Return); },
                [&] { user::click(form.dw_1, 700, 868); }, [&] { user::click(form.dw_1, 1900, 480); },
                [&] { user::click(form.cb_find); },        [&] { user::click(form.cbx_1); },
                [&] { user::click(form.cb_save); },
            };
            for (const auto& click : clicks) {
                // Each round begins in the recommender field with its text replaced, so that V9 is
                // refused afresh.
                user::click(form.dw_1, 700, 672);
                user::press(Qt::Key_A, Qt::ControlModifier);
                user::type("V9");
                click();
                // A second message would be joined with + and fail the comparison. The column name
                // shows that the focus is back in the field.
                messages += messages_.take().join('+') + ' ' + form.dw_1.column_name();
                expected += "没有卡号为 V9 的会员，请填写推荐人的会员卡号 ... recommender";
            }
            user::click(form.cb_close);
        });
        user::click(centre().tab_1.tabpage_member.cb_new_member);
        QCOMPARE(messages, expected);
    }

    void stores_only_a_birthday_that_was_chosen() {
        // Stores a known birthday, opens that member's form, lets look work in it, saves, and
        // returns what is stored afterwards.
        const auto birthday = [&](const QString& known, const std::function<void(w_member_add&)>& look) {
            books_->run("UPDATE store.kt_member SET birthday = ? WHERE card_number = 'V000002'", {known});
            auto& page = centre().tab_1.tabpage_member;
            // No Return follows, so the click on the edit button must carry out the search before
            // it opens the form.
            type_into(page.sle_member, "V000002");
            host::run_later([&] {
                auto& dialog = *host::the<w_member_add>();
                look(dialog);
                user::click(dialog.cb_save);
            });
            user::click(page.cb_edit_member);
            return books_->read("SELECT birthday FROM store.kt_member WHERE card_number = 'V000002'");
        };
        const auto into_the_field = [](const w_member_add& form) { user::click(form.dw_1, 1900, 480); };
        const auto button = [](const w_member_add& form) { user::click(form.cb_find); };
        // Looking at the field or the picker without choosing stores nothing new: an empty
        // birthday stays empty, and 05-12 gets no year from the date the picker shows.
        QCOMPARE(birthday("", into_the_field), "");
        QCOMPARE(birthday("05-12", into_the_field), "05-12");
        QCOMPARE(birthday("05-12", button), "05-12");
        QCOMPARE(birthday("05-12",
                          [&](const w_member_add& form) {
                              button(form);
                              // Leaving the picker with this key is no choice either.
                              user::press(Qt::Key_S, Qt::AltModifier);
                          }),
                 "05-12");
        QCOMPARE(birthday("",
                          [&](w_member_add& form) {
                              button(form);
                              user::type("2-29");
                              user::click(form.cb_save);  // leads from the picker to the field
                              // A day without a year is accepted in the field and stored with two
                              // digits each, 2-29 as 02-29.
                              user::type("2-29");
                          }),
                 "02-29");
        QCOMPARE(birthday("",
                          [&](const w_member_add& form) {
                              button(form);
                              // The click on the save button has to finish the entry: 1990-05-1 is
                              // stored as 1990-05-01.
                              user::type("1990-05-1");  // without Enter
                          }),
                 "1990-05-01");
        QString behind;
        QCOMPARE(birthday("",
                          [&](w_member_add& form) {
                              // The form starts in the phone, so Tab must go on from the birthday
                              // to the recommender and not from the column that was current when
                              // the picker opened.
                              form.dw_1.turn_to(u"phone");
                              button(form);
                              user::type("1990-5-1");
                              user::press(Qt::Key_Tab);
                              behind = form.dw_1.column_name();
                          }),
                 "1990-05-01");
        QCOMPARE(behind, "recommender");
        bool stayed = false;
        QCOMPARE(birthday("1990-09-06",
                          [&](const w_member_add& form) {
                              button(form);
                              user::type("02-29");  // 1990 had no such day
                              user::press(Qt::Key_Tab);
                              stayed = form.uo_rq.widget()->hasFocus();
                              // The refused 02-29 is dropped and the birthday known before is
                              // kept.
                              user::click(form.cb_save);
                          }),
                 "1990-09-06");
        QVERIFY(stayed);
        QCOMPARE(birthday("1990-05-01",
                          [&](const w_member_add& form) {
                              button(form);
                              // Delete in the picker is a choice as well: it removes the birthday.
                              user::press(Qt::Key_Delete);
                          }),
                 "");
        // The picker begins with a date that was just typed, and doesn't open over a text that is no date. Nobody is
        // born tomorrow.
        const QString tomorrow = host::today().addDays(1).toString(u"yyyy-MM-dd");
        QCOMPARE(birthday("1990-05-01",
                          [&](w_member_add& form) {
                              form.dw_1.turn_to(u"birthday");
                              for (const QString& wrong :
                                   {QString{"1991-02-30"}, QString{"2-30"}, QString{"1801-01-05"}, tomorrow}) {
                                  // Each text replaces the one before. 1991-02-30 and 2-30 are no
                                  // days at all, 1801-01-05 is too long ago, and tomorrow is still
                                  // to come.
                                  user::type(wrong);
                                  button(form);
                                  QVERIFY(!form.uo_rq.visible());
                              }
                              user::type("1991-06-02");
                              button(form);
                              user::type("18010105");
                              QVERIFY(form.uo_rq.refused());
                              user::type(tomorrow);
                              QVERIFY(form.uo_rq.refused());
                              // Refused input leaves the last valid day picked, and this is the
                              // one that the next click brings into the form.
                              QCOMPARE(form.uo_rq.picked().date(), (QDate{1991, 6, 2}));
                              button(form);
                          }),
                 "1991-06-02");
        // One message for each of the ten saves; the others come from refused dates.
        QCOMPARE(messages_.take().size(), 16);
    }

    void saves_once_after_a_cut_line() {
        host::run_later([this] {
            auto& dialog = *host::the<w_member_add>();
            user::enter("cut");
            user::type("T-6");
            till_->line.cut(2, cut_proxy::before);
            user::click(dialog.cb_save);
            // The dialog is still open after the failure with all its entries, so the same save
            // can simply be repeated.
            user::click(dialog.cb_save);
        });
        user::click(centre().tab_1.tabpage_member.cb_new_member);
        const auto messages = messages_.take();
        // The size is tested first, so neither index is used on a shorter list.
        QVERIFY(messages.size() == 2 && messages[0].startsWith("保存失败 ..."));
        QCOMPARE(messages[1], "保存成功 ...");
        // The failed attempt must not have left a row behind that the second one doubles.
        QCOMPARE(books_->read("SELECT COUNT(*) FROM store.kt_member WHERE card_number = 'T-6'"), "1");
    }

    void tells_what_another_till_has_done() {
        auto& pages = centre().tab_1;
        const QString gone = "UPDATE store.kt_member SET delete_time = ? WHERE card_number = 'V000003'";
        type_into(pages.tabpage_member.sle_member, "V000003");
        desk::work_in<w_member_add>([&] { user::click(pages.tabpage_member.cb_edit_member); },
                                    [&](w_member_add& dialog) {
                                        user::type("changed");
                                        // Deleted after the form was loaded and before it is
                                        // saved, so the save has to check the stored row and not
                                        // what the form knows.
                                        books_->run(gone, {"1"});
                                        user::click(dialog.cb_save);
                                    });
        QCOMPARE(messages_.take(), QStringList{"保存失败，该会员已在别处删除 ..."});
        QCOMPARE(books_->read("SELECT username = 'changed' FROM store.kt_member WHERE card_number = 'V000003'"), "0");
        // The default-constructed string takes the place of the 1 and undoes the deletion, so that
        // the next part finds the member again.
        books_->run(gone, {{}});

        centre().show_page(pages.tabpage_gj);
        user::enter(pages.tabpage_gj.sle_gj, "V000003");
        user::type("likes tea");
        books_->run(gone, {"1"});
        user::click(pages.tabpage_gj.cb_gj_sk);
        QCOMPARE(messages_.take(), QStringList{"该会员已在别处删除，请重新选择 ..."});
        QCOMPARE(books_->read("SELECT COUNT(*) FROM store2.kt_member_follow_record WHERE content = 'likes tea'"), "0");
        // The note stays, for another member.
        QVERIFY(pages.tabpage_gj.sle_gj.has_focus() && pages.tabpage_gj.dw_gjjl.row_count() == 0);
        QCOMPARE(pages.tabpage_gj.mle_gj.text(), "likes tea");
        // Otherwise the unsaved note would still stand in the page when the next one is shown.
        pages.tabpage_gj.clear();
        books_->run(gone, {{}});

        // Points that were spent elsewhere are not taken again; points that were given elsewhere stay.
        books_->run("UPDATE store.kt_member SET stay_score = 100 WHERE card_number = 'V000003'");
        centre().show_page(pages.tabpage_jf);
        // Changes the stored points between the search and the save, as another till would, and
        // returns what is left.
        const auto take = [&](const char* points, const char* meanwhile) {
            user::enter(pages.tabpage_jf.sle_jf, "V000003");
            user::type(points);
            books_->run("UPDATE store.kt_member SET stay_score = stay_score + ? WHERE card_number = 'V000003'",
                        {QString{meanwhile}});
            // The first Return leads to the button and the second presses it. The third shows that
            // one Return too many stores nothing more.
            for (int key = 0; key < 3; ++key) user::press(Qt::Key_Return);
            pages.tabpage_jf.clear();
            return books_->read("SELECT stay_score FROM store.kt_member WHERE card_number = 'V000003'");
        };
        // 100 + 50 - 80 = 70: the points given meanwhile are kept. In the next call 70 - 30 leaves
        // 40, less than the 50 to be taken, so the deduction is refused and 40 stays.
        QCOMPARE(take("-80", "50"), "70");
        QCOMPARE(take("-50", "-30"), "40");
        QCOMPARE(messages_.take(),
                 (QStringList{"积分增减成功 ...", "扣减失败，该会员的积分已在别处使用，请核对后重新填写 ...",
                              "请正确填写增减积分的数量 ..."}));
    }

    void keeps_levels() {
        auto& page = centre().tab_1.tabpage_level;
        centre().show_page(page);
        // The pattern also matches 至尊卡, so it still finds the level after its new name. The second
        // value is 1 while the level isn't deleted.
        const auto stored = [&] {
            return books_->read(
                "SELECT member_discount, deletetime IS NULL FROM store.kt_member_level "
                "WHERE member_level LIKE '至尊%'");
        };
        const auto edit = [&](const QString& level) {
            page.dw_level.set_row(page.dw_level.find("member_level = '" + level + "'", 1, page.dw_level.row_count()));
            user::click(page.cb_edit);
        };
        // The name has the focus, and the saved level is the current row.
        user::type("至尊");
        user::press(Qt::Key_Tab);
        // Above the range of 1 to 100, so a card scanned into this field can't become a discount.
        user::enter("1001");  // a member's card
        QCOMPARE(messages_.take(), QStringList{"折扣请填写1到100 ..."});
        user::enter("100");
        QCOMPARE(messages_.take(), QStringList{});
        QCOMPARE(stored(), "100 1");
        user::click(page.cb_edit);
        QCOMPARE(page.sle_level.text(), "至尊");
        type_into(page.em_level_zk, "9.5");
        user::click(page.cb_add);
        QCOMPARE(messages_.take(), QStringList{"折扣请填写整数，例如9.5折填写95 ..."});
        // In range, but the customer would pay only 9% of the price, so a question comes first. No
        // answer is queued for it, nothing is saved, and 100 stays stored.
        user::enter("9");
        QCOMPARE(messages_.take(), QStringList{"折扣 9，会员只付原价的 9%，确定吗 !\n九折请填写90"});
        QCOMPARE(stored(), "100 1");
        type_into(page.em_level_zk, "80");
        user::click(page.cb_add);
        QCOMPARE(stored(), "80 1");
        user::click(page.cb_edit);
        QCOMPARE(page.sle_level.text(), "至尊");
        // Saving without a change ends the editing, as the text of the button shows.
        user::click(page.cb_add);
        QCOMPARE(page.cb_add.text(), "添加");
        // Another till changes the discount while this one corrects the name.
        edit("至尊");
        // The form still holds the 80 it loaded. Only the name may be written, or the 75 of the
        // other till would be lost.
        books_->run("UPDATE store.kt_member_level SET member_discount = 75 WHERE member_level = '至尊'");
        type_into(page.sle_level, "至尊卡");
        user::click(page.cb_add);
        QCOMPARE(stored(), "75 1");
        edit("至尊卡");
        books_->run("UPDATE store.kt_member_level SET deletetime = 1 WHERE member_level = '至尊卡'");
        type_into(page.em_level_zk, "60");
        user::click(page.cb_add);
        QCOMPARE(messages_.take(), QStringList{"修改失败，该等级已在别处删除 ..."});
        // The 60 was not written to the deleted level.
        QCOMPARE(stored(), "75 0");
        books_->run("UPDATE store.kt_member_level SET deletetime = NULL WHERE member_level = '至尊卡'");
        // Enter answers no.
        messages_.answer({2, 1});
        user::click(page.cb_del);
        QCOMPARE(stored(), "75 1");
        user::click(page.cb_del);
        QCOMPARE(messages_.shown().back().default_button, 2);
        QCOMPARE(messages_.take(), (QStringList{"确定删除会员等级 【至尊卡】吗 ?", "确定删除会员等级 【至尊卡】吗 ?"}));
        // The level keeps its row and its discount; only deletetime is set.
        QCOMPARE(stored(), "75 0");

        // A click on another level keeps what was entered.
        type_into(page.sle_level, "钻石");
        desk::click_row(page.dw_level, 1, "member_level");
        QCOMPARE(page.sle_level.text(), "钻石");
        // Declines to give up the entry when the edit button asks. The click on st_new then brings
        // its own message, and the text is there after both.
        messages_.answer({2});
        user::click(page.cb_edit);
        user::click(centre().st_new);
        QCOMPARE(messages_.take(), (QStringList{"还有内容没有保存，确定放弃吗 !", not_saved}));
        QCOMPARE(page.sle_level.text(), "钻石");
        page.clear();

        // When the level was deleted elsewhere, no other row becomes current.
        const QString change = "UPDATE store.kt_member_level SET deletetime = %1 WHERE member_level = '至尊卡'";
        books_->run(change.arg("NULL"));
        // Needed before edit(): the list must show the restored level again, or the row would not
        // be found.
        page.clear();
        edit("至尊卡");
        books_->run(change.arg(1));
        page.clear();
        // With no current row both buttons ask for a choice instead of working on a neighbouring
        // level.
        for (const auto* button : {&page.cb_edit, &page.cb_del}) {
            user::click(*button);
            QCOMPARE(messages_.take(), QStringList{"请选择会员等级 ..."});
        }

        // The level that is being changed stays the current row.
        const QString first = page.dw_level.item_text(1, u"member_level");
        edit(first);
        type_into(page.sle_level, "首级会员卡");
        messages_.answer({2});
        desk::click_row(page.dw_level, 2, "member_level");
        QCOMPARE(messages_.take().size(), 1);
        QCOMPARE(page.dw_level.row(), 1);
        user::click(page.cb_add);
        // Five characters were typed, and the column that initTestCase narrowed holds four, so
        // 首级会员卡 becomes 首级会员.
        QCOMPARE(page.dw_level.item_text(1, u"member_level"), "首级会员");
        centre().show_page(centre().tab_1.tabpage_member);
        // The choice on the member page follows the new name. Its entries can have a prefix, as in
        // 0-未分等级, so only the end is compared.
        QVERIFY(centre().tab_1.tabpage_member.ddlb_level.item(3).endsWith("首级会员"));
        centre().show_page(page);

        page.dw_level.set_row(1);
        // Counts the whole company, in all its stores and with its deleted members, since the
        // query has no condition on either.
        const QString holders =
            books_->read("SELECT COUNT(*) FROM store.kt_member WHERE company_id = 1 AND level_id = " +
                         page.dw_level.item_text(1, u"id"));
        user::click(page.cb_del);
        QCOMPARE(messages_.take(), QStringList{"该等级存在 " + holders + " 位会员,不能删除 ..."});

        // Sorting keeps what is being changed.
        user::click(page.cb_edit);
        const QString changed = page.sle_level.text();
        // Two clicks on the header sort the list twice while the level is being edited.
        for (int click = 0; click < 2; ++click) user::click(page.dw_level, 100, 50);
        type_into(page.em_level_zk, "77");
        user::click(page.cb_add);
        // Read through row(), because the level may now stand at another position.
        QCOMPARE(page.dw_level.item_text(page.dw_level.row(), u"member_level"), changed);
        QCOMPARE(page.dw_level.item_text(page.dw_level.row(), u"member_discount"), "77");
    }

    /// The discount is left out with a second quick Enter, and the next level typed.
    void keeps_the_levels_of_a_quick_hand() {
        auto& page = centre().tab_1.tabpage_level;
        centre().show_page(page);
        const long before = page.dw_level.row_count();
        // After each name the first Enter leads to the discount and the second saves without one.
        // B must land in the empty name field for the next level, not in the discount of A.
        user::press_timed("A\n\nB\n\n", 120, [&] {
            QCOMPARE(page.dw_level.row_count(), before + 2);
            QVERIFY(page.dw_level.find("member_level = 'A'", 1, before + 2) > 0);
            QCOMPARE(page.sle_level.text(), "");
        });
    }

    void searches_for_a_code_scanned_anywhere() {
        auto& pages = centre().tab_1;
        // The list has the focus, not the search field, so the scans below have to find their way
        // there by themselves.
        QVERIFY(pages.tabpage_member.dw_member.has_focus());
        for (const char* card : {"V000003", "V000002"}) {
            user::scan(card);
            QCOMPARE(pages.tabpage_member.dw_member.row_count(), 1);
        }
        // Empties the search, so that the tests that follow don't find a list of one row.
        pages.tabpage_member.sle_member.set_text("");
        pages.tabpage_member.cb_member_find.clicked();
        centre().show_page(pages.tabpage_jf);
        pages.tabpage_jf.cb_jf_sk.set_focus();
        user::scan("V000002");
        QCOMPARE(pages.tabpage_jf.dw_jf_hyxx.item_text(1, u"card_number"), "V000002");
        // The next card number that is scanned is not taken for points.
        QVERIFY(pages.tabpage_jf.em_zjjf.has_focus());
        user::scan("V000003");
        QCOMPARE(messages_.take(), QStringList{"请正确填写增减积分的数量 ..."});
    }

    void keeps_the_chosen_member_in_view() {
        auto& page = centre().tab_1.tabpage_member;
        centre().show_page(page);
        auto& list = page.dw_member;
        // True when the current row lies between the first and the last row on the screen.
        const auto seen = [&] {
            const long row = list.row();
            return row >= list.property("datawindow.firstrowonpage").toLong() &&
                   row <= list.property("datawindow.lastrowonpage").toLong();
        };
        const auto sort = [&](const char* column) {
            const auto& header = *list.layout().object(QString{column} + "_t");
            // The position comes from the layout, a little inside the left edge of the header, so
            // the click still hits when columns are moved.
            user::click(list, static_cast<int>(header.number(u"x")) + 20, 50);
        };
        for (const char* column : {"username", "card_number", "phone"}) {
            desk::click_row(list, 2, "username");
            // The id is remembered because sorting gives the member another row number.
            const auto id = list.item_text(2, u"id");
            sort(column);
            QCOMPARE(list.item_text(list.row(), u"id"), id);
            QVERIFY2(seen(), column);
            // Without a click on a row, the list stays at its first rows.
            page.clear();
            // Raised by hand, as if something had been booked meanwhile, before the page comes
            // back.
            ++booking::stored_count;
            page.come_back();
            sort(column);
            QVERIFY(list.row() == 1 && seen());
        }
    }

    /// Members are served at the desk while their list is open.
    void follows_the_desk() {
        auto& list = centre().tab_1.tabpage_member.dw_member;
        list.scroll_to_row(5);
        const auto current = [&](QStringView column) { return list.item_number(list.row(), column); };
        const auto id = current(u"id"), points = current(u"stay_score");
        host::open_sheet<w_index_syqt>();
        QVERIFY(change_points(*f_member(id), 7));
        host::close(host::the<w_index_syqt>());
        // Coming back from the desk has read the new points without losing the chosen member.
        QCOMPARE(current(u"id"), id);
        QCOMPARE(current(u"stay_score"), points + 7);

        auto& by_hand = centre().tab_1.tabpage_jf;
        centre().show_page(by_hand);
        user::enter(by_hand.sle_jf, "V000002");
        user::type("-5");
        host::open_sheet<w_index_syqt>();
        books_->run("UPDATE store.kt_member SET stay_score = 12 WHERE card_number = 'V000002'");
        host::close(host::the<w_index_syqt>());
        // Balance, entry and result side by side: the balance set meanwhile is shown, the unsaved
        // -5 is kept, and the result is worked out again as 12 - 5 = 7.
        QCOMPARE(by_hand.em_xyjf.text() + by_hand.em_zjjf.text() + '=' + by_hand.em_syjf.text(), "12-5=7");
        by_hand.clear();

        // And the other way round.
        host::open_sheet<w_index_syqt>();
        auto& recharge = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
        user::enter(recharge.sle_cz, "V000002");
        // Switching to the other sheet and back takes the place of closing it here; the desk must
        // read the points again when it gets the focus.
        centre().set_focus();
        books_->run("UPDATE store.kt_member SET stay_score = 13 WHERE card_number = 'V000002'");
        host::the<w_index_syqt>()->set_focus();
        QCOMPARE(recharge.dw_cz_hyxx.item_number(1, u"stay_score"), 13);
        host::close(host::the<w_index_syqt>());
    }

    void lists_one_level() {
        auto& page = centre().tab_1.tabpage_member;
        // Calls modified() directly, as if the user had left the field, and returns the number of
        // rows as text to compare with read().
        const auto choose = [&](const QString& level) {
            page.ddlb_level.set_text(level);
            page.ddlb_level.modified();
            return QString::number(page.dw_member.row_count());
        };
        // The text shown at the start stands for all levels. The variables are initialised from
        // left to right, so every is ready for choose().
        const QString every = page.ddlb_level.text(), all = choose(every);
        const auto count = [&](const QString& level) {
            return books_->read(
                "SELECT COUNT(*) FROM store.kt_member WHERE store_id = 1 AND delete_time IS NULL AND level_id = " +
                level);
        };
        QCOMPARE(choose(page.ddlb_level.item(3)), count("1"));
        QCOMPARE(choose("0-未分等级"), count("0"));
        // The name alone is enough, without the prefix. 白金 below names no level to filter by, and
        // the list stays whole.
        QCOMPARE(choose("金卡"), count("3"));
        QCOMPARE(choose("白金"), all);
        QCOMPARE(choose(every), all);

        // The list is filtered between the press and the release of the mouse on a button.
        page.clear();
        user::click(page.ddlb_level);
        user::press(Qt::Key_A, Qt::ControlModifier);
        const auto& levels = *page.dw_member.child(u"level_id");
        const QString marked = page.dw_member.item_text(page.dw_member.row(), u"level_id");
        // Chooses a level other than 0 and other than that of the current member, so this member
        // drops out of the list when the click leaves the field. The button then has no member to
        // edit.
        user::type(levels.item_text(levels.find("id <> 0 and id <> " + marked, 1, 9), u"member_level"));
        user::click(page.cb_edit_member);
        QCOMPARE(messages_.take(), QStringList{"请选择会员 ..."});
    }

private:
    message_recorder messages_;
    // Both are optional because they are made in initTestCase, the books first, and not together
    // with the test object.
    std::optional<till> till_;
    std::optional<books> books_;
};

// The class with Q_OBJECT stands in a source file and not in a header, so the code that moc
// generates for it has to be included below it.
QTEST_MAIN(test_member_centre)
#include "test_member_centre.moc"
