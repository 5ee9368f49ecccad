#include "zu_base/dbconn/f_condb.h"

#include <QDeadlineTimer>

#include "host/system/files.h"
#include "host/system/registry.h"
#include "host/system/settings.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"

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

/// Gives what went wrong, or "".
static QString connect_both() {
    f_setup_ver();
    const host::transaction* failed = nullptr;
    if (!connect(sqlca, "store"))
        failed = &sqlca;
    else if (!connect(sqlca2, "store2"))
        failed = &sqlca2;
    host::registry_delete(data_source("store"), "");
    host::registry_delete(data_source("store2"), "");
    return failed ? "连接数据库出错！\r\n" + failed->sqlerrtext() : "";
}

static void warn(const QString& fault) {
    host::message_box("警告", fault, host::icon::stop_sign);
}

void f_condb() {
    const QString fault = connect_both();
    if (fault.isEmpty())
        return;
    warn(fault);
    host::halt();
}

QString f_connectagain() {
    sqlca.disconnect();
    sqlca2.disconnect();
    return connect_both();
}

bool f_reconnect() {
    // A page reads several lists: the user is told once, and waits once.
    static QDeadlineTimer next_try;
    if (!next_try.hasExpired())
        return false;
    const auto show = [](bool connected) {
        if (const auto frame = host::the<w_frame>())
            frame->show_connected(connected);
    };
    show(false);
    const QString fault = f_connectagain();
    if (!fault.isEmpty()) {
        warn(fault);
        next_try.setRemainingTime(1000);
        return false;
    }
    show(true);
    return true;
}
