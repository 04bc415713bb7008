// A small state machine that is described by a table. Two of them run a level.
//
// A state is a class. Each time the state is entered, a new object is made, which ends when the machine moves
// on, with everything that it holds: timers, listeners, masks. What states share is in their context.
//
//     class UseHammer final : public GameState {
//         void enter(const std::any& grid) override;
//     };
//     dispatch(scene.gameFsm, "event_use_hammer", GridPos{2, 3});
#pragma once

#include "base/errors.h"

#include <any>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

template <typename Context>
class Fsm;

template <typename Context>
class FsmState {
public:
    virtual ~FsmState() = default;
    // `arguments` are those of the event that led here. A state that already knows how to go on can dispatch
    // from here; if it dispatches several events, the last one counts.
    virtual void enter(const std::any& /*arguments*/) {}
    virtual void leave() {}

    std::string_view getStateName() const { return stateName; }

protected:
    Fsm<Context>& fsm() const { return *machine; }
    Context& context() const;
    // The name of the state before this one; empty for the first state.
    std::string_view getFromStateName() const { return fromStateName; }

    // Wraps a callback so that it does nothing once the machine has left this state.
    template <typename Callback>
    auto whileHere(Callback callback) const {
        return [here = std::weak_ptr(mark), callback = std::move(callback)](const auto&... arguments) {
            if (!here.expired())
                callback(arguments...);
        };
    }

private:
    friend class Fsm<Context>;
    Fsm<Context>* machine = nullptr;
    std::string_view stateName, fromStateName;
    std::shared_ptr<void> mark = std::make_shared<char>();
};

template <typename Context>
struct FsmDefine {
    struct Step {
        std::string_view event, nextState;
    };
    struct Row {
        std::string_view name;
        std::unique_ptr<FsmState<Context>> (*make)();
        std::vector<Step> steps; // empty for a final state
    };

    std::string_view initialState;
    std::vector<Row> states;

    const Row& row(std::string_view name) const {
        for (const Row& state : states)
            if (state.name == name)
                return state;
        throw std::logic_error("There is no state " + std::string(name));
    }
    bool knows(std::string_view event) const {
        for (const Row& state : states)
            for (const Step& step : state.steps)
                if (step.event == event)
                    return true;
        return false;
    }
};

// Makes a state; the table needs such a function in each row.
template <typename Context, typename State>
std::unique_ptr<FsmState<Context>> makeState() {
    return std::make_unique<State>();
}

template <typename Context>
class Fsm final {
public:
    Fsm(const FsmDefine<Context>& table, Context& owner) : context(owner), define(table) {}
    Fsm(const Fsm&) = delete;

    std::string_view getStateName() const { return state ? state->getStateName() : std::string_view(); }
    // The current state if it is of this class, otherwise null.
    template <typename State>
    State* current() const {
        return dynamic_cast<State*>(state.get());
    }
    // Whether the current state would react to the event.
    bool takes(std::string_view event) const { return !nextState(event).empty(); }

    void launch(std::string_view initialState, std::any arguments) {
        if (initialState.empty())
            initialState = define.initialState;
        require(!initialState.empty(), "没有定义初始状态");
        enter(initialState, std::move(arguments));
    }

    bool dispatch(std::string_view event, std::any arguments) {
        const std::string_view next = nextState(event);
        if (next.empty()) {
            require(define.knows(event), "There is no event " + std::string(event));
            return false;
        }
        require(phase != Phase::LEAVING,
                "状态机不可重入，当前状态" + std::string(getStateName()) + ", 发生事件" + std::string(event));
        if (phase == Phase::ENTERING) {
            deferred = {event, std::move(arguments)};
            return true;
        }
        {
            const PhaseOf leaving(*this, Phase::LEAVING);
            state->leave();
        }
        enter(next, std::move(arguments));
        return true;
    }

    Context& context;

private:
    enum class Phase { RESTING, ENTERING, LEAVING };
    // Resets `phase` at the end of a block, even when a state throws. The machine can then go on.
    struct PhaseOf {
        PhaseOf(Fsm& machine, Phase phase) : fsm(machine) { fsm.phase = phase; }
        ~PhaseOf() { fsm.phase = Phase::RESTING; }
        Fsm& fsm;
    };

    std::string_view nextState(std::string_view event) const {
        if (state)
            for (const auto& step : define.row(state->stateName).steps)
                if (step.event == event)
                    return step.nextState;
        return {};
    }

    void enter(std::string_view name, std::any arguments) {
        {
            const PhaseOf entering(*this, Phase::ENTERING);
            auto next = define.row(name).make();
            next->machine = this;
            next->stateName = name;
            next->fromStateName = getStateName();
            state = std::move(next);
            state->enter(arguments);
        }
        if (auto event = std::exchange(deferred, std::nullopt))
            dispatch(event->first, std::move(event->second));
    }

    const FsmDefine<Context>& define;
    std::unique_ptr<FsmState<Context>> state;
    Phase phase = Phase::RESTING;
    std::optional<std::pair<std::string_view, std::any>> deferred;
};

template <typename Context>
Context& FsmState<Context>::context() const {
    return machine->context;
}

// Replaces a machine by a new one. The old machine's state is destroyed without its `leave` being called.
// Without a name, the new machine begins with the table's first state. The machine may already be in a later
// state when this returns.
template <typename Context>
void launchFsm(std::unique_ptr<Fsm<Context>>& place, const FsmDefine<Context>& define, Context& context,
               std::string_view initialState = {}, std::any arguments = {}) {
    place = std::make_unique<Fsm<Context>>(define, context);
    place->launch(initialState, std::move(arguments));
}

// Returns whether the current state reacts to the event; otherwise the event is ignored. An event that comes
// while a state is being entered waits until that is done.
template <typename Context>
bool dispatch(const std::unique_ptr<Fsm<Context>>& fsm, std::string_view event, std::any arguments = {}) {
    return fsm && fsm->dispatch(event, std::move(arguments));
}
