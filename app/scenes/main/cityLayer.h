// The open cities side by side. Each is a page with the city's ground and, in front of it, the ring of its
// level buttons.
#pragma once

#include "app/scenes/main/levelButtonLayer.h"
#include "app/scenes/main/mainArguments.h"
#include "engine/controls/pageView.h"

class City;

class CityLayer final : public PageView {
public:
    CityLayer(SceneBase& scene, const PageRecord& page);

    // The ring of the shown city; null when the pages have none.
    LevelButtonLayer* getCurLevelButtonLayer() const;

private:
    struct Page {
        City* city = nullptr; // null while the page is far from the screen
        LevelButtonLayer* buttons = nullptr;
    };

    // Cities count from 1 here.
    void fill(int mapId);
    void growUnseenBubbles() const;
    void goTo(int mapId);
    void turnedTo(int mapId);
    void preloadNeighbours();
    void preload(std::initializer_list<int> mapIds, std::function<void()> finished = {});

    SceneBase& scene;
    const PageRecord record;
    std::vector<Page> cities;
    Connection filling, turning;
    Timer growing;
    std::shared_ptr<void> preloaded; // keeps the pictures of the pages that come next in memory
};

// The pages that can't be seen and aren't next to the current one, from 0 on. Their cities should go, since
// their pictures are large.
std::vector<int> farPages(const PageView& cities);
// Frees the pictures of cities that were removed, a moment after the pages have turned.
void releaseLeftCities(PageView& cities);

// Shows the name of the city on the current page for a moment. A CityLayer does so by itself when its pages
// turn.
void showCityName(PageView& cities);
