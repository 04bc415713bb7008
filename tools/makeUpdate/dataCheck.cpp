/*
 * Looks for mistakes in new assets by letting the real game code load them and listening to its
 * log, and by comparing item ids between two folders. Both checks return their findings as lines
 * of text and leave the decision to the caller. The first one runs a whole engine in a temporary
 * folder, which must be shut down before that folder is removed.
 */
#include "tools/makeUpdate/dataCheck.h"

#include "app/config/dataTable.h"
#include "app/game.h"
#include "app/language/languageConfig.h"
#include "base/dataFile.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <map>

#include <unistd.h>

namespace {

using Path = std::filesystem::path;

// Many files are only read when the game needs them.
void readNow(const std::string& name) {
    // The endings are cut off, as layouts and particles are asked for by bare name:
    // "shop.layout.json" is loaded as "shop".
    constexpr std::string_view LAYOUT = ".layout.json", PARTICLES = ".particles.json";
    // The two special endings must be tested before plain ".json", which would match them as well.
    // Files of other kinds are not read here.
    if (name.ends_with(LAYOUT))
        engine().layouts.timeline(name.substr(0, name.size() - LAYOUT.size()));
    else if (name.ends_with(PARTICLES))
        engine().layouts.particles(name.substr(0, name.size() - PARTICLES.size()));
    else if (name.ends_with(".json") && !name.starts_with("language/"))
        readTable(name, [](const SourceValue&, Faults&) {});
}

// Maps each id to its codename. If an id occurs twice, the later row wins.
std::map<int, std::string> itemsIn(const Path& assets) {
    std::ifstream file(assets / "res/config/itemConfig.json");
    const std::string text(std::istreambuf_iterator<char>(file), {});
    Faults faults("itemConfig.json"); // `checkData` tells them
    std::map<int, std::string> items;
    for (const SourceValue& row : parseSource(text, faults).items) {
        Properties item(row, faults);
        item.ignoreRest();
        items[item.whole("id", 0)] = item.text("codename");
    }
    return items;
}

} // namespace

std::vector<std::string> checkData(const Path& assets, const std::vector<Path>& files) {
    std::vector<std::string> names; // as the game knows them
    // The leading "res" is dropped, so "res/config/a.json" becomes "config/a.json", while
    // "version/env.json" stays as it is. The filter below needs names in the form that log lines
    // use.
    for (const Path& file : files)
        names.push_back((*file.begin() == "res" ? file.lexically_relative("res") : file).string());

    std::vector<std::string> faults;
    const auto hear = [&](std::string_view line) {
        const bool isAboutThem =
            std::ranges::any_of(names, [&](const std::string& name) { return line.find(name) != line.npos; });
        if (isAboutThem && std::ranges::count(faults, line) == 0) // some files are read more than once
            faults.emplace_back(line);
    };
    // The process id keeps two runs at the same time out of each other's folder.
    const Path phone =
        std::filesystem::temp_directory_path() / ("quorvella-makeUpdate-" + std::to_string(::getpid()));
    {
        Engine machine({.assetFolder = assets, .writableFolder = phone});
        // The log is tapped before the game is built, because the tables are read during its
        // construction.
        machine.log.setSink(hear);
        const Game game; // reads most tables, and the texts of one language
        languageConfig().changeLanguage();
        std::ranges::for_each(names, readNow);
    }
    std::filesystem::remove_all(phone);
    return faults;
}

std::vector<std::string> checkItemIds(const Path& oldAssets, const Path& newAssets) {
    const auto after = itemsIn(newAssets);
    std::vector<std::string> faults;
    // Goes through the old ids only, so new items are no fault. If id 7 was "hammer" and is
    // "rocket" now, that gives one line, and so does a missing 7.
    for (const auto& [id, codename] : itemsIn(oldAssets)) {
        const auto found = after.find(id);
        if (found == after.end() || found->second != codename)
            faults.push_back(
                "config/itemConfig.json: players would lose each \"" + codename +
                "\" that they own, since its id " + std::to_string(id) +
                (found == after.end() ? " is gone" : " now belongs to \"" + found->second + "\""));
    }
    return faults;
}
