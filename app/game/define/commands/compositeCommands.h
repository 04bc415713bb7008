// Commands that contain other commands, and a few that only control how they play.
#pragma once

#include "app/game/define/commands/baseCommand.h"

#include <functional>
#include <utility>
#include <vector>

class CompositeCommand : public BaseCommand {
public:
    CompositeCommand() = default;
    explicit CompositeCommand(std::vector<CommandPtr> newCmds) : cmds(std::move(newCmds)) {}

    virtual void addCommand(CommandPtr command) { cmds.push_back(std::move(command)); }
    const std::vector<CommandPtr>& getCommands() const { return cmds; }
    int getSize() const { return static_cast<int>(cmds.size()); }
    void writeArguments(JsonText& json) const override;

protected:
    std::vector<CommandPtr> cmds;
};

// Plays its commands one after another. Commands can be added while it plays.
class Sequence final : public CompositeCommand {
public:
    using CompositeCommand::CompositeCommand;
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "Sequence"; }

private:
    void advance();

    CommandStage* stage = nullptr;
    size_t next = 0;
    bool isAdvancing = false;
    bool isChildDone = false;
};

// Plays its commands at the same time. A command that is added while it plays starts at once. After the end,
// none can be added.
class Parallax final : public CompositeCommand {
public:
    using CompositeCommand::CompositeCommand;
    void run(CommandStage& stage) override;
    void addCommand(CommandPtr command) override;
    std::string_view getTypeName() const override { return "Parallax"; }

private:
    void start(const CommandPtr& command);

    CommandStage* stage = nullptr;
    size_t numFinished = 0;
};

// Waits for commands that run in another part of the tree.
class WaitCommandsFinish final : public BaseCommand {
public:
    explicit WaitCommandsFinish(std::vector<CommandPtr> newCmds = {}) : cmds(std::move(newCmds)) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "WaitCommandsFinish"; }

    void addCommand(CommandPtr command) { cmds.push_back(std::move(command)); }
    int getSize() const { return static_cast<int>(cmds.size()); }

private:
    std::vector<CommandPtr> cmds;
};

// Calls a function. The rules and the level use it to learn that everything before it has been played.
class CallFunc final : public BaseCommand {
public:
    explicit CallFunc(std::function<void()> newCallback = {}) : callback(std::move(newCallback)) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "CallFunc"; }

private:
    std::function<void()> callback;
};

class DelayTime final : public BaseCommand {
public:
    explicit DelayTime(double seconds) : delay(seconds) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "DelayTime"; }
    void writeArguments(JsonText& json) const override;

private:
    double delay;
};

// Opens a queue, so that the commands waiting in it are played.
class AddCommandQueue final : public BaseCommand {
public:
    explicit AddCommandQueue(int id) : newQueueId(id) {}
    void run(CommandStage& stage) override;
    std::string_view getTypeName() const override { return "AddCommandQueue"; }
    void writeArguments(JsonText& json) const override;

private:
    int newQueueId;
};

// Adds the branch only if it contains commands.
void addUnlessEmpty(CompositeCommand& parent, const std::shared_ptr<CompositeCommand>& branch);

template <typename... Commands>
std::shared_ptr<Sequence> makeSequence(Commands&&... commands) {
    return std::make_shared<Sequence>(std::vector<CommandPtr>{std::forward<Commands>(commands)...});
}

template <typename... Commands>
std::shared_ptr<Parallax> makeParallax(Commands&&... commands) {
    return std::make_shared<Parallax>(std::vector<CommandPtr>{std::forward<Commands>(commands)...});
}
