#pragma once

#include <QByteArray>
#include <QRandomGenerator>
#include <atomic>
#include <chrono>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

/// Stands between the program and its database server on this computer. It keeps the requests that the program waits
/// for, also those on an encrypted connection, delays them when asked, and cuts the connection where a test wants it.
///
///     cut_proxy proxy{server_port};
///     ... connect to proxy.port() ...
///     proxy.cut(3, cut_proxy::after);   // the third request from now is done by the server, but never answered
class cut_proxy {
public:
    explicit cut_proxy(int server_port);
    ~cut_proxy();

    int port() const { return port_; }

    /// The texts of all requests so far, one for each time the program waited: a statement with its values is one.
    /// Signing in is not among them.
    std::vector<QByteArray> requests() const;
    /// How many COMMITs the program has sent a second after its last statement. It waits for no answer to these, so
    /// they are not among the requests.
    int idle_commits() const { return idle_commits_; }
    void set_delay(std::chrono::milliseconds delay) { delay_ = delay; }

    /// From now on the server is far away, and new connections carry so many bits a second. They may be encrypted: what
    /// they carry is only counted, not read.
    void move_away(std::chrono::milliseconds round_trip, int bits_per_second);
    /// Makes new connections bad: at random, one in so many parts of what they carry is cut in two, lost with the
    /// connection or held up for a while. Each side may learn that the connection is dead, or not. 0 = good connections
    /// again.
    void make_bad(quint32 seed, int one_in);
    struct traffic {
        long round_trips = 0, bytes = 0;
    };
    traffic carried() const { return {round_trips_, bytes_}; }

    /// From now on the server seems to know no encryption.
    void hide_encryption() { hides_encryption_ = true; }

    enum moment {
        before,          ///< the request never reaches the server, which ends the connection
        before_unheard,  ///< the same, but the server keeps the connection with all its locks
        after,           ///< the server has done the request, its answer never arrives
        silent,          ///< nothing passes any more, and neither side learns that the connection is dead
        outage,          ///< as `before`, and the next attempt to connect fails
        refused          ///< nothing is cut: the server is asked something that it can't do, and reports an error
    };
    /// Cuts once, at the n-th request from now, 1 being the next. 0 = never. `for_good`: no connection gets through
    /// until the server is made reachable again.
    void cut(int request, moment moment, bool for_good = false);
    /// The same at the next request that begins with a text such as "COMMIT". Empty = never.
    void cut_at(const QByteArray& request, moment moment, bool for_good = false);
    /// With false, all connections are cut when this returns.
    void set_reachable(bool reachable);
    /// While it is out of reach, the server answers each new connection with an error, as it does to an address that it
    /// has blocked.
    void block() { blocks_ = true; }

private:
    void accept_all();
    void serve(int program);
    void pass_slowly(int client, int server);
    void pass_badly(int client, int server);
    /// Notes a request, and returns how to cut the connection if it is the one to be cut.
    std::optional<moment> count(const QByteArray& packet);
    void end(int socket, bool silently);

    int server_port_, port_ = 0, listener_ = -1;
    std::atomic<bool> stop_ = false, reachable_ = true, hides_encryption_ = false, blocks_ = false;
    std::atomic<int> open_connections_ = 0, idle_commits_ = 0;
    std::atomic<int> turned_away_ = 0;  ///< so many more attempts to connect fail
    std::atomic<std::chrono::milliseconds> delay_{std::chrono::milliseconds{0}};
    std::atomic<int> bits_per_second_ = 0;  ///< 0 = no limit
    std::atomic<int> trouble_in_ = 0;       ///< one part in so many; 0 = none
    QRandomGenerator trouble_;
    std::atomic<long> round_trips_ = 0, bytes_ = 0;
    mutable std::mutex mutex_;
    std::vector<QByteArray> requests_;
    std::size_t cut_at_ = 0;
    std::atomic<moment> moment_ = before;
    QByteArray cut_at_text_;
    bool for_good_ = false;
    std::vector<int> silent_;  ///< sockets of cut connections that the other end still takes for open
    std::vector<std::thread> connections_;
    std::thread acceptor_;
};
