// Loads the pictures, sheets and armatures of a level while a loading screen shows the progress. Whatever is
// missing is logged, and loading still ends.
//
// Make a new one for each level and keep it with the level: what it has loaded stays in memory as long as it
// lives. Nothing can be added after `start`.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

class LoadResourcesAsync {
public:
    void addImage(std::string path);
    void addImages(const std::vector<std::string>& paths);
    void addPlist(std::string path); // path of a sheet's description
    void addPlists(const std::vector<std::string>& paths);
    void addArmature(std::string path);
    void clear();

    // Called after each picture or sheet with the part that is loaded, from 0 to 1. Armatures don't count.
    void setUpdateListener(std::function<void(double part)> listener);
    void setFinishListener(std::function<void()> listener);
    // The seconds that whoever shows a loading screen wants it to stay at least. Nothing here waits for them.
    double leastLoadingTime = 0;

    void start();
    bool isLoading() const { return loading; }

    // All pictures to load: single ones first, then those of the sheets.
    std::vector<std::string> getAllTexturePaths() const;

private:
    void checkIdle() const;
    void loadArmatures();

    std::vector<std::string> images;
    std::vector<std::string> plists;
    std::vector<std::string> armatures;
    std::function<void(double part)> updateListener;
    std::function<void()> finishListener;
    bool loading = false;
    std::shared_ptr<void> pictureOrder; // keeps the pictures in memory
    std::shared_ptr<void> armatureOrder;
};
