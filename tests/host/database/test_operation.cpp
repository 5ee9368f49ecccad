/*
 * Runs a small sale as one `operation` over two joined transactions, `one_` and `two_`, and checks
 * that its rows are stored together or not at all. `init` writes known rows and opens the
 * connections, `sell` does the work through them, and `stored` reads the result over the separate
 * connection `neighbour_`, so it shows what is committed. Breaks are ordered from `proxy_`
 * beforehand and hit a later request. Message boxes are replaced by a function that notes the text
 * in `shown_` and lets `answer_` press a button.
 */
#include <QtTest>

#include "host/database/operation.h"
#include "host/object/script_error.h"
#include "host/window/application.h"
#include "tests/host/database/server.h"

using host::decimal, host::operation, host::transaction;

/// A sale in small: a new header or one that was suspended, its lines, the member's balance, commissions, stock.
class test_operation : public QObject, joined_transactions {
    Q_OBJECT
private slots:
    void initTestCase();
    void init();
    void cleanup();

    void stores_all_steps();
    void stops_at_the_first_failure();
    void loses_a_failed_optional_step_alone();
    void is_whole_or_absent_wherever_the_connection_breaks_data();
    void is_whole_or_absent_wherever_the_connection_breaks();
    void waits_until_there_is_an_answer();
    void ends_the_program_when_the_cashier_cannot_wait();
    void reports_an_unclear_commit();
    void shows_no_message_when_nothing_was_written();
    void sells_again_as_soon_as_the_server_is_back();
    void lets_no_other_operation_store_half_of_it();
    void reports_a_lock_conflict();

private:
    enum class header { new_one, suspended };
    bool sell(header header);
    /// What is stored of the sale: headers paid, lines, balance, commissions, stock.
    QString stored();
    /// One for each statement, for the savepoint and for the commit.
    static constexpr int round_trips_of_a_sale = 7;
    // 100.00 less 12.00 leaves 88.00, and a stock of 10 less 2 leaves 8. These texts, the rows
    // written by `init` and the amounts in `sell` have to change together.
    static constexpr auto nothing = "0 0 100.00 0 10", everything = "1 2 88.00 1 8";

    QTemporaryDir folder_;
    QStringList shown_;
    // Gives the number of the pressed button: 1 agrees, 2 cancels. Tests put in functions that
    // refer to their own local variables, so `init` has to set the default again.
    std::function<int()> answer_ = [] { return 1; };
};

void test_operation::initTestCase() {
    QVERIFY(server_port() > 0);
    // The tests open `error.log` by its bare name, so the working directory is a temporary folder.
    QVERIFY(folder_.isValid() && QDir::setCurrent(folder_.path()));
    host::set_message_box([this](const host::shown_message& message) {
        // The text is noted before `answer_` runs, so inside an answer `shown_.size()` is 1 for
        // the first message. Tests that answer by number rely on this.
        shown_ << message.text;
        return answer_();
    });
}

void test_operation::init() {
    describe(neighbour_, "store");
    WORKS(neighbour_, connect());
    for (const char* table : {"store.kt_member", "store2.kt_order_product", "store2.kt_order_product_info",
                              "store2.kt_order_product_percent", "store2.kt_product_stock"})
        WORKS(neighbour_, execute(QString{"DELETE FROM "} + table));
    WORKS(neighbour_, execute("INSERT INTO store.kt_member(id, company_id, stay_money) VALUES(1, 1, 100)"));
    WORKS(neighbour_,
          execute("INSERT INTO store2.kt_product_stock(company_id, store_id, product_id, stock) VALUES(1, 1, 1, 10)"));
    // The suspended sale has status 2 and lines with product_number 0, neither of which `stored`
    // counts. Resuming it must turn both into 1. The id 7 is the one that `sell` starts with.
    WORKS(neighbour_,
          execute("INSERT INTO store2.kt_order_product(id, order_number, order_status) VALUES(7, 'old', 2)"));
    WORKS(neighbour_,
          execute("INSERT INTO store2.kt_order_product_info(order_id, product_number) VALUES(7, 0), (7, 0)"));
    // Until this commit the rows are locked, and the sale couldn't see them.
    WORKS(neighbour_, commit());
    connect_both();
    shown_.clear();
    answer_ = [] { return 1; };
}

