/*
 * Serves all ports and connections in rounds on one thread. Each round waits in poll, then runs
 * the work that other threads have posted, accepts connections, runs the delays that are due, and
 * lets each connection read and write. While the thread runs, ports, connections and delays are
 * only touched there, which is why they need no lock. Other threads get in through run, which
 * queues a function and wakes the poll with a byte in a pipe. Callbacks are part of a round, so a
 * slow one holds up everybody, and one that calls run, listen, hurry or closeAll would wait for
 * itself forever.
 */
#include "tools/servers/serverLoop.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <future>
#include <stdexcept>

namespace {

using Steady = std::chrono::steady_clock;
using Context = std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)>;

Context makeContext(const Certificate& certificate) {
    // The BIO reads straight from the text without copying it, so the text has to outlive it.
    // Here, each BIO only lives until its PEM function returns.
    const auto inMemory = [](const std::string& text) {
        return std::unique_ptr<BIO, decltype(&BIO_free)>(
            BIO_new_mem_buf(text.data(), static_cast<int>(text.size())), &BIO_free);
    };
    Context context(SSL_CTX_new(TLS_server_method()), &SSL_CTX_free);
    const std::unique_ptr<X509, decltype(&X509_free)> proof(
        PEM_read_bio_X509(inMemory(certificate.certificate).get(), nullptr, nullptr, nullptr), &X509_free);
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        PEM_read_bio_PrivateKey(inMemory(certificate.key).get(), nullptr, nullptr, nullptr), &EVP_PKEY_free);
    // The context takes its own references to both, so `proof` and `key` can be released at the
    // end of this function.
    if (!proof || !key || SSL_CTX_use_certificate(context.get(), proof.get()) != 1 ||
        SSL_CTX_use_PrivateKey(context.get(), key.get()) != 1)
        throw std::runtime_error("The server's certificate and key can't be used");
    return context;
}

} // namespace

// Owns the listening socket, so a port that listen gives up with an exception is closed as well.
// Without a certificate, `context` stays null and the connections are plain.
struct ServerLoop::Port {
    ~Port() { ::close(socket); }

    int socket;
    Receive receive;
    Context context{nullptr, &SSL_CTX_free};
};

