// The strip of the world map: three panels side by side, which the player drags sideways without end, and the
// twelve cities on them.
#pragma once

#include "app/config/worldMapConfig.h"
#include "engine/stage/node.h"

#include <array>
#include <functional>
#include <map>
#include <utility>
#include <vector>

class Button;
class Skeleton;

class WorldMap final : public Node {
public:
    // The player works in the city `mapId`. `onChosen` hears which of the cities up to that one was tapped.
    WorldMap(int mapId, std::function<void(int cityId)> onChosen);

    // Flies to the city behind the current one, and unlocks it.
    void unlockNextCityAnimation(std::function<void()> onEnd);
    // Grows, or draws back from the player.
    void zoom(double seconds, double factor);

private:
    struct City {
        Node& node;
        Button& button;
        size_t panel;
    };
    // It goes after a second; until it has gone, another tap keeps it.
    struct Tip {
        NodePtr node;
        Timer waiting;
    };

    void onInitWorldCity();
    void showCity(const WorldMapRow& row);
    void onResetWorldMapPosition();

    void beginDrag();
    void drag(const Touch& touch);
    void endDrag() { draggedFrom.clear(); }
    // The strip is a ring: what leaves the window far behind comes back on the other side.
    void wrap(Node& node) const;

    void showItemTips(int cityId);
    void delayHideItemTips(int cityId);

    std::vector<NodePtr> addTravelLine(const City& from, const City& to);
    void fly(const City& from, const City& to, const std::vector<NodePtr>& line, std::function<void()> onEnd);
    void unlock(const City& city, std::function<void()> onEnd);
    void moveby(double seconds, double distance);

    const City* find(int cityId) const;
    Vec2 placeOf(const City& city) const { return pointFromWorld(city.node.worldPosition()); }

    const int mapId;
    const std::function<void(int cityId)> onChosen;
    std::array<Node*, WORLD_MAP_PANELS> panels{};
    std::map<int, City> cities;
    Skeleton* marker = nullptr; // of the current city
    std::map<int, Tip> tips;
    TouchListening dragging;
    std::vector<std::pair<NodePtr, double>> draggedFrom; // all that moves with the finger, and where it was
    Timer scrolling;
};
