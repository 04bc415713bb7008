// restless [MINUTES [SEED]]
// Plays for an hour of the game's time, or for MINUTES, with a player who depends on the seed, on a moody
// phone. It needs no screen, and starts its own servers. Build it with the sanitizers, which end it with a
// report:
//     tools/build test restless && build/test/restless 60 7
#include "app/game.h"
#include "app/preparedPlayer.h"
#include "app/startUp.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/files/json.h"
#include "tools/restlessHand/moodyPhone.h"
#include "tools/restlessHand/restlessHand.h"
#include "tools/servers/gameServers.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>

#include <unistd.h>

constexpr double LONGEST_REST = 600; // seconds in which something must have opened

int main(int count, char** arguments) {
    const double minutes = count > 1 ? std::atof(arguments[1]) : 60;
    const int seed = count > 2 ? std::atoi(arguments[2]) : 1;
    const std::filesystem::path phone =
        std::filesystem::temp_directory_path() / ("quorvella-restless-" + std::to_string(::getpid()));
    const GameServers servers({});
    const Json environment{{"gsinfoIp", "127.0.0.1"},
                           {"gsinfoPort", servers.loginPort()},
                           {"gcExternalWebPort", servers.webPort()}};
    std::map<std::string, int> visits; // how often each scene and window was opened
    double played = 0, lastVisit = 0;  // seconds, without those in the background
    int errors = 0;
    const auto complain = [&errors](const std::string& text) {
        std::cerr << text << "\n";
        ++errors;
    };
    {
        auto manual = std::make_unique<ManualClock>();
        ManualClock& clock = *manual;
        clock.wall = SystemClock().now();
        Engine machine(
            {.system = SystemKind::ANDROID, .clock = std::move(manual), .writableFolder = phone / "written"});
        std::filesystem::create_directories(phone / "version");
        std::ofstream(phone / "version/env.json") << writeJson(environment);
        machine.files.searchFirst(phone);
        machine.random.reseed(static_cast<uint64_t>(seed));
        machine.log.setSink([&](std::string_view line) {
            if (!line.starts_with("打开场景") && !line.starts_with("打开窗口app"))
                return;
            ++visits[std::string(line.substr(0, line.find(' ')))];
            lastVisit = played;
        });
        MoodyPhone moods(static_cast<uint64_t>(seed));
        Game game;
        writePreparedPlayer(seed * seed % 420);
        startUp();
        machine.errors.hook = [&](const ErrorReport& error) { complain(error.message + "\n" + error.stack); };
        RestlessHand hand(static_cast<uint64_t>(seed), [&](double seconds) {
            moods.passFrame(clock);
            clock.advance(seconds);
            machine.advance(seconds);
            played += seconds;
            if (played - lastVisit > LONGEST_REST) {
                complain("Nothing has opened any more since second " + std::to_string(lastVisit));
                lastVisit = played;
            }
        });
        hand.play(minutes * 60);
    }
    std::filesystem::remove_all(phone);
    for (const auto& [place, times] : visits)
        std::cout << times << "  " << place << "\n";
    std::cout << minutes << " minutes with " << errors << " errors\n";
    return errors > 0 ? 1 : 0;
}
