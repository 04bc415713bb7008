/*
 * Reads layouts, looks and particle styles at their first use and keeps them until forget().
 * make() asks get() for the file and builds a new tree from its root; nested layouts come back
 * into make() during that build. Mistakes are logged when a file is read, and each layout also
 * keeps its own.
 */
#include "engine/layout/layouts.h"

#include "base/dataFile.h"
#include "base/log.h"
#include "base/readOnce.h"
#include "engine/files/assetFile.h"
#include "engine/layout/looks.h"

namespace {

// Replaces a missing layout. The picture doesn't exist, so a placeholder with this name is shown.
constexpr auto MISSING = R"({"parts": {"missing": {"sprite": "missing layout"}}})";

void tell(const Faults& faults) {
    for (const std::string& line : faults.lines)
        logLine(line);
}

// Marks a file while a tree is being made of it.
class Opening {
public:
    explicit Opening(bool& openFlag) : flag(openFlag) { flag = true; }
    ~Opening() { flag = false; }

private:
    bool& flag;
};

} // namespace

Layouts::Layouts(ReadFile readFile) : read(std::move(readFile)) {}

// Defined here, where SourceValue is complete, as the unique_ptr to the looks needs that to delete
// it.
Layouts::~Layouts() = default;

std::optional<std::string> Layouts::readText(Faults& faults) const {
    auto text = read(faults.file);
    if (!text)
        faults.lines.push_back(faults.file + " is missing");
    return text;
}

Layouts::File& Layouts::get(std::string_view name) {
    if (const auto known = files.find(name); known != files.end())
        return *known->second;
    Faults faults(assetFile(name, ".layout.json"));
    auto file = ReadOnce::get(faults.file, [&] {
        auto anew = std::make_shared<File>();
        anew->layout = readLayout(readText(faults).value_or(MISSING), getLooks(), faults);
        // Logged first, because the next line moves the lines away.
        tell(faults);
        anew->faults = std::move(faults.lines);
        return anew;
    });
    return *files.emplace(name, std::move(file)).first->second;
}

const SourceValue& Layouts::getLooks() {
    if (!looks) {
        Faults faults("ui/looks.json");
        // A missing file counts as an empty table and isn't reported, unlike in readText().
        looks = std::make_unique<SourceValue>(readLooks(read(faults.file).value_or("{}"), faults));
        tell(faults);
    }
    return *looks;
}

NodePtr Layouts::make(std::string_view name) {
    File& file = get(name);
    // If one layout holds a second and that holds the first again, the inner one finds the flag
    // set and becomes an empty node, which ends the circle.
    if (file.isOpen) {
        logLine(file.layout.timeline->file + " holds itself");
        return std::make_shared<Node>();
    }
    // Needs a name: a temporary would end at once and clear the flag before the build.
    const Opening opening(file.isOpen);
    NodePtr tree = file.layout.root.build();
    // build() has named the root after its key in the source. A part that nests this layout puts
    // its own name here afterwards.
    tree->name = name;
    return tree;
}

std::shared_ptr<const ParticleStyle> Layouts::particles(std::string_view name) {
    if (const auto known = particleStyles.find(name); known != particleStyles.end())
        return known->second;
    Faults faults(assetFile(name, ".particles.json"));
    auto style =
        std::make_shared<const ParticleStyle>(readParticles(readText(faults).value_or("{}"), faults));
    tell(faults);
    return particleStyles.emplace(name, std::move(style)).first->second;
}

void Layouts::forget() {
    files.clear();
    particleStyles.clear();
    looks.reset();
}
