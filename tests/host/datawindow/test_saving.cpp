/*
 * Runs a data_store against a real database and checks what its saves and reads leave there.
 * database_ does the work, and other_ reads through a second connection, so a comparison with
 * stored() sees what was committed. The table is created once and stays; each function gets a new
 * bill number and a new store from init, which keeps earlier rows out of its results. Much of it
 * concerns the changes that a store has to remember until a commit, because a rollback makes them
 * pending again.
 */
#include <QtTest>

#include "host/datawindow/data_store.h"
#include "tests/host/database/server.h"

using host::data_store;
using host::decimal;
using host::transaction;
using host::value;

namespace {

// Arguments are given by position, bill first, and found by name whatever the case, so :Bill and
// :bill are the same. The ':bill' in quotes is text and must stay untouched; the column twice
// shows this, with "d:bill" for the name d. It is computed by the server and marked update=no.
const char* lines = R"dw(table(column=(type=long name=id key=true) column=(type=long name=bill)
    column=(type=char(5) name=name) column=(type=decimal(2) name=money) column=(type=real name=rate)
    column=(type=datetime name=made) column=(type=char(300) name=note) column=(type=char(9) name=twice update=no)
    select="SELECT id,bill,name,money,rate,made,note,CONCAT(name,':bill') FROM line
            WHERE bill=:Bill AND (note<>':bill' OR bill=:bill) AND name<>:other ORDER BY id"
    arguments="bill:number,other:string" update="line"))dw";

// Columns are joined by bars and rows by spaces. The id is left out, because the server usually
// assigns it and its value can't be foreseen.
QString items(const data_store& rows) {
    QStringList result;
    for (long row = 1; row <= rows.row_count(); ++row) {
        QStringList texts;
        for (const auto* column : {"name", "money", "rate", "made", "note"})
            texts += rows.item_text(row, QString{column});
        result += texts.join('|');
    }
    return result.join(' ');
}

}  // namespace

class test_saving : public QObject {
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void writes_as_few_statements_as_it_can();
    void saves_rows_whose_keys_have_changed();
    void a_save_that_was_undone_can_be_repeated();
    void keeps_what_was_written_after_a_save();
    void dberror_may_connect_again();
    void reads_with_filter_and_order();

private:
    /// A row for the bill, given as name and money.
    void add(const char* name, const value& money) {
        // The id is not set here, which leaves it to AUTO_INCREMENT.
        const auto row = rows_->insert_row();
        rows_->set_item(row, u"bill", bill_);
        rows_->set_item(row, u"name", name);
        rows_->set_item(row, u"money", money);
    }
    QString stored() {
        data_store rows;
        rows.create(lines);
        rows.set_transaction(other_);
        // The second argument excludes one name; "nobody" is not used by any row, so the whole
        // bill is read.
        rows.retrieve(bill_, "nobody");
        return items(rows);
    }

    transaction database_, other_;
    // Optional so that init can replace it with a new store, without rows or handlers from the
    // function before.
    std::optional<data_store> rows_;
    QList<long> errors_;
    int bill_ = 0;
};

void test_saving::initTestCase() {
    for (auto* one : {&database_, &other_}) {
        describe(*one, "store");
        WORKS(*one, connect());
    }
    // The limit of five characters, NOT NULL and the default of 7 are all relied upon by the tests
    // below.
    WORKS(database_, execute("CREATE TABLE line (id int AUTO_INCREMENT PRIMARY KEY, bill int, name varchar(5) NOT NULL,"
                             "money decimal(12,2) DEFAULT 7, rate float, made datetime, note varchar(300))"));
}

void test_saving::init() {
    // Rows of earlier functions remain in the table under their own bill and are not selected any
    // more.
    ++bill_;
    errors_.clear();
    rows_.emplace();
    rows_->create(lines);
    rows_->set_transaction(database_);
    rows_->dberror.extend([this](long code, QString, QString, int, long) {
        errors_ += code;
        return 1;
    });
}

