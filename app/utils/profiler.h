// Prints how much processor time a piece of code takes, and its average over all runs.
//
//     Profiler profiler;
//     profiler.doFunc("sort", [&] { sortLevels(); });
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

class Profiler {
public:
    void startTime(const std::string& name);
    void endTime(const std::string& name); // does nothing when `startTime` wasn't called
    void doFunc(const std::string& name, const std::function<void()>& function);
    void setTag(std::string newTag); // text in front of everything that is printed from now on
    void clear();                    // forgets what was started, but keeps the averages

private:
    struct Record {
        std::optional<double> start;
        int count = 0;
        double total = 0; // seconds
    };
    std::map<std::string, Record> records;
    std::string tag;
};
