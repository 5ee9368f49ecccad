/*
 * Writes orders straight into the shop's database, prints them as receipts and compares the drawn
 * lines, their places and the number of pages with what is expected. A receipt combines the rows
 * of its order with the global titles that f_print_title() reads; printed_pages lays it out and
 * drawn_texts records what is painted. Qt Test runs the slots from top to bottom and they build on
 * each other: later tests print the titles and the member that earlier ones changed. The test that
 * kills the connection therefore has to stay last.
 */
#include <QtTest>

#include "host/datawindow/printed_pages.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/f_print_title.h"
#include "kerv_4/settlement/receipt.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/drawn_texts.h"
#include "zu_base/dbconn/f_condb.h"

class test_receipt : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        demonstration_shop();
        f_condb();
        li_company_id = 1;
        li_store_id = 1;
        ls_job_number = "A002";
    }

    void reads_titles_of_the_shop() {
        const QString own = " WHERE company_id = 1 AND store_id = 1 AND title_type = ";
        // The quotation marks, the tilde and the text that looks like a property must come back as
        // plain characters, and the NULL as an empty footer.
        QVERIFY(sqlca.execute("UPDATE store.kt_printer_title SET header2 = ?, footer2 = NULL" + own + "'product'",
                              {"\"Grüße\" ~' color=255"}));
        // Without a row for this type all four titles have to be empty, which joining them checks
        // in one comparison. The titles of the exchange and card receipts must not suffer from it.
        QVERIFY(sqlca.execute("DELETE FROM store.kt_printer_title" + own + "'recharge'"));
        f_print_title();
        const auto texts = [](const receipt_titles& titles) {
            return QStringList{titles.header1, titles.header2, titles.footer1, titles.footer2};
        };
        QCOMPARE(texts(sale_document.titles),
                 (QStringList{"青禾美业·人民路店", "\"Grüße\" ~' color=255", "地址：人民路 188 号", ""}));
        QCOMPARE(texts(recharge_document.titles).join(""), "");
        QCOMPARE(ls_convert_header2 + ls_consume_header2, "积分兑换小票次卡扣减小票");
    }

    void prints_what_was_sold() {
        // prints_uses_of_cards() and prints_what_was_exchanged() expect this member too, so they
        // need this update to have run.
        QVERIFY(
            sqlca.execute("UPDATE store.kt_member SET card_number = 'V1', username = '萧美玲', stay_money = 1770.5, "
                          "stay_score = 340 WHERE id = 1"));
        // The amount paid is not given here but follows from the other three: 1267.85 - 67.85 - 50
        // = 1150.00. The number of goods comes from this row, 4, though the lines below add up to
        // 5. 1654410600 is 06:30 UTC and is expected as 14:30, the time at UTC+8.
        QVERIFY(
            sqlca.execute("INSERT INTO store2.kt_order_product (company_id, store_id, member_id, order_number, "
                          "createtime, order_money, "
                          "reduce_money, coupon_money, product_number, pay_id) "
                          "VALUES (1, 1, 1, 'SP2022060514300055', '1654410600', 1267.85, 67.85, 50, 4, 8)"));
        const host::decimal sale = sqlca.last_insert_id();
        // The amount of a line is quantity times price: 3 * 22.95 = 68.85, and the last line shows
        // 10.00 in spite of its stored 8. The first name is too long for one line and has to break
        // at the space.
        QVERIFY(
            sqlca.execute("INSERT INTO store2.kt_order_product_info (company_id, order_id, product_id, product_name, "
                          "product_number, product_price, product_money) VALUES "
                          "(1, ?, 1, '深层补水保湿焕颜护理套装 DeluxeEditionNo2022', 1, 1199, 1199), "
                          "(1, ?, 2, '护手霜', 3, 22.95, 68.85), (1, ?, 0, '快速消费', 1, 10, 8)",
                          {sale, sale, sale}));

        // The customer's block is kept apart because a receipt for member 0 leaves it out. Nothing
        // follows the address, since the second footer is NULL and an empty title takes no line.
        const QStringList number{"单号： SP2022060514300055", "日期： 2022-06-05 14:30:00"},
            customer{"卡号： V1", "会员： 萧美玲", "余额： 1,770.50", "积分： 340"},
            rest{"数量 单价 金额",
                 "深层补水保湿焕颜护理套装",
                 "DeluxeEditionNo2022",
                 "1 1,199.0 1,199.00",
                 "护手霜",
                 "3 22.95 68.85",
                 "快速消费",
                 "1 10.0 10.00",
                 "购买数量： 4",
                 "单据原价： 1,267.85",
                 "优惠金额： 67.85",
                 "扣优惠券： 50.00",
                 "支付方式： 余额支付",
                 "实付支付： 1,150.00",
                 "员工： A002",
                 "地址：人民路 188 号"};
        const QStringList titles{ls_product_header1, ls_product_header2};
        prints(sale_document, 1, sale, titles + number + customer + rest);
        prints(sale_document, 0, sale, titles + number + rest);

        // The layout depends on the customer: a member's receipt is longer.
        const QTemporaryDir folder;
        const QString file = folder.filePath("receipt.pdf");
        host::print_to_file(file, 58);
        // Prints once more and returns the height of the page in points, the fourth number of the
        // MediaBox. A file that cannot be opened gives 0, which fails the check for more than 200
        // points (about 71 mm).
        const auto length = [&](const host::decimal& member) {
            receipt{sale_document, member, ls_job_number, sale}.print();
            QFile pdf{file};
            const QString text = pdf.open(QFile::ReadOnly) ? QString::fromLatin1(pdf.readAll()) : "";
            return QRegularExpression{"MediaBox \\[\\S+ \\S+ \\S+ ([0-9.]+)"}.match(text).captured(1).toDouble();
        };
        QVERIFY(length(0) > 200);
        QVERIFY(length(1) > length(0) + 40);
        // Ends the printing to a file before the temporary folder disappears with the end of the
        // test.
        host::print_to_file({});
    }

    // Sizes are in millimetres. A height of 0 means a roll, whose single page grows with its
    // content.
    void prints_many_goods_on_any_paper_data() {
        QTest::addColumn<host::paper_size>("paper");
        QTest::newRow("A4") << host::paper_size{210, 297, 6, 6, 13};
        QTest::newRow("A5") << host::paper_size{148, 210, 6, 6, 13};
        QTest::newRow("80 mm") << host::paper_size{80, 0, 4, 4, 4};
        QTest::newRow("58 mm") << host::paper_size{58, 0, 5, 4, 4};
        QTest::newRow("80 mm, cut every 20 cm") << host::paper_size{80, 200, 4, 4, 4};
    }
    /// Nothing is printed outside the printable area or lost between two pages, and each price is on the page of its
    /// product.
    void prints_many_goods_on_any_paper() {
        QFETCH(host::paper_size, paper);
        QVERIFY(
            sqlca.execute("INSERT INTO store2.kt_order_product (company_id, store_id, order_number, createtime) "
                          "VALUES (1, 1, 'SP2022060514300066', '1654410600')"));
        const host::decimal sale = sqlca.last_insert_id();
        QStringList lines{ls_product_header1, ls_product_header2, "单号： SP2022060514300066",
                          "日期： 2022-06-05 14:30:00", "数量 单价 金额"};
        // Each product has its own number as price, so a lost, doubled or misplaced line shows up.
        // Product 7 gives the lines 护手霜7 and 1 7.0 7.00.
        for (int i = 1; i <= 40; ++i) {
            const QString name = "护手霜" + QString::number(i);
            QVERIFY(
                sqlca.execute("INSERT INTO store2.kt_order_product_info (company_id, order_id, product_name, "
                              "product_number, product_price, product_money) VALUES (1, ?, ?, 1, ?, ?)",
                              {sale, name, i, i}));
            lines << name << QString{"1 %1.0 %1.00"}.arg(i);
        }
        receipt printed{sale_document, 0, ls_job_number, sale};
        constexpr int dots_per_inch = 203;
        constexpr double millimetre = dots_per_inch / 25.4;
        host::printed_pages pages{printed, paper, dots_per_inch};
        QStringList found;
        for (int page = 0; page < pages.count(); ++page) {
            drawn_texts drawn{pages.size(), dots_per_inch};
            QPainter painter{&drawn};
            pages.paint(painter, page);
            const QRectF room{QPointF{paper.margin, paper.top} * millimetre,
                              QPointF{pages.size().width() - paper.margin * millimetre,
                                      pages.size().height() - paper.bottom * millimetre}};
            for (const auto& text : drawn.texts())
                QVERIFY2(room.adjusted(-1, -1, 1, 1).contains(text.place), qPrintable(text.text));
            // A line that starts with the quantity belongs to the name before it, so it must not
            // open a new page.
            QVERIFY(page == 0 || !drawn.lines().first().startsWith("1 "));
            found += drawn.lines();
        }
        // The totals between the goods and the footer are not compared here. The first footer
        // comes last because the second one is empty.
        QCOMPARE(found.first(lines.size()), lines);
        QCOMPARE(found.last(), ls_product_footer1);
    }

    void prints_uses_of_cards() {
        QVERIFY(
            sqlca.execute("INSERT INTO store2.kt_order_consume_card (company_id, store_id, member_id, order_number, "
                          "createtime) VALUES (1, 1, 1, 'CK2022060514300055', '1654410600')"));
        const host::decimal use = sqlca.last_insert_id();
        QVERIFY(
            sqlca.execute("INSERT INTO store2.kt_order_consume_card_detail (order_id, card_name, count, surplus_count) "
                          "VALUES (?, '肩颈舒缓', 12, 888), (?, '洗剪吹', 1, 0)",
                          {use, use}));
        prints(card_document, 1, use,
               {"青禾美业·人民路店", "次卡扣减小票", "员工： A002", "单号： CK2022060514300055",
                "日期： 2022-06-05 14:30:00", "卡号： V1", "会员： 萧美玲", "项目名称 扣减 剩余", "肩颈舒缓 12 888",
                "洗剪吹 1 0", "地址：人民路 188 号", "谢谢惠顾，欢迎再次光临"});
    }

    void prints_what_was_exchanged() {
        QVERIFY(
            sqlca.execute("INSERT INTO store2.kt_order_product (company_id, store_id, member_id, order_number, "
                          "createtime) VALUES (1, 1, 1, 'DH2022060514300055', '1654410600')"));
        const host::decimal order = sqlca.last_insert_id();
        // Exchanges are kept in the same tables as sales; the kind passed to the receipt decides
        // the layout. The totals are 12 + 1 = 13 and 1234567 + 60 = 1234627, without separators.
        QVERIFY(sqlca.execute(
            "INSERT INTO store2.kt_order_product_info (company_id, order_id, product_name, "
            "product_number, product_score_all) VALUES (1, ?, '护手霜', 12, 1234567), (1, ?, '洗剪吹', 1, 60)",
            {order, order}));
        prints(
            exchange_document, 1, order,
            {"青禾美业·人民路店", "积分兑换小票", "员工： A002", "单号： DH2022060514300055",
             "日期： 2022-06-05 14:30:00", "卡号： V1", "会员： 萧美玲", "积分： 340", "商品/项目 数量 积分",
             "护手霜 12 1234567", "洗剪吹 1 60", "合计： 13 1234627", "地址：人民路 188 号", "谢谢惠顾，欢迎再次光临"});
    }

    void reads_titles_though_the_server_has_hung_up() {
        // The statement ends its own connection, so its result is not checked. The server then
        // discards what was not committed, including the title set by reads_titles_of_the_shop(),
        // and the shop's own title has to be read over a new connection.
        sqlca.execute("KILL CONNECTION_ID()");
        sqlca.rollback();
        // Cleared so that a value left from before cannot pass for a fresh one.
        ls_product_header2 = "";
        f_print_title();
        QCOMPARE(ls_product_header2, "消费小票");
    }

private:
    /// Prints on both widths of paper, with nothing beyond the edges.
    static void prints(const document_kind& kind, const host::decimal& member, const host::decimal& document,
                       const QStringList& lines) {
        for (const double width : {58, 80}) {
            receipt printed{kind, member, ls_job_number, document};
            const host::paper_size roll{width, 0, 4};
            host::printed_pages pages{printed, roll, 203};
            QCOMPARE(pages.count(), 1);
            drawn_texts paper{pages.size(), 203};
            QPainter painter{&paper};
            pages.paint(painter, 0);
            QCOMPARE(paper.lines(), lines);
            // 4 mm are about 32 dots; one dot of tolerance allows for rounding.
            const double edge = roll.margin * 203 / 25.4;
            for (const auto& text : paper.texts())
                QVERIFY2(text.place.left() >= edge - 1 && text.place.right() <= pages.size().width() - edge + 1,
                         qPrintable(text.text));
        }
    }
};

QTEST_MAIN(test_receipt)
#include "test_receipt.moc"
