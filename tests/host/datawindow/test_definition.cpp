/*
 * Feeds layout texts to definition and data_store and checks what they answer. The first function
 * parses, writes and parses again; the others create a data_store from a text and go through
 * describe, modify, property and set_property. Each function builds its own store, so nothing
 * passes from one to the next. Within a function the order matters: later checks in
 * changes_one_after_the_other build on objects that earlier modify calls created or removed.
 */
#include <QtTest>

#include "host/datawindow/data_store.h"

using host::definition;

class test_definition : public QObject {
    Q_OBJECT

private slots:
    void reads_any_layout_and_writes_it_back();
    void refuses_what_is_not_closed();
    void answers_for_every_object();
    void changes_one_after_the_other();
    void takes_texts_as_values();
    void hands_fonts_down();
};

void test_definition::reads_any_layout_and_writes_it_back() {
    const auto text = QStringLiteral(
        "release 7;DataWindow(units=0 color=80269524 print.documentname=\"\"  print.margin.left = 110)header(height=72 "
        "color=\"536870912\" )detail(height=0)\n table(column=(type=char(255) initial=\"文本\" name=Button_Text "
        "dbname=\"b.button_text\"  )column=(type=char(1) initial=\"N\" name=off ) update=\"b\")data(\"文(本)\", null, "
        "\"x\", "
        "\"N\", ) compute(name=user_expression band=header expression=\"1/2\" y=\"33.5\" name=compute_1 height=\"-76\")"
        "Text(band=Header text='a~'b\"~~' name=T_1)htmltable(border=\"1\" )htmlgen(generateJavaScript=\"1\" )");
    auto layout = definition::parse(text);
    QVERIFY(layout);
    // The second round checks the layout that was parsed from the written text, so whatever
    // write() loses or changes fails the same comparisons.
    for (int round = 0; round < 2; ++round) {
        QCOMPARE(layout->datawindow.number(u"print.margin.left"), 110);
        QCOMPARE(layout->header.number(u"Height"), 72);
        QCOMPARE(layout->columns.size(), 2u);
        // Names are kept in lower case, and lookups ignore case: Button_Text is stored as
        // button_text, and object(u"User_Expression") finds user_expression.
        QCOMPARE(layout->columns[0].name, "button_text");
        QCOMPARE(layout->columns[0].type, "char(255)");
        // Four values over two columns make two rows. The comma after the last value adds neither
        // a value nor a row, and the parentheses inside the quoted text close nothing.
        QCOMPARE(layout->data.size(), 2u);
        QCOMPARE(layout->data[0][0], "文(本)");
        QVERIFY(layout->data[0][1].isNull());
        QVERIFY(layout->object(u"User_Expression"));
        // The compute has two names; the first one counts and the second finds nothing.
        QVERIFY(!layout->object(u"compute_1"));
        // number() drops the fraction, so "33.5" gives 33. Quoted numbers are read like bare ones,
        // with their sign.
        QCOMPARE(layout->objects[0].number(u"y"), 33);
        QCOMPARE(layout->objects[0].number(u"height"), -76);
        // A tilde takes the next character as it is: ~' gives ' and ~~ gives ~, while the double
        // quote needs none inside single quotes.
        QCOMPARE(*layout->object(u"t_1")->find(u"text"), "a'b\"~");
        QCOMPARE(layout->others.size(), 2u);
        const auto written = layout->write();
        QVERIFY(written.endsWith("generateJavaScript=\"1\" )"));
        layout = definition::parse(written);
        QVERIFY(layout);
    }
}

void test_definition::refuses_what_is_not_closed() {
    host::data_store rows;
    QString error;
    // In turn: the table's parenthesis stays open, the quote stays open and swallows the
    // parenthesis, the parentheses are absent, and a property has no value.
    for (const auto* text : {"table(column=(type=long name=a)", "text(text=\"a)", "datawindow", "header(height)"}) {
        QCOMPARE(rows.create(text, &error), -1);
        QVERIFY(!error.isEmpty());
    }
    // The variable still holds the message of the last refusal, so this also checks that a success
    // empties it.
    QCOMPARE(rows.create("release 7; table()", &error), 1);
    QCOMPARE(error, "");
}

