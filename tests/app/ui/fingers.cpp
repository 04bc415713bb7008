// What fingers do that aren't careful: every window, in all of its states.
#include "app/models/friends/friendHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/network/rpcService.h"
#include "app/scenes/main/mainScene.h"
#include "base/readOnce.h"
#include "engine/controls/scrollView.h"
#include "engine/files/files.h"
#include "tests/app/ui/windowTest.h"
#include "tools/restlessHand/restlessHand.h"
#include "tools/windowStates/windowStates.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

namespace {

// A new player with an open window.
struct OpenWindow final : WindowTest {
    // With a place, the player still taps there when it opens.
    explicit OpenWindow(const WindowState& state, std::optional<Vec2> tapped = {})
        : WindowTest(SystemKind::ANDROID) {
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (sceneManager().currentModulePath() == MainScene::modulePath)
                return; // the home asks for much when it opens
            if (question.method.name != rpc::recommendFriendRequest.name) // only shows others
                asked.emplace_back(question.method.name);
            if (question.reply)
                machine.timers.later(0.05, question.answer);
        };
        if (tapped)
            tap(*tapped);
        state.open();
        if (tapped)
            return;
        seconds(state.rest);
        asked.clear();
        if (uiManager().hasUIShow())
            find(uiManager().getTopUI().ui->view());
    }
    ~OpenWindow() override { rpcService().standIn = nullptr; } // closing windows may still tell something
    void TestBody() override {}
    using WindowTest::machine, WindowTest::seconds;

    // No time passes in the game while other threads load a level.
    void pass(double time) {
        for (int i = 0; i < time * 60; ++i)
            runFrame([this](double seconds) { machine.advance(seconds); });
    }

    // Of a long list with equal rows, only the first two rows count.
    void find(Node& node) {
        if (!node.isVisible())
            return;
        auto* const control = dynamic_cast<Control*>(&node);
        if (control && control->isTouchEnabled() && control->isEnabled() &&
            std::ranges::count(controls, node.name, &Node::name) < 2)
            controls.push_back(control);
        for (const NodePtr& child : node.children())
            find(*child);
    }

    // What he has less than before, or has ordered.
    std::string losses(const PlayerRecord& before) const {
        const PlayerRecord& now = playerInfo().record;
        std::string text;
        const auto compare = [&](std::string_view what, int had, int has) {
            if (has < had)
                text += fmt::format("{} {}, ", had - has, what);
        };
        compare("gold", before.gold, now.gold);
        compare("silver", before.silver, now.silver);
        compare("energy", before.strength, now.strength);
        for (const auto& [itemId, records] : before.items)
            compare(fmt::format("x {}", itemId), static_cast<int>(records.size()), getItemCount(itemId));
        if (std::ranges::count(asked, rpc::buyItem.name) > 0)
            text += "an order";
        return text;
    }

    // What the player has, what was asked of the servers, and what is open.
    std::string outcome() const {
        const PlayerRecord& player = playerInfo().record;
        std::map<int, int> items;
        for (const auto& [itemId, records] : player.items)
            items[itemId] = getItemCount(itemId);
        std::string text =
            fmt::format("{}, {}, {} gold, {} silver, {} energy, {} friends",
                        sceneManager().currentModulePath(), uiManager().getTopUI().moduleName, getGold(),
                        getSilver(), player.strength, friendHelper().getSortedFriendList().size());
        for (const auto& [itemId, count] : items)
            text += fmt::format(", {} x {}", count, itemId);
        for (const std::string& request : asked)
            text += "\n    " + request;
        return text;
    }

    std::vector<Control*> controls;
    std::vector<std::string> asked;
};

class FingerTest : public testing::TestWithParam<std::string_view> {
protected:
    WindowStates states() const {
        return std::ranges::find(allWindowStates(), GetParam(), &WindowStatesOf::modulePath)->make();
    }

    ReadOnce shared; // tables and layouts, for all games of the test
};