void test_operation::cleanup() {
    drop_both();
    neighbour_.disconnect();
}

// Returns what `finish` says. The results of the steps aren't looked at here, because `operation`
// skips what follows a failure. The parameter hides the enumeration of the same name, but
// `header::suspended` still works: before `::` the language looks for types and namespaces, not
// for variables.
bool test_operation::sell(header header) {
    operation sale{*one_, *two_};
    long long id = 7;
    sale.step("failure 1", [&] {
        // `hold` notes the row before it is changed. If the answer to the commit gets lost,
        // comparing that row with the stored one tells what happened.
        if (header == header::suspended)
            return two_->hold("store2.kt_order_product WHERE id=?", {id}) &&
                   two_->execute("UPDATE kt_order_product SET order_status=1, createtime=? WHERE id=?", {"now", id});
        const bool saved =
            two_->execute("INSERT INTO kt_order_product(order_number, createtime) VALUES(?, ?)", {"new", "now"});
        // The new key replaces 7 before the next steps run. They capture `id` by reference and so
        // see the new value.
        id = two_->last_insert_id();
        return saved;
    });
    sale.step("failure 2", [&] {
        if (header == header::suspended)
            return two_->execute("UPDATE kt_order_product_info SET product_number=1 WHERE order_id=?", {id});
        return two_->execute("INSERT INTO kt_order_product_info(order_id, product_number) VALUES(?, 1), (?, 1)",
                             {id, id});
    });
    sale.step("failure 3", [&] {
        return one_->execute("UPDATE store.kt_member SET stay_money=stay_money-? WHERE id=1",
                             {decimal::scaled(1200, 2)});
    });
    // The savepoint is set on `two_` in front of this step, so a failure costs this row alone and
    // the sale goes on with the stock.
    sale.optional_step(*two_, "commission failed", [&] {
        return two_->execute(
            "INSERT INTO kt_order_product_percent(order_id, product_name, percent_money) VALUES(?, ?, ?)",
            {id, "haircut", 12});
    });
    sale.step("failure 4",
              [&] { return one_->execute("UPDATE store2.kt_product_stock SET stock=stock-2 WHERE product_id=1"); });
    return sale.finish();
}

// The subqueries for balance and stock may find one row at most, or the server refuses the SELECT;
// `init` leaves one in both tables. The rollback ends the transaction that the SELECT opened,
// which would otherwise hold up an ALTER TABLE.
QString test_operation::stored() {
    const auto rows = neighbour_.select(
        "SELECT CONCAT_WS(' ', (SELECT COUNT(*) FROM store2.kt_order_product WHERE order_status=1),"
        "(SELECT COUNT(*) FROM store2.kt_order_product_info WHERE product_number=1),"
        "(SELECT stay_money FROM store.kt_member), (SELECT COUNT(*) FROM store2.kt_order_product_percent),"
        "(SELECT stock FROM store2.kt_product_stock))");
    neighbour_.rollback();
    return rows ? rows->at(0).at(0).to_text() : neighbour_.sqlerrtext();
}

void test_operation::stores_all_steps() {
    const auto connecting = proxy_->requests().size();
    QVERIFY(sell(header::new_one));
    QCOMPARE(stored(), everything);
    QVERIFY(shown_.isEmpty());
    QCOMPARE(proxy_->requests().size() - connecting, round_trips_of_a_sale + more_on_mysql(2));
}

