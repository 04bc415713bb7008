// Each area of the art is a separate program. So the build can run them at the same time, and repeats only
// those that have changed. An area lists its pictures in `makeArt`.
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
