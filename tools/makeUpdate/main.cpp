/*
 * Command line of the update maker: it either creates a pair of signing keys or checks two asset
 * folders and has the bundle made. The checks run from the most basic to the most detailed, and
 * the bundle is made only when none of them has found a fault. Errors travel as exceptions up to
 * main, which prints them and returns 1, while arguments that fit neither form print the help and
 * return 2.
 */
#include "engine/files/signature.h"
#include "tools/levelAssets/levelAssetsCheck.h"
#include "tools/makeUpdate/bundleMaker.h"
#include "tools/makeUpdate/dataCheck.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <iterator>
#include <vector>

namespace {

constexpr auto HELP = R"(makeUpdate OLD_ASSETS NEW_ASSETS SECRET_KEY_FILE SERVER_FOLDER
    Makes the signed bundle that takes players from one version of the assets to another, where the game looks for it.
    OLD_ASSETS is a copy of what these players have, NEW_ASSETS the folder beside this tool. Each version that players
    still use needs a bundle of its own.

    An update never changes the program. So both folders must be built from the sources of the program that these
    players have, and more levels need a new program. Nothing is made while the new assets have faults: the levels must
    pass `leveltool check`, the game must be able to read each changed file, each item must keep its id,
    version/env.json must still name every server, and a version that was made before stays as it is.

    Players get the update once updateInfo.json in SERVER_FOLDER names it:
    {"latestVersion": "1.1.0", "latestMajorVersion": {"1.0": "1.0.2", "1.1": "1.1.3"}}
    latestMajorVersion  Whoever has any 1.0 installs 1.0.2 at the start, without being asked.
    latestVersion       Offered to everybody with a lower first or second number, whatever his program is. It never
                        brings a patch, and must always be there. It stays with the oldest program that is still used:
                        otherwise its players are offered an update at each start that never works.
    Each new program begins with a higher second number than any update before: after 1.3.2 comes 1.4.0.
    tools/makeUpdate/README.md leads through all of this, with an example.

makeUpdate keys SECRET_KEY_FILE
    Makes a new pair of keys. The secret one goes into that file; keep it out of the repository. The public one, which is
    printed, belongs into assets/version/version.json as "updateKey". So does the address of SERVER_FOLDER, into
    assets/version/env.json as "assetsServer". Then build the game, before you give it out: without these two it never
    gets an update.
)";

// Takes the first word of the file, so the line break that follows a key written by this tool
// doesn't matter. An empty file is treated like a missing one.
std::string readKey(const std::string& file) {
    std::string key;
    if (!(std::ifstream(file) >> key))
        throw std::runtime_error("There is no secret key in " + file);
    return key;
}

int run(const std::vector<std::string>& arguments) {
    if (arguments.size() == 2 && arguments[0] == "keys") {
        // Never overwrites a file, since installed games accept only bundles signed with the key
        // that matches theirs.
        if (std::filesystem::exists(arguments[1]))
            throw std::runtime_error(arguments[1] +
                                     " exists already; without it no installed game can be updated");
        const SigningKeys keys = makeSigningKeys();
        std::ofstream file(arguments[1]);
        // The file must exist before its rights can be set, so the stream is opened first. The key
        // is written only afterwards, when nobody but the owner can open the file anew.
        std::filesystem::permissions(arguments[1], std::filesystem::perms::owner_read |
                                                       std::filesystem::perms::owner_write);
        // The flush in std::endl makes a failed write visible to this test. The public key is
        // therefore printed only after the secret one has been handed to the system.
        if (!(file << keys.secretKey << std::endl))
            throw std::runtime_error("Can't write " + arguments[1]);
        std::cout << keys.publicKey << '\n';
        return 0;
    }
    if (arguments.size() == 4) {
        // The key is read before the long checks, so a wrong path for it is told at once.
        const BundleOrder order{arguments[0], arguments[1], arguments[3], readKey(arguments[2])};
        for (const std::filesystem::path& assets : {order.oldAssets, order.newAssets})
            if (!is_directory(assets))
                throw std::runtime_error("There is no folder " + assets.string());
        // Asks Linux where this executable lies, so the tool finds its own assets from any working
        // directory. It must come before the data checks, which mean something only if this tool
        // reads files as the players' program does.
        requireSameProgram(order, std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets");
        // The findings of three checks are gathered before anything is thrown, so that one run
        // shows them all.
        std::vector<std::string> faults = checkLevelAssets(order.newAssets / "res");
        // Only changed files are examined here, as players already have the others.
        std::ranges::move(checkData(order.newAssets, changedFiles(order.oldAssets, order.newAssets)),
                          std::back_inserter(faults));
        std::ranges::move(checkItemIds(order.oldAssets, order.newAssets), std::back_inserter(faults));
        for (const std::string& fault : faults)
            std::cerr << fault << '\n';
        if (!faults.empty())
            throw std::runtime_error("No update was made, since players would get these faults");
        // Reached only without faults. Until here nothing has been written to the server folder.
        makeBundle(order);
        return 0;
    }
    std::cerr << HELP;
    return 2;
}

} // namespace

int main(int count, char** words) {
    try {
        // Skips the first word, which is the name of the program, so arguments[0] is the first
        // real argument.
        return run({words + 1, words + count});
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
