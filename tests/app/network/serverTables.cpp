// Checks that the items in the test servers' tables exist in the game's catalogue.
#include "app/config/itemConfig.h"
#include "tests/app/gameTest.h"

#include "engine/files/json.h"

#include <fstream>

namespace {

void checkItems(const Json& value, bool isItem) {
    if (value.isText() && isItem)
        EXPECT_GT(itemConfig().idEnum(value.text()), 0) << value.text();
    for (const Json& item : value.items())
        checkItems(item, isItem);
    for (const auto& [key, member] : value.members())
        checkItems(member, key.ends_with("temId") || key.ends_with("Gift") || key.ends_with("Gifts"));
}

TEST_F(GameTest, TheServersTablesNameItemsThatExist) {
    for (const std::string name :
         {"activityConfig", "friendConfig", "giftConfig", "levelRewardConfig", "signInConfig"}) {
        SCOPED_TRACE(name);
        std::ifstream file("tools/servers/tables/" + name + ".json");
        const ParsedJson table = parseJson(std::string(std::istreambuf_iterator<char>(file), {}));
        EXPECT_EQ(table.error, "");
        checkItems(table.value, false);
    }
}

} // namespace
