/*
 * Builds the pages of a friend's cities and puts them on the engine's stage as a scene of their
 * own. A page is filled when it appears and emptied when a turn leaves it far away, so a page
 * without children is one whose city has yet to be made.
 */
#include "app/scenes/main/cityScene.h"

#include "app/config/levelConfig.h"
#include "app/game/city.h"
#include "app/scenes/main/cityLayer.h"
#include "app/sound/sound.h"
#include "engine/controls/button.h"
#include "engine/controls/pageView.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"

#include <algorithm>

namespace {

constexpr Size PAGE{Scene::SIZE.width, 500};
constexpr Vec2 CENTRE{Scene::SIZE.width / 2, Scene::SIZE.height / 2};

} // namespace

CityScene::CityScene(int maxPassedLevelId, std::vector<CityRecord> cities) {
    add(std::make_shared<Sprite>("ui/mainUi/newbkg.jpg"))->setPosition(CENTRE);
    // The level after the last passed one decides how far the friend has come: with 41 passed,
    // level 42 is looked up. The limit keeps the id within the normal levels.
    const int lastCity = levelConfig().getMapIdByLevelId(std::min(maxPassedLevelId + 1, NORMAL_LEVEL_ID_END));
    auto* const pages = add(std::make_shared<PageView>(PAGE, lastCity));
    pages->setAnchor({0.5, 0.5});
    pages->setPosition(CENTRE);
    pages->setClipping(false);
    // A page can appear again while it still has its city, hence the check for children. The list
    // is read by page index without a check, so it must hold at least lastCity records.
    const auto fill = [pages, shown = std::move(cities)](int index) {
        Node& page = pages->page(index);
        if (page.children().empty())
            page.add(std::make_shared<City>(shown[static_cast<size_t>(index)]))
                ->setPosition({PAGE.width / 2, PAGE.height / 2});
    };
    filling = pages->appearing.connect(fill);
    pages->showPage(lastCity - 1);
    fill(lastCity - 1);
    showCityName(*pages);
    turning = pages->turned.connect([pages](int) {
        for (const int far : farPages(*pages))
            pages->page(far).removeChildren();
        releaseLeftCities(*pages);
        showCityName(*pages);
    });

    auto* const close = add(std::make_shared<Button>("ui/common_new/commonNew_close.png"));
    close->setPosition({80, 1200});
    close->setClickHandler([] {
        sound().playButtonEffect();
        leave();
    });
}

void CityScene::visit(int maxPassedLevelId, std::vector<CityRecord> cities) {
    leave(); // the player may have asked for two visits before the first one began
    engine().stage.push(std::make_shared<CityScene>(maxPassedLevelId, std::move(cities)));
}

bool CityScene::leave() {
    // The scene is popped only if it is a visit, so this can be called at other times without
    // closing the scene below.
    const bool isVisiting = dynamic_cast<CityScene*>(engine().stage.running()) != nullptr;
    if (isVisiting)
        engine().stage.pop();
    return isVisiting;
}
