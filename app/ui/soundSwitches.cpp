#include "app/ui/soundSwitches.h"

#include "app/models/account/playerInfo.h"
#include "app/sound/sound.h"

void switchEffects() {
    if (playerInfo().getEffectState())
        sound().closeEffectPlay();
    else
        sound().openEffectPlay();
}

void switchMusic(const std::string& track) {
    if (playerInfo().getMusicState())
        sound().closeMusicPlay();
    else
        sound().openMusicPlay(track);
}
