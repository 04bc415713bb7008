// For tests that begin many games, and would spend nearly half of their time on reading the same files: while
// one of these lives, what one game has read is there for the next ones, too. In the game that players get,
// none ever lives, so each file is read as if this weren't here.
#pragma once

#include "base/current.h"

#include <any>
#include <map>
#include <string>
#include <type_traits>

class ReadOnce final : public Current<ReadOnce> {
public:
    // Returns what `read` returns, or has returned when this file was asked for before. Since others get it
    // as well, it should point to something that stays as it is.
    template <typename Read>
    static std::invoke_result_t<Read> get(const std::string& file, const Read& read) {
        if (!current())
            return read();
        std::any& known = current()->results[file];
        if (!known.has_value())
            known = read();
        return std::any_cast<std::invoke_result_t<Read>>(known);
    }

private:
    std::map<std::string, std::any> results;
};