// Whatever is closed, opened, paid or used up by three fast taps must be what one tap would have done.
TEST_P(FingerTest, FastTapsDoWhatOneTapDoes) {
    constexpr int MOST_TAPS = 3;
    for (const WindowState& state : states()) {
        std::string name;
        const auto outcomeOf = [&](size_t control, double wait, int taps) {
            OpenWindow window(state);
            name = window.controls.at(control)->name;
            const Vec2 place = window.controls[control]->worldMiddle();
            for (int i = 0; i < MOST_TAPS; ++i) {
                if (i < taps)
                    tap(place);
                window.pass(wait);
            }
            window.pass(0.3);
            // The phone tells the servers only what its disk holds.
            window.machine.files.finish(window.machine.files.writable);
            window.pass(1.2);
            return window.outcome();
        };
        const size_t count = OpenWindow(state).controls.size();
        for (size_t control = 0; control < count; ++control) {
            const double wait = control % 2 == 0 ? 0.08 : 0.25;
            const std::string fast = outcomeOf(control, wait, MOST_TAPS), once = outcomeOf(control, wait, 1);
            if (name != "midUse" && name != "largeUse") // each press drinks a bottle
                EXPECT_EQ(fast, once) << state.name << ", " << name;
        }
    }
}

TEST_P(FingerTest, WhatCanBeTappedHasRoomForOne) {
    constexpr double FINGER = 88;                                    // points
    constexpr double REACH = FINGER / 2 - 0.1, REACH_OF_PAIR = 39.9; // from the middle
    for (const WindowState& state : states()) {
        OpenWindow window(state);
        // Two ways to pay stand closer, one above the other.
        const bool isPair = std::ranges::count(window.controls, "otherWay", &Node::name) > 0;
        const double high = isPair ? REACH_OF_PAIR : REACH;
        for (const Control* const control : window.controls) {
            const Rect area =
                control->toWorld().bounds({{}, {}, control->size().width, control->size().height});
            for (const Vec2 way : {Vec2{REACH, 0}, {-REACH, 0}, {0, high}, {0, -high}}) {
                if ((way.x == 0 ? area.height : area.width) >= FINGER ||
                    dynamic_cast<const ScrollView*>(control))
                    continue; // something else may lie on it
                window.machine.touches.begin(*window.machine.stage.running(), 1,
                                             control->worldMiddle() + way);
                const bool isPressed = control->isPressed();
                const auto taker = std::ranges::find_if(window.controls, &Control::isPressed);
                const Control* const other = taker == window.controls.end() ? nullptr : *taker;
                window.machine.touches.move(1, {-1000, -1000}); // so that nothing is clicked
                window.machine.touches.end(1, {-1000, -1000});
                EXPECT_TRUE(isPressed) << state.name << ", " << control->name << ", " << way.x << " " << way.y
                                       << (other ? ", taken by " + other->name : "");
            }
        }
    }
}

INSTANTIATE_TEST_SUITE_P(AllWindows, FingerTest, testing::ValuesIn(allWindows()));

// Windows that open by themselves, perhaps under the finger of somebody who still taps what lay there before.
class UnaskedWindowTest : public FingerTest {};

TEST_P(UnaskedWindowTest, WhoStillTapsPaysNothing) {
    WindowStates some = states(); // the others sell in the same way
    some.resize(std::min<size_t>(some.size(), 2));
    for (const WindowState& state : some) {
        std::vector<std::pair<std::string, Vec2>> places;
        {
            const OpenWindow window(state);
            for (const Control* const control : window.controls)
                places.emplace_back(control->name, control->worldMiddle());
        }
        for (const auto& [name, place] : places) {
            OpenWindow window(state, place);
            addGold(1000);
            const PlayerRecord before = playerInfo().record;
            window.pass(0.7);
            tap(place);
            window.pass(1);
            EXPECT_EQ(window.losses(before), "") << state.name << ", " << name;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(UnaskedWindows, UnaskedWindowTest,
                         testing::Values("app.ui.game.backStepInGameUI", "app.ui.game.loseUI",
                                         "app.ui.game.moreStepInGameUI", "app.ui.game.recommendPropUI",
                                         "app.ui.pushGift.activeGiftUI", "app.ui.pushGift.pushPrivateGiftUI",
                                         "app.ui.pushGift.saleGiftUI", "app.ui.signIn.signInUI",
                                         "app.ui.strength.buyStrengthUI"));

} // namespace
