// The rules compute a whole move at once and describe it as a tree of commands; the board's view plays the
// tree later, at its own pace. This is what every command has in common: it is run once, it finishes once,
// and others can wait for that.
//
// A bare BaseCommand does nothing when it runs and finishes only when somebody else finishes it: a gate.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class BaseCommand;
class JsonText;
class ViewCommandQueue;

using CommandPtr = std::shared_ptr<BaseCommand>;

// What a running command can ask of the side that plays it.
class CommandStage {
public:
    virtual ~CommandStage() = default;

    // Plays a command of the catalogue, and sees to it that it finishes.
    virtual void play(BaseCommand& command) = 0;
    virtual void scheduleOnce(double seconds, std::function<void()> callback) = 0;
    virtual void addCommandQueue(int queueId) = 0;
    virtual void reportError(const std::string& message) = 0;
};

class BaseCommand : public std::enable_shared_from_this<BaseCommand> {
public:
    BaseCommand() = default;
    virtual ~BaseCommand() = default;
    BaseCommand(const BaseCommand&) = delete;
    BaseCommand& operator=(const BaseCommand&) = delete;

    virtual void run(CommandStage&) {}
    // As `run`, but a command that throws is reported and finished, so that the tree around it goes on.
    void runGuarded(CommandStage& stage);

    // A queued command waits its turn in its queue; the others run the moment that they are pushed.
    virtual bool isQueued() const { return true; }
    virtual std::string_view getTypeName() const { return "BaseCommand"; }
    virtual void writeArguments(JsonText&) const {}

    // Tells the listeners, in the order in which they came, then the queue. Only the first call counts.
    void finish();
    bool isFinished() const { return finished; }
    std::function<void()> finishedCallback();

    // Never called when the command has finished already; `whenFinished` calls back at once then.
    void addFinishedListener(std::function<void()> listener);
    void whenFinished(std::function<void()> callback);

    // A sequence or a queue passes over a cancelled command when its turn comes. A running one goes on.
    void cancel() { cancelled = true; }
    bool isCancelled() const { return cancelled; }

    // Must finish before this command runs. Queues and Parallax look at it, Sequence does not.
    void setPrecommand(CommandPtr newPrecommand) { precommand = std::move(newPrecommand); }
    const CommandPtr& getPrecommand() const { return precommand; }

    // Only counts for a command that is pushed itself; none is the default queue.
    void setQueueId(int newQueueId) { queueId = newQueueId; }
    std::optional<int> getQueueId() const { return queueId; }
    void setCommandQueue(std::weak_ptr<ViewCommandQueue> queue) { commandQueue = std::move(queue); }

    // A label for people who read a log.
    void setName(std::string_view newName) { name = newName; }
    std::string toString() const;

private:
    std::vector<std::function<void()>> finishedListeners;
    std::weak_ptr<ViewCommandQueue> commandQueue;
    CommandPtr precommand;
    std::string_view name;
    std::optional<int> queueId;
    bool finished = false;
    bool cancelled = false;
};

// A callback that calls `callback` on its `count`-th and every later call; for a count of 0 at once, and then
// never.
std::function<void()> createCounter(int count, std::function<void()> callback);

// Writes a command with all that it holds.
void writeCommand(JsonText& json, const BaseCommand& command);
