/*
 * Checks rows without a window: a store made from a textual definition is asked for items, texts
 * and attributes, then sorted, filtered, moved, shared and emptied. Before each test both
 * definitions are registered, as the member list takes its drop-down from the other one, and a new
 * store loads three records with the ids 3, 1, 2. Focus handlers write their arguments into one
 * list, so that tests can compare the announced moves. Rows and columns count from 1, and row 0
 * means none.
 */
#include <QtTest>

#include "host/datawindow/data_store.h"
#include "host/object/script_error.h"

using host::data_store;
using host::value;

namespace {

// The values of data fill the five columns row by row: row 1 has id 3, row 2 has id 1 and no
// money, row 3 has id 2 and no sex. The expected orders below depend on these gaps.
const char* members = R"dw(release 7; datawindow(color=16777215) detail(height=80)
    table(column=(type=long name=id dbname="id" key=yes) column=(type=char(20) name=name dbname="username")
      column=(type=decimal(2) name=money dbname="stay_money") column=(type=long name=sex dbname="sex" values="男	1/女	2")
      column=(type=long name=level_id dbname="level_id"))
    data(3, "Wang", "12.5", 1, 7, 1, "李四", null, 2, 8, 2, "ab%", "0.75", null, 7)
    column(band=detail id=2 x=9 y=8 width=400 height=72 color="0	if(getrow()=currentrow(),255,rgb(0,1,0))")
    column(band=detail id=4 x=9 y=8 width=400 height=72)
    column(band=detail id=5 x=9 y=8 width=400 height=72 dddw.name="levels" dddw.displaycolumn="level" dddw.datacolumn="id")
    compute(band=summary name=total expression="sum( money for all )" format="#,##0.00")
    text(band=header name=name_t text="姓名"))dw";

const char* levels = R"(table(column=(type=long name=id) column=(type=char(20) name=level)))";

/// The items of a column in all rows shown.
QStringList column_of(const data_store& rows, const char* name) {
    QStringList result;
    for (long row = 1; row <= rows.row_count(); ++row) result += rows.item_text(row, QString{name});
    return result;
}

}  // namespace

class test_data_store : public QObject {
    Q_OBJECT

private slots:
    // The definitions come first because set_dataobject looks them up by name, here in another
    // case. The handlers are attached after loading, so nothing that loading raises gets into
    // events_.
    void init() {
        host::definition::provide("levels", levels);
        host::definition::provide("members", members);
        rows_.emplace();
        rows_->set_dataobject("Members");
        events_.clear();
        rows_->rowfocuschanging.extend([this](long from, long to) { events_ += QString{"%1>%2"}.arg(from).arg(to); });
        rows_->rowfocuschanged.extend([this](long row) { events_ += QString::number(row); });
    }
    void shows_what_the_definition_says();
    void keeps_the_current_record();
    void filters_literally();
    void sorts_stably_with_null_first();
    void moves_copies_and_shares_rows();
    void looks_up_in_drop_downs_at_once();
    void counts_states();

private:
    std::optional<data_store> rows_;
    QStringList events_;
};

