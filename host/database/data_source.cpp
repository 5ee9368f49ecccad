#include "host/database/data_source.h"

#include <map>

#include "host/system/registry.h"

namespace host {

namespace {

/// Values may stand in braces, a closing brace in them is doubled.
std::map<QString, QString> read_pairs(QStringView text) {
    std::map<QString, QString> pairs;
    while (!text.isEmpty()) {
        const auto equals = text.indexOf(u'=');
        if (equals < 0)
            break;
        const QString name = text.first(equals).trimmed().toString().toUpper();
        text = text.sliced(equals + 1);
        QString content;
        if (text.startsWith(u'{')) {
            qsizetype at = 1;
            for (; at < text.size() && (text[at] != u'}' || text.sliced(at).startsWith(u"}}")); ++at) {
                content += text[at];
                at += text[at] == u'}';
            }
            text = text.sliced(std::min(at + 1, text.size()));
        }
        const auto end = text.indexOf(u';');
        content += end < 0 ? text : text.first(end);
        text = end < 0 ? QStringView{} : text.sliced(end + 1);
        pairs.try_emplace(name, content);
    }
    return pairs;
}

}  // namespace

data_source data_source::read(const QString& dbparm) {
    const auto begin = dbparm.indexOf('\'') + 1;
    auto pairs =
        read_pairs(QStringView{dbparm}.sliced(begin, std::max(dbparm.lastIndexOf('\'') - begin, qsizetype{0})));
    for (const QString name : {"Driver", "SERVER", "PORT", "DATABASE", "OPTION"}) {
        QString content;
        const QString key = "HKEY_CURRENT_USER\\software\\ODBC\\ODBC.INI\\" + pairs["DSN"];
        if (!pairs["DSN"].isEmpty() && registry_get(key, name, content))
            pairs.try_emplace(name.toUpper(), content);
    }
    if (pairs["DRIVER"].isEmpty())
        pairs["DRIVER"] = "MariaDB Unicode";
    // Makes the server report how many rows an UPDATE has matched, not how many it has changed.
    constexpr int found_rows = 2;
    pairs["OPTION"] = QString::number(pairs["OPTION"].toInt() | found_rows);

    // A statement may take its time; a server that does not answer at all must not keep the cashier waiting for
    // minutes.
    for (const auto& [name, seconds] :
         {std::pair{"CONN_TIMEOUT", "5"}, {"READ_TIMEOUT", "30"}, {"WRITE_TIMEOUT", "30"}})
        pairs.try_emplace(name, seconds);

    // Without a CA, newer drivers send the password first and check the server's certificate afterwards: an attacker on
    // the way could sign in to the real server with it.
    if (!pairs["SSLVERIFY"].isEmpty() && pairs["SSLCA"].isEmpty())
        pairs["SSLCAPATH"] = "/etc/ssl/certs";

    data_source source;
    source.database = pairs["DATABASE"].toUtf8();
    if (pairs["SERVER"].isEmpty())
        return source;
    for (const QString name : {"DRIVER", "SERVER", "PORT", "UID", "PWD", "OPTION", "CONN_TIMEOUT", "READ_TIMEOUT",
                               "WRITE_TIMEOUT", "FORCETLS", "SSLVERIFY", "SSLCA", "SSLCAPATH"})
        if (!pairs[name].isEmpty())
            source.server += (name + "={" + pairs[name].replace("}", "}}") + "};").toUtf8();
    source.server += "CHARSET=utf8mb4;";
    return source;
}

}  // namespace host