void test_saving::writes_as_few_statements_as_it_can() {
    // Six characters for a column of five: the last one is cut off, and the save goes through.
    add("一二三四五六", decimal{1});
    // A null in a new row is left to the database, which puts in its default, so 7.00 is stored.
    add("b", value{});
    add("c", decimal{3});
    rows_->set_item(1, u"note", "'\\\"?");
    // A row in which nothing was entered isn't saved: three rows arrive in the table.
    rows_->insert_row();
    auto counted = transaction::round_trips();
    // Gives the round trips since the previous call and starts counting anew, so a call whose
    // result is ignored just resets the count.
    const auto spent = [&] { return transaction::round_trips() - std::exchange(counted, transaction::round_trips()); };
    QCOMPARE(rows_->update(), 1);
    // Three new rows travel in one round trip.
    QCOMPARE(spent(), 1);
    // The keys the server assigned are not brought back by update(). The rows have to be retrieved
    // before they can be changed, as happens below.
    QVERIFY(rows_->item(1, u"id").is_null());
    QCOMPARE(rows_->update(), 1);
    QCOMPARE(spent(), 0);
    WORKS(database_, commit());
    QCOMPARE(stored(), "一二三四五|1.00|||'\\\"? b|7.00||| c|3.00|||");

    QCOMPARE(rows_->retrieve(bill_, "nobody"), 3);
    spent();
    const QString note(300, u'长');
    for (const auto& [row, made, text, rate] : {std::tuple{1L, value{}, value{"kurz"}, value{}},
                                                std::tuple{2L, value{"2024-02-29 10:11:12"}, value{note}, value{0.1}},
                                                std::tuple{3L, value{"2024-03-01"}, value{}, value{333333}}}) {
        rows_->set_item(row, u"made", made);
        rows_->set_item(row, u"note", text);
        rows_->set_item(row, u"rate", rate);
        // The number is given without its point: for row 1 it is 15 with one decimal, 1.5, stored
        // as 1.50.
        rows_->set_item(row, u"money", decimal::scaled(row * 10 + 5, 1));
    }
    QCOMPARE(rows_->update(), 1);
    // Three changed rows with different values still take one round trip. The note of 300
    // characters fills its column completely.
    QCOMPARE(spent(), 1);
    WORKS(database_, commit());
    QCOMPARE(stored(),
             "一二三四五|1.50|||kurz b|2.50|0.1|2024-02-29 10:11:12|" + note + " c|3.50|333333|2024-03-01 00:00:00|");

    rows_->delete_row(1);
    // The rows move up after the first deletion, so this removes the former second row and leaves
    // c.
    rows_->delete_row(1);
    add("d", decimal{4});
    spent();
    QCOMPARE(rows_->update(), 1);
    // One round trip for the two deletions and one for the new row.
    QCOMPARE(spent(), 2);
    WORKS(database_, commit());
    QCOMPARE(stored(), "c|3.50|333333|2024-03-01 00:00:00| d|4.00|||");
}

