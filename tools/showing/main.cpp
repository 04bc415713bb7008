// Draws the game's data files into a picture, so that their makers can see them. See tools/show.
#include "engine/engine.h"
#include "engine/files/assetFile.h"
#include "engine/files/files.h"
#include "engine/files/json.h"
#include "engine/graphics/imageFile.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sheetFile.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"
#include "tools/showing/contactSheet.h"
#include "tools/showing/windows.h"

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <optional>

#include <unistd.h>

namespace {

// This caps the frames of a clip, and it also sets the length of the particle series: 12 pictures,
// 4 frames apart, reach frame 48.
constexpr int MOST_FRAMES = 12;
constexpr int LAST_STAGE = 99; // the last stage of each building, however many there are

struct Request {
    std::string name;
    // Its meaning depends on the name: the clip of a layout, the number of a guide, or the stage
    // of the cities.
    std::string clip;
    // Counted from the start of the clip. Without it, framesToShow chooses.
    std::optional<int> frame;
    // When this is empty, show makes a file name from the name and the clip.
    std::string output;
};

// Converts the name of a file in this checkout into the name that the game uses for it.
std::string gameName(std::string name) {
    // The folder is searched anywhere in the name, so absolute paths work too:
    // "/home/game/assets/res/ui/bag.layout.json" becomes "ui/bag". A name that is already in the
    // game's form stays as it is.
    constexpr std::string_view FOLDER = "assets/res/";
    if (const size_t folder = name.find(FOLDER); folder != name.npos)
        name.erase(0, folder + FOLDER.size());
    // Other endings stay, because a single picture is named with its ending, as in
    // "ui/mainUi/newbkg.jpg".
    for (const std::string_view ending : {".layout.json", ".particles.json", ".sheet.json"})
        if (name.ends_with(ending))
            name.resize(name.size() - ending.size());
    return name;
}

std::optional<Request> readRequest(const std::vector<std::string>& arguments) {
    Request request;
    std::vector<std::string> names;
    // The option may stand anywhere between the names. As the last argument it has no value, and
    // so it counts as a name.
    for (size_t i = 0; i < arguments.size(); ++i)
        if (arguments[i] == "--out" && i + 1 < arguments.size())
            request.output = arguments[++i];
        else
            names.push_back(arguments[i]);
    if (names.empty() || names.size() > 3)
        return std::nullopt;
    request.name = gameName(names[0]);
    request.clip = names.size() > 1 ? names[1] : "";
    // Text that is not a number becomes frame 0.
    if (names.size() > 2)
        request.frame = std::atoi(names[2].c_str());
    return request;
}

// The frames of a clip that are drawn: all frames of a short one; otherwise the first, the last, and some
// between them.
std::vector<int> framesToShow(const TimelineClip& clip) {
    // A clip of 5 frames gives 0 to 4. One of 30 frames gives 12 pictures, 29 * i / 11: 0, 2, 5, 7
    // and so on up to 29. The divisor is at least 1, since a clip of one frame would otherwise
    // divide by zero.
    const int count = std::min(clip.length, MOST_FRAMES);
    std::vector<int> frames;
    for (int i = 0; i < count; ++i)
        frames.push_back((clip.length - 1) * i / std::max(count - 1, 1));
    return frames;
}

// Rows and lists arrange their parts when they come on the stage.
NodePtr makeArranged(const std::string& layout) {
    const auto scene = std::make_shared<Scene>();
    engine().stage.replace(scene);
    NodePtr tree = engine().layouts.make(layout);
    scene->add(tree);
    // The tree has been arranged by now. The contact sheet needs it alone, and `tree` keeps it
    // alive when the scene lets go of it.
    tree->removeFromParent();
    return tree;
}

// Returns whether the layout is free of faults. A layout with faults is still drawn, and only the
// exit code of the program tells of them.
bool showLayout(const Request& request, ContactSheet& sheet) {
    Layouts& layouts = engine().layouts;
    const TimelinePtr timeline = layouts.timeline(request.name);
    const TimelineClip* clip = timeline->find(request.clip);
    if (!request.clip.empty() && !clip) {
        std::cerr << request.name << " has no clip \"" << request.clip << "\"\n";
        return false;
    }
    // Without a clip, the layout is drawn once as it was made, and its clips are listed so that
    // one can be chosen for the next call. The end of a clip is exclusive, hence the - 1.
    if (!clip) {
        sheet.add(makeArranged(request.name), "");
        for (const TimelineClip& other : timeline->clips)
            std::cout << "clip " << other.name << ": frames " << other.first << " to " << other.end() - 1
                      << (other.loops ? ", loops\n" : "\n");
        return layouts.faults(request.name).empty();
    }
    // Each frame gets a tree of its own, since the sheet keeps the nodes until it paints them. A
    // shared tree would show the last frame in every picture.
    for (const int frame : request.frame ? std::vector{*request.frame} : framesToShow(*clip)) {
        const NodePtr tree = makeArranged(request.name);
        // The timeline counts through all clips: frame 3 of a clip that starts at 40 is frame 43
        // there. The label keeps the 3.
        ClipPlayer(*tree, timeline).showFrame(clip->first + frame);
        sheet.add(tree, std::to_string(frame));
    }
    return layouts.faults(request.name).empty();
}

void showParticles(const Request& request, ContactSheet& sheet) {
    constexpr int STEP = 4; // frames
    // The same area around the origin for each picture, so that the growth of the burst can be
    // compared.
    constexpr Rect AREA{-200, -200, 400, 400};
    const auto scene = std::make_shared<Scene>();
    engine().stage.replace(scene);
    // Each picture shows a new burst after a longer time.
    for (int frame = STEP; frame <= STEP * MOST_FRAMES; frame += STEP) {
        const auto burst = std::make_shared<Particles>(request.name);
        burst->removesItself = false;
        scene->add(burst);
        for (int i = 0; i < frame; ++i)
            engine().advance(1.0 / 60);
        // Off the stage, the burst keeps its age while the later ones run, until the sheet is
        // painted.
        burst->removeFromParent();
        // The later pictures would show even older bursts, so the series ends here. An effect that
        // is over within 4 frames leaves the sheet empty, which show reports.
        if (!burst->isAlive())
            return;
        sheet.add(burst, std::to_string(frame), AREA);
    }
}

bool showPictures(const Request& request, ContactSheet& sheet) {
    const auto place = findSheet(engine().files, request.name);
    if (!place)
        return false;
    // Without a table, the name stands for a single picture and not for a sheet of frames.
    if (!place->table) {
        sheet.add(std::make_shared<Sprite>(request.name), "");
        return true;
    }
    // The sprites below ask for frames by name, so the sheet is loaded first. The label is the
    // bare file name: "ui/star.png" becomes "star".
    engine().pictures.loadSheet(request.name);
    for (const SheetFile::Frame& frame : readSheet(engine().files, *place).frames)
        sheet.add(std::make_shared<Sprite>(frame.name), std::filesystem::path(frame.name).stem().string());
    return true;
}

// Returns the exit code. The special names are tried before the files, and a layout goes before
// particles and pictures of the same name.
int show(const Request& request) {
    ContactSheet sheet;
    const Files& files = engine().files;
    // Only a layout can change this.
    bool isSound = true;
    if (request.name.starts_with("app.")) {
        if (!showWindow(request.name, sheet)) {
            std::cerr << "tools/windowStates has no states of " << request.name << "\n";
            return 1;
        }
    } else if (request.name == "guide") {
        if (!showGuide(std::atoi(request.clip.c_str()), sheet)) {
            std::cerr << "There is no guide " << request.clip << "\n";
            return 1;
        }
    } else if (request.name == "cities") {
        showCities(request.clip.empty() ? LAST_STAGE : std::atoi(request.clip.c_str()), sheet);
    } else if (files.exists(assetFile(request.name, ".layout.json"))) {
        isSound = showLayout(request, sheet);
    } else if (files.exists(assetFile(request.name, ".particles.json"))) {
        showParticles(request, sheet);
    } else if (!showPictures(request, sheet)) {
        std::cerr << "There is no layout, particles, sheet or picture \"" << request.name << "\" in "
                  << files.assets.string() << "\n";
        return 1;
    }
    std::filesystem::path output = request.output;
    // A window "app.ui.bag" goes to build/show/app.ui.bag.png. Slashes become dashes, so that all
    // pictures lie in one folder.
    if (output.empty()) {
        const bool isWindow = request.name.starts_with("app."); // a module path has no file ending
        std::string name = (isWindow ? request.name : assetFile(request.name, "")) +
                           (request.clip.empty() ? "" : "." + request.clip) + ".png";
        std::replace(name.begin(), name.end(), '/', '-');
        output = std::filesystem::path("build/show") / name;
    }
    if (output.has_parent_path())
        std::filesystem::create_directories(output.parent_path());
    // Only the exact ending ".jpg" chooses JPEG. With any other ending, the file is written as
    // PNG.
    const auto write = output.extension() == ".jpg" ? writeJpeg : writePng;
    if (sheet.isEmpty() || !write(sheet.paint(engine().screen), output.string())) {
        std::cerr << "Nothing could be drawn to " << output.string() << "\n";
        return 1;
    }
    std::cout << output.string() << "\n";
    return isSound ? 0 : 1;
}

} // namespace

int main(int count, char** arguments) {
    const auto request = readRequest({arguments + 1, arguments + count});
    if (!request) {
        std::cerr << "show [--out FILE] NAME [CLIP [FRAME]]\n";
        return 2;
    }
    // Several of these programs may run at the same time, so each has its own player.
    const std::filesystem::path player = "build/show/player" + std::to_string(::getpid());
    // Declared outside the block, because the engine has to end before its player folder is
    // removed below.
    int result = 0;
    {
        // The window states define what the native side answers.
        Engine machine(
            {.system = SystemKind::ANDROID, .screen = ScreenKind::HIDDEN, .writableFolder = player});
        machine.files.searchFirst("res");
        const Json texts = readJson(machine.files, "language/english.json");
        // The function refers to `texts`, so it may be called only within this block.
        machine.layouts.translate = [&texts](std::string_view key) { return texts[key].text(key); };
        result = show(*request);
    }
    std::filesystem::remove_all(player);
    return result;
}
