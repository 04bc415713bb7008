// Plays the commands that the rules push. A queue plays one command at a time, but several queues play at the
// same time.
//
// Queue 1 is always open and plays the moves. The commands for keys, guns and cannons are pushed while the
// rules compute a move, each into a queue of its own. Such a queue stays closed until the water or the bullet
// reaches its machine.
#pragma once

#include "app/game/define/commands/baseCommand.h"

#include <deque>
#include <map>
#include <memory>
#include <vector>

class ViewCommandQueues;

inline constexpr int DEFAULT_QUEUE_ID = 1;

class ViewCommandQueue : public std::enable_shared_from_this<ViewCommandQueue> {
public:
    ViewCommandQueue(ViewCommandQueues& itsQueues, CommandStage& usedStage, int itsId)
        : queues(itsQueues),
          stage(usedStage),
          id(itsId) {}

    int getId() const { return id; }
    // How many commands wait, without the one that is playing.
    int getSize() const { return static_cast<int>(waiting.size()); }
    bool isIdle() const { return !running && waiting.empty(); }
    void pushCommand(const CommandPtr& command);
    void onCommandFinished(const BaseCommand& command);

private:
    void playWaiting();

    ViewCommandQueues& queues;
    CommandStage& stage;
    int id;
    std::deque<CommandPtr> waiting;
    CommandPtr running;
    bool isStarting = false;
};

class ViewCommandQueues {
public:
    explicit ViewCommandQueues(CommandStage& stage);

    void pushViewCommand(const CommandPtr& command);
    void addCommandQueue(int id);
    void onCommandQueueEmpty(int id);
    // Whether nothing plays, and nothing waits in an open queue.
    bool isIdle() const;

private:
    CommandStage& stage;
    std::map<int, std::shared_ptr<ViewCommandQueue>> queues;
    std::map<int, std::vector<CommandPtr>> held;
    std::deque<int> emptyQueueIds;
};
