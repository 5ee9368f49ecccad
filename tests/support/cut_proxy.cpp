/*
 * A proxy on the loopback address that passes database connections on and disturbs them when a
 * test asks for it. One thread accepts, and each connection gets a thread in serve(), which relays
 * greeting and sign-in, then forwards answers and splits the program's bytes into packets, so that
 * count() can note each request and say whether to cut there. Slow and bad connections go to
 * pass_slowly() and pass_badly() instead, which move bytes without reading packets. Tests steer
 * all this from outside through atomics and through members under mutex_.
 */
#include "tests/support/cut_proxy.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <QFileInfo>
#include <array>
#include <deque>
#include <memory>
#include <utility>

#include "tests/support/demonstration_shop.h"

namespace {

sockaddr_in local(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

void send_at_once(int socket) {
    const int on = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
}

void send_all(int socket, const QByteArray& bytes) {
    for (qsizetype sent = 0; sent < bytes.size();) {
        // send() may take only a part, hence the loop. MSG_NOSIGNAL turns writing to a closed
        // connection into an error, where SIGPIPE would end the whole test program.
        const auto part = send(socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (part <= 0)
            return;
        sent += part;
    }
}

/// Empty at the end of the stream.
QByteArray receive(int socket) {
    std::array<char, 65536> bytes;
    const auto length = recv(socket, bytes.data(), bytes.size(), 0);
    // An error gives -1, which is raised to 0: callers see a broken connection as the end of the
    // stream.
    return {bytes.data(), std::max<ssize_t>(length, 0)};
}

/// One end of a connection, to the program or to the server. When the program asks for it, both ends are encrypted:
/// between them the proxy can read the requests.
class side {
public:
    explicit side(int socket) : socket{socket} {}

    // The end that faces the program plays the server and shows the shop's certificate; the other
    // end plays the client. SSL_new() takes its own reference to the context, which may therefore
    // go at the end of this method.
    bool encrypt(bool as_server) {
        const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context{SSL_CTX_new(TLS_method()), SSL_CTX_free};
        if (as_server) {
            const QString certificate = demonstration_shop().authority;
            const QString key = QFileInfo{certificate}.path() + "/key.pem";
            SSL_CTX_use_certificate_file(context.get(), qPrintable(certificate), SSL_FILETYPE_PEM);
            SSL_CTX_use_PrivateKey_file(context.get(), qPrintable(key), SSL_FILETYPE_PEM);
        } else {
            // TLS 1.3 also sends tickets: they would look like an answer, for which SSL_read would then wait.
            SSL_CTX_set_max_proto_version(context.get(), TLS1_2_VERSION);
        }
        encryption_.reset(SSL_new(context.get()));
        SSL_set_fd(encryption_.get(), socket);
        return (as_server ? SSL_accept(encryption_.get()) : SSL_connect(encryption_.get())) == 1;
    }

    void send(const QByteArray& bytes) {
        if (!encryption_)
            send_all(socket, bytes);
        else if (!bytes.isEmpty())
            SSL_write(encryption_.get(), bytes.data(), static_cast<int>(bytes.size()));
    }

    /// Empty at the end of the stream.
    QByteArray receive() {
        if (!encryption_)
            return ::receive(socket);
        std::array<char, 65536> bytes;
        // A TLS record carries at most 16384 bytes, so one read takes it whole and leaves nothing
        // decrypted behind that poll() on the socket couldn't show.
        return {bytes.data(), std::max(SSL_read(encryption_.get(), bytes.data(), bytes.size()), 0)};
    }

    const int socket;

private:
    // Frees only the encryption. The socket stays open, since end() decides whether to close it or
    // to keep it silently.
    std::unique_ptr<SSL, decltype(&SSL_free)> encryption_{nullptr, SSL_free};
};

/// Waits a moment for either side to say something, and returns whether `one` did.
bool readable(const side& one, const side& other, int milliseconds = 10) {
    std::array<pollfd, 2> sides{{{one.socket, POLLIN, 0}, {other.socket, POLLIN, 0}}};
    poll(sides.data(), sides.size(), milliseconds);
    // Any event counts, also a hang-up or an error: the receive() that follows then reports the
    // end of the stream.
    return sides[0].revents != 0;
}

/// A packet: three bytes length, its number within the exchange, the content.
qsizetype packet_size(const QByteArray& bytes) {
    // Without the cast, bytes from 0x80 on would count as negative. The length comes lowest byte
    // first: 5, 1, 0 means 5 + 256, and with the header the packet has 265 bytes.
    const auto byte = [&](int at) { return static_cast<unsigned char>(bytes[at]); };
    return 4 + byte(0) + (byte(1) << 8) + (byte(2) << 16);
}
bool has_packet(const QByteArray& bytes) {
    return bytes.size() >= 4 && bytes.size() >= packet_size(bytes);
}
QByteArray take_packet(QByteArray& bytes) {
    const QByteArray packet = bytes.first(packet_size(bytes));
    bytes.remove(0, packet.size());
    return packet;
}

/// Whether the program waits for an answer to a packet. Signing in doesn't count, nor does the execution of a statement
/// that is sent together with its preparation.
bool is_request(const QByteArray& packet) {
    enum : char { quit = 1, execute = 23, close_statement = 25 };
    // A number other than 0 continues an exchange that has already begun. The test for the size
    // also guards packet[4] below, which a packet without content doesn't have.
    const bool signing_in = packet[3] != 0 || packet.size() < 5;
    return !signing_in && packet[4] != quit && packet[4] != close_statement &&
           !(packet[4] == execute && packet.sliced(5, 4) == "\xff\xff\xff\xff");
}

/// The same request with a text that no server knows.
QByteArray nonsense(const QByteArray& packet) {
    // Header and command byte stay, and the text is filled up or cut to the old length, so the
    // length in the header still holds: ten bytes of text become "refused" and three blanks, four
    // become "refu".
    return packet.first(5) + QByteArray{"refused"}.leftJustified(packet.size() - 5, ' ', true);
}

/// Reads the program's answer to the greeting: its account, or the shorter request for encryption. What was received of
/// the account stays in `received`, to be passed on.
bool begin(side& client, side& server, QByteArray& received) {
    received.resize(36);
    if (recv(client.socket, received.data(), received.size(), MSG_WAITALL) < received.size())
        return false;
    // The request for encryption has exactly 36 bytes, 4 of header and 32 of content. A longer
    // packet is the account, whose rest the loop in serve() still collects.
    if (packet_size(received) > received.size())
        return true;
    // The server must have the request before its handshake begins. The exchange empties
    // `received`, or serve() would send these bytes a second time.
    server.send(std::exchange(received, {}));
    return client.encrypt(true) && server.encrypt(false);
}

/// Clears the flag that the server can encrypt. The flags follow its version, the connection's number and eight bytes
/// for the password.
QByteArray without_encryption(QByteArray greeting) {
    constexpr int version = 5;
    // With a version of 6 characters the zero is at 11, the connection's number at 12 to 15, the
    // password bytes at 16 to 23, a filler at 24 and the flags from 25. Encryption is 0x0800,
    // which is bit 8 of the second flag byte, at 11 + 15 = 26.
    greeting[greeting.indexOf('\0', version) + 15] &= ~8;
    return greeting;
}

/// Error 1129, in place of a greeting.
QByteArray blocked() {
    const QByteArray error =
        "\xff\x69\x04Host '10.0.0.7' is blocked because of many connection errors; unblock with 'mariadb-admin "
        "flush-hosts'";
    // The length goes into a single byte, so the error has to stay below 256 bytes. The three
    // zeros are the rest of the length and the packet's number.
    return QByteArray{1, static_cast<char>(error.size())} + QByteArray{3, '\0'} + error;
}

}  // namespace

cut_proxy::cut_proxy(int server_port) : server_port_{server_port} {
    listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address = local(0);
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 16);
    // Port 0 let the system choose a free port; this reads back which one. The thread starts last,
    // when the listener and all members are ready for it.
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    acceptor_ = std::thread{[this] { accept_all(); }};
}

cut_proxy::~cut_proxy() {
    stop_ = true;
    // The acceptor goes first, as it alone adds to connections_. The connections go next, as they
    // may still add to silent_, whose sockets are closed after that.
    acceptor_.join();
    for (std::thread& connection : connections_) connection.join();
    for (const int socket : silent_) close(socket);
    close(listener_);
}

std::vector<QByteArray> cut_proxy::requests() const {
    const std::lock_guard lock{mutex_};
    return requests_;
}

void cut_proxy::cut(int request, moment moment, bool for_good) {
    const std::lock_guard lock{mutex_};
    // After five requests, cut(3) gives 8, which count() compares with the size after adding. The
    // size is then at least 1, so 0 never matches.
    cut_at_ = request > 0 ? requests_.size() + request : 0;
    moment_ = moment;
    for_good_ = for_good;
}

void cut_proxy::cut_at(const QByteArray& request, moment moment, bool for_good) {
    const std::lock_guard lock{mutex_};
    cut_at_text_ = request;
    moment_ = moment;
    for_good_ = for_good;
}

void cut_proxy::move_away(std::chrono::milliseconds round_trip, int bits_per_second) {
    delay_ = round_trip;
    bits_per_second_ = bits_per_second;
}

void cut_proxy::make_bad(quint32 seed, int one_in) {
    const std::lock_guard lock{mutex_};
    trouble_.seed(seed);
    trouble_in_ = one_in;
}

void cut_proxy::set_reachable(bool reachable) {
    reachable_ = reachable;
    while (!reachable && open_connections_ > 0) std::this_thread::sleep_for(std::chrono::milliseconds{1});
}

void cut_proxy::accept_all() {
    while (!stop_) {
        pollfd waiting{listener_, POLLIN, 0};
        // Waits 10 ms at most, so that stop_ is noticed even when nobody connects.
        if (poll(&waiting, 1, 10) <= 0)
            continue;
        const int client = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
        if (turned_away_ > 0) {
            --turned_away_;
            end(client, false);
        } else if (reachable_) {
            // Counted before the thread exists, so that set_reachable() also waits for a
            // connection whose thread has not begun to run.
            ++open_connections_;
            connections_.emplace_back([this, client] {
                serve(client);
                --open_connections_;
            });
        } else {
            if (blocks_)
                send_all(client, blocked());
            end(client, moment_ == silent);
        }
    }
}

void cut_proxy::serve(int program) {
    side client{program}, server{socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)};
    const sockaddr_in address = local(server_port_);
    bool open = connect(server.socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    send_at_once(client.socket);
    send_at_once(server.socket);
    // pass_badly() ends both sockets itself, hence the return. pass_slowly() leaves them open for
    // the calls of end() at the bottom.
    if (trouble_in_ > 0)
        return pass_badly(client.socket, server.socket);
    if (bits_per_second_ > 0) {
        pass_slowly(client.socket, server.socket);
        open = false;
    }
    QByteArray received;
    if (open) {
        const QByteArray greeting = server.receive();
        client.send(hides_encryption_ && !greeting.isEmpty() ? without_encryption(greeting) : greeting);
        open = begin(client, server, received);
    }
    std::optional<moment> cut;
    while (open && !cut && !stop_ && reachable_) {
        // Either side ends the wait, but only the first one named is read, so neither has to wait
        // for the other's timeout.
        if (readable(server, client)) {
            const QByteArray answer = server.receive();
            client.send(answer);
            open = !answer.isEmpty();
        }
        if (open && readable(client, server)) {
            const QByteArray part = client.receive();
            open = !part.isEmpty();
            received += part;
        }
        // One read may bring several packets or a piece of one; an incomplete rest stays in
        // `received` for the next round.
        while (!cut && has_packet(received)) {
            QByteArray packet = take_packet(received);
            if (packet.endsWith("/* meanwhile */"))
                ++idle_commits_;
            else if (is_request(packet))
                cut = count(packet);
            if (cut == refused) {
                packet = nonsense(packet);
                cut.reset();
            }
            // Only `after` lets the request through that is cut at. `refused` has been reset
            // above, so its changed packet goes out and the connection lives on.
            if (!cut || cut == after)
                server.send(packet);
        }
    }
    if (cut == after) {
        // The execution of a prepared statement comes right behind its preparation. The server does what it has got,
        // then it closes the connection.
        if (received.isEmpty() && readable(client, client, 100))
            received = client.receive();
        server.send(received);
        shutdown(server.socket, SHUT_WR);
        // The answers are thrown away. Because this runs until the server closes, the program
        // learns of the cut only when the server is done.
        while (!server.receive().isEmpty()) {
        }
    }
    end(client.socket, cut == silent);
    end(server.socket, cut == silent || cut == before_unheard);
}

void cut_proxy::pass_slowly(int client, int server) {
    using clock = std::chrono::steady_clock;
    struct way {
        int from, to;
        std::deque<std::pair<clock::time_point, QByteArray>> travelling = {};  ///< and when each part arrives
        clock::time_point free = {};                                           ///< when the next part can be sent
    };
    std::array<way, 2> ways{{{client, server}, {server, client}}};
    bool asked = false;
    for (bool open = true; open && !stop_;) {
        auto next = clock::now() + std::chrono::milliseconds{10};
        for (const way& way : ways)
            if (!way.travelling.empty())
                next = std::min(next, way.travelling.front().first);
        std::array<pollfd, 2> sides{{{client, POLLIN, 0}, {server, POLLIN, 0}}};
        // ppoll() takes nanoseconds, where poll() would round to milliseconds. A part already due
        // would give a negative time, which is an error.
        const timespec patience{0, std::max<long>((next - clock::now()).count(), 0)};
        ppoll(sides.data(), sides.size(), &patience, nullptr);
        for (std::size_t i = 0; i < ways.size(); ++i) {
            auto& [from, to, travelling, free] = ways[i];
            if (sides[i].revents != 0) {
                const QByteArray part = receive(from);
                open &= !part.isEmpty();
                bytes_ += part.size();
                // A part starts when the line is free: 1000 bytes at 8,000,000 bits a second
                // occupy it for 1,000,000 ns. Half the round trip is added for the way, without
                // occupying the line.
                free = std::max(free, clock::now()) +
                       std::chrono::nanoseconds{part.size() * 8'000'000'000 / bits_per_second_};
                travelling.emplace_back(free + delay_.load() / 2, part);
                // Set by what the program sends and cleared by the first part that reaches it, so
                // a question in several parts still counts as one round trip.
                asked |= from == client;
            }
            for (; !travelling.empty() && travelling.front().first <= clock::now(); travelling.pop_front()) {
                if (to == client)
                    round_trips_ += std::exchange(asked, false);
                send_all(to, travelling.front().second);
            }
        }
    }
}

void cut_proxy::pass_badly(int client, int server) {
    const auto random = [this](int below) {
        const std::lock_guard lock{mutex_};
        // Draws from 0 to below - 1. With 0 it returns 1, which never means trouble, so make_bad()
        // with 0 also calms connections that are already open.
        return below > 0 ? trouble_.bounded(below) : 1;
    };
    while (!stop_ && reachable_) {
        std::array<pollfd, 2> sides{{{client, POLLIN, 0}, {server, POLLIN, 0}}};
        poll(sides.data(), sides.size(), 10);
        for (const auto& [from, to] : {std::pair{0, server}, {1, client}}) {
            if (sides[from].revents == 0)
                continue;
            const QByteArray part = receive(sides[from].fd);
            const bool trouble = part.isEmpty() || random(trouble_in_) == 0;
            // A quarter of the troubles only delays the part, by less than 1.5 seconds; the others
            // end the connection.
            const bool held_up = trouble && !part.isEmpty() && random(4) == 0;
            if (held_up)
                std::this_thread::sleep_for(std::chrono::milliseconds{random(1500)});
            if (!trouble || held_up) {
                send_all(to, part);
                continue;
            }
            send_all(to, part.first(random(static_cast<int>(part.size()) + 1)));
            for (const int socket : {client, server}) {
                // Lingering for 0 seconds makes close() send a reset in place of an orderly end.
                // Each socket draws for itself, so the two sides may learn different things.
                const linger reset{static_cast<int>(random(2)), 0};
                setsockopt(socket, SOL_SOCKET, SO_LINGER, &reset, sizeof reset);
                end(socket, !part.isEmpty() && random(3) == 0);
            }
            return;
        }
    }
    end(client, false);
    end(server, false);
}

void cut_proxy::end(int socket, bool silently) {
    const std::lock_guard lock{mutex_};
    if (silently)
        silent_.push_back(socket);
    else
        close(socket);
}

std::optional<cut_proxy::moment> cut_proxy::count(const QByteArray& packet) {
    // Waits before taking the lock, or other connections and the test would be held up too.
    std::this_thread::sleep_for(delay_.load());
    const std::lock_guard lock{mutex_};
    requests_.push_back(packet.sliced(5));
    const bool is_meant = !cut_at_text_.isEmpty() && requests_.back().startsWith(cut_at_text_);
    if (requests_.size() != cut_at_ && !is_meant)
        return {};
    // Clearing the text makes the cut happen once. The number needs no reset, since requests_ only
    // grows.
    if (is_meant)
        cut_at_text_.clear();
    reachable_ = !for_good_;
    turned_away_ = moment_ == outage ? 1 : 0;
    return moment_;
}
