#include "engine/core/timers.h"

#include "base/errors.h"
#include "engine/core/frame.h"
#include "engine/core/takeOut.h"

#include <algorithm>

namespace {

// The sum of sixty frames of 1/60 second is slightly less than a second. The timer must run all the same.
constexpr double ROUNDING = 1e-9;

} // namespace

struct Timer::Entry {
    double wait;     // seconds until the next run
    double interval; // between runs
    bool repeats;
    Timers::Tick tick;
    double sinceLastRun = 0;
    bool stopped = false;
    FrameStamp started;
};

struct Timers::List {
    std::vector<std::shared_ptr<Timer::Entry>> entries;
    bool isAdvancing = false;
};

void Timer::stop() {
    if (const auto held = entry.lock())
        held->stopped = true;
    entry.reset();
}

Timer& Timer::operator=(Timer&& other) noexcept {
    if (this != &other) {
        stop();
        entry = std::exchange(other.entry, {});
    }
    return *this;
}

bool Timer::isRunning() const {
    const auto held = entry.lock();
    return held && !held->stopped;
}

Timers::Timers() : list(std::make_shared<List>()) {}

Timers::~Timers() {
    do
        stopAll();
    while (!list->isAdvancing && !list->entries.empty()); // destroying callbacks may start new timers
}

std::weak_ptr<Timer::Entry> Timers::add(double wait, double interval, bool repeats, Tick tick) {
    list->entries.push_back(
        std::make_shared<Timer::Entry>(Timer::Entry{wait, interval, repeats, std::move(tick)}));
    return list->entries.back();
}

Timer Timers::every(double interval, Tick tick) {
    return Timer(add(interval, interval, true, std::move(tick)));
}

Timer Timers::after(double delay, std::function<void()> callback) {
    return Timer(add(delay, 0, false, [callback = std::move(callback)](double) { callback(); }));
}

void Timers::later(double delay, std::function<void()> callback) {
    add(delay, 0, false, [callback = std::move(callback)](double) { callback(); });
}

void Timers::stopAll() {
    for (const auto& entry : list->entries)
        entry->stopped = true;
    if (list->isAdvancing)
        return; // they are dropped at the end of the frame
    const auto ended = std::exchange(list->entries, {});
}

bool Timers::isEmpty() const {
    return std::all_of(list->entries.begin(), list->entries.end(),
                       [](const auto& entry) { return entry->stopped; });
}

void Timers::advance(double seconds) {
    if (list->entries.empty() || list->isAdvancing)
        return;
    const std::shared_ptr<List> kept = list; // a callback may destroy these timers
    kept->isAdvancing = true;
    for (size_t i = 0, count = kept->entries.size(); i < count; ++i) {
        const auto entry = kept->entries[i];
        if (entry->stopped || entry->started.isThisFrame())
            continue;
        entry->wait -= seconds;
        entry->sinceLastRun += seconds;
        if (entry->wait > ROUNDING)
            continue;
        // Runs that were missed aren't repeated, but the later ones come at their usual time.
        entry->wait = std::max(entry->wait + entry->interval, 0.0);
        entry->stopped = !entry->repeats;
        guarded([&] { entry->tick(std::exchange(entry->sinceLastRun, 0.0)); });
    }
    kept->isAdvancing = false;
    const auto ended = takeOut(kept->entries, [](const auto& entry) { return entry->stopped; });
}
