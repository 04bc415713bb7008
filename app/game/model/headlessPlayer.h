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

    // The elements of the group that the idle hint would show now; none while a move plays.
    std::vector<int> findHintElementIds() const;
    // Everything pushed has been played, but for machines that nothing has set off.
    bool isIdle() const { return queues.isIdle(); }

    // Keeps what is pushed from now on, for somebody who wants to see it.
    void keepPushed() { keepsPushed = true; }
    std::vector<CommandPtr> takePushed() { return std::exchange(pushed, {}); }

    // Errors that commands threw while they played.
    const std::vector<std::string>& getErrors() const { return errors; }

    // A test may play commands of a kind itself. It must finish them.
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
