/*
 * Checks the order in which windows open and close, and that nothing is left behind when a scene
 * ends or a window fails. The manager does one thing at a time: requests made while a window comes
 * in or goes out wait in a queue. TalkingWindow notes each call it gets, and `push` and `pop` add
 * notes from the return handler and the close callback, so a whole course of events becomes one
 * list of strings. Callbacks in Moments let a test act in the middle of such a call. Further tests
 * cover refreshing, touches, transitions, the back key and the banner.
 */
#include "app/screens/uiManager.h"

#include "app/screens/sceneManager.h"

#include "engine/files/files.h"
#include "engine/phone/phone.h"
#include "tests/app/ui/windowTest.h"

#include <gmock/gmock.h>

#include <fstream>

using testing::Contains;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::HasSubstr;
using testing::Not;

namespace {

// `push` fills in `notes`, so callers set just the callbacks they need.
struct Moments {
    std::vector<std::string>* notes = nullptr;
    std::function<void()> onCreated = {};
    std::function<void()> onAdded = {};
    std::function<void()> onRefreshed = {};
};

// Records what happens to it.
class TalkingWindow : public UiBase {
public:
    using Arguments = Moments;
    TalkingWindow(std::string windowName, Moments itsMoments)
        : name(std::move(windowName)),
          moments(std::move(itsMoments)) {}

    void onCreated() override { tell("created", moments.onCreated); }
    void onAdded() override { tell("added", moments.onAdded); }
    void onRemoved() override { tell("removed", {}); }
    void onDestroyed() override { tell("destroyed", {}); }
    void refresh() override { tell("refreshed", moments.onRefreshed); }

private:
    // Writes the note before the callback runs, so the note remains even if the callback throws or
    // ends the scene.
    void tell(const std::string& what, const std::function<void()>& callback) const {
        moments.notes->push_back(what + " " + name);
        if (callback)
            callback();
    }

    const std::string name;
    // A copy of its own, because a window may be created long after the `push` that brought the
    // callbacks.
    const Moments moments;
};

// Makes a window type of its own for each use, as `pushUi` takes its settings from the type. What
// follows the layout is placed in the class body, for example a `transition`; `#Name` turns the
// type's name into the one used in the notes.
#define WINDOW(Name, path, layout, ...)                                                                      \
    struct Name final : TalkingWindow {                                                                      \
        static constexpr auto modulePath = path;                                                             \
        __VA_ARGS__                                                                                          \
        static constexpr auto assetName = layout;                                                            \
        explicit Name(const Moments& moments) : TalkingWindow(#Name, moments) {}                             \
    }
constexpr auto LAYOUT = "ui/common/commonTip.csb"; // any layout with a panel
WINDOW(A, "test.a", LAYOUT);
WINDOW(B, "test.b", LAYOUT);
WINDOW(C, "test.c", LAYOUT);
WINDOW(Victory, "test.victory", LAYOUT, static constexpr auto transition = Transition::VICTORY;);
// Only its path sets it apart from A, B and C, and the back key treats it differently for that.
WINDOW(Shop, "app.ui.buy.shopUI", LAYOUT);
// Asks for the banner while it is open.
WINDOW(Bag, "test.bag", LAYOUT, static constexpr bool showsBanner = true;);
// Its layout is written by the test that uses it, which decides how long the clips run.
WINDOW(Diary, "test.diary", "diary.csb", static constexpr auto transition = Transition::CLIPS;);
WINDOW(Parcel, "test.parcel", LAYOUT, static constexpr auto transition = Transition::DROP;);
// A layout that can't serve as a window: pushing it has to end in a `logic_error`.
WINDOW(Bare, "test.bare", "ui/animation/starFly.csb");
WINDOW(BareParcel, "test.bareParcel", "ui/animation/starFly.csb",
       static constexpr auto transition = Transition::DROP;);

class UiManagerTest : public WindowTest {
protected:
    explicit UiManagerTest(SystemKind system = SystemKind::OTHER) : WindowTest(system) {}

    // Opens a window and lets its return handler leave a note. The note uses the path after the
    // last dot, so A with "test.a" yields "created A" but "back from a". `moments.notes` is
    // overwritten here, whatever the caller passed.
    template <typename Window>
    void push(bool hideOld = false, Moments moments = {}, std::function<void()> onReturn = {}) {
        const std::string name = Window::modulePath;
        moments.notes = &notes;
        windows.pushUi<Window>(moments, {hideOld, [=, this] {
                                             notes.push_back("back from " + name.substr(name.rfind('.') + 1));
                                             if (onReturn)
                                                 onReturn();
                                         }});
    }
    // "closed" comes after the return handler's note. A `pop` that finds nothing to close leaves
    // no note at all.
    void pop() {
        windows.popUi([this] { notes.push_back("closed"); });
    }
    // Long enough for one window to come in or go out; a chain of several needs more.
    void settle() { seconds(1); }
    std::vector<std::string> takeNotes() { return std::exchange(notes, {}); }

