/*
 * Turns the names of music and effects into paths and starts them at their own volume times a
 * factor for music or effects. Music moves between two ids: `music` is the piece that plays on,
 * and `ending` is one that was just stopped but stays audible until the next frame, so that
 * `playMusic` can take it back. The player's switches are checked before anything starts. Sounds
 * for bombs and cleared elements also pass a time limit, because one move can ask for many of
 * them.
 */
#include "app/sound/sound.h"

#include "app/config/dataTable.h"
#include "app/event/eventBus.h"
#include "app/models/account/playerInfo.h"
#include "engine/engine.h"

#include <algorithm>

namespace {

struct ElementSound {
    ElementType type;
    std::string_view detail; // empty when the sound fits any detail
    std::string_view sound;
};

// The first row that fits is played.
constexpr ElementSound ELEMENT_SOUNDS[] = {
    {ElementType::ICE, "", "S_Ice"},
    {ElementType::SNOW, "", "S_Snow"},
    {ElementType::BALL, "", "S_Apple"},
    {ElementType::POISON, "grow", "S_Shrub_1"},
    {ElementType::POISON, "", "S_Shrub"},
    {ElementType::ZHA_LAN, "", "S_Cage"},
    {ElementType::PIG, "", "S_Nut"},
    {ElementType::FENG_CHE, "", "S_Windmill"},
    {ElementType::BOSS, "bossHit", "S_Boss_hurt"},
    {ElementType::BOSS, "bossDizzy", "S_Boss_Dizzy"},
    {ElementType::BOSS, "bossCast1", "S_Boss_Cast1"},
    {ElementType::BOSS, "bossCast2", "S_Boss_Cast2"},
    {ElementType::BOSS, "bossCast3", "S_Boss_Cast3"},
    {ElementType::BOSS, "bossDie", "S_Boss_die"},
    {ElementType::LOTUS, "", "S_Lotus"},
    {ElementType::DOOR, "", "S_Door"},
    {ElementType::BOX, "", "S_giftbox"},
    {ElementType::GOODS, "", "S_eliminate4"},
    {ElementType::KEY, "", "S_key"},
    {ElementType::LOCK, "", "S_unlock"},
    {ElementType::GUN, "", "S_gun1"},
    {ElementType::WATER_GUN, "", "S_gun2"},
    {ElementType::PIRATE_BOX, "", "S_PireteBox"},
    {ElementType::SLIME, "slimeDie", "S_Nut"},
    {ElementType::SLIME, "", "S_Vines1"},
    {ElementType::COLOR_SNOW, "", "S_Snow"},
    {ElementType::HEDGEHOG, "", "S_Ice"},
    {ElementType::ROPE, "", "S_Apple"},
};

} // namespace

void Sound::readVolumes() {
    // Names that a newly read table no longer has must not keep their old volume.
    volumes.clear();
    readTable("sound/volumeConfig.json", [this](const SourceValue& table, Faults& faults) {
        Properties file(table, faults);
        for (const SourceValue& sound : table.items)
            volumes[sound.key] = file.number(sound.key, 1);
    });
}

std::string Sound::getSoundFilePath(std::string_view name) {
    // "S_key" becomes "res/sound/S_key.m4a" on iOS and "res/sound/S_key.mp3" elsewhere.
    return "res/sound/" + std::string(name) + (engine().system == SystemKind::IOS ? ".m4a" : ".mp3");
}

void Sound::preloadEffect() {
    for (const auto& [name, volume] : volumes)
        engine().audio.preload(getSoundFilePath(name));
}

void Sound::initSound() {
    musicFactor = playerInfo().getMusicState() ? 1 : 0;
    effectFactor = playerInfo().getEffectState() ? 1 : 0;
    if (!playerInfo().getMusicState()) { // the former player's tune may still play
        // `stopMusic` alone would leave the tune audible until the next frame; `endMusic` cuts it
        // off now.
        stopMusic();
        endMusic();
    }
}

double Sound::volumeOf(std::string_view name) {
    // A name that isn't in the table is entered with volume 1, so a later `preloadEffect` loads it
    // too.
    return volumes.try_emplace(std::string(name), 1).first->second;
}

// ---- Music ----

void Sound::playMusic(std::string_view name) {
    if (!playerInfo().getMusicState() || music != SoundId::NONE)
        return;
    if (ending != SoundId::NONE && name == musicName) {
        // The tune keeps its id and goes on. The timer from `stopMusic` may still fire, but by
        // then `ending` is NONE, so it can't cut this tune off.
        music = std::exchange(ending, SoundId::NONE);
        return;
    }
    // A different piece was asked for, so the one stopped in this frame ends now and the two don't
    // overlap.
    endMusic();
    musicName = name;
    music = engine().audio.play(getSoundFilePath(name), true, volumeOf(name) * musicFactor);
}

