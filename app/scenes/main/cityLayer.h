// The cities side by side, a page for each that is open: its ground, and in front of it the ring of its
// levels.
#pragma once

#include "app/scenes/main/levelButtonLayer.h"
#include "app/scenes/main/mainArguments.h"
#include "engine/controls/pageView.h"

class City;

class CityLayer final : public PageView {
public:
    CityLayer(SceneBase& scene, const PageRecord& page);

    // Of the city that is shown. Null where the pages carry none.
    LevelButtonLayer* getCurLevelButtonLayer() const;
    // For a moment. A page that is turned does it itself.
    void showCityName();

private:
    struct Page {
        City* city = nullptr; // while it is near the screen
        LevelButtonLayer* buttons = nullptr;
    };

    // Both count cities, from 1.
    void fill(int mapId);
    void turnedTo(int mapId);
    void preloadNeighbours();

    SceneBase& scene;
    const PageRecord record;
    std::vector<Page> cities;
    Connection filling, turning;
    std::vector<std::shared_ptr<void>> preloaded; // pictures of the pages beside this one
};
