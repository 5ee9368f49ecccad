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

void f_setup_ver() {
    const auto& settings = host::installation();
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
    transaction.dbms = "ODBC";
    transaction.dbparm =
        "ConnectString='DSN=" + name + ";UID=" + quoted(settings.account) + ";PWD=" + quoted(settings.password) + "'";
    return transaction.connect();
}

QString connection_fault(const QString& error_text) {
    return "连接数据库出错！\r\n" + error_text;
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