// The total leaves out the missing money of row 2: 12.5 + 0.75 = 13.25. With 1000 set there it is
// 1013.25, and item_number gives it without the separator of the format.
void test_data_store::shows_what_the_definition_says() {
    const auto& layout = rows_->layout();
    QCOMPARE(rows_->display_text(*layout.object(u"NAME"), 2), "李四");
    QCOMPARE(rows_->display_text(*layout.object(u"sex"), 1), "男");
    QCOMPARE(rows_->display_text(*layout.object(u"sex"), 3), "");
    QCOMPARE(rows_->display_text(*layout.object(u"total"), 1), "13.25");
    QCOMPARE(rows_->display_text(*layout.object(u"name_t"), 0), "姓名");
    rows_->set_item(2, u"money", host::decimal{1000});
    QCOMPARE(rows_->display_text(*layout.object(u"total"), 3), "1,013.25");
    QCOMPARE(rows_->item_number(1, u"total"), *host::decimal::parse(u"1013.25"));

    // The expression compares the row asked for with the current one: 255 if they are the same,
    // otherwise rgb(0,1,0), which is 1 * 256. Moving to row 2 therefore changes row 1 too.
    const auto colour = [&](long row) { return rows_->attribute(*layout.object(u"name"), u"Color", row).to_integer(); };
    QCOMPARE(colour(1), 255);
    QCOMPARE(colour(2), 256);
    rows_->set_row(2);
    QCOMPARE(colour(1), 256);
    QCOMPARE(rows_->modify("name.color=7"), "");
    QCOMPARE(colour(2), 7);
    rows_->modify("name.color='8~tnobody + 1'");
    QCOMPARE(colour(2), 8);
    // An expression may stand alone or after a constant, divided by a space or a tab. Row 2 has id
    // 1, so the result there is 0.
    for (const char* written : {"if(id > 1, 1, 0)", "1 if(id > 1, 1, 0)", "1\tif(id > 1, 1, 0)"}) {
        rows_->set_property("name.visible", written);
        for (long row = 1; row <= 3; ++row)
            QCOMPARE(rows_->attribute(*layout.object(u"name"), u"visible", row).to_integer(), row == 2 ? 0 : 1);
    }
    QVERIFY_EXCEPTION_THROWN(rows_->item(4, u"name"), host::script_error);
    QVERIFY_EXCEPTION_THROWN(rows_->set_item(1, u"nmae", 1), host::script_error);
}

void test_data_store::keeps_the_current_record() {
    const auto current = [&] { return rows_->row() > 0 ? rows_->item_text(rows_->row(), u"id") : "none"; };
    const auto filter = [&](const char* expression) {
        rows_->set_filter(expression);
        rows_->filter();
        return current();
    };
    // As long as no row is chosen, the first one is current.
    QCOMPARE(current(), "3");
    // With no row chosen, the first place stays current, not the record: id 1 after the sort, 2
    // while the filter hides 1, then 1 again. These three calls announce a move from 0 to 1 each.
    rows_->set_sort("id A");
    rows_->sort();
    QCOMPARE(current(), "1");
    QCOMPARE(filter("id > 1"), "2");
    QCOMPARE(filter(""), "1");
    QCOMPARE(events_, (QStringList{"0>1", "1", "0>1", "1", "0>1", "1"}));
    events_.clear();

    // From here a record is chosen and row() follows it: id 3 goes to row 1 by the sort and to row
    // 2 by the insertion, without events. Hiding it leaves no current row, announced by a single
    // 0, and showing it again doesn't choose it.
    rows_->set_row(3);
    rows_->set_sort("id D");
    rows_->sort();
    rows_->insert_row(1);
    QCOMPARE(rows_->row(), 2);
    QCOMPARE(current(), "3");
    QCOMPARE(events_, (QStringList{"1>3", "3"}));
    events_.clear();
    QCOMPARE(filter("id < 3"), "none");
    QCOMPARE(events_, QStringList{"0"});
    rows_->sort();
    QCOMPARE(filter(""), "none");

    // A row that a script does something with is chosen too.
    rows_->forget_row();
    QCOMPARE(current(), "none");
    rows_->set_sort("id A");
    rows_->sort();
    rows_->delete_row(1);  // the new one
    QCOMPARE(current(), "1");
    rows_->delete_row(rows_->choose_row());
    QCOMPARE(current(), "none");
    QCOMPARE(rows_->set_row(0), -1);

    rows_->set_row(1);
    rows_->set_column(2);
    rows_->reset();
    QCOMPARE(std::pair(rows_->row(), rows_->column()), std::pair(0L, 0));
    events_.clear();
    rows_->insert_row();
    rows_->insert_row();
    QCOMPARE(rows_->row(), 1);
    QCOMPARE(events_, (QStringList{"0>1", "1"}));

    // The row to which the focus goes is the same one, although the script deletes the row that it leaves.
    rows_->set_dataobject("members");
    // Row 1 is deleted while the focus is on its way to row 2, so the target, id 1, has to be
    // found again as row 1.
    rows_->rowfocuschanging.replace([this](long from, long) { rows_->delete_row(from); });
    rows_->set_row(2);
    QCOMPARE(current(), "1");
    QCOMPARE(rows_->row(), 1);

    rows_->rowfocuschanging.replace([] { return 1; });
    QCOMPARE(rows_->scroll_to_row(9), -1);
    QCOMPARE(rows_->row(), 1);
}

