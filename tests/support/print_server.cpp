/*
 * Plays a CUPS server on a local port, so that print jobs end up in memory. One thread accepts
 * connections and serves them one after the other: serve() reads a request with its document,
 * answer() records it and builds the response. The test changes the paper and reads the jobs from
 * its own thread, so these are guarded by `mutex_`, while the simple switches are atomic. The
 * constructor has to run before the program first asks for printers, because it names the server
 * through the environment.
 */
#include "tests/support/print_server.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <QUrl>

#include "tests/support/fail_row.h"

print_server::print_server() : listener_{socket(AF_INET, SOCK_STREAM, 0)} {
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    if (bind(listener_, reinterpret_cast<sockaddr*>(&place), size) || listen(listener_, 9))
        fail_row("there should be a port for the print server");
    // The port was left at 0, which lets the system pick a free one; only now can its number be
    // read.
    getsockname(listener_, reinterpret_cast<sockaddr*>(&place), &size);
    qputenv("CUPS_SERVER", "127.0.0.1:" + QByteArray::number(ntohs(place.sin_port)));
    thread_ = std::thread{[this] {
        while (http_t* connection = httpAcceptConnection(listener_, 1)) serve(connection);
    }};
}

print_server::~print_server() {
    // Shutting down both sockets wakes the thread from a blocking accept or read, so that join()
    // returns. The listener is closed only after that, while no one uses its number any more, and
    // `unanswered_` then belongs to this thread alone.
    shutdown(listener_, SHUT_RDWR);
    shutdown(connection_, SHUT_RDWR);
    thread_.join();
    close(listener_);
    for (http_t* connection : unanswered_) httpClose(connection);
}

void print_server::lay_in(const paper& paper) {
    const std::lock_guard lock{mutex_};
    paper_ = paper;
}

std::vector<print_server::job> print_server::jobs() const {
    const std::lock_guard lock{mutex_};
    auto done = jobs_;
    std::erase_if(done, [](const job& one) { return one.document.isEmpty(); });
    return done;
}

void print_server::hang(int request, std::chrono::seconds pause) {
    const std::lock_guard lock{mutex_};
    silent_in_ = request;
    pause_ = pause;
    silent_ = false;
}

void print_server::serve(http_t* connection) {
    connection_ = httpGetFd(connection);
    char path[1024];
    while (httpReadRequest(connection, path, sizeof path) == HTTP_STATE_POST) {
        while (httpUpdate(connection) == HTTP_STATUS_CONTINUE) {
        }
        // Such a client holds its document back until it is told to go on.
        if (httpGetExpect(connection) == HTTP_STATUS_CONTINUE)
            httpWriteResponse(connection, HTTP_STATUS_CONTINUE);
        ipp_t* request = ippNew();
        while (ippRead(connection, request) > IPP_STATE_IDLE && ippGetState(request) != IPP_STATE_DATA) {
        }
        QByteArray document;
        char some[4096];
        for (ssize_t size; (size = httpRead2(connection, some, sizeof some)) > 0;) document.append(some, size);

        ipp_t* response = answer(request, document);
        ippDelete(request);
        if (!response) {
            // The connection stays open, because closing it would tell the client at once that no
            // answer will come. The destructor closes it.
            unanswered_.push_back(connection);
            return;
        }
        httpClearFields(connection);
        httpSetField(connection, HTTP_FIELD_CONTENT_TYPE, "application/ipp");
        httpSetLength(connection, ippLength(response));
        httpWriteResponse(connection, HTTP_STATUS_OK);
        ippWrite(connection, response);
        httpFlushWrite(connection);
        ippDelete(response);
    }
    // Cleared before the close, as the system may give the same number to another file, which the
    // destructor must not shut down.
    connection_ = -1;
    httpClose(connection);
}

