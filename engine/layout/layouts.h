// Makes trees of nodes from layout files. Each file is read and checked only once, and each call makes a new
// tree. Descriptions of particles are handled in the same way.
//
// The names are those from the game's tables: "ui/pause.csb" is the file ui/pause.layout.json. A missing file
// is replaced by a placeholder with its name. Mistakes in a file are logged and left out.
#pragma once

#include "engine/layout/layout.h"
#include "engine/layout/particleStyle.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Layouts {
public:
    // Returns the text of a file; empty when it is missing.
    using ReadFile = std::function<std::optional<std::string>(const std::string& file)>;

    explicit Layouts(ReadFile readFile);
    ~Layouts();

    NodePtr make(std::string_view name); // the root carries the same name
    // The clips of the file, for a ClipPlayer.
    TimelinePtr timeline(std::string_view name) { return get(name).layout.timeline; }
    // The mistakes in the file, one on each line.
    const std::vector<std::string>& faults(std::string_view name) { return get(name).faults; }

    // Returns the text for a key in the player's language. If this isn't set, the key itself is shown.
    std::function<std::string(std::string_view key)> translate;
    std::string translated(std::string_view key) const {
        return translate ? translate(key) : std::string(key);
    }

    std::shared_ptr<const ParticleStyle> particles(std::string_view name);
    // A different number each time, so that two effects of the same kind don't look the same.
    uint64_t newSeed() { return ++seeds; }

    // Forgets all files. They are read again when they are needed.
    void forget();

private:
    struct File {
        Layout layout;
        std::vector<std::string> faults;
        bool isOpen = false; // a tree is being made of it, so it can't contain itself
    };

    File& get(std::string_view name);
    std::optional<std::string> readText(Faults& faults) const;
    const SourceValue& getLooks();

    ReadFile read;
    std::unique_ptr<const SourceValue> looks; // null until the first layout is read
    std::map<std::string, std::shared_ptr<File>, std::less<>> files;
    std::map<std::string, std::shared_ptr<const ParticleStyle>, std::less<>> particleStyles;
    uint64_t seeds = 0;
};
