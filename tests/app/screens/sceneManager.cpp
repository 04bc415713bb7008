/*
 * Checks how scenes are opened, replaced, put to sleep and destroyed, and what must end along with
 * them: timers, event handlers, delayed calls, touches, pictures and the banner. The noting scenes
 * write into the vector `notes` that the fixture owns, reached through a pointer in their
 * arguments. A test plays some steps, lets frames pass where something waits for one, then takes
 * the notes and compares them in order, which leaves an empty list for the next comparison.
 */
#include "app/screens/sceneManager.h"

#include "app/event/eventBus.h"

#include "app/models/models.h"
#include "engine/files/files.h"
#include "engine/graphics/imageFile.h"
#include "engine/graphics/loader.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite.h"
#include "engine/phone/phone.h"
#include "tests/app/gameTest.h"
#include "tests/engine/waitUntil.h"
#include "tools/tap.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class CityScene final : public SceneBase {
public:
    static constexpr auto modulePath = "test.city";
    struct Arguments : SceneArguments {
        std::vector<std::string>* notes = nullptr;
    };

    void onOpened(const Arguments& arguments) {
        notes = arguments.notes;
        notes->push_back("opened");
        life.on(eventType::mail_change, [this] { notes->push_back("mail"); });
        // Neither this timer nor the handler and the delayed call around it is stopped by hand;
        // they hang on `life`, and the notes show whether they end with the scene.
        ticking = life.createTimer(0, [this](double) { notes->push_back("tick"); });
        life.delayCall(0, [this] { notes->push_back("delayed"); });
    }
    void onDestroyed() override {
        SceneBase::onDestroyed();
        notes->push_back("destroyed");
    }
    void onSleep() override { notes->push_back("sleep"); }
    void onWake() override { notes->push_back("wake"); }

private:
    std::vector<std::string>* notes = nullptr;
    Timer ticking;
};

class SceneManagerTest : public GameTest {
protected:
    using GameTest::GameTest;
    // Opening the scene that is already there changes nothing unless `isForceReenter` is set,
    // which destroys it and opens a new one.
    void open(bool isForceReenter = false) {
        sceneManager().openScene<CityScene>({{isForceReenter}, &notes});
    }
    // Empties the vector but leaves it in its place, so the pointers that open scenes hold stay
    // valid.
    std::vector<std::string> takeNotes() { return std::exchange(notes, {}); }
};

TEST_F(SceneManagerTest, EverythingEndsWithTheScene) {
    open();
    open();
    frames(1);
    eventBus().dispatch(eventType::mail_change);
    EXPECT_THAT(takeNotes(), ElementsAre("opened", "tick", "delayed", "mail"));
    open(true);
    // The old scene has to be destroyed before the new one opens, as both write to the same list.
    EXPECT_THAT(takeNotes(), ElementsAre("destroyed", "opened"));
    sceneManager().destroyCurrentScene();
    eventBus().dispatch(eventType::mail_change);
    frames(1);
    EXPECT_THAT(takeNotes(), ElementsAre("destroyed"));
}

// Opens another scene in the middle of its own `onOpened`.
class Crossroads final : public SceneBase {
public:
    static constexpr auto modulePath = "test.crossroads";
    struct Arguments : SceneArguments {
        std::vector<std::string>* notes = nullptr;
    };

    void onOpened(const Arguments& arguments) {
        notes = arguments.notes;
        sceneManager().openScene<CityScene>({{}, notes});
        notes->push_back("sent on");
        // By now CityScene has taken over, so this timer is created on a scene that has already
        // been replaced and mustn't tick.
        ticking = life.createTimer(0, [this](double) { notes->push_back("never"); });
    }

private:
    std::vector<std::string>* notes = nullptr;
    Timer ticking;
};

TEST_F(SceneManagerTest, ASceneMayOpenTheNextInTheMiddleOfItsWork) {
    sceneManager().openScene<Crossroads>({{}, &notes});
    EXPECT_EQ(sceneManager().currentModulePath(), CityScene::modulePath);
    frames(2);
    // "opened" stands before "sent on" because the inner `openScene` finishes before it returns.
    // The first frame then brings "tick" and "delayed", the second one only "tick".
    EXPECT_THAT(takeNotes(), ElementsAre("opened", "sent on", "tick", "delayed", "tick"));
}

