#include "app/ui/functionConfig.h"

#include "app/game/levels/levelTable.h"
#include "tests/app/gameTest.h"

#include <set>

namespace {

TEST_F(GameTest, EachFeatureOpensAtItsLevelAndStaysOpen) {
    std::set<FunctionName> open;
    const auto total = functionConfig().getOpenedFunctions(9999).size();
    for (int level = 0; level <= NORMAL_LEVEL_ID_END; ++level) {
        SCOPED_TRACE(level);
        std::set<FunctionName> now;
        for (const FunctionRecord* record : functionConfig().getOpenedFunctions(level)) {
            now.insert(record->name);
            EXPECT_TRUE(functionConfig().isOpen(record->name, level));
        }
        EXPECT_TRUE(std::ranges::includes(now, open));
        EXPECT_EQ(now.size() + functionConfig().getUnopenedFunctions(level).size(), total);
        const FunctionRecord* const opening = functionConfig().getOpeningFunction(level);
        EXPECT_EQ(opening != nullptr, now.size() > open.size());
        // Only one icon can fly in at each level. A second one would wait for ever.
        EXPECT_TRUE(level == 0 || now.size() <= open.size() + 1);
        open = std::move(now);
    }
    EXPECT_EQ(functionConfig().getFunctionByName(FunctionName::STAR_AWARD), nullptr) << "it has no icon";
}

} // namespace
