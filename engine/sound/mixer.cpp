#include "base/log.h"
#include "engine/core/mainQueue.h"
#include "engine/files/assetFile.h"
#include "engine/files/files.h"
#include "engine/sound/audio.h"
#include "engine/sound/peakGuard.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <deque>
#include <map>

namespace {

// Samples a second, as in the files; converting them takes longer than loading them.
constexpr int RATE = 22050;
// Samples that the sound card gets at a time; so few that a tap can be heard within 20 ms.
constexpr int AT_ONCE = 256;
constexpr int CHANNELS = 32; // the most sounds at the same time
// Bytes of a file: about six seconds, or a minute if it is compressed. Longer sounds are read while they
// play.
constexpr uint64_t LONGEST_IN_MEMORY = 1 << 18;
constexpr int FADE_IN = 333; // milliseconds, for music

int mixerVolume(double volume) {
    return static_cast<int>(std::clamp(volume, 0.0, 1.0) * PeakGuard::SHARE * MIX_MAX_VOLUME + 0.5);
}

struct FreeChunk {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
struct FreeMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};

class Mixer final : public Audio {
public:
    Mixer(const Files& usedFiles, MainQueue& usedQueue) : files(usedFiles), mainQueue(usedQueue) {}

    ~Mixer() override {
        if (card != Card::OPEN)
            return;
        Mix_HaltChannel(-1);
        music.reset();
        sounds.clear();
        Mix_SetPostMix(nullptr, nullptr); // the library keeps it for whoever opens the card next
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void preload(const std::string& file) override {
        if (sounds.contains(file))
            return;
        if (toLoad.empty())
            mainQueue.post([this] { loadNext(); });
        toLoad.push_back(file);
    }

    void forget() override { sounds.clear(); }

    SoundId play(const std::string& file, bool isLooping, double volume) override {
        const Sound* sound = isReady() ? find(file) : nullptr;
        if (!sound)
            return SoundId::NONE;
        const int loops = isLooping ? -1 : 0;
        const SoundId id{++lastId};
        if (!sound->chunk)
            return playMusic(sound->path, loops, volume) ? musicId = id : SoundId::NONE;
        for (int channel = 0; channel < CHANNELS; ++channel) {
            if (Mix_Playing(channel))
                continue;
            Mix_Volume(channel, mixerVolume(volume));
            channelIds[channel] = id;
            return Mix_PlayChannel(channel, sound->chunk.get(), loops) == channel ? id : SoundId::NONE;
        }
        return SoundId::NONE; // with so many sounds playing, nobody misses this one
    }

    void stop(SoundId id) override {
        if (isMusic(id))
            Mix_HaltMusic();
        else
            onChannel(id, Mix_HaltChannel);
    }
    void pause(SoundId id) override {
        if (isMusic(id))
            Mix_PauseMusic();
        else
            onChannel(id, Mix_Pause);
    }
    void resume(SoundId id) override {
        if (isMusic(id))
            Mix_ResumeMusic();
        else
            onChannel(id, Mix_Resume);
    }
    void setVolume(SoundId id, double volume) override {
        if (isMusic(id))
            Mix_VolumeMusic(mixerVolume(volume));
        else
            onChannel(id, [&](int channel) { Mix_Volume(channel, mixerVolume(volume)); });
    }
    bool isPlaying(SoundId id) const override { return isMusic(id) || channelOf(id) >= 0; }

private:
    enum class Card { UNKNOWN, OPEN, MISSING };
    struct Sound {
        std::string path;
        std::unique_ptr<Mix_Chunk, FreeChunk> chunk; // null for a long sound
    };

    bool isReady() {
        if (card == Card::UNKNOWN)
            openCard();
        return card == Card::OPEN;
    }

    void openCard() {
        card = Card::MISSING;
        const bool isFound = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
        if (isFound && Mix_OpenAudio(RATE, AUDIO_S16SYS, 2, AT_ONCE) == 0) {
            card = Card::OPEN;
            Mix_SetPostMix(
                [](void* guard, Uint8* bytes, int count) {
                    static_cast<PeakGuard*>(guard)->restore(reinterpret_cast<int16_t*>(bytes),
                                                            static_cast<size_t>(count) / sizeof(int16_t));
                },
                &peakGuard);
            Mix_AllocateChannels(CHANNELS);
            return;
        }
        logLine(std::string("No sound: ") + SDL_GetError());
        if (isFound)
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    // Null for a missing sound, which is logged the first time.
    const Sound* find(const std::string& file) {
        const auto [known, isNew] = sounds.try_emplace(file);
        if (isNew)
            load(file, known->second);
        return known->second.path.empty() ? nullptr : &known->second;
    }

    void load(const std::string& file, Sound& sound) {
        auto path = files.find(assetFile(file, ".ogg"));
        if (!path)
            path = files.find(assetFile(file, ".wav"));
        const bool isLong = path && files.size(*path) > LONGEST_IN_MEMORY;
        if (path && !isLong)
            sound.chunk.reset(Mix_LoadWAV(path->c_str()));
        if (isLong || sound.chunk)
            sound.path = path->string();
        else
            logLine("No sound " + file + ": " + (path ? Mix_GetError() : "no such file"));
    }

    // Loads one sound in each frame. Loading all sounds of a level at once would delay a frame.
    void loadNext() {
        if (isReady())
            find(toLoad.front());
        toLoad.pop_front();
        if (!toLoad.empty())
            mainQueue.post([this] { loadNext(); });
    }

    bool playMusic(const std::string& path, int loops, double volume) {
        Mix_HaltMusic();
        music.reset(Mix_LoadMUS(path.c_str()));
        Mix_VolumeMusic(mixerVolume(volume));
        if (music && Mix_FadeInMusic(music.get(), loops, FADE_IN) == 0)
            return true;
        logLine("Can't play " + path + ": " + Mix_GetError());
        return false;
    }

    bool isMusic(SoundId id) const { return id != SoundId::NONE && id == musicId && Mix_PlayingMusic(); }

    int channelOf(SoundId id) const {
        const auto found = std::find(channelIds.begin(), channelIds.end(), id);
        const int channel = static_cast<int>(found - channelIds.begin());
        return id != SoundId::NONE && found != channelIds.end() && Mix_Playing(channel) ? channel : -1;
    }
    template <typename Work>
    void onChannel(SoundId id, Work work) const {
        if (const int channel = channelOf(id); channel >= 0)
            work(channel);
    }

    const Files& files;
    MainQueue& mainQueue;
    Card card = Card::UNKNOWN;
    std::deque<std::string> toLoad;
    std::map<std::string, Sound> sounds; // by the name that the game uses
    std::unique_ptr<Mix_Music, FreeMusic> music;
    SoundId musicId = SoundId::NONE;
    PeakGuard peakGuard; // used in the sound card's thread
    std::array<SoundId, CHANNELS> channelIds{};
    int lastId = 0;
};

} // namespace

std::unique_ptr<Audio> makeMixer(const Files& files, MainQueue& mainQueue) {
    return std::make_unique<Mixer>(files, mainQueue);
}