void test_data_store::filters_literally() {
    rows_->set_item(3, u"name", "a'b%");
    // Quote, percent, underscore and tilde must be searched as plain characters. An accepted
    // filter that matches nothing gives an empty text, which differs from refused.
    const auto found = [&](const char* text) {
        const auto accepted = rows_->set_filter(host::contains_filter({"name", "money"}, QString{text}));
        rows_->filter();
        return accepted == 1 ? column_of(*rows_, "id").join(' ') : "refused";
    };
    QCOMPARE(found("wANG"), "3");
    QCOMPARE(found("'"), "2");
    QCOMPARE(found("%"), "2");
    QCOMPARE(found("_"), "");
    QCOMPARE(rows_->filtered_count(), 3);
    QCOMPARE(rows_->row(), 0);
    QCOMPARE(found("四"), "1");
    QCOMPARE(found("\"~"), "");
    QCOMPARE(found(".5"), "3");
    QCOMPARE(found(""), "3 1 2");
    QCOMPARE(rows_->set_filter("nobody = 1"), -1);
    rows_->set_filter("2 * money > sum(money for all)");
    rows_->filter();
    QCOMPARE(column_of(*rows_, "id"), QStringList{"3"});
}

void test_data_store::moves_copies_and_shares_rows() {
    const auto ids = [](const data_store& rows) { return column_of(rows, "id").join(' '); };
    rows_->child(u"level_id")->insert_row();
    rows_->child(u"level_id")->set_items(1, {{u"id", 7}, {u"level", "金卡"}});
    rows_->set_filter("id <> 9");
    rows_->set_row(3);
    // The row goes before the given one, 0 meaning the end: 3 1 2 becomes 2 3 1 and then 3 1 2
    // again. The chosen record stays current at its new place.
    QCOMPARE(rows_->move_row(3, 1), 1);
    QCOMPARE(ids(*rows_), "2 3 1");
    QCOMPARE(rows_->row(), 1);
    rows_->move_row(1, 0);
    QCOMPARE(ids(*rows_), "3 1 2");

    data_store copy;
    copy.copy_from(*rows_);
    QCOMPARE(copy.display_text(*copy.layout().object(u"level_id"), 1), "金卡");
    copy.set_item(1, u"id", 9);
    copy.filter();
    QCOMPARE(ids(copy), "1 2");
    QCOMPARE(ids(*rows_), "3 1 2");

    data_store shared, other;
    other.create("table(column=(type=long name=id))");
    QCOMPARE(other.share_rows(*rows_), -1);
    {
        // third goes away before the others are used again, and the shared rows must not end with
        // it. Its own drop-down was never filled, yet it shows the entry of rows_.
        data_store third;
        for (auto* one : {&shared, &third}) {
            one->set_dataobject("members");
            QCOMPARE(one->share_rows(*rows_), 1);
        }
        QCOMPARE(third.display_text(*third.layout().object(u"level_id"), 1), "金卡");
        third.set_item(1, u"id", 4);
        QCOMPARE(ids(shared), "4 1 2");
    }
    shared.delete_row(1);
    QCOMPARE(ids(*rows_), "1 2");
    rows_->reset();
    QCOMPARE(shared.row_count(), 0);
    rows_->set_dataobject("members");
    QCOMPARE(shared.row_count(), 0);
}

// Each order starts from the one before, and equal keys keep their places: after 3 2 1, the level
// 7 of both 3 and 2 leaves them so. Moving a check can therefore change what the next one expects.
void test_data_store::sorts_stably_with_null_first() {
    const auto sorted = [&](const char* order) {
        return rows_->set_sort(order) == 1 && rows_->sort() == 1 ? column_of(*rows_, "id").join(' ') : "refused";
    };
    QCOMPARE(sorted("money A"), "1 2 3");
    QCOMPARE(sorted("MONEY D"), "3 2 1");
    QCOMPARE(sorted("level_id A"), "3 2 1");
    QCOMPARE(sorted("level_id D, id A"), "1 2 3");
    QCOMPARE(sorted("name"), "2 3 1");
    QCOMPARE(sorted("LookUpDisplay(sex)  A"), "2 3 1");
    QCOMPARE(sorted("if(id=1,9,id) D"), "1 3 2");
    QCOMPARE(sorted("if(id=1,-0.5,if(id=2,-10,-9)) A"), "2 3 1");
    QCOMPARE(sorted("if(id=1,10,if(id=2,9.5,9.50)) A, id D"), "3 2 1");
    QCOMPARE(sorted("if(id=3,'ab','a') A, id D"), "2 1 3");
    QCOMPARE(sorted("if(id=3,'ab','a') D, id D"), "3 2 1");
    QCOMPARE(sorted("name_t A"), "refused");
    QCOMPARE(sorted("upper(name) D"), "1 3 2");
}

