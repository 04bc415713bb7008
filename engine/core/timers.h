// Repeating and single calls in time. The process has one set of timers (`engine().timers`), each node its
// own.
//
// Each call answers a handle, and ends when that is let go; `later` is for those who keep none. A callback
// never runs inside the call that asked for it: whatever the delay, its first run is on the next frame at the
// earliest. It may stop itself and others, start new ones, or destroy the timers that it belongs to.
#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

// One timer that was started. It stops when this is let go; stopping it twice does no harm.
class [[nodiscard]] Timer {
public:
    Timer() = default;
    ~Timer() { stop(); }
    Timer(Timer&& other) noexcept : entry(std::exchange(other.entry, {})) {}
    Timer& operator=(Timer&& other) noexcept;

    void stop();
    bool isRunning() const;

private:
    friend class Timers;
    struct Entry;
    explicit Timer(std::weak_ptr<Entry> startedEntry) : entry(std::move(startedEntry)) {}

    std::weak_ptr<Entry> entry;
};

class Timers {
public:
    // Receives the seconds since its last run, or since the start.
    using Tick = std::function<void(double seconds)>;

    Timers();
    ~Timers();
    Timers(const Timers&) = delete;

    // Calls `tick` every `interval` seconds, at most once a frame; 0 is every frame.
    Timer every(double interval, Tick tick);
    // Calls `callback` once after `delay` seconds.
    Timer after(double delay, std::function<void()> callback);
    // Calls `callback` once on the next frame.
    Timer nextFrame(std::function<void()> callback) { return after(0, std::move(callback)); }
    // The same without a handle: it comes as long as these timers live.
    void later(double delay, std::function<void()> callback);

    void stopAll();
    bool isEmpty() const;

    // Lets time pass.
    void advance(double seconds);

private:
    std::weak_ptr<Timer::Entry> add(double wait, double interval, bool repeats, Tick tick);

    struct List;
    std::shared_ptr<List> list;
};
