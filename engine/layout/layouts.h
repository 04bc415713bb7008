// Makes trees from layout files. A file is read and checked once; each call makes a fresh tree of it. Keeps
// the descriptions of particles the same way.
//
// Names are those of the game's tables: "ui/pause.csb" is the file ui/pause.layout.json. A file that is
// missing shows as a labelled placeholder; what is wrong in a file is logged and left out.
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
    // Answers the text of a file, or nothing when it is missing.
    using ReadFile = std::function<std::optional<std::string>(const std::string& file)>;

    explicit Layouts(ReadFile readFile);
    ~Layouts();

    NodePtr make(std::string_view name);
    // The file's clips, for a ClipPlayer.
    TimelinePtr timeline(std::string_view name) { return get(name).layout.timeline; }
    // What is wrong with the file, a line each.
    const std::vector<std::string>& faults(std::string_view name) { return get(name).faults; }

    // Answers the player's text for a key. Without it a key shows as it is.
    std::function<std::string(std::string_view key)> translate;
    std::string translated(std::string_view key) const {
        return translate ? translate(key) : std::string(key);
    }

    std::shared_ptr<const ParticleStyle> particles(std::string_view name);
    // Another number each time, so that two bursts of one kind don't look the same.
    uint64_t newSeed() { return ++seeds; }

    // Lets all files go; they are read again when they are next asked for.
    void forget();

private:
    struct File {
        Layout layout;
        std::vector<std::string> faults;
        bool isOpen = false; // being built: what it holds can't hold it again
    };

    File& get(std::string_view name);
    std::optional<std::string> readText(Faults& faults) const;
    const SourceValue& getLooks();

    ReadFile read;
    std::unique_ptr<const SourceValue> looks; // once the first layout has been read
    std::map<std::string, std::shared_ptr<File>, std::less<>> files;
    std::map<std::string, std::shared_ptr<const ParticleStyle>, std::less<>> particleStyles;
    uint64_t seeds = 0;
};
