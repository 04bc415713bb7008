// Plays a board's commands in order, without a screen and without waiting.
#pragma once

#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/commands/viewCommandQueue.h"
#include "app/game/model/boardView.h"

#include <functional>
#include <string>
#include <vector>

class HeadlessPlayer final : public BoardView, private CommandStage {
public:
    HeadlessPlayer();

    void pushViewCommand(const CommandPtr& command) override;

    // The elements of the group that a hint would show now. Empty while a move plays.
    std::vector<int> findHintElementIds() const;
    // Whether everything has been played. Commands of machines that weren't started don't count.
    bool isIdle() const { return queues.isIdle(); }

    // From now on, keeps the commands that are pushed, for `takePushed`.
    void keepPushed() { keepsPushed = true; }
    std::vector<CommandPtr> takePushed() { return std::exchange(pushed, {}); }

    // Errors that were thrown by commands.
    const std::vector<std::string>& getErrors() const { return errors; }

    // A test can replace how a kind of command is played. It must then finish these commands.
    CommandPlayers players;

private:
    void play(BaseCommand& command) override;
    void scheduleOnce(double, std::function<void()> callback) override { callback(); }
    void addCommandQueue(int queueId) override { queues.addCommandQueue(queueId); }
    void reportError(const std::string& message) override { errors.push_back(message); }

    ViewCommandQueues queues;
    std::function<std::vector<int>()> findHint;
    bool keepsPushed = false;
    std::vector<CommandPtr> pushed;
    std::vector<std::string> errors;
};
