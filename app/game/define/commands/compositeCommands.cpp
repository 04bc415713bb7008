#include "app/game/define/commands/compositeCommands.h"

#include "app/game/define/jsonText.h"

void CompositeCommand::writeArguments(JsonText& json) const {
    json.key("cmds");
    json.beginList();
    for (const CommandPtr& command : cmds_)
        writeCommand(json, *command);
    json.endList();
}

void addUnlessEmpty(CompositeCommand& parent, const std::shared_ptr<CompositeCommand>& branch) {
    if (branch->getSize() > 0)
        parent.addCommand(branch);
}

void Sequence::run(CommandStage& stage) {
    stage_ = &stage;
    advance();
}

// Children often finish while they run. The loop keeps a long sequence of those from nesting as deep as it is
// long.
void Sequence::advance() {
    if (isAdvancing_) {
        isChildDone_ = true;
        return;
    }
    isAdvancing_ = true;
    isChildDone_ = true;
    while (isChildDone_ && next_ < cmds_.size()) {
        const CommandPtr child = cmds_[next_++];
        if (child->isCancelled() || child->isFinished())
            continue;
        isChildDone_ = false;
        child->addFinishedListener([self = weak_from_this()] {
            if (const auto sequence = self.lock())
                static_cast<Sequence&>(*sequence).advance();
        });
        child->runGuarded(*stage_);
    }
    isAdvancing_ = false;
    if (isChildDone_)
        finish();
}

void Parallax::run(CommandStage& stage) {
    stage_ = &stage;
    if (cmds_.empty()) {
        finish();
        return;
    }
    // Children may add more; those are started as they come.
    const std::vector<CommandPtr> present = cmds_;
    for (const CommandPtr& command : present)
        start(command);
}

void Parallax::addCommand(CommandPtr command) {
    if (isFinished())
        return;
    cmds_.push_back(command);
    if (stage_)
        start(command);
}

void Parallax::start(const CommandPtr& command) {
    const auto self = std::weak_ptr<BaseCommand>(weak_from_this());
    const bool wasFinished = command->isFinished();
    command->whenFinished([self] {
        const auto locked = std::static_pointer_cast<Parallax>(self.lock());
        if (locked && ++locked->numFinished_ >= locked->cmds_.size())
            locked->finish();
    });
    if (wasFinished)
        return;
    if (const CommandPtr& precommand = command->getPrecommand()) {
        precommand->whenFinished([self, stage = stage_, waiting = std::weak_ptr<BaseCommand>(command)] {
            const auto ready = waiting.lock();
            if (ready && self.lock())
                ready->runGuarded(*stage);
        });
    } else {
        command->runGuarded(*stage_);
    }
}

void WaitCommandsFinish::run(CommandStage&) {
    const auto counter = createCounter(getSize(), [self = weak_from_this()] {
        if (const auto command = self.lock())
            command->finish();
    });
    for (const CommandPtr& command : cmds_)
        command->whenFinished(counter);
}

void CallFunc::run(CommandStage&) {
    if (callback_)
        callback_();
    finish();
}

void DelayTime::run(CommandStage& stage) {
    if (delay_ <= 0)
        finish();
    else
        stage.scheduleOnce(delay_, finishedCallback());
}

void DelayTime::writeArguments(JsonText& json) const {
    json.field("delay", delay_);
}

void AddCommandQueue::run(CommandStage& stage) {
    stage.addCommandQueue(newQueueId_);
    finish();
}

void AddCommandQueue::writeArguments(JsonText& json) const {
    json.field("newQueueId", newQueueId_);
}