// After a failed step the later ones return false without running, optional or not. The message
// waits for `finish`, which rolls back first, so that an open message box doesn't keep rows locked
// for other tills.
void test_operation::stops_at_the_first_failure() {
    bool ran = false;
    operation sale{*one_, *two_};
    QVERIFY(sale.step("first", [&] { return two_->execute("UPDATE kt_order_product SET order_status=1"); }));
    QVERIFY(!sale.step("second", [&] { return one_->execute("UPDATE nowhere SET a=1"); }));
    QVERIFY(!sale.step("third", [&] { return ran = true; }));
    QVERIFY(!sale.optional_step(*two_, "fourth", [&] { return ran = true; }));
    QVERIFY(!ran && sale.failed() && shown_.isEmpty());
    answer_ = [&] {
        // By now no row is locked.
        return neighbour_.execute("UPDATE store2.kt_order_product SET remark='free'") && neighbour_.commit() ? 1 : 0;
    };
    QVERIFY(!sale.finish());
    QCOMPARE(shown_, QStringList{"second"});
    QCOMPARE(stored(), nothing);

    // Without `finish`, or after an exception, nothing is stored.
    try {
        // `sale` is still in scope here. This works because `finish` has ended it; a second
        // operation beside an open one throws.
        operation left{*one_, *two_};
        // The return type is written out because the lambda has no return statement and would
        // otherwise return void.
        left.step("first", [&]() -> bool {
            two_->execute("UPDATE kt_order_product SET order_status=1");
            throw std::runtime_error{""};
        });
    } catch (const std::runtime_error&) {
    }
    // The transactions are joined, so this commit would store the UPDATE of `left` if its
    // destructor had not undone it.
    WORKS(*one_, commit());
    QCOMPARE(stored(), nothing);
}

void test_operation::loses_a_failed_optional_step_alone() {
    const QString table = "ALTER TABLE store2.kt_order_product_percent ";
    // The order of the pairs matters: the first puts the column back as an int, and the second
    // ends with the decimal type. In the second, "haircut" is cut to "hai", but 12 exceeds the
    // 9.99 that decimal(3,2) can hold.
    for (const auto& [fault, mended] :
         {std::pair{"DROP percent_money", "ADD percent_money int"},
          // The name is cut, and the amount doesn't fit.
          {"MODIFY product_name varchar(3), MODIFY percent_money decimal(3,2)",
           "MODIFY product_name varchar(200), MODIFY percent_money decimal(12,2) NOT NULL DEFAULT 0"}}) {
        WORKS(neighbour_, execute(table + fault));
        const bool sold = sell(header::new_one);
        // The table is mended before anything is checked, because a failed check leaves the method
        // at once and later tests need the column.
        WORKS(neighbour_, execute(table + mended));
        QVERIFY(sold);
        QCOMPARE(std::exchange(shown_, {}), QStringList{"commission failed"});
    }
    // Two sales went through: 100 less 24 is 76, 10 less 4 is 6, and no commission was kept.
    QCOMPARE(stored(), "2 4 76.00 0 6");
}

void test_operation::is_whole_or_absent_wherever_the_connection_breaks_data() {
    QTest::addColumn<header>("kind");
    QTest::addColumn<cut_proxy::moment>("moment");
    // `before` loses the request on its way and `after` loses the answer. With `before_unheard`
    // the server isn't told of the break and goes on waiting.
    QTest::newRow("new, unsent") << header::new_one << cut_proxy::before;
    QTest::newRow("new, unsent and unheard") << header::new_one << cut_proxy::before_unheard;
    QTest::newRow("new, unanswered") << header::new_one << cut_proxy::after;
    QTest::newRow("suspended, unsent") << header::suspended << cut_proxy::before;
    QTest::newRow("suspended, unanswered") << header::suspended << cut_proxy::after;
}

