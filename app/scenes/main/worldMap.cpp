/*
 * Shows the cities on three panels that form an endless ring, and plays the journey to the next
 * city. The constructor loads the panels, fills in the cities from the configuration, places the
 * panels around the current city and then listens for drags. Dragging moves the panels themselves,
 * while the journey moves the whole map, and both wrap the panels. The journey is a chain of
 * callbacks from `unlockNextCityAnimation` through `fly` to `unlock`. It holds references to
 * entries of `cities`, which stay valid because a std::map doesn't move its entries and none are
 * removed.
 */
#include "app/scenes/main/worldMap.h"

#include "app/models/account/playerInfo.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/screens/windows.h"
#include "app/ui/ranking.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr double WIDTH = Scene::SIZE.width, HEIGHT = Scene::SIZE.height;
constexpr int UNAVAILABLE_ZORDER = 4; // above the panels
constexpr int TOPMOST = 10;           // above everything
constexpr double STEP = 20;           // points between two dots of the travel line
constexpr double SPEED = 200;         // points a second, for the balloon
constexpr double TIP_MARGIN = 205;    // from a tip's middle to the window's edge

constexpr auto MARKER = "skeletonHeadImgNode", WAVE_RING = "skeletonwaveRing";

// How far the map is shifted for cities that aren't in their panel's middle, so that they can be seen.
double correctionFor(int cityId) {
    switch (cityId) {
    case 3:
    case 8:
    case 12:
        return WIDTH / 2 + 240;
    case 6:
        return WIDTH / 2 - 240;
    default:
        return 0;
    }
}

Skeleton& addMarker(Button& button) {
    Skeleton& pin = *button.add(std::make_shared<Skeleton>("world_map/ui_normal"));
    pin.name = MARKER;
    if (auto* head = dynamic_cast<Sprite*>(pin.bone("head")))
        head->setPicture(headPicture(playerInfo().record.headImage));
    pin.setPosition({button.size().width / 2, button.size().height - 20});
    Skeleton& ring = *button.add(std::make_shared<Skeleton>("world_map/eft_map01"), -1);
    ring.name = WAVE_RING;
    ring.setPosition({button.size().width / 2, part(button, "border_shade").position().y + 30});
    ring.loop("pingchang");
    return pin;
}

// Shows on a passed city whether all its houses are finished.
void addBadge(Button& button, int cityId) {
    const bool isComplete = cityBuildInfoHelper().onGetCityBuildingStatus(cityId);
    Skeleton& badge =
        *button.add(std::make_shared<Skeleton>(isComplete ? "world_map/ui_finish" : "world_map/ui_building"));
    badge.setPosition({button.size().width / 2, button.size().height - (isComplete ? 0 : 20)});
    badge.play("chuxian");
    badge.thenLoop("pingchang");
}

} // namespace

WorldMap::WorldMap(int currentMapId, std::function<void(int cityId)> chosenListener)
    : mapId(currentMapId),
      onChosen(std::move(chosenListener)) {
    for (size_t i = 0; i < panels.size(); ++i)
        panels[i] = add(engine().layouts.make(fmt::format("ui/newWorldMap/worldMap{}.csb", i + 1)), 1);
    onInitWorldCity();
    onResetWorldMapPosition();
    // Listens here, before the cities are added, so that a drag can also begin on a city.
    const auto placeOf = [](const Touch& touch) { return Vec2{touch.position.x, 0}; };
    const auto lift = [this](const Touch& touch) { fingers.end(touch.finger); };
    dragging =
        onTouch({.began =
                     [=, this](const Touch& touch) {
                         // This is read before the new finger is added. While the map is already
                         // being dragged, a further touch is swallowed, so that it doesn't tap a
                         // city as well.
                         dragging.setSwallows(fingers.isMoving());
                         fingers.begin(touch.finger, placeOf(touch));
                         return true;
                     },
                 .moved = [=, this](const Touch& touch) { drag(fingers.move(touch.finger, placeOf(touch))); },
                 .ended = lift,
                 .cancelled = lift,
                 .swallows = false,
                 .isAboveChildren = true});
}

const WorldMap::City* WorldMap::find(int cityId) const {
    const auto found = cities.find(cityId);
    return found == cities.end() ? nullptr : &found->second;
}

// ---- The cities ----

void WorldMap::onInitWorldCity() {
    for (Node* panel : panels)
        for (const NodePtr& city : part(*panel, "map/city").children())
            city->setVisible(false);
    for (const WorldMapRow& row : readWorldMapConfig())
        showCity(row);
    if (const City* current = find(mapId)) {
        marker = &addMarker(current->button);
        marker->loop("pingchang");
    }
}

