/*
 * Sends each line to the sink of the current Log, or else to standard error.
 */
#include "base/log.h"

#include <cstdio>

namespace {

void print(std::string_view line) {
    std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
}

} // namespace

void Log::setSink(Sink newSink) {
    const std::lock_guard lock(mutex);
    sink = std::move(newSink);
}

void Log::write(std::string_view line) {
    // Held while the sink runs, so a sink that logs needs the recursive mutex.
    const std::lock_guard lock(mutex);
    if (sink)
        sink(line);
    else
        print(line);
}

void logLine(std::string_view line) {
    if (Log* log = Log::current())
        log->write(line);
    else
        print(line);
}
