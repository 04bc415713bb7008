/*
 * Checks which sounds the game asks for, at which volume and when, by putting a recorder in place
 * of the audio player. Calls on the game's sound object come out as short texts in the recorder,
 * and switch events are gathered in a separate list. Taking the texts empties the recorder, so
 * each expectation covers only what happened since the previous one. Time moves only when a test
 * runs frames or advances the clock, which is how delayed stops and minimum intervals are
 * examined.
 */
#include "app/sound/sound.h"

#include "app/event/eventBus.h"
#include "app/models/account/playerInfo.h"
#include "app/models/models.h"
#include "app/scenes/login/loginLogic.h"
#include "engine/files/assetFile.h"
#include "engine/files/files.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

#include <filesystem>

using testing::ElementsAre;

namespace {

// Records the sounds that are played, such as "S_Ice 0.7".
class SoundNotes final : public Audio {
public:
    void preload(const std::string& file) override { preloaded.push_back(file); }
    // Notes the bare file name without folder and extension, so the tests don't depend on where
    // sounds are stored. Ids count up from 1 in the order of play, effects included; "stop 2"
    // therefore means the second sound started in that test.
    SoundId play(const std::string& file, bool isLooping, double volume) override {
        char text[100];
        const std::string name = std::filesystem::path(file).stem();
        std::snprintf(text, sizeof text, "%s %g%s", name.c_str(), volume, isLooping ? " loop" : "");
        heard.emplace_back(text);
        return SoundId(++lastId);
    }
    void stop(SoundId id) override { note("stop", id); }
    void pause(SoundId id) override { note("pause", id); }
    void resume(SoundId id) override { note("resume", id); }
    void setVolume(SoundId id, double) override { note("volume", id); }
    // No sound ever ends by itself here; a piece of music counts as running until it is stopped.
    bool isPlaying(SoundId) const override { return true; }

    std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

    std::vector<std::string> preloaded;

private:
    void note(const std::string& what, SoundId id) {
        // Calls for no sound leave no trace, so the tests don't tell them from calls that were not
        // made.
        if (id != SoundId::NONE)
            heard.push_back(what + " " + std::to_string(static_cast<int>(id)));
    }

    std::vector<std::string> heard;
    int lastId = 0;
};

class SoundTest : public GameTest {
protected:
    // The recorder is handed over to the machine, and the reference is taken back from there. The
    // models are loaded before the sound is set up, and the events are bound last, so nothing from
    // the set-up gets into the notes.
    SoundTest()
        : GameTest({.audio = std::make_unique<SoundNotes>()}),
          audio(static_cast<SoundNotes&>(machine.audio)) {
        models().initFromDisk("");
        sound.initSound();
        bindings.bind(eventType::music_status_change, [this] { notes.push_back("music switched"); });
        bindings.bind(eventType::sound_status_change, [this] { notes.push_back("effects switched"); });
    }

