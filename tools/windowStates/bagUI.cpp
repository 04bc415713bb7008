/*
 * Defines the states of the bag window: each gives the new player some items and then opens the
 * window, which finds them there.
 */
#include "app/ui/panels/bagUI.h"

#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates bagStates() {
    // Gives the same number of each item. An empty list leaves the bag as it is.
    const auto show = [](const std::vector<const char*>& items, int each) {
        std::vector<AwardItem> awards;
        for (const auto* item : items)
            awards.push_back({itemConfig().idEnum(item), each});
        receiveItems(newBagItem(awards, ItemEvent::LEVEL_SUCCESS));
        uiManager().pushUi<BagUI>();
    };
    const std::vector<const char*> many{
        "muChui",  "jiaoHuan", "houTui", "jia5Bu",        "jia3Bu",         "huoJian", "chongPai",
        "zhongTi", "daTi",     "yaoShi", "muChuiXianShi", "huoJianXianShi", "xiaoTi",  "shengChengZhaDan"};
    // The states run after this function has returned, so they hold copies of `show` and `many`.
    return {{"empty", [=] { show({}, 0); }},
            {"a few",
             [=] {
                 show({"muChui", "jiaoHuan", "muChuiXianShi"}, 2);
             }},
            {"a lot", [=] { show(many, 128); }}};
}
