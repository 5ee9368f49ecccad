/*
 * Connects the program to its two databases through ODBC and puts failures into words for users.
 * f_connectagain drops both connections, writes the data sources to the registry, connects by
 * their names and deletes them again; a failure is matched against known driver messages. f_condb
 * adds a check that the server can store documents, and ends the program on a fault. f_read_surely
 * repeats a read and asks the user after each failure. They share sqlca, sqlca2 and the
 * installation settings.
 */
#include "zu_base/dbconn/f_condb.h"

#include <QFile>
#include <algorithm>

#include "host/system/files.h"
#include "host/system/registry.h"
#include "host/system/settings.h"
#include "host/window/application.h"
#include "kerv/globals.h"

static QString data_source(const QString& name) {
    return "HKEY_CURRENT_USER\\software\\ODBC\\ODBC.INI\\" + name;
}

/// The driver of the settings, else the file that lies in the start directory, else the one installed on this computer.
static QString driver() {
    const QString& chosen = host::installation().driver;
    if (!chosen.isEmpty())
        return chosen;
    // An empty result means that the file is not there; the name of an installed driver is used
    // then.
    const QString beside = host::find_file(ls_path + "\\myodbc3.dll");
    return beside.isEmpty() ? "MariaDB Unicode" : beside;
}

static bool is_far(const QString& server) {
    return server != "localhost" && server != "::1" && !server.startsWith("127.");
}

// With "auto" the server decides: a far one is encrypted, a near one is not. Otherwise only "yes"
// encrypts.
static bool encrypts(const host::settings& settings) {
    return settings.encryption == "auto" ? is_far(settings.server) : settings.encryption == "yes";
}

void f_setup_ver() {
    const auto& settings = host::installation();
    // Without 2048, which compresses the connection: the driver would need two round trips for each statement.
    for (const QString name : {"store", "store2"}) {
        // Each data source bears the name of its database. Account and password are not written
        // here; connect passes them in the connection string.
        const QString key = data_source(name);
        host::registry_set(key, "DATABASE", name);
        host::registry_set(key, "Driver", driver());
        host::registry_set(key, "OPTION", "4096");
        host::registry_set(key, "PORT", QString::number(settings.port));
        host::registry_set(key, "SERVER", settings.server);
        host::registry_set(key, "STMT", "set names utf8mb4");
    }
}

static bool connect(host::transaction& transaction, const QString& name) {
    // Braces let a value contain a semicolon, which would otherwise end it; a closing brace inside
    // is doubled, so a}b becomes {a}}b}.
    const auto quoted = [](QString text) { return "{" + text.replace("}", "}}") + "}"; };
    const auto& settings = host::installation();
    // Without checking the certificate the driver would also accept a connection that is not encrypted.
    const QString encryption = encrypts(settings) ? ";FORCETLS=1;SSLVERIFY=1;SSLCA=" + quoted(settings.authority) : "";
    transaction.dbms = "ODBC";
    transaction.dbparm = "ConnectString='DSN=" + name + ";UID=" + quoted(settings.account) +
                         ";PWD=" + quoted(settings.password) + encryption + "'";
    return transaction.connect();
}

/// What is wrong with the file of the CA, or nullptr. The driver may report an older error in its place.
static const char* authority_fault() {
    const QString& path = host::installation().authority;
    QFile file{path};
    // No file is needed when none is set, so an empty path is no fault.
    if (path.isEmpty())
        return nullptr;
    if (!file.exists())
        return "找不到签发机构的证书文件。";
    if (!file.open(QFile::ReadOnly))
        return "签发机构的证书文件不允许读取。";
    // The marker ends the BEGIN and END lines of a PEM certificate. A file in binary DER form
    // lacks it and is reported, as is a PEM file that holds only a key.
    return file.readAll().contains("CERTIFICATE-----") ? nullptr : "签发机构的证书文件里没有证书（PEM）。";
}

