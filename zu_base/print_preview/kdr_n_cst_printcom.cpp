/*
 * Builds short byte sequences for the printer and sends them to a raw job. Commands with a number
 * go through command(), which checks the range first, and single control codes go through
 * repeat(). A job is opened first, takes the commands in the order of the calls, and is closed
 * last.
 */
#include "zu_base/print_preview/kdr_n_cst_printcom.h"

#include "host/printing/raw_print.h"

namespace {

// The first two only lead a longer sequence; the other four are sent alone.
constexpr char escape = 27, chinese = 28, bell = 7, line_feed = 10, form_feed = 12, carriage_return = 13;
constexpr int failure = return_codes::failure, success = return_codes::success;

/// A command with a number behind it, which has to be in the range.
int command(long job, char prefix, char letter, int number, int least, int most) {
    // A number out of range sends nothing. Otherwise it goes out as one raw byte, not as digits: a
    // page length of 66 becomes 27, 'C', 66. The highest limit used here, 127, still fits a signed
    // char.
    return number < least || number > most
               ? failure
               : host::send_raw(job, QByteArray{}.append(prefix).append(letter).append(static_cast<char>(number)));
}

int repeat(long job, char code, int times) {
    // A count of zero or less is a failure. One failed byte doesn't stop the loop: if the second
    // of three fails, the third is still sent, but the result stays failure.
    int result = times > 0 ? success : failure;
    for (int i = 0; i < times; ++i)
        if (host::send_raw(job, QByteArray{1, code}) != success)
            result = failure;
    return result;
}

}  // namespace

long kdr_n_cst_printcom::of_printstart(const QString& as_jobname) {
    return host::open_raw_job(as_jobname);
}

int kdr_n_cst_printcom::of_printclose(long li_printjob) {
    return host::close_raw_job(li_printjob);
}

int kdr_n_cst_printcom::of_printinit(long ll_printjob) {
    // The carriage return follows only when the reset was accepted.
    return host::send_raw(ll_printjob, "\x1b@") == success ? of_printenter(ll_printjob) : failure;
}

int kdr_n_cst_printcom::of_printdirection(long ll_printjob, int li_printdirection) {
    return command(ll_printjob, escape, 'U', li_printdirection, 0, 1);
}

int kdr_n_cst_printcom::of_printfont(long ll_printjob, int li_printfont) {
    return command(ll_printjob, chinese, 'k', li_printfont, 0, 3);
}

int kdr_n_cst_printcom::of_printlang(long ll_printjob, const QString& li_printlang) {
    // The comparison is case-sensitive, so "cn" is a failure.
    return li_printlang == "CN"   ? host::send_raw(ll_printjob, "\x1c&")
           : li_printlang == "EN" ? host::send_raw(ll_printjob, "\x1c.")
                                  : failure;
}

int kdr_n_cst_printcom::of_printmass(long ll_printjob, int li_printmass) {
    return command(ll_printjob, escape, 'x', li_printmass, 0, 1);
}

int kdr_n_cst_printcom::of_printspeed(long ll_printjob, int li_printspeed) {
    return command(ll_printjob, chinese, 'x', li_printspeed, 0, 1);
}

int kdr_n_cst_printcom::of_printpagelen(long ll_printjob, int li_printpagelen) {
    return command(ll_printjob, escape, 'C', li_printpagelen, 1, 127);
}

int kdr_n_cst_printcom::of_printbeep(long ll_printjob, int li_beeptime) {
    return repeat(ll_printjob, bell, li_beeptime);
}

int kdr_n_cst_printcom::of_printnewline(long ll_printjob, int li_linetime) {
    return repeat(ll_printjob, line_feed, li_linetime);
}

int kdr_n_cst_printcom::of_printformfeed(long ll_printjob, int li_pagetime) {
    return repeat(ll_printjob, form_feed, li_pagetime);
}

int kdr_n_cst_printcom::of_printenter(long ll_printjob) {
    return repeat(ll_printjob, carriage_return, 1);
}
