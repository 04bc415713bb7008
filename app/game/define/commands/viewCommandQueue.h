// Plays the commands that the rules push. A queue plays one command at a time; several queues play side by
// side.
//
// Queue 1 is open from the start and carries every move. The rules push the work of keys, guns and cannons
// while they compute the move, each under a queue id of its own; it is held until the water or the bullet
// gets there and opens that queue.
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
    // Waiting commands; the playing one doesn't count.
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
    // Nothing plays and nothing waits in an open queue.
    bool isIdle() const;

private:
    CommandStage& stage;
    std::map<int, std::shared_ptr<ViewCommandQueue>> queues;
    std::map<int, std::vector<CommandPtr>> held;
    std::deque<int> emptyQueueIds;
};
