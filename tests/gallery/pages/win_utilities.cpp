#include "kerv_3/shell_controls/network_addresses.h"
#include "tests/gallery/gallery.h"
#include "zu_base/win_utilities/mno_public_function.h"
#include "zu_base/win_utilities/nvo_diskinfo.h"
#include "zu_base/win_utilities/nvo_process.h"
#include "zu_base/win_utilities/nvo_win32api.h"

namespace {

QString yes(bool answer) {
    return answer ? "true" : "false";
}

struct utilities : gallery::page {
    using page::page;
    mno_public_function tools;
    gallery::trial t1{*this, "uf_chinesemoney 1005000.07", [this] { return tools.uf_chinesemoney("1005000.07", 0); }};
    gallery::trial t2{*this, "uf_getfirstletter 会员管理", [this] { return tools.uf_getfirstletter("会员管理"); }};
    gallery::trial t3{*this, "uf_directory_gettemp", [this] { return tools.uf_directory_gettemp(); }};
    gallery::trial t4{*this, "uf_disk_getavailable", [this] { return tools.uf_disk_getavailable(); }};
    gallery::trial t5{*this, "uf_application_getlocation", [this] { return tools.uf_application_getlocation(); }};
    gallery::trial t6{*this, "uf_network_ping 127.0.0.1", [this] { return yes(tools.uf_network_ping("127.0.0.1")); }};
};
const gallery::entry<utilities> e1{"mno_public_function", "Texts, files, disks and this computer"};

struct disk : gallery::page {
    using page::page;
    nvo_diskinfo info;
    gallery::trial t1{*this, "of_getdiskfreespace C:\\", [this] {
                          const auto space = info.of_getdiskfreespace("C:\\");
                          return QString{"%1 of %2 MB"}.arg(space.mbfree).arg(space.mbtotal);
                      }};
    gallery::trial t2{*this, "of_getvolumeinfo C:\\", [this] { return info.of_getvolumeinfo("C:\\").filesys; }};
};
const gallery::entry<disk> e2{"nvo_diskinfo", "Room, kind and name of a drive"};

struct process : gallery::page {
    using page::page;
    nvo_process program;
    gallery::trial t1{*this, "uf_createprocess sleep 5",
                      [this] { return yes(program.uf_createprocess("sleep 5", true)); }};
    gallery::trial t2{*this, "uf_isrunning", [this] { return yes(program.uf_isrunning()); }};
    gallery::trial t3{*this, "uf_destroyprocess", [this] { return yes(program.uf_destroyprocess()); }};
};
const gallery::entry<process> e3{"nvo_process", "Starts one other program, and watches it"};

struct screen : gallery::page {
    screen(host::container& parent, const host::design& placed) : page{parent, placed} {
        st_1.set_face([this](host::canvas& on) {
            nvo_win32api::us_rect place{20, 10, 0, 0};
            const QString text = "凸起";
            api.drawtext(on, text, place, nvo_win32api::dt_calcrect);
            api.drawtext(on, text, place, nvo_win32api::dt_left);
            place = {place.left - 8, place.top - 5, place.right + 8, place.bottom + 5};
            api.drawedge(on, place, nvo_win32api::edge_raised, nvo_win32api::bf_rect);

            const auto icon = api.loadimage("print!", nvo_win32api::image_icon, 0, 0, nvo_win32api::lr_defaultsize);
            api.drawiconex(on, 100, 4, icon, 48, 48);
            int x = 160;
            for (const int look : {nvo_win32api::dss_normal, nvo_win32api::dss_union, nvo_win32api::dss_disabled,
                                   nvo_win32api::dss_mono}) {
                api.drawstate(on, red, icon, x, 4, 0, 0, nvo_win32api::dst_icon + look);
                api.drawstate(on, red, QString{"打印(&P)"}, x, 40, 0, 0, nvo_win32api::dst_prefixtext + look);
                x += 80;
            }

            nvo_win32api::us_rect lines{500, 10, 640, 10};
            const QString note = "量好的文字按宽度换行，边框随行数增高 wrapped";
            api.drawtext(on, note, lines, nvo_win32api::dt_wordbreak + nvo_win32api::dt_calcrect);
            api.drawtext(on, note, lines, nvo_win32api::dt_wordbreak);
            lines = {lines.left - 2, lines.top - 2, lines.right + 2, lines.bottom + 2};
            api.drawedge(on, lines, nvo_win32api::edge_sunken, nvo_win32api::bf_rect);
        });
    }
    static constexpr host::colour red = host::rgb(200, 0, 0);
    host::static_text st_1{*this, {.x = 90, .y = 600, .width = 3000, .height = 400}};
    nvo_win32api api;
    gallery::trial t1{*this, "getsystemmetrics", [this] {
                          return QString{"%1 x %2"}
                              .arg(api.getsystemmetrics(nvo_win32api::sm_cxscreen))
                              .arg(api.getsystemmetrics(nvo_win32api::sm_cyscreen));
                      }};
    gallery::trial t2{*this, "getsyscolor",
                      [this] { return QString::number(api.getsyscolor(nvo_win32api::color_highlight), 16); }};
};
const gallery::entry<screen> e4{"nvo_win32api", "Measures and colours of the screen"};

struct network : gallery::page {
    using page::page;
    gallery::trial t1{*this, "of_getip", [] {
                          std::vector<QString> addresses, masks;
                          nvo_getip{}.of_getip(addresses, masks);
                          return QStringList(addresses.begin(), addresses.end()).join(' ');
                      }};
    gallery::trial t2{*this, "of_getmac", [] { return nvo_getmac{}.of_getmac(); }};
};
const gallery::entry<network> e5{"nvo_getip, nvo_getmac", "The addresses of this computer"};

}  // namespace
