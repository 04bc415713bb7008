/*
 * Gives each connection a thread, owned jointly by its Socket and by Sockets, so that destroying a
 * Socket only signals the thread, and Sockets waits for it later.
 */
#include "engine/network/sockets.h"

#include "engine/network/socketThread.h"

Socket::~Socket() {
    thread->end();
}

void Socket::send(const WireMessage& message) {
    thread->send(toWire(message));
}

Sockets::~Sockets() {
    // All are told to end before the vector joins the first, so the waits overlap.
    for (const auto& thread : threads)
        thread->end();
}

std::unique_ptr<Socket> Sockets::connect(SocketAddress address, SocketListener listener) {
    std::erase_if(threads, [](const auto& thread) { return thread->hasEnded(); });
    std::unique_ptr<Socket> socket(new Socket);
    socket->listener = std::make_shared<SocketListener>(std::move(listener));
    socket->thread = std::make_shared<SocketThread>(mainQueue, std::move(address), socket->listener);
    threads.push_back(socket->thread);
    return socket;
}
