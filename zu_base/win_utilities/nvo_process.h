#pragma once

#include <QString>

/// Starts one other program at a time, and watches it.
class nvo_process {
public:
    virtual ~nvo_process() = default;

    /// False while the program before still runs. Programs decide by themselves whether they show a window.
    virtual bool uf_createprocess(const QString& appname, bool ab_showwindow);
    virtual bool uf_isrunning();
    /// Returns after how many milliseconds the program had ended; -1 when it still runs after `il_maxtime`.
    virtual long uf_wait();
    virtual bool uf_destroyprocess();
    /// The handle of a window of this program, by its whole title; 0 = none.
    unsigned long uf_findwindow(const QString& as_windowname) const;

    long il_processid = 0;   ///< 0 = none
    long il_interval = 250;  ///< milliseconds between two checks
    long il_maxtime = 0;     ///< seconds to wait; 0 = not at all
    bool ib_destroy_after_wait = false;
    long sw_hide = 0, sw_normal = 1, sw_showdefault = 10;
};
