// Counts what the player does, for the tasks: altogether, and today. Each change is announced by an event.
//
// A day begins at the login and when new daily tasks arrive. For what is only counted altogether, today's
// number is the difference to the count at the start of the day.
#pragma once

#include "base/current.h"

#include <string>
#include <string_view>

struct BuyRecord;

class TaskInfoStatistics final : public Current<TaskInfoStatistics> {
public:
    // Called once the player's files are loaded. Begins a new day when the date has changed.
    void onInit();
    void beginDay();

    // Count a bomb made on a board: a row or column bomb, a surround bomb, or a ghost bomb.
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

    // Counts one use, however many items it took.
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

    // Claimed rewards.
    void setTotalSignStatistics() { countReward("totalSignKey"); }
    void setStarRewardStatistics() { countReward("starRewardKey"); }
    int getTotalSignStatistics() const { return value("totalSignKey"); }
    int getStarRewardStatistics() const { return value("starRewardKey"); }
    int getDailySignStatistics() const { return today("totalSignKey", "dailySignKey"); }

    // Purchases: gold leaves spent, energy refilled, packs and hammers bought.
    void setGoodsStatistics(const BuyRecord& bought);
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
