#include "zu_base/dbconn/f_listdberror.h"

#include "host/system/files.h"
#include "host/value/text.h"
#include "kerv/globals.h"
#include "zu_base/dbconn/f_condb.h"

int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext) {
    if (!sqlca.connected())
        f_reconnect();
    // An empty line follows each entry.
    host::append_line("error.log", host::now().toString("yyyy/MM/dd hh:mm:ss") + " 错误码: " +
                                       QString::number(al_sqldbcode) + " 错误信息: " + as_sqlerrtext + "\r\n");
    return 1;
}

bool read_surely(const std::function<bool()>& read) {
    if (read())
        return true;
    const bool lost = !sqlca.connected();
    if (sqlca.sqlcode() < 0)
        f_listdberror(sqlca.sqldbcode(), sqlca.sqlerrtext());
    return lost && read();
}
