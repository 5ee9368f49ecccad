/*
 * Asks CUPS for printers and their papers and hands documents over to it, through a table of four
 * functions that the loader finds by its symbol. Apart from media_name, which needs no server,
 * each goes through ask, which runs the question in its own thread with its own connection and
 * waits for a limited time. The thread may outlive the wait, so a question owns whatever it uses.
 * For a print order, a shared stage settles whether a late thread may still send the document.
 */
#include "host/printing/print_server.h"

#include <cups/cups.h>

#include <QPageSize>
#include <atomic>
#include <chrono>
#include <future>
#include <thread>

#include "host/window/waiting.h"

namespace host {
namespace {

using namespace std::chrono_literals;
using clock = std::chrono::steady_clock;

// A receipt needs one of each, and the till has to work again within ten seconds.
constexpr auto for_printers = 4s, for_order = 5s;

/// Nothing is asked before this time: a click asks several times, and would wait for a silent server each time.
clock::time_point silent_until;

// Returns null when the server can't be reached; otherwise the caller has to close the connection.
// CUPS keeps the password callback per thread, so it is set here, in the thread that asks.
http_t* connect() {
    cupsSetPasswordCB2([](const char*, http_t*, const char*, const char*, void*) -> const char* { return nullptr; },
                       nullptr);  // CUPS would ask for the password in the terminal
    constexpr int seconds = 30;   // after which CUPS gives up, and the thread ends
    // httpConnect2 takes its timeout in milliseconds, httpSetTimeout in seconds.
    http_t* connection =
        httpConnect2(cupsServer(), ippPort(), nullptr, AF_UNSPEC, cupsEncryption(), 1, seconds * 1000, nullptr);
    if (connection)
        httpSetTimeout(connection, seconds, nullptr, nullptr);
    return connection;
}

/// Asks the print server in a new thread. That isn't stopped when the time is over, because a search for the server's
/// address can't be: it ends by itself.
template <class Answer>
std::optional<Answer> ask(std::chrono::seconds patience, std::function<std::optional<Answer>(http_t*)> question) {
    // An empty result can mean that the server was silent a moment ago, that there was no
    // connection, that the question found no answer, or that time ran out.
    if (clock::now() < silent_until)
        return {};
    std::packaged_task<std::optional<Answer>()> task{[question = std::move(question)]() -> std::optional<Answer> {
        http_t* connection = connect();
        if (!connection)
            return {};
        auto answer = question(connection);
        httpClose(connection);
        return answer;
    }};
    // The future has to be taken before the task is moved into the thread. Unlike one from
    // std::async, it doesn't wait for the thread when it is destroyed, so leaving early works.
    auto answer = task.get_future();
    std::thread{std::move(task)}.detach();
    bool in_time = false;
    wait_for([&] { in_time = answer.wait_for(patience) == std::future_status::ready; }, "正在等待打印机 ...");
    if (in_time)
        return answer.get();
    // Only running out of time starts the pause, not a quick failure. After a wait of 4 s,
    // questions within the next second return empty at once.
    silent_until = clock::now() + 1s;
    return {};
}

/// Turns what the print server reports into the usual bits of a printer's status.
int status_of(const QString& reasons) {
    // The reasons are matched as parts of the text, so a suffix doesn't matter:
    // `media-jam-error,door-open-report` gives 0x8, 0x2 and 0x400000, together 0x40000a.
    constexpr std::pair<const char*, int> bits[] = {
        {"paused", printer::paused}, {"-error", 0x2},        {"media-jam", 0x8},       {"media-empty", 0x10},
        {"offline", 0x80},           {"toner-low", 0x20000}, {"toner-empty", 0x40000}, {"door-open", 0x400000}};
    int status = 0;
    for (const auto& [reason, bit] : bits) status |= reasons.contains(reason) ? bit : 0;
    return status;
}

// CUPS gives sizes in hundredths of a millimetre: 21000 by 29700 is 210 by 297 mm, A4, with the
// Windows number 9. A size without such a number becomes own_size.
int number_of(const pwg_media_t& size) {
    const int number = QPageSize{QSizeF{size.width / 100.0, size.length / 100.0}, QPageSize::Millimeter}.windowsId();
    return number > 0 ? number : printer_settings::own_size;
}

// The request passes to cupsDoRequest, which frees it, so callers must not delete it.
ipp_t* request_for(const QByteArray& printer, ipp_op_t operation) {
    char address[HTTP_MAX_URI];
    httpAssembleURIf(HTTP_URI_CODING_ALL, address, sizeof address, "ipp", nullptr, "localhost", ippPort(),
                     "/printers/%s", printer.data());
    ipp_t* request = ippNewRequest(operation);
    ippAddString(request, IPP_TAG_OPERATION, IPP_TAG_URI, "printer-uri", nullptr, address);
    ippAddString(request, IPP_TAG_OPERATION, IPP_TAG_NAME, "requesting-user-name", nullptr, cupsUser());
    return request;
}

// Fills in what the list of printers already tells; papers and sheet are left to add_papers. An
// option that is absent gives an empty string, and so status 0 and false.
printer described(const cups_dest_t& found) {
    const auto known = [&](const char* name) {
        return QString::fromUtf8(cupsGetOption(name, found.num_options, found.options));
    };
    return {.name = QString::fromUtf8(found.name),
            .driver = known("printer-make-and-model"),
            .port = known("device-uri"),
            .status = status_of(known("printer-state-reasons")),
            .remote = (known("printer-type").toUInt() & CUPS_PRINTER_REMOTE) != 0,
            .shared = known("printer-is-shared") == "true"};
}

/// False when the server says nothing about this printer.
bool add_papers(printer& one, http_t* connection, const cups_dest_t& found) {
    const QByteArray name = found.name;
    ipp_t* request = request_for(name, IPP_OP_GET_PRINTER_ATTRIBUTES);
    constexpr const char* wanted[] = {"media-default", "media-col-default", "media-supported"};
    ippAddStrings(request, IPP_TAG_OPERATION, IPP_TAG_KEYWORD, "requested-attributes", std::size(wanted), nullptr,
                  wanted);
    // The answer may be null. The CUPS getters then return null or 0, so the code below runs
    // through and the printer gets just the own size.
    ipp_t* known = cupsDoRequest(connection, request, "/printers/" + name);
    const auto attribute = [&](const char* of_it) { return ippFindAttribute(known, of_it, IPP_TAG_ZERO); };

    auto* sizes = attribute("media-supported");
    for (int i = 0; i < ippGetCount(sizes); ++i) {
        const char* size = ippGetString(sizes, i, nullptr);
        one.any_length = one.any_length || QByteArrayView{size}.startsWith("custom_max_");
        // Sizes without a number of their own are left out here, because one entry for own_size is
        // added after the loop.
        if (const auto* paper = pwgMediaForPWG(size); paper && number_of(*paper) != printer_settings::own_size)
            one.papers.push_back(number_of(*paper));
    }
    one.papers.push_back(printer_settings::own_size);

    const char* usual = cupsGetOption(CUPS_MEDIA, found.num_options, found.options);  // as this user has set it
    if (!usual)
        usual = ippGetString(attribute("media-default"), 0, nullptr);
    const auto* paper = usual ? pwgMediaForPWG(usual) : nullptr;
    // The default may have an older name such as `A4` in place of `iso_a4_210x297mm`.
    if (usual && !paper)
        paper = pwgMediaForLegacy(usual);
    if (paper) {
        const auto edge = [&](const char* side) {
            return ippGetInteger(attribute(QByteArray{"media-col-default/media-"} + side + "-margin"), 0) / 100.0;
        };
        // Left and right share one margin, the larger: 4.23 and 6 mm give 6. The sheet is in
        // millimetres and the settings are in tenths, so a width of 21000 becomes 210 and then
        // 2100.
        one.sheet = {paper->width / 100.0, paper->length / 100.0, std::max(edge("left"), edge("right")), edge("top"),
                     edge("bottom")};
        one.settings.paper = number_of(*paper);
        one.settings.width = qRound(one.sheet.width * 10);
        one.settings.length = qRound(one.sheet.height * 10);
    }
    // Not earlier, since `usual` and the margins may be read from this answer. Afterwards the
    // pointer is only compared with null.
    ippDelete(known);
    // IPP status codes below this one mean success.
    return known && cupsLastError() < IPP_STATUS_REDIRECTION_OTHER_SITE;
}

/// Returns the job's number; 0 when the server has refused it.
int create_job(http_t* connection, const print_order& order, const QByteArray& printer, const QByteArray& title) {
    ipp_t* request = request_for(printer, IPP_OP_CREATE_JOB);
    ippAddString(request, IPP_TAG_OPERATION, IPP_TAG_NAME, "job-name", nullptr, title.data());
    cups_option_t* options = nullptr;
    int count = 0;
    // cupsAddOption may move the array and returns the new count, so both are carried from one
    // call to the next.
    for (const auto& [name, value] : order.options) count = cupsAddOption(name, value, count, &options);
    cupsEncodeOptions2(request, count, options, IPP_TAG_JOB);
    cupsFreeOptions(count, options);
    ipp_t* response = cupsDoRequest(connection, request, "/printers/" + printer);
    // A missing answer or one without a job number also gives 0, and so counts as refused.
    const int job = ippGetInteger(ippFindAttribute(response, "job-id", IPP_TAG_INTEGER), 0);
    ippDelete(response);
    return job;
}

delivery send_document(http_t* connection, const print_order& order, const QByteArray& printer, int job,
                       const QByteArray& title) {
    // The final 1 marks this as the job's last document. Any status but `continue` means that the
    // server doesn't want the data, so nothing has been sent yet.
    if (cupsStartDocument(connection, printer, job, title, order.format, 1) != HTTP_STATUS_CONTINUE)
        return delivery::refused;
    cupsWriteRequestData(connection, order.document.data(), static_cast<std::size_t>(order.document.size()));
    // Not cupsFinishDocument: when the answer is lost, that returns the status of the request before.
    if (ipp_t* response = cupsGetResponse(connection, "/printers/" + printer)) {
        const auto status = ippGetStatusCode(response);
        ippDelete(response);
        return status < IPP_STATUS_REDIRECTION_OTHER_SITE ? delivery::taken : delivery::refused;
    }
    // Without an IPP answer, an HTTP error such as 401 is still a refusal. Otherwise the document
    // may have arrived, and the caller must not be told that it failed.
    return httpGetStatus(connection) >= HTTP_STATUS_BAD_REQUEST ? delivery::refused : delivery::unanswered;
}

std::optional<std::vector<printer>> ask_for_printers() {
    return ask<std::vector<printer>>(for_printers, [](http_t* connection) {
        std::vector<printer> all;
        cups_dest_t* found = nullptr;
        const int count = cupsGetDests2(connection, &found);
        // No printers with `not found` is a real answer, an empty list. With any other status the
        // server hasn't answered.
        if (count == 0 && cupsLastError() != IPP_STATUS_ERROR_NOT_FOUND)
            return std::optional<std::vector<printer>>{};
        for (auto* one = found; one != found + count; ++one) {
            // An instance is another set of saved options for the same printer, which would appear
            // twice under one name.
            if (one->instance)
                continue;
            // A printer that isn't asked below keeps an empty paper list, for which the dialog
            // offers the printer's own setting.
            all.push_back(described(*one));
            // A printer that was only seen in the network isn't asked for its papers: that would install it.
            if (cupsGetOption("printer-uri-supported", one->num_options, one->options))
                add_papers(all.back(), connection, *one);
        }
        cupsFreeDests(count, found);
        return std::optional{std::move(all)};
    });
}

// An empty name asks for the default printer.
std::optional<printer> ask_for_printer(const QString& name) {
    return ask<printer>(for_printers, [name = name.toUtf8()](http_t* connection) -> std::optional<printer> {
        cups_dest_t* found = cupsGetNamedDest(connection, name.isEmpty() ? nullptr : name.data(), nullptr);
        if (!found)
            return {};
        // This call installs a printer that was only seen in the network.
        if (!cupsGetOption("printer-uri-supported", found->num_options, found->options))
            cupsFreeDestInfo(cupsCopyDestInfo(connection, found));
        std::optional one = described(*found);
        // Stricter than the list, which keeps a printer without this answer: here the result is
        // empty, as if the server were silent.
        if (!add_papers(*one, connection, *found))
            one.reset();
        cupsFreeDests(1, found);
        return one;
    });
}

// Takes millimetres: 210 by 297 gives `iso_a4_210x297mm`, and a size that CUPS doesn't know gets a
// custom name. Both sides must be above 0, as CUPS returns null otherwise.
QByteArray media_name(QSizeF size) {
    return pwgMediaForSize(qRound(size.width() * 100), qRound(size.height() * 100))->pwg;
}

delivery hand_over(print_order order) {
    enum { preparing, sending, given_up };
    // Shared, because the thread may still use it after this function has returned.
    const auto stage = std::make_shared<std::atomic<int>>(preparing);
    const auto answer = ask<delivery>(for_order, [stage, order = std::move(order)](http_t* connection) {
        const auto printer = order.printer.toUtf8(), title = order.title.toUtf8();
        const int job = create_job(connection, order, printer, title);
        if (job == 0)
            return std::optional{delivery::refused};
        // Thread and caller each try to move the stage on from `preparing`, and the first one
        // wins. If the caller has given up while the job was being created, the exchange fails and
        // the job, still without a document, is cancelled.
        if (int now = preparing; !stage->compare_exchange_strong(now, sending)) {
            cupsCancelJob2(connection, printer, job, 1);  // a message has said that nothing is printed
            return std::optional{delivery::refused};
        }
        return std::optional{send_document(connection, order, printer, job, title)};
    });
    if (answer)
        return *answer;
    // If sending had begun, the document may still be printed, so the result is `unanswered`. If
    // not, this stops the thread from sending, and `refused` holds. That also covers a question
    // that was never asked or found no connection, where the stage is still `preparing`.
    return stage->exchange(given_up) == sending ? delivery::unanswered : delivery::refused;
}

}  // namespace
}  // namespace host

// The loader looks up this plain name with dlsym: `extern "C"` keeps it unmangled and makes the
// const visible outside the library. The functions are matched to the members of print_server by
// position.
extern "C" const host::print_server print_server{host::ask_for_printers, host::ask_for_printer, host::media_name,
                                                 host::hand_over};
