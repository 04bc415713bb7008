/*
 * Tests the commands that carry moves from the rules to the view: how they finish, how sequences
 * and parallaxes start their children, how queues hold and release them, and how they are printed.
 * A Stage stands in for the view. It records the label of each step that starts and keeps the
 * command, so that a test decides when it finishes. Most tests therefore alternate between
 * finishing a step and asking takeStarted() what that has set off.
 */
#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/compositeCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/commands/viewCommandQueue.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/model/repeatableEnvironment.h"

#include <map>
#include <stdexcept>

namespace {

// Finishes only when a test says so. The type name turns up in error messages, and fields()
// supplies what is printed.
struct Step {
    static constexpr std::string_view typeName = "Step";
    std::string label;
    void fields(auto&& field) const { field("label", label); }
};

struct AtPush {
    static constexpr std::string_view typeName = "AtPush";
    // Makes a queue start the command when it is pushed, without waiting for those before it.
    static constexpr bool isQueued = false;
    std::string label;
    void fields(auto&&) const {}
};

// Records which commands start. A command finishes when the test says so, and one called "fault" throws.
class Stage final : public CommandStage {
public:
    Stage() {
        players.on<Step>([this](Step& step, BaseCommand& command) {
            // Noted before the throw, so "fault" appears among the started labels although it
            // never runs.
            started.push_back(step.label);
            if (step.label == "fault")
                throw std::runtime_error("no such view");
            // Keeps the command alive until the test finishes it. A later step with the same label
            // takes the place of the earlier one.
            running[step.label] = command.shared_from_this();
        });
        players.on<AtPush>([this](AtPush& step, BaseCommand& command) {
            started.push_back(step.label);
            command.finish();
        });
    }

    void play(BaseCommand& command) override { players.play(command); }
    void scheduleOnce(double, std::function<void()> callback) override {
        // The delay is ignored and the callback only stored, so no time passes by itself in these
        // tests.
        timers.push_back(std::move(callback));
    }
    void addCommandQueue(int id) override { queues.addCommandQueue(id); }
    void reportError(const std::string& message) override { errors.push_back(message); }

    // Throws for a label that hasn't started, so a test can't finish a step too early by mistake.
    void finish(const std::string& label) { running.at(label)->finish(); }
    // Empties the list too, so each check sees only what has started since the last one.
    std::vector<std::string> takeStarted() { return std::exchange(started, {}); }

