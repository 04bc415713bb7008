#include "engine/files/signature.h"
#include "tools/levelAssets/levelAssetsCheck.h"
#include "tools/makeUpdate/bundleMaker.h"

#include <fstream>
#include <iostream>
#include <vector>

namespace {

constexpr auto HELP = R"(makeUpdate OLD_ASSETS NEW_ASSETS SECRET_KEY_FILE SERVER_FOLDER
    Makes the signed bundle that takes players from one version of the assets to another, where the game looks for it.
    Both folders are those beside the built program; the new one must pass `leveltool check`. Players get it once updateInfo.json on the server names the new
    version: {"latestVersion": "1.3.0", "latestMajorVersion": {"1.2": "1.2.7"}}

makeUpdate keys SECRET_KEY_FILE
    Makes a new pair of keys. The secret one goes into that file; keep it out of the repository. The public one, which is
    printed, belongs into assets/version/version.json as "updateKey" before the game is given out.
)";

int run(const std::vector<std::string>& arguments) {
    if (arguments.size() == 2 && arguments[0] == "keys") {
        if (std::filesystem::exists(arguments[1]))
            throw std::runtime_error(arguments[1] +
                                     " exists already; without it no installed game can be updated");
        const SigningKeys keys = makeSigningKeys();
        std::ofstream file(arguments[1]);
        std::filesystem::permissions(arguments[1], std::filesystem::perms::owner_read |
                                                       std::filesystem::perms::owner_write);
        if (!(file << keys.secretKey << std::endl))
            throw std::runtime_error("Can't write " + arguments[1]);
        std::cout << keys.publicKey << '\n';
        return 0;
    }
    if (arguments.size() == 4) {
        const auto faults = checkLevelAssets(std::filesystem::path(arguments[1]) / "res");
        for (const std::string& fault : faults)
            std::cerr << fault << '\n';
        if (!faults.empty())
            throw std::runtime_error("No update was made: its levels must be sound first");
        std::string secretKey;
        std::ifstream(arguments[2]) >> secretKey;
        makeBundle({arguments[0], arguments[1], arguments[3], secretKey});
        return 0;
    }
    std::cerr << HELP;
    return 2;
}

} // namespace

int main(int count, char** words) {
    try {
        return run({words + 1, words + count});
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