/// Null when there is to be no answer.
ipp_t* print_server::answer(ipp_t* request, const QByteArray& document) {
    const std::lock_guard lock{mutex_};
    const auto asked = [&](const char* name) {
        char text[1024] = "";
        if (auto* found = ippFindAttribute(request, name, IPP_TAG_ZERO))
            ippAttributeString(found, text, sizeof text);
        return QString::fromUtf8(text);
    };
    const auto operation = ippGetOperation(request);
    const auto printer = operation == IPP_OP_CUPS_GET_DEFAULT || operation == IPP_OP_CUPS_GET_PRINTERS
                             ? "Test"
                             : QUrl{asked("printer-uri")}.path().section('/', -1);
    if (operation == IPP_OP_CREATE_JOB && !refuses_) {
        auto& made = jobs_.emplace_back(job{printer, {}, {}});
        for (auto* one = ippFirstAttribute(request); one; one = ippNextAttribute(request))
            if (const char* name = ippGetName(one))
                made.options[name] = asked(name);
    }
    // Job numbers are the size of the list after adding, and no job is ever removed, so job 1 is
    // at index 0.
    if (operation == IPP_OP_SEND_DOCUMENT)
        jobs_[asked("job-id").toUInt() - 1].document = document;
    // Comes after the recording, so a job or document that gets no answer is kept all the same.
    // With 2 and no pause, the first request is answered, the second sets `silent_`, and it stays
    // set. With a pause the answer is merely late, and jobs(), lay_in() and hang() wait for the
    // mutex meanwhile.
    if (silent_in_ > 0 && --silent_in_ == 0) {
        silent_ = pause_ == pause_.zero();
        std::this_thread::sleep_for(pause_);
    }
    if (silent_)
        return nullptr;

    ipp_t* response = ippNewResponse(request);
    const auto text = [&](ipp_tag_t kind, const char* name, const char* value) {
        ippAddString(response, IPP_TAG_PRINTER, kind, name, nullptr, value);
    };
    if (operation == IPP_OP_CREATE_JOB) {
        if (refuses_)
            ippSetStatusCode(response, IPP_STATUS_ERROR_NOT_ACCEPTING_JOBS);
        else
            ippAddInteger(response, IPP_TAG_JOB, IPP_TAG_INTEGER, "job-id", static_cast<int>(jobs_.size()));
    }
    if (operation == IPP_OP_CREATE_JOB || operation == IPP_OP_SEND_DOCUMENT)
        return response;

    text(IPP_TAG_NAME, "printer-name", printer.toUtf8());
    text(IPP_TAG_URI, "printer-uri-supported", "ipp://localhost/printers/" + QUrl::toPercentEncoding(printer));
    text(IPP_TAG_KEYWORD, "printer-state-reasons", paused_ ? "paused" : "media-empty-warning");
    ippAddInteger(response, IPP_TAG_PRINTER, IPP_TAG_ENUM, "printer-type", CUPS_PRINTER_REMOTE);
    ippAddBoolean(response, IPP_TAG_PRINTER, "printer-is-shared", 1);

    if (!asked("requested-attributes").contains("media"))
        return response;
    // CUPS counts paper in hundredths of a millimetre: an edge of 6.35 becomes 635, and 210 by 297
    // becomes 21000 by 29700, which is found as "iso_a4_210x297mm".
    const auto fine = [](double millimetres) { return qRound(millimetres * 100); };
    const QByteArray usual = pwgMediaForSize(fine(paper_.width), fine(paper_.length))->pwg;
    text(IPP_TAG_KEYWORD, "media-default", usual);
    const QByteArray most = QString{"custom_max_%1x%2mm"}.arg(paper_.width).arg(paper_.longest).toLatin1();
    const char* sizes[] = {"custom_50x30mm_50x30mm", usual, "custom_min_10x10mm", most};
    // The last two names are the ends of a range of free sizes and are left out when `longest` is
    // 0. With a width of 80 and a longest sheet of 3000, the upper end is "custom_max_80x3000mm".
    ippAddStrings(response, IPP_TAG_PRINTER, IPP_TAG_KEYWORD, "media-supported", paper_.longest > 0 ? 4 : 2, nullptr,
                  sizes);
    ipp_t* sheet = ippNew();
    for (const auto* side : {"left", "right", "top", "bottom"})
        ippAddInteger(sheet, IPP_TAG_PRINTER, IPP_TAG_INTEGER, QByteArray{"media-"} + side + "-margin",
                      fine(paper_.edge));
    ippAddCollection(response, IPP_TAG_PRINTER, "media-col-default", sheet);
    // Gives up only the reference held here; the response has its own.
    ippDelete(sheet);
    return response;
}
