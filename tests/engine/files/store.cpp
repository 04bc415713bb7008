/*
 * Checks that a Store keeps its values in a file of the player's folder. Each test changes one
 * Store and then opens another on the same file, which shows what was really kept. A refused write
 * and damaged content are tried as well.
 */
#include "engine/files/store.h"

#include "tests/engine/engineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class StoreTest : public EngineTest {
protected:
    const Files::Path file = machine.files.writable / "account/settings.json";
};

TEST_F(StoreTest, KeepsEachChange) {
    Store store(machine.files, file);
    EXPECT_EQ(store["visits"].integer(3), 3);
    store.set("visits", 4);
    store.set("isOpen", false);
    store.set("name", "Ann");
    store.erase("name");

    // Opened while the first Store still lives and without a flush, so its changes must be visible
    // to a new reader already.
    const Store again(machine.files, file);
    EXPECT_EQ(again["visits"].integer(), 4);
    // The fallback is true, so false can only come from the file.
    EXPECT_FALSE(again["isOpen"].boolean(true));
    EXPECT_FALSE(again.has("name"));
}

TEST_F(StoreTest, TriesAgainWhenADiskRefused) {
    Store store(machine.files, file);
    // A folder in the place of the file that would be written first.
    machine.files.makeFolder(file.string() + ".new");
    store.set("visits", 4);
    EXPECT_FALSE(store.flush());
    machine.files.remove(file.string() + ".new");
    // The value equals the one already set, but it must still be written, since the disk refused
    // it before.
    store.set("visits", 4);
    EXPECT_TRUE(store.flush());
    EXPECT_EQ(Store(machine.files, file)["visits"].integer(), 4);
}

TEST_F(StoreTest, ADamagedFileIsSetAside) {
    std::vector<std::string> lines;
    machine.log.setSink([&](std::string_view line) { lines.emplace_back(line); });
    // A text cut off in the middle, an empty file, and valid JSON that isn't an object: all three
    // count as damaged.
    for (const std::string damaged : {"{\"visits\": 4, \"na", "", "[1]"}) {
        lines.clear();
        machine.files.write(file, damaged);
        Store store(machine.files, file);
        EXPECT_FALSE(store.has("visits"));
        store.set("visits", 1);
        EXPECT_THAT(lines, ElementsAre(HasSubstr("settings.json")));
        EXPECT_EQ(machine.files.read(file.string() + ".damaged"), damaged);
        EXPECT_EQ(Store(machine.files, file)["visits"].integer(), 1);
    }
}

} // namespace
