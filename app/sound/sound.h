// Plays music and sound effects by name. One piece of music plays at a time, the player can switch music and
// effects off, and a sound that a move on the board asks for many times in a frame is played once.
//
// Nothing can be heard before the login has called `initSound`.
#pragma once

#include "app/boot/readAssets.h"
#include "app/game/define/elementType.h"
#include "base/current.h"
#include "engine/core/timers.h"
#include "engine/sound/audio.h"

#include <map>
#include <string>
#include <string_view>

class Sound final : public Current<Sound> {
public:
    static std::string getSoundFilePath(std::string_view name);
    void preloadEffect(); // loads everything, the music too
    void initSound();     // takes over the switches of the player who has just logged in

    // Plays the music in a loop. Does nothing when music is already playing. If the same piece was stopped in
    // this frame, as between two scenes, it goes on where it was.
    void playMusic(std::string_view name);
    void stopMusic();
    void pauseMusic(); // LoginLogic does this while the game is in the background
    void resumeMusic();
    void setMusicVolume(double factor);

    // The returned id is only needed to stop the sound early.
    SoundId playEffect(std::string_view name, bool loops = false);
    void stopEffect(SoundId id);
    void setEffectVolume(double factor) { effectFactor = factor; } // for effects that start later

    // ---- On the board ----
    void playBodyClearEffect(int groupSize);
    void playBombEffect(std::string_view kind); // "rowBomb", "columnBomb", "surroundBomb" or "ex"
    // `detail` says what happens to the element, where that changes the sound: "grow" for a shrub, "bossHit"
    // and so on.
    void playElementClearEffect(ElementType type, std::string_view detail = {});
    void playUseItemEffect(int word); // which of the three sounds, from 1 to 3

    // ---- In windows ----
    void playButtonEffect() { playEffect("U_click_common"); }
    void playUiOpenEffect() { playEffect("U_Popup"); }
    void playUiCloseEffect() { playEffect("U_Close"); }
    void playTargetCollect() { playEffect("S_Collect"); }
    void playErrorEffect() { playEffect("S_Error"); }
    void playGetItemEffect() { playEffect("U_Buygoods"); }

    // ---- The player's switches; they tell the event bus ----
    void openMusicPlay(std::string_view name); // switches music on and plays this piece
    void closeMusicPlay();
    void openEffectPlay();
    void closeEffectPlay();

private:
    void readVolumes();
    void endMusic();
    double volumeOf(std::string_view name);
    bool isHeldBack(std::string_view key, double interval);

    std::map<std::string, double, std::less<>> volumes;
    std::map<std::string, double, std::less<>> lastCalls; // for `isHeldBack`, in seconds of the steady clock
    double musicFactor = 1;
    double effectFactor = 1;
    SoundId music = SoundId::NONE;
    // The music that was stopped in this frame; it can be heard until the frame ends.
    SoundId ending = SoundId::NONE;
    std::string musicName; // the piece that `music` or `ending` plays
    Timer endingNow;
    Connection reading = readAssets([this] { readVolumes(); });
};
inline Sound& sound() {
    return Sound::alive();
}
