/*
 * Animates a horse's head at the left edge of the board and a separate cart that crosses it. The
 * head's sprite is made at the first push and reused afterwards, while each drive makes a new cart
 * that removes itself. The cart's changing position is what the board's followers chase.
 */
#include "app/game/boardHorse.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/levelView.h"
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
    // Pushing again restarts the entrance instead of running two animations on one sprite.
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

void BoardHorse::driveHorse(const GetElements& getElements, std::function<void()> callback) {
    constexpr double seconds = 2, length = 424;
    constexpr Vec2 tub{-315, 48}; // from the horse's nose, which is the cart's position
    const auto [width, height] = levelView.size();
    const double y = height / 2 - 335;
    Sprite* const cart = levelView.add(std::make_shared<Sprite>(), BoardOrder::HORSE);
    cart->name = "Horse";
    cart->setAnchor({1, 0.5});
    cart->setPosition({0, y});
    cart->run(repeatForever(play("maChe_Run")));
    // The position is the cart's right edge, so it starts at the left border and ends 424 beyond
    // the right one: on a board 720 wide, at 1144.
    cart->run(sequence(moveTo(seconds, {width + length, y}), removeSelf()));
    // The shared pointer keeps the cart's position readable after removeSelf. Cells up to two
    // columns from the cart count as reached, whatever their row.
    levelView.followers.follow(
        getElements,
        {.target = [cart = cart->shared_from_this(), tub] { return cart->position() + tub; },
         .isReached = [](GridPos cell,
                         GridPos cartCell) { return std::abs(cell.column - cartCell.column) <= 2; },
         .speed = 700});
    levelView.scheduleOnce(seconds, std::move(callback));
}
