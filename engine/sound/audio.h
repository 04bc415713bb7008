// Plays sounds. The game names a file, and gets an id that is valid as long as the sound plays.
//
// `makeMixer` makes the real implementation. A test that checks which sounds are played gives the engine its
// own.
#pragma once

#include <memory>
#include <string>

class Files;
class MainQueue;

enum class SoundId : int { NONE = 0 }; // NONE stands for no sound, and can be passed to all functions

class Audio {
public:
    virtual ~Audio() = default;

    // Loads a sound during the next frames, so that it can be played without a delay later.
    virtual void preload(const std::string& file) = 0;
    // Volumes are factors from 0 to 1.
    virtual SoundId play(const std::string& file, bool isLooping = false, double volume = 1) = 0;

    // These do nothing for a sound that has already ended.
    virtual void stop(SoundId id) = 0;
    virtual void pause(SoundId id) = 0;
    virtual void resume(SoundId id) = 0;
    virtual void setVolume(SoundId id, double volume) = 0;

    virtual bool isPlaying(SoundId id) const = 0; // also true while it is paused

    // Reads all sounds again when they are next needed. Short ones that are just playing end.
    virtual void forget() {}
};

// Plays sounds with the machine's sound card. Without one, there is no sound. The card is opened when the
// first sound is played. Long files, which are music, are read from the disk while they play; only one of
// them can play at a time.
std::unique_ptr<Audio> makeMixer(const Files& files, MainQueue& mainQueue);
