// A phone as players have it. Its services answer at once, late, twice, with nonsense or never, and now and
// then the game is sent to the background for a while. Whatever it does, the game must hold.
#pragma once

#include "base/random.h"
#include "engine/phone/phone.h"

#include <string>
#include <vector>

class ManualClock;

class MoodyPhone {
public:
    // Replaces the services of the running engine's phone. The same seed does the same.
    explicit MoodyPhone(uint64_t seed);

    // Called before each frame. The clock goes on while the game can't be seen.
    void passFrame(ManualClock& clock);

private:
    void answerAtOnce(const char* method, std::vector<std::string> texts);
    void answerInItsTime(const char* method, std::vector<std::string> texts);
    void pay(const Phone::Call& call);
    bool isLikely(double percent) { return chance.real() * 100 < percent; }
    std::string choose(const std::vector<std::string>& texts);
    double chooseDelay(); // seconds

    Random chance;
    Phone shop; // knows the sheet on which a payment can be chosen
};
