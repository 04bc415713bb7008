// A web server on this machine that says what a test told it to say, also when that is nonsense.
#pragma once

#include <atomic>
#include <map>
#include <string>
#include <thread>
#include <vector>

class TestServer {
public:
    struct Reply {
        std::string bytes;      // the whole answer with its head
        bool staysOpen = false; // then the server is silent instead of closing the connection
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
