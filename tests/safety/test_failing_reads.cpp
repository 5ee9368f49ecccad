/*
 * Runs whole pieces of shop work again and again, with a different read or kind of failure each
 * time, and compares what is stored with a run in which nothing fails. flows lists the work; run()
 * starts the program anew, prepares, arms the failure, lets the cashier do the work and returns
 * the outcome. The cashier acts on what the windows show and tries a step up to three times, so a
 * single failure can be overcome. A run passes if it reports success and stores the same as the
 * good run, or reports none and stores nothing.
 */
#include <QtTest>

#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_4/desk/w_base_sp_in.h"
#include "kerv_4/members/w_index_member.h"
#include "kerv_4/pages/w_member_add.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_ckkj.h"
#include "kerv_4/settlement/w_syqt_tc_cz.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"

using desk::type_into;

namespace {

const QString phone = "18628692784", card = "V000029";

/// Clicks a list that shows that it could not be read; false when it shows no error.
bool read_again(const kdr_u_dw& list) {
    // Both conditions count: a list that has failed but is hidden can't be clicked, and the
    // cashier doesn't see its failure.
    const bool asks = list.visible() && list.read_failed();
    if (asks)
        user::click(list, list.width() / 2, list.height() / 2);
    return asks;
}

/// A cashier who believes what the screen shows. Only after a message or an error in a list does he check whether a
/// step has worked, and repeat it.
class cashier {
public:
    // A step is repeated only if there was a sign of trouble and worked() says no. A step that
    // fails without a sign isn't repeated, so the flow carries the mistake on into the comparison
    // of what was stored.
    void does(const std::function<void()>& step, const std::function<bool()>& worked,
              std::initializer_list<const kdr_u_dw*> lists = {}) {
        for (int attempt = 0; attempt < 3; ++attempt) {
            messages_.take();
            step();
            bool trouble = !messages_.take().isEmpty();
            // The |= asks each list even after trouble is known, because the call is also the
            // click that reads it again.
            for (const auto* list : lists) trouble |= read_again(*list);
            if (!trouble || worked())
                return;
        }
    }

    /// Does the last step, until a message says that it has worked.
    bool confirms(const std::function<void()>& press, const QString& success = "成功") {
        for (int attempt = 0; attempt < 3; ++attempt) {
            messages_.take();
            // The answer is set for each attempt, before the press that may raise the question.
            messages_.answer({1});
            press();
            // A message that merely contains the text is enough. No such message after the third
            // attempt means false, even if something was stored, which the comparison then brings
            // to light.
            if (!messages_.take().filter(success).isEmpty())
                return true;
        }
        return false;
    }

    void finds(const customer_choice& customer, const host::control& box, const QString& text) {
        // Being served as a walk-in doesn't count: it would hide that the member was not found.
        does([&] { user::enter(box, text); }, [&] { return customer.served() && !customer.served()->walk_in(); });
    }

    template <class Dialog>
    void credits(const kdr_u_dw& commissions, const std::function<void()>& open) {
        does(
            [&] {
                desk::work_in<Dialog>(open, [&](Dialog& dialog) {
                    const auto& staff = dialog.dw_1;
                    // The staff list can fail too, so it is read again before it is searched.
                    // Without the row, the dialog is still confirmed, with nobody chosen.
                    read_again(staff);
                    if (const long row = staff.find("username = '周子豪'", 1, staff.row_count()); row > 0)
                        desk::click_row(staff, row, "username");
                    user::click(dialog.cb_1);
                });
            },
            [&] { return commissions.row_count() > 0; });
    }