    UiManager& windows = uiManager();
};

TEST_F(UiManagerTest, DoesOneThingAtATimeInTheOrderAsked) {
    // The cases share one manager, so each begins with a new scene, and the notes of the windows
    // that end with the old one are thrown away.
    const struct {
        const char* rule;
        std::function<void()> play;
        std::vector<std::string> expected;
    } cases[] = {
        {"the window on top doesn't open twice", [&] { push<A>(), push<A>(); }, {"created A", "added A"}},
        {"a close waits for the window to come in",
         [&] { push<A>(), pop(); },
         {"created A", "added A", "removed A", "destroyed A", "back from a", "closed"}},
        {"a hidden window closes with the one that hid it",
         [&] { push<A>(), push<B>(true), pop(); },
         {"created A", "added A", "created B", "added B", "removed B", "destroyed B", "back from b",
          "removed A", "destroyed A", "back from a", "closed"}},
        {"what stands on top of that closes alone",
         [&] { push<A>(), push<B>(true), push<C>(), pop(); },
         {"created A", "added A", "created B", "added B", "created C", "added C", "removed C", "destroyed C",
          "back from c", "closed"}},
        {"two hidden ones close one after the other",
         [&] { push<A>(), push<B>(true), push<C>(true), pop(); },
         {"created A", "added A", "created B", "added B", "created C", "added C", "removed C", "destroyed C",
          "back from c", "removed B", "destroyed B", "back from b", "removed A", "destroyed A", "back from a",
          "closed"}},
        {"a window closes itself, once, also below others",
         [&] {
             // A is taken while it is on top and closed when it lies under B and C. The second
             // `close` finds it closing already, and its callback is dropped. "closed" is missing
             // from the list because only `pop` writes it.
             push<A>();
             UiBase& below = *windows.getTopUI().ui;
             push<B>(), push<C>(), settle();
             below.close(), below.close([this] { notes.push_back("never"); });
         },
         {"created A", "added A", "created B", "added B", "created C", "added C", "removed A", "destroyed A",
          "back from a"}},
        {"a window may close before it has come in",
         [&] {
             // A has settled, so B is created at once and is the top window while it still comes
             // in. Had A still been moving, `getTopUI` would give A.
             push<A>(), settle(), push<B>();
             windows.getTopUI().ui->close(), windows.getTopUI().ui->close();
         },
         {"created A", "added A", "created B", "added B", "removed B", "destroyed B", "back from b"}},
        {"what a return handler asks for waits for the end of the close",
         [&] { push<A>(false, {}, [&] { push<B>(); }), pop(); },
         {"created A", "added A", "removed A", "destroyed A", "back from a", "closed", "created B",
          "added B"}},
        {"what onAdded asks for goes behind what waits already",
         [&] { push<A>(false, {.onAdded = [&] { push<C>(); }}), push<B>(); },
         {"created A", "added A", "created B", "added B", "created C", "added C"}},
        {"what has become pointless doesn't stop those behind it",
         [&] { push<A>(), pop(), pop(), push<B>(), push<B>(), push<C>(); },
         {"created A", "added A", "removed A", "destroyed A", "back from a", "closed", "created B", "added B",
          "created C", "added C"}},
        {"the victory has come in at once",
         [&] { push<Victory>(), notes.push_back("pushed"), push<A>(), push<B>(); },
         {"created Victory", "added Victory", "pushed", "created A", "added A", "created B", "added B"}},
    };
    for (const auto& [rule, play, expected] : cases) {
        SCOPED_TRACE(rule);
        openScene();
        takeNotes();
        play();
        // Enough for the longest chain, in which three windows open and close one after the other.
        seconds(4);
        EXPECT_THAT(takeNotes(), ElementsAreArray(expected));
    }
}

TEST_F(UiManagerTest, ASceneThatEndsTakesItsWindowsAlong) {
    const std::vector<std::string> newWindow{"created C", "added C"};
    // Ends the scene from inside a window's callback. The old windows' last notes are dropped, so
    // the list may hold just the new window. A queued B, a return handler still to run or a late
    // "closed" would show up as an extra entry.
    const auto openNext = [&] {
        openScene();
        takeNotes();
        push<C>();
    };
    const struct {
        const char* when;
        std::function<void()> play;
    } cases[] = {
        {"from onCreated", [&] { push<A>(false, {.onCreated = openNext}); }},
        {"from onAdded", [&] { push<A>(false, {.onAdded = openNext}), push<B>(); }},
        {"from onAdded of the victory", [&] { push<Victory>(false, {.onAdded = openNext}); }},
        {"from a return handler", [&] { push<B>(), push<A>(true, {}, openNext), pop(); }},
        {"while a window comes in", [&] { push<A>(), frames(5), openNext(); }},
    };
    for (const auto& [when, play] : cases) {
        SCOPED_TRACE(when);
        openScene();
        takeNotes();
        play();
        seconds(4);
        EXPECT_THAT(takeNotes(), ElementsAreArray(newWindow));
        EXPECT_EQ(windows.getTopUI().moduleName, C::modulePath);
    }

    // C from the last case is still open, so the stack grows to C, A and B while the second A
    // waits. These are the 3 and the 1 in the log line.
    push<A>();
    settle();
    push<B>();
    push<A>(); // has to wait
    takeNotes();
    sceneManager().destroyCurrentScene();
    // Windows end from the top down. No return handler runs, as nobody is returned to.
    EXPECT_THAT(takeNotes(), ElementsAre("removed B", "destroyed B", "removed A", "destroyed A", "removed C",
                                         "destroyed C"));
    EXPECT_THAT(logLines, Contains("清理uiManager, uiStack大小3, taskQueue大小1"));
    EXPECT_TRUE(windows.isUiEmpty());
    push<A>();
    // Without a scene a push is dropped, not kept for later.
    EXPECT_THAT(takeNotes(), ElementsAre());
}

TEST_F(UiManagerTest, AWindowOnItsWayOutEndsOnceWithTheScene) {
    push<A>();
    settle();
    takeNotes();
    // The close has begun but isn't finished when the scene ends. The window is removed and
    // destroyed once, and neither "back from a" nor "closed" follows.
    pop();
    openScene();
    settle();
    EXPECT_THAT(takeNotes(), ElementsAre("removed A", "destroyed A"));
}

TEST_F(UiManagerTest, AWindowThatCantBeBuiltLeavesNothingBehind) {
    push<A>();
    settle();
    const size_t nodes = root().children().size();
    const auto fail = [] { throw std::runtime_error("broken"); };
    // Nothing else is going on, so the error comes straight out of `push`. The same number of
    // nodes afterwards shows that the half-built window has been taken off again.
    EXPECT_THROW(push<B>(true, {.onCreated = fail}), std::runtime_error);
    EXPECT_THROW(push<Bare>(true), std::logic_error);
    EXPECT_THROW(push<BareParcel>(true), std::logic_error);
    EXPECT_EQ(root().children().size(), nodes);
    EXPECT_THROW(windows.pushUi("test.unknown"), std::logic_error);

    takeNotes();
    push<C>();
    // This one starts from the queue, where no caller can catch the error: it goes to the log, and
    // Victory behind it still opens. "created B" is noted because `tell` writes before it calls
    // `fail`.
    push<B>(true, {.onCreated = fail}); // has to wait, and fails when it is opened
    push<Victory>();
    settle();
    pop();
    settle();
    EXPECT_THAT(takeNotes(),
                ElementsAre("created C", "added C", "created B", "created Victory", "added Victory",
                            "removed Victory", "destroyed Victory", "back from victory", "closed"));
    EXPECT_EQ(windows.getTopUI().moduleName, C::modulePath);
    // B was to hide what lay below, so its failure has to leave C visible.
    EXPECT_TRUE(windows.getTopUI().ui->view().isVisible());
    EXPECT_THAT(logLines, Contains(HasSubstr("broken")));
}

TEST_F(UiManagerTest, OpenWindowsHearOnceThatWhatTheyShowHasChanged) {
    const auto change = [] {
        eventBus().dispatch(eventType::update_item_count);
        eventBus().dispatch(eventType::shop_config_update);
    };
    // Closes the window on top, which is B and not C, in the middle of the round of refreshes.
    push<C>(false, {.onRefreshed = [&] { pop(); }});
    push<A>(); // will be hidden
    push<B>(true);
    seconds(3);
    takeNotes();
    change();
    EXPECT_THAT(takeNotes(), ElementsAre()) << "whoever changes something may not have finished";
    frames(1);
    // Two events led to one refresh. C hears of it first and closes B, which is then passed over
    // because it is closing; A gets none because it is hidden.
    EXPECT_THAT(takeNotes(), ElementsAre("refreshed C", "removed B"));
    change();
    frames(1);
    EXPECT_THAT(takeNotes(), Not(Contains("refreshed B"))) << "a window that closes keeps what it shows";
}

TEST_F(UiManagerTest, TouchesReachOnlyTheWindowOnTop) {
    // The stream is a temporary, so the file is complete when this statement ends. `fadeOut` is
    // twenty times as long as `fadeIn`, which leaves ample time to tap while the window goes away.
    std::ofstream(playerFolder.path / "diary.layout.json")
        << R"({"parts": {"panel": {}}, "clips": {"fadeIn": {"length": 6}, "fadeOut": {"length": 120}}})";
    machine.files.searchFirst(playerFolder.path);
    int reached = 0;
    // Lies below the windows and counts what gets through to it, without claiming the touch.
    root().onTouch({.began = [&](const Touch&) {
        ++reached;
        return false;
    }});
    const auto isReached = [&](Vec2 place = {10, 10}) {
        reached = 0;
        tap(place);
        return reached > 0;
    };
    EXPECT_TRUE(isReached());
    push<Diary>();
    EXPECT_FALSE(isReached()); // right from the first frame
    settle();
    push<A>(true);
    seconds(0.6); // the diary is still fading in
    EXPECT_FALSE(isReached());
    pop();
    seconds(0.1);
    EXPECT_TRUE(isReached({100, 10})); // this is no second tap
    EXPECT_TRUE(windows.isUiEmpty());
    settle();
    EXPECT_EQ(root().children().size(), 0u);
}

TEST_F(UiManagerTest, AWindowCanFallInAndJumpOut) {
    push<Parcel>();
    // Keeps the panel alive, because its position is still read while the window is closing.
    const NodePtr panel = windows.getTopUI().ui->view().child("panel")->shared_from_this();
    const Vec2 middle{360, 640};
    frames(1);
    // One frame after the push the panel is still more than 400 above the middle. About 0.3
    // seconds later it has dropped below the middle, and at about 0.7 it is within 25 of it.
    EXPECT_GT(panel->position().y, middle.y + 400);
    seconds(0.3);
    EXPECT_LT(panel->position().y, middle.y) << "it bounces";
    seconds(0.4);
    EXPECT_THAT(takeNotes(), ElementsAre("created Parcel", "added Parcel"));
    EXPECT_NEAR(panel->position().y, middle.y, 25);
    EXPECT_EQ(panel->scaleX(), 1);
    pop();
    seconds(0.3);
    // On the way out it leaves over the upper edge, the side it came from.
    EXPECT_GT(panel->position().y, Scene::SIZE.height);
    settle();
    EXPECT_THAT(takeNotes(), ElementsAre("removed Parcel", "destroyed Parcel", "back from parcel", "closed"));
}

TEST_F(UiManagerTest, TheBackKeyLeavesAPurchaseBeforeTheGame) {
    int exits = 0;
    // `checkExit` calls this function only if there is no window that should close first.
    const auto press = [&] { windows.checkExit([&] { ++exits; }); };
    push<A>();
    settle();
    press();
    EXPECT_EQ(exits, 1);
    push<Shop>();
    push<B>();
    seconds(2);
    // With the shop open below, the key closes B and goes no further: `exits` stays at 1 and the
    // shop is on top again.
    press();
    settle();
    EXPECT_EQ(exits, 1);
    EXPECT_EQ(windows.getTopUI().moduleName, Shop::modulePath);
}

struct BannerWindowTest : UiManagerTest {
    BannerWindowTest() : UiManagerTest(SystemKind::ANDROID) {
        for (const std::string name : {"showAds", "hideAds"})
            machine.phone.define(name, [this, name](const Phone::Call&) { notes.push_back(name); });
    }
};

TEST_F(BannerWindowTest, ShowsWhileSuchAWindowIsOpen) {
    push<Bag>();
    settle();
    // The banner is shown after the window has been added, not when it is created.
    EXPECT_THAT(takeNotes(), ElementsAre("created Bag", "added Bag", "showAds"));
    pop();
    // It is hidden as soon as the close begins, while the window is still on its way out.
    EXPECT_THAT(takeNotes(), ElementsAre("removed Bag", "hideAds"));
    settle();
    takeNotes();
    push<Bag>();
    // The request for the banner mustn't outlive the window: once closing has begun, no "showAds"
    // may come late.
    pop(); // begins to close before the banner is shown
    settle();
    EXPECT_THAT(takeNotes(), Not(Contains("showAds")));
}

} // namespace