    ViewCommandQueues queues{*this};
    CommandPlayers players;
    std::vector<std::string> started;
    std::vector<std::string> errors;
    std::vector<std::function<void()>> timers;
    std::map<std::string, CommandPtr> running;
};

using Labels = std::vector<std::string>;

CommandPtr step(const std::string& label) {
    return makeCommand(Step{label});
}

TEST(Commands, FinishOnceAndTellInOrder) {
    const auto command = std::make_shared<BaseCommand>();
    Labels told;
    command->addFinishedListener([&] { told.push_back("first"); });
    command->addFinishedListener([&] { told.push_back("second"); });
    command->finish();
    // The second call does nothing: the listeners are told once.
    command->finish();
    // A plain listener that comes after the end is never called, while whenFinished calls back at
    // once. Use the latter when the command may already be done.
    command->addFinishedListener([&] { told.push_back("late"); });
    command->whenFinished([&] { told.push_back("at once"); });
    EXPECT_EQ(told, (Labels{"first", "second", "at once"}));
}

TEST(Commands, SequencePlaysOneAfterAnother) {
    Stage stage;
    const auto skipped = step("skipped");
    const auto sequence = makeSequence(step("a"), skipped, step("fault"), step("b"));
    sequence->run(stage);
    // Cancelled before its turn, so the sequence passes over it without starting it.
    skipped->cancel();
    // A sequence takes new children as long as it hasn't finished, even while it runs.
    sequence->addCommand(step("c"));
    EXPECT_EQ(stage.takeStarted(), Labels{"a"});
    // One call leads through two children: "fault" throws, its error is reported, and "b" starts
    // straight away.
    stage.finish("a");
    EXPECT_EQ(stage.takeStarted(), (Labels{"fault", "b"}))
        << "a child that throws doesn't hold up the others";
    // The stack tells who threw it.
    EXPECT_THAT(stage.errors, testing::ElementsAre(
                                  testing::MatchesRegex("\\[Step\\] : no such view\n.*BaseCommand::run.*")));
    stage.finish("b");
    EXPECT_FALSE(sequence->isFinished());
    stage.finish("c");
    EXPECT_TRUE(sequence->isFinished());
}

TEST(Commands, LongSequencesDontNest) {
    Stage stage;
    const auto sequence = makeSequence();
    // Each of these finishes as soon as it runs. If each one started the next from inside its own
    // finish, so many nested calls would overflow the stack.
    for (int i = 0; i < 200000; ++i)
        sequence->addCommand(std::make_shared<CallFunc>());
    sequence->run(stage);
    EXPECT_TRUE(sequence->isFinished());
}

TEST(Commands, ParallaxPlaysTogetherAndWaitsForPrecommands) {
    Stage stage;
    const auto gate = std::make_shared<BaseCommand>();
    const auto metGate = std::make_shared<BaseCommand>();
    metGate->finish();
    const auto gated = step("gated");
    gated->setPrecommand(gate);
    const auto free = step("free");
    free->setPrecommand(metGate);
    const auto parallax = makeParallax(step("a"), gated, free);
    parallax->run(stage);
    EXPECT_EQ(stage.takeStarted(), (Labels{"a", "free"})) << "a precommand that has finished counts as met";
    // Starts "gated" at once, since the parallax is already running and only this gate held the
    // step back.
    gate->finish();
    // Added to a running parallax, it starts immediately and also has to finish before the
    // parallax does.
    parallax->addCommand(step("late"));
    EXPECT_EQ(stage.takeStarted(), (Labels{"gated", "late"}));
    for (const char* label : {"a", "free", "gated"}) {
        stage.finish(label);
        EXPECT_FALSE(parallax->isFinished());
    }
    stage.finish("late");
    EXPECT_TRUE(parallax->isFinished());
    // After the end a new child is dropped and never starts.
    parallax->addCommand(step("dropped"));
    EXPECT_EQ(stage.takeStarted(), Labels{});
}

TEST(Commands, WaitForWhatOthersRun) {
    Stage stage;
    const auto a = step("a");
    const auto b = step("b");
    const auto wait = std::make_shared<WaitCommandsFinish>(std::vector<CommandPtr>{a, b});
    // Finished without ever having run, and before the wait begins. It counts as done all the
    // same.
    a->finish();
    wait->run(stage);
    EXPECT_FALSE(wait->isFinished());
    b->finish();
    EXPECT_TRUE(wait->isFinished());
    // Waiting doesn't start the commands: someone else has to run them.
    EXPECT_EQ(stage.takeStarted(), Labels{});
    // With nothing to wait for, these finish inside run(), or a sequence around them would stand
    // still. The Stage runs no timers, so DelayTime(0) has to manage without one.
    for (const CommandPtr& empty :
         std::vector<CommandPtr>{makeSequence(), makeParallax(), std::make_shared<WaitCommandsFinish>(),
                                 std::make_shared<DelayTime>(0)}) {
        empty->run(stage);
        EXPECT_TRUE(empty->isFinished()) << empty->getTypeName();
    }
}

// The rules push a move before they have computed all of it. A gate stops the view at that point.
TEST(Commands, GateHoldsUntilTheRestIsThere) {
    // The gate may open while the sequence waits at it, or while "clear" is still playing in front
    // of it.
    for (const bool isReached : {true, false}) {
        Stage stage;
        const auto gate = std::make_shared<BaseCommand>();
        const auto sequence = makeSequence(step("clear"), gate);
        sequence->run(stage);
        if (isReached)
            stage.finish("clear");
        sequence->addCommand(step("drop"));
        EXPECT_EQ(stage.takeStarted(), Labels{"clear"});
        // The same two calls have to open the gate in both cases. "drop" then starts once "clear"
        // is done as well.
        gate->cancel();
        gate->finish();
        // In the first case "clear" has finished before, and finishing it again has no effect, so
        // this line serves both.
        stage.finish("clear");
        EXPECT_EQ(stage.takeStarted(), Labels{"drop"})
            << (isReached ? "waiting at the gate" : "on the way to it");
    }
}

// Other programs read this format. Its names are those of the rules' own texts.
TEST(Commands, PrintWhatTheyCarry) {
    RepeatableEnvironment environment;
    const std::vector<ElementColor> colors{ElementColor::RED};
    const auto jewel = [&] { return newElement({}, {environment, colors}); };
    // The order of creation matters: the ghost gets id 1 and the target id 2, and the texts below
    // contain these numbers.
    const ElementPtr ghost = jewel();
    const ElementPtr target = jewel();
    const auto print = [](const BaseCommand& command) {
        JsonText json;
        writeCommand(json, command);
        return json.str();
    };
    // Neither number has an exact double, so the sum may carry a tail of digits. The text must say
    // 0.6 nevertheless.
    EXPECT_EQ(print(DelayTime(0.45 + 0.15000000000000002)), R"({"name": "DelayTime", "delay": 0.6})");
    // Elements are printed as their ids. The empty second field is left out, and of the pair only
    // the cleared target appears, not the ghost.
    EXPECT_EQ(print(*makeCommand(GhostJumpStart{ghost, {}, {{target, ghost}}})),
              R"({"name": "GhostJumpStart", "ghost": 1, "clearedElements": [2]})");
    EXPECT_EQ(print(*makeCommand(UpdateEntity{target})), R"({"name": "UpdateEntity", "entity": 2})");
    // "args" is printed only when one of the optional fields is set, as the check above shows.
    EXPECT_EQ(print(*makeCommand(UpdateEntity{.entity = target, .otherElements = ElementList{ghost}})),
              R"({"name": "UpdateEntity", "entity": 2, "args": {"otherElements": [1]}})");
    EXPECT_EQ(print(*makeCommand(Rearrange{{MoveInfo{2, 3, 4}}})),
              R"({"name": "Rearrange", "moveInfos": [{"elementId": 2, "row": 3, "column": 4}]})");
    Reinitialize restored;
    // Unlike the empty field of GhostJumpStart, the empty lists in this data are printed, as [].
    restored.waters = {{1, 2}};
    EXPECT_EQ(print(*makeCommand(restored)),
              R"({"name": "Reinitialize", "data": {"elements": [], "entities": [], )"
              R"("waters": [{"row": 1, "column": 2}]}})");
}

TEST(CommandQueues, PlayInOrderAndRunTheUnqueuedAtOnce) {
    Stage stage;
    const auto cancelled = step("cancelled");
    stage.queues.pushViewCommand(step("a"));
    stage.queues.pushViewCommand(cancelled);
    stage.queues.pushViewCommand(step("b"));
    // Starts while "a" is still running, ahead of "b", which was pushed earlier.
    stage.queues.pushViewCommand(makeCommand(AtPush{"now"}));
    // Cancelled while it waits in the queue, so "b" follows directly on "a".
    cancelled->cancel();
    EXPECT_EQ(stage.takeStarted(), (Labels{"a", "now"}));
    stage.finish("a");
    EXPECT_EQ(stage.takeStarted(), Labels{"b"});
    // A queue with a running command isn't idle, even if nothing waits behind it.
    EXPECT_FALSE(stage.queues.isIdle());
    stage.finish("b");
    EXPECT_TRUE(stage.queues.isIdle());
}

TEST(CommandQueues, HoldWhatIsPushedForAQueueThatIsNotOpen) {
    Stage stage;
    const auto pushTo = [&stage](int id, const std::string& label) {
        const auto command = step(label);
        command->setQueueId(id);
        stage.queues.pushViewCommand(command);
    };
    // Queue 2 hasn't been opened, so both steps are held and neither is lost.
    pushTo(2, "key");
    pushTo(2, "lock");
    EXPECT_EQ(stage.takeStarted(), Labels{});
    // Opening a queue is a command as well. It travels through the default queue, and what was
    // held for queue 2 then plays in the order in which it was pushed.
    stage.queues.pushViewCommand(std::make_shared<AddCommandQueue>(2));
    EXPECT_EQ(stage.takeStarted(), Labels{"key"});
    stage.finish("key");
    EXPECT_EQ(stage.takeStarted(), Labels{"lock"});
    stage.finish("lock");

    // Sixteen idle queues are remembered. With one more, the oldest is forgotten.
    for (int id = 3; id <= 18; ++id) {
        // Ids 3 to 18 are sixteen queues. Each is opened, used and left idle, so together with
        // queue 2 there are seventeen and the oldest has to go.
        stage.queues.addCommandQueue(id);
        pushTo(id, "other");
        stage.finish("other");
    }
    // Throws away the sixteen "other" labels, which don't matter for the check below.
    stage.takeStarted();
    // Queue 2 counts as not open again, so this step is held, while the one for queue 3 starts at
    // once.
    pushTo(2, "forgotten");
    pushTo(3, "remembered");
    EXPECT_EQ(stage.takeStarted(), Labels{"remembered"});
}

} // namespace
