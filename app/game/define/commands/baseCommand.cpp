/*
 * Takes a command from its start to its single finish. An exception thrown while it runs becomes a
 * report and a finish, so that waiting commands still go on. Finishing sets the flag first, then
 * calls the listeners, then tells the queue; both ways to add a listener check that flag.
 */
#include "app/game/define/commands/baseCommand.h"

#include "app/game/define/commands/viewCommandQueue.h"
#include "app/game/define/jsonText.h"
#include "base/errors.h"

#include <utility>

void BaseCommand::runGuarded(CommandStage& stage) {
    try {
        run(stage);
    } catch (...) {
        const ErrorReport error = describeCurrentException();
        stage.reportError(toString() + ": " + error.message + "\n" + error.stack);
        finish();
    }
}

void BaseCommand::finish() {
    if (finished)
        return;
    finished = true;
    // A listener may drop the last other reference to this command, so this one keeps it alive
    // until the queue has been told.
    const CommandPtr alive = weak_from_this().lock();
    for (const auto& listener : std::exchange(finishedListeners, {}))
        listener();
    if (const auto queue = commandQueue.lock())
        queue->onCommandFinished(*this);
}

std::function<void()> BaseCommand::finishedCallback() {
    // The callback owns the command until it is released, so the command must already be held by a
    // shared pointer.
    return [self = shared_from_this()] { self->finish(); };
}

void BaseCommand::addFinishedListener(std::function<void()> listener) {
    if (!finished)
        finishedListeners.push_back(std::move(listener));
}

void BaseCommand::whenFinished(std::function<void()> callback) {
    if (finished)
        callback();
    else
        finishedListeners.push_back(std::move(callback));
}

std::string BaseCommand::toString() const {
    return "[" + std::string(getTypeName()) + "] " + std::string(name);
}

std::function<void()> createCounter(int count, std::function<void()> callback) {
    if (count == 0) {
        callback();
        return [] {};
    }
    // Copies of the returned function share one count. With a count of 2, the first call leaves 1
    // and the second reaches 0 and calls back.
    return [left = std::make_shared<int>(count), callback = std::move(callback)] {
        if (--*left <= 0)
            callback();
    };
}

void writeCommand(JsonText& json, const BaseCommand& command) {
    json.beginRecord();
    json.field("name", command.getTypeName());
    json.field("queueId", command.getQueueId());
    command.writeArguments(json);
    json.endRecord();
}
