#include "app/config/levelConfig.h"

#include "app/config/hiddenLevels.h"
#include "engine/graphics/pictures.h"
#include "tests/app/gameTest.h"

#include <set>

namespace {

// The card of a level is the last thing that its player reads before it begins.
TEST_F(GameTest, EachLevelsBoardHasANameOfItsOwnInBothLanguages) {
    for (int languages = 0; languages < 2; ++languages, languageConfig().changeLanguage()) {
        std::set<std::string> taken{"", languageConfig().getString("default_level_name")};
        const auto check = [&](int levelId) {
            const int design = levelConfig().getRow(levelId)->fileId;
            const std::string name = levelConfig().nameOf(design);
            EXPECT_TRUE(taken.insert(name).second) << "design " << design << ": " << name;
        };
        for (int levelId = 1; levelId <= NORMAL_LEVEL_ID_END; ++levelId)
            check(levelId);
        for (int levelId = HIDE_LEVEL_ID_START; levelId <= HIDE_LEVEL_ID_END; ++levelId) {
            check(levelId);
            constexpr double RIBBON = 340; // points between the ends of the ribbon that bears the name
            const auto picture = machine.pictures.find(hiddenLevelName(levelId));
            ASSERT_NE(picture, nullptr) << levelId;
            EXPECT_LE(picture->size.width, RIBBON) << levelId;
        }
    }
}

} // namespace
