// What makes the phone sound. The game names a file, and gets an id for as long as that sound plays.
//
// `makeMixer` gives the real one. A test that wants to know what would be heard hands the engine its own.
#pragma once

#include <memory>
#include <string>

class Files;
class MainQueue;

enum class SoundId : int { NONE = 0 }; // NONE stands for no sound, and does no harm anywhere

class Audio {
public:
    virtual ~Audio() = default;

    // Brings a sound into memory during the next frames, so that it starts at once later.
    virtual void preload(const std::string& file) = 0;
    // Volumes are factors from 0 to 1.
    virtual SoundId play(const std::string& file, bool isLooping = false, double volume = 1) = 0;

    // All of these do nothing for a sound that has ended.
    virtual void stop(SoundId id) = 0;
    virtual void pause(SoundId id) = 0;
    virtual void resume(SoundId id) = 0;
    virtual void setVolume(SoundId id, double volume) = 0;

    virtual bool isPlaying(SoundId id) const = 0; // also while it is paused
};

// Plays through the machine's sound card; without one, everything is silent. The card is opened for the first
// sound. Long files, which are music, come from the disk while they play; only one of them plays at a time.
std::unique_ptr<Audio> makeMixer(const Files& files, MainQueue& mainQueue);
