// The rules compute a whole move at once, and describe it as a tree of commands. The board's view plays the
// tree later, at its own pace. This is the base of all commands: a command runs once and finishes once, and
// other commands can wait for that.
//
// A plain BaseCommand is a gate: it does nothing when it runs, and finishes only when somebody calls
// `finish`.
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

// What a running command needs from the side that plays it.
class CommandStage {
public:
    virtual ~CommandStage() = default;

    // Plays a command that shows something, and makes sure that it finishes.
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
    // Runs the command. If it throws, the error is reported and the command finishes, so that the tree goes
    // on.
    void runGuarded(CommandStage& stage);

    // A queued command waits for its turn in its queue. Any other command runs as soon as it is pushed.
    virtual bool isQueued() const { return true; }
    virtual std::string_view getTypeName() const { return "BaseCommand"; }
    virtual void writeArguments(JsonText&) const {}

    // Calls the listeners in the order in which they were added, then the queue. Only the first call has an
    // effect.
    void finish();
    bool isFinished() const { return finished; }
    std::function<void()> finishedCallback();

    // `addFinishedListener` never calls back when the command has already finished. `whenFinished` then does
    // so at once.
    void addFinishedListener(std::function<void()> listener);
    void whenFinished(std::function<void()> callback);

    // Sequences and queues skip a cancelled command when its turn comes. A command that already runs isn't
    // stopped.
    void cancel() { cancelled = true; }
    bool isCancelled() const { return cancelled; }

    // Another command that must finish before this one runs. Queues and Parallax wait for it, Sequence
    // doesn't.
    void setPrecommand(CommandPtr newPrecommand) { precommand = std::move(newPrecommand); }
    const CommandPtr& getPrecommand() const { return precommand; }

    // The queue for a command that is pushed directly. Without an id it is the default queue.
    void setQueueId(int newQueueId) { queueId = newQueueId; }
    std::optional<int> getQueueId() const { return queueId; }
    void setCommandQueue(std::weak_ptr<ViewCommandQueue> queue) { commandQueue = std::move(queue); }

    // A name for people who read the log.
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

// Returns a function that calls `callback` each time it is called, from the `count`-th time on. For a count
// of 0, `callback` is called once, right here.
std::function<void()> createCounter(int count, std::function<void()> callback);

// Writes a command with all commands inside it.
void writeCommand(JsonText& json, const BaseCommand& command);