void test_definition::answers_for_every_object() {
    host::data_store rows;
    // The table has four columns but just three column objects. The fourth, id, therefore exists
    // for #4 and counts in Column.Count, yet its visible is "0"; #5 is past the end and gives "!".
    // The header="电话" of the first column becomes a text object of its own, phone_t, in the header
    // band and with the column's x.
    rows.create(
        "datawindow(color=5) header(height=88) table(column=(type=char(40) name=phone) column=(type=long name=sex "
        "values=\"男\t1/a//b\t2\") column=(type=long name=level_id) column=(type=long name=id) select=\"SELECT 1\") "
        "column(id=1 header=\"电话\" x=20 band=detail editmask.mask=\"###\") column(id=2 visible=no) "
        "column(id=3 visible=\"1\tif(getrow()=1,0,1)\" dddw.name=levels dddw.displaycolumn=level edit.autoselect=yes)");
    // "?" answers a property that is known but has no value here, "!" one that doesn't exist or
    // belongs to no object. Several properties in one call give one line each, as in "3\n20".
    const struct {
        const char *property, *answer;
    } cases[] = {
        {"DataWindow.Column.Count", "4"},
        {"datawindow.color", "5"},
        {"datawindow.header.height", "88"},
        {"datawindow.table.select", "SELECT 1"},
        {"datawindow.readonly", "no"},
        {"#1.Name", "phone"},
        {"phone.ColType", "char(40)"},
        {"phone.Edit.Style", "editmask"},
        {"phone.dddw.name", "?"},
        {"phone.values", "?"},
        {"phone.font.wieght", "!"},
        {"phone.X", "20"},
        {"phone.visible", "1"},
        {"phone_t.text", "电话"},
        {"phone_t.x", "20"},
        {"phone_t.band", "header"},
        {"sex_t.text", "!"},
        {"sex.visible", "0"},
        {"sex.edit.codetable", "yes"},
        {"#3.edit.style", "dddw"},
        {"level_id.visible", "1\tif(getrow()=1,0,1)"},
        {"#4.visible", "0"},
        {"#5.name", "!"},
        {"evaluate('lookupdisplay(sex)',1)", "a/b"},
        {"Evaluate('sex + 1',1) phone.x", "3\n20"},
        {"evaluate('page()',9)", "!"},
    };
    rows.insert_row();
    // The evaluated expressions need this value: sex + 1 gives 3, and the code table shows 2 as
    // a/b, because a doubled slash in values stands for one slash within the text.
    rows.set_item(1, u"sex", 2);
    for (const auto& [property, answer] : cases)
        QCOMPARE(qMakePair(QString{property}, rows.describe(property)), qMakePair(QString{property}, QString{answer}));
    // Columns count from 1 here, so 2 is sex, whereas the entries of its code table count from 0.
    QCOMPARE(rows.code_table(2)[0].shown, "男");
    // A written layout has the header's text once, too.
    rows.create(rows.property("datawindow.syntax"));
    QCOMPARE(rows.property("phone_t.text"), "电话");
    // Three columns and phone_t. If the header were written both as a column's property and as a
    // text, there would be five.
    QCOMPARE(rows.layout().objects.size(), 4u);
}