// Collects outgoing bytes in `waiting` and moves them whenever the socket takes some. The socket
// never blocks, since a single slow client would otherwise stop the whole loop.
class ServerLoop::Connection final : public Peer {
public:
    Connection(int acceptedSocket, const Port& port) : socket(acceptedSocket), receive(port.receive) {
        const int on = 1;
        ::fcntl(socket, F_SETFL, O_NONBLOCK);
        ::setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        if (port.context) {
            ssl.reset(SSL_new(port.context.get()));
            SSL_set_fd(ssl.get(), socket);
            // There is no separate handshake: the first calls of SSL_read carry it out, over as
            // many rounds as it takes.
            SSL_set_accept_state(ssl.get());
            // After an unfinished SSL_write, OpenSSL expects the same buffer again. But `waiting`
            // may have grown and moved by then, which the second mode permits. The first one lets
            // a long text go out in parts.
            SSL_set_mode(ssl.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
        }
    }
    // SSL_set_fd leaves the ownership of the socket here, so SSL_free doesn't close it a second
    // time.
    ~Connection() override { ::close(socket); }

    void send(std::string_view bytes) override {
        if (!isClosing)
            waiting += bytes;
    }
    // Only sets a mark. write ends the connection once `waiting` is empty; until then, new bytes
    // to send are ignored and arriving ones are dropped.
    void closeWhenSent() override { isClosing = true; }

    pollfd interest() const {
        // Without POLLIN, a client that doesn't read its answers can't wake the loop again and
        // again. As `waiting` is full then, POLLOUT is set and tells when to go on.
        const int reading = canRead() ? POLLIN : 0;
        return {socket, static_cast<short>(waiting.empty() ? reading : reading | POLLOUT), 0};
    }
    // Reading comes first, so that an answer given in `receive` leaves in the same round.
    void step() { isOpen = isOpen && read() && write(); }
    bool hasEnded() const { return !isOpen; }

private:
    static constexpr int ENDED = 0;
    static constexpr int NOT_NOW = -1;
    // Checked before reading, not in send, so a single large answer may exceed it.
    static constexpr size_t MOST_WAITING = 1 << 20; // bytes

    // A client that sends requests without reading the answers has to wait until these have been sent.
    bool canRead() const { return waiting.size() < MOST_WAITING; }

    // Read and write as much as possible without waiting, and return whether the connection is still open.
    // Only one piece is read at a time, so that a client that never stops sending can't keep out the others.
    bool read() {
        if (!canRead())
            return true;
        // A TLS record holds at most 16 KiB of data, so one call takes a whole record. A rest
        // would stay inside OpenSSL, where poll can't see it.
        char piece[16 << 10];
        const int length = transfer([&] { return SSL_read(ssl.get(), piece, sizeof piece); },
                                    [&] { return ::recv(socket, piece, sizeof piece, 0); });
        if (length > 0 && !isClosing)
            receive(*this, {piece, static_cast<size_t>(length)});
        return length != ENDED;
    }
    bool write() {
        while (!waiting.empty()) {
            const int length = transfer(
                [&] { return SSL_write(ssl.get(), waiting.data(), static_cast<int>(waiting.size())); },
                [&] { return ::send(socket, waiting.data(), waiting.size(), MSG_NOSIGNAL); });
            if (length == ENDED)
                return false;
            if (length == NOT_NOW)
                return true;
            waiting.erase(0, static_cast<size_t>(length));
        }
        // Tells the client that the data ends here on purpose. The client's own farewell isn't
        // awaited.
        if (isClosing && ssl)
            SSL_shutdown(ssl.get());
        return !isClosing;
    }

    // Brings both kinds of connection to one result: a positive number of bytes, NOT_NOW to try
    // again in a later round, or ENDED. An orderly end by the client, where recv returns 0, and
    // real errors both become ENDED.
    template <typename Encrypted, typename Plain>
    int transfer(Encrypted encrypted, Plain plain) const {
        if (!ssl) {
            const ssize_t length = plain();
            return length > 0                                          ? static_cast<int>(length)
                   : length < 0 && (errno == EAGAIN || errno == EINTR) ? NOT_NOW
                                                                       : ENDED;
        }
        const int length = encrypted();
        // Has to follow the call directly, on the same thread, because OpenSSL looks at that
        // thread's last errors.
        const int error = length > 0 ? SSL_ERROR_NONE : SSL_get_error(ssl.get(), length);
        return length > 0                                                      ? length
               : error == SSL_ERROR_WANT_READ || error == SSL_ERROR_WANT_WRITE ? NOT_NOW
                                                                               : ENDED;
    }

    const int socket;
    // A copy, so a connection doesn't depend on its Port.
    const Receive receive;
    std::unique_ptr<SSL, decltype(&SSL_free)> ssl{nullptr, &SSL_free};
    std::string waiting;
    bool isClosing = false;
    bool isOpen = true;
};

ServerLoop::ServerLoop(size_t usedMost) : mostConnections(usedMost) {
    if (::pipe2(wakeUp, O_CLOEXEC | O_NONBLOCK) != 0)
        throw std::runtime_error("No pipe for the servers");
    // Started last, when the pipe that serve polls exists.
    thread = std::thread([this] { serve(); });
}

ServerLoop::~ServerLoop() {
    // Set on the loop's thread, which leaves serve at the end of that round. The pipe may only be
    // closed after the join, as serve reads from it.
    run([this] { isEnding = true; });
    thread.join();
    ::close(wakeUp[0]);
    ::close(wakeUp[1]);
}

int ServerLoop::listen(Receive receive, int port, const Certificate& certificate) {
    auto fresh = std::make_unique<Port>(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0));
    fresh->receive = std::move(receive);
    if (!certificate.key.empty())
        fresh->context = makeContext(certificate);
    // Lets a restarted server have its port back while old connections still linger in the system.
    const int on = 1;
    ::setsockopt(fresh->socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    // With port 0, the system chooses the port here, and getsockname below fetches its number for
    // the caller.
    if (::bind(fresh->socket, reinterpret_cast<sockaddr*>(&address), length) != 0 ||
        ::listen(fresh->socket, 16) != 0)
        throw std::runtime_error("Port " + std::to_string(port) + " is taken");
    ::getsockname(fresh->socket, reinterpret_cast<sockaddr*>(&address), &length);
    run([&] { ports.push_back(std::move(fresh)); });
    return ntohs(address.sin_port);
}

void ServerLoop::run(const std::function<void()>& work) {
    std::promise<void> done;
    {
        const std::lock_guard lock(mutex);
        // Capturing by reference works because run doesn't return before the work is done.
        posted.push_back([&] {
            work();
            done.set_value();
        });
    }
    // The pipe doesn't block. If it is full, this write fails, but then the bytes in it wake the
    // loop anyway.
    [[maybe_unused]] const ssize_t written = ::write(wakeUp[1], "!", 1);
    done.get_future().wait();
}

// A delay needs a weak pointer to its connection, so the peer is looked up in the list. A peer
// that isn't there gets no delay.
void ServerLoop::after(double seconds, Peer& peer, std::function<void(Peer&)> work) {
    for (const auto& connection : connections)
        if (connection.get() == &peer)
            delays.push_back({Steady::now() + std::chrono::duration_cast<Steady::duration>(
                                                  std::chrono::duration<double>(seconds)),
                              connection, std::move(work)});
}

void ServerLoop::hurry() {
    // Waits only until the times are set. The delays themselves follow in the same round, as
    // runDelays comes after runWork.
    run([this] {
        for (Delay& delay : delays)
            delay.time = Steady::now();
    });
}

void ServerLoop::forEachPeer(const std::function<void(Peer&)>& work) {
    for (const auto& connection : connections)
        work(*connection);
}

void ServerLoop::closeAll() {
    run([this] { connections.clear(); });
}

void ServerLoop::serve() {
    // Otherwise, writing to a connection that the player has just closed would end the program.
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    ::pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    while (!isEnding) {
        // The results of poll aren't examined. It only ends the wait; then everything is tried,
        // and whatever isn't ready returns at once.
        std::vector<pollfd> interests{{wakeUp[0], POLLIN, 0}};
        for (const auto& port : ports)
            interests.push_back({port->socket, POLLIN, 0});
        for (const auto& connection : connections)
            interests.push_back(connection->interest());
        Steady::duration wait = std::chrono::seconds(60);
        for (const Delay& delay : delays)
            wait = std::min(wait, delay.time - Steady::now());
        // Rounded up, since 0.4 ms would otherwise become 0 and the loop would spin until the
        // delay is due. A delay that is overdue gives a negative number, hence the 0.
        const auto milliseconds = std::chrono::ceil<std::chrono::milliseconds>(wait).count();
        ::poll(interests.data(), interests.size(), static_cast<int>(std::max<int64_t>(milliseconds, 0)));

        char calls[64];
        // Emptied before runWork, not after it. Work that is posted later then leaves its byte in
        // the pipe and ends the next poll at once; the other way round, it could wait for up to 60
        // seconds.
        while (::read(wakeUp[0], calls, sizeof calls) > 0)
            continue;
        runWork();
        for (const auto& port : ports)
            accept(*port);
        runDelays();
        // One connection may cause messages for another one, so all of them are served before any is removed.
        for (const auto& connection : connections)
            connection->step();
        std::erase_if(connections, [](const auto& connection) { return connection->hasEnded(); });
    }
    connections.clear();
}

void ServerLoop::accept(const Port& port) {
    // Takes everybody who is waiting, until accept4 finds no one else and returns -1.
    for (int socket; (socket = ::accept4(port.socket, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        if (connections.size() >= mostConnections) {
            // Connections are kept in the order of their arrival, so the first match is the oldest
            // one without a login.
            const auto stranger =
                std::ranges::find(connections, false, [](const auto& each) { return each->isKnown; });
            // A game whose connection ends logs in again. But many a phone has gone without a word.
            connections.erase(stranger == connections.end() ? connections.begin() : stranger);
        }
        connections.push_back(std::make_shared<Connection>(socket, port));
    }
}

void ServerLoop::runWork() {
    std::vector<std::function<void()>> ready;
    {
        const std::lock_guard lock(mutex);
        // Only the swap needs the lock. The work runs without it, so other threads can post in the
        // meantime.
        ready.swap(posted);
    }
    for (const auto& work : ready)
        work();
}

void ServerLoop::runDelays() {
    // Taken out of `delays` before any of them runs, because their work may call after, which adds
    // to that list. Those that are due together run in the order in which they were added.
    std::vector<Delay> ready;
    for (size_t i = 0; i < delays.size();)
        if (delays[i].time <= Steady::now()) {
            ready.push_back(std::move(delays[i]));
            // The next delay moves to position i, so i stays.
            delays.erase(delays.begin() + static_cast<ptrdiff_t>(i));
        } else
            ++i;
    for (const Delay& delay : ready)
        if (const auto connection = delay.connection.lock())
            delay.work(*connection);
}
