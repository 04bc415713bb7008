// The way into a level. The screen of the moment goes on until everything that the level plays is in memory.
#pragma once

#include <memory>

class LoadResourcesAsync;

class LevelEntrance {
public:
    LevelEntrance();
    ~LevelEntrance(); // a level that hasn't opened by then never does

    void enter(int levelId);
    // A design as such, for those who make levels: what happens there isn't recorded.
    void enterDesign(int fileId) { load(0, fileId); }

private:
    void load(int levelId, int fileId);

    std::unique_ptr<LoadResourcesAsync> loading;
};
