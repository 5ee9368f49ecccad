/*
 * Suppresses the store's own database error messages and connects it to `sqlca2`.
 */
#include "kerv_4/business/list_buffer.h"

#include "kerv/globals.h"

list_buffer::list_buffer(const QString& dataobject) {
    dberror.extend([] { return 1; });
    set_dataobject(dataobject);
    set_transaction(sqlca2);
}
