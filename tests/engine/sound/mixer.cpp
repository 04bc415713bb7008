/*
 * Plays real files through the engine's mixer, and tests PeakGuard by itself on computed samples.
 * The fixture writes silent WAV files into the writable folder and collects log lines in `notes`,
 * so a test can also tell that nothing was logged. Sounds are asked for as .mp3 although the files
 * are .wav: the mixer has to find the one for the other. The last test changes the environment of
 * the process and has to restore it for those that follow.
 */
#include "engine/files/files.h"
#include "engine/sound/audio.h"
#include "engine/sound/peakGuard.h"
#include "tests/engine/engineTest.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <thread>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// A silent file with one channel and 16 bits for each sample.
std::string wav(double seconds) {
    // Writes the lowest byte first, as WAV files need it: 22050 is 0x5622 and becomes 22 56 00 00.
    const auto number = [](uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i)
            text += static_cast<char>(value >> (8 * i));
        return text;
    };
    // The cast drops the fraction before the doubling, so no sample is cut in half: 0.01 seconds
    // are 220 samples and 440 bytes.
    const uint32_t rate = 22050, bytes = static_cast<uint32_t>(seconds * rate) * 2;
    // The first size counts what follows it: 36 more bytes of header, and the samples.
    return "RIFF" + number(36 + bytes, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(rate, 4) + number(rate * 2, 4) + number(2, 2) + number(16, 2) + "data" + number(bytes, 4) +
           std::string(bytes, 0);
}

class MixerTest : public EngineTest {
protected:
    MixerTest() {
        machine.log.setSink([this](std::string_view line) { notes.emplace_back(line); });
        machine.files.searchLast(machine.files.writable);
        machine.files.write(machine.files.writable / "click.wav", wav(0.01));
        machine.files.write(machine.files.writable / "long.wav", wav(30));
    }

    bool ends(SoundId id) {
        return waitUntil([&] { return !machine.audio.isPlaying(id); }, [] {});
    }

    Audio& audio = machine.audio;
};

TEST_F(MixerTest, AnIdStandsForItsSoundUntilThatEnds) {
    for (const char* file : {"click.mp3", "long.mp3"}) {
        SCOPED_TRACE(file);
        audio.preload(file);
        // In the first round this asks for the same file twice, which must do no harm.
        audio.preload("click.mp3");
        frames(2);
        const SoundId id = audio.play(file, true, 0.5);
        EXPECT_TRUE(audio.isPlaying(id));
        audio.pause(id);
        audio.setVolume(id, 0.7);
        audio.resume(id);
        // Even the sound of 0.01 seconds is still there, because it loops.
        EXPECT_TRUE(audio.isPlaying(id));
        audio.stop(id);
        EXPECT_FALSE(audio.isPlaying(id));

        const SoundId next = audio.play(file, true);
        audio.stop(id); // this sound ended long ago; stopping it must not stop the next one
        EXPECT_TRUE(audio.isPlaying(next));
    }
    EXPECT_TRUE(ends(audio.play("click.mp3")));
    audio.stop(SoundId::NONE);
    EXPECT_FALSE(audio.isPlaying(SoundId::NONE));
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(MixerTest, WhatIsMissingIsSilentAndToldOnce) {
    machine.files.write(machine.files.writable / "broken.wav", "no sound");
    audio.preload("none.mp3");
    frames(1);
    // The preload has already told that the file is missing, so playing it must not add a second
    // line.
    EXPECT_EQ(audio.play("none.mp3"), SoundId::NONE);
    EXPECT_EQ(audio.play("broken.mp3"), SoundId::NONE);
    EXPECT_THAT(notes, ElementsAre(HasSubstr("none.mp3"), HasSubstr("broken.mp3")));
}

TEST_F(MixerTest, AfterAnUpdateSoundsAreReadAgain) {
    EXPECT_EQ(audio.play("new.mp3"), SoundId::NONE);
    const SoundId playing = audio.play("click.mp3", true);
    machine.files.write(machine.files.writable / "new.wav", wav(0.01));
    // This also has to drop the memory that new.mp3 wasn't found, or the new file would stay
    // silent.
    audio.forget();
    EXPECT_FALSE(audio.isPlaying(playing));
    EXPECT_NE(audio.play("new.mp3"), SoundId::NONE);
    EXPECT_NE(audio.play("click.mp3"), SoundId::NONE);
}

// The sound card's thread starts before the next engine has told it anything.
TEST_F(MixerTest, TheNextEngineHearsNothingOfAnEndedOne) {
    auto ended = makeMixer(machine.files, machine.mainQueue);
    EXPECT_NE(ended->play("click.mp3"), SoundId::NONE);
    ended.reset();
    // The device now runs without a mixer of the engine. If the ended one had left a callback
    // behind, SDL's thread would call it during the pause below, after its object has gone.
    ASSERT_EQ(Mix_OpenAudio(22050, AUDIO_S16SYS, 2, 256), 0);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO); // or the next test finds this sound card, whatever it asks for
}

TEST(PeakGuard, TurnsDownOnlyWhatIsTooHigh) {
    const auto tone = [](double height) {
        std::vector<int16_t> samples(2 * 2205);
        // Samples alternate between two channels; `i / 2` gives both the same value.
        for (size_t i = 0; i < samples.size(); ++i)
            samples[i] = static_cast<int16_t>(32767 * height * std::sin(static_cast<double>(i / 2) * 0.2));
        return samples;
    };
    // The guard lives in the closure and keeps its state between calls, so the order of the calls
    // below matters.
    auto restored = [guard = PeakGuard()](std::vector<int16_t> samples) mutable {
        guard.restore(samples.data(), samples.size());
        return samples;
    };
    const auto highest = [](const std::vector<int16_t>& samples) {
        return *std::ranges::max_element(samples);
    };
    const std::vector<int16_t> soft = tone(0.2), loud = restored(tone(0.9));
    // The guard doubles what is soft. The peak of 0.9, about 29490, would then leave the range of
    // 16 bits, so it is held at 32000.
    EXPECT_NEAR(highest(loud), 32000, 1);
    EXPECT_LT(std::ranges::count(loud, highest(loud)), 300) << "cut off, every third sample would be as high";
    for (int i = 0; i < 10; ++i) // it takes a moment to recover
        restored(tone(0));
    EXPECT_NEAR(highest(restored(soft)), 2 * highest(soft), 20);
}

TEST_F(MixerTest, AMachineWithoutASoundCardIsSilent) {
    const char* driver = std::getenv("SDL_AUDIODRIVER");
    const std::string before = driver ? driver : "dummy";
    ::setenv("SDL_AUDIODRIVER", "none of these", 1);
    audio.preload("click.mp3");
    frames(1);
    EXPECT_EQ(audio.play("click.mp3"), SoundId::NONE);
    ::setenv("SDL_AUDIODRIVER", before.c_str(), 1);
    // Preloading and playing both fail, but only one line tells of it.
    EXPECT_EQ(notes.size(), 1u);
}

} // namespace