// An unbroken sale is counted first, then one sale is run for each of its round trips with the
// break at that place. With seven trips and `after`, the sales broken at 1 and 7 succeed and those
// at 2 to 6 fail. That includes a break in the optional step, since the lost connection takes the
// earlier steps with it.
void test_operation::is_whole_or_absent_wherever_the_connection_breaks() {
    QFETCH(header, kind);
    QFETCH(cut_proxy::moment, moment);
    const auto requests = [&] { return static_cast<int>(proxy_->requests().size()); };
    const int connecting = requests();
    QVERIFY(sell(kind));
    const int round_trips = requests() - connecting;
    const int first = 1 + (kind == header::suspended ? more_on_mysql(1) : 0);
    for (int round_trip = 1; round_trip <= round_trips; ++round_trip) {
        // Qt calls `cleanup` and `init` around a whole data row, not around a turn of this loop,
        // which needs fresh rows and an unbroken connection too.
        cleanup();
        init();
        // The count starts here, after `init` has connected, so 1 is the first request of the
        // sale.
        proxy_->cut(round_trip, moment);
        const bool sold = sell(kind);
        QVERIFY2(stored() == (sold ? everything : nothing), qPrintable(QString::number(round_trip) + ": " + stored()));
        // Only the first statement is sent once more: nothing was written before it.
        QCOMPARE(sold, round_trip <= first || (round_trip == round_trips && moment == cut_proxy::after));
        QCOMPARE(shown_.size(), sold ? 0 : 1);
        // The cashier presses the button again.
        if (!sold)
            QVERIFY(sell(kind));
        QCOMPARE(stored(), everything);
    }
}

void test_operation::waits_until_there_is_an_answer() {
    // The first text asks to check the network and to press OK for another query. The second warns
    // that the outcome is unknown and asks whether to leave the program.
    const QString asked = "与服务器的连接中断，还不知道本次操作是否已经保存。\r\n请检查网络，然后按“确定”再次查询。";
    const QString leaves =
        "还不知道本次操作是否已经保存。退出后请重新登录，先核对单据或资料，再决定是否重做。\r\n\r\n确定退出系统吗 !";
    for (const bool arrived : {true, false}) {
        cleanup();
        init();
        proxy_->cut_at("COMMIT", arrived ? cut_proxy::after : cut_proxy::before, true);
        // Message 1 is cancelled, which brings up the question about leaving; message 2 is
        // cancelled too, so the program stays. Messages 3 and 4 ask again, the latter with the
        // server back. If COMMIT never arrived, a fifth message reports the failure.
        answer_ = [&] {
            // The cashier presses "取消", stays after all, and asks once more before the server is back.
            if (shown_.size() == 4)
                proxy_->set_reachable(true);
            return shown_.size() <= 2 ? 2 : 1;
        };
        const auto before = operation::stored_count;
        QCOMPARE(sell(header::new_one), arrived);
        QCOMPARE(shown_.mid(0, 4), (QStringList{asked, leaves, asked, asked}));
        QCOMPARE(shown_.size(), arrived ? 4 : 5);
        QCOMPARE(operation::stored_count - before, arrived ? 1 : 0);
        QCOMPARE(stored(), arrived ? everything : nothing);
    }
    QFile log{"error.log"};
    QVERIFY(log.open(QIODevice::ReadOnly));
    QVERIFY(log.readAll().contains("SELECT * FROM kt_order_product WHERE id="));
}

void test_operation::ends_the_program_when_the_cashier_cannot_wait() {
    bool ended = false;
    // This handler returns instead of ending the process, so `sell` is left by an exception. It
    // refers to a local variable and must be taken out again before the method ends.
    host::set_halt([&] { ended = true; });
    proxy_->cut_at("COMMIT", cut_proxy::after, true);
    proxy_->block();
    answer_ = [&] { return shown_.size() == 1 ? 2 : 1; };
    QVERIFY_THROWS_EXCEPTION(host::script_error, sell(header::new_one));
    host::set_halt({});
    QVERIFY(ended);
    QCOMPARE(shown_.size(), 2);
    QVERIFY(!sell(header::new_one));
    // Message 1, between these two, is the question about leaving and carries no advice about the
    // server.
    for (const int message : {0, 2})
        QVERIFY2(shown_[message].contains("flush-hosts，然后"), qPrintable(shown_[message]));
}

