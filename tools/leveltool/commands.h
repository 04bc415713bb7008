// The commands of leveltool. Each has its own file. A command gets the words after its name, and returns the
// exit code of the program. It throws std::invalid_argument for words that it doesn't understand.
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

// How many games are played at the same time, so that the machine can still be used for other work.
constexpr int USUAL_THREADS = 3;

int toNumber(std::string_view text);

struct NumberOption {
    std::string_view name; // such as `--plays`
    int& number;
    int least;
};
// Reads these options, and returns all other words.
Words parseOptions(const Words& words, std::initializer_list<NumberOption> options);
// Does the same, and returns the other words as level files. Without any, returns all packaged levels.
std::vector<std::filesystem::path> parseFiles(const Words& words,
                                              std::initializer_list<NumberOption> options);
