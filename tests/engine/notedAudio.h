// Records the sounds that are played, for tests. A sound plays until it is stopped.
//
//     auto heard = std::make_unique<NotedAudio>();
//     NotedAudio& audio = *heard;
//     Engine machine{{.audio = std::move(heard)}};
#pragma once

#include "engine/sound/audio.h"

#include <map>
#include <string>
#include <vector>

class NotedAudio final : public Audio {
public:
    struct Playing {
        std::string file;
        bool isLooping = false;
        double volume = 1;
        bool isPaused = false;

        bool operator==(const Playing&) const = default;
    };

    std::map<SoundId, Playing> playing;
    std::vector<std::string> started; // all files, in the order in which they were played
    std::vector<std::string> preloaded;

    void preload(const std::string& file) override { preloaded.push_back(file); }
    SoundId play(const std::string& file, bool isLooping, double volume) override {
        started.push_back(file);
        const SoundId id{static_cast<int>(started.size())};
        playing[id] = {file, isLooping, volume};
        return id;
    }
    void stop(SoundId id) override { playing.erase(id); }
    void pause(SoundId id) override {
        change(id, [](Playing& sound) { sound.isPaused = true; });
    }
    void resume(SoundId id) override {
        change(id, [](Playing& sound) { sound.isPaused = false; });
    }
    void setVolume(SoundId id, double volume) override {
        change(id, [volume](Playing& sound) { sound.volume = volume; });
    }
    bool isPlaying(SoundId id) const override { return playing.contains(id); }

private:
    template <typename Work>
    void change(SoundId id, Work work) {
        if (const auto found = playing.find(id); found != playing.end())
            work(found->second);
    }
};
