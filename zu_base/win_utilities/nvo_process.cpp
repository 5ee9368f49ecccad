#include "zu_base/win_utilities/nvo_process.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QThread>

#include "host/system/program.h"
#include "host/window/handle.h"
#include "host/window/window.h"

bool nvo_process::uf_createprocess(const QString& appname, bool) {
    if (uf_isrunning())
        return false;
    il_processid = host::start_program(appname);
    return il_processid != 0;
}

bool nvo_process::uf_isrunning() {
    if (il_processid != 0 && !host::program_runs(il_processid))
        il_processid = 0;
    return il_processid != 0;
}

long nvo_process::uf_wait() {
    QElapsedTimer clock;
    clock.start();
    while (uf_isrunning() && il_maxtime > 0 && clock.elapsed() < il_maxtime * 1000) {
        QThread::msleep(static_cast<unsigned long>(il_interval));
        QCoreApplication::processEvents();
    }
    if (!uf_isrunning())
        return static_cast<long>(clock.elapsed());
    if (ib_destroy_after_wait)
        uf_destroyprocess();
    return -1;
}

bool nvo_process::uf_destroyprocess() {
    if (il_processid == 0 || !host::end_program(il_processid))
        return false;
    il_processid = 0;
    return true;
}

unsigned long nvo_process::uf_findwindow(const QString& as_windowname) const {
    const auto* window = host::find_window(as_windowname);
    return window ? static_cast<unsigned long>(host::handle(*window)) : 0;
}
