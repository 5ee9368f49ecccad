#include <QtTest>

#include "kerv/globals.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/message_recorder.h"
#include "tests/support/user.h"
#include "zu_base/dbconn/f_condb.h"
#include "zu_base/dwservices/kdr_u_dw.h"
#include "zu_base/seek_query/gf_set_query.h"
#include "zu_base/seek_query/kdr_seek.h"
#include "zu_base/seek_query/w_qmv_query.h"

namespace {

const char* const list = R"(release 7; datawindow(color=16777215) header(height=88) detail(height=96)
    table(column=(type=char(60) name=username dbname="username") column=(type=long name=sex dbname="sex" values="男	1/女	2")
      column=(type=decimal(2) name=stay_money dbname="stay_money") column=(type=char(60) name=phone dbname="phone")
      column=(type=long name=id dbname="id")
      select="SELECT username, sex, stay_money, phone, id FROM store.kt_member WHERE company_id = 1 ORDER BY id")
    text(band=header name=username_t text="姓名") text(band=header name=sex_t text="性别")
    text(band=header name=stay_money_t text="余额") text(band=header name=phone_t text="电话")
    column(id=1 x=0 y=8 width=400 height=80) column(id=2 x=400 y=8 width=200 height=80 ddlb.allowedit=no)
    column(id=3 x=600 y=8 width=300 height=80) column(id=4 x=900 y=8 width=400 height=80 tag="noseek"))";

class w_members : public host::window {
public:
    w_members() : window{{.width = 2000, .height = 1200}} {
        ue_retrieve.extend([this] { dw.retrieve(); });
    }
    kdr_u_dw dw{*this, {.width = 1900, .height = 1100}};
    host::event<> ue_retrieve{dw, "ue_retrieve"};
};

kdr_u_dw& rows() {
    return host::the<w_members>()->dw;
}

struct condition {
    const char *column, *how, *value, *joiner;
};

/// One condition after the other, typed as a user does.
void seek(std::initializer_list<condition> conditions) {
    host::run_later([=] {
        auto& dialog = *host::the<kdr_seek>();
        for (const auto& [column, how, value, joiner] : conditions) {
            user::click(dialog.cb_add);
            user::type(column);
            user::press(Qt::Key_Tab);
            user::type(how);
            user::press(Qt::Key_Tab);
            user::type(value);
            user::press(Qt::Key_Tab);
            user::type(joiner);
        }
        user::click(dialog.cb_find);
        host::close(host::the<kdr_seek>());
    });
    host::open<kdr_seek>(host::ref<host::data_window>{rows()});
}

void query(std::initializer_list<condition> conditions) {
    host::run_later([=] {
        auto& dialog = *host::the<w_qmv_query>();
        for (const auto& [column, how, value, joiner] : conditions) {
            user::type(column);
            user::press(Qt::Key_Tab);
            user::press(Qt::Key_Backtab);
            user::type(how);
            user::press(Qt::Key_Tab);
            user::type(value);
            user::press(Qt::Key_Tab);
            user::type(joiner);
            user::click(dialog.pb_add);
        }
        user::click(dialog.pb_ok);
        host::close(host::the<w_qmv_query>());
    });
    gf_set_query(rows());
}

}  // namespace

