// Brings in the pictures, sheets and armatures of a level while a loading screen shows how far it is. What is
// missing is logged; the end always comes.
//
// Make a new one for each level, which keeps it: what it has loaded stays in memory as long as it lives. It
// can be filled only before `start`.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

class LoadResourcesAsync {
public:
    void addImage(std::string path);
    void addImages(const std::vector<std::string>& paths);
    void addPlist(std::string path); // the description of a sheet
    void addPlists(const std::vector<std::string>& paths);
    void addArmature(std::string path);
    void clear();

    // Hears after each picture or sheet which part of them is there; armatures don't count.
    void setUpdateListener(std::function<void(double part)> listener);
    void setFinishListener(std::function<void()> listener);
    double leastLoadingTime = 0; // seconds; for the loading screen, which shouldn't only flash

    void start();
    bool isLoading() const { return loading; }

    // The pictures that will be in memory: single ones first, then those of the sheets.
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
    std::shared_ptr<void> pictureOrder; // holds the pictures
    std::shared_ptr<void> armatureOrder;
};
