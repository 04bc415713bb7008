// restless [MINUTES [SEED]]
// Plays for an hour of the game's time, or for MINUTES, on a moody phone and with servers that fail. Every
// ten minutes the phone gets another player, who depends on the seed. Every half minute somebody calm takes
// it, and tries to get home. It needs no screen, and starts its own servers. Build it with the sanitizers,
// which end it with a report:
//     tools/build test restless && build/test/restless 60 7
#include "app/game.h"
#include "app/preparedPlayer.h"
#include "app/startUp.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/files/json.h"
#include "tools/restlessHand/calmPlayer.h"
#include "tools/restlessHand/moodyPhone.h"
#include "tools/restlessHand/restlessHand.h"
#include "tools/servers/gameServers.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>

#include <unistd.h>

namespace {

// Seconds of play, without those in the background
constexpr double LIFE = 600;         // of one player
constexpr double TURN = 30;          // of the restless hand, and of the servers' mood
constexpr double LONGEST_REST = 600; // something must have opened meanwhile

// Each look at the processor time finds it a little later, since the rules try some things for a while.
class RunningClock final : public ManualClock {
public:
    double processor() const override { return ManualClock::processor() + 0.001 * ++looks; }

private:
    mutable int looks = 0;
};

struct Report {
    std::map<std::string, int> visits; // how often each scene and window was opened
    std::deque<std::string> lately;    // what has opened and closed before an error
    int errors = 0;
    double played = 0, lastVisit = 0;

    void complain(const std::string& text) {
        for (const std::string& line : std::exchange(lately, {}))
            std::cerr << line << "\n";
        std::cerr << fmt::format("{:.0f} s: {}", played, text) << std::endl;
        ++errors;
    }
    void hear(std::string_view line) {
        constexpr size_t LATELY = 40;
        if (!line.starts_with("打开") && !line.starts_with("关闭") && !line.starts_with(CalmPlayer::NAME))
            return;
        lately.push_back(fmt::format("{:.1f} s: {}", played, line));
        if (lately.size() > LATELY)
            lately.pop_front();
        if (!line.starts_with("打开场景") && !line.starts_with("打开窗口app"))
            return;
        ++visits[std::string(line.substr(0, line.find(' ')))];
        lastVisit = played;
    }
};

// Most of the time the servers answer as they should.
void changeMood(GameServers& servers, Random& chance) {
    constexpr Fault FAULTS[] = {Fault::SILENT,     Fault::LATE,       Fault::CUT,
                                Fault::GARBAGE,    Fault::TWICE,      Fault::REFUSED,
                                Fault::IMPOSSIBLE, Fault::MERGE_FAIL, Fault::OVERRIDE};
    const size_t chosen = static_cast<size_t>(chance.integer(0, 3 * static_cast<int>(std::size(FAULTS)) - 1));
    const Fault fault = chosen < std::size(FAULTS) ? FAULTS[chosen] : Fault::NONE;
    servers.setFault(fault);
    // With these, the servers say that the second day's offer is over. Its window would rightly close before
    // anybody can answer it.
    const bool endsOffer = fault == Fault::REFUSED || fault == Fault::IMPOSSIBLE;
    servers.setFault(endsOffer ? Fault::NONE : fault, "day2ActiviityInfoRequest");
}

// Half of all players are new, since much happens to these only once.
int passedLevels(Random& chance) {
    return chance.integer(0, 1) == 0 ? chance.integer(0, 3) : chance.integer(4, 420);
}

void playLife(const std::filesystem::path& phone, uint64_t seed, double seconds, Report& report) {
    constexpr double LATENESS = 0.3; // real seconds, in which the game plays many more
    GameServers servers({.lateness = LATENESS});
    const Json environment{{"gsinfoIp", "127.0.0.1"},
                           {"gsinfoPort", servers.loginPort()},
                           {"gcExternalWebPort", servers.webPort()}};
    std::filesystem::create_directories(phone / "version");
    std::ofstream(phone / "version/env.json") << writeJson(environment);
    auto running = std::make_unique<RunningClock>();
    ManualClock& clock = *running;
    clock.wall = SystemClock().now();
    Engine machine(
        {.system = SystemKind::ANDROID, .clock = std::move(running), .writableFolder = phone / "written"});
    machine.files.searchFirst(phone);
    machine.random.reseed(seed);
    machine.log.setSink([&](std::string_view line) { report.hear(line); });
    Random chance(seed);
    MoodyPhone moods(seed);
    Game game;
    writePreparedPlayer(passedLevels(chance));
    startUp();
    machine.errors.hook = [&](const ErrorReport& error) {
        report.complain(error.message + "\n" + error.stack);
    };
    const double begin = report.played;
    double nextMood = begin + TURN;
    const auto passFrame = [&](double frame) {
        moods.passFrame(clock);
        servers.visit([](const Accounts&) {}); // the game mustn't run ahead of them
        clock.advance(frame);
        machine.advance(frame);
        report.played += frame;
        if (report.played >= nextMood) {
            nextMood += TURN;
            changeMood(servers, chance);
        }
        if (report.played - report.lastVisit > LONGEST_REST) {
            report.complain("Nothing has opened any more since second " + std::to_string(report.lastVisit));
            report.lastVisit = report.played;
        }
    };
    RestlessHand hand(seed, passFrame);
    CalmPlayer calm(passFrame);
    while (report.played < begin + seconds) {
        hand.play(TURN);
        if (const std::string trouble = calm.goHome(); !trouble.empty())
            report.complain(trouble);
    }
}

} // namespace

int main(int count, char** arguments) {
    const double minutes = count > 1 ? std::atof(arguments[1]) : 60;
    const int seed = count > 2 ? std::atoi(arguments[2]) : 1;
    const std::filesystem::path phone =
        std::filesystem::temp_directory_path() / ("quorvella-restless-" + std::to_string(::getpid()));
    Report report;
    for (uint64_t life = 0; report.played < minutes * 60; ++life) {
        playLife(phone, static_cast<uint64_t>(seed) * 1000 + life,
                 std::min(LIFE, minutes * 60 - report.played), report);
        std::filesystem::remove_all(phone);
    }
    for (const auto& [place, times] : report.visits)
        std::cout << times << "  " << place << "\n";
    std::cout << minutes << " minutes with " << report.errors << " errors\n";
    return report.errors > 0 ? 1 : 0;
}
