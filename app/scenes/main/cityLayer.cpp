/*
 * Keeps one page per playable city and fills it with the city and its level buttons when it comes
 * into view. Map ids count from 1 and page indexes from 0, so one is added or taken wherever the
 * two meet. Each finished turn goes through turnedTo, which drops the far cities, loads the
 * pictures of the neighbours and then announces the new city on the event bus. The free functions
 * at the end need only a PageView, so they also serve pages that aren't a CityLayer.
 */
#include "app/scenes/main/cityLayer.h"

#include "app/event/eventBus.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/scenes/main/livingCity.h"
#include "engine/engine.h"
#include "engine/graphics/loader.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"

#include <algorithm>
#include <cstdlib>
#include <fmt/format.h>
#include <iterator>

namespace {

constexpr Size PAGE{Scene::SIZE.width, 500};
constexpr Vec2 CITY{PAGE.width / 2, PAGE.height / 2};
constexpr Vec2 BUTTONS{0, -220};
constexpr int BUTTONS_ORDER = 2;
constexpr double ARRIVAL = 1; // seconds in which touches can't turn the pages yet

} // namespace

CityLayer::CityLayer(SceneBase& mainScene, const PageRecord& page)
    : PageView(PAGE, page.maxPlayableMapId),
      scene(mainScene),
      record(page),
      cities(static_cast<size_t>(page.maxPlayableMapId)) {
    setClipping(false);
    showPage(record.specifiedMapId - 1);
    // The handler for appearing pages is connected only after this, so the first page has to be
    // filled by hand.
    fill(record.specifiedMapId);
    filling = appearing.connect([this](int index) { fill(index + 1); });
    turning = turned.connect([this](int index) { turnedTo(index + 1); });
    preloadNeighbours();
    growing = every(1, [this](double) { growUnseenBubbles(); });
    setTouchEnabled(false);
    later(ARRIVAL, [this] { setTouchEnabled(true); });
    scene.life.on(eventType::goto_city, [this](int mapId) {
        if (mapId >= 1 && mapId <= pages())
            goTo(mapId);
    });
    scene.life.on(eventType::city_rebuilt, [this](int mapId) {
        // A city that isn't drawn needs no rebuilding, since fill makes it anew when its page next
        // appears.
        if (mapId > pages() || !cities[static_cast<size_t>(mapId) - 1].city)
            return;
        // The pointer has to be cleared before fill, which makes a city only where there is none.
        // The ring of buttons is left alone.
        std::exchange(cities[static_cast<size_t>(mapId) - 1].city, nullptr)->removeFromParent();
        fill(mapId);
    });
    scene.life.on(eventType::player_info_changed, [this] {
        for (const Page& each : cities)
            if (each.buttons)
                each.buttons->updatePlayer();
    });
    scene.life.on(eventType::scrolling_level_button,
                  [this](bool isScrolling) { setTouchEnabled(!isScrolling); });
}

LevelButtonLayer* CityLayer::getCurLevelButtonLayer() const {
    return cities[static_cast<size_t>(currentPage())].buttons;
}

void CityLayer::fill(int mapId) {
    // Adds only what is missing, so a page that has lost its city gets a new one and keeps its
    // ring.
    Page& city = cities[static_cast<size_t>(mapId) - 1];
    Node& place = page(mapId - 1);
    if (!city.city) {
        city.city = place.add(std::make_shared<LivingCity>(mapId, scene));
        city.city->setPosition(CITY);
    }
    if (!city.buttons) {
        city.buttons = place.add(
            std::make_shared<LevelButtonLayer>(
                scene,
                LevelButtonLayer::Arguments{mapId, record.isFirstPassLevel && mapId == record.specifiedMapId,
                                            record.specifiedLevelId}),
            BUTTONS_ORDER);
        city.buttons->setPosition(BUTTONS);
    }
}

// A city that is drawn shows its new bubbles, and so lets them grow itself.
void CityLayer::growUnseenBubbles() const {
    for (int mapId = 1; mapId <= pages(); ++mapId)
        if (!cities[static_cast<size_t>(mapId) - 1].city)
            cityBuildInfoHelper().growBubbles(mapId);
}

// Neighbours are in memory already. For a city farther away, the pictures that come into view on the last
// part of the way are loaded first, so that it doesn't stutter.
void CityLayer::goTo(int mapId) {
    const int shown = currentPage() + 1;
    // On the way from city 2 to city 6, cities 6 and 5 are loaded, and on the way back cities 2
    // and 3. The pages turn only when the loader has finished.
    if (std::abs(mapId - shown) > 1)
        return preload({mapId, mapId < shown ? mapId + 1 : mapId - 1}, [this, mapId] { turnTo(mapId - 1); });
    preloadNeighbours(); // forgets a far city that is still being loaded, and would come unasked
    turnTo(mapId - 1);
}

void CityLayer::turnedTo(int mapId) {
    // The rings of level buttons stay as the player has turned them.
    for (const int far : farPages(*this))
        if (City*& city = cities[static_cast<size_t>(far)].city)
            std::exchange(city, nullptr)->removeFromParent();
    // This replaces the hold on the pictures loaded before. It comes ahead of the delayed release,
    // so that the new neighbours are already asked for when unused pictures are freed.
    preloadNeighbours();
    releaseLeftCities(*this);
    showCityName(*this);
    eventBus().dispatch(eventType::change_city, mapId);
}

void CityLayer::preloadNeighbours() {
    // The shown city is currentPage() + 1, so these are the ones on either side: on page 3, which
    // is city 4, they are 3 and 5. At the ends, preload skips the id that doesn't exist.
    preload({currentPage(), currentPage() + 2});
}

void CityLayer::preload(std::initializer_list<int> mapIds, std::function<void()> finished) {
    std::vector<std::string> pictures;
    for (const int mapId : mapIds)
        if (mapId >= 1 && mapId <= pages())
            std::ranges::move(City::pictures(cityBuildInfoHelper().onGetCityInfo(mapId)),
                              std::back_inserter(pictures));
    preloaded = engine().loader.load({.sheets = std::move(pictures), .finished = std::move(finished)});
}

std::vector<int> farPages(const PageView& cities) {
    std::vector<int> far;
    // Distance alone isn't enough, as a page farther away can still be in view. With page 4
    // current, pages 3 to 5 are kept even when they are hidden.
    for (int index = 0; index < cities.pages(); ++index)
        if (std::abs(index - cities.currentPage()) > 1 && !cities.page(index).isVisible())
            far.push_back(index);
    return far;
}

void releaseLeftCities(PageView& cities) {
    cities.later(ARRIVAL, [] { engine().pictures.releaseUnused(); });
}

void showCityName(PageView& cities) {
    Node& shown = cities.page(cities.currentPage());
    // The banner removes itself after 2.5 seconds (1 + 1 + 0.5). Until then, another call for the
    // same page does nothing, so two never overlap.
    if (shown.child("cityName"))
        return;
    Node* const banner = shown.add(engine().layouts.make("ui/mainUi/mainUi_cityName.csb"));
    banner->name = "cityName";
    part<Sprite>(*banner, "name")
        .setPicture(
            fmt::format("ui/mainUi/mainUi_cityName_res/mainUi_cityName_{}.png", cities.currentPage() + 1));
    banner->setPosition({PAGE.width / 2, PAGE.height + 175});
    banner->setOpacity(0);
    banner->run(sequence(fadeIn(1), delay(1), fadeOut(0.5), removeSelf()));
}
