/*
 * Answers HTTP requests on the loopback address with the replies that a test has scripted by path.
 * The constructor binds and listens before it starts the thread, so clients can connect as soon as
 * it returns. The thread serves one connection after another, until the destructor shuts the
 * listener down and so makes `accept` fail.
 */
#include "tests/engine/network/testServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

TestServer::TestServer(std::map<std::string, Reply> scriptedReplies)
    : replies(std::move(scriptedReplies)),
      listener(::socket(AF_INET, SOCK_STREAM, 0)) {
    // The port stays 0, which lets the system pick a free one; `getsockname` then writes it back
    // into `address`.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    ::bind(listener, reinterpret_cast<sockaddr*>(&address), length);
    ::listen(listener, 16);
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &length);
    port = ntohs(address.sin_port);
    thread = std::thread([this] { run(); });
}

TestServer::~TestServer() {
    ::shutdown(listener, SHUT_RDWR);
    // `run` uses `listener` and `open` without a lock, so the thread must have ended before they
    // are cleaned up.
    thread.join();
    ::close(listener);
    for (const int connection : open)
        ::close(connection);
}

std::string TestServer::url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(port) + path;
}

std::string TestServer::ok(const std::string& body) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

void TestServer::run() {
    for (int connection; (connection = ::accept(listener, nullptr, nullptr)) >= 0;) {
        std::string request;
        char part[1024];
        while (request.find("\r\n\r\n") == request.npos) {
            const ssize_t count = ::recv(connection, part, sizeof part, 0);
            if (count <= 0)
                break;
            request.append(part, static_cast<size_t>(count));
        }
        // Here the first space is at 3 and the second at 11, so the path is the 7 characters from
        // 4 on. Without any space, npos + 1 is 0, and `substr` still doesn't throw.
        const size_t path = request.find(' ') + 1; // "GET /a.json HTTP/1.1"
        const auto reply = replies.find(request.substr(path, request.find(' ', path) - path));
        if (reply != replies.end())
            ::send(connection, reply->second.bytes.data(), reply->second.bytes.size(), MSG_NOSIGNAL);
        if (reply != replies.end() && reply->second.staysOpen)
            open.push_back(connection);
        else
            ::close(connection);
    }
}
