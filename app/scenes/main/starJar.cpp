#include "app/scenes/main/starJar.h"

#include "engine/engine.h"
#include "engine/graphics/sprite.h"

#include <algorithm>

namespace {

constexpr double GRAVITY = 441;      // points a second, each second
constexpr double LEAST_TILT = 0.05;  // a smaller tilt is ignored, since a hand is never quite still
constexpr int STRONGEST_PUSH = 2000; // the strongest push on a star along each axis
constexpr double WEIGHT = 10;        // of each star
constexpr double HIDDEN_RIM = 2;     // the tips of a star reach this far over its round body

// The inside of the jar, which leans to the left.
const std::vector<Vec2> WALLS{{16.8, 119.1}, {40.1, 62.4},   {80.7, 52.0},  {118.5, 64.1},
                              {148.7, 89.9}, {129.7, 154.3}, {92.1, 164.2}, {40.8, 147.8}};

constexpr Vec2 START_PLACES[StarJar::MOST_STARS] = {
    {55.21, 65.21}, {79.37, 60.48},  {105.37, 68.48}, {128.16, 85.54},  {43.37, 91.16},
    {78.95, 85.64}, {103.84, 94.7},  {37.53, 116.32}, {60.7, 110.8},    {128.63, 110.8},
    {87.64, 111.5}, {58.59, 133.77}, {84.63, 138.19}, {109.82, 123.24}, {107.52, 147.37}};

} // namespace

StarJar::StarJar() : balls(WALLS, {0, -GRAVITY}) {}

void StarJar::setStars(int count) {
    count = std::clamp(count, 0, MOST_STARS);
    while (stars() > count) {
        sprites.back()->removeFromParent();
        sprites.pop_back();
        balls.removeLast();
    }
    while (stars() < count) {
        const Vec2 place = START_PLACES[stars()];
        Node* const star = add(std::make_shared<Sprite>("ui/mainUi/iconAndBtns/builbtn_star.png"));
        star->setPosition(place);
        balls.add(place, star->size().width / 2 - HIDDEN_RIM);
        sprites.push_back(star);
    }
}

void StarJar::jump() {
    const auto push = [] { return engine().random.integer(-STRONGEST_PUSH, STRONGEST_PUSH) / WEIGHT; };
    for (size_t star = 0; star < sprites.size(); ++star)
        balls.push(star, {push(), push()});
}

void StarJar::onEnter() {
    tilting = engine().notices.tilted.connect([this](Vec2 down) { tilt(down); });
    rolling = every(0, [this](double seconds) { advance(seconds); });
}

void StarJar::onLeave() {
    tilting.disconnect();
    rolling.stop();
}

void StarJar::tilt(Vec2 down) {
    if (std::abs(down.x) >= LEAST_TILT || std::abs(down.y) >= LEAST_TILT)
        balls.setGravity(down * GRAVITY);
}

void StarJar::advance(double seconds) {
    balls.advance(seconds);
    for (size_t i = 0; i < sprites.size(); ++i) {
        sprites[i]->setPosition(balls.all()[i].place);
        sprites[i]->setRotation(balls.all()[i].rotation);
    }
}