void test_definition::changes_one_after_the_other() {
    host::data_store rows;
    rows.create(
        "table(column=(type=char(10) name=abc)column=(type=char(9) name=v)) column(id=1) column(id=2) text(name=t_x)");
    QCOMPARE(rows.modify("t_x.Text= '56,300' "), "");
    QCOMPARE(rows.property("t_x.text"), "56,300");
    // One bad name doesn't stop the rest: the answer names nobody, but the changes before and
    // after it are made. Yes/no values are stored in the form the property uses, so False is read
    // back as 0 for visible.
    const auto error = rows.modify(
        "datawindow.header.height = 0 nobody.x=1 abc.tabsequence = 0\r\nabc.edit.displayonly = 'yes' "
        "#1.background.color='16777215' abc.visible= False ");
    QVERIFY(error.contains("nobody"));
    QCOMPARE(rows.describe("header.height abc.edit.displayonly abc.visible"), "0\nyes\n0");

    QCOMPARE(rows.modify("Create Text(band=Header text=\"a~\"b~~\" x=1.5 Name=TEXT_1 )create line(name=l_1 x1=\"3\")"),
             "");
    // Creating an object whose name is taken replaces the old one. Two columns, t_x, l_1 and one
    // text_1 make the five objects counted below.
    QCOMPARE(rows.modify("create text(text=')' name=text_1)"), "");
    QCOMPARE(rows.property("text_1.text"), ")");
    QCOMPARE(rows.layout().objects.size(), 5u);
    QVERIFY(rows.modify("destroy nobody destroy Text_1").contains("nobody"));
    QVERIFY(!rows.layout().object(u"text_1"));
    // A text that isn't closed is refused, and t_x keeps what it had.
    QVERIFY(!rows.modify("t_x.text='open").isEmpty());
    QCOMPARE(rows.property("t_x.text"), "56,300");

    // Setting ddlb properties makes the column a ddlb, and its values give it a code table without
    // codetable being set.
    QCOMPARE(rows.modify("#2.values='一\t1/二\t2' #2.ddlb.allowedit=yes #2.ddlb.VScrollBar=yes"), "");
    QCOMPARE(rows.describe("v.edit.style v.ddlb.codetable"), "ddlb\nyes");
    rows.insert_row();
    rows.set_item(1, u"v", "2");
    QCOMPARE(rows.display_text(*rows.layout().object(u"v"), 1), "二");
    // Without the code table the stored "2" is shown instead of 二.
    rows.modify("#2.edit.codetable=false");
    QCOMPARE(rows.display_text(*rows.layout().object(u"v"), 1), "2");
}

void test_definition::takes_texts_as_values() {
    host::data_store rows;
    rows.create("text(name=t_title text=\"design\")");
    const QString title = "1 + \"1\" 'x' ~ \t yes";
    // set_property takes the value literally, so quotes, tildes and tabs need no escaping, unlike
    // in the text given to modify. A null value leaves the property alone, as the next call shows.
    rows.set_property("t_title.text", title);
    rows.set_property("t_title.text", host::value{});
    QCOMPARE(rows.property("t_title.text"), title);
    QCOMPARE(rows.display_text(*rows.layout().object(u"t_title"), 0), title);
    host::data_store copy;
    // The written syntax has to escape the title so that parsing gives back exactly the same
    // characters.
    QCOMPARE(copy.create(rows.describe("datawindow.syntax")), 1);
    QCOMPARE(copy.property("t_title.text"), title);
}

void test_definition::hands_fonts_down() {
    host::data_store rows;
    rows.create(
        "header(font.height=-12) detail(font.height=-10 font.weight=700) text(name=a text=\"\") "
        "text(name=b text=\"\" font.weight=400) text(name=c band=header text=\"\")");
    // An object without a font property of its own gets that of its band, property by property.
    // Without a band it belongs to detail: a gets -10 and 700, b keeps its own 400, and c gets -12
    // from the header, which has no weight to give, hence "?".
    QCOMPARE(rows.describe("a.font.height a.font.weight b.font.height b.font.weight c.font.height c.font.weight"),
             "-10\n700\n-10\n400\n-12\n?");
    // The band's font is looked up when asked for, not copied at creation: a follows the change to
    // -9, while b now has a height of its own.
    rows.modify("detail.font.height=-9 b.font.height=-8");
    QCOMPARE(rows.describe("a.font.height b.font.height"), "-9\n-8");
}

QTEST_GUILESS_MAIN(test_definition)
#include "test_definition.moc"
