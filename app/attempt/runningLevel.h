// What windows and the tutorial may ask of the level in play. The scene that runs it stands above them.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/game/define/gridPos.h"
#include "app/game/model/roundEnd.h"

#include <functional>
#include <string_view>
#include <vector>

class LevelControler;

class RunningLevel {
public:
    virtual ~RunningLevel() = default;

    virtual const GameArgsPtr& getArgs() const = 0;
    // Starts this level or infinite run again, with what the player has changed in its arguments.
    virtual void launchGame(const GameArgsPtr& newArgs) = 0;
    // Returns to where levels are chosen; the caller has filled in `exitArgs`. From now on no touch is taken.
    virtual void exitGame(const GameArgsPtr& ended) = 0;
    // Answers the question at the last moment of a level, for which the level waits. The item is 0 when none
    // is used.
    virtual void decide(std::string_view event, int itemId) = 0;

    // ---- For the tutorial; each answers whether the level took it ----
    virtual LevelControler* getCurrentLevel() const = 0; // null before the level has loaded
    virtual bool useRearrange(const std::vector<FixedExchange>& exchanges,
                              std::function<void()> callback) = 0;
    virtual bool useSwitchPosition(GridPos grid, std::function<void()> callback) = 0;
    virtual bool useHammer(GridPos grid, std::function<void()> callback) = 0;
    virtual bool useHuoJian(int column, std::function<void()> callback) = 0;
    virtual bool guideClear(GridPos grid) = 0;
};

// Null while another scene is open.
RunningLevel* runningLevel();
