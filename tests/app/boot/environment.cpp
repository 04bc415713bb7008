/*
 * Checks where the game's settings come from. An `Environment` reads them when it is built, so
 * each test writes the developer's file first and then builds a new one. The packaged file sets
 * `fakeMobileCode` to "development", which tells the tests which of the two was used.
 */
#include "app/boot/environment.h"

#include "engine/files/files.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;

namespace {

struct EnvironmentTest : GameTest {
    using GameTest::GameTest;
    void writeOwnFile(const std::string& content) {
        machine.files.write(machine.files.writable / "env.json", content);
    }
};
struct AndroidEnvironmentTest : EnvironmentTest {
    AndroidEnvironmentTest() : EnvironmentTest(SystemKind::ANDROID) {}
};

TEST_F(EnvironmentTest, ADevelopersFileTakesThePlaceOfThePackagedOne) {
    EXPECT_EQ(Environment().fakeMobileCode, "development");
    writeOwnFile(R"({"assetsServer": "http://here/", "gsinfoPort": 5000, "verifyPort": "80"})");
    const Environment own;
    EXPECT_EQ(own.assetsServer, "http://here/");
    EXPECT_EQ(own.gsinfoPort, 5000);
    // The port was written as text and stays text. It isn't turned into a number.
    EXPECT_EQ(own.verifyPort, Json("80"));
    EXPECT_EQ(own.gcExternalWebPort, 5810);
    // The packaged file isn't mixed in for keys that the developer's file leaves out, otherwise
    // this would still be "development".
    EXPECT_EQ(own.fakeMobileCode, "");
}

// Without the slash, the game never finds an update, and no update can mend that.
TEST_F(EnvironmentTest, TheUpdateServersAddressEndsWithASlash) {
    for (const auto& [written, used] : std::map<std::string, std::string>{
             {"", ""}, {"http://here/updates", "http://here/updates/"}, {"http://here/", "http://here/"}}) {
        writeOwnFile(writeJson(Json{{"assetsServer", written}}));
        EXPECT_EQ(Environment().assetsServer, used);
    }
}

TEST_F(EnvironmentTest, ADamagedFileGivesWayAndIsTold) {
    // The last of these is valid JSON, but a list can't hold settings, so it counts as damaged
    // too.
    for (const auto* damage : {"", "{\"assetsServer\": \"ht", "[1, 2]"}) {
        writeOwnFile(damage);
        // Otherwise a line from the row before could satisfy the check.
        logLines.clear();
        EXPECT_EQ(Environment().fakeMobileCode, "development") << damage;
        EXPECT_THAT(logLines, Contains(HasSubstr("env.json"))) << damage;
    }
}

TEST_F(AndroidEnvironmentTest, APhoneHasItElsewhere) {
    writeOwnFile(R"({"fakeMobileCode": "mine"})");
    EXPECT_EQ(Environment().fakeMobileCode, "development");
    EXPECT_EQ(developersFile(SystemKind::ANDROID, false), "") << "other apps can write it";
}

} // namespace
