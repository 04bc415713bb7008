/*
 * Checks which assets the game runs with: those of its package or an update installed in the
 * player's folder. The fixture writes both to the disk, and each `Start` builds an engine and a
 * bootloader on them. Building the bootloader already makes the choice, removes what lost and
 * repairs an interrupted installation. The tests then compare the version, the text that the
 * engine reads and the folders that are left.
 */
#include "app/boot/bootloader.h"

#include "engine/engine.h"
#include "tests/engine/temporaryFolder.h"

#include <gmock/gmock.h>

using testing::Optional;

namespace {

TEST(ReleaseVersion, IsThreePlainNumbers) {
    EXPECT_EQ(ReleaseVersion::parse("1.10.2"), (ReleaseVersion{1, 10, 2}));
    // The rule is strict: no missing or extra parts, no signs, spaces or leading zeros, and no
    // number too large, such as 99999999999.
    for (const auto* text : {"", "1", "1.2", "1.2.", ".1.2", "1.2.3.4", "1.2.x", "1.2.3 ", "-1.2.3", "1.-2.3",
                             "1.02.3", "../../x", "1.2.99999999999", "1..2"})
        EXPECT_FALSE(ReleaseVersion::parse(text)) << text;
}

// Starts the game with whatever is on the disk.
struct Start {
    explicit Start(const TemporaryFolder& folder)
        : machine({.assetFolder = folder / "assets", .writableFolder = folder / "player"}) {}

    Engine machine;
    // Members are built in the order of their declaration, so the log is silenced after the engine
    // exists and before the bootloader can write to it. The comma yields true just to give the
    // member a value.
    const bool isQuiet = (machine.log.setSink([](std::string_view) {}), true);
    Bootloader bootloader;
};

class BootloaderTest : public testing::Test {
protected:
    static std::string versionFile(const std::string& version) {
        return R"({"releaseVersion": ")" + version + "\"}";
    }
    void package(const std::string& content) { lay("assets", content, "packaged"); }
    void install(const std::string& content) { lay("player/externalAssets", content, "updated"); }
    void lay(const std::string& place, const std::string& version, const std::string& text) {
        Files files({}, folder.path);
        files.write(folder / place / "version/version.json", version);
        files.write(folder / place / "res/language/english.json", text);
    }

    TemporaryFolder folder;
    // Must stay below `folder`, from which it is built.
    const std::filesystem::path update = folder / "player/externalAssets";
};

TEST_F(BootloaderTest, RunsWhatIsNewerAndDeletesWhatIsNot) {
    // An update wins only if it is newer than the package, so equal versions run the package.
    // Comparing text would get 1.9.5 and 1.10.0 wrong, as well as 1.2.3 and 1.2.10.
    const struct {
        std::string packaged, installed, current;
    } cases[] = {
        {"1.2.0", "1.2.0", "1.2.0"}, {"1.9.5", "1.10.0", "1.10.0"}, {"1.2.3", "1.2.10", "1.2.10"},
        {"2.0.0", "1.9.9", "2.0.0"}, {"1.2.3", "2.0.0", "2.0.0"},
    };
    for (const auto& [packaged, installed, current] : cases) {
        package(versionFile(packaged));
        install(versionFile(installed));
        Start start(folder);
        const bool isUpdated = current != packaged;
        EXPECT_EQ(start.bootloader.getVersion().text(), current);
        // An update that isn't newer is deleted from the disk, not just passed over.
        EXPECT_EQ(exists(update), isUpdated) << installed;
        EXPECT_THAT(start.machine.files.read("language/english.json"),
                    Optional(std::string(isUpdated ? "updated" : "packaged")));
    }
}

TEST_F(BootloaderTest, StartsFromThePackageWhenTheInstalledVersionIsUnreadable) {
    package(versionFile("1.2.0"));
    // From a file that breaks off to valid JSON of the wrong kind, a number in place of the text,
    // and a version with only two parts. The update is laid anew each time, because the start
    // before has deleted it.
    for (const auto* damage :
         {"", "{\"releaseVer", "[]", "7", "{\"releaseVersion\": 2}", "{\"releaseVersion\": \"9.9\"}"}) {
        install(damage);
        EXPECT_EQ(Start(folder).bootloader.getVersion().text(), "1.2.0") << damage;
        EXPECT_FALSE(exists(update)) << damage;
    }
    package("half a fi");
    // With no update left and an unreadable package, the game still starts and counts as the
    // lowest version.
    EXPECT_EQ(Start(folder).bootloader.getVersion().text(), "0.0.0");
}

TEST_F(BootloaderTest, FindsAnUpdateThatIsInstalledWhileTheGameRuns) {
    package(versionFile("1.2.0"));
    Start start(folder);
    install(versionFile("1.3.0"));
    // The bootloader chose the package when it was built. This call makes it look again, and the
    // engine's files then come from the update as well.
    start.bootloader.reloadVersion();
    EXPECT_EQ(start.bootloader.getVersion().text(), "1.3.0");
    EXPECT_THAT(start.machine.files.read("language/english.json"), Optional(std::string("updated")));
}

TEST_F(BootloaderTest, AnEndInTheMiddleOfAnInstallationCostsNothing) {
    package(versionFile("1.2.0"));
    install(versionFile("1.3.0"));
    // The game ended after the old update was moved away, and before the new one came.
    std::filesystem::rename(update, folder / "player/replacedAssets");
    Start start(folder);
    // The start must have moved the old update back, or the game would fall to the package's
    // 1.2.0.
    EXPECT_EQ(start.bootloader.getVersion().text(), "1.3.0");
    EXPECT_THAT(start.machine.files.read("language/english.json"), Optional(std::string("updated")));

    // The game ended after the new update came, and before the old one was removed.
    std::filesystem::create_directories(folder / "player/replacedAssets/res");
    // Now both folders exist. The installed update is complete, so it stays and the replaced one
    // is only cleared away.
    EXPECT_EQ(Start(folder).bootloader.getVersion().text(), "1.3.0");
    EXPECT_FALSE(exists(folder / "player/replacedAssets"));
}

} // namespace
