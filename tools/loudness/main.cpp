// Tells how loud the game's sounds are on a phone, whose speaker plays hardly anything below 450 Hz.
//
//     loudness                              each sound on its own, at the volume that the game gives it
//     loudness gamemusic S_bomb@1 S_bomb@2.5   what is heard when these begin at these seconds
#include "art/sound/loudness.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <memory>
#include <stdexcept>
#include <string>

namespace {

constexpr int RATE = 22050;

// The sum of some sounds, before the mixer turns down what is too high.
struct Mix {
    // Both channels have the same length after each add, and samples go from -1 to 1 unless sounds
    // pile up.
    std::vector<float> left;
    std::vector<float> right;

    void add(const Mix_Chunk& sound, double volume, double atSecond) {
        const auto* const samples = reinterpret_cast<const int16_t*>(sound.abuf);
        // A moment takes 4 bytes, two channels of 16 bits each, so 88200 bytes are 22050 moments,
        // or one second. This holds because main opens the mixer with that format and RATE.
        const size_t length = sound.alen / 4;
        const auto start = static_cast<size_t>(std::lround(atSecond * RATE));
        // Grows the mix if the sound ends later than what is there, and never shortens it. The new
        // samples are zero, so a sound that begins at 2.5 seconds, at sample 55125, has silence
        // before it.
        left.resize(std::max(left.size(), start + length));
        right.resize(left.size());
        for (size_t i = 0; i < length; ++i) {
            left[start + i] += static_cast<float>(volume * samples[2 * i] / 32768);
            right[start + i] += static_cast<float>(volume * samples[2 * i + 1] / 32768);
        }
    }

    void print(const std::string& name) const {
        float peak = 0;
        for (const std::vector<float>* channel : {&left, &right})
            for (const float sample : *channel)
                peak = std::max(peak, std::abs(sample));
        // The columns are the loudest 0.1 seconds, the loudest 0.4 seconds and the peak, as in the
        // heading that main prints. A peak above 1 is more than 16 bits can hold.
        std::printf("%-20s %8.1f %8.1f %8.2f%s\n", name.c_str(), loudestMoment(left, right, RATE, 0.1),
                    loudestMoment(left, right, RATE, 0.4), peak,
                    peak > 1 ? "  turned down while it plays" : "");
    }
};

class Sounds {
public:
    explicit Sounds(const std::filesystem::path& usedFolder)
        : folder(usedFolder),
          volumes(nlohmann::json::parse(std::ifstream(folder / "volumeConfig.json"))) {}

    // Prefers the .wav file and falls back to .ogg. The mixer must be open already, since
    // Mix_LoadWAV converts the sound to its format.
    void addTo(Mix& mix, const std::string& name, double atSecond) const {
        std::filesystem::path file = folder / (name + ".wav");
        if (!exists(file))
            file.replace_extension(".ogg");
        const std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)> sound(Mix_LoadWAV(file.c_str()),
                                                                     Mix_FreeChunk);
        if (!sound)
            throw std::runtime_error(name + ": " + Mix_GetError());
        // A sound that volumeConfig.json doesn't name is added at full volume.
        mix.add(*sound, volumes.value(name, 1.0), atSecond);
    }

    void printEach() const {
        for (const auto& sound : volumes.items()) {
            Mix mix;
            addTo(mix, sound.key(), 0);
            mix.print(sound.key());
        }
    }

private:
    // Must stay before volumes, because members are initialised in the order of their declaration,
    // and volumes is read from this folder.
    std::filesystem::path folder;
    nlohmann::json volumes;
};

} // namespace

int main(int count, char** words) try {
    // Lets the mixer work without a sound device and without a sound being heard. It has to be set
    // before SDL_Init chooses a driver.
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    if (SDL_Init(SDL_INIT_AUDIO) != 0 || Mix_OpenAudio(RATE, AUDIO_S16SYS, 2, 1024) != 0)
        throw std::runtime_error(SDL_GetError());
    const Sounds sounds(std::filesystem::canonical("/proc/self/exe").parent_path() / "assets/res/sound");
    std::printf("%-20s %8s %8s %8s\n", "LUFS on a phone", "0.1 s", "0.4 s", "peak");
    if (count == 1)
        sounds.printEach();
    else {
        Mix mix;
        for (const std::string& word : std::vector<std::string>(words + 1, words + count)) {
            const size_t at = word.find('@');
            sounds.addTo(mix, word.substr(0, at), at == word.npos ? 0 : std::stod(word.substr(at + 1)));
        }
        mix.print("together");
    }
    // No sound is still loaded at this point, since addTo frees each one once it is mixed.
    Mix_CloseAudio();
    SDL_Quit();
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
