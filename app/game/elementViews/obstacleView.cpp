/*
 * Draws an obstacle as one sprite whose picture depends on its type, hit points and colour. The
 * two helper functions map an entity to a picture path and to a clear animation, and show puts the
 * picture on the sprite. A hit goes through clear, which reads the last status to tell a destroyed
 * obstacle from one that has lost a layer; update redraws from a new entity.
 */
#include "app/game/elementViews/obstacleView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

#include <algorithm>
#include <array>
#include <string>

namespace {

std::string pictureOf(const BaseEntity& entity, int hp) {
    const std::string folder = "gameEffect/element/";
    switch (entity.getType()) {
    case ElementType::ICE: {
        constexpr std::array<std::string_view, 3> layers{"yicengbin.png", "ercengbin.png", "sancengbin.png"};
        // The clamp keeps the index inside the array: 1 hit point gives index 0, while 5 are
        // treated as 3 and give index 2. With 0 the one-layer picture is used.
        return folder + std::string(layers[std::clamp(hp, 1, 3) - 1]);
    }
    case ElementType::SNOW:
        return folder + "xuekuai" + std::to_string(std::clamp(hp, 1, 5)) + ".png";
    case ElementType::COLOR_SNOW:
        return entity.getColor() == ElementColor::NONE
                   ? "icon/target/door_none.png"
                   : "icon/target/color_snow_" + std::string(getColorString(entity.getColor())) + ".png";
    case ElementType::ZHA_LAN:
        return folder + "zhaLan.png";
    case ElementType::POISON:
        return folder + "poison.png";
    default:
        return std::string(keyOf(entity.getType())); // the log names this missing picture
    }
}

std::string clearAnimationOf(const BaseEntity& entity) {
    switch (entity.getType()) {
    case ElementType::ICE:
        return "ice_clear";
    case ElementType::SNOW:
        // The choice depends on the entity's own hit points, not on its last status: 3 or more
        // play the first animation, 2 or fewer the second.
        return entity.getHp() > 2 ? "snow_clear_1" : "snow_clear_2";
    case ElementType::COLOR_SNOW:
        // Snow without a colour borrows the blue animation, although it has a picture of its own.
        return "color_snow_clear" + std::string(entity.getColor() == ElementColor::NONE
                                                    ? "blue"
                                                    : getColorString(entity.getColor()));
    case ElementType::ZHA_LAN:
        return "zhaLan_clear";
    case ElementType::POISON:
        return "poison_clear";
    default:
        return std::string(keyOf(entity.getType())); // and this missing animation
    }
}

} // namespace

ObstacleView::ObstacleView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      picture(add(std::make_shared<Sprite>())) {
    show(shown->getHp());
}

void ObstacleView::show(int hp) {
    picture->setPicture(pictureOf(*entity, hp));
}

void ObstacleView::clear(Callback done) {
    playClearAnimation(&animationConfig().get(clearAnimationOf(*entity)));
    sound().playElementClearEffect(entity->getType());
    scheduleOnce(clearTime, std::move(done));
    const EntityStatus status = entity->getLastStatus();
    if (status.isDead) {
        checkFlyToTarget();
    } else {
        // The obstacle survives, so its sprite changes at once to the remaining layers, beneath
        // the running clear animation's time.
        show(status.hp);
        levelView.onClearElement(entity);
    }
}

void ObstacleView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    show(newEntity->getHp());
}

void ObstacleView::appear() {
    const FrameAnimationPtr growth =
        animationUtils().getAnimationFromCache(animationConfig().get("poison_endRound"));
    // The growth runs on the same sprite that show uses, so the resting picture is set again when
    // it ends.
    picture->run(sequence(animate(growth), call([this] { show(entity->getHp()); })));
    sound().playElementClearEffect(entity->getType(), "grow");
}
