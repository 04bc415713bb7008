#include "app/game/boardHorse.h"

#include "app/config/animationConfig.h"
#include "app/game/levelView.h"
#include "app/utils/animationUtils.h"
#include "engine/graphics/sprite.h"

namespace {

Action play(std::string_view name) {
    return animate(animationUtils().getAnimationFromCache(animationConfig().get(name)));
}

} // namespace

void BoardHorse::pushHorse() {
    constexpr int idleRounds = 64;
    if (!horse) {
        horse = levelView.add(std::make_shared<Sprite>(), BoardOrder::HORSE);
        horse->name = "Horse";
        horse->setAnchor({0, 0.5});
        horse->setPosition(getHorsePosition());
    }
    horse->stopActions();
    horse->run(sequence(play("maChe_pushHead"), repeat(idleRounds, play("maChe_idleHead"))));
}

void BoardHorse::popHorse() {
    if (horse) {
        horse->stopActions();
        horse->run(play("maChe_popHead"));
    }
}

Vec2 BoardHorse::getHorsePosition() const {
    return {0, levelView.size().height / 2};
}
