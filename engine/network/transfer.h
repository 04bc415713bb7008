// The thread for requests to web servers, and the data that it shares with the main thread. Private to Http.
#pragma once

#include "engine/network/http.h"

#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

using SteadyClock = std::chrono::steady_clock;

struct Transfer {
    std::string url;
    std::filesystem::path file;
    SteadyClock::duration mostSilence{};
    uint64_t mostBytes = 0;
    // These are called on the main thread.
    std::function<void(uint64_t bytes, uint64_t total)> tellProgress;
    std::function<void(const HttpResponse&)> tellEnd;

    std::atomic<bool> isCancelled = false;
    std::atomic<bool> isProgressPosted = false;
    std::atomic<uint64_t> bytes = 0;
    std::atomic<uint64_t> total = 0;

    // Only used by the worker thread, until it has reported the end.
    void* handle = nullptr;
    std::FILE* output = nullptr;
    SteadyClock::time_point lastByte;
    uint64_t toldBytes = 0;
    HttpResponse response;
};

class TransferWorker {
public:
    explicit TransferWorker(MainQueue& usedQueue);
    ~TransferWorker();

    void add(std::shared_ptr<Transfer> transfer);

private:
    void run();
    void beginFresh();
    void begin(Transfer& transfer);
    void end(const std::shared_ptr<Transfer>& transfer, std::string error);
    void close(Transfer& transfer);
    void watch(const std::shared_ptr<Transfer>& transfer);
    void postProgress(const std::shared_ptr<Transfer>& transfer);
    int millisecondsToWait() const;

    MainQueue& mainQueue;
    void* const multi;
    std::vector<std::shared_ptr<Transfer>> transfers;
    std::mutex mutex; // protects `fresh`
    std::vector<std::shared_ptr<Transfer>> fresh;
    std::atomic<bool> isStopping = false;
    std::thread thread;
};
