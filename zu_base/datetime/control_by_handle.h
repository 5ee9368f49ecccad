#pragma once

#include <QDateTime>

#include "host/style/units.h"
#include "host/window/handle.h"
#include "host/window/window.h"

/// A moment in its parts.
struct systemtime {
    unsigned short wyear = 0, wmonth = 0, wdayofweek = 0, wday = 0, whour = 0, wminute = 0, wsecond = 0,
                   wmilliseconds = 0;
};

struct systemtime_conversion {
    static QDateTime of_getdatetime(const systemtime& apsystemtime);
    static void of_getsystemtime(const QDateTime& adtdatetime, systemtime& apsystemtime);
};

/// Controls a date picker or calendar through its handle; copies control the same one.
template <class Control>
class control_by_handle : public systemtime_conversion {
public:
    long of_gethandle() const { return shown() ? ilhandle : -1; }
    /// Takes over an open control and closes the one before.
    void of_sethandle(long alhandle) {
        if (alhandle == ilhandle || !with_handle(alhandle))
            return;
        of_destroy();
        ilhandle = alhandle;
    }
    bool of_destroy() {
        if (auto* there = shown())
            there->parent().close_user_object(*there);
        return true;
    }

protected:
    Control* shown() const { return with_handle(ilhandle); }
    /// Makes a control on a window or user object, in pixels; null when the handle is that of neither.
    Control* make(long alparent, int alx, int aly) {
        host::container* parent = host::window_with_handle(alparent);
        if (!parent)
            parent = dynamic_cast<host::container*>(host::control_with_handle(alparent));
        if (!parent)
            return nullptr;
        auto& made = parent->open_user_object<Control>(host::x_to_units(alx), host::y_to_units(aly));
        ilhandle = host::handle(made);
        return &made;
    }

private:
    static Control* with_handle(long handle) { return dynamic_cast<Control*>(host::control_with_handle(handle)); }
    long ilhandle = -1;
};
