/*
 * Pins down how EventBus numbers events, walks its handlers and reports misuse. Two tests bind
 * through EventBindings and one registers a handler with the bus itself. Handlers made by note()
 * write to a shared list, so its order is the order of the calls.
 */
#include "app/event/eventBus.h"

#include <gmock/gmock.h>

#include <optional>
#include <stdexcept>

using testing::ElementsAre;

namespace {

class EventBusTest : public testing::Test {
protected:
    auto note(std::string name) {
        return [this, name] { notes.push_back(name); };
    }

    EventBus bus;
    // Declared after the bus, so that they are destroyed before it. Being optional, one of them
    // can be destroyed in the middle of a dispatch.
    std::optional<EventBindings> first{std::in_place, bus}, second{std::in_place, bus},
        third{std::in_place, bus};
    std::vector<std::string> notes;
};

TEST_F(EventBusTest, EventsAreNumberedInTheOrderOfTheList) {
    // An event put into the middle of the list shifts all ids after it. The id 20 also appears in
    // the messages checked below.
    EXPECT_EQ(eventType::msgservice_io_error.id, 1);
    EXPECT_EQ(eventType::update_gold_value.id, 20);
    EXPECT_EQ(eventType::ignite_bombs.id, 41);
    EXPECT_EQ(eventType::star_fly_to_building.id, 74);
}

TEST_F(EventBusTest, HandlersMayComeAndGoDuringADispatch) {
    first->bind(eventType::mail_change, [this] {
        notes.push_back("first");
        // Bound while the walk is under way, and still reached by the same dispatch, after
        // "second".
        third->bind(eventType::mail_change, note("third"));
        // Comes last in the handler, because it drops the binding through which this very lambda
        // was called.
        first.reset();
    });
    second->bind(eventType::mail_change, note("second"));
    bus.dispatch(eventType::mail_change);
    EXPECT_THAT(notes, ElementsAre("first", "second", "third"));
    notes.clear();
    second->unbindAll();
    bus.dispatch(eventType::mail_change);
    EXPECT_THAT(notes, ElementsAre("third"));
}

TEST_F(EventBusTest, AFailureEndsTheWalkAndReachesTheSender) {
    first->bind(eventType::update_gold_value,
                [](int gold) { throw std::runtime_error(std::to_string(gold)); });
    // The event carries an int, yet a handler without parameters can be bound to it.
    second->bind(eventType::update_gold_value, note("never reached"));
    EXPECT_THROW(bus.dispatch(eventType::update_gold_value, 5), std::runtime_error);
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(EventBusTest, RefusesAHandlerTwiceAndAnUnknownOne) {
    // Functions can't be compared with each other, so the same shared pointer is passed to each
    // call to identify the handler.
    const auto handler = std::make_shared<const std::function<void(const int&)>>([](int) {});
    bus.addEventHandler(eventType::update_gold_value, handler);
    const auto messageOf = [](auto call) -> std::string {
        try {
            call();
        } catch (const std::exception& error) {
            return error.what();
        }
        // A call that doesn't throw gives an empty text, which then fails the comparison with the
        // expected message.
        return "";
    };
    EXPECT_EQ(messageOf([&] { bus.addEventHandler(eventType::update_gold_value, handler); }),
              "20 event has been registered!");
    bus.removeEventHandler(eventType::update_gold_value, handler);
    EXPECT_EQ(messageOf([&] { bus.removeEventHandler(eventType::update_gold_value, handler); }),
              "20 event hasn't been registered!");
}

} // namespace
