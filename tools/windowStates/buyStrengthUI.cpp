/*
 * Defines the states of the window that sells strength. Each one sets the strength, the recovery
 * time and the prices before it opens the window.
 */
#include "app/ui/strength/buyStrengthUI.h"

#include "app/config/itemConfig.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/strengthHelper.h"
#include "app/screens/uiManager.h"
#include "engine/engine.h"
#include "tools/windowStates/windowStates.h"

WindowStates buyStrengthStates() {
    const auto with = [](int strength, bool isForLevel, int discount = 100) {
        return [=] {
            // The helper takes a change and not a total: to get from 20 to 3, it adds -17.
            strengthHelper().addStrength(strength - strengthHelper().getStrength());
            playerInfo().record.lastStrengthRecoverTime = engine().clock->seconds() - 100;
            // Set in each state, even to 100, so that the discount of another state cannot remain.
            for (SellConfig& row : shopHelper().item)
                row.discount = discount;
            BuyStrengthUI::Arguments arguments{.fromEnterLevel = isForLevel};
            // A level that waits comes with a function to enter it, which does nothing here.
            if (isForLevel)
                arguments.enterLevel = [] {};
            uiManager().pushUi<BuyStrengthUI>(arguments);
        };
    };
    return {{"3, a level waits", with(3, true)},
            {"7, a level waits", with(7, true)},
            {"full, a level waits", with(25, true)},
            {"far above the maximum", with(12345, false)},
            {"3, at a discount", with(3, false, 50)},
            {"bottles in the bag", [=] {
                 receiveItems(newBagItem({{itemConfig().idEnum("xiaoTi"), 8},
                                          {itemConfig().idEnum("zhongTi"), 3},
                                          {itemConfig().idEnum("daTi"), 12}},
                                         ItemEvent::LEVEL_SUCCESS));
                 // The items have to be in the bag first, so the inner state is made and called at
                 // once.
                 with(3, false)();
             }}};
}
