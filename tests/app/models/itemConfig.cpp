/*
 * Checks the table of items: what happens to repeated ids and codenames, and that the pictures of
 * all items exist. The first test puts its own table in front of the game's, the second reads the
 * real one.
 */
#include "app/models/itemConfig.h"

#include "engine/files/files.h"
#include "engine/graphics/pictures.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::IsSupersetOf;

namespace {

using ItemConfigTest = GameTest;

TEST_F(ItemConfigTest, KeepsTheFirstOfTwoItemsThatShareAnIdOrACodename) {
    const auto update = machine.files.writable / "update";
    machine.files.makeFolder(update / "config");
    machine.files.write(update / "config/itemConfig.json", R"([{"id": 1, "codename": "hammer"},
                                                             {"id": 1, "codename": "leaf"},
                                                             {"id": 2, "codename": "hammer"},
                                                             {"id": 3, "codename": "key"}])");
    // The folder must be searched first before ItemConfig is built, or the game's own table would
    // be read.
    machine.files.searchFirst(update);
    logLines.clear();

    const ItemConfig items;
    EXPECT_EQ(items.idEnum("hammer"), 1);
    EXPECT_EQ(items.idEnum("key"), 3);
    // The row with the repeated codename is dropped as a whole, so its id 2 is unknown too.
    EXPECT_EQ(items.getById(2), nullptr);
    EXPECT_THAT(logLines, IsSupersetOf({"id重复使用1", "codename重复使用hammer"}));
}

TEST_F(ItemConfigTest, EveryItemHasItsIconAtBothSizes) {
    const ItemConfig items;
    for (int id = 1; id < 10000; ++id) {
        const ItemRow* const item = items.getById(id);
        if (!item)
            continue;
        std::string icon = item->icon;
        EXPECT_NE(machine.pictures.find(icon), nullptr) << icon;
        // The large icon lies in a subfolder: "a/b.png" becomes "a/large/b.png". A path without a
        // slash would make insert throw.
        icon.insert(icon.rfind('/'), "/large");
        EXPECT_NE(machine.pictures.find(icon), nullptr) << icon;
    }
}

} // namespace
