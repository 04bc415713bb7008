// All ways of a player into a level go through here: from the login, the home screen, the window before the
// level, the offer of an item, and the energy window.
#pragma once

#include "app/attempt/gameArgs.h"

#include <optional>

// Called when the player wants to play a level. Opens the next window: the one for energy when there is too
// little, sometimes the offer of an item, and usually the window before the level. `oldArgs` is the record of
// the attempt that has just ended.
void checkEnterLevel(int levelId, const GameArgsPtr& oldArgs = {});

// Opens the window before a level. With `hideOld`, the window below is hidden, and closes together with the
// new one. Nothing opens when the level can't be played.
void openEnterLevel(const GameArgsPtr& args, bool hideOld = false);

// Takes the player to the city that he has unlocked. If he hasn't built enough for that yet, he is told so.
void goToPendingCity();

// The bottles that the player must drink to have enough energy for a level. Usually none.
struct StrengthBottles {
    int itemId = 0;
    int count = 0;
};
// Empty when the player hasn't enough energy even with all bottles.
std::optional<StrengthBottles> bottlesForLevel();

// Takes bottles out of the bag and returns the energy that they gave. It may exceed the limit.
int drink(const StrengthBottles& bottles);

// Pays for the level with energy, with bottles if necessary and with `silver` for the chosen items, and
// starts it. Nothing is paid before this call, so players who leave earlier lose nothing. Windows of a
// running level must close before this; any other scene ends here with all its windows.
void startLevel(GameArgsPtr args, int silver = 0);

// Starts a level or an infinite run without paying, as the first levels do: in the current scene when a level
// is running, otherwise in a new one.
void playLevel(const GameArgsPtr& args);
