#pragma once

#include <cups/cups.h>

#include <QHash>
#include <QString>
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>
#include <vector>

/// The print server of this program from now on. It has a printer of every name and keeps all jobs.
class print_server {
public:
    print_server();
    ~print_server();

    /// The paper in the printers, in millimetres. They leave `edge` free on each side, and take sheets up to `longest`;
    /// 0 = only this one.
    struct paper {
        double width, length, edge, longest = 0;
    };
    void lay_in(const paper& paper);

    struct job {
        QString printer;
        QHash<QString, QString> options;  ///< by the names of the protocol
        QByteArray document;              ///< complete
    };
    /// The jobs whose document has arrived.
    std::vector<job> jobs() const;
    void refuse_jobs(bool refuses) { refuses_ = refuses; }
    /// Paused printers take jobs, and keep them until they go on.
    void pause_printers(bool paused) { paused_ = paused; }

    /// The n-th request from now is read and never answered, nor is any other one after it. 0 = all are answered.
    void fall_silent(int request) { hang(request, {}); }
    /// The same, but only for a while.
    void hang(int request, std::chrono::seconds pause);

private:
    void serve(http_t* connection);
    ipp_t* answer(ipp_t* request, const QByteArray& document);

    std::thread thread_;
    int listener_ = -1;
    std::atomic<int> connection_ = -1;  ///< the one that is being served
    std::atomic<bool> refuses_ = false, paused_ = false;
    mutable std::mutex mutex_;
    paper paper_{210, 297, 6.35};
    std::vector<job> jobs_;
    int silent_in_ = 0;
    std::chrono::seconds pause_{};  ///< 0 = for good
    bool silent_ = false;
    std::vector<http_t*> unanswered_;
};
