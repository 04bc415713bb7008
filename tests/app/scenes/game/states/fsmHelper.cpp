/*
 * Drives a small state machine through a table and compares the lines that its states write on
 * entering and leaving. The states share one context, which collects the lines, owns the machine
 * and tells the eager state what to dispatch. Launching comes first, events then move the machine
 * on, and a second launch replaces it.
 */
#include "app/scenes/game/states/fsmHelper.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Notes {
    std::vector<std::string> lines;
    std::unique_ptr<Fsm<Notes>> fsm;
    std::vector<std::string> onEnter; // events that the state "eager" dispatches while it is being entered
    std::function<void()> late;
};

struct Noting : FsmState<Notes> {
    void enter(const std::any& arguments) override {
        const auto* word = std::any_cast<std::string>(&arguments);
        context().lines.push_back(std::string(getFromStateName()) + ">" + std::string(getStateName()) +
                                  (word ? " " + *word : ""));
    }
    void leave() override { context().lines.push_back("<" + std::string(getStateName())); }
};
struct Eager final : Noting {
    void enter(const std::any& arguments) override {
        Noting::enter(arguments);
        // Kept in the context to be called after the state has been left, when it must write
        // nothing.
        context().late = whileHere([this] { context().lines.emplace_back("late"); });
        // The event is its own argument too, so the next state's line names the event that led
        // there.
        for (const std::string& event : context().onEnter)
            fsm().dispatch(event, event);
        context().lines.emplace_back("entered");
    }
};
struct Faulty final : Noting {
    void enter(const std::any&) override { throw std::runtime_error("broken"); }
};
struct Clinging final : Noting {
    void leave() override { fsm().dispatch("event_home", {}); }
};

const FsmDefine<Notes> TABLE{
    "home",
    {{"home",
      makeState<Notes, Noting>,
      {{"event_eager", "eager"}, {"event_faulty", "faulty"}, {"event_clinging", "clinging"}}},
     {"eager", makeState<Notes, Eager>, {{"event_home", "home"}, {"event_end", "end"}}},
     {"faulty", makeState<Notes, Faulty>, {{"event_home", "home"}}},
     {"clinging", makeState<Notes, Clinging>, {{"event_home", "home"}}},
     {"end", makeState<Notes, Noting>, {}}}};

TEST(Fsm, StatesFollowTheTableAndMoveOnByTheLastEventOfTheirEntry) {
    Notes notes;
    // The state doesn't react to the first of these.
    notes.onEnter = {"event_eager", "event_home", "event_end"};
    // "event_home" and "event_end" both fit the state, but the move waits until enter() has
    // returned and follows the later one.
    launchFsm(notes.fsm, TABLE, notes, "eager", std::string("start"));
    EXPECT_THAT(notes.lines, ElementsAre(">eager start", "entered", "<eager", "eager>end event_end"));
    notes.late();
    EXPECT_FALSE(dispatch(notes.fsm, "event_home"));
    EXPECT_EQ(notes.lines.size(), 4u) << "the last state is final, and what was left no longer acts";

    launchFsm(notes.fsm, TABLE, notes);
    EXPECT_EQ(notes.lines.back(), ">home");
    EXPECT_TRUE(notes.fsm->takes("event_eager"));
    EXPECT_FALSE(notes.fsm->takes("event_end"));
}

TEST(Fsm, BrokenPromisesAreToldAndLeaveTheMachineUsable) {
    Notes notes;
    launchFsm(notes.fsm, TABLE, notes);
    // An event that stands nowhere in the table throws, while a known one that the state doesn't
    // take returns false, as above.
    EXPECT_THROW(dispatch(notes.fsm, "event_eagr"), std::logic_error);
    EXPECT_THROW(dispatch(notes.fsm, "event_faulty"), std::runtime_error);
    // "home" doesn't take this event but "faulty" does, so the machine has moved on in spite of
    // the exception.
    EXPECT_TRUE(dispatch(notes.fsm, "event_home"));
    dispatch(notes.fsm, "event_clinging");
    // leave() dispatches in the middle of the change. That throws, and the machine stays where it
    // was.
    EXPECT_THROW(dispatch(notes.fsm, "event_home"), std::logic_error);
    EXPECT_EQ(notes.fsm->getStateName(), "clinging");
    FsmDefine<Notes> nowhere = TABLE;
    nowhere.initialState = {};
    EXPECT_THROW(launchFsm(notes.fsm, nowhere, notes), std::logic_error);
}

} // namespace
