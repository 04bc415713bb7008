#include "app/ui/functionConfig.h"

#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using enum FunctionName;
using testing::ElementsAre;

namespace {

std::vector<FunctionName> names(const FunctionConfig::Records& records) {
    std::vector<FunctionName> found;
    for (const FunctionRecord* record : records)
        found.push_back(record->name);
    return found;
}

TEST_F(GameTest, EachLevelOpensItsFeatures) {
    const struct {
        int level;
        size_t open;
        std::optional<FunctionName> opening;
    } cases[] = {{1, 6, {}},  {7, 6, {}},    {8, 7, SIGN_IN},         {14, 8, XIN_SHOU_SHANG_CHENG},
                 {15, 8, {}}, {23, 9, TASK}, {30, 10, INFINITE_MODE}, {420, 10, {}}};
    for (const auto& [level, open, opening] : cases) {
        SCOPED_TRACE(level);
        EXPECT_EQ(functionConfig().getOpenedFunctions(level).size(), open);
        const FunctionRecord* const record = functionConfig().getOpeningFunction(level);
        EXPECT_EQ(record ? std::optional(record->name) : std::nullopt, opening);
    }
    EXPECT_THAT(names(functionConfig().getUnopenedFunctions(14)),
                ElementsAre(TASK, INFINITE_MODE, XIN_SHOU_LI_BAO, RECEIVE_STRENGTH));
    EXPECT_EQ(functionConfig().getFunctionByName(STAR_AWARD), nullptr);
}

} // namespace
