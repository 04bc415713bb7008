// Commands that play others, and the few that only steer the playing.
#pragma once

#include "app/game/define/commands/baseCommand.h"

#include <functional>
#include <utility>
#include <vector>

class CompositeCommand : public BaseCommand {
public:
    CompositeCommand() = default;
    explicit CompositeCommand(std::vector<CommandPtr> cmds) : cmds_(std::move(cmds)) {}

    virtual void addCommand(CommandPtr command) { cmds_.push_back(std::move(command)); }
    const std::vector<CommandPtr>& getCommands() const { return cmds_; }
    int getSize() const { return static_cast<int>(cmds_.size()); }
    void writeArguments(JsonText& json) const override;

protected:
    std::vector<CommandPtr> cmds_;
};

// One after another. A command added while it plays gets its turn like the others.
class Sequence final : public CompositeCommand {
public:
    using CompositeCommand::CompositeCommand;
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "Sequence"; }

private:
    void advance();

    CommandStage* stage_ = nullptr;
    size_t next_ = 0;
    bool isAdvancing_ = false;
    bool isChildDone_ = false;
};

// All together. A command added while it plays starts at once; after its end none can be added.
class Parallax final : public CompositeCommand {
public:
    using CompositeCommand::CompositeCommand;
    void run(CommandStage& stage) override;
    void addCommand(CommandPtr command) override;
    std::string_view getTypeName() const override { return "Parallax"; }

private:
    void start(const CommandPtr& command);

    CommandStage* stage_ = nullptr;
    size_t numFinished_ = 0;
};

// Waits for commands that another part of the tree runs.
class WaitCommandsFinish final : public BaseCommand {
public:
    explicit WaitCommandsFinish(std::vector<CommandPtr> cmds = {}) : cmds_(std::move(cmds)) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "WaitCommandsFinish"; }

    void addCommand(CommandPtr command) { cmds_.push_back(std::move(command)); }
    int getSize() const { return static_cast<int>(cmds_.size()); }

private:
    std::vector<CommandPtr> cmds_;
};

// How the rules and the level's flow learn that everything before it has been played.
class CallFunc final : public BaseCommand {
public:
    explicit CallFunc(std::function<void()> callback = {}) : callback_(std::move(callback)) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "CallFunc"; }

private:
    std::function<void()> callback_;
};

class DelayTime final : public BaseCommand {
public:
    explicit DelayTime(double seconds) : delay_(seconds) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "DelayTime"; }
    void writeArguments(JsonText& json) const override;

private:
    double delay_;
};

// Lets the commands play that were held for that queue.
class AddCommandQueue final : public BaseCommand {
public:
    explicit AddCommandQueue(int newQueueId) : newQueueId_(newQueueId) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "AddCommandQueue"; }
    void writeArguments(JsonText& json) const override;

private:
    int newQueueId_;
};

// For a branch that only some moves need.
void addUnlessEmpty(CompositeCommand& parent, const std::shared_ptr<CompositeCommand>& branch);

template <typename... Commands>
std::shared_ptr<Sequence> makeSequence(Commands&&... commands) {
    return std::make_shared<Sequence>(std::vector<CommandPtr>{std::forward<Commands>(commands)...});
}

template <typename... Commands>
std::shared_ptr<Parallax> makeParallax(Commands&&... commands) {
    return std::make_shared<Parallax>(std::vector<CommandPtr>{std::forward<Commands>(commands)...});
}
