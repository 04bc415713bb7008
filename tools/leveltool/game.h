// Plays a level with the real rules, but without a screen and with random numbers that can be repeated.
#pragma once

#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Outcome {
    bool isCleared = false;
    std::optional<ClearInfoType> type = std::nullopt; // only for a tap
    std::string refusal = {};                         // why a tap did nothing
};

class Game {
public:
    Game(const LevelSetup& level, unsigned seed);

    // Plays a tap such as `3,4`, or an item such as `hammer:3,4`; all items are listed in game.cpp. A move
    // that a player couldn't make has no effect. Throws std::invalid_argument for an unknown move.
    Outcome play(const std::string& move);

    const LevelModel& getModel() const { return controler->getModel(); }
    // The commands that the rules have sent to the view since the last call.
    std::vector<CommandPtr> takePushed() { return view.takePushed(); }

private:
    struct Item;
    static const Item ITEMS[];

    GridPos toGrid(std::string_view text) const;
    Outcome tap(GridPos grid);
    // A callback for an item, which must call it when it has been played.
    ItemCallback expectEnd();
    Outcome toOutcome(int scoreBefore) const;

    Outcome useHammer(std::string_view cell);
    Outcome clearColumn(std::string_view column);
    Outcome exchange(std::string_view cells);
    Outcome rearrange(std::string_view);
    Outcome convert(std::string_view);
    Outcome win(std::string_view stepsLeft);
    Outcome clearAll(std::string_view);
    Outcome save(std::string_view);
    Outcome goBack(std::string_view);

    RepeatableEnvironment environment;
    HeadlessPlayer view;
    std::unique_ptr<LevelControler> controler;
    std::optional<LevelModel> saved;
    bool isPlayed = true;
};