    template <class Dialog>
    bool pays(const host::control& button) {
        // Each attempt opens the dialog again and goes through its parts from the start, since
        // nothing of an earlier attempt is relied on.
        return confirms([&] {
            desk::work_in<Dialog>([&] { user::click(button); },
                                  [&](Dialog& dialog) {
                                      // The order matters, since the click on st_yhq can bring up
                                      // dw_yhq; each part before cb_sk is touched only if the
                                      // dialog shows it.
                                      if (!dialog.st_yhq.text().isEmpty())
                                          user::click(dialog.st_yhq);
                                      if (dialog.dw_yhq.visible())
                                          user::double_click(dialog.dw_yhq, 300, 150);
                                      if (dialog.sle_pass.visible())
                                          type_into(dialog.sle_pass, "888888");
                                      user::click(dialog.cb_sk);
                                  });
        });
    }

private:
    message_recorder messages_;
};

// The functions are plain pointers, so the lambdas below can't capture: what must last goes into
// the cashier or the windows.
struct flow {
    const char* name;
    /// Returns whether a message said that it has worked.
    bool (*work)(cashier&);
    /// SQL that runs before each run of the flow.
    QString before = {};
    /// Steps that run before, while no read fails.
    bool (*prepare)(cashier&) = nullptr;
};

w_index_member::pages& centre() {
    return host::the<w_index_member>()->tab_1;
}
template <class Page>
Page& turn_to(Page w_index_member::pages::* page) {
    // centre() needs the window, so it is opened first if need be.
    if (!host::the<w_index_member>())
        host::open_sheet<w_index_member>();
    host::run_posted();
    auto& wanted = centre().*page;
    host::the<w_index_member>()->show_page(wanted);
    return wanted;
}

void fill_cart(cashier& cashier, const QString& member, std::initializer_list<const char*> codes) {
    auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
    if (member.isEmpty())
        user::click(page.cbx_sk);
    else
        cashier.finds(page.customer, page.sle_member, member);
    for (const char* code : codes) {
        // Counted before the step: if a message comes although the line is there, worked() sees
        // one line more and the code isn't entered twice.
        const long lines = page.dw_syjz_1.row_count();
        cashier.does([&] { sale_page::enter_code(code); }, [&] { return page.dw_syjz_1.row_count() > lines; });
    }
}

bool suspends(cashier& cashier) {
    return cashier.confirms([] { user::click(sale_page::page().cb_gd); });
}
bool suspends_a_sale(cashier& cashier) {
    fill_cart(cashier, phone, {"2100000024797", "M001"});
    cashier.credits<w_syqt_tc_sy>(sale_page::page().dw_sy_tc, [] { sale_page::click_line(1, "p_ygtc"); });
    return suspends(cashier);
}
void resumes_it(cashier& cashier) {
    auto& orders = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
    cashier.does([&] { user::click(orders.rb_hy_zt); }, [&] { return orders.dw_gd_01.row_count() > 0; },
                 {&orders.dw_gd_01});
    cashier.does(
        [&] {
            // The order just suspended is taken to be the last row.
            orders.dw_gd_01.scroll_to_row(orders.dw_gd_01.row_count());
            user::click(orders.cb_gd_sk);
        },
        [] { return sale_page::page().unsaved(); }, {&orders.dw_gd_01});
}

void in_member_form(const host::control& button, const std::function<void(w_member_add&)>& fill) {
    desk::work_in<w_member_add>([&] { user::click(button); },
                                [&](w_member_add& form) {
                                    read_again(form.dw_1);
                                    fill(form);
                                    user::click(form.cb_save);
                                });
}

// Runs inside a flow, so the reads of the start are among those that fail; run() itself opens the
// desk before any failure is armed.
void sign_in() {
    host::close(host::the<w_frame>());
    host::run_posted();
    // Globals outlive the windows, and values left by the earlier session could stand in for a
    // read that failed.
    li_many_cost = li_many_recharge = 0;
    ls_init_password = "";
    desk::open();
}

// Each entry must be repeatable, as it runs twice undisturbed and then twice for each read. Where
// a flow uses something up or needs a number that is still free, its SQL puts the old state back
// first.
const flow flows[] = {
    {"a sale to a member",
     [](cashier& cashier) {
         fill_cart(cashier, phone, {"2100000024797", "M001"});
         cashier.credits<w_syqt_tc_sy>(sale_page::page().dw_sy_tc, [] { sale_page::click_line(1, "p_ygtc"); });
         return cashier.pays<w_syqt_syjz>(sale_page::page().cb_jz);
     }},
    {"somebody who turns out to be a member",
     [](cashier& cashier) {
         auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
         user::click(page.cbx_sk);
         cashier.finds(page.customer, page.sle_member, phone);
         cashier.does(
             [&] {
                 sale_page::use_scanner(false);
                 user::enter(page.sle_sp_find, "2100000024797");
             },
             [&] { return page.unsaved(); }, {&page.dw_spxx});
         return cashier.pays<w_syqt_syjz>(page.cb_jz);
     }},
    {"an order that is changed and waits on",
     [](cashier& cashier) {
         resumes_it(cashier);
         auto& cart = sale_page::page().dw_syjz_1;
         // Without the order there is nothing to change; false says that no success was shown.
         if (cart.row_count() == 0)
             return false;
         sale_page::click_line(1, "product_number");
         // Selects the old number, so that 3 replaces it; typed behind a 1 it would make 13.
         user::press(Qt::Key_A, Qt::ControlModifier);
         user::type("3");
         return suspends(cashier);
     },
     "", suspends_a_sale},
    {"an order that is paid",
     [](cashier& cashier) {
         resumes_it(cashier);
         return cashier.pays<w_syqt_syjz>(sale_page::page().cb_jz);
     },
     "", suspends_a_sale},
    {"an amount",
     [](cashier& cashier) {
         auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
         cashier.finds(page.customer, page.sle_kssy_member, phone);
         type_into(page.em_xf_jine, "200");
         cashier.credits<w_syqt_tc_kssy>(page.dw_kssy_tc, [&] { user::click(page.cb_1); });
         return cashier.pays<w_syqt_kssy>(page.cb_kssy_sk);
     }},
    {"the use of cards, chosen again",
     [](cashier& cashier) {
         auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
         cashier.finds(page.customer, page.sle_ckkj_member, card);
         const auto take = [&](long row) {
             // Hits the middle of a row: 104 units lie above row 1 and each row is 112 high, so
             // row 1 is hit at 160 and row 2 at 272.
             if (row <= page.dw_ckkj_02.row_count())
                 user::double_click(page.dw_ckkj_02, 100, 104 + static_cast<int>(row) * 112 - 56);
         };
         // Takes a card, removes it again and takes the next one, so that a remainder of the first
         // choice would show in what is stored.
         take(1);
         cashier.does([&] { desk::click_row(page.dw_ckkj_01, 1, "p_del"); },
                      [&] { return page.dw_ckkj_02.row_count() > 0; }, {&page.dw_ckkj_02});
         take(2);
         cashier.credits<w_syqt_tc_ckkj>(page.dw_ckkj_tc, [&] { desk::click_row(page.dw_ckkj_01, 1, "p_ygtc"); });
         return cashier.confirms([&] { user::click(page.cb_ckkj); });
     },
     "UPDATE store.kt_member_card SET surplus_count = 9, use_count = 0 WHERE member_id = 29"},
    {"the use of cards by the next customer",
     [](cashier& cashier) {
         auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
         // Member 30 has a card too. If the list still showed it after the change of customer, the
         // double click below would take it, and the stored rows would differ.
         cashier.finds(page.customer, page.sle_ckkj_member, "V000030");
         user::click(host::the<w_index_syqt>()->st_new);
         cashier.finds(page.customer, page.sle_ckkj_member, card);
         if (page.dw_ckkj_02.row_count() > 0)
             user::double_click(page.dw_ckkj_02, 100, 160);
         return cashier.confirms([&] { user::click(page.cb_ckkj); });
     },
     "UPDATE store.kt_member_card SET surplus_count = 9, use_count = 0 WHERE member_id = 29"},
    {"a recharge",
     [](cashier& cashier) {
         auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
         cashier.finds(page.customer, page.sle_cz, phone);
         type_into(page.em_cz_jine, "200");
         cashier.credits<w_syqt_tc_cz>(page.dw_cz_tc, [&] { user::click(page.cb_3); });
         return cashier.pays<w_syqt_cz>(page.cb_cz_sk);
     }},
    {"an exchange of points",
     [](cashier& cashier) {
         auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
         cashier.finds(page.customer, page.sle_jfdh_member, phone);
         cashier.does([&] { user::enter(page.sle_sp_jfdh_find, "2100000076598"); }, [&] { return page.unsaved(); },
                      {&page.dw_jfdh_02});
         return cashier.confirms([&] { user::click(page.cb_jfdh_sk); });
     }},
    {"new goods",
     [](cashier& cashier) {
         return cashier.confirms([] {
             desk::work_in<w_base_sp_in>([] { user::click(host::the<w_index_syqt>()->cb_2); },
                                         [](w_base_sp_in& form) {
                                             user::paste("新品");
                                             user::press(Qt::Key_Return);
                                             user::paste("NEW1");
                                             user::press(Qt::Key_Return);
                                             user::click(form.cb_save);
                                         });
         });
     },
     "DELETE FROM store2.kt_product WHERE bar_code = 'NEW1'"},
    {"a sale after signing in",
     [](cashier& cashier) {
         sign_in();
         auto& page = sale_page::page();
         cashier.finds(page.customer, page.sle_member, phone);
         cashier.does([&] { user::enter(page.sle_sp_find, "2100000024797"); }, [&] { return page.unsaved(); },
                      {&page.dw_spxx});
         return cashier.pays<w_syqt_syjz>(page.cb_jz);
     }},
    {"a new member, after signing in",
     [](cashier& cashier) {
         sign_in();
         return cashier.confirms([] {
             in_member_form(host::the<w_index_syqt>()->cb_4, [](w_member_add&) {
                 for (const char* text : {"新会员", "NEW1", "13511112222"}) {
                     user::press(Qt::Key_A, Qt::ControlModifier);
                     user::enter(text);
                 }
             });
         });
     },
     "DELETE FROM store.kt_member WHERE card_number = 'NEW1'"},
    {"a member who is changed",
     [](cashier& cashier) {
         auto& page = turn_to(&w_index_member::pages::tabpage_member);
         type_into(page.sle_member, card);
         cashier.does([] { user::press(Qt::Key_Return); }, [&] { return page.dw_member.row_count() == 1; },
                      {&page.dw_member});
         return cashier.confirms([&] {
             in_member_form(page.cb_edit_member, [](w_member_add& form) {
                 user::click(form.cb_find);
                 user::click(form.cb_find);
                 user::click(form.dw_1, 600, 90);  // the name
                 user::press(Qt::Key_A, Qt::ControlModifier);
                 // The SQL of this flow puts the old name back; otherwise there would be no change
                 // of name to store from the second run on.
                 user::type("改名");
             });
         });
     },
     "UPDATE store.kt_member SET username = '原名', birthday = '1990-05-01' WHERE id = 29"},
    {"a member who leaves",
     [](cashier& cashier) {
         auto& page = turn_to(&w_index_member::pages::tabpage_member);
         type_into(page.sle_member, "GONE1");
         cashier.does([] { user::press(Qt::Key_Return); }, [&] { return page.dw_member.row_count() == 1; },
                      {&page.dw_member});
         return cashier.confirms([&] { user::click(page.cb_del_member); }, "已删除");
     },
     "REPLACE store.kt_member (id, company_id, store_id, card_number, username, phone) VALUES (9999, 1, 1, 'GONE1', "
     "'离开', '13500000000')"},
    {"a level with another discount",
     [](cashier&) {
         auto& page = turn_to(&w_index_member::pages::tabpage_level);
         const auto row = [&](const char* discount) {
             return page.dw_level.find(QString{"member_level = '试' and member_discount = %1"}.arg(discount), 1,
                                       page.dw_level.row_count());
         };
         // Judged by the list instead of a message: the work is done once a row with 70 is shown.
         // If neither 70 nor 90 can be found, the list may have failed, so the attempt ends
         // without editing and the next one looks again.
         for (int attempt = 0; attempt < 3 && row("70") < 1; ++attempt) {
             read_again(page.dw_level);
             if (row("90") < 1)
                 continue;
             page.dw_level.set_row(row("90"));
             user::click(page.cb_edit);
             type_into(page.em_level_zk, "70");
             user::click(page.cb_add);
         }
         return row("70") > 0;
     },
     "REPLACE store.kt_member_level (id, company_id, member_level, member_discount) VALUES (9999, 1, '试', 90)"},
    {"points and a note",
     [](cashier& cashier) {
         auto& points = turn_to(&w_index_member::pages::tabpage_jf);
         cashier.finds(points.customer, points.sle_jf, phone);
         type_into(points.em_zjjf, "50");
         const bool given = cashier.confirms([&] { user::click(points.cb_jf_sk); });
         auto& notes = turn_to(&w_index_member::pages::tabpage_gj);
         cashier.finds(notes.customer, notes.sle_gj, phone);
         type_into(notes.mle_gj, "喜欢安静");
         // confirms() stands first, because given on the left would skip the note when the points
         // had failed. Both must work for the flow to count as a success.
         return cashier.confirms([&] { user::click(notes.cb_gj_sk); }) && given;
     }},
};

}  // namespace

