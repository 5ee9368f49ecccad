#include "tests/support/cut_proxy.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <deque>
#include <utility>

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
    return {bytes.data(), std::max<ssize_t>(length, 0)};
}

/// Waits a moment for either side to say something, and gives whether `side` did.
bool readable(int side, int other, int milliseconds = 10) {
    std::array<pollfd, 2> sides{{{side, POLLIN, 0}, {other, POLLIN, 0}}};
    poll(sides.data(), sides.size(), milliseconds);
    return sides[0].revents != 0;
}

/// A packet: three bytes length, its number within the exchange, the content.
qsizetype packet_size(const QByteArray& bytes) {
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

/// Whether the program waits for an answer to it. Signing in is not counted; the execution of a statement that was
/// prepared in the same breath belongs to the preparation.
bool is_request(const QByteArray& packet) {
    enum : char { quit = 1, execute = 23, close_statement = 25 };
    const bool signing_in = packet[3] != 0 || packet.size() < 5;
    return !signing_in && packet[4] != quit && packet[4] != close_statement &&
           !(packet[4] == execute && packet.sliced(5, 4) == "\xff\xff\xff\xff");
}

/// Without the mark that the server can encrypt. What it can do follows its version, the connection's number and eight
/// bytes for the password.
QByteArray without_encryption(QByteArray greeting) {
    constexpr int version = 5;
    greeting[greeting.indexOf('\0', version) + 15] &= ~8;
    return greeting;
}

}  // namespace

cut_proxy::cut_proxy(int server_port) : server_port_{server_port} {
    listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address = local(0);
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 16);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    acceptor_ = std::thread{[this] { accept_all(); }};
}

cut_proxy::~cut_proxy() {
    stop_ = true;
    acceptor_.join();
    for (std::thread& line : lines_) line.join();
    for (const int socket : silent_) close(socket);
    close(listener_);
}

std::vector<QByteArray> cut_proxy::requests() const {
    const std::lock_guard lock{mutex_};
    return requests_;
}

void cut_proxy::cut(int request, moment moment, bool for_good) {
    const std::lock_guard lock{mutex_};
    cut_at_ = request > 0 ? requests_.size() + request : 0;
    moment_ = moment;
    for_good_ = for_good;
}

void cut_proxy::move_away(std::chrono::milliseconds round_trip, int bits_per_second) {
    delay_ = round_trip;
    bits_per_second_ = bits_per_second;
}

void cut_proxy::set_reachable(bool reachable) {
    reachable_ = reachable;
    while (!reachable && open_lines_ > 0) std::this_thread::sleep_for(std::chrono::milliseconds{1});
}

void cut_proxy::accept_all() {
    while (!stop_) {
        pollfd waiting{listener_, POLLIN, 0};
        if (poll(&waiting, 1, 10) <= 0)
            continue;
        const int client = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
        if (reachable_) {
            ++open_lines_;
            lines_.emplace_back([this, client] {
                serve(client);
                --open_lines_;
            });
        } else {
            end(client, moment_ == silent);
        }
    }
}

void cut_proxy::serve(int client) {
    const int server = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const sockaddr_in address = local(server_port_);
    bool open = connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    send_at_once(client);
    send_at_once(server);
    if (bits_per_second_ > 0)
        pass_slowly(client, server);
    if (open && hides_encryption_)
        send_all(client, without_encryption(receive(server)));
    QByteArray received;
    std::optional<moment> cut;
    while (open && !cut && !stop_ && reachable_) {
        if (readable(server, client)) {
            const QByteArray answer = receive(server);
            send_all(client, answer);
            open = !answer.isEmpty();
        }
        if (open && readable(client, server)) {
            const QByteArray part = receive(client);
            open = !part.isEmpty();
            received += part;
        }
        while (!cut && has_packet(received)) {
            const QByteArray packet = take_packet(received);
            if (is_request(packet))
                cut = count(packet);
            if (!cut || cut == after)
                send_all(server, packet);
        }
    }
    if (cut == after) {
        // The execution of a prepared statement comes right behind it. The server does what it has got, then it ends.
        if (received.isEmpty() && readable(client, client, 100))
            received = receive(client);
        send_all(server, received);
        shutdown(server, SHUT_WR);
        while (!receive(server).isEmpty()) {
        }
    }
    end(client, cut == silent);
    end(server, cut == silent || cut == before_unheard);
}

void cut_proxy::pass_slowly(int client, int server) {
    using clock = std::chrono::steady_clock;
    struct way {
        int from, to;
        std::deque<std::pair<clock::time_point, QByteArray>> travelling = {};  ///< and when each part arrives
        clock::time_point free = {};                                           ///< when the line has taken what it got
    };
    std::array<way, 2> ways{{{client, server}, {server, client}}};
    bool asked = false;
    for (bool open = true; open && !stop_;) {
        auto next = clock::now() + std::chrono::milliseconds{10};
        for (const way& way : ways)
            if (!way.travelling.empty())
                next = std::min(next, way.travelling.front().first);
        std::array<pollfd, 2> sides{{{client, POLLIN, 0}, {server, POLLIN, 0}}};
        const timespec patience{0, std::max<long>((next - clock::now()).count(), 0)};
        ppoll(sides.data(), sides.size(), &patience, nullptr);
        for (std::size_t i = 0; i < ways.size(); ++i) {
            auto& [from, to, travelling, free] = ways[i];
            if (sides[i].revents != 0) {
                const QByteArray part = receive(from);
                open &= !part.isEmpty();
                bytes_ += part.size();
                free = std::max(free, clock::now()) +
                       std::chrono::nanoseconds{part.size() * 8'000'000'000 / bits_per_second_};
                travelling.emplace_back(free + delay_.load() / 2, part);
                asked |= from == client;
            }
            for (; !travelling.empty() && travelling.front().first <= clock::now(); travelling.pop_front()) {
                if (to == client)
                    trips_ += std::exchange(asked, false);
                send_all(to, travelling.front().second);
            }
        }
    }
}

void cut_proxy::end(int socket, bool silently) {
    const std::lock_guard lock{mutex_};
    if (silently)
        silent_.push_back(socket);
    else
        close(socket);
}

std::optional<cut_proxy::moment> cut_proxy::count(const QByteArray& packet) {
    std::this_thread::sleep_for(delay_.load());
    const std::lock_guard lock{mutex_};
    requests_.push_back(packet.sliced(5));
    if (requests_.size() != cut_at_)
        return {};
    reachable_ = !for_good_;
    return moment_;
}
