#include "app/scenes/main/cityLayer.h"

#include "app/event/eventBus.h"
#include "app/models/levelInfo.h"
#include "app/scenes/main/mainEvents.h"
#include "engine/controls/button.h"
#include "engine/stage/scene.h"

#include <string>

CityLayer::CityLayer(const PageRecord&) : Node({Scene::SIZE.width, 500}) {
    // The next level, until the pages carry their buttons.
    Button* const next = add(std::make_shared<Button>("ui/common/buttonGreen.png"));
    next->setPosition({Scene::SIZE.width / 2, 0});
    next->setTitle(std::to_string(levelInfo().getMaxPlayableLevelId()));
    next->setClickHandler(
        [] { eventBus().dispatch(eventType::enter_level, {levelInfo().getMaxPlayableLevelId()}); });
}