/// When something can't be read for a moment, the cashier stores the same as otherwise, or nothing. Each read of a good
/// run fails in turn, by an error of the server and by an outage.
class test_failing_reads : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        books_.run("UPDATE store.kt_member SET stay_money = 100000, stay_score = 100000 WHERE id = 5");
        // seq_1_to_2000 is a virtual table of MariaDB and gives one coupon per number: a payment
        // can use one up, and there are many runs.
        books_.run(
            "INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "SELECT 1, 5, 50, 15, '2099-12-29' FROM seq_1_to_2000");
        // Leaves members 29 and 30 with exactly the cards inserted next, two and one.
        books_.run("DELETE FROM store.kt_member_card WHERE member_id IN (29, 30)");
        books_.run(
            "INSERT INTO store.kt_member_card (company_id, member_id, product_id, card_name, card_money, "
            "surplus_count) "
            "VALUES (1, 29, 1, '剪发', 30, 9), (1, 29, 2, '护理', 50, 9), (1, 30, 1, '剪发', 30, 9)");
    }

    void stores_the_same_or_nothing_data() {
        QTest::addColumn<int>("number");
        for (int number = 0; number < static_cast<int>(std::size(flows)); ++number)
            QTest::newRow(flows[number].name) << number;
    }
    void stores_the_same_or_nothing() {
        QFETCH(int, number);
        const auto& flow = flows[number];
        // Its outcome is dropped: what only a first run does must not get into the model run after
        // it.
        run(flow);
        const auto whole = run(flow);
        QVERIFY2(whole.success_shown && !whole.stored.isEmpty(), qPrintable(whole.stored.join(", ")));

        int reads = 0, faults = 0;
        // Requests count from 1, the vector from 0. Number n means the same read in a failing run
        // only as long as both runs send the same requests up to there.
        for (int request = 1; request <= static_cast<int>(whole.requests.size()); ++request) {
            const auto& read = whole.requests[request - 1];
            if (!read.startsWith("SELECT"))
                continue;
            ++reads;
            for (const auto& [way, moment] :
                 {std::pair{"refused", cut_proxy::refused}, {"outage", cut_proxy::outage}}) {
                const auto done = run(flow, request, moment);
                // With success shown, the changes must be those of the good run; without it, there
                // must be none. A mismatch is counted and printed, and the loop goes on, so one
                // run of the test shows them all.
                if (done.stored == (done.success_shown ? whole.stored : QStringList{}))
                    continue;
                ++faults;
                qWarning("%s: %s\n    %s stored: %s\n    instead of: %s", way, read.simplified().left(200).constData(),
                         done.success_shown ? "success shown and" : "no success shown, but",
                         qPrintable(done.stored.join(", ")), qPrintable(whole.stored.join(", ")));
            }
        }
        qInfo("%d reads", reads);
        // Without a single read the loop would have tested nothing, and faults would still be 0.
        QVERIFY(reads > 0);
        QCOMPARE(faults, 0);
    }

