/*
 * Fills a data window with made-up rows and runs the seek, query, preview and print windows on it.
 * The base page does all the work; the pages derived from it differ in the dataobject they name.
 * Values are worked out from the row, the column and the column's type, so the same rows appear on
 * each run. A last page, apart from these, plays a film.
 */
#include "host/datawindow/data_window.h"
#include "host/value/text.h"
#include "tests/gallery/gallery.h"
#include "zu_base/common/kdr_u_comctl_animate.h"
#include "zu_base/print_preview/gf_cm_dw_printpreview.h"
#include "zu_base/print_preview/w_print_ok.h"
#include "zu_base/seek_query/kdr_seek.h"
#include "zu_base/seek_query/w_qmv_query.h"

namespace {

/// A list of the shop with rows in it, and what can be done with any list.
struct list : gallery::page {
    // The third parameter has no default, so this page cannot be registered itself; a derived page
    // with the usual two parameters supplies the dataobject.
    list(host::container& parent, const host::design& placed, const char* dataobject) : page{parent, placed} {
        dw_1.set_dataobject(dataobject);
        // Read after set_dataobject, which decides what columns there are.
        const auto& columns = dw_1.layout().columns;
        for (long row = 1; row <= 60; ++row) {
            dw_1.insert_row();
            // Data window columns count from 1 and the vector from 0, hence the column - 1 below.
            for (int column = 1; column <= static_cast<int>(columns.size()); ++column)
                dw_1.set_item(row, column, sample(columns[column - 1].type, row, column));
        }
    }

    // Row 1, column 1 of a char type takes names[2] and adds the row: "黄丽1". A decimal in row 1,
    // column 2 is 1234567 / 2, cut to 617283, with a scale of 2. Other types run 2, 3, 1 over the
    // rows. The column must not be 0, as it divides.
    static host::value sample(const QString& type, long row, int column) {
        static const char* const names[] = {"陈晓梅", "何伟", "黄丽", "林芳", "吴敏", "张建国"};
        // Compares only the beginning, because the type carries its length, as in char(8).
        if (type.startsWith("char"))
            return names[(row + column) % std::size(names)] + QString::number(row);
        return type.startsWith("decimal") ? host::value{host::decimal::scaled(row * 1'234'567 / column, 2)}
                                          : host::value{row % 3 + 1};
    }

    host::data_window dw_1{*this, {.x = 30, .y = 330, .width = 3000, .height = 1400, .taborder = 10}};
    // Counts after the call to open has returned, so the number can be compared with the 60 rows
    // that were put in.
    gallery::trial seek{*this, "kdr_seek", [this] {
                            host::open<kdr_seek>(host::ref<host::data_window>{dw_1});
                            return QString::number(dw_1.row_count()) + " rows";
                        }};
    // Starts with an empty condition and shows what the variable holds once the call has returned.
    gallery::trial query{*this, "w_qmv_query", [this] {
                             QString condition;
                             host::open<w_qmv_query>(dw_1, condition);
                             return condition;
                         }};
    gallery::trial preview{*this, "preview", [this] {
                               gf_cm_dw_printpreview(dw_1);
                               return QString{};
                           }};
    gallery::trial print{*this, "w_print_ok", [this] {
                             host::open<w_print_ok>(dw_1);
                             return QString{};
                         }};
};

struct goods : list {
    goods(host::container& parent, const host::design& placed) : list{parent, placed, "dw_tv_sp_lei"} {}
};
const gallery::entry<goods> e1{"goods", "Filter, query, preview and print the goods of a shop"};

struct members : list {
    members(host::container& parent, const host::design& placed) : list{parent, placed, "dw_member_find"} {}
};
const gallery::entry<members> e2{"members", "The same with its members"};

struct sale : list {
    sale(host::container& parent, const host::design& placed) : list{parent, placed, "dw_dan_in02"} {}
};
const gallery::entry<sale> e3{"sale", "The same with the lines of a sale"};

struct receipt : list {
    receipt(host::container& parent, const host::design& placed) : list{parent, placed, "dw_print_sk_03"} {}
};
const gallery::entry<receipt> e4{"receipt", "The same with a part of a receipt"};

struct film : gallery::page {
    using page::page;
    kdr_u_comctl_animate uo_1{*this, {.x = 90, .y = 200}};
    // Shows the return code as it is, so a film that cannot be played gives a number too.
    gallery::trial play{*this, "of_playavi", [this] { return QString::number(uo_1.of_playavi("none.avi")); }};
};
const gallery::entry<film> e5{"kdr_u_comctl_animate", "Plays a silent film"};

}  // namespace
