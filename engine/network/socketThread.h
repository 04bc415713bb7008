// The thread for one connection to a game server, and the data that it shares with the main thread. Private
// to Sockets.
#pragma once

#include "engine/network/sockets.h"

#include <atomic>
#include <mutex>
#include <string>
#include <thread>

class SocketThread {
public:
    SocketThread(MainQueue& usedQueue, SocketAddress usedAddress, std::weak_ptr<SocketListener> heardBy);
    ~SocketThread();

    void send(const std::string& bytes);
    void end(); // doesn't wait for the thread
    bool hasEnded() const { return ended; }

private:
    void run();
    std::string connect();
    std::string carry();
    bool receive(std::string& reason);
    void sendWaiting();
    void tell(std::function<void(const SocketListener&)> notice);

    MainQueue& mainQueue;
    const SocketAddress address;
    const std::weak_ptr<SocketListener> listener;

    void* const multi;
    void* const handle;
    WireReader reader;
    std::string sending;
    bool canSend = true;

    std::mutex mutex; // protects `waiting`
    std::string waiting;
    std::atomic<bool> isEnding = false;
    std::atomic<bool> ended = false;
    std::thread thread;
};
