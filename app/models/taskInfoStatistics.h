// What the player has done today, for the daily tasks. The screens that show it hear of each change.
#pragma once

#include "base/current.h"

#include <string>
#include <string_view>

struct BuyRecord;

class TaskInfoStatistics final : public Current<TaskInfoStatistics> {
public:
    // One more bomb made on a board: a row or column bomb, a surround bomb, a ghost bomb.
    void setSideBombStatistics() { count("sideBombKey"); }
    void setRangeBombStatistics() { count("rangeBombKey"); }
    void setGhostBombStatistics() { count("ghostBombKey"); }

    // Items taken into a level.
    void setJia3buStatistics() { count("jia3buKey"); }
    void setFreshPropStatistics() { count("freshPropKey"); }
    void setCreateBombStatistics() { count("CreateBombKey"); }

    // However many were used at once.
    void setItemStatistics(int itemId) { count(std::to_string(itemId)); }

    void setPassLevelStatistics() { count("passLevelKey"); }
    // Maps finished in one infinite run: the most ever, and the most today.
    void setInfinitGameStatistics(int maps) { raise("infinitPassKey", maps); }
    void setInfinitLevelStatistics(int maps) { raise("passInfinitKey", maps); }
    void setGoodsStatistics(const BuyRecord& bought);

private:
    void add(std::string_view key, int number);
    void count(std::string_view key);
    void raise(std::string_view key, int number);
};
inline TaskInfoStatistics& taskInfoStatistics() {
    return TaskInfoStatistics::alive();
}
