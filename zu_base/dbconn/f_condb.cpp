#include "zu_base/dbconn/f_condb.h"

#include <QDeadlineTimer>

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
    const QString beside = host::find_file(ls_path + "\\myodbc3.dll");
    return beside.isEmpty() ? "MariaDB Unicode" : beside;
}

static bool is_far(const QString& server) {
    return server != "localhost" && server != "::1" && !server.startsWith("127.");
}

static bool encrypts(const host::settings& settings) {
    return settings.encryption == "auto" ? is_far(settings.server) : settings.encryption == "yes";
}

void f_setup_ver() {
    const auto& settings = host::installation();
    // Not 2048: over a compressed line the driver sends each statement in two trips.
    for (const QString name : {"store", "store2"}) {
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
    const auto quoted = [](QString text) { return "{" + text.replace("}", "}}") + "}"; };
    const auto& settings = host::installation();
    // Without checking the certificate the driver would also take a line that is not encrypted.
    const QString encryption = encrypts(settings) ? ";FORCETLS=1;SSLVERIFY=1;SSLCA=" + quoted(settings.authority) : "";
    transaction.dbms = "ODBC";
    transaction.dbparm = "ConnectString='DSN=" + name + ";UID=" + quoted(settings.account) +
                         ";PWD=" + quoted(settings.password) + encryption + "'";
    return transaction.connect();
}

QString connection_fault(const QString& error_text) {
    QString fault = "连接数据库出错！\r\n" + error_text;
    const QString file = "\r\n设置文件：" + host::settings_path();
    if (error_text.contains("TLS/SSL error"))
        fault +=
            "\r\n与服务器的连接无法加密，或服务器的证书不可信。请检查设置 authority；"
            "如果服务器不提供加密，可设置 encryption = no。" +
            file;
    else if (error_text.contains("Access denied") && !encrypts(host::installation()))
        fault += "\r\n请检查设置 account 和 password；如果服务器要求加密，请设置 encryption = yes。" + file;
    return fault;
}

QString f_connectagain() {
    sqlca.disconnect();
    sqlca2.disconnect();
    f_setup_ver();
    const host::transaction* failed = nullptr;
    if (!connect(sqlca, "store"))
        failed = &sqlca;
    else if (!connect(sqlca2, "store2"))
        failed = &sqlca2;
    host::registry_delete(data_source("store"), "");
    host::registry_delete(data_source("store2"), "");
    return failed ? connection_fault(failed->sqlerrtext()) : "";
}

void f_condb() {
    const QString fault = f_connectagain();
    if (fault.isEmpty())
        return;
    host::message_box("警告", fault, host::icon::stop_sign);
    host::halt();
}