TEST_F(SceneManagerTest, SleepsAtOnceAndWakesOnTheNextFrame) {
    open();
    frames(1);
    takeNotes();
    machine.notices.wentToBackground();
    machine.notices.cameToForeground();
    EXPECT_THAT(takeNotes(), ElementsAre("sleep"));
    frames(1);
    // The frame's tick comes before "wake", so a timer may run once before `onWake`.
    EXPECT_THAT(takeNotes(), ElementsAre("tick", "wake"));
}

TEST_F(SceneManagerTest, ABlockKeepsTouchesFromTheContent) {
    open();
    SceneBase* scene = sceneManager().getCurrentScene();
    scene->rootView->onTouch({.began = [this](const Touch&) {
        notes.push_back("touch");
        // The touch is noted but not claimed; a note therefore means that it got as far as the
        // content.
        return false;
    }});
    constexpr Vec2 ANYWHERE{10, 10};
    takeNotes();
    scene->disableTouchScene();
    // Blocking twice needs just one `enableTouchScene` later: the block is a state and not a
    // count.
    scene->disableTouchScene();
    tap(ANYWHERE);
    EXPECT_THAT(takeNotes(), ElementsAre());
    scene->enableTouchScene();
    seconds(0.5);
    // The scene ticked during the wait, so those notes are dropped to leave the touch alone in the
    // list.
    takeNotes();
    tap(ANYWHERE);
    EXPECT_THAT(takeNotes(), ElementsAre("touch"));
}

TEST_F(SceneManagerTest, AnEndedSceneStandsStillUntilTheNextOneComes) {
    open();
    Node& content = *sceneManager().getCurrentScene()->rootView->add(std::make_shared<Node>(Scene::SIZE));
    // Both callbacks ask for the current scene, so neither may run after it has been destroyed,
    // although the stage still shows this node. The delay of 0.1 would run out well within the
    // half second below.
    content.run(sequence(delay(0.1), call([] { sceneManager().getCurrentScene()->disableTouchScene(); })));
    content.onTouch({.began = [](const Touch&) {
        sceneManager().getCurrentScene()->disableTouchScene();
        return true;
    }});
    sceneManager().destroyCurrentScene();
    takeNotes();
    EXPECT_EQ(machine.stage.running(), content.scene());
    machine.touches.begin(*machine.stage.running(), 1, {10, 10});
    seconds(0.5);
    EXPECT_THAT(takeNotes(), ElementsAre());
    open();
    EXPECT_THAT(takeNotes(), ElementsAre("opened"));
}

TEST_F(SceneManagerTest, UnusedPicturesGoWithTheScene) {
    // The folder is searched first so that the names below find the small pictures written there.
    machine.files.searchFirst(playerFolder.path);
    for (const char* name : {"shown.png", "ordered.png"})
        writePng({1, 1, {255, 255, 255, 255}}, (playerFolder / name).string());
    const auto isLoaded = [this](const char* name) { return machine.pictures.isLoaded(name); };
    open();
    sceneManager().getCurrentScene()->rootView->add(std::make_shared<Sprite>("shown.png"));
    // `order` keeps a claim on the picture without showing it, while the sprite's claim on the
    // other one ends with its scene.
    auto order = machine.loader.load({.sheets = {"ordered.png"}});
    EXPECT_TRUE(waitUntil([&] { return isLoaded("ordered.png"); }, [this] { frames(1); }));
    open(true);
    frames(2);
    EXPECT_FALSE(isLoaded("shown.png"));
    EXPECT_TRUE(isLoaded("ordered.png")) << "the new scene may need it";
    // With the claim given up, the next change of scene lets this picture go too.
    order.reset();
    open(true);
    frames(2);
    EXPECT_FALSE(isLoaded("ordered.png"));
}

// Has nothing but its `modulePath` to tell it from other scenes, and this is enough to bring up
// the banner.
class WorldMap final : public SceneBase {
public:
    static constexpr auto modulePath = "app.scenes.main.worldMapScene";
    using Arguments = SceneArguments;
    void onOpened(const Arguments&) {}
};

class BannerTest : public SceneManagerTest {
protected:
    BannerTest() : SceneManagerTest(SystemKind::ANDROID) {
        models().initFromDisk("");
        for (const char* name : {"showAds", "hideAds"})
            machine.phone.define(name, [this, name](const Phone::Call&) { notes.push_back(name); });
    }
};

TEST_F(BannerTest, ShowsOnTheWorldMapOnly) {
    sceneManager().openScene<WorldMap>({});
    EXPECT_THAT(takeNotes(), ElementsAre("showAds"));
    open();
    // The banner is hidden before the next scene's `onOpened` runs.
    EXPECT_THAT(takeNotes(), ElementsAre("hideAds", "opened"));
}

} // namespace
