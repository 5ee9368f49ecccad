/*
 * Runs the benchmark tables named on the command line, or each of them if none is named, against a
 * demonstration shop with many members added. Each table starts with the shop's own settings and a
 * new connection, and the exit code is 1 if a target was missed.
 */
#include <QApplication>
#include <algorithm>

#include "benchmarks/comparison.h"
#include "benchmarks/measure.h"
#include "benchmarks/members.h"
#include "kerv/globals.h"
#include "tests/support/demonstration_shop.h"
#include "zu_base/dbconn/f_condb.h"

namespace {

// The steps share `rows`: measure_reading() must fill it before the model copies it, and the
// levels must be there too, as the model reads them. measure_memory() empties and refills it, so
// searching and sorting find it full.
void measure_lists() {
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
}

/// The order matters: the last one changes the shop.
constexpr std::pair<const char*, void (*)()> tables[] = {
    {"lists", measure_lists}, {"start", measure_start}, {"trips", count_trips}, {"afar", work_from_afar}};

}  // namespace

int main(int argc, char** argv) {
    QApplication application{argc, argv};
    const QStringList wanted = application.arguments().sliced(1);
    for (const QString& name : wanted)
        if (std::ranges::none_of(tables, [&](const auto& table) { return name == table.first; }))
            qFatal("There is no table %s.", qPrintable(name));
    const auto& shop = demonstration_shop();
    f_condb();
    members::fill(sqlca);
    members::provide_definitions();
    for (const auto& [name, measure] : tables)
        if (wanted.isEmpty() || wanted.contains(name)) {
            host::set_installation(shop);  // the table before may have connected through a proxy
            f_condb();
            measure();
        }
    sqlca.disconnect();
    sqlca2.disconnect();
    return all_reached() ? 0 : 1;
}
