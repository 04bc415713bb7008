/*
 * Checks that the tables of enum keys have no gaps and can be read both ways, from member to key
 * and back, and that colours have the words used in names of pictures.
 */
#include "app/game/define/clearInfoType.h"
#include "app/game/define/direction.h"
#include "app/game/define/elementSpec.h"
#include "app/game/define/giftType.h"
#include "app/game/define/goalType.h"

#include <set>

namespace {

template <typename Enum>
void expectEveryMemberHasItsKey() {
    std::set<std::string_view> keys;
    // Counting starts at the first entry's own value, so an enum needn't begin at 0. Entries with
    // the values 1, 2 and 4 fail at the third, where 3 is expected.
    int value = static_cast<int>(enumKeys<Enum>.front().value);
    for (const auto& entry : enumKeys<Enum>) {
        EXPECT_EQ(static_cast<int>(entry.value), value++) << "left out before " << entry.key;
        EXPECT_TRUE(keys.insert(entry.key).second) << entry.key;
        EXPECT_EQ(fromKey<Enum>(entry.key), entry.value);
        EXPECT_EQ(keyOf(entry.value), entry.key);
    }
    // The loop leaves value one past the last entry, a number that must have no key.
    EXPECT_EQ(keyOf(static_cast<Enum>(value)), "");
    EXPECT_FALSE(fromKey<Enum>("red"));
}

TEST(EnumKeys, NameEveryMemberOnce) {
    expectEveryMemberHasItsKey<ElementType>();
    expectEveryMemberHasItsKey<ElementColor>();
    expectEveryMemberHasItsKey<Direction>();
    expectEveryMemberHasItsKey<WaterDirection>();
    expectEveryMemberHasItsKey<HeadingType>();
    expectEveryMemberHasItsKey<DoorHeading>();
    expectEveryMemberHasItsKey<GoalType>();
    expectEveryMemberHasItsKey<GiftType>();
    expectEveryMemberHasItsKey<GoodsType>();
    expectEveryMemberHasItsKey<ClearInfoType>();
    // The walk compares entries with each other, so it can't notice a member missing after the
    // last one. The count does that for ElementType.
    EXPECT_EQ(static_cast<int>(enumKeys<ElementType>.size()), ELEMENT_TYPE_COUNT);
}

TEST(ElementColor, HasAWordForNamesOfPictures) {
    EXPECT_EQ(getColorString(ElementColor::RED), "red");
    EXPECT_EQ(getColorString(ElementColor::NONE), "none");
    EXPECT_EQ(getColorString(ElementColor::RANDOM), "random");
    EXPECT_EQ(getColorString(static_cast<ElementColor>(0)), "");
    EXPECT_EQ(getColorString(static_cast<ElementColor>(9)), "");
}

} // namespace