/// Another till has changed the row that would show whether the work was stored.
void test_operation::reports_an_unclear_commit() {
    QFile::remove("error.log");
    operation change{*one_, *two_};
    change.step("failure", [&] {
        return two_->hold("store2.kt_order_product WHERE id=7", {}) &&
               two_->execute("UPDATE kt_order_product SET order_status=1 WHERE id=7");
    });
    proxy_->cut_at("COMMIT", cut_proxy::before, true);
    answer_ = [&] {
        const bool first = shown_.size() == 1;
        // Status 4 is neither the held 2 nor the 1 of this work, so the row proves nothing in
        // either direction. The UPDATE can go through once the server has dropped the lost
        // connection and its locks.
        if (first)
            neighbour_.execute("UPDATE store2.kt_order_product SET order_status=4 WHERE id=7") && neighbour_.commit();
        proxy_->set_reachable(true);
        return first ? 1 : 2;
    };
    QVERIFY(!change.finish());
    QCOMPARE(shown_.value(1),
             "与服务器的连接在保存时中断，无法确定本次操作是否已经保存。\r\n"
             "请先核对单据或资料，再决定是否重做。");
    QFile log{"error.log"};
    QVERIFY(log.open(QIODevice::ReadOnly));
    QVERIFY(log.readAll().contains("SELECT * FROM store2.kt_order_product WHERE id=7;"));
}

// Row 8 doesn't exist, so the UPDATE matches nothing. The locking SELECT changes nothing either,
// hence a lost COMMIT leaves no doubt, and `finish` succeeds even with the server out of reach.
void test_operation::shows_no_message_when_nothing_was_written() {
    operation change{*one_, *two_};
    change.step("failure", [&] {
        long long id = 0;
        return two_->select_into("SELECT id FROM kt_order_product WHERE id=7 FOR UPDATE", {}, id) &&
               two_->execute("UPDATE kt_order_product SET order_status=1 WHERE id=8");
    });
    proxy_->cut_at("COMMIT", cut_proxy::before, true);
    QVERIFY(change.finish());
    QCOMPARE(shown_, QStringList{});
}

void test_operation::sells_again_as_soon_as_the_server_is_back() {
    // The third argument keeps the server out of reach until `set_reachable(true)`, so sending the
    // first statement again fails as well.
    proxy_->cut(1, cut_proxy::before, true);
    QVERIFY(!sell(header::new_one));
    QVERIFY(!one_->connected() && !two_->connected());
    QVERIFY(!sell(header::new_one));
    QCOMPARE(shown_.size(), 2);
    QVERIFY(shown_[1].startsWith("failure 1\r\n与服务器的连接中断，本次操作没有保存"));
    proxy_->set_reachable(true);
    QVERIFY(sell(header::new_one));
    QCOMPARE(stored(), everything);
}

void test_operation::lets_no_other_operation_store_half_of_it() {
    {
        // The block destroys `outer` before the result is read. A second operation on the same
        // transactions could otherwise commit the first step of this one with its own work.
        operation outer{*one_, *two_};
        QVERIFY(outer.step("outer", [&] { return one_->execute("UPDATE store.kt_member SET stay_money=0"); }));
        // As from a timer while a message box is open.
        QVERIFY_THROWS_EXCEPTION(host::script_error, operation(*one_, *two_));
    }
    QCOMPARE(stored(), nothing);
}

void test_operation::reports_a_lock_conflict() {
    // The setting belongs to the connection, which both transactions share. Step 3 then gives up
    // on the locked member row after one second.
    WORKS(*one_, execute("SET innodb_lock_wait_timeout=1"));
    WORKS(neighbour_, execute("UPDATE store.kt_member SET stay_money=0"));
    QVERIFY(!sell(header::new_one));
    WORKS(neighbour_, rollback());
    QVERIFY(sell(header::new_one));
    QCOMPARE(shown_, QStringList{"failure 3\r\n其他电脑正在保存同样的资料，请再试一次。"});
    QCOMPARE(stored(), everything);
}

QTEST_MAIN(test_operation)
#include "test_operation.moc"
