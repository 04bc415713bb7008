/*
 * Reads the daily tasks and the steps of the achievements into one map by id. Both go through
 * `add`, which gives `readTask` a row to start from: a fresh one for a daily task, and one with
 * the chain's common properties for a step. A task that causes a fault is left out. `desc` later
 * puts a number into the text of a row.
 */
#include "app/config/taskConfig.h"

#include "app/config/awardList.h"
#include "app/config/dataTable.h"

namespace {

// No number in the table has a natural limit. This one catches a digit too many.
constexpr int MOST = 1'000'000;

// `task` holds what the whole chain has in common; a step may replace it.
TaskRow readTask(const SourceValue& value, Faults& faults, TaskRow task) {
    Properties row(value, faults);
    task.taskId = row.whole("id", 1, MOST);
    task.sum = row.whole("sum", 1, MOST);
    if (row.has("toWhere"))
        task.toWhere = row.member<TaskScene>("toWhere");
    if (row.has("desc"))
        task.text = readTwinText(row, "desc");
    // A step's own count comes first, then the chain's; only where neither is given does `NONE`
    // remain.
    if (row.has("counts"))
        task.counts = row.member<TaskCount>("counts");
    else if (task.counts == TaskCount::NONE)
        row.fault("counts", "is missing, so nobody could ever complete the task");
    const bool isHidden = task.toWhere == TaskScene::TO_HIDE_LEVEL;
    // A task that leads to a hidden level must name one, from 1 on, as there is no default for it;
    // the others may leave the property out and get 0.
    task.toLocation =
        row.whole("toLocation", isHidden ? 1 : 0, MOST, isHidden ? std::nullopt : std::optional(0));
    task.behind = row.whole("behind", 0, MOST, 0);
    if (task.type == TaskType::DAILY_TASK)
        row.whole("fromLevel", 0, MOST, 0); // read only by the servers
    const std::vector<AwardItem> awards = readAwards(row, "award");
    if (awards.size() != 1)
        row.fault("award", "should be one item");
    else
        task.award = awards.front();
    if (task.text.english.empty() || task.text.chinese.empty())
        row.fault("desc", "is missing in a language");
    return task;
}

} // namespace

std::string TaskRow::desc() const {
    std::string filled = text.now();
    // With a `sum` of 5, "Use {} hammers" becomes "Use 5 hammers"; with a `behind` of 40 the
    // number would be 40. Only the first {} is filled.
    if (const size_t place = filled.find("{}"); place != std::string::npos)
        filled.replace(place, 2, std::to_string(behind > 0 ? behind : sum));
    return filled;
}

void TaskConfig::read() {
    tasks.clear();
    readTable("config/taskConfig.json", [this](const SourceValue& table, Faults& faults) {
        const auto add = [&](const SourceValue& value, const TaskRow& chain) {
            const size_t knownFaults = faults.lines.size();
            TaskRow task = readTask(value, faults, chain);
            // The first task with an id stays. A second one adds a fault here, which makes the
            // comparison below leave it out.
            if (tasks.contains(task.taskId))
                faults.add(value, "the id " + std::to_string(task.taskId) + " stands here twice");
            if (faults.lines.size() == knownFaults)
                tasks.emplace(task.taskId, std::move(task));
        };
        Properties config(table, faults);
        for (const SourceValue& task : config.list("dailyTask"))
            add(task, {});
        for (const SourceValue& value : config.list("expTask")) {
            Properties row(value, faults);
            TaskRow chain{.type = TaskType::EXP_TASK, .order = row.whole("order", 1, MOST)};
            row.whole("levelId", 0, MOST); // read only by the servers
            if (row.has("toWhere"))
                chain.toWhere = row.member<TaskScene>("toWhere");
            if (row.has("counts"))
                chain.counts = row.member<TaskCount>("counts");
            if (row.has("desc"))
                chain.text = readTwinText(row, "desc");
            for (const SourceValue& step : row.list("steps"))
                add(step, chain);
        }
    });
}

const TaskRow* TaskConfig::getRow(int taskId) const {
    const auto found = tasks.find(taskId);
    return found == tasks.end() ? nullptr : &found->second;
}
