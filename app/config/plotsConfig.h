// The dialogues of the player's friends: the table `config/plotsConfig.json`.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"
#include "base/enumKeys.h"
#include "base/geometry.h"

#include <array>
#include <string>
#include <vector>

// The moments at which the main scene may start a dialogue: after a login, after a won level, and on arrival
// in a new city.
enum class PlotTime { main_from_login = 1, main_from_game, main_from_world };

template <>
inline constexpr std::array enumKeys<PlotTime>{
    EnumKey<PlotTime>{PlotTime::main_from_login, "main_from_login"},
    EnumKey<PlotTime>{PlotTime::main_from_game, "main_from_game"},
    EnumKey<PlotTime>{PlotTime::main_from_world, "main_from_world"},
};

// A friend with one of his expressions.
struct PlotActor {
    int id = 0; // number of the friend, from 1 on; 0 for nobody
    std::string picture;
    Vec2 forehead; // pixels from the picture's lower left corner
};

struct PlotLine {
    PlotActor actor;
    std::string english, chinese;
    bool bounces = false;
    std::string expression; // animation in "plots/biaoqing" that follows the bounce; empty for none
    Vec2 expressionPlace;   // pixels from the lower left corner of the friend's picture
};

struct Plot {
    int plotId = 0;           // the number by which the player's record knows it
    std::string name;         // instead of the number, for one that nobody may miss
    int maxPassedLevelId = 0; // starts only while this is the highest passed level
    PlotActor left, right;    // who stands there at the start
    std::vector<PlotLine> dialogues;
};

struct PlotsConfig final : Current<PlotsConfig> {
    const std::vector<Plot>& plotsAt(PlotTime time) const { return plots[static_cast<size_t>(time) - 1]; }

    std::array<std::vector<Plot>, enumKeys<PlotTime>.size()> plots;
    double speechSpeed = 0; // bytes of text that appear each second

private:
    void read();

    Connection reading = readAssets([this] { read(); });
};

inline PlotsConfig& plotsConfig() {
    return PlotsConfig::alive();
}
