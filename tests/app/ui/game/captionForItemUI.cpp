#include "app/ui/game/captionForItemUI.h"

#include "engine/controls/listView.h"
#include "tests/app/ui/windowTest.h"

namespace {

TEST_F(WindowTest, TheHelpForItemsPlaysOneShowAtATime) {
    uiManager().pushUi<CaptionForItemUI>();
    seconds(1);
    const auto& entries = dynamic_cast<ListView&>(inWindow("panel/itemList")).items();
    ASSERT_EQ(entries.size(), 4);
    const auto hand = [&](size_t entry) -> Node& {
        return part(*part(*entries[entry], "vedioBox").children().front(), "demo/hand");
    };
    const Vec2 rest = hand(0).position();
    for (size_t playing = 0; playing < entries.size(); ++playing) {
        tap(part(*entries[playing], "playBtn"));
        seconds(0.5);
        for (size_t i = 0; i < entries.size(); ++i) {
            EXPECT_EQ(part(*entries[i], "playBtn").isVisible(), i != playing);
            EXPECT_EQ(hand(i).position() == rest, i != playing) << i << " while " << playing << " plays";
        }
    }
    tap(inWindow("panel/closeBtn"));
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

} // namespace
