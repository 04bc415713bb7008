#include "app/game/define/commands/viewCommandQueue.h"

#include <utility>

namespace {

// Idle queues that are remembered beside the default one. A forgotten id is as good as never opened.
constexpr size_t MAX_EMPTY_QUEUES = 16;

} // namespace

void ViewCommandQueue::pushCommand(const CommandPtr& command) {
    command->setCommandQueue(weak_from_this());
    if (!command->isQueued()) {
        command->run(stage_);
        return;
    }
    waiting_.push_back(command);
    if (!running_ && !isStarting_)
        playWaiting();
}

// A command may finish while it starts; the loop then goes on with the next one.
void ViewCommandQueue::playWaiting() {
    const auto alive = shared_from_this();
    isStarting_ = true;
    while (!running_ && !waiting_.empty()) {
        const CommandPtr command = waiting_.front();
        waiting_.pop_front();
        if (command->isCancelled())
            continue;
        running_ = command;
        if (const CommandPtr& precommand = command->getPrecommand()) {
            precommand->whenFinished(
                [self = weak_from_this(), waiting = std::weak_ptr<BaseCommand>(command)] {
                    const auto queue = self.lock();
                    const auto ready = waiting.lock();
                    if (queue && ready)
                        ready->runGuarded(queue->stage_);
                });
        } else {
            command->runGuarded(stage_);
        }
    }
    isStarting_ = false;
    if (!running_)
        queues_.onCommandQueueEmpty(id_);
}

void ViewCommandQueue::onCommandFinished(const BaseCommand& command) {
    if (running_.get() != &command)
        return;
    running_ = nullptr;
    if (!isStarting_)
        playWaiting();
}

ViewCommandQueues::ViewCommandQueues(CommandStage& stage) : stage_(stage) {
    addCommandQueue(DEFAULT_QUEUE_ID);
}

void ViewCommandQueues::pushViewCommand(const CommandPtr& command) {
    const int id = command->getQueueId().value_or(DEFAULT_QUEUE_ID);
    if (const auto open = queues_.find(id); open != queues_.end()) {
        const auto queue = open->second;
        queue->pushCommand(command);
    } else {
        held_[id].push_back(command);
    }
}

void ViewCommandQueues::addCommandQueue(int id) {
    auto& slot = queues_[id];
    if (!slot)
        slot = std::make_shared<ViewCommandQueue>(*this, stage_, id);
    if (const auto held = held_.find(id); held != held_.end()) {
        const auto queue = slot;
        const std::vector<CommandPtr> commands = std::move(held->second);
        held_.erase(held);
        for (const CommandPtr& command : commands)
            queue->pushCommand(command);
    }
}

void ViewCommandQueues::onCommandQueueEmpty(int id) {
    if (id == DEFAULT_QUEUE_ID)
        return;
    emptyQueueIds_.push_back(id);
    if (emptyQueueIds_.size() > MAX_EMPTY_QUEUES) {
        const auto oldest = queues_.find(emptyQueueIds_.front());
        emptyQueueIds_.pop_front();
        // It may have got new work since it ran empty; it will report itself again then.
        if (oldest != queues_.end() && oldest->second->isIdle())
            queues_.erase(oldest);
    }
}

bool ViewCommandQueues::isIdle() const {
    for (const auto& [id, queue] : queues_)
        if (!queue->isIdle())
            return false;
    return true;
}
