// Tests the steps of a guide, above a simple scene.

#include "app/ui/guide/guideLayer.h"

#include "app/ui/guide/guideUI.h"
#include "app/ui/panels/exitGameUI.h"
#include "engine/controls/button.h"
#include "tests/app/ui/windowTest.h"

namespace {

// Each test puts two buttons on a shelf, hands a list of steps straight to GuideLayer and taps. A
// click on a button and the end of the guide both go into notes, so their order can be checked as
// well as their number. Where a test has several steps, the opacity of a step serves as its
// number. The tags below belong to the two buttons, and a highlight finds its button by them.
constexpr int PIECE = 7001, OTHER = 7002;

HighLight light(int tag) {
    return {.type = HighLightType::HIGH_LIGHT_BY_TAG, .tag = static_cast<highLightTag::Tag>(tag)};
}

class GuideLayerTest : public WindowTest {
protected:
    GuideLayerTest() {
        // The shelf is moved and halved so that a place on it differs from the place on the
        // screen: the piece at (50, 60) appears at (100 + 25, 100 + 30) = (125, 130). A guide that
        // lifts it without converting position and scale would fail.
        shelf->setPosition({100, 100});
        shelf->setScale(0.5);
        piece = addButton(PIECE, {50, 60});
        other = addButton(OTHER, {300, 60});
    }
    Button* addButton(int tag, Vec2 place) {
        Button* const button = shelf->add(std::make_shared<Button>("ui/common/close.png"), 3);
        button->tag = tag;
        button->setPosition(place);
        button->setClickHandler([this, tag] { notes.push_back(std::to_string(tag)); });
        return button;
    }
    void start(std::vector<GuideStep> steps) {
        GuideLayer::start(*sceneManager().getCurrentScene(), 20, std::move(steps),
                          [this] { notes.emplace_back("end"); });
    }
    // Taps once the step has appeared.
    void tapAfterAMoment(const Node& node) {
        seconds(0.3);
        tap(node.worldPosition());
    }
    // Returns 0 when no guide plays, so the steps that are told apart here count from 1.
    static size_t step() {
        return GuideLayer::playing() ? static_cast<size_t>(GuideLayer::playing()->step().opacity) : 0;
    }