void Sound::stopMusic() {
    if (music == SoundId::NONE)
        return;
    endMusic();
    // Only the id moves here; the sound itself is stopped by the timer, unless `playMusic` asks
    // for the same piece before that.
    ending = std::exchange(music, SoundId::NONE);
    endingNow = engine().timers.nextFrame([this] { endMusic(); });
}

void Sound::endMusic() {
    engine().audio.stop(std::exchange(ending, SoundId::NONE));
}

void Sound::pauseMusic() {
    engine().audio.pause(music);
}

void Sound::resumeMusic() {
    engine().audio.resume(music);
}

void Sound::setMusicVolume(double factor) {
    musicFactor = factor;
    engine().audio.setVolume(music, factor);
}

void Sound::openMusicPlay(std::string_view name) {
    if (playerInfo().getMusicState())
        return;
    // The switch has to be on before `playMusic` below, which does nothing while music is off.
    playerInfo().setMusicState(true);
    eventBus().dispatch(eventType::music_status_change);
    musicFactor = 1;
    // `playMusic` also returns early while `music` holds an id, so that is emptied first.
    stopMusic();
    playMusic(name);
}

void Sound::closeMusicPlay() {
    if (!playerInfo().getMusicState())
        return;
    playerInfo().setMusicState(false);
    eventBus().dispatch(eventType::music_status_change);
    stopMusic();
    endMusic();
    musicFactor = 0;
}

// ---- Effects ----

SoundId Sound::playEffect(std::string_view name, bool loops) {
    if (!playerInfo().getEffectState())
        return SoundId::NONE;
    return engine().audio.play(getSoundFilePath(name), loops, volumeOf(name) * effectFactor);
}

void Sound::stopEffect(SoundId id) {
    engine().audio.stop(id);
}

void Sound::openEffectPlay() {
    if (playerInfo().getEffectState())
        return;
    playerInfo().setEffectState(true);
    eventBus().dispatch(eventType::sound_status_change);
    effectFactor = 1;
}

void Sound::closeEffectPlay() {
    if (!playerInfo().getEffectState())
        return;
    playerInfo().setEffectState(false);
    eventBus().dispatch(eventType::sound_status_change);
    effectFactor = 0;
}

// ---- On the board ----

// Limits how often a sound is played. Each call that gets through starts the interval again, even if there is
// no sound to play.
bool Sound::isHeldBack(std::string_view key, double interval) {
    const double now = engine().clock->steady();
    // For a new key this stores `now` and lets the call through; for a known key it leaves the old
    // time alone. With an interval of 0.1, calls at 5.00, 5.05 and 5.12 give play, held back,
    // play: the one at 5.05 doesn't move the start.
    const auto [last, isFirst] = lastCalls.try_emplace(std::string(key), now);
    if (!isFirst && now - last->second < interval)
        return true;
    last->second = now;
    return false;
}

void Sound::playBodyClearEffect(int groupSize) {
    // The first limit above the size decides: 4 gives "S_eliminate1_2", 8 gives "S_eliminate3",
    // and 11 or more gives "S_eliminate4".
    playEffect(groupSize < 3    ? "S_eliminate1"
               : groupSize < 4  ? "S_eliminate1_1"
               : groupSize < 5  ? "S_eliminate1_2"
               : groupSize < 8  ? "S_eliminate2"
               : groupSize < 11 ? "S_eliminate3"
                                : "S_eliminate4");
}

void Sound::playBombEffect(std::string_view kind) {
    // The kinds share one key, so a "rowBomb" 0.05 seconds after an "ex" stays silent.
    if (isHeldBack("play_bomb_effect", 0.1))
        return;
    if (kind == "rowBomb" || kind == "columnBomb")
        playEffect("S_bomb");
    else if (kind == "surroundBomb")
        playEffect("S_Bomb_S");
    else if (kind == "ex")
        playEffect("S_Bomb_EX");
}

void Sound::playElementClearEffect(ElementType type, std::string_view detail) {
    if (isHeldBack("play_element_clear_effect", 0.05))
        return;
    const auto found =
        std::find_if(std::begin(ELEMENT_SOUNDS), std::end(ELEMENT_SOUNDS), [&](const auto& entry) {
            // An empty detail in a row fits every call, so the special rows must stand before the
            // general row of their type: with "S_Shrub" first, "grow" would never reach
            // "S_Shrub_1". BOSS has no general row, so an unlisted detail plays nothing.
            return entry.type == type && (entry.detail.empty() || entry.detail == detail);
        });
    if (found != std::end(ELEMENT_SOUNDS))
        playEffect(found->sound);
}

void Sound::playUseItemEffect(int word) {
    // Numbers outside this range play nothing.
    if (word >= 1 && word <= 3)
        playEffect("S_Word" + std::to_string(word));
}
