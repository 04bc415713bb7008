// The player's tasks, as the server hands them out: one list of achievements, one for the day. How far each
// has come is counted on the phone.
//
// A task that is completed in play is told once; whichever screen is open asks for it.
#pragma once

#include "app/config/taskConfig.h"
#include "base/current.h"

#include <array>
#include <cstdint>
#include <set>
#include <vector>

namespace clientToServerMsg {
class GetTaskListResponse;
class GetTaskRewardRequest;
class GetTaskRewardResponse;
} // namespace clientToServerMsg

struct TaskEntry {
    TaskRow row;
    bool isClaimed = false; // its reward
    bool isOpen = false;
};
using TaskList = std::vector<TaskEntry>;

class TaskInfoHelper final : public Current<TaskInfoHelper> {
public:
    TaskInfoHelper();

    // Asks the server for both lists; events tell how that ended. False: it has been asked already.
    bool sync();

    // There are both lists, or none.
    bool hasTaskListInfo() const { return hasLists; }
    const TaskList& getTaskListInfo(TaskType type) const { return lists[place(type)]; }
    // The page on which the task window opens.
    TaskType getTaskDefaultType() const;
    // Seconds until other daily tasks come. Never below 0, where the lists are old.
    int getRestTime() const;

    // How far the player has come, also beyond the task's sum.
    static int onGetTaskFinishedCount(const TaskRow& task);
    // It can be claimed.
    static bool isCompleted(const TaskEntry& entry);
    int onGetTaskListCompleteNum(TaskType type) const;
    bool onGetHasTaskCompleted() const;

    // Those that are complete by now need no announcement.
    void markAllCompletedTasks();
    // One that has just been completed, or null.
    const TaskRow* getAndMarkLastCompletedTask();

private:
    static size_t place(TaskType type) { return type == TaskType::EXP_TASK ? 0 : 1; }
    void take(const clientToServerMsg::GetTaskListResponse& reply);
    // The next task of the chain takes the place of the one whose reward has arrived.
    void onReward(const clientToServerMsg::GetTaskRewardRequest& request,
                  const clientToServerMsg::GetTaskRewardResponse& reply);

    std::array<TaskList, 2> lists; // the achievements first
    bool hasLists = false;
    int day = 0;                  // the server's, of the daily tasks
    int64_t resetTime = 0;        // when their day ends
    std::set<int> completedTasks; // those that were told
};

inline TaskInfoHelper& taskInfoHelper() {
    return TaskInfoHelper::alive();
}
