/*
 * Tests skeletons, and armatures on top of them, with one small creature whose clips have round
 * numbers. Animations run on tracks: play() and loop() start one, while thenPlay() and thenLoop()
 * queue one behind it. The callbacks add to notes, so the tests can check which animation ended,
 * how often and in what order.
 */
#include "engine/layout/skeleton.h"

#include "engine/layout/armature.h"
#include "engine/layout/part.h"
#include "tests/engine/layout/layoutTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// At rest the body is at y 20 and the head 40 above it. "in" slides from 100 to 0 in 10 frames,
// "idle" turns the head to 20 degrees and back in a round of 20, and "hop" rises by 60 in 10.
constexpr auto CREATURE = R"({
    "parts": {"body": {"at": [0, 20], "parts": {"head": {"at": [0, 40]}}}},
    "clips": {
        "in": {"body": {"by": [[0, 100, 0], [10, 0, 0, "linear"]]}},
        "idle": {"loops": true, "head": {"turn": [[10, 20, "linear"], [20, 0, "linear"]]}},
        "hop": {"body": {"by": [[10, 0, 60, "linear"]]}}}})";

class SkeletonTest : public LayoutTest {
protected:
    SkeletonTest() {
        // The file has to be there before the skeleton that reads it is made.
        write("fox.layout.json", CREATURE);
        fox = scene->add(std::make_shared<Skeleton>("fox"));
    }

    // The scene owns it, so this must not be used after it has been removed.
    Skeleton* fox;
};

TEST_F(SkeletonTest, QueuedAnimationsFollowAndEveryRoundIsTold) {
    fox->play("in", note("in"));
    fox->thenLoop("idle", note("round"));
    EXPECT_EQ(fox->bonePosition("body"), (Vec2{100, 20})) << "the first frame shows at once";
    frames(10);
    EXPECT_THAT(notes, ElementsAre("in"));
    EXPECT_EQ(fox->animation(), "idle");
    frames(10);
    EXPECT_NEAR(fox->bone("head")->rotation(), 20, 1e-6);
    // With the 10 frames before, idle has run for 40, which is two rounds of 20.
    frames(30);
    EXPECT_THAT(notes, ElementsAre("in", "round", "round"));
    fox->thenPlay("hop", note("hop"));
    frames(9);
    EXPECT_EQ(fox->animation(), "idle") << "a loop ends with its round";
    // 9 + 11 frames finish the third round, and only then does the queued hop begin.
    frames(11);
    EXPECT_EQ(fox->animation(), "hop");
    frames(60);
    EXPECT_THAT(notes, ElementsAre("in", "round", "round", "round", "hop"));
    EXPECT_NEAR(fox->bonePosition("head").y, 20 + 60 + 40, 1e-6) << "the last look stays";
}

TEST_F(SkeletonTest, NothingIsToldOnceANoticeHasRemovedIt) {
    fox->play("in", [this] {
        notes.push_back("in");
        fox->removeFromParent();
    });
    // Both animations last 10 frames, so this one on track 1 would end in the same frame. Its
    // notice must not come, since the first has removed the skeleton.
    fox->play("hop", note("hop"), 1);
    frames(20);
    EXPECT_THAT(notes, ElementsAre("in"));
}

TEST_F(SkeletonTest, HigherTracksLieOverThoseBelow) {
    fox->play("hop");
    fox->loop("idle", {}, 1);
    frames(10);
    // Idle on track 1 moves only the head, so the body keeps the hop from track 0: 20 + 60 = 80.
    EXPECT_NEAR(fox->bonePosition("body").y, 80, 1e-6);
    EXPECT_NEAR(fox->bone("head")->rotation(), 20, 1e-6);
}

TEST_F(SkeletonTest, AMissingAnimationIsToldAndEndsAtOnce) {
    fox->loop("fly", note("fly"));
    fox->thenPlay("hop", note("hop"));
    // The callback isn't called from within loop(), but in the next frame. Though started as a
    // loop, the missing animation ends once and lets the hop follow.
    EXPECT_THAT(notes, ElementsAre());
    frames(1);
    EXPECT_THAT(notes, ElementsAre("fly"));
    frames(10);
    EXPECT_THAT(notes, ElementsAre("fly", "hop"));
    EXPECT_THAT(log, ElementsAre("fox.layout.json: there is no animation \"fly\""));
}

TEST_F(SkeletonTest, TellsWhereItsBonesAreAndMayEndInANotice) {
    Vec2 seen;
    const Connection watching = fox->posed.connect([&] { seen = fox->bonePosition("body"); });
    fox->bone("head")->add(std::make_shared<Node>())->name = "hat";
    fox->stopActions(); // must not stop the skeleton
    fox->play("hop", [this] { fox->removeFromParent(); });
    frames(5);
    EXPECT_NEAR(seen.y, 50, 1e-6);
    // A node hung on a bone is found by name like a bone. Halfway through the hop it is at 20 + 30
    // + 40 = 90.
    EXPECT_NEAR(fox->bonePosition("hat").y, 90, 1e-6);
    frames(10);
    EXPECT_THAT(scene->children(), ElementsAre());
}

TEST_F(SkeletonTest, ACopyPlaysTheSameWithBonesOfItsOwn) {
    fox->setColor({255, 0, 0});
    fox->loop("idle", note("round"));
    frames(5);
    const NodePtr copy = fox->copy();
    fox->removeFromParent();
    scene->add(copy);
    // The copy goes on from frame 5, where the original was, and reaches 20 degrees at frame 10.
    // The callback isn't copied, so the end of the round adds no note.
    frames(5);
    const auto& second = dynamic_cast<const Skeleton&>(*copy);
    EXPECT_NEAR(second.bone("head")->rotation(), 20, 1e-6);
    EXPECT_EQ(second.color(), (Color{255, 0, 0}));
    frames(20);
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(LayoutTest, AnArmaturePlaysMovementsAndListsOfThem) {
    write("chick.layout.json", CREATURE);
    auto* chick = scene->add(std::make_shared<Armature>("chick"));
    const auto told = [this](const std::string& movement) { notes.push_back(movement); };
    chick->playList({"hop", "in"}, told);
    // Each movement takes 10 frames, and after the last one the list begins again.
    frames(30);
    EXPECT_THAT(notes, ElementsAre("hop", "in", "hop"));
    notes.clear();
    chick->play("hop", told);
    frames(30);
    EXPECT_THAT(notes, ElementsAre("hop"));
    notes.clear();
    chick->play("idle", told); // this animation repeats itself
    EXPECT_EQ(findPart(*chick->children().front(), "body")->position(), (Vec2{0, 20}))
        << "what it doesn't move stands at rest";
    // Two rounds of 20 frames end within these 41.
    frames(41);
    EXPECT_THAT(notes, ElementsAre("idle", "idle"));
    notes.clear();
    chick->reset();
    frames(60);
    EXPECT_THAT(notes, ElementsAre());
}

} // namespace