void test_saving::saves_rows_whose_keys_have_changed() {
    add("a", decimal{1});
    add("b", decimal{2});
    QCOMPARE(rows_->update(), 1);
    rows_->retrieve(bill_, "nobody");
    for (const long row : {1, 2}) {
        // The update has to look for the row under the key it was read with, and write the new
        // one.
        rows_->set_item(row, u"id", 1'000 + row);
        rows_->set_item(row, u"money", 10 * row);
    }
    QCOMPARE(rows_->update(), 1);
    WORKS(database_, commit());
    QCOMPARE(stored(), "a|10.00||| b|20.00|||");

    // Saved under two keys and rolled back, the row still has its first one in the database.
    for (const int id : {2'001, 3'001}) {
        rows_->set_item(1, u"id", id);
        QCOMPARE(rows_->update(), 1);
    }
    WORKS(database_, rollback());
    // The row is 3001 in the store but 1001 in the database again, so the statement must look for
    // 1001. It then gets 3001, which is why it comes after b, with 1002, in the order by id.
    rows_->set_item(1, u"money", 30);
    QCOMPARE(rows_->update(), 1);
    WORKS(database_, commit());
    QCOMPARE(stored(), "b|20.00||| a|30.00|||");
}

void test_saving::a_save_that_was_undone_can_be_repeated() {
    add("old", decimal{1});
    add("gone", decimal{2});
    QCOMPARE(rows_->update(), 1);
    WORKS(database_, commit());
    rows_->retrieve(bill_, "nobody");
    rows_->set_item(1, u"money", 1);  // the value that it has
    QCOMPARE(rows_->modified_count(), 0);
    rows_->set_item(1, u"money", decimal{5});
    rows_->delete_row(2);
    add("new", decimal{3});
    // The same changes are saved again and again: the first time they are rolled back, the second
    // time rolled back both completely and to a savepoint, the third time committed. Two rows
    // count as modified, the changed one and the new one, and one as deleted. update() brings the
    // counts to zero, and every rollback has to restore them.
    for (int attempt = 0; attempt < 3; ++attempt) {
        QCOMPARE(rows_->modified_count(), 2);
        QCOMPARE(rows_->deleted_count(), 1);
        QCOMPARE(rows_->update(), 1);
        QCOMPARE(rows_->modified_count() + rows_->deleted_count(), 0);
        if (attempt == 0)
            WORKS(database_, rollback());
        if (attempt == 1) {
            // Only what followed the savepoint is lost.
            WORKS(database_, rollback());
            // The savepoint is set before the save, so returning to it undoes that save and the
            // changes are pending for the last attempt.
            WORKS(database_, savepoint());
            QCOMPARE(rows_->update(), 1);
            WORKS(database_, rollback_to_savepoint());
        }
    }
    WORKS(database_, commit());
    QCOMPARE(rows_->modified_count(), 0);
    QCOMPARE(stored(), "old|5.00||| new|3.00|||");
    // After the commit there is nothing to undo, so this rollback must not bring the changes back.
    WORKS(database_, rollback());
    QCOMPARE(rows_->modified_count(), 0);
}

void test_saving::keeps_what_was_written_after_a_save() {
    add("a", decimal{1});
    add("b", decimal{2});
    QCOMPARE(rows_->update(), 1);
    // Changed after the save but before the rollback, so the store must combine both: what the
    // rollback undoes and what was entered since.
    rows_->set_item(1, u"money", decimal{9});
    rows_->delete_row(2);
    WORKS(database_, rollback());
    // The first is new again, with its later amount; the second never came to the database.
    QCOMPARE(rows_->modified_count(), 1);
    QCOMPARE(rows_->deleted_count(), 0);
    QCOMPARE(rows_->update(), 1);
    WORKS(database_, commit());
    QCOMPARE(stored(), "a|9.00|||");

    add("c", decimal{3});
    QCOMPARE(rows_->update(), 1);
    // The store was emptied in the meantime, so the rollback must not make the dropped row count
    // as modified.
    rows_->reset();
    WORKS(database_, rollback());
    QCOMPARE(rows_->modified_count(), 0);
}

void test_saving::dberror_may_connect_again() {
    add("a", decimal{1});
    rows_->set_item(1, u"id", 900 + bill_);
    QCOMPARE(rows_->update(), 1);
    WORKS(database_, commit());
    add("b", decimal{2});
    // The same key as the row already stored, which the server refuses as a duplicate.
    rows_->set_item(2, u"id", 900 + bill_);
    // The program does the same after a lost connection.
    rows_->dberror.extend([this] {
        // The connection is closed and opened again while update() is still handling its error.
        // The update must end with -1 and keep the row as modified. The handler from init runs too
        // and notes the code once.
        database_.disconnect();
        database_.connect();
        return 1;
    });
    QCOMPARE(rows_->update(), -1);
    QCOMPARE(errors_, (QList<long>{1062}));
    QCOMPARE(rows_->modified_count(), 1);
    rows_->modify("datawindow.table.select=\"SELECT nothing FROM line\"");
    QCOMPARE(rows_->retrieve(bill_, "nobody"), -1);
    QCOMPARE(errors_, (QList<long>{1062, 1054}));
    // A failed retrieve leaves no rows and no current row.
    QCOMPARE(rows_->row_count(), 0);
    QCOMPARE(rows_->row(), 0);
    database_.rollback();

    data_store unbound;
    unbound.create(lines);
    // Without a transaction there is nothing to read from, and the call fails.
    QCOMPARE(unbound.retrieve(bill_, "nobody"), -1);
}

void test_saving::reads_with_filter_and_order() {
    for (const auto* name : {"a", "b", "c", "d"}) add(name, decimal{1});
    QCOMPARE(rows_->update(), 1);
    WORKS(database_, commit());
    rows_->set_filter("name <> 'b'");
    rows_->set_sort("name D");
    QStringList events;
    rows_->rowfocuschanged.extend([&](long row) { events += QString::number(row); });
    rows_->retrieveend.extend([&](long count) { events += "end " + QString::number(count); });
    // The select leaves out a and the filter b; the other two come in descending order, d before
    // c. The focus moves to the first row before retrieveend is raised.
    QCOMPARE(rows_->retrieve(bill_, "a"), 2);
    QCOMPARE(rows_->item_text(1, u"name") + rows_->item_text(2, u"name"), "dc");
    QCOMPARE(rows_->item_text(1, u"twice"), "d:bill");
    QCOMPARE(events, (QStringList{"1", "end 2"}));

    // Read again, the current row is the same record; when that is gone, no other one takes its place.
    for (const char* chosen : {"c", "d"}) {
        // d is in row 1 and c in row 2. Once d is deleted, c moves to row 1 and stays current, but
        // if d was chosen the current row becomes 0. The deletion is rolled back, so the second
        // pass starts with both rows again.
        rows_->set_row(rows_->find(QString{"name = '%1'"}.arg(chosen), 1, 2));
        WORKS(database_, execute("DELETE FROM line WHERE name = 'd'"));
        QCOMPARE(rows_->retrieve(bill_, "a"), 1);
        QCOMPARE(rows_->row(), *chosen == 'c' ? 1 : 0);
        database_.rollback();
        QCOMPARE(rows_->retrieve(bill_, "a"), 2);
    }
    // Also when the rows couldn't be read in between.
    rows_->set_row(1);
    // Row 1 is d. The failed read empties the store, but the record that was current must still be
    // remembered, so that the next read finds it gone and reports row 0.
    database_.disconnect();
    QCOMPARE(rows_->retrieve_again(), -1);
    WORKS(database_, connect());
    WORKS(database_, execute("DELETE FROM line WHERE name = 'd'"));
    events.clear();
    QCOMPARE(rows_->retrieve_again(), 1);
    QCOMPARE(events, (QStringList{"0", "end 1"}));
    database_.rollback();
    QCOMPARE(rows_->retrieve_again(), 2);

    // With 2 as the answer the rows already there are kept. d and c are joined by a and d from the
    // new read, b being filtered out, which makes four.
    rows_->retrievestart.extend([] { return 2; });
    rows_->set_row(2);
    QCOMPARE(rows_->retrieve(bill_, "c"), 4);
    // The new rows are sorted in among the old ones and shift c from row 2 to row 3; the current
    // row goes with it.
    QCOMPARE(rows_->item_text(rows_->row(), u"name"), "c");
}

QTEST_GUILESS_MAIN(test_saving)
#include "test_saving.moc"