class test_seek_query : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        demonstration_shop();
        f_condb();
    }
    void init() {
        messages_.emplace();
        host::open<w_members>();
        QCOMPARE(rows().create(list), 1);
        rows().set_transaction(sqlca);
        QVERIFY(rows().retrieve() > 20);
    }
    void cleanup() { host::close(host::the<w_members>()); }

    void filters_by_column() {
        const long all = rows().row_count();
        const auto shown = [](const char* expression) {
            return rows().row_count() > 0 &&
                   rows().find(QString{"not (%1)"}.arg(expression), 1, rows().row_count()) == 0;
        };
        seek({{"性别", "=", "女", ""}});
        QVERIFY(shown("sex = 2"));
        seek({{"余额", ">", "100", "并且"}, {"姓名", "包含", "李", ""}});
        QVERIFY(shown("stay_money > 100 and username like '%李%'"));
        seek({{"余额", "=", " １００， 1000", ""}});
        QVERIFY(shown("stay_money >= 100 and stay_money <= 1000"));
        rows().set_item(1, u"username", "O'Neil ~\"x\"");
        seek({{"姓名", "=", "O'Neil ~\"x\"", "并且"}, {"姓名", "包含", "l ~\"", ""}});
        QCOMPARE(rows().row_count(), 1);
        messages_->take();
        seek({{"余额", "=", "12a", ""}});
        QCOMPARE(messages_->shown().front().text, "12a 不是有效数字!");
        QCOMPARE(messages_->shown().back().text, "第 1 行字段值没有输入或不合法!");
        messages_->take();
        seek({{"余额", ">", "100", "或许"}});
        QCOMPARE(messages_->take(), QStringList{"请从列表中选择 ..."});
        seek({});
        QCOMPARE(rows().row_count(), all);
    }

    void works_by_the_keys_alone() {
        const auto type = [](std::initializer_list<const char*> texts) {
            for (const auto* text : texts) user::enter(text);
        };
        host::run_later([type] {
            user::click(host::the<kdr_seek>()->cb_add);
            type({"性别", "=", "女"});
            user::press(Qt::Key_Down, Qt::AltModifier);
            user::press(Qt::Key_Down);
            user::press(Qt::Key_Down);
            user::press(Qt::Key_Return);  // "或者", and the next row
            type({"余额", ">", "100"});
            user::click(host::the<kdr_seek>()->cb_find);
        });
        host::open<kdr_seek>(host::ref<host::data_window>{rows()});
        QVERIFY(rows().find("sex = 1", 1, 9999) > 0 && rows().find("stay_money < 100", 1, 9999) > 0);
        QCOMPARE(rows().find("sex = 1 and stay_money <= 100", 1, 9999), 0);

        const auto phone = rows().item_text(1, u"phone").toUtf8();
        host::run_later([&] { type({"电话", phone.constData()}); });
        gf_set_query(rows());
        QCOMPARE(rows().row_count(), 1);
        QCOMPARE(rows().item_text(1, u"phone"), phone);
    }

    void dates_and_times() {
        const std::pair<const char*, const char*> cases[] = {{"2020-01-05  12:30", "2020-01-05 12:30:00"},
                                                             {"2020-01-05", "2020-01-05 00:00:00"},
                                                             {"12:30", "1900-01-01 12:30:00"},
                                                             {"2020-01-05 x", ""},
                                                             {"2020", ""},
                                                             {"", ""}};
        for (const auto& [text, moment] : cases) QCOMPARE(kdr_seek::of_convertdatetime(text), moment);
    }

    void queries_the_database() {
        const QStringList names{"O'Neil", "C:\\new\\x", "50%_a", "\"quoted\""};
        for (const auto& name : names)
            QVERIFY(sqlca.execute(
                "INSERT INTO store.kt_member (company_id, username, sex, stay_money) VALUES (1, ?, 2, 7.5)", {name}));
        QVERIFY(sqlca.commit());
        for (const auto& name : names) {
            query({{"姓名", "包含", qUtf8Printable(name), ""},
                   {"余额", "等于", "7.5", "并且"},
                   {"性别", "等于", "女", ""}});
            QCOMPARE(rows().row_count(), 1);
            QCOMPARE(rows().item_text(1, u"username"), name);
            query({{"姓名", "等于", qUtf8Printable(name), ""}, {"余额", "不等于", "7.5", ""}});
            QCOMPARE(rows().row_count(), 0);
            messages_->take();
        }
        // The next query begins without the condition of this one.
        const auto select = rows().property("datawindow.table.select");
        QVERIFY(!select.contains("Neil"));
        messages_->answer({1, 1});
        query({});
        QCOMPARE(rows().property("datawindow.table.select"), select);
        QVERIFY(rows().row_count() > 20);
        query({{"余额", "等于", "x", ""}});
        QVERIFY(messages_->take().join('|').contains("数据类型错误！"));
        query({{"余额", "等于", "7.5", "或许"}});
        QVERIFY(messages_->take().contains("请从列表中选择 ..."));

        // The list itself shows a query that has failed. `retrieve_again` repeats the last query with its condition.
        rows().set_property("datawindow.table.select", select + ", nothing");
        query({{"余额", "等于", "7.5", ""}});
        QCOMPARE(messages_->take(), QStringList{});
        rows().set_property("datawindow.table.select", select);
        query({{"余额", "等于", "7.5", ""}});
        QCOMPARE(rows().retrieve_again(), names.size());
    }

    void finds_the_place_for_a_condition() {
        const struct {
            const char *select, *with;
        } cases[] = {
            {"select x from t", "select x from t WHERE (a = 1)"},
            {"select x from t where b = 2 order by x", "select x from t WHERE b = 2 and (a = 1) order by x"},
            {"SELECT x FROM t\n WHERE b = 2 or c = 3 Group By x",
             "SELECT x FROM t\n WHERE (b = 2 or c = 3) and (a = 1) Group By x"},
            {"select x from (select y x from u where y = ' order by ') t\nhaving x > 1",
             "select x from (select y x from u where y = ' order by ') t WHERE (a = 1)\nhaving x > 1"},
        };
        for (const auto& [select, with] : cases) {
            rows().set_property("datawindow.table.select", select);
            QCOMPARE(gf_add_where(rows(), "a = 1"), 1);
            QCOMPARE(rows().property("datawindow.table.select"), with);
            QCOMPARE(gf_add_where(rows(), ""), 1);
        }
        rows().set_property("datawindow.table.select", "select x from t union select x from u");
        QCOMPARE(gf_add_where(rows(), "a = 1"), -1);
    }

private:
    std::optional<message_recorder> messages_;
};

QTEST_MAIN(test_seek_query)
#include "test_seek_query.moc"
