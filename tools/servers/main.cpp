// Starts the game together with its servers, which end with it, and tells when it has crashed. `./play` uses
// this. `tools/online` is for the makers of the game, and explains the options:
//
//     online [--phone NUMBER] [--fault NAME[:METHOD]]… [--sale] [--offer PACK] [--day MINUTES]
//            [--offline] [arguments for the game]
#include "app/game.h"
#include "app/models/syncHelper.h"
#include "app/preparedPlayer.h"
#include "app/scenes/login/loginLogic.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/files/json.h"
#include "tools/servers/gameServers.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <iostream>
#include <optional>
#include <thread>

namespace {

using Path = std::filesystem::path;

// The ports are fixed for `tools/online`, so that a second phone finds the servers.
constexpr int LOGIN_PORT = 5809;
constexpr int WEB_PORT = 5810;
constexpr auto PLAYER = "makers"; // device code and social id of the makers' phones
constexpr int PREPARED_LEVELS = 40;

struct Options {
    bool isOffline = false; // there are no servers
    int phone = 0;          // 0 for the player's own data
    std::vector<std::pair<Fault, std::string>> faults;
    std::vector<char*> forGame;
    bool isPrepared = false; // the player is created again at each start
    bool isSale = false;
    std::string offer;
    int dayMinutes = 24 * 60;
};

std::pair<Fault, std::string> readFault(const std::string& text) {
    constexpr std::pair<std::string_view, Fault> NAMES[] = {
        {"silent", Fault::SILENT},
        {"late", Fault::LATE},
        {"cut", Fault::CUT},
        {"garbage", Fault::GARBAGE},
        {"unknown", Fault::UNKNOWN},
        {"tooLong", Fault::TOO_LONG},
        {"twice", Fault::TWICE},
        {"refused", Fault::REFUSED},
        {"impossible", Fault::IMPOSSIBLE},
        {"mergeOk", Fault::MERGE_OK},
        {"mergeFail", Fault::MERGE_FAIL},
        {"override", Fault::OVERRIDE},
    };
    const size_t colon = std::min(text.find(':'), text.size());
    const auto found =
        std::ranges::find(NAMES, text.substr(0, colon), &std::pair<std::string_view, Fault>::first);
    if (found == std::end(NAMES))
        throw std::runtime_error("There is no fault \"" + text.substr(0, colon) +
                                 "\". See tools/online --help.");
    return {found->second, colon < text.size() ? text.substr(colon + 1) : ""};
}

Options readOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        if (name == "--offline")
            options.isOffline = true;
        else if (name == "--phone" && i + 1 < count)
            options.phone = std::max(std::atoi(arguments[++i]), 1);
        else if (name == "--fault" && i + 1 < count)
            options.faults.push_back(readFault(arguments[++i]));
        else if (name == "--sale")
            options.isSale = true;
        else if (name == "--offer" && i + 1 < count)
            options.offer = arguments[++i];
        else if (name == "--day" && i + 1 < count)
            options.dayMinutes = std::max(std::atoi(arguments[++i]), 1);
        else {
            options.isPrepared = options.isPrepared || name == "--passed";
            options.forGame.push_back(arguments[i]);
        }
    }
    return options;
}

Json environmentOf(const GameServers* servers) {
    const int webPort = servers ? servers->webPort() : WEB_PORT;
    return Json{{"assetsServer", ""}, // an update that players have got would hide what its makers change
                {"gsinfoIp", "127.0.0.1"},
                {"gsinfoPort", servers ? servers->loginPort() : LOGIN_PORT},
                {"gcExternalWebPort", webPort},
                {"payCallbackUrl", "http://127.0.0.1:" + std::to_string(webPort) + "/payment"}};
}