    SoundNotes& audio;
    Sound& sound = ::sound();
    EventBindings bindings{eventBus()};
};

// The second tune is ignored while the first one runs, as the pause still goes to sound 1. After
// the stop, pausing does nothing, and the old tune is stopped before the new one starts.
TEST_F(SoundTest, OnePieceOfMusicPlaysAtATime) {
    sound.playMusic("bkgmusic");
    sound.playMusic("gamemusic");
    sound.pauseMusic();
    sound.resumeMusic();
    sound.stopMusic();
    sound.pauseMusic();
    sound.playMusic("gamemusic");
    EXPECT_THAT(audio.takeHeard(),
                ElementsAre("bkgmusic 0.5 loop", "pause 1", "resume 1", "stop 1", "gamemusic 0.5 loop"));
}

// Stopping is put off for a moment. If the same tune is asked for before the next frames, it runs
// on without a break; if frames pass first, it is stopped and starts anew as sound 2.
TEST_F(SoundTest, ATuneThatTheNextSceneAsksForGoesOn) {
    sound.playMusic("bkgmusic");
    sound.stopMusic();
    sound.playMusic("bkgmusic");
    frames(2);
    EXPECT_THAT(audio.takeHeard(), ElementsAre("bkgmusic 0.5 loop"));
    sound.stopMusic();
    frames(2);
    sound.playMusic("bkgmusic");
    // Closing, unlike stopping, takes effect without waiting for a frame, so opening again has to
    // start the tune from its beginning.
    sound.closeMusicPlay();
    sound.openMusicPlay("bkgmusic"); // the player wants to hear whether it works
    EXPECT_THAT(audio.takeHeard(), ElementsAre("stop 1", "bkgmusic 0.5 loop", "stop 2", "bkgmusic 0.5 loop"));
}

TEST_F(SoundTest, SwitchesTellOnceAndTakeEffectAtOnce) {
    sound.openMusicPlay("bkgmusic");
    sound.openEffectPlay();
    // Both were on already, so opening them again sends no event.
    EXPECT_THAT(notes, ElementsAre());
    sound.playMusic("bkgmusic");
    sound.closeMusicPlay();
    sound.closeMusicPlay();
    // Music that is asked for while the switch is off stays silent, and opening plays the tune
    // given to it, not this one.
    sound.playMusic("bkgmusic");
    sound.openMusicPlay("gamemusic");
    EXPECT_THAT(audio.takeHeard(), ElementsAre("bkgmusic 0.5 loop", "stop 1", "gamemusic 0.5 loop"));

    sound.closeEffectPlay();
    EXPECT_EQ(sound.playEffect("S_Ice"), SoundId::NONE);
    sound.openEffectPlay();
    sound.playEffect("S_Ice");
    EXPECT_THAT(audio.takeHeard(), ElementsAre("S_Ice 0.7"));
    EXPECT_THAT(notes,
                ElementsAre("music switched", "music switched", "effects switched", "effects switched"));
}

// The switches belong to the player who is logged in. The new player starts with both on, and
// going back to the first one stops the music at once, because his own switch is off.
TEST_F(SoundTest, EachPlayerOfThePhoneHearsWhatHeWants) {
    sound.closeMusicPlay();
    sound.closeEffectPlay();
    loginLogic().letIn("another player");
    sound.playMusic("bkgmusic");
    sound.playEffect("S_Ice");
    EXPECT_THAT(audio.takeHeard(), ElementsAre("bkgmusic 0.5 loop", "S_Ice 0.7"));
    loginLogic().letIn(""); // he has switched both off
    EXPECT_THAT(audio.takeHeard(), ElementsAre("stop 1"));
}

// The last two entries are the call itself: going to the background pauses the music, and coming
// back resumes the same sound instead of starting another.
TEST_F(SoundTest, TheMusicComesBackAfterAPhoneCall) {
    loginLogic().run(std::make_shared<Node>(), "");
    frames(2);
    machine.notices.wentToBackground();
    machine.notices.cameToForeground();
    EXPECT_THAT(audio.takeHeard(), ElementsAre("bkgmusic 0.5 loop", "resume 1", "pause 1", "resume 1"));
}

TEST_F(SoundTest, WhatAMoveFiresManyTimesIsHeardOnce) {
    // Moves the clock before the sound, so each number is the time since the previous call. The
    // second bomb comes 0.05 s after the first and is dropped; "ex" comes 0.12 s after the first
    // and is heard.
    const auto bombAfter = [&](double seconds, const char* kind) {
        clock->run += seconds;
        sound.playBombEffect(kind);
    };
    bombAfter(0, "rowBomb");
    bombAfter(0.05, "surroundBomb");
    bombAfter(0.07, "ex");
    bombAfter(0.2, "nothing such"); // makes no sound, but still starts the interval
    bombAfter(0.05, "rowBomb");
    EXPECT_THAT(audio.takeHeard(), ElementsAre("S_bomb 0.6", "S_Bomb_EX 0.6"));

    sound.closeEffectPlay();
    // Closed effects are silent but still start the interval, so the snow 0.04 s later is held
    // back although the switch is on again.
    sound.playElementClearEffect(ElementType::ICE);
    sound.openEffectPlay();
    clock->run += 0.04;
    sound.playElementClearEffect(ElementType::SNOW);
    EXPECT_THAT(audio.takeHeard(), ElementsAre());
}

TEST_F(SoundTest, EachThingHasItsSound) {
    // The sound changes with the size: 2, 3 and 4 have their own, 5 and 7 share one, 8 and 10 the
    // next, and 11 and 20 the last. All nine are heard without moving the clock, so no interval
    // applies to them.
    for (const int size : {2, 3, 4, 5, 7, 8, 10, 11, 20})
        sound.playBodyClearEffect(size);
    EXPECT_THAT(audio.takeHeard(), ElementsAre("S_eliminate1 0.8", "S_eliminate1_1 0.8", "S_eliminate1_2 0.8",
                                               "S_eliminate2 0.7", "S_eliminate2 0.7", "S_eliminate3 0.7",
                                               "S_eliminate3 0.7", "S_eliminate4 0.7", "S_eliminate4 0.7"));
    const struct {
        ElementType type;
        const char* detail;
    } cases[] = {{ElementType::POISON, "grow"},   {ElementType::POISON, "other"},
                 {ElementType::BOSS, "bossDie"},  {ElementType::BOSS, "sneeze"},
                 {ElementType::SLIME, ""},        {ElementType::SLIME, "slimeDie"},
                 {ElementType::WATER_GUN, "any"}, {ElementType::JEWEL, ""}};
    for (const auto& [type, detail] : cases) {
        // A full second lies between the calls; otherwise the minimum interval would swallow some
        // of them.
        clock->run += 1;
        sound.playElementClearEffect(type, detail);
    }
    sound.playUseItemEffect(3);
    sound.playUseItemEffect(4);
    // A name without a volume of its own is played at full volume, 1. Of the eleven calls in this
    // part three make no sound, as only eight are expected.
    sound.playEffect("a new one");
    EXPECT_THAT(audio.takeHeard(),
                ElementsAre("S_Shrub_1 0.7", "S_Shrub 0.7", "S_Boss_die 0.7", "S_Vines1 0.7", "S_Nut 0.7",
                            "S_gun2 0.7", "S_Word3 0.7", "a new one 1"));
}

TEST_F(SoundTest, EverySoundHasAFile) {
    sound.preloadEffect();
    // The fixed number keeps the loop below from passing on an empty list. It has to be changed
    // along with the list of preloaded sounds.
    EXPECT_EQ(audio.preloaded.size(), 63u);
    for (const std::string& file : audio.preloaded)
        EXPECT_TRUE(machine.files.exists(assetFile(file, ".wav")) ||
                    machine.files.exists(assetFile(file, ".ogg")))
            << file;
}

} // namespace
