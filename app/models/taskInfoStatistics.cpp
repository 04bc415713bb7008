#include "app/models/taskInfoStatistics.h"

#include "app/event/eventBus.h"
#include "app/models/itemConfig.h"
#include "app/models/paymentType.h"
#include "app/models/userDefault.h"

void TaskInfoStatistics::setGoodsStatistics(const BuyRecord& bought) {
    constexpr std::pair<std::string_view, std::string_view> KEYS[] = {
        {"buTi", "fullStrengthKey"}, {"chaoZhibao", "chaozhibaoKey"}, {"muChui", "buymuchuiKey"}};
    if (!bought.isForMoney())
        add("goldLeafKey", bought.totalPrice);
    for (const auto& [item, key] : KEYS)
        if (bought.itemId == itemConfig().idEnum(item))
            add(key, bought.buyCount);
    eventBus().dispatch(eventType::fresh_task_status);
}

void TaskInfoStatistics::add(std::string_view key, int number) {
    userDefault().set(key, userDefault()[key].integer() + number);
}

void TaskInfoStatistics::count(std::string_view key) {
    add(key, 1);
    eventBus().dispatch(eventType::fresh_task_status);
}

void TaskInfoStatistics::raise(std::string_view key, int number) {
    if (number <= userDefault()[key].integer())
        return;
    userDefault().set(key, number);
    eventBus().dispatch(eventType::fresh_task_status);
}
