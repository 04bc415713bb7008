/*
 * Picks the command named by the first word, hands it the remaining words and returns its result
 * as the exit code. The parsers here serve the commands: toNumber reads one number, parseOptions
 * takes out the options with numbers, and parseFiles treats what is left as level files. They
 * report a bad word by throwing std::invalid_argument, whose text main prints before it returns 2.
 * If the first word is no known command, main prints the usage and returns 2 as well.
 */
#include "tools/levelAssets/levelFiles.h"
#include "tools/leveltool/commands.h"

#include <algorithm>
#include <charconv>
#include <iostream>
#include <stdexcept>

namespace {

struct Command {
    std::string_view name;
    int (*run)(const Words&);
};

constexpr Command COMMANDS[] = {
    {"check", checkLevels},     {"show", showLevel},    {"play", playLevel},
    {"measure", measureLevels}, {"shake", shakeLevels}, {"road", travelRoad},
};

constexpr auto USAGE =
    "leveltool check [FILE...]   names every fault of these level designs, or of all packaged ones\n"
    "leveltool show FILE         draws a level's board and counts what stands on it\n"
    "leveltool play FILE [--seed N] [--difficulty N] [--commands] MOVE...\n"
    "                            plays by the real rules, and prints the board after each move. A move is a "
    "tap,\n"
    "                            ROW,COLUMN, or hammer:R,C  column:C  switch:R,C:R,C  rearrange  convert\n"
    "                            win:STEPS  clearAll  save  back\n"
    "leveltool measure [FILE...] [--plays N] [--threads N] [--keep]\n"
    "                            lets two players play each level, and tells how they fare; --keep puts the\n"
    "                            rows into measured.txt\n"
    "leveltool road [--from N --to N] [--threads N]\n"
    "                            sends players through all levels in a row, tells how often they play, and\n"
    "                            names those in a wrong place; with --to, it goes level by level\n"
    "leveltool shake [FILE...] [--moves N] [--seeds N]\n"
    "                            plays each level at random, and names the boards that never come to rest\n";

} // namespace

int toNumber(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character that doesn't fit, so "12x" gives 12 with end at the
    // x; the word counts as a number if it is used up to its end. A number too large for an int
    // comes back as an error, while a minus sign is accepted.
    if (text.empty() || error != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument("'" + std::string(text) + "' is not a number");
    return number;
}

Words parseOptions(const Words& words, std::initializer_list<NumberOption> options) {
    Words rest;
    for (auto word = words.begin(); word != words.end(); ++word) {
        const auto* const option = std::ranges::find(options, *word, &NumberOption::name);
        if (option == options.end()) {
            if (word->starts_with("--"))
                throw std::invalid_argument(*word + " is not an option");
            rest.push_back(*word);
            continue;
        }
        // Steps on to the option's value, so that the loop's own ++word then passes over it, and
        // "--plays 50 a.json" leaves a.json. If the option is the last word, words.back() is its
        // name.
        if (++word == words.end())
            throw std::invalid_argument(words.back() + " needs a number");
        // This writes to the caller's variable, which keeps its preset value if the option isn't
        // given.
        option->number = toNumber(*word);
        if (option->number < option->least)
            throw std::invalid_argument(std::string(option->name) + " begins at " +
                                        std::to_string(option->least));
    }
    return rest;
}

std::vector<std::filesystem::path> parseFiles(const Words& words,
                                              std::initializer_list<NumberOption> options) {
    const Words files = parseOptions(words, options);
    // Without a file name, the command works on all packaged levels.
    return files.empty() ? findLevelFiles(findAssets())
                         : std::vector<std::filesystem::path>(files.begin(), files.end());
}

int main(int argc, char** argv) {
    const Words words(argv + 1, argv + argc);
    try {
        for (const auto& command : COMMANDS)
            if (!words.empty() && words.front() == command.name)
                return command.run(Words(words.begin() + 1, words.end()));
        std::cerr << USAGE;
    } catch (const std::invalid_argument& error) {
        std::cerr << error.what() << "\n";
    }
    return 2;
}
