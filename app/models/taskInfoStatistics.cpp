#include "app/models/taskInfoStatistics.h"

#include "app/event/eventBus.h"
#include "app/models/userDefault.h"

void TaskInfoStatistics::count(std::string_view key) {
    userDefault().set(key, userDefault()[key].integer() + 1);
    eventBus().dispatch(eventType::fresh_task_status);
}

void TaskInfoStatistics::raise(std::string_view key, int number) {
    if (number <= userDefault()[key].integer())
        return;
    userDefault().set(key, number);
    eventBus().dispatch(eventType::fresh_task_status);
}
