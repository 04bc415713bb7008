/*
 * Checks the item table together with what it leans on: the JSON it is read from, the pictures,
 * the texts and the lock list. The first test puts a small table into a folder that is searched
 * first, and builds its own ItemConfig to read it. The others use the ordinary table, either
 * through a local ItemConfig or through the shared itemConfig().
 */
#include "app/config/itemConfig.h"

#include "app/attempt/gameArgs.h"
#include "app/config/itemHelper.h"
#include "app/language/languageConfig.h"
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
    // This has to come before `items` is built, or the ordinary table would be found instead of
    // the four rows above.
    machine.files.searchFirst(update);
    logLines.clear();

    const ItemConfig items;
    EXPECT_EQ(items.idEnum("hammer"), 1);
    EXPECT_EQ(items.idEnum("key"), 3);
    // Id 2 was free, but its row is dropped whole because id 1 already has the codename "hammer".
    EXPECT_EQ(items.getById(2), nullptr);
    EXPECT_THAT(logLines, IsSupersetOf({"id重复使用1", "codename重复使用hammer"}));
}

TEST_F(ItemConfigTest, EveryItemHasItsIconAtBothSizes) {
    const ItemConfig items;
    for (int id = 1; id < 10000; ++id) {
        const ItemRow* const item = items.getById(id);
        // Ids may have gaps, so a missing row is skipped and not counted as a failure.
        if (!item)
            continue;
        std::string icon = item->icon;
        EXPECT_NE(machine.pictures.find(icon), nullptr) << icon;
        // The large picture lies in a subfolder beside the small one: "a/b.png" becomes
        // "a/large/b.png". An icon without a slash would make insert throw.
        icon.insert(icon.rfind('/'), "/large");
        EXPECT_NE(machine.pictures.find(icon), nullptr) << icon;
    }
}

TEST_F(ItemConfigTest, EveryItemHasItsTexts) {
    const ItemConfig& items = itemConfig();
    LanguageConfig& language = languageConfig();
    // Each pass ends with a change of language, so the second pass reads the same keys in another
    // one. The first character of a name or description isn't part of the key, and "nil" stands
    // for a text that wasn't found.
    for (int languages = 0; languages < 2; ++languages, language.changeLanguage())
        for (const ItemRow& item : items.getList())
            for (const std::string& text : {item.name, item.description})
                EXPECT_NE(language.getString(text.substr(1)), "nil") << text;
    for (const auto& [codename, isLimited] : {std::pair("muChuiXianShi", true), std::pair("muChui", false)})
        EXPECT_EQ(isTimeLimited(items.idEnum(codename)), isLimited) << codename;
}

TEST_F(ItemConfigTest, EachPlaceForAnItemOpensOnTheWay) {
    const auto& locks = itemConfig().getItemLockConfig();
    // An ASSERT, because the lines below index into the list and would read past the end of a
    // shorter one.
    ASSERT_EQ(locks.size(), static_cast<size_t>(NUM_SELECTED_PROPS));
    EXPECT_EQ(locks[MORE_STEPS_PROP].id, itemConfig().idEnum("jia3Bu"));
    EXPECT_EQ(locks[REARRANGE_PROP].id, itemConfig().idEnum("chongPai"));
    EXPECT_EQ(locks[BOMB_PROP].id, itemConfig().idEnum("shengChengZhaDan"));
    // Equal levels pass too: two places may open at the same level.
    EXPECT_TRUE(std::ranges::is_sorted(locks, {}, &ItemLock::unlockLevelId));
}

} // namespace