/// The message for a user whose statement has found no server.
static QString connection_fault(const host::transaction& failed) {
    const long number = failed.sqldbcode();
    const QString error_text = failed.sqlerrtext(), refusal = failed.refusal();
    // A refusal recorded in the transaction goes before everything the driver says.
    if (!refusal.isEmpty())
        return "连接数据库出错！\r\n" + refusal + "。";
    // What the driver's message contains, the explanation, and the settings to look at. %1 is the server, %2 what the
    // driver has quoted last.
    struct cause {
        QStringList fragments;
        const char* explanation;
        QStringList settings;
    };
    // The first match wins, so the order matters. "Access denied for user 'till'@'%' to database
    // 'store'" also contains "Access denied", and would be blamed on the password if that entry
    // came before "to database". In the same way an expired certificate is named before the
    // general failure to verify one.
    const cause causes[] = {
        {{"The data source is not described"}, "没有填写服务器。", {"server"}},
        {{"Can't open lib"}, "找不到数据库驱动程序“%2”。", {"driver"}},
        {{"Unknown database"}, "服务器 %1 上没有数据库 %2：请先在服务器上建立它。", {"server", "port"}},
        {{"to database"}, "这个账号没有使用数据库 %2 的权限：请在服务器上授予（GRANT）。", {"account"}},
        {{"is not allowed to connect"},
         "服务器 %1 上没有账号允许从 %2 连接：请在服务器上建立（CREATE USER）。",
         {"server"}},
        {{"Access denied"},
         encrypts(host::installation()) ? "服务器不接受这个账号或密码。"
                                        : "服务器不接受这个账号或密码，或者只接受加密的连接（encryption = yes）。",
         {"account", "password"}},
        {{"Unknown server host"}, "找不到服务器 %1：请检查名称和网络。", {"server"}},
        {{"Can't connect to server"}, "服务器 %1 没有开机，或者地址、端口不正确。", {"server", "port"}},
        {{"initial communication packet"}, "服务器 %1 没有回应：请检查网络、地址和端口。", {"server", "port"}},
        {{"certificate has expired"}, "服务器的证书已过期，请在服务器上换新证书；也请检查这台电脑的日期。", {}},
        {{"certificate is not yet valid"}, "服务器的证书尚未生效：请检查这台电脑和服务器的日期。", {}},
        {{"Validation of SSL server certificate failed", "Hostname verification failed"},
         "服务器的证书不是为 %1 签发的：请填写证书上的名称或地址，或者在服务器上换一张证书。",
         {"server"}},
        {{"signed certificate", "issuer certificate", "certificate verify failed"},
         "这台电脑不信任服务器的证书：请填写签发机构的证书文件。",
         {"authority"}},
        {{"SSL is required"}, "服务器不提供加密的连接：请在服务器上设置证书。", {}},
    };
    const cause broken{{}, "与服务器 %1 的连接中断：请检查网络。", {}};
    // Without an explanation the file is in order, and this cause is not used below.
    const cause authority{{}, authority_fault(), {"authority"}};
    const auto* known = std::ranges::find_if(causes, [&](const cause& cause) {
        return std::ranges::any_of(cause.fragments, [&](const QString& part) { return error_text.contains(part); });
    });
    // Replaces even a cause already found: with an unusable certificate file, what the driver says
    // about TLS can mislead.
    if (authority.explanation && error_text.contains("TLS/SSL"))
        known = &authority;
    // Only for messages that matched nothing above, so that a more exact explanation is kept.
    if (known == std::end(causes) && number >= 2000 && number < 3000)  // errors of the client library
        known = &broken;
    // An unknown error is shown in the driver's own words, with the path of the settings file.
    if (known == std::end(causes))
        return "连接数据库出错！\r\n" + error_text + "\r\n设置文件：" + host::settings_path();
    // Split at the quotation marks, the last quoted word is the second piece from the end: "... to
    // database 'store'" gives store, and "Host 'till-3' is not allowed to connect" gives till-3.
    QString fault = "连接数据库出错！\r\n" + QString{known->explanation}
                                                 .replace("%1", host::installation().server)
                                                 .replace("%2", error_text.section('\'', -2, -2));
    QStringList places;
    for (const auto& setting : known->settings) places += host::setting_place(setting);
    // Causes that no setting can cure, such as an expired certificate, list none and get no hint.
    if (!places.isEmpty())
        fault += "\r\n请检查设置文件 " + host::settings_path() + "：" + places.join("，");
    return fault;
}

