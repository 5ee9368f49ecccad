#include "kerv_4/business/list_buffer.h"

#include "kerv/globals.h"
#include "zu_base/dbconn/f_listdberror.h"

list_buffer::list_buffer(const QString& dataobject) {
    dberror.extend([](long code, const QString& text, const QString&, int, long) { return f_listdberror(code, text); });
    set_dataobject(dataobject);
    set_transaction(sqlca2);
}
