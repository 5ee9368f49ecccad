/*
 * Compares the figures, the reminder tiles and the lists behind them with what SELECTs written
 * here find in the same database, mostly with the clock set to a chosen day. The test methods
 * share one home page, which comes_in_few_trips() opens, and they build on the state left by those
 * before them, so their order matters. figure() and tile() read the texts on the page, and found()
 * fetches the value to compare them with.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_4/desk/w_index_syqt.h"
#include "kerv_4/reminders/f_config.h"
#include "kerv_4/reminders/w_xiaoxi_tx.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

namespace {

w_navi& home() {
    return *host::the<w_navi>();
}
QString figure(const char* name) {
    return home().dw_index_01.property(QString{name} + ".text");
}
QString tile(const char* name) {
    return home().dw_index_02.property(QString{name} + ".text");
}
/// The result of a SELECT, as text.
QString found(const QString& sql) {
    // When the SELECT fails, the result stays empty and the reason goes to the log, where it
    // explains the comparison that fails next.
    QString result;
    if (!sqlca.select_into(sql, {}, result))
        qWarning("%s", qUtf8Printable(sqlca.sqlerrtext()));
    return result;
}

}  // namespace

/// The SELECTs here are written independently of the program's: they compare single days where those compare periods.
class test_home_page : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        // Rows that are left out by a single condition of the reminders.
        for (const char* change : {"UPDATE store.kt_member SET delete_time = '1700000000' WHERE id % 7 = 0",
                                   "UPDATE store.kt_member_card SET card_status = 2 WHERE id % 5 = 0",
                                   "UPDATE store.kt_member_card SET member_id = 0 WHERE id % 11 = 0",
                                   "UPDATE store.kt_member_card SET surplus_count = -1 WHERE id % 13 = 0",
                                   "UPDATE store.kt_appointment SET status = 2 WHERE id % 3 = 0",
                                   "UPDATE store2.kt_order_product SET delete_time = '1700000000' WHERE id % 3 = 0",
                                   "UPDATE store2.kt_order_product SET order_status = 4 WHERE id % 17 = 0",
                                   "UPDATE store2.kt_order_product SET order_type = 2 WHERE id % 19 = 0",
                                   "UPDATE store2.kt_order_recharge SET order_status = 3 WHERE id % 4 = 0",
                                   "UPDATE store2.kt_product SET deletetime = '1700000000' WHERE id % 2 = 0",
                                   "INSERT INTO store2.kt_product_stock (company_id, store_id, product_id) "
                                   "SELECT company_id, store_id, id FROM store2.kt_product WHERE product_type = 2"})
            QVERIFY(sqlca.execute(change));
        QVERIFY(sqlca.commit());
    }
    void cleanupTestCase() {
        host::set_clock({});
        till_.reset();
    }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void comes_in_few_trips() {
        // Counted before the frame opens, so that only the requests made for opening it are
        // measured.
        const auto round_trips = till_->line.requests().size();
        host::open<w_frame>();
        // The figures may arrive after open() has returned, so the caption is waited for.
        QTRY_VERIFY(home().st_index_rq.text().endsWith("的营业数据"));
        QCOMPARE_LE(till_->line.requests().size() - round_trips, 5);
        QCOMPARE(ls_product_header2, "消费小票");
        // The reminders have to be there as well; otherwise the limit of five requests could be
        // kept by leaving them out.
        QVERIFY(tile("t_low_stock") != "库存不足：");
    }

    void is_up_to_date_when_it_comes_up() {
        // The last character is the counter 笔, which has to go before the text can be read as a
        // number.
        const int recharges = figure("t_czid").chopped(1).toInt();
        home().uo_index_rq.of_setdate(QDate::currentDate().addDays(-3));  // the button to read them is not pressed
        // This sheet covers the home page while a recharge is added. Closing it brings the page up
        // again, which has to read the new row and go back from three days ago to today.
        host::open_sheet<w_index_syqt>();
        QVERIFY(sqlca.execute("INSERT INTO store2.kt_order_recharge (company_id, store_id, pay_money, editor_time) "
                              "VALUES (1, 1, 0.50, UNIX_TIMESTAMP())") &&
                sqlca.commit());
        host::close(host::the<w_index_syqt>());
        QTRY_COMPARE(figure("t_czid"), QString::number(recharges + 1) + "笔");
        QCOMPARE(home().uo_index_rq.of_getdate().date(), QDate::currentDate());

        const QDate tomorrow = QDate::currentDate().addDays(1);
        // The same has to hold when the date has changed in the meantime: the page begins with the
        // new day.
        host::set_clock([&] { return tomorrow.startOfDay(); });
        home().show_home_page(true);
        QTRY_COMPARE(home().st_index_rq.text(), tomorrow.toString("'日期'yyyy-MM-dd' 至 'yyyy-MM-dd'的营业数据'"));
        host::set_clock({});
    }

    void counts_reminders_data() {
        QTest::addColumn<QDate>("today");
        const QDate now = QDate::currentDate();
        // The two days in December make the periods for birthdays run into the next year, and 27
        // February makes them run over the end of that month.
        for (const QDate today : {now, now.addDays(-40), now.addDays(-200), QDate{now.year(), 12, 31},
                                  QDate{now.year(), 12, 20}, QDate{now.year(), 2, 27}})
            QTest::addRow("%s", qPrintable(today.toString(Qt::ISODate))) << today;
    }
    void counts_reminders() {
        QFETCH(QDate, today);
        // Ten in the morning, so that a limit counted from the present time instead of from
        // midnight would show.
        host::set_clock([&] { return today.startOfDay().addSecs(36000); });
        // Some birthdays have no year. Other programs enter no birthday and no visit in ways of their own.
        QVERIFY(sqlca.execute("UPDATE store.kt_member SET birthday = ? WHERE id = 2", {today.toString("MM-dd")}) &&
                sqlca.execute("UPDATE store.kt_member SET birthday = '0000-00-00', last_consume = '' WHERE id = 3") &&
                sqlca.commit());
        // The tiles are compared without waiting, so they have to be filled when this returns.
        home().find_reminders();

        // Only the host's clock is set, not the database server's, so the day is written into the
        // SELECTs.
        const QString day = "DATE '" + today.toString(Qt::ISODate) + "'";
        // Joins the settings of company 1 as c, so that the limits come from the table and not
        // from the program's variables. The text passed in has to end in a condition, as another
        // AND follows it.
        const auto count = [&](const QString& rows) {
            return found("SELECT COUNT(*) FROM store.kt_config c JOIN " + rows +
                         " AND t.store_id = 1 WHERE c.company_id = 1");
        };
        const QString members = "store.kt_member t ON t.company_id = c.company_id AND ";
        // Cards that can still be used: active, with a member who is not deleted, and valid at
        // least until the day itself.
        const QString cards =
            "store.kt_member_card t ON t.company_id = c.company_id AND t.card_status = 1 "
            "AND t.member_id IN (SELECT id FROM store.kt_member WHERE delete_time IS NULL) AND CAST(t.expire_time AS "
            "DATE) >= " +
            day + " AND ";
        // Only month and day are compared, so a birthday without a year counts too, and 00-00
        // matches no day. Each day from today up to the limit is tried: with a limit of 3 on 31
        // December these are 12-31, 01-01, 01-02 and 01-03. The sequence ends at 99, so a larger
        // limit would not be covered.
        QCOMPARE(
            tile("t_birthday"),
            "顾客生日：   " +
                count(
                    members +
                    "t.delete_time IS NULL AND EXISTS (SELECT 1 FROM store.seq_0_to_99 WHERE seq <= c.member_birthday "
                    "AND RIGHT(t.birthday, 5) = RIGHT(" +
                    day + " + INTERVAL seq DAY, 5))"));
        // With a limit of 90 the bound is midnight 89 days ago, so a last visit 90 days ago counts
        // at whatever hour it was. An empty last_consume means no visit and is left out.
        QCOMPARE(
            tile("t_non_arrival"),
            "久未到店：   " +
                count(members + "t.delete_time IS NULL AND t.last_consume <> '' AND t.last_consume < UNIX_TIMESTAMP(" +
                      day + " - INTERVAL c.non_arrival - 1 DAY)"));
        // A card with exactly 0 left is not counted, but one with the -1 set in initTestCase() is,
        // under a limit of 0 or more.
        QCOMPARE(tile("t_time_card"),
                 "次卡不足：   " + count(cards + "t.surplus_count <= c.time_card AND NOT t.surplus_count = 0"));
        // Expired cards are already out, so the difference runs from 0, on the last day of the
        // card, up to and including the limit.
        QCOMPARE(tile("t_service_expire"),
                 "卡项到期：   " + count(cards + "t.surplus_count >= 1 AND DATEDIFF(t.expire_time, " + day +
                                         ") <= c.service_expire"));
        // The limit itself belongs to the range: a debt equal to arrears counts. The same goes for
        // the balance and the stock below.
        QCOMPARE(tile("t_arrears"),
                 "顾客欠款：   " + count("store2.kt_order_product t ON t.company_id = c.company_id AND "
                                         "t.order_status = 2 AND t.delete_time IS NULL AND "
                                         "NOT t.pay_money < c.arrears"));
        QCOMPARE(tile("t_member_money_low"),
                 "余额不足：   " + count(members + "t.delete_time IS NULL AND NOT t.stay_money > c.member_money_low"));
        QCOMPARE(
            tile("t_low_stock"),
            "库存不足：   " + count("store2.kt_product_stock t ON t.company_id = c.company_id AND "
                                    "NOT t.stock > c.low_stock AND t.product_id IN (SELECT id FROM store2.kt_product "
                                    "WHERE product_type = 1 AND deletetime IS NULL AND store_id = 1)"));
    }

    void counts_nothing_without_a_limit() {
        const std::initializer_list<host::decimal*> limits{&li_member_birthday, &li_non_arrival, &li_service_expire,
                                                           &li_low_stock};
        // A limit that is null has to find nothing. Taken as 0, it would still find the birthdays
        // of today.
        for (auto* limit : limits) *limit = host::decimal::null();
        home().find_reminders();
        QCOMPARE(tile("t_birthday") + tile("t_non_arrival") + tile("t_service_expire") + tile("t_low_stock"),
                 "顾客生日：   0久未到店：   0卡项到期：   0库存不足：   0");
        // Reads the limits of company 1 back in, as the tests that follow need them.
        f_config(1);
    }

    void sums_up_from_a_day_data() {
        QTest::addColumn<QDate>("first");
        QTest::addColumn<QDate>("today");
        const QDate now = QDate::currentDate(), silvester{now.year() - 1, 12, 31};
        QTest::addRow("today") << now << now;
        // The longest period that is accepted; refuses_other_periods() tries one day more.
        QTest::addRow("31 days") << now.addDays(-31) << now;
        QTest::addRow("31 December") << silvester << silvester.addDays(1);
        // Days ahead, for which the figures have to be 0 and not empty.
        QTest::addRow("nothing yet") << now.addDays(5) << now.addDays(9);
    }
    void sums_up_from_a_day() {
        QFETCH(QDate, first);
        QFETCH(QDate, today);
        host::set_clock([&] { return today.startOfDay().addSecs(36000); });
        home().uo_index_rq.of_setdate(first);
        home().uo_index_rq.set_focus();
        // Enter in the date box has to read the figures just as the button cb_find does.
        user::press(Qt::Key_Return);

        const QString since = " >= UNIX_TIMESTAMP('" + first.toString(Qt::ISODate) + " 00:00:00')";
        const auto of_shop = [&](const QString& what, const QString& rows) {
            return found("SELECT " + what + " FROM " + rows + " AND company_id = 1 AND store_id = 1");
        };
        // Writes money as the page does: 1200 becomes 1,200 without decimals, 1200.5 becomes
        // 1,200.50, and no rows at all give 0.
        const auto sum = [](const QString& money) {
            return "TRIM(TRAILING '.00' FROM FORMAT(IFNULL(SUM(" + money + "), 0), 2))";
        };
        const QString sales =
            "store2.kt_order_product WHERE order_status = 1 AND order_type = 1 AND order_number LIKE 'SP%' "
            "AND editor_time" +
            since;
        const QString recharges = "store2.kt_order_recharge WHERE order_status = 1 AND editor_time" + since;
        const QString members = "store.kt_member WHERE delete_time IS NULL";
        // What was paid is the price of the order less the reduction and the coupon.
        QCOMPARE(figure("t_pay_money"), of_shop(sum("order_money - reduce_money - coupon_money"), sales));
        QCOMPARE(figure("t_xfid"), of_shop("COUNT(*)", sales) + "笔");
        QCOMPARE(figure("t_cz_pay_money"), of_shop(sum("pay_money"), recharges));
        QCOMPARE(figure("t_czid"), of_shop("COUNT(*)", recharges) + "笔");
        QCOMPARE(figure("t_add_member"), of_shop("COUNT(*)", members + " AND createtime" + since));
        // The total of members and the number of appointments have no first day, so they stay the
        // same whichever period is chosen.
        QCOMPARE(figure("t_lj_member"), "累计:" + of_shop("COUNT(*)", members) + "个");
        QCOMPARE(tile("t_appointment"), "预约人数：   " + of_shop("COUNT(*)", "store.kt_appointment WHERE status = 1"));
        QCOMPARE(home().st_index_rq.text(),
                 "日期" + first.toString(Qt::ISODate) + " 至 " + today.toString(Qt::ISODate) + "的营业数据");
    }

    void refuses_other_periods() {
        host::set_clock([] { return QDateTime{QDate{2024, 3, 1}, QTime{9, 0}}; });
        const QString shown = home().st_index_rq.text();
        home().uo_index_rq.of_setdate(QDate{2024, 3, 2});
        user::click(home().cb_find);
        // From 29 January to 1 March 2024 is 32 days, one too many. From 30 January it is 31,
        // which is accepted further down.
        home().uo_index_rq.of_setdate(QDate{2024, 1, 29});
        user::click(home().cb_find);
        QCOMPARE(messages_.take(), (QStringList{"日期不能超出当前日期 ...", "查询日期不能超出一个月 ..."}));
        // A refused period must leave the old caption in place, as the figures still belong to it.
        QCOMPARE(home().st_index_rq.text(), shown);
        home().uo_index_rq.of_setdate(QDate{2024, 1, 30});
        user::click(home().cb_find);
        QCOMPARE(home().st_index_rq.text(), "日期2024-01-30 至 2024-03-01的营业数据");
    }

    void begins_again_after_a_night() {
        // The page still has 30 January as its first day, 34 days before 4 March, which would be
        // refused. On the 4th the timer runs before the click and on the 5th it doesn't; both
        // times the period has to begin with the new day.
        for (const int day : {4, 5}) {
            host::set_clock([day] { return QDateTime{QDate{2024, 3, day}, QTime{9, 0}}; });
            if (day == 4)
                home().timer();
            user::click(home().cb_find);
            const QString today = "2024-03-0" + QString::number(day);
            QCOMPARE(home().st_index_rq.text(), "日期" + today + " 至 " + today + "的营业数据");
        }
    }

    void shows_no_figure_that_it_could_not_read() {
        const QString members = figure("t_lj_member");
        // The line is cut a single time. The click has to get over that without a message and with
        // the same figure as before.
        till_->line.cut(1, cut_proxy::before);
        user::click(home().cb_find);
        QCOMPARE(figure("t_lj_member"), members);

        till_->line.set_reachable(false);
        user::click(home().cb_find);
        // A dash takes the place of each figure, so that neither an old number nor a 0 can be
        // taken for a current one.
        QCOMPARE(figure("t_pay_money") + figure("t_lj_member") + tile("t_low_stock"), "——库存不足：   —");
        QCOMPARE(home().st_index_rq.text(), "营业数据未能读取，请稍后刷新 ...");
        till_->line.set_reachable(true);
        host::the<w_frame>()->timer();
        user::click(home().cb_find);
        QCOMPARE(figure("t_lj_member"), members);
        QVERIFY(!tile("t_low_stock").endsWith("—"));
    }

    void follows_the_window() {
        // Sets the size of the area for the sheets and gives the left edge, width and height of
        // the parts of the page.
        const auto places = [](int width, int height) {
            host::the<w_frame>()->mdi_1().set_size(width, height);
            QStringList places;
            for (const host::control* one : std::initializer_list<host::control*>{
                     &home().dw_function, &home().gb_index_01, &home().gb_index_02, &home().gb_index_03,
                     &home().dw_index_01, &home().dw_index_02, &home().dw_index_03})
                places += QString{"%1 %2x%3"}.arg(one->x()).arg(one->width()).arg(one->height());
            return places;
        };
        QCOMPARE(places(5696, 2516), (QStringList{"585 5101x2516", "649 4001x876", "649 4001x1316", "4701 950x2212",
                                                  "1240 3040x624", "1240 3040x936", "4716 920x2152"}));
        // The window is 3081 wider and 1132 higher. The first two groups take up the whole width,
        // but only the second also takes the height; the third keeps its width of 950 and moves
        // right by 3081. The first two data windows become just 950 wider.
        QCOMPARE(places(8777, 3648), (QStringList{"585 8182x3648", "649 7082x876", "649 7082x2448", "7782 950x3344",
                                                  "2195 3990x624", "2195 3990x2068", "7797 920x3284"}));
        places(5696, 2516);  // the whole page fits
    }

    void opens_the_list_of_a_tile() {
        home().find_reminders();
        const auto& tiles = home().dw_index_02;
        // A click, and then Enter.
        const auto all = reminders();
        for (std::size_t i = 0; i < 2 * all.size(); ++i) {
            const auto& reminder = all[i / 2];
            QString listed;
            // Queued before the click or key that opens the list, as it has to read the window and
            // close it again before that call returns.
            host::run_later([&] {
                auto& centre = *host::the<w_xiaoxi_tx>();
                auto& page = static_cast<w_xiaoxi_tx::page&>(*centre.tab_1.selected_page());
                listed = page.text() + "：   " + QString::number(page.list.row_count());
                user::click(centre.cb_exit);
            });
            const auto place = [&](const char* side) {
                // Fifty units in from the corner, so that the click lands inside the tile.
                return tiles.property(QString{"r_%1.%2"}.arg(reminder.name, side)).toInt() + 50;
            };
            // Even numbers click a tile; the odd number after it presses Enter on the same tile,
            // which is still the current one.
            if (i % 2 == 0)
                user::click(tiles, place("x"), place("y"));
            else
                user::press(Qt::Key_Return);
            // The title of the page and the number of its rows together have to give the text of
            // the tile, so the list and the count can't differ.
            QCOMPARE(listed, tile(qPrintable(QString{"t_"} + reminder.name)));
        }
    }

    void is_used_with_the_keyboard_alone() {
        const auto press = [](std::initializer_list<Qt::Key> keys) {
            for (const auto key : keys) user::press(key);
        };
        home().dw_module.set_focus();
        press({Qt::Key_Down, Qt::Key_Return, Qt::Key_Tab, Qt::Key_Return});
        QVERIFY(host::the<w_index_syqt>());
        // Changes from the sheet back to the home page, where the focus has to be where it was
        // left.
        user::press(Qt::Key_Tab, Qt::ControlModifier);
        QVERIFY(home().visible() && home().dw_function.has_focus());
        host::close(host::the<w_index_syqt>());

        // Back to the modules, where Up undoes the Down from before, and then on to the tiles.
        press({Qt::Key_Backtab, Qt::Key_Up, Qt::Key_Return, Qt::Key_Tab});
        press({Qt::Key_Up, Qt::Key_Left, Qt::Key_Left, Qt::Key_Left});  // to the first tile, from whichever was clicked
        press({Qt::Key_Right, Qt::Key_Down});
        QString listed;
        host::run_later([&] {
            auto& centre = *host::the<w_xiaoxi_tx>();
            listed = centre.tab_1.selected_page()->text();
            user::click(centre.cb_exit);
        });
        user::press(Qt::Key_Return);
        QCOMPARE(listed, "顾客欠款");
    }

    void takes_the_settings_of_the_company() {
        // Not committed: f_config() sees the change on the same connection, and the rollback at
        // the end takes it back.
        QVERIFY(sqlca.execute("UPDATE store.kt_config SET init_password = NULL, arrears = 12.5 WHERE company_id = 2"));
        f_config(2);
        // A NULL in the table has to stay null and not turn into an empty password.
        QVERIFY(ls_init_password.isNull());
        QCOMPARE(li_arrears, host::decimal::scaled(125, 1));
        QCOMPARE(li_non_arrival, 90);
        // For a company without settings the values read last are kept.
        f_config(99);
        QCOMPARE(li_non_arrival, 90);
        sqlca.rollback();
    }

private:
    message_recorder messages_;
    // Optional, so that it can be set up in initTestCase() and taken down in cleanupTestCase(),
    // after the clock has been reset.
    std::optional<till> till_;
};

QTEST_MAIN(test_home_page)
#include "test_home_page.moc"