QString f_connectagain() {
    sqlca.disconnect();
    sqlca2.disconnect();
    // Has to precede connect, which refers to the data sources by name.
    f_setup_ver();
    // The second database is tried only after the first has connected, so at most one failure is
    // reported.
    const host::transaction* failed = nullptr;
    if (!connect(sqlca, "store"))
        failed = &sqlca;
    else if (!connect(sqlca2, "store2"))
        failed = &sqlca2;
    // The data sources are needed only while connecting, and are removed after a failure too.
    host::registry_delete(data_source("store"), "");
    host::registry_delete(data_source("store2"), "");
    return failed ? connection_fault(*failed) : "";
}

// While the connection stands, the statement itself failed and the server's text is shown;
// otherwise the loss of the connection is explained.
QString reading_fault() {
    return sqlca.connected() ? "服务器报告错误：" + sqlca.sqlerrtext() : connection_fault(sqlca);
}

void f_read_surely(const QString& what, const std::function<bool()>& read, const QString& otherwise) {
    while (!read()) {
        // The result 1 is the OK button and leads to another read. Anything else gives up: the
        // function returns if there is an alternative, and the program ends if not.
        if (host::message_box("警告",
                              "未能读取" + what + "。\r\n" + reading_fault() + "\r\n按“确定”再次读取，按“取消”" +
                                  (otherwise.isEmpty() ? "退出程序" : otherwise) + "。",
                              host::icon::exclamation, host::buttons::ok_cancel) == 1)
            continue;
        if (!otherwise.isEmpty())
            return;
        host::halt();
    }
}

/// What keeps a server from storing documents whole, or "": also when it doesn't tell.
static QString storing_fault() {
    // These start out as "no fault", so a query that fails and fills nothing in does not stop the
    // program.
    int only_reads = 0, log_refuses = 0;
    QString tables;
    // Only the tables count in which tills write or lock rows every day.
    sqlca.select_into(
        "SELECT @@read_only, @@log_bin = 1 AND @@binlog_format = 'STATEMENT', (SELECT GROUP_CONCAT(table_name) FROM "
        "information_schema.tables WHERE engine <> 'InnoDB' AND CONCAT(table_schema, '.', table_name) IN ("
        "'store.kt_company', 'store.kt_member', 'store.kt_member_card', 'store.kt_member_coupon', "
        "'store.kt_member_level', 'store2.kt_member_follow_record', 'store2.kt_member_score_record', "
        "'store2.kt_product', 'store2.kt_product_stock', 'store2.kt_order_product', 'store2.kt_order_product_info', "
        "'store2.kt_order_product_percent', 'store2.kt_order_recharge', 'store2.kt_order_recharge_percent', "
        "'store2.kt_order_consume_card', 'store2.kt_order_consume_card_detail', "
        "'store2.kt_order_consume_card_percent'))",
        {}, only_reads, log_refuses, tables);
    QString fault;
    // Only the first fault is told. The engine matters because tables such as MyISAM cannot roll
    // back, which could leave half a document behind.
    if (only_reads != 0)
        fault = "服务器 %1 只供读取（read_only），不能保存单据：请填写主服务器。";
    else if (log_refuses != 0)
        fault = "服务器 %1 不能保存单据：请在服务器上把 binlog_format 设为 MIXED 或 ROW。";
    else if (!tables.isEmpty())
        fault = "服务器 %1 可能只保存单据的一部分：请在服务器上把这些表改为 InnoDB：" + tables;
    return fault.isEmpty() ? "" : "连接数据库出错！\r\n" + fault.replace("%1", host::installation().server);
}

void f_condb() {
    QString fault = f_connectagain();
    // Asked only once both are connected, since the check itself queries sqlca.
    if (fault.isEmpty())
        fault = storing_fault();
    if (fault.isEmpty())
        return;
    host::message_box("警告", fault, host::icon::stop_sign);
    host::halt();
}
