// What the player has done, for the tasks: in all, and today. The screens that show it hear of each change.
//
// A day begins at the login, and when new daily tasks arrive. What only counts in all gives today's share by
// how much there was at the day's start.
#pragma once

#include "base/current.h"

#include <string>
#include <string_view>

struct BuyRecord;

class TaskInfoStatistics final : public Current<TaskInfoStatistics> {
public:
    // After the player's files are there. Another date than at the last time begins a new day.
    void onInit();
    void beginDay();

    // One more bomb made on a board: a row or column bomb, a surround bomb, a ghost bomb.
    void setSideBombStatistics() { count("sideBombKey"); }
    void setRangeBombStatistics() { count("rangeBombKey"); }
    void setGhostBombStatistics() { count("ghostBombKey"); }
    int getSideBombStatistics() const { return value("sideBombKey"); }
    int getRangeBombStatistics() const { return value("rangeBombKey"); }
    int getGhostBombStatistics() const { return value("ghostBombKey"); }

    // Items taken into a level.
    void setJia3buStatistics() { count("jia3buKey"); }
    void setFreshPropStatistics() { count("freshPropKey"); }
    void setCreateBombStatistics() { count("CreateBombKey"); }
    int getJia3buStatistics() const { return value("jia3buKey"); }
    int getFreshPropStatistics() const { return value("freshPropKey"); }
    int getCreateBombStatistics() const { return value("CreateBombKey"); }

    // However many were used at once.
    void setItemStatistics(int itemId) { count(std::to_string(itemId)); }
    int getItemStatistics(int itemId) const { return value(std::to_string(itemId)); }
    int getDailyMuchuiStatistics() const;
    int getDailyMorestepStatistics() const;

    void setPassLevelStatistics() { count("passLevelKey"); }
    int getPassLevelStatistics() const { return value("passLevelKey"); }
    // Maps finished in one infinite run: the most ever, and the most today.
    void setInfinitGameStatistics(int maps) { raise("infinitPassKey", maps); }
    void setInfinitLevelStatistics(int maps) { raise("passInfinitKey", maps); }
    int getInfinitGameStatistics() const { return value("infinitPassKey"); }
    int getInfinitLevelStatistics() const { return value("passInfinitKey"); }

    // Energy: gifts of friends that came today, how often friends were asked for some, free energy.
    void setRecvStrengthStatistics(int gifts) { countReward("recvStrengthKey", gifts); }
    void setAskStrengthStatistics() { count("askStrengthKey"); }
    void setTotalStrengthStatistics() { countReward("totalStrengthKey"); }
    int getRecvStrengthStatistics() const { return value("recvStrengthKey"); }
    int getAskStrengthStatistics() const { return value("askStrengthKey"); }
    int getTotalStrengthStatistics() const { return value("totalStrengthKey"); }
    int getDailyStrengthStatistics() const { return today("totalStrengthKey", "getStrengthKey"); }

    // Rewards that were claimed.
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
    int value(std::string_view key) const;
    int today(std::string_view total, std::string_view atStart) const {
        return value(total) - value(atStart);
    }
    void add(std::string_view key, int number);
    void count(std::string_view key);
    void countReward(std::string_view key, int number = 1);
    void raise(std::string_view key, int number);
};
inline TaskInfoStatistics& taskInfoStatistics() {
    return TaskInfoStatistics::alive();
}
