// The switches for music and effects, for the settings and for a paused level. These windows show their
// state, and learn of changes through `sound_status_change` and `music_status_change`.
#pragma once

#include <string>

void switchEffects();
void switchMusic(const std::string& track); // `track` is played when the music is switched on
