// Lines to game servers, on which whole messages travel both ways.
//
//     socket = engine().sockets.connect({.host = "play.example", .port = 7000},
//                                       {.onReady = [this] { socket->send(hello); },
//                                        .onMessage = [this](const WireMessage& message) { read(message); },
//                                        .onClosed = [this](const std::string& reason) { tryAgain(); }});
//
// No frame waits for a server or for the look-up of its name: each line has a thread that does, and what it
// brings is told between frames.
#pragma once

#include "engine/network/wire.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class MainQueue;
class SocketThread;

struct SocketAddress {
    std::string host; // a name or a number
    int port = 0;
    // The certificate (PEM) of whoever has to vouch for the server; the line is encrypted then. Empty: it is
    // open to all on the way.
    std::string authority;
};

struct SocketListener {
    std::function<void()> onReady;
    std::function<void(const WireMessage& message)> onMessage;
    // Once, after all that has arrived: the server or the network has ended the line, or it never stood.
    std::function<void(const std::string& reason)> onClosed;
};

// One line. Letting go of it closes it, and its listener hears nothing more.
class Socket {
public:
    ~Socket();

    // What is sent before the line is ready waits for it.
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
    std::vector<std::shared_ptr<SocketThread>> threads; // also of lines that were let go and are just ending
};
