/*
 * Leads the program's database connection through the proxy `line`, fills in the globals of a
 * signed-in cashier, and at the end closes the windows before the connections.
 */
#include "tests/support/till.h"

#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_4/desk/w_index_syqt.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/fail_row.h"
#include "zu_base/dbconn/f_condb.h"

till::till() : line{demonstration_shop().port} {
    auto settings = host::installation();
    // The proxy's port has to be in the settings before `f_condb()` is called.
    settings.port = line.port();
    host::set_installation(settings);
    f_condb();
    li_company_id = li_store_id = 1;
    li_employee_id = 2;
    gs_username = "陈思雨";
    ls_store_name = "人民路店";
}

void till::connect(bool encrypted, int patience) {
    auto settings = host::installation();
    settings.encryption = encrypted ? "yes" : "no";
    host::set_installation(settings);
    const QString fault = f_connectagain();
    if (!fault.isEmpty())
        return fail_row(fault);
    if (patience == 0)
        return;
    sqlca.disconnect();
    sqlca2.disconnect();
    f_setup_ver();
    // `arg` replaces every `%1`, so a patience of 3 puts `READ_TIMEOUT=3;WRITE_TIMEOUT=3;` before
    // `DSN=` on both connections.
    for (auto* one : {&sqlca, &sqlca2}) {
        one->dbparm.replace("DSN=", QString{"READ_TIMEOUT=%1;WRITE_TIMEOUT=%1;DSN="}.arg(patience));
        if (!one->connect())
            return fail_row(one->sqlerrtext());
    }
}

till::~till() {
    if (const auto desk = host::the<w_index_syqt>())
        desk->tab_1.shown().clear();  // it would ask about work that the test has left
    host::close(host::the<w_frame>());
    // What closing has posted runs while the connections are still open.
    host::run_posted();
    sqlca.disconnect();
    sqlca2.disconnect();
}
