// The way into a level, the same for whoever asks: the home screen, the window before the level, the offer of
// an item, the energy window.
#pragma once

#include "app/attempt/gameArgs.h"

#include <optional>

// The player wants to play this level: opens the window that comes next, which is the one for energy when
// there is too little, sometimes the offer of an item, and mostly the window before the level. `oldArgs` are
// those of the attempt that has just ended.
void checkEnterLevel(int levelId, const GameArgsPtr& oldArgs = {});

// Opens the window before a level. With `hideOld` the window below gives way, and closes together with the
// new one. A level that can't be played opens nothing.
void openEnterLevel(const GameArgsPtr& args, bool hideOld = false);

// What a level takes out of the bag when the player's energy is too little for it. Mostly it is nothing.
struct StrengthBottles {
    int itemId = 0;
    int count = 0;
};
// No answer when all that the player has, bottles included, doesn't reach.
std::optional<StrengthBottles> bottlesForLevel();

// Takes bottles out of the bag and answers how much energy they gave, which may go above its limit.
int drink(const StrengthBottles& bottles);

// Takes energy, with it bottles if need be, and `silver` for what the player takes along; then the level
// begins. Before this call nothing has been paid, so that whatever else happens costs nothing. Windows of a
// running level close themselves first; any other scene ends here, with its windows.
void startLevel(GameArgsPtr args, int silver = 0);

// The level begins without being paid for: in place when one is running, otherwise in a scene of its own.
void playLevel(const GameArgsPtr& args);
