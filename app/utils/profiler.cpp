/*
 * Measures named pieces of code with the engine's processor clock. `startTime` notes the start in
 * the record of that name; `endTime` adds the difference to the total and logs it with the
 * average.
 */
#include "app/utils/profiler.h"

#include "engine/engine.h"

#include <utility>

void Profiler::startTime(const std::string& name) {
    records[name].start = engine().clock->processor();
}

void Profiler::endTime(const std::string& name) {
    Record& record = records[name];
    // Takes the start out, so a second `endTime` without a new start changes nothing.
    const auto start = std::exchange(record.start, std::nullopt);
    if (!start)
        return;
    const double elapsed = engine().clock->processor() - *start;
    // Runs of 0.2 and 0.4 seconds log an average of 0.3 the second time.
    record.total += elapsed;
    ++record.count;
    logLine("<" + tag + ">: " + std::to_string(elapsed) + " " + std::to_string(record.total / record.count) +
            " [" + name + "]");
}

void Profiler::doFunc(const std::string& name, const std::function<void()>& function) {
    startTime(name);
    function();
    endTime(name);
}

void Profiler::setTag(std::string newTag) {
    tag = std::move(newTag);
    logLine("----------------------------------");
}

void Profiler::clear() {
    for (auto& [name, record] : records)
        record.start.reset();
}