private:
    struct outcome {
        bool success_shown;
        QStringList stored;
        std::vector<QByteArray> requests;
    };
    /// Runs the flow from a new start of the program. The n-th request of the flow fails; 0 = none does.
    outcome run(const flow& flow, int failing = 0, cut_proxy::moment how = cut_proxy::refused) {
        // The windows close before the SQL runs, so that none of them holds rows from the last
        // run.
        host::close(host::the<w_frame>());
        host::run_posted();
        if (!flow.before.isEmpty())
            books_.run(flow.before);
        desk::open();
        // A request sent by the timer would shift the numbers of the flow's own.
        host::the<w_frame>()->set_timer(0);
        if (flow.prepare && !flow.prepare(cashier_))
            qFatal("nothing was prepared");
        // From here on changes and requests belong to the flow; those of the start and of prepare
        // are left out.
        books_.changes();
        const auto sent = static_cast<long>(till_.line.requests().size());
        till_.line.cut(failing, how);
        const bool success_shown = flow.work(cashier_);
        // Ends the failure before the pages are cleared and the books are read.
        till_.line.cut(0, how);
        // Copied now, so that requests sent while clearing the pages are not counted.
        const auto requests = till_.line.requests();
        // Leaving a page with unsaved entries would ask a question.
        host::the<w_index_syqt>()->tab_1.shown().clear();
        if (const auto centre = host::the<w_index_member>())
            centre->tab_1.shown().clear();
        return {success_shown, books_.changes(), {requests.begin() + sent, requests.end()}};
    }

    // Declared first, so it is there before the books and the cashier are built and goes after
    // them.
    till till_;
    books books_{true};
    cashier cashier_;
};

QTEST_MAIN(test_failing_reads)
#include "test_failing_reads.moc"
