/*
 * Plays groups of commands by listening for the finish of each child. A sequence starts the next
 * child when the current one is done, while a parallax counts finishes until they reach its size.
 * Both keep a plain pointer to the stage for later starts, so the stage must outlive them.
 */
#include "app/game/define/commands/compositeCommands.h"

#include "app/game/define/jsonText.h"

void CompositeCommand::writeArguments(JsonText& json) const {
    json.key("cmds");
    json.beginList();
    for (const CommandPtr& command : cmds)
        writeCommand(json, *command);
    json.endList();
}

// The size is checked only now, so a branch must be filled before it is passed in.
void addUnlessEmpty(CompositeCommand& parent, const std::shared_ptr<CompositeCommand>& branch) {
    if (branch->getSize() > 0)
        parent.addCommand(branch);
}

void Sequence::run(CommandStage& usedStage) {
    stage = &usedStage;
    advance();
}

// Children often finish while they are started. A loop is used instead of a recursion, which would become as
// deep as the sequence is long.
void Sequence::advance() {
    // A child that finishes inside `runGuarded` gets here while the loop below is still active.
    // Setting the flag is enough to make that loop go on.
    if (isAdvancing) {
        isChildDone = true;
        return;
    }
    isAdvancing = true;
    isChildDone = true;
    while (isChildDone && next < cmds.size()) {
        const CommandPtr child = cmds[next++];
        if (child->isCancelled() || child->isFinished())
            continue;
        // Cleared before the child starts, since the child may set it again before `runGuarded`
        // returns.
        isChildDone = false;
        child->addFinishedListener([self = weak_from_this()] {
            if (const auto sequence = self.lock())
                static_cast<Sequence&>(*sequence).advance();
        });
        child->runGuarded(*stage);
    }
    isAdvancing = false;
    // If the last child is still running, its listener calls `advance` again later, which also
    // plays commands added in the meantime.
    if (isChildDone)
        finish();
}

void Parallax::run(CommandStage& usedStage) {
    stage = &usedStage;
    if (cmds.empty()) {
        finish();
        return;
    }
    // Children may add further commands. `addCommand` starts those itself, so only the present ones are
    // started here.
    const std::vector<CommandPtr> present = cmds;
    for (const CommandPtr& command : present)
        start(command);
}

void Parallax::addCommand(CommandPtr command) {
    if (isFinished())
        return;
    // Stored before it starts, so that a command finishing at once is compared with a size that
    // includes it. Before `run`, it is only stored.
    cmds.push_back(command);
    if (stage)
        start(command);
}

void Parallax::start(const CommandPtr& command) {
    const auto self = std::weak_ptr<BaseCommand>(weak_from_this());
    // A command that has already finished is counted but not run again.
    const bool wasFinished = command->isFinished();
    command->whenFinished([self] {
        const auto locked = std::static_pointer_cast<Parallax>(self.lock());
        if (locked && ++locked->numFinished >= locked->cmds.size())
            locked->finish();
    });
    if (wasFinished)
        return;
    if (const CommandPtr& before = command->getPrecommand()) {
        before->whenFinished([self, stage = stage, waiting = std::weak_ptr<BaseCommand>(command)] {
            const auto ready = waiting.lock();
            if (ready && self.lock())
                ready->runGuarded(*stage);
        });
    } else {
        command->runGuarded(*stage);
    }
}

void WaitCommandsFinish::run(CommandStage&) {
    // Without commands, the counter finishes this one right here. Those already finished count at
    // once in the loop below.
    const auto counter = createCounter(getSize(), [self = weak_from_this()] {
        if (const auto command = self.lock())
            command->finish();
    });
    for (const CommandPtr& command : cmds)
        command->whenFinished(counter);
}

void CallFunc::run(CommandStage&) {
    if (callback)
        callback();
    finish();
}

void DelayTime::run(CommandStage& stage) {
    if (delay <= 0)
        finish();
    else
        stage.scheduleOnce(delay, finishedCallback());
}

void DelayTime::writeArguments(JsonText& json) const {
    json.field("delay", delay);
}

void AddCommandQueue::run(CommandStage& stage) {
    stage.addCommandQueue(newQueueId);
    finish();
}

void AddCommandQueue::writeArguments(JsonText& json) const {
    json.field("newQueueId", newQueueId);
}
