// The log: one line for each thing that went wrong or is worth knowing.
#pragma once

#include "base/current.h"

#include <functional>
#include <mutex>
#include <string_view>

// Decides where lines go while it exists. Without such an object, or without a sink, they go to the standard
// error stream.
class Log final : public Current<Log> {
public:
    using Sink = std::function<void(std::string_view line)>;

    void setSink(Sink newSink);
    void write(std::string_view line);

private:
    std::recursive_mutex mutex; // threads that load files write lines too
    Sink sink;
};

void logLine(std::string_view line);
