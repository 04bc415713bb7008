// What the switches for sounds do, in the settings and in a paused level. The windows show their state, and
// hear of its changes by `sound_status_change` and `music_status_change`.
#pragma once

#include <string>

void switchEffects();
void switchMusic(const std::string& track); // which begins when it is switched on