    // Initialised before the body of the constructor runs, which already moves the shelf and adds
    // buttons to it.
    Node* shelf = root().add(std::make_shared<Node>(Size{500, 200}));
    Button *piece = nullptr, *other = nullptr;
};

TEST_F(GuideLayerTest, LiftsEachPieceOnceAndPutsItBackBeforeTheTapReachesIt) {
    // The same tag comes twice on purpose. If the second highlight noted the piece's place anew,
    // it would find the guide as parent, and the piece would not return to the shelf.
    start({{.highLights = {light(PIECE), light(PIECE)}, .clickHighLight = true}});
    EXPECT_EQ(piece->parent(), GuideLayer::playing());
    EXPECT_EQ(piece->worldPosition(), (Vec2{125, 130}));
    EXPECT_EQ(piece->scaleX(), 0.5);
    tap(piece->worldPosition());
    EXPECT_TRUE(isGuiding()) << "the step has yet to come in";
    tapAfterAMoment(*other);
    EXPECT_THAT(notes, testing::IsEmpty()) << "what lies in the dark takes no touch";
    EXPECT_TRUE(isGuiding());
    tap(piece->worldPosition());
    // One tap does both, in this order: the guide ends and puts the piece back, then the button
    // hears the click in its old place.
    EXPECT_THAT(notes, testing::ElementsAre("end", std::to_string(PIECE)));
    EXPECT_EQ(piece->parent(), shelf);
    EXPECT_EQ(piece->position(), (Vec2{50, 60}));
    EXPECT_EQ(piece->order(), 3);
    EXPECT_EQ(piece->scaleX(), 1);
    EXPECT_FALSE(isGuiding());
    tap(other->worldPosition());
    EXPECT_EQ(notes.back(), std::to_string(OTHER));
}

TEST_F(GuideLayerTest, AFingerThatRestsOnAButtonOpensNothingBelowTheGuide) {
    // The finger goes down before the guide starts and is lifted during it. Neither half may add
    // up to a click on the button below.
    machine.touches.begin(*machine.stage.running(), 1, other->worldPosition());
    start({{.highLights = {light(PIECE)}, .clickHighLight = true}});
    machine.touches.end(1, other->worldPosition());
    EXPECT_THAT(notes, testing::IsEmpty());
}

TEST_F(GuideLayerTest, ATapGoesNoFurtherThanItShould) {
    // The first step doesn't swallow its tap, yet the button must stay silent because another step
    // follows. The second is the last one and stays silent through isSwallowTouch.
    start({{.opacity = 1, .highLights = {light(PIECE)}, .clickHighLight = true},
           {.opacity = 2, .highLights = {light(PIECE)}, .clickHighLight = true, .isSwallowTouch = true}});
    tapAfterAMoment(*piece);
    EXPECT_EQ(step(), 2);
    tapAfterAMoment(*piece);
    EXPECT_FALSE(isGuiding());
    EXPECT_THAT(notes, testing::ElementsAre("end")) << "the button has heard a tap";
}

TEST_F(GuideLayerTest, EachKindOfStepLeadsOn) {
    start({{.opacity = 1},
           {.opacity = 2, .autoGotoNext = GuideStep::AutoGotoNext{0.5}},
           {.opacity = 3, .clickRects = {{0, 0, 50, 50}}},
           {.opacity = 4, .highLights = {light(9)}, .clickHighLight = true}});
    tapAfterAMoment(*other); // a tap anywhere leads on
    EXPECT_EQ(step(), 2);
    // This tap comes 0.3 seconds into a delay of 0.5 and changes nothing. The next 0.3 seconds
    // complete the delay.
    tapAfterAMoment(*other);
    EXPECT_EQ(step(), 2);
    seconds(0.3);
    EXPECT_EQ(step(), 3);
    // The other button appears at (250, 130), outside the rectangle from (0, 0) to (50, 50). The
    // tap at (20, 20) lies inside.
    tapAfterAMoment(*other);
    EXPECT_EQ(step(), 3);
    tap({20, 20});
    EXPECT_EQ(step(), 4);
    tapAfterAMoment(*other); // nothing is highlighted, so a tap anywhere leads on
    EXPECT_FALSE(isGuiding());
}

TEST_F(GuideLayerTest, AWaitEndsAsSoonAsTheAwaitedPartIsShown) {
    piece->setVisible(false);
    const auto awaited = static_cast<highLightTag::Tag>(PIECE);
    start({{.opacity = 1, .autoGotoNext = GuideStep::AutoGotoNext{.delay = 5, .until = awaited}},
           {.opacity = 2, .highLights = {light(PIECE)}, .clickHighLight = true}});
    // Two of the five seconds pass with the piece hidden. Once it shows, a tenth of a second must
    // suffice, so the delay is just the upper limit.
    seconds(2);
    EXPECT_EQ(step(), 1);
    piece->setVisible(true);
    seconds(0.1);
    EXPECT_EQ(step(), 2);
    tapAfterAMoment(*piece);
    EXPECT_FALSE(isGuiding());
}

TEST_F(GuideLayerTest, ItEndsWithItsSceneOrWhenItIsHidden) {
    start({{.highLights = {light(PIECE)}, .clickHighLight = true}});
    hideGuide();
    EXPECT_EQ(piece->parent(), shelf);
    EXPECT_FALSE(isGuiding());
    tap(piece->worldPosition());
    // A hidden guide doesn't report its end: the notes hold the click and no "end".
    EXPECT_THAT(notes, testing::ElementsAre(std::to_string(PIECE)));

    start({{.highLights = {light(PIECE)}}});
    openScene();
    EXPECT_FALSE(isGuiding());
    // The guide has already gone with its scene, so hiding it again must do nothing, not even call
    // the end handler. The notes still hold the one click from above.
    hideGuide();
    seconds(1);
    EXPECT_THAT(notes, testing::SizeIs(1));
}

TEST_F(GuideLayerTest, TheQuestionBeforeTheEndOfTheGameMakesWay) {
    uiManager().pushUi<ExitGameUI>();
    seconds(1);
    // The inner braces are one step with default values. With a single pair the list would be
    // empty.
    start({{}});
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
    // The back key must not bring the question up again while the guide plays.
    machine.notices.backKey();
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

} // namespace