void WorldMap::showCity(const WorldMapRow& row) {
    const auto panel = static_cast<size_t>(row.worldMapIdx) - 1;
    Node& node = part(*panels[panel], fmt::format("map/city/{}", row.idx));
    Button& button = part<Button>(node, "cityBtn");
    node.setVisible(true);
    part<Label>(button, "cityName").setText(getStr(fmt::format("city_name_{}", row.cityId)));
    part<Label>(button, "cityName/city_bg/city_num").setText(std::to_string(row.cityId));
    part(button, "finsh").setVisible(false);
    // With `mapId` 5, city 6 and later ones are locked, cities 1 to 4 get a badge, and city 5 has
    // neither, since it gets the marker.
    const bool isLocked = row.cityId > mapId;
    part(button, "locked").setVisible(isLocked);
    if (row.cityId < mapId)
        addBadge(button, row.cityId);
    button.setClickHandler([this, cityId = row.cityId, isLocked] {
        if (isLocked)
            showItemTips(cityId);
        else
            onChosen(cityId);
    });
    cities.emplace(row.cityId, City{node, button, panel});
}

void WorldMap::onResetWorldMapPosition() {
    const City* const current = find(mapId);
    const size_t middle = current ? current->panel : 0;
    // If the current city is on panel 2, panel 0 goes to its right and panel 1 to its left.
    // Without a current city, panel 0 is in the middle.
    panels[middle]->setPosition({WIDTH / 2, HEIGHT / 2});
    panels[(middle + 1) % panels.size()]->setPosition({WIDTH * 1.5, HEIGHT / 2});
    panels[(middle + 2) % panels.size()]->setPosition({WIDTH * -0.5, HEIGHT / 2});
    if (!current)
        return;
    // Measured after the panels have been placed. A city without a correction that stands 100
    // points right of the middle gives a shift of -100, which centres it.
    const double shift = correctionFor(mapId) - std::abs(placeOf(*current).x - WIDTH / 2);
    for (Node* panel : panels)
        panel->setPosition(panel->position() + Vec2{shift, 0});
}

// ---- Dragging ----

void WorldMap::drag(double way) {
    const auto move = [&](Node& node) {
        node.setPosition(node.position() + Vec2{way, 0});
        wrap(node);
    };
    for (Node* panel : panels)
        move(*panel);
    // Tips are children of the map and not of a panel, so they have to be moved along. An entry
    // whose tip has closed stays in `tips` with an empty node.
    for (const auto& [cityId, tip] : tips)
        if (tip.node)
            move(*tip.node);
}

void WorldMap::wrap(Node& node) const {
    // The map's own position counts too, because `moveby` scrolls the map and not the panels. When
    // one panel is at 2.5 WIDTH, the others are at 1.5 and 0.5, and the left edge of the screen is
    // about to become bare. So a panel at 2.6 WIDTH goes to -0.4 WIDTH.
    const double x = position().x + node.position().x;
    if (x > WIDTH * 2.5)
        node.setPosition(node.position() - Vec2{WIDTH * 3, 0});
    else if (x < WIDTH * -1.5)
        node.setPosition(node.position() + Vec2{WIDTH * 3, 0});
}

// ---- Locked cities ----

void WorldMap::showItemTips(int cityId) {
    Tip& tip = tips[cityId];
    // During the first second another tap changes nothing. After that, a tap while the tip shrinks
    // stops the shrinking and lets the same node grow again.
    if (tip.waiting.isRunning())
        return;
    if (!tip.node) {
        tip.node = engine().layouts.make("ui/common/itemTips.csb");
        Node& box = part(*tip.node, "tips");
        part<Label>(box, "title").setText(getStr(fmt::format("city_name_{}", cityId)));
        part<Label>(box, "desc").setText(getStr("world_map_tips_1"));
        const Vec2 place = placeOf(*find(cityId));
        // The node stands on the city and grows from there, and the box inside it is shifted to
        // stay in the window. For a city at x = 100 the box gets x = 105, which puts it at 205.
        box.setPosition({std::clamp(place.x, TIP_MARGIN, WIDTH - TIP_MARGIN) - place.x, box.position().y});
        tip.node->setPosition(place);
        tip.node->setScale(0);
        add(tip.node, UNAVAILABLE_ZORDER);
    }
    tip.node->stopActions();
    tip.node->run(scaleTo(0.25, 1));
    tip.waiting = after(1, [this, cityId] { delayHideItemTips(cityId); });
}

void WorldMap::delayHideItemTips(int cityId) {
    tips[cityId].node->run(sequence(scaleTo(0.25, 0), call([this, cityId] {
                                        // Clears the entry, so that the next tap builds a new tip.
                                        // `gone` keeps the node alive while it is removed during
                                        // its own action.
                                        const NodePtr gone = std::exchange(tips[cityId].node, nullptr);
                                        gone->removeFromParent();
                                    })));
}

