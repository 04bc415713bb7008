// The player's tasks on two pages, for today's tasks and for achievements. Each one shows its progress and
// reward, and has a button that leads to where it can be done.
#pragma once

#include "app/models/days/taskInfoHelper.h"
#include "app/screens/uiBase.h"

#include <optional>
#include <set>

class ScrollView;

class TaskUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.task.taskUI";
    static constexpr auto assetName = "ui/task/taskUI.csb";
    struct Arguments {
        std::optional<TaskType> taskType = {}; // the page to open; by default the one with a reward to claim
    };

    explicit TaskUI(const Arguments& arguments) : wantedPage(arguments.taskType) {}
    void onCreated() override;
    void refresh() override;

private:
    void showPage(TaskType type);
    void showLoading(bool isShown);
    void askForLists();
    void onFailure();
    void countDown(double seconds);

    void clearList();
    void fillList();
    std::vector<int> countsNow() const; // how far each task of this page has come
    NodePtr makeRow(const TaskEntry& entry);
    void claim(const TaskRow& task, Control& button);
    void endClaim(int taskId);
    void go(const TaskRow& task);

    const std::optional<TaskType> wantedPage;
    TaskType page = TaskType::DAILY_TASK;
    std::vector<int> shownCounts; // empty while there is no list
    std::set<int> claiming;       // tasks whose reward is asked for or flies; `refresh` waits for them
    bool isLoading = false;
    bool hasFailed = false;   // the server didn't answer; choosing a page asks it again
    double untilQuestion = 0; // seconds until the lists may be asked for again
    Timer counting;
};
