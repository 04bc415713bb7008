// Every area of the art is a program of its own, so that the build makes them side by side and repeats only
// what changed. An area says what it makes in `makeArt`.
#include <cstdio>
#include <exception>
#include <filesystem>

void makeArt(const std::filesystem::path& folder);

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "usage: %s FOLDER\n", arguments[0]);
        return 2;
    }
    try {
        makeArt(arguments[1]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", arguments[0], error.what());
        return 1;
    }
}