// ---- On to the next city ----

void WorldMap::unlockNextCityAnimation(std::function<void()> onEnd) {
    const City* const from = find(mapId);
    const City* const to = find(mapId + 1);
    // `onEnd` is still called, for instance after the last city, so that the caller can go on.
    if (!from || !to)
        return onEnd(); // the map has no such city
    const std::vector<NodePtr> line = addTravelLine(*from, *to);
    later(0.2, [=, this, onEnd = std::move(onEnd)] {
        marker->play("xiaoshi", [=, this] {
            from->button.child(WAVE_RING)->removeFromParent();
            for (const NodePtr& dot : line)
                dot->run(sequence(show(), fadeIn(0.5)));
            later(0.5, [=, this] { fly(*from, *to, line, onEnd); });
        });
    });
}

std::vector<NodePtr> WorldMap::addTravelLine(const City& from, const City& to) {
    const Vec2 start = placeOf(from), end = placeOf(to);
    const double direction = end.x > start.x ? 1 : -1;
    const double margin = std::floor(from.button.size().width / 2);
    // The line leaves out half a button's width at both ends. From x = 100 to 400 with a button 80
    // wide, the dots stand at 140, 160 and so on up to 360, which makes 12. Multiplying by
    // `direction` lets the same loop run to the left.
    const double first = start.x + direction * margin, last = end.x - direction * margin;
    std::vector<NodePtr> line;
    for (double x = first; (last - x) * direction >= 0; x += direction * STEP) {
        const auto dot = std::make_shared<Sprite>("ui/newWorldMap/worldMapIconRes/worldMap_travelLine.png");
        dot->setPosition({x, start.y + (end.y - start.y) * (x - start.x) / (end.x - start.x)});
        dot->setVisible(false);
        dot->setOpacity(0);
        add(dot, UNAVAILABLE_ZORDER);
        line.push_back(dot);
    }
    return line;
}

void WorldMap::fly(const City& from, const City& to, const std::vector<NodePtr>& line,
                   std::function<void()> onEnd) {
    const Vec2 start = placeOf(from), way = placeOf(to) - start;
    Skeleton& balloon = *add(std::make_shared<Skeleton>("world_map/fireblalloon"), UNAVAILABLE_ZORDER);
    balloon.setPosition(start);
    balloon.play("chuxian", [=, this, &balloon, &to] {
        const double seconds = way.length() / SPEED;
        balloon.run(moveBy(seconds, way));
        // The map scrolls against the balloon, so that on the screen the balloon changes only its
        // height.
        moveby(seconds, -way.x);
        // With a flight of 2 seconds and 10 dots, this starts at 0.7, so the first dot fades after
        // 0.8 seconds and the last after 1.7.
        double vanishes = 0.5 + seconds / static_cast<double>(line.size());
        for (const NodePtr& dot : line)
            dot->run(sequence(delay(vanishes += 0.1), fadeOut(0.1)));
        later(std::max(seconds, 0.5),
              [=, this, &balloon, &to] { balloon.play("xiaoshi", [=, this, &to] { unlock(to, onEnd); }); });
    });
    balloon.thenLoop("fly");
}

// Scrolls the map. The panels are a ring, so each one that leaves the screen is moved to the other end.
void WorldMap::moveby(double seconds, double distance) {
    run(Action(seconds, [this, distance](Node&) -> Action::Move {
        return [this, start = position(), distance](double progress) {
            setPosition(start + Vec2{distance * progress, 0});
            for (Node* panel : panels)
                wrap(*panel);
        };
    }));
}

void WorldMap::unlock(const City& city, std::function<void()> onEnd) {
    Node& locked = part(city.button, "locked");
    locked.setVisible(false);
    Skeleton& lock = *city.button.add(std::make_shared<Skeleton>("world_map/ui_lock"));
    lock.setPosition(locked.position());
    lock.globalOrder = TOPMOST;
    lock.play("jiesuo", [this, &city, onEnd = std::move(onEnd)] {
        // From here on `marker` is the pin of the new city. `onEnd` is called when it has
        // appeared, and the zoom runs at the same time.
        marker = &addMarker(city.button);
        marker->play("chuxian", onEnd);
        marker->thenLoop("pingchang");
        zoom(1.2, 0.95);
    });
}

void WorldMap::zoom(double seconds, double factor) {
    for (Node* panel : panels) // a smaller map shows more of its right side
        if (position().x + panel->position().x < -WIDTH)
            panel->setPosition(panel->position() + Vec2{WIDTH * 3, 0});
    // The position is scaled by the same ratio as the map, so that scroll and size change
    // together: scrolled to x = -600 at scale 1, a factor of 0.95 leads to -570.
    run(together(scaleTo(seconds, factor), moveTo(seconds, position() * (factor / scaleX()))));
}
