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
    {"measure", measureLevels},
};

constexpr auto USAGE =
    "leveltool check [FILE...]   names every fault of these level designs, or of all packaged ones\n"
    "leveltool show FILE         draws a level's board and counts what stands on it\n"
    "leveltool play FILE [--seed N] [--difficulty N] [--commands] MOVE...\n"
    "                            plays by the real rules, and prints the board after each move. A move is a "
    "tap,\n"
    "                            ROW,COLUMN, or hammer:R,C  column:C  switch:R,C:R,C  rearrange  convert\n"
    "                            win:STEPS  clearAll  save  back\n"
    "leveltool measure [FILE...] [--plays N] [--difficulty N]\n"
    "                            lets two players play each level, and tells how they fare\n";

} // namespace

int main(int argc, char** argv) {
    const Words words(argv + 1, argv + argc);
    for (const auto& command : COMMANDS)
        if (!words.empty() && words.front() == command.name)
            return command.run(Words(words.begin() + 1, words.end()));
    std::cerr << USAGE;
    return 2;
}