void test_data_store::looks_up_in_drop_downs_at_once() {
    const auto shown = [&](long row) { return rows_->display_text(*rows_->layout().object(u"level_id"), row); };
    QCOMPARE(shown(1), "7");
    auto* child = rows_->child(u"LEVEL_ID");
    QVERIFY(child);
    const auto before = rows_->revision();
    child->insert_row();
    child->set_item(1, u"id", 7);
    child->set_item(1, u"level", "金卡");
    QVERIFY(rows_->revision() > before);
    QCOMPARE(shown(1), "金卡");
    QCOMPARE(shown(2), "8");
    // The first argument is the column: 5 is level_id, whose displayed text is turned back into
    // its value. An empty text gives a null value, an unfit one no value at all.
    QCOMPARE(rows_->typed_value(5, "金卡")->to_integer(), 7);
    QCOMPARE(rows_->typed_value(3, "9.")->to_integer(), 9);
    QVERIFY(rows_->typed_value(3, "")->is_null());
    QVERIFY(!rows_->typed_value(3, "x"));
    host::data_store times;
    QCOMPARE(times.create("datawindow() table(column=(type=time name=at) column=(type=datetime name=made))"), 1);
    // Digits without colons are read in pairs, missing parts become zeros, and an impossible time
    // gives no value, also when a good date precedes it.
    for (const auto& [typed, meant] : {std::pair{"174530", "17:45:30"}, {"8:5", "08:05:00"}, {"25:99:99", ""}}) {
        QCOMPARE(times.typed_value(1, typed).value_or("").to_text(), meant);
        const auto moment = times.typed_value(2, QString{"2024/1/5 "} + typed);
        QCOMPARE(moment.value_or("").to_text(), *meant ? QString{"2024-01-05 "} + meant : "");
    }

    // edit.autoselect leaves a column its drop-down; other attributes of an edit style change the style.
    rows_->modify("level_id.edit.AutoSelect='Yes'");
    QCOMPARE(shown(1), "金卡");
    QCOMPARE(rows_->child(u"level_id"), child);
    long reported = 0;
    rows_->dberror.extend([&](long code, QString, QString, int, long) {
        reported = code;
        return 1;
    });
    QCOMPARE(child->retrieve(), -1);
    QCOMPARE(reported, -1);
    rows_->modify("level_id.edit.limit=3");
    QCOMPARE(rows_->describe("level_id.edit.style"), "edit");
    QCOMPARE(shown(1), "7");
    QVERIFY(!rows_->child(u"name"));
}

// A new row counts as modified once a value is set in it, and deleting it leaves no trace.
// Deleting the loaded row 2 adds to deleted_count, while row 1, set to null, stays modified.
void test_data_store::counts_states() {
    QCOMPARE(rows_->modified_count(), 0);
    const auto row = rows_->insert_row();
    QCOMPARE(rows_->modified_count(), 0);
    rows_->set_item(row, u"name", "x");
    rows_->set_item(1, u"name", value{});
    QCOMPARE(rows_->modified_count(), 2);
    rows_->delete_row(row);
    rows_->delete_row(2);
    QCOMPARE(rows_->modified_count(), 1);
    QCOMPARE(rows_->deleted_count(), 1);
    rows_->reset();
    QCOMPARE(rows_->modified_count() + rows_->deleted_count() + rows_->filtered_count(), 0);
}

QTEST_GUILESS_MAIN(test_data_store)
#include "test_data_store.moc"
