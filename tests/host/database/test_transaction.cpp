/*
 * Checks `transaction` against a real server: values, errors, keys, reconnecting and the outcome
 * of commits. `one_` and `two_` are joined and share one connection that runs through `proxy_`,
 * which counts requests and breaks the connection on demand. `neighbour_` is a separate connection
 * that prepares tables, holds locks and reads what is committed. `init` gives table `t` two
 * committed rows before a test, and `cleanup` drops the joined pair, while `neighbour_` stays
 * connected throughout.
 */
#include <QtTest>

#include "host/system/registry.h"
#include "tests/host/database/server.h"

using host::decimal, host::outcome, host::transaction, host::value;

class test_transaction : public QObject, joined_transactions {
    Q_OBJECT
private slots:
    void initTestCase();
    void init();
    void cleanup();

    void keeps_values_data();
    void keeps_values();
    void computes_money_exactly();
    void reads_one_row_or_changes_nothing();
    void reads_long_texts_and_many_rows();
    void reports_keys_and_matched_rows();
    void stores_what_narrower_columns_hold();
    void fills_columns_of_other_programs();
    void stores_what_the_character_set_knows_data();
    void stores_what_the_character_set_knows();
    void reports_errors_of_the_server();
    void waits_once_for_each_statement();
    void joined_transactions_share_one_fate();
    void lets_tables_be_altered_after_a_second();
    void undoes_to_the_savepoint_alone();
    void sets_up_every_connection();
    void connects_again_by_itself();
    void lost_work_blocks_writing_until_rollback();
    void deadlock_loses_the_whole_work();
    void finds_out_what_became_of_a_commit_data();
    void finds_out_what_became_of_a_commit();
    void reports_an_unclear_commit();
    void leaves_nothing_behind_that_the_server_refuses_to_end();
    void waits_only_seconds_for_a_silent_connection();
    void takes_any_password();
    void finds_its_data_source();

private:
    // Reads one value over the other connection, so work that isn't committed doesn't show. The
    // rollback ends the reading transaction, which would otherwise block a later ALTER or DROP of
    // the table.
    QString text_of(const QString& question) {
        const auto rows = neighbour_.select(question);
        neighbour_.rollback();
        return rows && !rows->empty() ? rows->front().front().to_text() : QString{"no row"};
    }
};

void test_transaction::initTestCase() {
    describe(neighbour_, "store");
    WORKS(neighbour_, connect());
    // There is a column for each kind of value in `keeps_values_data`. The names carry their
    // database because `neighbour_` is set up for `store`.
    WORKS(neighbour_, execute("CREATE TABLE store2.t(id int AUTO_INCREMENT PRIMARY KEY, a longtext, n decimal(12,2), "
                              "d date, m datetime, h time, r double) CHARACTER SET utf8mb4"));
    // A table of another program, with fewer characters.
    WORKS(neighbour_, execute("CREATE TABLE store2.sms_log(a varchar(9)) CHARACTER SET gb2312"));
}

void test_transaction::init() {
    // TRUNCATE also starts the numbering again, so the rows get the ids 1 and 2 and the next
    // insert gets 3, on which several tests rely.
    WORKS(neighbour_, execute("TRUNCATE store2.t"));
    WORKS(neighbour_, execute("INSERT INTO store2.t(a, n) VALUES('first', 10), ('second', 20)"));
    WORKS(neighbour_, commit());
    connect_both();
}

void test_transaction::cleanup() {
    drop_both();
}

