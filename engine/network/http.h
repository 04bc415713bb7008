// Fetches texts and files from web servers. The game never waits for a request: one separate thread does, and
// the results are delivered between frames.
//
//     request = engine().http.get({.url = server + "updateInfo.json"}, [this](const HttpResponse& response) {
//         read(parseJson(response.text));
//     });
#pragma once

#include "engine/core/signal.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

class Files;
class MainQueue;
class TransferWorker;

struct HttpRequest {
    std::string url; // http or https
    // Where to write the response, below the writable folder. When this is empty, the response is kept as
    // text.
    std::filesystem::path file;
    // Called at most once in a frame with the number of bytes so far. `total` is 0 until the server has sent
    // it.
    std::function<void(uint64_t bytes, uint64_t total)> onProgress;
    double mostSilence = 10; // seconds without any data, after which the request fails
    uint64_t mostBytes = 64 << 20;
};

struct HttpResponse {
    int status = 0;    // the server's code, such as 404; 0 when there was no response
    std::string error; // why the response isn't complete; empty when it is
    std::string text;  // the complete response, whatever the status

    // Whether the request was successful. Only then is there a file.
    bool isOk() const { return error.empty() && status >= 200 && status < 300; }
};

class Http {
public:
    using Completion = std::function<void(const HttpResponse&)>;

    Http(Files& usedFiles, MainQueue& usedQueue);
    ~Http(); // cancels all requests without calling back

    // Calls `completion` exactly once, and never before the next frame. Destroying the connection cancels the
    // request; then nothing is called any more.
    Connection get(HttpRequest request, Completion completion);

    // For requests without an owner. They live as long as the engine.
    void getDetached(HttpRequest request, Completion completion = {});

private:
    struct Listener;
    std::shared_ptr<Listener> start(HttpRequest request, Completion completion);

    Files& files;
    MainQueue& mainQueue;
    std::vector<std::shared_ptr<Listener>> detached;
    std::unique_ptr<TransferWorker> worker; // started with the first request
};
