#include "tools/leveltool/commands.h"

#include <iostream>
#include <string_view>

namespace {

struct Command {
    std::string_view name;
    int (*run)(const Words&);
};

constexpr Command COMMANDS[] = {
    {"check", checkLevels},
    {"show", showLevel},
    {"play", playLevel},
};

constexpr auto USAGE =
    "leveltool check [FILE...]   names every fault of these level designs, or of all packaged ones\n"
    "leveltool show FILE         draws a level's board and counts what stands on it\n"
    "leveltool play FILE [--seed N] [--difficulty N] [--commands] MOVE...\n"
    "                            plays by the real rules; a move is ROW,COLUMN. Prints the board after each\n";

} // namespace

int main(int argc, char** argv) {
    const Words words(argv + 1, argv + argc);
    for (const auto& command : COMMANDS) {
        if (!words.empty() && words.front() == command.name) {
            return command.run(Words(words.begin() + 1, words.end()));
        }
    }
    std::cerr << USAGE;
    return 2;
}