void test_transaction::keeps_values_data() {
    QTest::addColumn<QString>("column");
    QTest::addColumn<value>("kept");
    QTest::newRow("emoji and rare characters") << "a" << value{"王😀䶮"};
    QTest::newRow("quotes") << "a" << value{R"(a'b"c`d\'e\\)"};
    QTest::newRow("a statement") << "a" << value{"'); DROP TABLE store2.t; --"};
    // Put together from characters, because a literal would be read as ending at the zero.
    QTest::newRow("zero byte") << "a" << value{QString{QChar{u'a'}} + QChar{u'\0'} + QChar{u'b'}};
    QTest::newRow("places and percent signs") << "a" << value{"?%_~"};
    QTest::newRow("line ends") << "a" << value{"a\r\nb\tc "};
    QTest::newRow("10,000 characters") << "a" << value{QString{"会"}.repeated(10000)};
    QTest::newRow("empty") << "a" << value{""};
    QTest::newRow("null") << "a" << value{};
    // The value is -1234567890.12, with the twelve digits that decimal(12,2) can hold.
    QTest::newRow("money") << "n" << value{decimal::scaled(-123456789012, 2)};
    QTest::newRow("no money") << "n" << value{};
    QTest::newRow("day") << "d" << value{QDate{2024, 2, 29}};
    QTest::newRow("moment") << "m" << value{QDateTime{{2022, 6, 5}, {14, 3, 27}}};
    QTest::newRow("hour") << "h" << value{QTime{23, 59, 58}};
    QTest::newRow("real") << "r" << value{0.1};
}

// The value makes the way in through an UPDATE, back through a SELECT, and once more as part of a
// condition.
void test_transaction::keeps_values() {
    QFETCH(QString, column);
    QFETCH(value, kept);
    WORKS(*two_, execute("UPDATE t SET " + column + "=? WHERE id=1", {kept}));
    // Starts with a text, so that a variable left untouched can't pass for a null that was read.
    value found{"unchanged"};
    WORKS(*two_, select_into("SELECT " + column + " FROM t WHERE id=1", {}, found));
    QCOMPARE(found, kept);
    // The value also works in a condition.
    long long id = 0;
    // `<=>` also matches NULL with NULL. Without `id=1` the second row could match too, and two
    // rows are an error for `select_into`.
    WORKS(*two_, select_into("SELECT id FROM t WHERE " + column + " <=> ? AND id=1", {kept}, id));
    QCOMPARE(id, 1);
}

// In binary floating point, 0.3 - 0.1 - 0.2 leaves a tiny remainder; as decimals the values give
// exactly 0.
void test_transaction::computes_money_exactly() {
    decimal rest;
    WORKS(*one_, select_into("SELECT 0.3 - ? - ?", {decimal::scaled(1, 1), decimal::scaled(2, 1)}, rest));
    QCOMPARE(rest, 0);
}

// The variables keep their contents unless exactly one row with the right number of columns
// arrives. No row gives the code 100, which is not an error; two rows, an unknown table or one
// column for two variables give a negative code.
void test_transaction::reads_one_row_or_changes_nothing() {
    QString name = "kept";
    decimal money = 7;
    const auto unchanged = [&] { return name == "kept" && money == 7; };
    QVERIFY(!two_->select_into("SELECT a, n FROM t WHERE id=99", {}, name, money));
    QCOMPARE(two_->sqlcode(), 100);
    QVERIFY(unchanged());
    QVERIFY(!two_->select_into("SELECT a, n FROM t", {}, name, money));
    QVERIFY(two_->sqlcode() < 0 && unchanged());
    QVERIFY(!two_->select_into("SELECT a, n FROM nowhere", {}, name, money));
    QVERIFY(two_->sqlcode() < 0 && unchanged());
    QVERIFY(!two_->select_into("SELECT a FROM t WHERE id=1", {}, name, money));
    QVERIFY(two_->sqlcode() < 0 && unchanged());

    WORKS(*two_, select_into("SELECT a, n FROM t WHERE id=?", {1}, name, money));
    QCOMPARE(name, "first");
    QCOMPARE(money, 10);
    // A NULL that was read does replace the former contents.
    WORKS(*two_, select_into("SELECT NULL, NULL", {}, name, money));
    QVERIFY(name.isNull() && money.is_null());
}

void test_transaction::reads_long_texts_and_many_rows() {
    // Every 300th text is far longer than the columns that the other rows need; one is longer than a whole block.
    const QString sql =
        "SELECT CAST(seq AS char), REPEAT('员', IF(seq=700, 3000000, IF(seq%300=0, seq*10, seq%9))), NULL, IF(seq%2, "
        "-7, NULL) FROM store.seq_1_to_1000";
    int row = 0;
    // `row` goes on across blocks and equals `seq`. Row 300 has 3,000 characters, row 301 has 301
    // % 9 = 4, and row 700 has three million; the character takes 3 bytes in UTF-8.
    const auto check = [&](const host::row_block& rows) {
        for (int i = 0; i < rows.rows(); ++i) {
            ++row;
            const int length = row == 700 ? 3000000 : row % 300 == 0 ? row * 10 : row % 9;
            QCOMPARE(rows.text(0, i), std::to_string(row));
            QCOMPARE(rows.text(1, i).size(), static_cast<std::size_t>(length * 3));
            QVERIFY(!rows.is_null(1, i) && rows.is_null(2, i));
            QCOMPARE(rows.item(3, i), row % 2 ? host::value{-7} : host::value{});
        }
    };
    QVERIFY2(one_->read(sql, {}, check), qPrintable(one_->sqlerrtext()));
    // A failed check inside the lambda leaves just the lambda, so this count is also needed to see
    // that the rows arrived.
    QCOMPARE(row, 1000);
}

void test_transaction::reports_keys_and_matched_rows() {
    WORKS(*two_, execute("UPDATE t SET a='first' WHERE id<=2"));
    // The second UPDATE finds the rows as they should be and changes none, yet `matched` must
    // still be 2.
    WORKS(*two_, execute("UPDATE t SET a='first' WHERE id<=2"));
    QCOMPARE(two_->matched(), 2);
    WORKS(*two_, execute("UPDATE t SET a='x' WHERE id=99"));
    QCOMPARE(two_->matched(), 0);
    // An UPDATE that finds no row is no error and doesn't give 100, unlike `select_into`.
    QCOMPARE(two_->sqlcode(), 0);

    WORKS(*two_, execute("INSERT INTO t(a) VALUES('third'), ('fourth')"));
    // For several rows the key of the first is reported: 3, although the fourth row got 4.
    QCOMPARE(two_->last_insert_id(), 3);
    WORKS(*two_, execute("INSERT INTO t(a) VALUES(?)", {QString{"x"}.repeated(40000)}));
    QCOMPARE(two_->last_insert_id(), 5);
    // A table whose primary key isn't numeric, and one that numbers no rows.
    WORKS(neighbour_, execute("DROP TABLE IF EXISTS store2.u"));
    // The numbered column isn't the primary key, so the reported number and the key of the row are
    // different things.
    WORKS(neighbour_, execute("CREATE TABLE store2.u(a varchar(9) PRIMARY KEY, id int AUTO_INCREMENT, KEY(id))"));
    WORKS(*two_, execute("INSERT INTO u(a) VALUES('x')"));
    WORKS(*two_, execute("INSERT INTO u(a) VALUES(?)", {"y"}));
    QCOMPARE(two_->last_insert_id(), 2);
    WORKS(*one_, execute("INSERT INTO store.t_popedom(u_id) VALUES('x')"));
    QCOMPARE(one_->matched(), 1);
}

void test_transaction::stores_what_narrower_columns_hold() {
    WORKS(neighbour_, execute("DROP TABLE IF EXISTS store2.narrow"));
    WORKS(neighbour_, execute("CREATE TABLE store2.narrow(id int AUTO_INCREMENT PRIMARY KEY, name varchar(3), code "
                              "char(2), n int) CHARACTER SET utf8mb4"));
    // The columns are named in another order than in the table, so widths have to be found by
    // name. The first name keeps three of five characters, and "abc" becomes "ab".
    WORKS(*two_, execute("INSERT INTO narrow(code, n, name) VALUES(?, ?, ?), (?, ?, ?)",
                         {"ab", 1, "王😀䶮小姐", "abc", 2, "王"}));
    const auto trips = transaction::round_trips();
    WORKS(*one_, execute("UPDATE store2.narrow SET name=? WHERE code=? AND name<>?", {"12345", "ab", "12345"}));
    // The condition is cut too: both rows have the code "ab", and neither is named "123". The
    // widths are known by now, so the statement is right the first time.
    QCOMPARE(transaction::round_trips() - trips, 1);
    WORKS(*one_, commit());
    QCOMPARE(text_of("SELECT GROUP_CONCAT(code, name ORDER BY id) FROM store2.narrow"), "ab123,ab123");
    // A number that doesn't fit is an error, never cut, and undoes its own statement only.
    const auto fits = [&] {
        // The number is above 2,147,483,647, the largest for an int, and strict mode refuses it
        // even after the name has been cut.
        return two_->execute("INSERT INTO narrow(name, n) VALUES(?, ?)", {"12345", 3'000'000'000});
    };
    QVERIFY(!fits());
    WORKS(*one_, execute("INSERT INTO store2.narrow(code, name) VALUES('on', '')"));
    // Fails after a good statement as well, and the row "on" written in between must survive until
    // the commit.
    QVERIFY(!fits());
    WORKS(*two_, commit());
    QCOMPARE(text_of("SELECT GROUP_CONCAT(code, name ORDER BY id) FROM store2.narrow"), "ab123,ab123,on");
}

// The required columns have no defaults, so strict mode refuses an INSERT that leaves them out.
// They are filled with the zero value of their type, or with the first entry of the enum.
void test_transaction::fills_columns_of_other_programs() {
    WORKS(neighbour_, execute("DROP TABLE IF EXISTS store2.shared, store2.numbered"));
    WORKS(neighbour_, execute("CREATE TABLE store2.shared(id int AUTO_INCREMENT PRIMARY KEY, name varchar(3) NOT NULL, "
                              "note text NOT NULL, kind enum('a', 'b') NOT NULL, day date NOT NULL, money decimal(9,2) "
                              "NOT NULL, changed datetime NOT NULL ON UPDATE CURRENT_TIMESTAMP) CHARACTER SET gbk"));
    WORKS(neighbour_, execute("CREATE TABLE store2.numbered(id int AUTO_INCREMENT PRIMARY KEY, a int, code varchar(9) "
                              "NOT NULL)"));
    // COALESCE replaces only NULL. If an empty text were filled in for `code`, the trigger would
    // keep it and "new" would not appear.
    WORKS(neighbour_, execute("CREATE TRIGGER store2.gives_code BEFORE INSERT ON store2.numbered FOR EACH ROW "
                              "SET NEW.code = COALESCE(NEW.code, 'new')"));
    // Three faults at once: a character, the length, and the columns.
    WORKS(*two_, execute("INSERT INTO shared(name) VALUES(?), (DEFAULT)", {"王😀 too long"}));
    const auto trips = transaction::round_trips();
    WORKS(*two_, execute("INSERT INTO shared(name) VALUES(?)", {"b"}));
    // The trigger fills its column as long as no statement does.
    WORKS(*two_, execute("INSERT INTO numbered(a) VALUES(1)"));
    // Two statements took two trips: the columns of `shared` were already known, and the INSERT
    // into `numbered` wasn't refused.
    QCOMPARE(transaction::round_trips() - trips, 2);
    WORKS(*two_, commit());
    // The first name is the known character, a question mark for the emoji and a space, which
    // makes three characters. The empty note shows as nothing.
    QCOMPARE(text_of("SELECT GROUP_CONCAT(name, note, kind, day, money ORDER BY id) FROM store2.shared"),
             "王? a0000-00-000.00,a0000-00-000.00,ba0000-00-000.00");
    QCOMPARE(text_of("SELECT code FROM store2.numbered"), "new");
    // The other program drops its column. On MySQL the first INSERT of a transaction would fail once: the row that
    // proves the work is read with a SELECT that was prepared for the former columns.
    WORKS(neighbour_, execute("ALTER TABLE store2.shared DROP money"));
    WORKS(*two_, execute("INSERT INTO numbered(a) VALUES(2)"));
    // The defaults learned before still name `money`, which is gone. The INSERT has to work
    // nevertheless.
    WORKS(*two_, execute("INSERT INTO shared(name) VALUES(?)", {"c"}));
}

// A character that the set lacks becomes one question mark, so the length in characters stays the
// same.
void test_transaction::stores_what_the_character_set_knows_data() {
    QTest::addColumn<QString>("character_set");
    QTest::addColumn<QString>("kept");
    QTest::newRow("GB2312") << "gb2312" << "李?? ? ?";
    QTest::newRow("GBK") << "gbk" << "李玥堃 ? ?";
    QTest::newRow("UTF-8 of three bytes") << "utf8" << "李玥堃 ² ?";
    QTest::newRow("UTF-8") << "utf8mb4" << "李玥堃 ² 😀";
}

void test_transaction::stores_what_the_character_set_knows() {
    QFETCH(QString, character_set);
    QFETCH(QString, kept);
    WORKS(neighbour_, execute("DROP TABLE IF EXISTS store2.names"));
    WORKS(neighbour_,
          execute("CREATE TABLE store2.names(id int AUTO_INCREMENT PRIMARY KEY, a varchar(7), b varchar(99) "
                  "CHARACTER SET utf8mb4 DEFAULT '😀') CHARACTER SET " +
                  character_set));
    // The name has exactly the seven characters that `a` can hold, so just the appended words are
    // cut off. The collation is read from `neighbour_` to be compared with that of the connection
    // under test.
    const QString name = "李玥堃 ² 😀", collation = text_of("SELECT @@collation_connection");
    WORKS(*two_, execute("INSERT INTO names(a) VALUES(?)", {name + " too long"}));
    QString found;
    WORKS(*two_, select_into("SELECT a FROM names WHERE a=? AND a LIKE ?", {kept, "%李%"}, found));
    QCOMPARE(found, kept);
    // Such a text can also be looked for.
    QVERIFY(two_->select("SELECT a FROM names WHERE a IN (?, ?, ?, ?) OR a LIKE ?", {name, "a", "b", "c", "%²%"}));
    // `b` has a wider character set than the table. It must keep the characters that `a` lost, and
    // a statement must not leave the connection with another collation.
    WORKS(*two_, execute("UPDATE names SET b=CONCAT(b, ?)", {name}));
    WORKS(*two_, select_into("SELECT CONCAT(b, @@collation_connection) FROM names", {}, found));
    QCOMPARE(found, "😀" + name + collation);
    WORKS(*two_, commit());
}

void test_transaction::reports_errors_of_the_server() {
    QVERIFY(!two_->execute("INSERT INTO t(id) VALUES(1)"));
    QCOMPARE(two_->sqldbcode(), 1062);
    QVERIFY(two_->sqlcode() < 0 && two_->sqlerrtext().contains("Duplicate"));
    // Two places and one value: such a statement is refused with a negative code.
    QVERIFY(!two_->execute("UPDATE t SET a=? WHERE id=?", {"x"}));
    QVERIFY(two_->sqlcode() < 0);

    // After a duplicate key InnoDB keeps a lock on the existing row, and the next UPDATE of
    // `neighbour_` would wait for it.
    WORKS(*two_, rollback());

    WORKS(neighbour_, execute("UPDATE store2.t SET a='mine' WHERE id=1"));
    // Set through `one_`, yet it applies to the statement of `two_`, because the connection is the
    // same.
    WORKS(*one_, execute("SET innodb_lock_wait_timeout=1"));
    QVERIFY(!two_->execute("UPDATE t SET a='theirs' WHERE id=1"));
    QCOMPARE(two_->sqldbcode(), 1205);
    WORKS(neighbour_, rollback());
    // Only the statement has failed: the work goes on.
    WORKS(*two_, execute("UPDATE t SET a='theirs' WHERE id=1"));
}

// The first UPDATE lies outside the count, so that what is measured runs in a transaction that has
// already begun.
void test_transaction::waits_once_for_each_statement() {
    WORKS(*two_, execute("UPDATE t SET a='x' WHERE id=1"));
    const auto before = proxy_->requests().size();
    const auto waited = [&] { return proxy_->requests().size() - before; };
    WORKS(*one_,
          execute("INSERT INTO store2.t(a, n, d) VALUES(?, ?, ?), (?, ?, ?)", {"a", 1, nullptr, "b", 2, nullptr}));
    QVERIFY(one_->last_insert_id() > 0);
    WORKS(*two_, execute("UPDATE t SET n=n-? WHERE a=?", {1, "a"}));
    WORKS(*one_, execute("DELETE FROM store2.t WHERE id=1"));
    QVERIFY(two_->select("SELECT * FROM t WHERE a<>?", {"b"}));
    // One SELECT proves the INSERT.
    const auto more = more_on_mysql(3);
    // INSERT, UPDATE, DELETE and SELECT make 4.
    QCOMPARE(waited(), 4 + more);
    QVERIFY(two_->select("SELECT * FROM t WHERE a<>?", {"c"}));
    QCOMPARE(waited(), 5 + more);
    WORKS(*one_, commit());
    WORKS(*two_, commit());
    WORKS(*two_, rollback());
    // Three calls cost one trip. The first commit ends the work of both, and the other two find
    // nothing to end.
    QCOMPARE(waited(), 6 + more);
}

void test_transaction::joined_transactions_share_one_fate() {
    // Neither waits for rows that the other has locked.
    WORKS(*two_, execute("UPDATE t SET a='two' WHERE id=1"));
    // On separate connections this would wait for the row that `two_` has just changed.
    WORKS(*one_, execute("UPDATE store2.t SET a='one' WHERE id=1"));
    QVERIFY(one_->work_pending() && two_->work_pending());
    std::vector<bool> ends;
    // A function given to either transaction runs when the shared work ends, whichever of them
    // ends it, and runs once: two endings give two entries.
    one_->when_ended([&](bool committed) { ends.push_back(committed); });
    WORKS(*two_, rollback());
    QCOMPARE(text_of("SELECT a FROM store2.t WHERE id=1"), "first");
    WORKS(*two_, execute("UPDATE t SET a='two' WHERE id=1"));
    two_->when_ended([&](bool committed) { ends.push_back(committed); });
    WORKS(*one_, commit());
    QVERIFY(!two_->work_pending());
    QCOMPARE(text_of("SELECT a FROM store2.t WHERE id=1"), "two");
    QCOMPARE(ends, (std::vector{false, true}));

    transaction elsewhere;
    describe(elsewhere, "store");
    // `elsewhere` is described without the port of the proxy, so it can't share the connection of
    // `one_`, and connecting is refused with a text.
    transaction::join(*one_, elsewhere);
    QVERIFY(!elsewhere.connect());
    QVERIFY(!elsewhere.sqlerrtext().isEmpty());
    describe(*two_, "nowhere", proxy_->port());
    QVERIFY(!two_->connect());
    QCOMPARE(two_->sqldbcode(), 1049);
    // An unknown database fails for the transaction that asked for it; the other stays connected.
    QVERIFY(one_->connected() && !two_->connected());
}

// A transaction that has merely read still blocks ALTER TABLE, so after a second without
// statements it is committed. `qWait` keeps the event loop running, without which no timer would
// fire.
void test_transaction::lets_tables_be_altered_after_a_second() {
    for (int i = 0; i < 6; ++i) {
        QTest::qWait(200);
        QVERIFY(two_->select("SELECT a FROM t"));
    }
    // Six reads 200 ms apart last longer than a second in all, but the second starts again with
    // each of them.
    QCOMPARE(proxy_->idle_commits(), 0);
    QTest::qWait(1500);
    QCOMPARE(proxy_->idle_commits(), 1);
    WORKS(neighbour_, execute("ALTER TABLE store2.t COMMENT='free'"));

    // Pending work isn't committed, and after a rollback there is nothing to commit.
    WORKS(*two_, execute("UPDATE t SET a='kept' WHERE id=1"));
    // The wait is long enough for an idle commit, which would store the pending UPDATE and end the
    // chance to undo it.
    QTest::qWait(1500);
    QCOMPARE(text_of("SELECT a FROM store2.t WHERE id=1"), "first");
    WORKS(*two_, rollback());
    QTest::qWait(1500);
    QCOMPARE(proxy_->idle_commits(), 1);
    QCOMPARE(text_of("SELECT a FROM store2.t WHERE id=1"), "first");
}

void test_transaction::undoes_to_the_savepoint_alone() {
    // 0 stands for committed, 1 for the undone sale and 2 for the undone commission.
    std::vector<int> undone;
    WORKS(*two_, execute("UPDATE t SET a='sale' WHERE id=1"));
    two_->when_ended([&](bool committed) { undone.push_back(committed ? 0 : 1); });
    WORKS(*two_, savepoint());
    WORKS(*two_, execute("UPDATE t SET a='commission' WHERE id=2"));
    two_->when_ended([&](bool committed) { undone.push_back(committed ? 0 : 2); });
    WORKS(*two_, rollback_to_savepoint());
    // Going back to the savepoint tells just the function that was given after it. The earlier one
    // waits for the commit.
    QCOMPARE(undone, std::vector{2});
    WORKS(*one_, commit());
    QCOMPARE(undone, (std::vector{2, 0}));
    QCOMPARE(text_of("SELECT GROUP_CONCAT(a ORDER BY id) FROM store2.t"), "sale,second");
}

void test_transaction::sets_up_every_connection() {
    // The settings are read within a query on `t`, which also needs the right default database.
    // The name of the isolation variable differs between servers, hence the pattern.
    const auto check = [&] {
        QString settings, database;
        WORKS(*two_, select_into("SELECT CONCAT_WS(' ', @@autocommit+0, @@time_zone, @@character_set_client, "
                                 "@@character_set_connection, @@character_set_results, @@wait_timeout, "
                                 "@@sql_safe_updates+0, @@sql_mode), "
                                 "DATABASE() FROM t WHERE id=1",
                                 {}, settings, database));
        QCOMPARE(settings, "0 +08:00 utf8mb4 utf8mb4 utf8mb4 30 0 STRICT_TRANS_TABLES");
        QCOMPARE(database, "store2");
        // Each statement reads what is committed.
        QCOMPARE(two_->select("SHOW VARIABLES LIKE 't%_isolation'")->at(0).at(1).to_text(), "READ-COMMITTED");
    };
    check();
    // The same objects connect again, in the order in which the program does it, to a server that was set up otherwise.
    QVERIFY(one_->disconnect() && two_->disconnect());
    // After the program itself has disconnected, a statement doesn't connect again.
    QVERIFY(!two_->select("SELECT 1"));
    // A global value applies to connections made from now on. They would start with 1 if
    // connecting didn't set it to 0.
    WORKS(neighbour_, execute("SET GLOBAL sql_safe_updates=1"));
    WORKS(*one_, connect());
    WORKS(*two_, connect());
    check();
    WORKS(neighbour_, execute("SET GLOBAL sql_safe_updates=0"));
}

// With nothing written yet, a statement that meets a broken connection is sent again on a new one,
// and the caller notices nothing.
void test_transaction::connects_again_by_itself() {
    std::vector<bool> changes;
    one_->when_connection_changes([&](bool connected) { changes.push_back(connected); });
    for (const auto moment : {cut_proxy::before, cut_proxy::before_unheard, cut_proxy::after}) {
        proxy_->cut(1, moment);
        int blocks = 0;
        // The rows must be handed over once, even where the answer was lost and the SELECT ran
        // twice.
        QVERIFY(two_->read("SELECT a FROM t", {}, [&](const host::row_block&) { ++blocks; }));
        QCOMPARE(blocks, 1);
        // Nothing can have been stored without COMMIT.
        proxy_->cut(1, moment);
        WORKS(*two_, execute("INSERT INTO t(a) VALUES('new')"));
        WORKS(*one_, commit());
    }
    QCOMPARE(text_of("SELECT GROUP_CONCAT(a ORDER BY id) FROM store2.t"), "first,second,new,new,new");
    // Three moments with two breaks, each reported as lost and then as connected, make 12.
    QCOMPARE(changes.size(), 12U);
    QVERIFY(changes[11] && !changes[10]);

    proxy_->set_reachable(false);
    QVERIFY(!two_->select("SELECT a FROM t") && !two_->connect() && !one_->connected());
    proxy_->set_reachable(true);
    QVERIFY(two_->select("SELECT a FROM t"));
    QVERIFY(one_->connected());

    // What was written before is not sent again.
    WORKS(*two_, execute("UPDATE t SET n=n+1 WHERE id=1"));
    proxy_->cut(1, cut_proxy::before);
    // The first statement after the break has to fail, so that the caller learns of the lost
    // UPDATE. Reading works again after that, but writing waits for a rollback.
    QVERIFY(!two_->select("SELECT a FROM t"));
    QVERIFY(two_->select("SELECT a FROM t"));
    QVERIFY(!two_->execute("UPDATE t SET n=n+1 WHERE id=1"));
    WORKS(*one_, rollback());
}

// Once written work is lost, `transaction` refuses to write, to set a savepoint or to commit until
// someone rolls back. Otherwise the second half of the work could be stored without the first.
void test_transaction::lost_work_blocks_writing_until_rollback() {
    // The connection breaks, the server ends it, or the program does.
    enum { broken, ended, left };
    for (const int way : {broken, ended, left}) {
        // The number of the shared connection, by which `neighbour_` can end it.
        long id = 0;
        WORKS(*one_, select_into("SELECT CONNECTION_ID()", {}, id));
        WORKS(*two_, execute("UPDATE t SET a='lost' WHERE id=1"));
        if (way == broken)
            proxy_->cut(1, cut_proxy::before_unheard);
        if (way == ended)
            WORKS(neighbour_, execute("KILL " + QString::number(id)));
        if (way != left) {
            // The loss must also be noticed when the request is as large as five million
            // characters.
            QVERIFY(!one_->select("SELECT ?", {QString{"x"}.repeated(5000000)}));
            QVERIFY(!one_->connected());
        } else {
            // Disconnecting with work pending loses it too, and the new connection doesn't make it
            // forgotten.
            QVERIFY(one_->disconnect() && two_->disconnect());
            WORKS(*one_, connect());
            WORKS(*two_, connect());
        }
        QVERIFY(one_->select("SELECT 1"));
        QVERIFY(!one_->execute("UPDATE store2.t SET a='half' WHERE id=2"));
        QVERIFY(!two_->execute("UPDATE t SET a='half' WHERE id=2"));
        QVERIFY(!two_->savepoint());
        QVERIFY(!one_->commit());
        QVERIFY(!two_->commit());
        // One rollback frees both transactions.
        WORKS(*one_, rollback());
        // The rows that the lost connection had locked are free.
        WORKS(*two_, execute("UPDATE t SET a='again' WHERE id=1"));
        WORKS(*two_, commit());
        QCOMPARE(text_of("SELECT GROUP_CONCAT(a ORDER BY id) FROM store2.t"), "again,second");
    }
}

void test_transaction::deadlock_loses_the_whole_work() {
    // `one_` holds row 1 and `neighbour_` row 2. Each then asks for the row of the other, which
    // closes the circle.
    WORKS(*one_, execute("UPDATE store2.t SET a='sale' WHERE id=1"));
    WORKS(neighbour_, execute("UPDATE store2.t SET n=n+1 WHERE id=2"));
    // The server rolls back the transaction that has changed fewer rows: not the neighbour's.
    WORKS(neighbour_, execute("INSERT INTO store2.t(a) VALUES(1)" + QString{", (1)"}.repeated(99)));
    std::thread other{[&] { neighbour_.execute("UPDATE store2.t SET n=n+1 WHERE id=1"); }};
    // Gives the thread time to start waiting for row 1. Its request has to come first, so that the
    // next statement closes the circle and gets the error.
    QTest::qWait(300);
    QVERIFY(!one_->execute("UPDATE store2.t SET a='sale' WHERE id=2"));
    QCOMPARE(one_->sqldbcode(), 1213);
    // `neighbour_` may be used here again once the thread has finished with it.
    other.join();
    WORKS(neighbour_, rollback());
    // The server has undone the first UPDATE as well, so the work counts as lost, just as after a
    // broken connection.
    QVERIFY(!one_->execute("UPDATE store2.t SET a='half' WHERE id=2"));
    QVERIFY(!one_->commit());
    WORKS(*one_, rollback());
    QCOMPARE(text_of("SELECT GROUP_CONCAT(a ORDER BY id) FROM store2.t"), "first,second");
}

void test_transaction::finds_out_what_became_of_a_commit_data() {
    QTest::addColumn<bool>("inserts");
    QTest::addColumn<cut_proxy::moment>("moment");
    for (const bool inserts : {true, false}) {
        const char* work = inserts ? "a new row" : "a row that is held";
        QTest::addRow("never arrived: %s", work) << inserts << cut_proxy::before;
        QTest::addRow("never arrived, server waits: %s", work) << inserts << cut_proxy::before_unheard;
        QTest::addRow("done, not answered: %s", work) << inserts << cut_proxy::after;
    }
}

// When the answer to COMMIT is lost, `commit` connects again and looks for a row that proves the
// work: one it inserted, or one that was held and then changed. A new row that is there, or a held
// row that has changed, means stored.
void test_transaction::finds_out_what_became_of_a_commit() {
    QFETCH(bool, inserts);
    QFETCH(cut_proxy::moment, moment);
    const bool stored = moment == cut_proxy::after;
    const QString before = text_of("SELECT GROUP_CONCAT(a ORDER BY id) FROM store2.t");
    if (!inserts) {
        // The row is noted with its former contents, before the UPDATE below changes it.
        WORKS(*one_, hold("store2.t WHERE id = ? AND a = ?", {1, "first"}));
        QCOMPARE(one_->matched(), 1);
    }
    WORKS(*two_, execute("UPDATE t SET a='new' WHERE id=1"));
    // A row that was undone must not be looked for.
    WORKS(*two_, savepoint());
    // This row is gone whatever becomes of the commit. If it were looked for, stored work would be
    // reported as lost.
    WORKS(*two_, execute("INSERT INTO t(a) VALUES('undone')"));
    WORKS(*two_, rollback_to_savepoint());
    if (inserts)
        WORKS(*two_, execute("INSERT INTO t(a) VALUES('new')"));
    std::vector<bool> ends;
    two_->when_ended([&](bool committed) { ends.push_back(committed); });
    proxy_->cut_at("COMMIT", moment);
    QCOMPARE(one_->commit(), stored ? outcome::stored : outcome::lost);
    // The functions waiting for the end are told what was found out, not that the connection
    // broke.
    QCOMPARE(ends, std::vector{stored});
    QCOMPARE(text_of("SELECT GROUP_CONCAT(a ORDER BY id) FROM store2.t") != before, stored);
    // The connection is there again, for both and with nothing pending.
    QVERIFY(!one_->work_pending());
    WORKS(*two_, execute("UPDATE t SET a='next' WHERE id=2"));
    WORKS(*one_, commit());
}

// The outcome is unclear when no row can prove it, and unanswered while the server can't be asked.
// In the latter case a further call of `commit` asks again.
void test_transaction::reports_an_unclear_commit() {
    for (const auto moment : {cut_proxy::before, cut_proxy::after}) {
        // No row was inserted or held, or the held row wasn't changed.
        for (const bool holds : {false, true}) {
            if (holds)
                WORKS(*one_, hold("store2.t WHERE id = ?", {1}));
            // Row 2 isn't held, so its change proves nothing, and the held row 1 looks the same
            // either way.
            WORKS(*two_, execute("UPDATE t SET n=n+1 WHERE id=2"));
            proxy_->cut_at("COMMIT", moment);
            QCOMPARE(one_->commit(), outcome::unclear);
        }
        // Another till changes the row, or gets its key after a crash of the server.
        for (const bool holds : {false, true}) {
            if (holds)
                WORKS(*one_, hold("store2.t WHERE id = ?", {1}));
            WORKS(*two_, execute(holds ? "UPDATE t SET n=n+1 WHERE id=1" : "INSERT INTO t(a) VALUES('ours')"));
            proxy_->cut_at("COMMIT", moment, true);
            QCOMPARE(one_->commit(), outcome::unanswered);
            // The other till writes the very row that would be the proof. `n` depends on the
            // moment, so that the second round doesn't write the same row as the first.
            WORKS(neighbour_, execute("REPLACE INTO store2.t(id, a, n) VALUES(?, 'theirs', ?)",
                                      {holds ? 1 : two_->last_insert_id(), 70 + moment}));
            WORKS(neighbour_, commit());
            proxy_->set_reachable(true);
            QCOMPARE(one_->commit(), outcome::unclear);
        }
    }

    // When the SELECT for the row fails, the outcome stays open. In a cluster, the server is asked to wait for the work
    // first.
    WORKS(*two_, execute("INSERT INTO store2.t(a) VALUES('there')"));
    // The COMMIT was carried out. While the table has another name the SELECT for the proof fails,
    // which must not be taken for a missing row; with the name back, `commit` finds the work
    // stored.
    proxy_->cut(1, cut_proxy::after, true);
    QCOMPARE(one_->commit(), outcome::unanswered);
    WORKS(neighbour_, execute("RENAME TABLE store2.t TO store2.elsewhere"));
    proxy_->set_reachable(true);
    QCOMPARE(one_->commit(), outcome::unanswered);
    WORKS(neighbour_, execute("RENAME TABLE store2.elsewhere TO store2.t"));
    WORKS(*one_, commit());
    const auto asked = proxy_->requests();
    // Searches backwards for the last such request. `base()` of the reverse iterator points just
    // behind it, so the SELECT is looked for among the requests that followed.
    const auto waits = std::ranges::find(asked.rbegin(), asked.rend(), "SET wsrep_sync_wait=1").base();
    QVERIFY(std::any_of(waits, asked.end(), [](const auto& request) { return request.startsWith("SELECT * FROM"); }));

    // A temporary table vanishes with its connection, and this one has no key, so the row can't be
    // looked for afterwards.
    WORKS(*two_, execute("CREATE TEMPORARY TABLE without_key(a int)"));
    WORKS(*two_, execute("INSERT INTO without_key VALUES(1)"));
    proxy_->cut(1, cut_proxy::after);
    QCOMPARE(one_->commit(), outcome::unclear);
    QVERIFY(!one_->work_pending());
}

// Here the server answers but refuses the COMMIT or ROLLBACK. The work counts as lost or undone,
// and the transaction can be used again at once, without a further rollback.
void test_transaction::leaves_nothing_behind_that_the_server_refuses_to_end() {
    for (const bool commits : {true, false}) {
        WORKS(*two_, execute("INSERT INTO t(a) VALUES('refused')"));
        proxy_->cut(1, cut_proxy::refused);
        if (commits)
            QCOMPARE(one_->commit(), outcome::lost);
        else
            WORKS(*one_, rollback());
        QVERIFY(!one_->connection_lost());
        // If the refused work were still open, the commit that follows would store its row as
        // well.
        WORKS(*two_, execute("UPDATE t SET a='next' WHERE id=2"));
        WORKS(*one_, commit());
        QCOMPARE(text_of("SELECT GROUP_CONCAT(a ORDER BY id) FROM store2.t"), "first,next");
    }
}

// A connection that is silent but not closed gives no error by itself, so the time limits have to
// end the wait. This transaction isn't joined and gets limits of one second.
void test_transaction::waits_only_seconds_for_a_silent_connection() {
    transaction patient;
    describe(patient, "store2", proxy_->port());
    patient.dbparm.insert(patient.dbparm.indexOf("SERVER"), "CONN_TIMEOUT=1;READ_TIMEOUT=1;");
    QElapsedTimer waited;
    // `restart` returns the time since the last call and starts anew, so each use measures just
    // what lies between. Rounding takes up small delays.
    const auto seconds = [&] { return std::lround(static_cast<double>(waited.restart()) / 1000); };
    WORKS(patient, connect());
    WORKS(patient, execute("UPDATE t SET a='kept' WHERE id=1"));
    proxy_->cut(1, cut_proxy::silent, true);
    waited.start();
    QVERIFY(!patient.execute("UPDATE t SET a='lost' WHERE id=2"));
    QCOMPARE(seconds(), 1);
    // The old connection has been given up by now, so this second is spent on trying to make a new
    // one.
    QVERIFY(!patient.select("SELECT 1"));
    QCOMPARE(seconds(), 1);
    // Work is known to be lost, so the refusal comes without asking the server, and disconnecting
    // doesn't wait either.
    QVERIFY(!patient.commit());
    patient.disconnect();
    QCOMPARE(seconds(), 0);
    proxy_->set_reachable(true);
    WORKS(patient, connect());
    WORKS(patient, rollback());
    // The server has released the rows that the silent connection had locked.
    WORKS(patient, execute("UPDATE t SET a='again' WHERE id=1"));
    WORKS(patient, commit());
    QCOMPARE(seconds(), 0);
}

void test_transaction::takes_any_password() {
    const QString password = "a;b'c}d{e=f 中";
    WORKS(neighbour_, execute("DROP USER IF EXISTS odd"));
    // In double quotes, because the password contains a single one.
    WORKS(neighbour_, execute("CREATE USER odd IDENTIFIED BY \"" + password + "\""));
    transaction odd;
    // Inside braces the semicolon, the equals sign and the quote belong to the password; a closing
    // brace has to be doubled. The new user has no rights, but information_schema is open to any
    // account.
    odd.dbparm = QString{"ConnectString='SERVER=127.0.0.1;PORT=%1;DATABASE=information_schema;UID={odd};PWD={%2}'"}
                     .arg(server_port())
                     .arg(QString{password}.replace("}", "}}"));
    WORKS(odd, connect());
}

// The connect string names a data source, and the server, port and database come from its registry
// entry. Account and password are still given in the string.
void test_transaction::finds_its_data_source() {
    const QString key = "HKEY_CURRENT_USER\\software\\ODBC\\ODBC.INI\\store2";
    const host::settings& server = demonstration_shop();
    host::registry_set(key, "DATABASE", "store2");
    host::registry_set(key, "Driver", "MariaDB Unicode");
    host::registry_set(key, "OPTION", "4096");
    host::registry_set(key, "PORT", QString::number(server.port));
    host::registry_set(key, "SERVER", server.server);
    transaction described;
    described.dbparm = "ConnectString='DSN=store2;UID={" + server.account + "};PWD={" + server.password + "}'";
    WORKS(described, connect());
    WORKS(described, execute("UPDATE t SET a='first' WHERE id=1"));
    // The row already has this text, so it is matched without being changed. That it is found
    // shows that the database of the entry was used.
    QCOMPARE(described.matched(), 1);
    host::registry_delete(key, "");
    // Connecting reads the entry again. With the key gone it fails with a text, even though the
    // same object was connected before.
    QVERIFY(!described.connect());
    QVERIFY(described.sqlcode() < 0 && !described.sqlerrtext().isEmpty());
}

QTEST_GUILESS_MAIN(test_transaction)
#include "test_transaction.moc"
