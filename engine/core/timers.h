// Calls functions once after a delay, or repeatedly. The process has one set of timers (`engine().timers`),
// and each node has its own.
//
// Each function returns a handle, and the timer stops when the handle is destroyed. `later` needs no handle.
// A callback never runs within the call that started it: even with a delay of 0, it first runs in the next
// frame. It may stop itself and others, start new timers, or destroy the object that holds them.
#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

// A timer that was started. It stops when this object is destroyed. Stopping it twice does no harm.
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
    // Gets the seconds since the last run, or since the start.
    using Tick = std::function<void(double seconds)>;

    Timers();
    ~Timers();
    Timers(const Timers&) = delete;

    // Calls `tick` every `interval` seconds, but at most once in a frame. With 0, it is called in every
    // frame.
    Timer every(double interval, Tick tick);
    // Calls `callback` once after `delay` seconds.
    Timer after(double delay, std::function<void()> callback);
    // Calls `callback` once on the next frame.
    Timer nextFrame(std::function<void()> callback) { return after(0, std::move(callback)); }
    // Calls `callback` once after `delay` seconds, unless this object is destroyed before.
    void later(double delay, std::function<void()> callback);

    void stopAll();
    bool isEmpty() const;

    // Advances the time, and runs the timers that are due.
    void advance(double seconds);

private:
    std::weak_ptr<Timer::Entry> add(double wait, double interval, bool repeats, Tick tick);

    struct List;
    std::shared_ptr<List> list;
};
