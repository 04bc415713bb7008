/*
 * Keeps the counters for tasks in userDefault(), under text keys. Some keys are set to 0 each day;
 * for others beginDay() copies the running total, and today's number is the total minus that copy.
 * checkDay() decides whether a new day is due, and setDay() brings in the server's day number and
 * end. The counting methods don't check the day themselves, so checkDay() must have run before for
 * a count to land in the right day. Changes to the counts send fresh_task_status, so that
 * listeners can read the new values.
 */
#include "app/models/reports/taskInfoStatistics.h"

#include "app/config/awardItem.h"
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

std::optional<int64_t> TaskInfoStatistics::dayEnd() const {
    constexpr int64_t LONGEST_DAY = 25 * 3600; // the one on which winter time begins
    const auto end = userDefault()["resetTime"].integer<int64_t>();
    // An end more than 25 hours ahead can't belong to the current day, so it is ignored and the
    // date decides instead.
    return end > 0 && end <= engine().clock->seconds() + LONGEST_DAY ? std::optional(end) : std::nullopt;
}

bool TaskInfoStatistics::checkDay() {
    constexpr int64_t DAY = 86400;
    UserDefault& store = userDefault();
    const int64_t now = engine().clock->seconds();
    const auto end = dayEnd();
    // Without a usable end, any other date than the stored one begins a day, even an earlier one.
    if (end ? now < *end : store["dateTime"].text() == localDate())
        return false;
    // Skips all the days that were missed. With an end of 1000 and a time of 91000, 90000 / 86400
    // gives 1, so two days are added and the new end is 173800. Exactly at the end, one day is
    // added.
    if (end) // without a network, the next days end at the same hour
        store.set("resetTime", *end + ((now - *end) / DAY + 1) * DAY);
    beginDay();
    return true;
}

void TaskInfoStatistics::setDay(int day, int64_t end) {
    // An overdue day has to close before its end is overwritten below. If that happens here,
    // dayNumber becomes 0, and the test that follows doesn't begin the day a second time.
    checkDay();
    UserDefault& store = userDefault();
    // After a day has begun by the clock, its number isn't known yet.
    if (const int known = store["dayNumber"].integer(); known != 0 && known != day)
        beginDay();
    store.set("dayNumber", day);
    store.set("resetTime", end);
}

void TaskInfoStatistics::beginDay() {
    UserDefault& store = userDefault();
    store.set("dateTime", localDate());
    store.set("dayNumber", 0);
    for (const std::string_view key : TODAYS_KEYS)
        store.set(key, 0);
    // Each total is paired with the key that keeps its value at the start of the day. A total of
    // 120 is copied as 120; after 5 more, today's number is 125 - 120 = 5. A new daily number of
    // this sort needs its pair here.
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
    // Holds until beginDay() sets it back to false.
    userDefault().set("isEnterTask", true);
}

bool TaskInfoStatistics::getIsEnterTaskStatistics() const {
    return userDefault()["isEnterTask"].boolean();
}

std::string_view TaskInfoStatistics::todays(std::string_view key) {
    // Catches a key that is missing from TODAYS_KEYS, which would otherwise go on growing from day
    // to day.
    require(std::ranges::find(TODAYS_KEYS, key) != std::end(TODAYS_KEYS),
            "A new day doesn't set " + std::string(key) + " back to 0");
    return key;
}

int TaskInfoStatistics::value(std::string_view key) const {
    return userDefault()[key].integer();
}

void TaskInfoStatistics::setGoodsStatistics(const BuyRecord& bought, const std::vector<AwardItem>& goods) {
    constexpr std::pair<std::string_view, std::string_view> KEYS[] = {{"buTi", "fullStrengthKey"},
                                                                      {"chaoZhibao", "chaozhibaoKey"}};
    // Only what wasn't paid with money counts as gold leaves spent, and it counts with the total
    // price, not the price for one.
    if (!bought.isForMoney())
        add("goldLeafKey", bought.totalPrice);
    for (const auto& [item, key] : KEYS)
        if (bought.itemId == itemConfig().idEnum(item))
            add(key, bought.buyCount);
    // Compared by the lasting item, so that variants of muChui count too. Goods with 3 of one and
    // 2 of another add 5.
    for (const AwardItem& item : goods)
        if (itemConfig().lastingItem(item.itemId) == itemConfig().idEnum("muChui"))
            add("buymuchuiKey", item.count);
    eventBus().dispatch(eventType::fresh_task_status);
}

void TaskInfoStatistics::add(std::string_view key, int number) {
    userDefault().set(key, value(key) + number);
}

void TaskInfoStatistics::setItemStatistics(int itemId) {
    // The same kind of key that itemKey() makes, which lets beginDay() copy these totals for
    // muChui and jia5Bu.
    add(std::to_string(itemConfig().lastingItem(itemId)), 1);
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
    // A run that only equals the best changes nothing and sends no event: after 7, neither 5 nor 7
    // counts, but 8 does.
    if (number <= value(key))
        return;
    userDefault().set(key, number);
    eventBus().dispatch(eventType::fresh_task_status);
}
