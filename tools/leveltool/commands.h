// The commands of leveltool, one file each. A command gets the words that follow its name, and answers the
// program's exit code. It throws std::invalid_argument for words that it doesn't understand.
#pragma once

#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

using Words = std::vector<std::string>;

int checkLevels(const Words& files);
int showLevel(const Words& files);
int playLevel(const Words& words);
int measureLevels(const Words& words);
int shakeLevels(const Words& words);
int travelRoad(const Words& words);

// Games side by side; the machine stays free for other work.
constexpr int USUAL_THREADS = 3;

int toNumber(std::string_view text);

struct NumberOption {
    std::string_view name; // as `--plays`
    int& number;
    int least;
};
// What the words hold beside these options.
Words parseOptions(const Words& words, std::initializer_list<NumberOption> options);
// The same, as level files: all packaged ones when none is named.
std::vector<std::filesystem::path> parseFiles(const Words& words,
                                              std::initializer_list<NumberOption> options);
