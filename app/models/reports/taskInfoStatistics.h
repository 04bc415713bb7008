// Counts what the player does, for the tasks: altogether, and today. Each change is announced by an event.
//
// A day ends when the servers have said, since they hand out its tasks. What is done after that counts for
// the next tasks, even if these come late. Until the servers have said anything, days end at the player's
// midnight. For what is only counted altogether, today's number is the difference to the count at the start
// of the day.
#pragma once

#include "base/current.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct AwardItem;
struct BuyRecord;

class TaskInfoStatistics final : public Current<TaskInfoStatistics> {
public:
    // Begins a new day if the last one is over. Returns whether it did.
    bool checkDay();
    // Called with what the servers say: their number for the day, and when it ends, in seconds since the
    // epoch.
    void setDay(int day, int64_t end);
    // When the day ends. Empty while the servers haven't said it, or when the player has set his clock back.
    std::optional<int64_t> dayEnd() const;

    // Count a bomb that is new on a board: a row or column bomb, a surround bomb, or a ghost bomb.
    void setSideBombStatistics() { count("sideBombKey"); }
    void setRangeBombStatistics() { count("rangeBombKey"); }
    void setGhostBombStatistics() { count("ghostBombKey"); }
    int getSideBombStatistics() const { return value("sideBombKey"); }
    int getRangeBombStatistics() const { return value("rangeBombKey"); }
    int getGhostBombStatistics() const { return value("ghostBombKey"); }

    // Count items taken into a level.
    void setJia3buStatistics() { count("jia3buKey"); }
    void setFreshPropStatistics() { count("freshPropKey"); }
    void setCreateBombStatistics() { count("CreateBombKey"); }
    int getJia3buStatistics() const { return value("jia3buKey"); }
    int getFreshPropStatistics() const { return value("freshPropKey"); }
    int getCreateBombStatistics() const { return value("CreateBombKey"); }

    // Counts one use, however many items it took. Those that last for a day or a level count as all others.
    void setItemStatistics(int itemId);
    int getItemStatistics(int itemId) const { return value(std::to_string(itemId)); }
    int getDailyMuchuiStatistics() const;
    int getDailyMorestepStatistics() const;

    void setPassLevelStatistics() { count("passLevelKey"); }
    int getPassLevelStatistics() const { return value("passLevelKey"); }
    // The number of maps finished in one infinite run. The first pair keeps the highest number ever, the
    // second pair today's.
    void setInfinitGameStatistics(int maps) { raise("infinitPassKey", maps); }
    void setInfinitLevelStatistics(int maps) { raise(todays("passInfinitKey"), maps); }
    int getInfinitGameStatistics() const { return value("infinitPassKey"); }
    int getInfinitLevelStatistics() const { return value("passInfinitKey"); }

    // Energy: gifts from friends, requests to friends, and free energy that was claimed.
    void setRecvStrengthStatistics(int gifts) { countReward(todays("recvStrengthKey"), gifts); }
    void setAskStrengthStatistics() { count("askStrengthKey"); }
    void setTotalStrengthStatistics() { countReward("totalStrengthKey"); }
    int getRecvStrengthStatistics() const { return value("recvStrengthKey"); }
    int getAskStrengthStatistics() const { return value("askStrengthKey"); }
    int getTotalStrengthStatistics() const { return value("totalStrengthKey"); }
    int getDailyStrengthStatistics() const { return today("totalStrengthKey", "getStrengthKey"); }

    // Claimed daily gifts.
    void setTotalSignStatistics() { countReward("totalSignKey"); }
    int getTotalSignStatistics() const { return value("totalSignKey"); }
    int getDailySignStatistics() const { return today("totalSignKey", "dailySignKey"); }

    // Purchases: gold leaves spent, energy refilled, packs bought, and all hammers among the goods.
    void setGoodsStatistics(const BuyRecord& bought, const std::vector<AwardItem>& goods);
    // Gold leaves that were spent on something else.
    void setGoldLeafStatistics(int gold) { countReward("goldLeafKey", gold); }
    int getGoldLeafStatistics() const { return value("goldLeafKey"); }
    int getFullStrengthStatistics() const { return value("fullStrengthKey"); }
    int getChaoZhiBaoStatistics() const { return value("chaozhibaoKey"); }
    int getBuyMuChuiStatistics() const { return value("buymuchuiKey"); }
    int getDailyGoldLeafStatistics() const { return today("goldLeafKey", "dailyGoldLeafKey"); }

    // Whether the player has looked at today's tasks.
    void setIsEnterTaskStatistics();
    bool getIsEnterTaskStatistics() const;

private:
    // For keys that are only counted for today. Throws when a new day wouldn't set this one back to 0.
    static std::string_view todays(std::string_view key);
    void beginDay();
    int value(std::string_view key) const;
    int today(std::string_view total, std::string_view atStart) const {
        return value(total) - value(atStart);
    }
    void add(std::string_view key, int number);
    void count(std::string_view todaysKey);
    void countReward(std::string_view key, int number = 1);
    void raise(std::string_view key, int number);
};
inline TaskInfoStatistics& taskInfoStatistics() {
    return TaskInfoStatistics::alive();
}
