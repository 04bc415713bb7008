// Connections to game servers, over which messages are sent and received.
//
//     socket = engine().sockets.connect({.host = "play.example", .port = 7000},
//                                       {.onReady = [this] { socket->send(hello); },
//                                        .onMessage = [this](const WireMessage& message) { read(message); },
//                                        .onClosed = [this](const std::string& reason) { tryAgain(); }});
//
// The game never waits for a server or for the look-up of its name: each connection has its own thread, and
// its messages are delivered between frames.
#pragma once

#include "engine/network/wire.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class MainQueue;
class SocketThread;

struct SocketAddress {
    std::string host; // a host name or an IP address
    int port = 0;
    // The certificate (PEM) of the authority that must have signed the server's certificate. The connection
    // is then encrypted. When this is empty, it isn't, and anybody on the way can read it.
    std::string authority;
};

struct SocketListener {
    std::function<void()> onReady;
    std::function<void(const WireMessage& message)> onMessage;
    // Called once after all messages, when the connection was closed or couldn't be made.
    std::function<void(const std::string& reason)> onClosed;
};

// One connection. It is closed when this object is destroyed; then its listener isn't called any more.
class Socket {
public:
    ~Socket();

    // Messages that are sent before the connection is ready wait for it.
    void send(const WireMessage& message);

private:
    friend class Sockets;
    Socket() = default;

    std::shared_ptr<SocketListener> listener;
    std::shared_ptr<SocketThread> thread;
};

class Sockets {
public:
    explicit Sockets(MainQueue& usedQueue) : mainQueue(usedQueue) {}
    ~Sockets();

    std::unique_ptr<Socket> connect(SocketAddress address, SocketListener listener);

private:
    MainQueue& mainQueue;
    // Includes threads of closed connections that haven't ended yet.
    std::vector<std::shared_ptr<SocketThread>> threads;
};
