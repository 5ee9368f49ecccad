#pragma once

#include "zu_base/dwservices/kdr_n_base.h"

/// Commands for printers of the ESC/P kind, with those for Chinese characters. `of_printstart` returns the number of
/// the job, which all others take. They return 1, or -1 when the printer did not get the command or there is none for
/// the value.
class kdr_n_cst_printcom : public host::object, public return_codes {
public:
    long of_printstart(const QString& as_jobname);
    int of_printclose(long li_printjob);

    int of_printinit(long ll_printjob);
    int of_printdirection(long ll_printjob, int li_printdirection);   ///< 1 in one direction only
    int of_printfont(long ll_printjob, int li_printfont);             ///< 0 to 3
    int of_printlang(long ll_printjob, const QString& li_printlang);  ///< CN or EN
    int of_printmass(long ll_printjob, int li_printmass);             ///< 0 draft, 1 letter
    int of_printspeed(long ll_printjob, int li_printspeed);           ///< 0 or 1
    int of_printpagelen(long ll_printjob, int li_printpagelen);       ///< 1 to 127 lines
    int of_printbeep(long ll_printjob, int li_beeptime);
    int of_printnewline(long ll_printjob, int li_linetime);
    int of_printformfeed(long ll_printjob, int li_pagetime);
    int of_printenter(long ll_printjob);
};
