// Fetches texts and files from web servers. No request holds up a frame: one thread of its own does the
// waiting, and what it brings is told between frames.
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
    // Where the answer goes, below the writable folder. Empty: it comes as text.
    std::filesystem::path file;
    // Hears at most once a frame how much has come. `total` is 0 while the server hasn't said.
    std::function<void(uint64_t bytes, uint64_t total)> onProgress;
    double mostSilence = 10; // seconds without a single byte, after which the request fails
    uint64_t mostBytes = 64 << 20;
};

struct HttpResponse {
    int status = 0;    // as the server gave it, such as 404; 0 when it gave none
    std::string error; // why there is no whole answer; empty when there is one
    std::string text;  // the whole answer, whatever the status

    // Whether the server gave what it was asked for. Only then is there a file.
    bool isOk() const { return error.empty() && status >= 200 && status < 300; }
};

class Http {
public:
    using Completion = std::function<void(const HttpResponse&)>;

    Http(Files& usedFiles, MainQueue& usedQueue);
    ~Http(); // what still runs ends unheard

    // `completion` is called exactly once, whatever happens, and never before the next frame; except that
    // losing the connection cancels the request, and nothing is called any more.
    Connection get(HttpRequest request, Completion completion);

    // The same for a request that belongs to nobody and lives as long as the engine.
    void getDetached(HttpRequest request, Completion completion = {});

private:
    struct Listener;
    std::shared_ptr<Listener> start(HttpRequest request, Completion completion);

    Files& files;
    MainQueue& mainQueue;
    std::vector<std::shared_ptr<Listener>> detached;
    std::unique_ptr<TransferWorker> worker; // from the first request on
};
