#include "app/models/taskInfoStatistics.h"

#include "app/event/eventBus.h"
#include "app/game.h"
#include "engine/engine.h"
#include "engine/files/store.h"

void TaskInfoStatistics::count(std::string_view key) {
    Store& store = engine().deviceStore;
    store.set(key, store[key].integer() + 1);
    game().eventBus.dispatch(eventType::fresh_task_status);
}
