/*
 * Shows rewards as flying icons and lets the counters count up to match. Most ways in choose a
 * picture, a curve and an end, and go through flyIcons, which spaces the icons in time and reports
 * each landing; stars have their own loop. For a currency, rollCounter is called at once, before
 * anything lands, and at most once for a reward. playAwardAnimation mixes kinds of rewards and
 * counts their ends to call back once. Nodes and delays belong to the current scene, so there must
 * be one.
 */
#include "app/ui/award/awardAnimation.h"

#include "app/config/itemConfig.h"
#include "app/game/animationUtils.h"
#include "app/screens/sceneManager.h"
#include "app/sound/sound.h"
#include "app/ui/award/currencyCounters.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"

#include <algorithm>
#include <map>
#include <string>

namespace {

constexpr int MOST_ICONS = 5;
constexpr int ICON_ORDER = 100;
// Seconds
constexpr double FIRST_ICON = 0.3, ICON_GAP = 0.1, FLIGHT = 0.5, ROLL_START = 0.7;

constexpr Vec2 BAG_BUTTON{70, 87};

// A curve to a fixed place on the screen. Its control points are given as parts of the distance.
struct Way {
    Vec2 target;
    Vec2 first;
    Vec2 second;
};
constexpr Way TO_BAG{BAG_BUTTON, {0.7, 0.4}, {0.9, 0.9}};
constexpr Way TO_STARS{{360, 91}, {0.1, 0.5}, {0.3, 0.95}};

struct CurrencyFlight {
    Currency currency;
    const char* icon;
    Way way;
    const char* burst;
};
constexpr auto LEAF_BURST = "ui/animation/jiangLiBaoZha/jiangLiUIBaozha.csb";
constexpr CurrencyFlight STRENGTH{Currency::ENERGY,
                                  "ui/main/mainUI_flash.png",
                                  {{35, 1246}, {0.1, 0.4}, {0.3, 0.9}},
                                  "ui/animation/jiangLiBaoZha/tiLiUIBaoZha.csb"};
constexpr CurrencyFlight SILVER{
    Currency::SILVER, "ui/main/mainUI_greenye.png", {{276, 1246}, {0.1, 0.4}, {0.3, 0.9}}, LEAF_BURST};
constexpr CurrencyFlight GOLD{
    Currency::GOLD, "ui/main/mainUI_goldye.png", {{515, 1246}, {0.3, 0.4}, {0.7, 0.9}}, LEAF_BURST};

SceneBase& currentScene() {
    return *sceneManager().getCurrentScene();
}

void callIfAny(const AwardCallback& callback) {
    if (callback)
        callback();
}

Action fly(Vec2 start, const Way& way) {
    const auto along = [&](Vec2 part) {
        // Each axis is scaled by itself. From {360, 600} to the bag at {70, 87}, the part {0.7,
        // 0.4} becomes {360 - 203, 600 - 205.2}, which is {157, 394.8}.
        return start + Vec2{part.x * (way.target.x - start.x), part.y * (way.target.y - start.y)};
    };
    return bezierTo(FLIGHT, along(way.first), along(way.second), way.target);
}

// One sound plays while the icons gather, and another one when they fly off.
void playSounds(double gathering, double settingOff) {
    // The id is known only once the first delayed call has run, so both calls share this place for
    // it.
    const auto playing = std::make_shared<SoundId>(SoundId::NONE);
    currentScene().life.delayCall(gathering, [=] { *playing = sound().playEffect("U_getreward_s"); });
    currentScene().life.delayCall(settingOff, [=] {
        sound().stopEffect(*playing);
        sound().playEffect("U_getreward");
    });
}

AnimationRecord timeline(const char* layout) {
    return {.type = AnimationRecord::Type::TIMELINE, .assetName = layout};
}

void playBurst(const char* layout, Vec2 position, const AwardCallback& callback) {
    animationUtils().playAnimation(
        timeline(layout),
        {.parent = currentScene().rootView.get(), .position = position, .localZOrder = ICON_ORDER}, 1,
        callback);
}

// Lets up to five icons fly, whatever the count. `onLanded` is called for each one, and told which is the
// last.
void flyIcons(const std::string& picture, int count, Vec2 start, const Way& way,
              const std::function<void(bool isLast)>& onLanded) {
    // With a count of 3, icons leave at 0.3, 0.4 and 0.5 seconds and land at 0.8, 0.9 and 1.0,
    // while the second sound comes at 0.6. A count of 0 or less sends none, and onLanded is never
    // called, so callers that owe somebody a callback check the count first.
    const int icons = std::min(MOST_ICONS, count);
    playSounds(FIRST_ICON, FIRST_ICON + ICON_GAP * icons);
    for (int i = 0; i < icons; ++i) {
        Node& icon = *currentScene().rootView->add(std::make_shared<Sprite>(picture), ICON_ORDER);
        icon.setPosition(start);
        icon.run(sequence(delay(FIRST_ICON + ICON_GAP * i), fly(start, way),
                          call([=] { onLanded(i == icons - 1); }), removeSelf()));
    }
}

// From now on the counter leaves this out. After `start` seconds it counts it up.
void rollCounter(Currency currency, int count, double start) {
    if (count <= 0)
        return;
    // Three icons give 0.3 + 0.3 + 0.5 = 1.1 seconds, and five or more give 1.3. With ROLL_START,
    // the counting begins just before the first icon lands at 0.8.
    const double duration = FIRST_ICON + ICON_GAP * std::min(MOST_ICONS, count) + FLIGHT;
    currencyCounters().countUp(currentScene().life, currency, count, start, duration);
}

void flyCurrency(const CurrencyFlight& flight, int count, Vec2 start, const AwardCallback& callback,
                 const AwardCallback& update) {
    // Nothing will land, so the callback comes at once. Without this, whoever waits for it would
    // wait forever.
    if (count <= 0)
        return callIfAny(callback);
    flyIcons(flight.icon, count, start, flight.way, [=](bool isLast) {
        callIfAny(update);
        // The callback goes along with the burst of the last icon instead of being called at its
        // landing. The other bursts get an empty one.
        playBurst(flight.burst, flight.way.target, isLast ? callback : AwardCallback());
    });
}

void playCurrency(const CurrencyFlight& flight, int count, Vec2 start, const AwardCallback& callback,
                  const AwardCallback& update) {
    flyCurrency(flight, count, start, callback, update);
    rollCounter(flight.currency, count, ROLL_START);
}

// The result points to a constant of this file, so delayed calls may keep it. Null means that the
// reward goes to the bag and has no counter.
const CurrencyFlight* flightOf(ItemKind kind) {
    switch (kind) {
    case ItemKind::SILVER:
        return &SILVER;
    case ItemKind::GOLD:
    case ItemKind::BOARD_GOLD:
        return &GOLD;
    case ItemKind::STRENGTH:
    case ItemKind::UNLIMITED_STRENGTH:
        return &STRENGTH;
    case ItemKind::BAG:
        break;
    }
    return nullptr;
}

} // namespace

