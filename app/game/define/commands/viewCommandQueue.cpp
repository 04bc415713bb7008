/*
 * Routes each command to the open queue of its id, or holds it in `held` until addCommandQueue()
 * opens that queue. An open queue starts its front command, keeps it in `running`, and goes on
 * once onCommandFinished() names that same command. A queue that runs dry reports to
 * ViewCommandQueues, which drops old idle queues. A dropped queue counts as closed, so later
 * commands for its id are held again.
 */
#include "app/game/define/commands/viewCommandQueue.h"

#include <utility>

namespace {

// How many idle queues are remembered beside the default one. A queue that was dropped can simply be opened
// again.
constexpr size_t MAX_EMPTY_QUEUES = 16;

} // namespace

void ViewCommandQueue::pushCommand(const CommandPtr& command) {
    command->setCommandQueue(weak_from_this());
    if (!command->isQueued()) {
        command->run(stage);
        return;
    }
    waiting.push_back(command);
    if (!running && !isStarting)
        playWaiting();
}

// A command may finish while it is being started, so this is a loop.
void ViewCommandQueue::playWaiting() {
    // onCommandQueueEmpty() may erase this queue from the map, so this pointer keeps it alive
    // until the method returns.
    const auto alive = shared_from_this();
    // While this is set, a push or a finish during the loop doesn't call playWaiting() again; the
    // loop itself takes the next command.
    isStarting = true;
    while (!running && !waiting.empty()) {
        const CommandPtr command = waiting.front();
        waiting.pop_front();
        if (command->isCancelled())
            continue;
        // Set before the start, so that onCommandFinished() recognises a command that finishes at
        // once. It also blocks the queue while a precommand is awaited.
        running = command;
        if (const CommandPtr& precommand = command->getPrecommand()) {
            precommand->whenFinished(
                [self = weak_from_this(), waiting = std::weak_ptr<BaseCommand>(command)] {
                    const auto queue = self.lock();
                    const auto ready = waiting.lock();
                    if (queue && ready)
                        ready->runGuarded(queue->stage);
                });
        } else {
            command->runGuarded(stage);
        }
    }
    isStarting = false;
    if (!running)
        queues.onCommandQueueEmpty(id);
}

void ViewCommandQueue::onCommandFinished(const BaseCommand& command) {
    // Unqueued commands report here too, but were never `running`, so they don't advance the
    // queue.
    if (running.get() != &command)
        return;
    running = nullptr;
    if (!isStarting)
        playWaiting();
}

ViewCommandQueues::ViewCommandQueues(CommandStage& usedStage) : stage(usedStage) {
    addCommandQueue(DEFAULT_QUEUE_ID);
}

void ViewCommandQueues::pushViewCommand(const CommandPtr& command) {
    const int id = command->getQueueId().value_or(DEFAULT_QUEUE_ID);
    if (const auto open = queues.find(id); open != queues.end()) {
        const auto queue = open->second;
        queue->pushCommand(command);
    } else {
        held[id].push_back(command);
    }
}

void ViewCommandQueues::addCommandQueue(int id) {
    auto& slot = queues[id];
    if (!slot)
        slot = std::make_shared<ViewCommandQueue>(*this, stage, id);
    if (const auto waitingOnes = held.find(id); waitingOnes != held.end()) {
        const auto queue = slot;
        // Moved out and erased before the first push, because a push can run code that changes
        // `held`.
        const std::vector<CommandPtr> commands = std::move(waitingOnes->second);
        held.erase(waitingOnes);
        for (const CommandPtr& command : commands)
            queue->pushCommand(command);
    }
}

void ViewCommandQueues::onCommandQueueEmpty(int id) {
    if (id == DEFAULT_QUEUE_ID)
        return;
    // An id may be listed twice if its queue ran dry twice. The 17th entry pushes out the first.
    emptyQueueIds.push_back(id);
    if (emptyQueueIds.size() > MAX_EMPTY_QUEUES) {
        const auto oldest = queues.find(emptyQueueIds.front());
        emptyQueueIds.pop_front();
        // The queue may have got new commands since it became empty. Then it stays, and reports itself again
        // later.
        if (oldest != queues.end() && oldest->second->isIdle())
            queues.erase(oldest);
    }
}

bool ViewCommandQueues::isIdle() const {
    for (const auto& [id, queue] : queues)
        if (!queue->isIdle())
            return false;
    return true;
}
