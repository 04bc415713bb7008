// Which of the game's pictures are in memory, for tests of what is loaded too late.
#pragma once

#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/pictures.h"

#include <filesystem>
#include <set>
#include <string>

// Sheets and single pictures.
inline std::set<std::string> loadedPictures() {
    std::set<std::string> loaded;
    const Files::Path folder = engine().files.assets / "res";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        const std::string file = entry.path().lexically_relative(folder);
        if (file.ends_with(".webp") && engine().pictures.isLoaded(file))
            loaded.insert(file);
    }
    return loaded;
}

// Those that have been loaded since.
inline std::set<std::string> loadedSince(const std::set<std::string>& before) {
    std::set<std::string> late = loadedPictures();
    std::erase_if(late, [&](const std::string& picture) { return before.contains(picture); });
    return late;
}
