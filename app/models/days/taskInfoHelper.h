// The player's tasks, as the server hands them out: a list of achievements, and a list for the day. The phone
// counts how far each one has come.
//
// A completed task is announced once. The open screen asks for it with `getAndMarkLastCompletedTask`.
#pragma once

#include "app/config/taskConfig.h"
#include "base/current.h"
#include "engine/core/timers.h"

#include <array>
#include <cstdint>
#include <limits>
#include <set>
#include <vector>

namespace clientToServerMsg {
class GetTaskListResponse;
class GetTaskRewardRequest;
class GetTaskRewardResponse;
} // namespace clientToServerMsg

struct TaskEntry {
    TaskRow row;
    bool isClaimed = false; // whether its reward was claimed
    bool isOpen = false;
};
using TaskList = std::vector<TaskEntry>;

class TaskInfoHelper final : public Current<TaskInfoHelper> {
public:
    TaskInfoHelper();

    // Asks the server for both lists. Events report the result.
    void sync();

    // Both lists arrive together.
    bool hasTaskListInfo() const { return hasLists; }
    const TaskList& getTaskListInfo(TaskType type) const { return lists[place(type)]; }
    // The page on which the task window opens.
    TaskType getTaskDefaultType() const;
    // Seconds until there are new daily tasks; 0 when that time is over.
    int getRestTime() const;

    // How much the player has done for the task, which may be more than it asks for.
    static int onGetTaskFinishedCount(const TaskRow& task);
    // Whether the reward can be claimed.
    bool isCompleted(const TaskEntry& entry) const;
    int onGetTaskListCompleteNum(TaskType type) const;
    bool onGetHasTaskCompleted() const;

    // Makes sure that the tasks that are complete now won't be announced.
    void markAllCompletedTasks();
    // A task that was completed since the last call; null when there is none.
    const TaskRow* getAndMarkLastCompletedTask();

private:
    static size_t place(TaskType type) { return type == TaskType::EXP_TASK ? 0 : 1; }
    void take(const clientToServerMsg::GetTaskListResponse& reply);
    // Replaces a task whose reward was received by the next one of its chain.
    void onReward(const clientToServerMsg::GetTaskRewardRequest& request,
                  const clientToServerMsg::GetTaskRewardResponse& reply);

    std::array<TaskList, 2> lists; // first the achievements, then the daily tasks
    bool hasLists = false;
    int64_t resetTime = 0; // when the day of the daily tasks ends, in seconds since the epoch
    // When the next day's tasks are asked for. If that isn't answered, others ask again: the home, the task
    // window, and each login.
    static constexpr int64_t NEVER = std::numeric_limits<int64_t>::max();
    int64_t timeToAsk = NEVER;
    Timer watching;
    std::set<int> completedTasks; // tasks that were already announced
};

inline TaskInfoHelper& taskInfoHelper() {
    return TaskInfoHelper::alive();
}
