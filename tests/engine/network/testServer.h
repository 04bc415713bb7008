// A web server on this machine. It sends exactly what a test has written, even if that is nonsense.
#pragma once

#include <atomic>
#include <map>
#include <string>
#include <thread>
#include <vector>

class TestServer {
public:
    struct Reply {
        std::string bytes;      // the whole reply, including its header
        bool staysOpen = false; // the server then waits silently, and doesn't close the connection
    };

    // `replies` by path, such as "/a.json".
    explicit TestServer(std::map<std::string, Reply> scriptedReplies);
    ~TestServer();

    std::string url(const std::string& path) const;

    static std::string ok(const std::string& body);

private:
    void run();

    const std::map<std::string, Reply> replies;
    int listener;
    int port = 0;
    std::vector<int> open;
    std::thread thread;
};
