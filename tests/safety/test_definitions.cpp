/*
 * Loads each definition in the resources, and the reminder tiles, and holds it against the real
 * database and the host's own expression parser. One data row is one definition: its SELECT is run
 * for its column names, its keys and its searchable columns, then the table it updates is
 * compared, and last its objects are checked clause by clause. The only tables created are
 * temporary ones. A failed check ends its data row, so later checks may rely on the earlier ones.
 */
#include <QDir>
#include <QtTest>

#include "host/database/transaction.h"
#include "host/datawindow/data_store.h"
#include "host/datawindow/property_tree.h"
#include "host/datawindow/statements.h"
#include "host/system/pictures.h"
#include "kerv_4/reminders/reminder.h"
#include "tests/support/demonstration_shop.h"
#include "zu_base/seek_query/select_text.h"

using host::definition;

namespace {

// A missing attribute and an empty one both give an empty text; where the difference counts,
// find() is asked directly.
QString attribute(const definition::clause& clause, QStringView name) {
    const auto* given = clause.find(name);
    return given ? *given : QString{};
}

/// The column names of the SELECT, in its order.
QStringList selected(host::transaction& database, const definition& layout) {
    const auto named = attribute(layout.table, u"arguments").split(',', Qt::SkipEmptyParts).size();
    // One default value for each named argument is enough, because no row is wanted, only the
    // names.
    const auto select = host::reading(layout, std::vector<host::value>(named));
    QStringList names;
    // LIMIT 0 copies the columns without any row. The server refuses a derived table with two
    // columns of one name, so a SELECT with doubled names fails here as well. A failure gives an
    // empty list, which the callers take as an error.
    if (database.execute("CREATE TEMPORARY TABLE store.selected SELECT * FROM (" + select.sql + ") rows_ LIMIT 0",
                         select.arguments)) {
        const auto columns = database.select("SHOW COLUMNS FROM store.selected");
        for (const auto& column : *columns) names += column[0].to_text().toLower();
        // The name is the same at each call, so the next CREATE would fail if the table stayed.
        database.execute("DROP TEMPORARY TABLE store.selected");
    }
    return names;
}

/// Arguments that find something: the number 1 of everything, at any time.
std::vector<host::value> arguments(const definition& layout) {
    std::vector<host::value> values;
    // Checked in this order: shop:number,since:date,until:date gives 1, 0 and 9. The values are
    // handed over by position, so they must keep the order of the declaration.
    for (const auto& argument : attribute(layout.table, u"arguments").split(',', Qt::SkipEmptyParts))
        values.emplace_back(argument.endsWith(":number") ? "1" : argument.startsWith("since") ? "0" : "9");
    return values;
}

}  // namespace

