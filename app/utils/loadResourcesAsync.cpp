/*
 * Collects paths and then loads them in two stages. `start` orders the pictures and sheets, and
 * when these are finished, `loadArmatures` orders the armatures; the end of that second order
 * calls the finish listener. `loading` stays true through both stages, and `checkIdle` refuses
 * changes and a second start during that time.
 */
#include "app/utils/loadResourcesAsync.h"

#include "engine/engine.h"
#include "engine/files/assetFile.h"
#include "engine/graphics/loader.h"
#include "engine/layout/layouts.h"

#include <algorithm>

void LoadResourcesAsync::checkIdle() const {
    require(!loading, "The resources are being loaded");
}

void LoadResourcesAsync::addImage(std::string path) {
    checkIdle();
    images.push_back(std::move(path));
}

void LoadResourcesAsync::addImages(const std::vector<std::string>& paths) {
    for (const std::string& path : paths)
        addImage(path);
}

void LoadResourcesAsync::addPlist(std::string path) {
    checkIdle();
    // A sheet that several callers ask for is listed once. Images and armatures are not compared.
    if (std::ranges::find(plists, path) == plists.end())
        plists.push_back(std::move(path));
}

void LoadResourcesAsync::addPlists(const std::vector<std::string>& paths) {
    for (const std::string& path : paths)
        addPlist(path);
}

void LoadResourcesAsync::addArmature(std::string path) {
    checkIdle();
    armatures.push_back(std::move(path));
}

void LoadResourcesAsync::clear() {
    // Resets the listeners and `leastLoadingTime` too, and lets go of both orders, which keep the
    // loaded things in memory.
    checkIdle();
    *this = {};
}

void LoadResourcesAsync::setUpdateListener(std::function<void(double part)> listener) {
    checkIdle();
    updateListener = std::move(listener);
}

void LoadResourcesAsync::setFinishListener(std::function<void()> listener) {
    checkIdle();
    finishListener = std::move(listener);
}

std::vector<std::string> LoadResourcesAsync::getAllTexturePaths() const {
    std::vector<std::string> paths = images;
    for (const std::string& plist : plists)
        paths.push_back(assetFile(plist, ".png"));
    return paths;
}

// The callbacks hold `this`, so the object must stay at its address while it loads. The update
// listener is copied into the order here.
void LoadResourcesAsync::start() {
    checkIdle();
    loading = true;

    std::vector<std::string> sheets = images;
    sheets.insert(sheets.end(), plists.begin(), plists.end());
    pictureOrder = engine().loader.load({.sheets = std::move(sheets),
                                         .progress = updateListener,
                                         .finished = [this, begin = engine().clock->processor()] {
                                             // Processor time of the first stage; the armatures
                                             // aren't included.
                                             logLine("<loadResourcesAsync>: total time " +
                                                     std::to_string(engine().clock->processor() - begin));
                                             loadArmatures();
                                         }});
}

// Runs after the pictures are loaded, since armatures are made of them.
void LoadResourcesAsync::loadArmatures() {
    std::vector<Loader::Step> steps;
    // A step is a function that returns a second one. Both hold their own copy of the path, since
    // they outlive the loop.
    for (const std::string& armature : armatures)
        steps.push_back([armature] { return [armature] { engine().layouts.timeline(armature); }; });
    armatureOrder = engine().loader.load({.steps = std::move(steps), .finished = [this] {
                                              // Cleared before the listener runs, so that it may
                                              // already add paths or start again.
                                              loading = false;
                                              // The listener may destroy this loader.
                                              if (const auto listener = finishListener)
                                                  listener();
                                          }});
}
