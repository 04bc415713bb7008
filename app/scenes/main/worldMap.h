// The world map: three panels side by side with the twelve cities, which the player can drag sideways without
// end.
#pragma once

#include "app/config/worldMapConfig.h"
#include "engine/stage/leadingFinger.h"
#include "engine/stage/node.h"

#include <array>
#include <functional>
#include <map>
#include <vector>

class Button;
class Skeleton;

class WorldMap final : public Node {
public:
    // `mapId` is the player's current city. `onChosen` is called when this city or an earlier one is tapped.
    WorldMap(int mapId, std::function<void(int cityId)> onChosen);

    // Lets the balloon fly to the city after the current one, and unlocks it.
    void unlockNextCityAnimation(std::function<void()> onEnd);
    // Scales the whole map.
    void zoom(double seconds, double factor);

private:
    struct City {
        Node& node;
        Button& button;
        size_t panel;
    };
    // A text above a city. It disappears after a second, unless the city is tapped again.
    struct Tip {
        NodePtr node;
        Timer waiting;
    };

    void onInitWorldCity();
    void showCity(const WorldMapRow& row);
    void onResetWorldMapPosition();

    void drag(double way);
    // The panels form a ring: what has left the screen far enough comes back at the other end.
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
    Skeleton* marker = nullptr; // marks the current city
    std::map<int, Tip> tips;
    TouchListening dragging;
    LeadingFinger fingers{dragging};
};