void playAwardStrengthAnimation(int count, Vec2 start, const AwardCallback& callback,
                                const AwardCallback& update) {
    playCurrency(STRENGTH, count, start, callback, update);
}

void flyStrength(int count, Vec2 start, Vec2 target) {
    flyIcons(STRENGTH.icon, count, start, {target, STRENGTH.way.first, STRENGTH.way.second}, [](bool) {});
    rollCounter(STRENGTH.currency, count, 0);
}

void playAwardSilverAnimation(int count, Vec2 start, const AwardCallback& callback,
                              const AwardCallback& update) {
    playCurrency(SILVER, count, start, callback, update);
}

void playAwardGoldAnimation(int count, Vec2 start, const AwardCallback& callback,
                            const AwardCallback& update) {
    playCurrency(GOLD, count, start, callback, update);
}

void playAwardItemAnimation(int itemId, int count, Vec2 start, const AwardCallback& callback,
                            const AwardCallback& update) {
    if (count <= 0)
        return callIfAny(callback);
    const ItemRow* const item = itemConfig().getById(itemId);
    // An id without a row still flies, with a name made from the id, so the callback comes all the
    // same.
    flyIcons(item ? item->icon : "item " + std::to_string(itemId), count, start, TO_BAG, [=](bool isLast) {
        callIfAny(update);
        if (isLast)
            callIfAny(callback);
    });
}

void playAwardStarAnimation(int count, Vec2 start, const AwardCallback& callback) {
    if (count <= 0)
        return callIfAny(callback);
    playSounds(0, ICON_GAP * count);
    // Stars aren't limited to five. Three of them leave at 0, 0.1 and 0.2 seconds, and the
    // callback comes at 0.3, before the first one lands at 0.5.
    currentScene().life.delayCall(ICON_GAP * count, [=] { callIfAny(callback); });
    const NodePtr& root = currentScene().rootView;
    for (int i = 0; i < count; ++i) {
        const NodePtr star = animationUtils().createAnimation(timeline("ui/animation/starFly.csb"));
        root->add(star, ICON_ORDER)->setPosition(start);
        star->run(sequence(
            delay(ICON_GAP * i), fly(start, TO_STARS), call([] {
                const auto sparks = std::make_shared<Particles>("particles/fx_yetibao_texture.plist");
                currentScene().rootView->add(sparks, ICON_ORDER - 1)->setPosition(TO_STARS.target);
            }),
            removeSelf()));
    }
}

void playAwardAnimation(const std::vector<AwardItem>& awards, Vec2 start, const AwardCallback& callback,
                        const AwardCallback& update) {
    Node& bag =
        *currentScene().rootView->add(engine().layouts.make("ui/mainUi/iconAndBtns/mainUiBtn_bag.csb"));
    bag.setPosition(BAG_BUTTON);
    // Called once for each reward, and once more at the end of this function.
    const auto complete = [&bag, callback, left = std::make_shared<size_t>(awards.size() + 1)] {
        if (--*left > 0)
            return;
        bag.removeFromParent();
        callIfAny(callback);
    };

    std::map<ItemKind, int> played;
    double startTime = 0;
    for (const AwardItem& award : awards) {
        const ItemKind kind = itemConfig().kindOf(award.itemId);
        const CurrencyFlight* const flight = flightOf(kind);
        const int count = kind == ItemKind::BOARD_GOLD ? itemConfig().goldAward(award.cdkey) : award.count;
        // The counter also leaves out what flies a little later. The count of unlimited energy is a time.
        if (flight && kind != ItemKind::UNLIMITED_STRENGTH)
            rollCounter(flight->currency, count, startTime + ROLL_START);
        // Copies the award, since the caller's list may be gone by then. It calls flyCurrency and
        // not playCurrency, because rollCounter has already run above and would count the reward
        // twice.
        currentScene().life.delayCall(startTime, [=] {
            if (flight)
                flyCurrency(*flight, count, start, complete, update);
            else
                playAwardItemAnimation(award.itemId, count, start, complete, update);
        });
        // The first reward of a kind holds up the next one by 0.2 seconds, a further one of that
        // kind by 0.1. Silver, silver and gold start at 0, 0.2 and 0.3.
        startTime += played[kind]++ == 0 ? 0.2 : 0.1;
    }
    complete();
}
