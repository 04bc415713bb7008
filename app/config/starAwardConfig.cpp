/*
 * Fills the list of star rewards anew at each read, and keeps a row only if it has exactly one
 * award.
 */
#include "app/config/starAwardConfig.h"

#include "app/config/awardList.h"
#include "app/config/dataTable.h"

void StarAwardConfig::read() {
    milestones.clear();
    readTable("config/starAwardConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            // Keeps the list ascending: after a milestone at 20 stars, the next one needs at least
            // 21.
            const int least = milestones.empty() ? 1 : milestones.back().starNum + 1;
            const int starNum = row.whole("starNum", least, 10'000);
            const std::vector<AwardItem> awards = readAwards(row, "award");
            if (awards.size() == 1)
                milestones.push_back({starNum, awards.front()});
            else
                row.fault("award", "should be one item");
        }
    });
}