// Prepares a player who has come far, for the social login on the makers' phones. A phone without a screen
// plays him once, so that the servers know him.
void prepareSocialPlayer(GameServers& servers, const Path& folder) {
    Json environment = environmentOf(&servers);
    environment.set("fakeMobileCode", "prepared");
    ::setenv("QUORVELLA_ENV", writeJson(environment).c_str(), 1);
    std::filesystem::remove_all(folder);
    {
        Engine engine({.writableFolder = folder});
        engine.log.setSink([](std::string_view) {});
        Game game;
        writePreparedPlayer(PREPARED_LEVELS);
        for (const std::string socialId : {"", PLAYER}) {
            loginLogic().letIn(socialId);
            bool hasEnded = false;
            syncHelper().syncAll([&](ErrorCode) { hasEnded = true; });
            while (!hasEnded) {
                engine.advance(0.001);
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
        }
    }
    std::filesystem::remove_all(folder);
    servers.liveThroughDays();
}

int runGame(const std::vector<char*>& arguments) {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quorvella";
    std::vector<char*> all{const_cast<char*>(program.c_str())};
    all.insert(all.end(), arguments.begin(), arguments.end());
    all.push_back(nullptr);
    const pid_t servers = ::getpid();
    const pid_t game = ::fork();
    if (game == 0) {
        ::prctl(PR_SET_PDEATHSIG, SIGTERM); // the game ends when its servers end, for whatever reason
        if (::getppid() != servers)
            ::_exit(1); // they ended before they could tell
        ::execv(program.c_str(), all.data());
        ::_exit(127);
    }
    if (game < 0)
        throw std::runtime_error("The game can't be started: " + program);
    int status = 0;
    while (::waitpid(game, &status, 0) < 0 && errno == EINTR)
        continue;
    if (WIFEXITED(status))
        return WEXITSTATUS(status);
    const int signal = WTERMSIG(status);
    if (signal != SIGINT && signal != SIGTERM && signal != SIGHUP) // with these, somebody has ended it
        std::cerr << "The game has crashed (" << ::strsignal(signal)
                  << "). Its log stands above this line.\n";
    return 128 + signal;
}

int start(const Options& options) {
    if (options.isOffline) {
        ::setenv("QUORVELLA_ENV", R"({"assetsServer": "", "gsinfoIp": ""})", 1);
        return runGame(options.forGame);
    }
    const bool isForMakers = options.phone > 0;
    const Path folder = isForMakers ? std::filesystem::read_symlink("/proc/self/exe").parent_path() / "phones"
                                    : Files::userFolder("quorvella") / "servers";
    // A player who is created again at each start must also be new to the servers.
    const Path accounts = options.isPrepared ? Path() : folder / "accounts";
    std::unique_ptr<GameServers> servers;
    try {
        const bool isFirst = !accounts.empty() && !exists(accounts);
        servers =
            std::make_unique<GameServers>(GameServers::Settings{.accounts = accounts,
                                                                .loginPort = isForMakers ? LOGIN_PORT : 0,
                                                                .webPort = isForMakers ? WEB_PORT : 0,
                                                                .isSale = options.isSale,
                                                                .offer = options.offer,
                                                                .dayLength = options.dayMinutes * 60.0});
        if (isForMakers && isFirst)
            prepareSocialPlayer(*servers, folder / "prepared");
        for (const auto& [fault, method] : options.faults)
            servers->setFault(fault, method);
    } catch (const std::exception& error) {
        if (!isForMakers)
            throw;
        std::cerr << error.what() << ": this phone uses the servers that run already.\n";
    }
    Json environment = environmentOf(servers.get());
    if (isForMakers) {
        environment.set("fakeMobileCode", PLAYER);
        const Path phone = folder / ("phone" + std::to_string(options.phone));
        create_directories(phone);
        ::setenv("XDG_DATA_HOME", phone.c_str(), 1); // where the game keeps its data
    }
    ::setenv("QUORVELLA_ENV", writeJson(environment).c_str(), 1);
    return runGame(options.forGame);
}

} // namespace

int main(int argumentCount, char** arguments) {
    std::signal(SIGINT, [](int) {}); // the game gets this signal as well, and the servers end with it
    try {
        return start(readOptions(argumentCount, arguments));
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
