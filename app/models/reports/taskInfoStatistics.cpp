#include "app/models/reports/taskInfoStatistics.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/userDefault.h"
#include "app/models/offers/paymentType.h"
#include "engine/engine.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

// What is counted for today only. Each new day sets it to 0.
constexpr std::string_view TODAYS_KEYS[] = {
    "passInfinitKey", "passLevelKey",   "recvStrengthKey", "sideBombKey",  "rangeBombKey",
    "ghostBombKey",   "askStrengthKey", "CreateBombKey",   "freshPropKey", "jia3buKey"};

std::string itemKey(std::string_view codename) {
    return std::to_string(itemConfig().idEnum(codename));
}

std::string localDate() {
    const LocalTime now = engine().clock->local();
    return fmt::format("{:02}/{:02}/{:02}", now.month, now.day, now.year % 100);
}

} // namespace

void TaskInfoStatistics::onInit() {
    if (userDefault()["dateTime"].text() != localDate())
        beginDay();
}

void TaskInfoStatistics::beginDay() {
    UserDefault& store = userDefault();
    store.set("dateTime", localDate());
    for (const std::string_view key : TODAYS_KEYS)
        store.set(key, 0);
    const std::pair<std::string, const char*> totals[] = {{"goldLeafKey", "dailyGoldLeafKey"},
                                                          {"totalStrengthKey", "getStrengthKey"},
                                                          {itemKey("muChui"), "dailyMuchuiKey"},
                                                          {itemKey("jia5Bu"), "dailyMoreStepKey"},
                                                          {"totalSignKey", "dailySignKey"}};
    for (const auto& [total, atStart] : totals)
        store.set(atStart, value(total));
    store.set("isEnterTask", false);
}

int TaskInfoStatistics::getDailyMuchuiStatistics() const {
    return today(itemKey("muChui"), "dailyMuchuiKey");
}

int TaskInfoStatistics::getDailyMorestepStatistics() const {
    return today(itemKey("jia5Bu"), "dailyMoreStepKey");
}

void TaskInfoStatistics::setIsEnterTaskStatistics() {
    userDefault().set("isEnterTask", true);
}

bool TaskInfoStatistics::getIsEnterTaskStatistics() const {
    return userDefault()["isEnterTask"].boolean();
}

std::string_view TaskInfoStatistics::todays(std::string_view key) {
    require(std::ranges::find(TODAYS_KEYS, key) != std::end(TODAYS_KEYS),
            "A new day doesn't set " + std::string(key) + " back to 0");
    return key;
}

int TaskInfoStatistics::value(std::string_view key) const {
    return userDefault()[key].integer();
}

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
    userDefault().set(key, value(key) + number);
}

void TaskInfoStatistics::setItemStatistics(int itemId) {
    add(std::to_string(itemId), 1);
    eventBus().dispatch(eventType::fresh_task_status);
}

void TaskInfoStatistics::count(std::string_view todaysKey) {
    add(todays(todaysKey), 1);
    eventBus().dispatch(eventType::fresh_task_status);
}

// Saved at once: the reward is saved already and comes only once, so this count could never be made up for.
void TaskInfoStatistics::countReward(std::string_view key, int number) {
    add(key, number);
    userDefault().save();
    eventBus().dispatch(eventType::fresh_task_status);
}

void TaskInfoStatistics::raise(std::string_view key, int number) {
    if (number <= value(key))
        return;
    userDefault().set(key, number);
    eventBus().dispatch(eventType::fresh_task_status);
}