/// Every list, form and receipt of the program: all that it reads, writes and refers to exists.
class test_definitions : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        describe(server_, "");  // each table says in which database it is
        QVERIFY(server_.connect());
    }

    void fits_the_schema_data() {
        QTest::addColumn<QString>("name");
        for (const auto& file : QDir{":/dataobjects"}.entryList()) QTest::newRow(qPrintable(file)) << file.chopped(3);
        QTest::newRow("tiles") << reminder_tiles();
    }

    void fits_the_schema() {
        QFETCH(QString, name);
        const auto layout = definition::load(name);
        QVERIFY(layout);

        QStringList names, written, keys;
        for (const auto& column : layout->columns) {
            names += column.field().toLower();
            if (column.is_saved())
                written += '`' + names.last() + '`';
            if (column.is_key())
                keys += '`' + names.last() + '`';
        }
        if (layout->table.find(u"select")) {
            auto found = selected(server_, *layout);
            QVERIFY2(!found.isEmpty(), qPrintable(server_.sqlerrtext()));
            // An expression in the SELECT has no name that could be compared.
            for (qsizetype i = 0; i < std::min(found.size(), names.size()); ++i)
                if (found[i].contains(QRegularExpression{"\\W"}))
                    found[i] = names[i];
            QCOMPARE(found, names);
            // Keys must be unique: a list that is read again finds its current row by them.
            if (!keys.isEmpty()) {
                // This time the arguments should find rows, since duplicates can't show in an
                // empty result. One key that occurs twice makes one row, and matched() is no
                // longer 0.
                const auto select = host::reading(*layout, arguments(*layout));
                QVERIFY2(server_.execute("SELECT 1 FROM (" + select.sql + ") rows_ GROUP BY " + keys.join(',') +
                                             " HAVING COUNT(*) > 1",
                                         select.arguments),
                         qPrintable(server_.sqlerrtext()));
                QCOMPARE(server_.matched(), 0);
            }
            // A user can search by every column except sums, which are not possible in WHERE.
            static const QRegularExpression sum{"\\b(sum|count|avg|min|max|group_concat)\\s*\\(",
                                                QRegularExpression::CaseInsensitiveOption};
            QStringList conditions{"1 = 1"};
            for (const auto& column : layout->columns)
                if (const auto source = source_of(*layout, column.name); !source.contains(sum))
                    conditions += source + " IS NULL";
            // Works on a copy, as the checks below need the definition as it was loaded. Only
            // whether the server accepts the conditions counts, not what they find.
            auto asked = *layout;
            asked.table.set(u"select", with_condition(*layout->table.find(u"select"), conditions.join(" AND ")));
            QVERIFY2(attribute(asked.table, u"select").isEmpty() || !selected(server_, asked).isEmpty(),
                     qPrintable(server_.sqlerrtext()));
        }
        if (const auto table = attribute(layout->table, u"update"); !table.isEmpty()) {
            // Without a saved column this would be a SELECT of nothing and fail, so a definition
            // with an update table must save something.
            QVERIFY2(server_.select("SELECT " + written.join(',') + " FROM " + table + " LIMIT 0"),
                     qPrintable(server_.sqlerrtext()));
            // An entry takes as much text as the type of its column says: no more than the database can store.
            for (const auto& column : layout->columns) {
                long long room = 0;
                if (!column.is_saved() || column.kind() != host::column_kind::text)
                    continue;
                QVERIFY(
                    server_.select_into("SELECT character_maximum_length FROM information_schema.columns "
                                        "WHERE CONCAT(table_schema, '.', table_name) = ? AND column_name = ?",
                                        {table, column.field()}, room));
                // Equal, not merely smaller: a varchar(50) needs an entry of 50, and 40 fails too.
                // The table must be given with its database, or the lookup above can't match it.
                QVERIFY2(column.size() == room, qPrintable(column.name));
            }
        }

        host::data_store list;
        list.set_dataobject(name);
        // The list has no rows and the range 1 to 0 is empty, so 0 means that the expression was
        // understood and matched nothing; any other result counts as a failure.
        const auto computes = [&list](const QString& expression) { return list.find(expression, 1, 0) == 0; };
        // A definition without a filter or sort passes an empty text here, which must be accepted
        // too.
        QCOMPARE(list.set_filter(attribute(layout->table, u"filter")), 1);
        QCOMPARE(list.set_sort(attribute(layout->table, u"sort")), 1);

        // Clauses left in others are not among those checked below, so there must be none.
        QVERIFY(layout->others.empty());
        // Each name is that of one object: a `header` and a text object would lie on each other.
        for (const auto& object : layout->objects)
            QVERIFY2(layout->object(layout->name_of(object)) == &object, qPrintable(layout->name_of(object)));
        auto clauses = layout->objects;
        clauses.insert(clauses.end(), {layout->datawindow, layout->table, layout->header, layout->detail,
                                       layout->summary, layout->footer});
        for (const auto& column : layout->columns) clauses.push_back(column.attributes);
        for (const auto& object : clauses) {
            const auto named = (object.keyword + ' ' + layout->name_of(object)).toUtf8();
            const auto band = attribute(object, u"band");
            QVERIFY2(band.isEmpty() || band == u"background" || definition{}.band(band), named);
            for (const auto& [attribute, value] : object.attributes) {
                const auto given = named + '.' + attribute.toUtf8() + ": " + value.toUtf8();
                QVERIFY2(host::has_attribute(object.keyword, attribute), given);
                const host::attribute_text written{value};
                // Only an expression that depends on the row is computed; for a plain value it is
                // enough that its attribute is known.
                if (!band.isEmpty() && host::is_computable(attribute) && written.by_row())
                    QVERIFY2(computes(written.expression.toString()), given);
            }
            if (object.keyword == u"compute")
                QVERIFY2(computes(attribute(object, u"expression")), named);
            if (object.keyword == u"column")
                QVERIFY2(object.number(u"id") > 0 && layout->column_number('#' + attribute(object, u"id")) > 0, named);
            if (object.keyword == u"bitmap")
                QVERIFY2(!host::picture_size(attribute(object, u"filename")).isEmpty(), named);
            if (object.keyword == u"report")
                QVERIFY2(definition::load(attribute(object, u"dataobject")), named);
            if (const auto drop_down = attribute(object, u"dddw.name"); !drop_down.isEmpty()) {
                const auto list = definition::load(drop_down);
                QVERIFY2(list, named);
                QVERIFY2(list->column_number(attribute(object, u"dddw.displaycolumn")) > 0, named);
                QVERIFY2(list->column_number(attribute(object, u"dddw.datacolumn")) > 0, named);
            }
        }
    }

private:
    host::transaction server_;
};

QTEST_GUILESS_MAIN(test_definitions)
#include "test_definitions.moc"
