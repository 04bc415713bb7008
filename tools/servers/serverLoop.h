// What servers are made of: a thread that takes in connections and tells what arrives on them. One loop can
// serve several ports, so that the servers behind them share their data without locks.
//
//     ServerLoop loop;
//     int port = loop.listen([](Peer& peer, std::string_view bytes) { peer.send(answerTo(bytes)); });
//
// It is for tests and for people who make the game: a few connections, on this machine.
#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// Of a server whose lines are encrypted; both as PEM.
struct Certificate {
    std::string certificate;
    std::string key;
};

// One connection. Only the loop's thread uses it.
class Peer {
public:
    virtual ~Peer() = default;

    virtual void send(std::string_view bytes) = 0;
    virtual void closeWhenSent() = 0;

    std::shared_ptr<void> memory; // whatever the server wants to know about this connection
};

class ServerLoop {
public:
    using Receive = std::function<void(Peer& peer, std::string_view bytes)>;

    ServerLoop();
    ~ServerLoop(); // closes all connections
    ServerLoop(const ServerLoop&) = delete;

    // The port, on this machine only; 0 lets the system choose one. Throws std::runtime_error when it is
    // taken.
    int listen(Receive receive, int port = 0, const Certificate& certificate = {});

    // Runs `work` on the loop's thread and waits for its end.
    void run(const std::function<void()>& work);
    // From within the loop: calls back later, with the same peer, unless its connection has ended by then.
    void after(double seconds, Peer& peer, std::function<void(Peer&)> work);
    // From within the loop: every connection, of whichever port.
    void forEachPeer(const std::function<void(Peer&)>& work);

    void closeAll(); // every connection; the ports stay open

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

    int wakeUp[2] = {-1, -1}; // a pipe
    std::mutex mutex;         // of `posted` and `isEnding`
    std::vector<std::function<void()>> posted;
    bool isEnding = false;

    std::vector<std::unique_ptr<Port>> ports;
    std::vector<std::shared_ptr<Connection>> connections;
    std::vector<Delay> delays;
    std::thread thread;
};
