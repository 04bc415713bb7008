// The base of all servers: a thread that accepts connections, and passes on the data that arrives. One loop
// can serve several ports, so that their servers can share data without locks.
//
//     ServerLoop loop;
//     int port = loop.listen([](Peer& peer, std::string_view bytes) { peer.send(answerTo(bytes)); });
//
// It is made for tests and for the makers of the game, with few connections on a single machine.
#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// For a server with encrypted connections. Both texts are PEM.
struct Certificate {
    std::string certificate;
    std::string key;
};

// One connection. Only used on the loop's thread.
class Peer {
public:
    virtual ~Peer() = default;

    virtual void send(std::string_view bytes) = 0;
    virtual void closeWhenSent() = 0;

    std::shared_ptr<void> memory; // whatever a server wants to keep for this connection
    bool isKnown = false;         // set by a server after the login
};

class ServerLoop {
public:
    using Receive = std::function<void(Peer& peer, std::string_view bytes)>;

    // When there are more connections, the oldest one makes room, first among those without a login. The
    // system allows a program 1024 files and connections.
    explicit ServerLoop(size_t usedMost = 800);
    ~ServerLoop(); // closes all connections
    ServerLoop(const ServerLoop&) = delete;

    // Listens on this port, for connections from this machine only, and returns its number. With 0, the
    // system chooses a free port. Throws std::runtime_error when the port is in use.
    int listen(Receive receive, int port = 0, const Certificate& certificate = {});

    // Runs `work` on the loop's thread, and waits for its end.
    void run(const std::function<void()>& work);
    // Only within the loop: calls back later, if the connection is still open then.
    void after(double seconds, Peer& peer, std::function<void(Peer&)> work);
    // Does now what `after` would do later.
    void hurry();
    // Only within the loop: visits the connections of all ports.
    void forEachPeer(const std::function<void(Peer&)>& work);

    void closeAll(); // closes all connections; the ports stay open

private:
    struct Port;
    class Connection;
    struct Delay {
        std::chrono::steady_clock::time_point time;
        std::weak_ptr<Connection> connection;
        std::function<void(Peer&)> work;
    };

    void serve();
    void accept(const Port& port);
    void runWork();
    void runDelays();

    const size_t mostConnections;
    int wakeUp[2] = {-1, -1}; // a pipe
    std::mutex mutex;         // protects `posted` and `isEnding`
    std::vector<std::function<void()>> posted;
    bool isEnding = false;

    std::vector<std::unique_ptr<Port>> ports;
    std::vector<std::shared_ptr<Connection>> connections;
    std::vector<Delay> delays;
    std::thread thread;
};
