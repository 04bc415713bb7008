// The way into a level. The screen of the moment goes on until everything that the level plays is in memory.
#pragma once

#include <memory>

class LoadResourcesAsync;

class LevelEntrance {
public:
    LevelEntrance();
    ~LevelEntrance(); // a level that hasn't opened by then never does

    void enter(int levelId);

private:
    std::unique_ptr<LoadResourcesAsync> loading;
};
