#include <QApplication>

#include "benchmarks/comparison.h"
#include "benchmarks/measure.h"
#include "benchmarks/members.h"
#include "kerv/globals.h"
#include "tests/support/demonstration_shop.h"
#include "zu_base/dbconn/f_condb.h"

int main(int argc, char** argv) {
    QApplication application{argc, argv};
    demonstration_shop();
    f_condb();
    members::fill(sqlca);
    members::provide_definitions();

    host::data_store rows;
    rows.set_dataobject("members");
    rows.set_transaction(sqlca);
    rows.child(u"level_id")->set_transaction(sqlca);
    rows.child(u"level_id")->retrieve(members::company);

    measure_reading(rows);
    members::model model{rows};
    members::filter filter{model};
    measure_memory(rows, model);
    measure_searching(rows, filter);
    measure_sorting(rows, filter);
    measure_painting(sqlca, model);
    measure_start();
    count_trips();
    work_from_afar();
    sqlca.disconnect();
    sqlca2.disconnect();
    return all_reached() ? 0 : 1;
}
