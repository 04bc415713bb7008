/*
 * Plays through the life of a city: stages are paid, built and collected, bubbles and rewards are
 * handed out, friends' cities are visited and the diary is read. A test writes building records
 * into the models, opens a city or a window, and then lets time pass while it taps or dispatches
 * events. Building times follow the wall clock, which a test moves itself, so animations and
 * building can run apart. Server answers are held back as stored functions, which lets a window
 * close or a city change between question and answer.
 */
#include "app/scenes/main/livingCity.h"

#include "app/config/cityConfig.h"
#include "app/config/cityStories.h"
#include "app/config/diaryConfig.h"
#include "app/config/guideConfig.h"
#include "app/config/highLightTag.h"
#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/cityFile.h"
#include "app/network/rpcService.h"
#include "app/scenes/main/cityLayer.h"
#include "app/scenes/main/cityScene.h"
#include "app/scenes/main/mainUi.h"
#include "app/ui/city/buildSpeedUpUI.h"
#include "app/ui/city/diaryUI.h"
#include "app/ui/city/fiveLevelOneTipsUI.h"
#include "app/ui/city/storyTipsUI.h"
#include "app/utils/commonUtil.h"
#include "app/utils/helper.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/particles.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

namespace {

class LivingCityTest : public WindowTest {
protected:
    // Opens a new scene each time, so a second call stands for leaving and coming back. The
    // scene's tree owns the city; the pointer is replaced with every call.
    void openCity(int mapId = 1) {
        openScene();
        SceneBase& scene = *sceneManager().getCurrentScene();
        city = root().add(std::make_shared<LivingCity>(mapId, scene));
        city->setPosition({360, 640});
        root().add(std::make_shared<MainUi>(PageRecord{.specifiedMapId = mapId}, scene));
    }
    // Runs frames while the phone's clock goes on as well.
    void pass(double time) {
        // Sixty frames make a second, so pass(20) runs 1200 frames and moves the wall clock by 20
        // seconds in small steps.
        for (int i = 0; i < time * 60; ++i) {
            clock->wall += 1.0 / 60;
            frames(1);
        }
    }
    // Three stars for each level: five levels give 15 stars to build with.
    static void winStars(int levels) {
        for (int level = 1; level <= levels; ++level)
            levelInfo().win(level, 3, 1000);
    }
    // Searches the whole tree below the node and, unlike find in DiaryTest, also counts invisible
    // nodes.
    static bool has(const Node& node, highLightTag::Tag tag) {
        return node.tag == tag ||
               std::ranges::any_of(node.children(), [=](const NodePtr& child) { return has(*child, tag); });
    }
    // Looks the record up at each call, so no reference has to survive when the models are read
    // from disk again.
    static BuildingRecord& house() { return cityBuildInfoHelper().onGetBuildingInfo(1, 1); }

    LivingCity* city = nullptr;
};

// Whatever happens between the steps, a stage must be paid and finished exactly once.
TEST_F(LivingCityTest, AStageIsPaidAndCompletedOnce) {
    struct Case {
        const char* name;
        int stage;
        std::function<void()> between; // happens after the payment
        bool waitsForTap;
    };
    const Case cases[] = {
        {"a short one", 1, [] {}, false},
        {"its time runs out while the stars fly", 1, [&] { clock->wall += 100; }, false},
        {"a long one", 3, [] {}, true},
        {"the player leaves and comes back", 3, [&] { openCity(); }, true},
        {"the clock is set back", 1, [&] { clock->wall -= 1e7; }, false},
        {"a second tap in the panel", 1, [] { CityBuildInfoHelper::delayBuild(1, 1); }, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        // Each case starts from an empty save, or the stars and stages of the previous one would
        // count here too.
        machine.files.remove(machine.files.writable / "usr");
        models().initFromDisk("");
        winStars(5);
        // process counts the finished stages, so stage 3 is the next to be built when it is 2.
        house().process = each.stage - 1;
        openCity();
        // Taken before the payment, so the last check sees whether the price was subtracted
        // exactly once.
        const int stars = cityBuildInfoHelper().getCityStarsNum(1);
        CityBuildInfoHelper::delayBuild(1, 1);
        each.between();
        pass(20);
        // Twenty seconds are enough for a short stage to finish by itself, while a long one stays
        // at 2 until the tap below.
        EXPECT_EQ(house().process, each.waitsForTap ? each.stage - 1 : each.stage);
        // Sent in every case: where the stage has already finished, this extra tap must not add
        // another one.
        eventBus().dispatch(eventType::click_build_complete_button, {.buildingId = 1});
        pass(5);
        EXPECT_EQ(house().process, each.stage);
        EXPECT_FALSE(house().buildStatus);
        EXPECT_EQ(cityBuildInfoHelper().getCityStarsNum(1),
                  stars - cityConfig().getStage(1, 1, each.stage)->costStar);
        uiManager().clean();
    }
}

TEST_F(LivingCityTest, AStageThatWasReadyWaitsForItsTapAtOnce) {
    // Started a million seconds ago, so its time is over before the city opens.
    house() = {.process = 2, .buildStatus = true, .startTime = clock->wall - 1e6};
    openCity();
    frames(3);
    // The tap for building 2 must leave building 1 alone; only its own tap takes it from 2 to 3.
    for (const int tapped : {2, 1}) {
        eventBus().dispatch(eventType::click_build_complete_button, {.buildingId = tapped});
        pass(5);
        EXPECT_EQ(house().process, tapped == 1 ? 3 : 2);
    }
}

// Sites lie so close together that a crew can stand before its neighbour's tick.
TEST_F(LivingCityTest, OneTapOnATickCollectsItWhoeverWorksBesideIt) {
    constexpr Vec2 TICK{0, 160};
    const int cities = static_cast<int>(newCities().cities.size());
    for (int mapId = 1; mapId <= cities; ++mapId) {
        std::vector<BuildingRecord>& buildings = cityBuildInfoHelper().onGetCityInfo(mapId).buildings;
        for (size_t ready = 0; ready < buildings.size(); ++ready) {
            // All sites of the city are busy, so a crew stands at each one; only the site under
            // test has its time behind it.
            for (BuildingRecord& building : buildings)
                building = {.process = 2, .buildStatus = true, .startTime = clock->wall};
            buildings[ready].startTime = clock->wall - 1e6;
            openCity(mapId);
            frames(30);
            // The tap goes to a point on the screen, not to a node, so whatever lies on top there
            // receives it.
            tap(city->above().pointToWorld(city->placeOf(static_cast<int>(ready) + 1) + TICK));
            frames(30);
            // A tap caught by a neighbour that is still building would show up here as an open
            // window.
            EXPECT_TRUE(uiManager().isUiEmpty()) << mapId << ", " << ready + 1;
            pass(4);
            EXPECT_EQ(buildings[ready].process, 3) << mapId << ", " << ready + 1;
            uiManager().clean();
        }
    }
}

TEST_F(LivingCityTest, ASiteShinesBehindItsHouseAndTheGift) {
    for (BuildingRecord& building : cityBuildInfoHelper().onGetCityInfo(1).buildings)
        building = {.process = 1, .buildStatus = true, .startTime = clock->wall};
    openCity();
    const auto& shown = city->above().children();
    const auto gift = std::ranges::find(shown, highLightTag::GIFT_BUBBLE, &Node::tag);
    // The light is a sprite and the first child of its house, so it is drawn before the other
    // parts and lies behind them.
    const auto isLit = [](const NodePtr& house) {
        const auto& parts = house->children();
        return parts.size() > 1 && parts.front()->isVisible() &&
               dynamic_cast<const Sprite*>(parts.front().get());
    };
    // Children are drawn in order, so counting only up to the gift proves that all five lit houses
    // lie behind it.
    EXPECT_EQ(std::count_if(shown.begin(), gift, isLit), 5);
    clock->wall += 1e6;
    pass(5);
    EXPECT_TRUE(std::ranges::none_of(shown, isLit)) << "the crews have left";
}

TEST_F(LivingCityTest, AFinishedCityStillSparklesWhenThePlayerComesBack) {
    const auto sparkles = [this] {
        openCity();
        return std::ranges::any_of(city->children(), [](const NodePtr& child) {
            return dynamic_cast<const Particles*>(child.get()) != nullptr;
        });
    };
    EXPECT_FALSE(sparkles());
    int buildingId = 0;
    // The records are in the order of the configured buildings, so the counter pairs each with its
    // own number of stages.
    for (BuildingRecord& building : cityBuildInfoHelper().onGetCityInfo(1).buildings)
        building.process = static_cast<int>(cityConfig().getCity(1)->buildings[buildingId++].stages.size());
    EXPECT_TRUE(sparkles());
}

// The answer may come when the window has closed, and the city was replaced by one with the other phone's
// houses.
TEST_F(LivingCityTest, TheGiftsBubbleGoesAlsoFromACityThatWasDrawnAnew) {
    for (BuildingRecord& building : cityBuildInfoHelper().onGetCityInfo(1).buildings)
        building.process = 1;
    openScene();
    SceneBase& scene = *sceneManager().getCurrentScene();
    // The search goes through the whole layer, since the city inside it is replaced during the
    // test.
    Node& cities = *root().add(
        std::make_shared<CityLayer>(scene, PageRecord{.specifiedMapId = 1, .maxPlayableMapId = 1}));
    frames(2);
    EXPECT_TRUE(has(cities, highLightTag::GIFT_BUBBLE));
    // The event carries its city: 2 is not the one shown, so no window may open for it.
    eventBus().dispatch(eventType::click_gift_bubble_button, {.mapId = 2});
    EXPECT_TRUE(uiManager().isUiEmpty());
    eventBus().dispatch(eventType::click_gift_bubble_button, {.mapId = 1});
    seconds(1);
    std::function<void()> answer;
    // Keeps the answer instead of giving it, so the test chooses the moment when it arrives.
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (question.method.name == rpc::getCityLevelOneRewardRequest.name)
            answer = question.answer;
    };
    tap(inWindow("panel/okBtn"));
    uiManager().closeAll();
    eventBus().dispatch(eventType::city_rebuilt, 1);
    seconds(1);
    // The city drawn anew still has its gift, because nothing has been answered yet; the answer
    // must then reach this new bubble and not the old one.
    EXPECT_TRUE(has(cities, highLightTag::GIFT_BUBBLE));
    answer();
    seconds(1);
    EXPECT_FALSE(has(cities, highLightTag::GIFT_BUBBLE));
}

TEST_F(LivingCityTest, ASpeedUpIsPaidOnlyWhereItHelps) {
    std::function<void()> answer;
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (question.method.name == rpc::reduceBuildCdRequest.name)
            answer = question.answer;
    };
    // Moves the clock on by a second, so each stage has a start time of its own. In the last case
    // the record looks the same as when the player paid, apart from that time.
    const auto begin = [this] {
        house().buildStatus = true;
        house().startTime = clock->wall += 1;
    };
    const auto end = [] { cityBuildInfoHelper().onEndBuilding(1, 1); };
    const struct {
        const char* name;
        std::function<void()> meanwhile;
        bool isPaid;
    } cases[] = {{"its window is closed", [] { uiManager().clean(); }, true},
                 {"the time is over", [this] { clock->wall += 1'000'000; }, false},
                 {"the stage has ended", end, false},
                 {"the next one has begun", [&] { end(), begin(); }, false}};
    // The first case spends some of this, so the gold is read again at the start of each round.
    addGold(100);
    for (const auto& [name, meanwhile, isPaid] : cases) {
        SCOPED_TRACE(name);
        const int gold = getGold();
        house() = {.process = 1};
        begin();
        const int cost = cityBuildInfoHelper().speedUpPrice(1, 1);
        // With a price of 0, a payment that should not happen would go unnoticed.
        ASSERT_GT(cost, 0);
        uiManager().pushUi<BuildSpeedUpUI>({1, 1});
        seconds(1);
        tap(inWindow("panel/okBtn"));
        // The order is what counts: the tap asks the server, then the situation changes, and only
        // then does the answer come.
        meanwhile();
        answer();
        EXPECT_EQ(getGold(), gold - (isPaid ? cost : 0));
        EXPECT_EQ(house().speedUp, isPaid);
        uiManager().clean();
    }
}

TEST_F(LivingCityTest, ACitysRewardStaysWhenItsWindowIsGone) {
    playerInfo().record.needServerData = false; // otherwise, goods would have to wait for the server
    std::function<void()> answer;
    const int hammer = itemConfig().idEnum("muChui");
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (question.method.name != rpc::getCityLevelOneRewardRequest.name)
            return;
        // The reply has to be filled before the answer is called. The cast relies on the name
        // check above, as other methods may have other reply types.
        auto& reply = static_cast<clientToServerMsg::AwardResponse&>(*question.reply);
        reply.set_orderid("1");
        reply.add_awarditems()->set_itemid(hammer);
        answer = question.answer;
    };
    CityRecord& record = cityBuildInfoHelper().onGetCityInfo(1);
    for (BuildingRecord& building : record.buildings)
        building.process = 1;
    uiManager().pushUi<FiveLevelOneTipsUI>({.mapId = 1});
    seconds(1);
    tap(inWindow("panel/okBtn"));
    uiManager().clean();
    answer();
    // Everything that was only in memory is lost here, so the hammer and the mark in the record
    // must have been saved when the answer came.
    models().initFromDisk(""); // as if the game were killed right afterwards
    EXPECT_EQ(getItemCount(hammer), 1);
    EXPECT_TRUE(cityBuildInfoHelper().onGetCityInfo(1).isLevelOneAward);
}

TEST_F(LivingCityTest, ABubbleGivesWhatItHolds) {
    house().process = 1;
    const int hammer = itemConfig().idEnum("muChui");
    cityBuildInfoHelper().onCreateBubble(1, 1, {.type = BubbleAward::PROP, .itemId = hammer, .count = 1},
                                         true);
    openCity();
    seconds(2);
    tap(city->above().pointToWorld(city->placeOf(1) + bubbleConfig().placeOf(1, 1).offset));
    EXPECT_EQ(getItemCount(hammer), 1);
    // The record is emptied by the tap itself; the frames below let the rest of the animation run
    // with no bubble in it.
    EXPECT_FALSE(house().bubble);
    seconds(2);
}

// While it pops, it can still be tapped.
TEST_F(LivingCityTest, ABubbleThatMadeWayForAStageGivesItsGiftOnce) {
    winStars(5);
    house().process = 1;
    const int hammer = itemConfig().idEnum("muChui");
    cityBuildInfoHelper().onCreateBubble(1, 1, {.type = BubbleAward::PROP, .itemId = hammer, .count = 1},
                                         true);
    openCity();
    seconds(2);
    CityBuildInfoHelper::delayBuild(1, 1);
    // Stops within a tenth of a second after the record loses its bubble, so the tap below still
    // falls into the popping. The limit of 3 seconds ends the loop if that never happens.
    for (double time = 0; time < 3 && house().bubble; time += 0.1)
        pass(0.1);
    EXPECT_EQ(getItemCount(hammer), 1);
    tap(city->above().pointToWorld(city->placeOf(1) + bubbleConfig().placeOf(1, 1).offset));
    EXPECT_EQ(getItemCount(hammer), 1);
}

TEST_F(LivingCityTest, BubblesGrowInAllOpenCities) {
    for (const int mapId : {1, 2, 3})
        cityBuildInfoHelper().onGetBuildingInfo(mapId, 1).isActiveBubble = true;
    openScene();
    // City 3 is in front, yet the records of 1 and 2 must get their bubbles as well.
    const PageRecord page{.specifiedMapId = 3, .maxPlayableMapId = 3};
    root().add(std::make_shared<CityLayer>(*sceneManager().getCurrentScene(), page));
    seconds(1.5);
    for (const int mapId : {1, 2, 3})
        EXPECT_TRUE(cityBuildInfoHelper().onGetBuildingInfo(mapId, 1).bubble) << mapId;
}

TEST_F(LivingCityTest, AVisitShowsTheFriendsCitiesAndLeavesEverythingAsItWas) {
    openCity();
    Scene* const home = machine.stage.running();
    // A friend without any passed level, one with a few and one with very many must all open.
    for (const int maxPassedLevelId : {0, 16, 420}) {
        std::vector<CityRecord> cities = newCities().cities;
        cities[0].buildings[0].process = 3;
        CityScene::visit(maxPassedLevelId, cities);
        seconds(1);
        EXPECT_NE(machine.stage.running(), home);
        EXPECT_TRUE(getChildByName(*machine.stage.running(), "cityName")) << "where am I?";
        EXPECT_TRUE(CityScene::leave());
        // The same scene object has to run again, not a new one that looks like it.
        EXPECT_EQ(machine.stage.running(), home);
    }
    // Without a visit there is nothing to leave, and the friend's three stages must not have
    // reached the player's own house.
    EXPECT_FALSE(CityScene::leave());
    EXPECT_EQ(house().process, 0);
}

// ---- The diary ----

class DiaryTest : public LivingCityTest {
protected:
    // A negative way moves the finger to the left, which turns to the next page.
    void swipe(double way) {
        machine.touches.begin(*machine.stage.running(), 1, {360, 640});
        machine.touches.move(1, {360 + way, 640});
        machine.touches.end(1, {360 + way, 640});
    }
    // Goes depth first and returns the first node of that name, passing over invisible children
    // with all that is below them. Callers dereference the result, so the node has to be there.
    static Node* find(Node& root, std::string_view name) {
        if (root.name == name)
            return &root;
        for (const NodePtr& child : root.children())
            if (Node* const found = child->isVisible() ? find(*child, name) : nullptr)
                return found;
        return nullptr;
    }
    // The diary must be the top window, since the cast takes the first child of its pages for the
    // book.
    int page() const {
        return static_cast<DiaryBook&>(
                   *part(uiManager().getTopUI().ui->view(), "diaryMain/pages").children()[0])
            .currentPage();
    }
};

TEST_F(DiaryTest, PagesTurnUnderTheFinger) {
    winStars(15);
    uiManager().pushUi<DiaryUI>({.mapId = 1});
    seconds(1);
    EXPECT_EQ(page(), 0);
    swipe(100); // the first page can't be turned back
    seconds(2);
    EXPECT_EQ(page(), 0);
    swipe(-100);
    seconds(0.3);
    // A swipe in the same direction counts even during a turn, while the opposite one after it has
    // no effect, so the book ends at page 2 and not at 1.
    swipe(-100); // while the first page is still turning
    seconds(0.3);
    swipe(100); // turning back has to wait
    seconds(2);
    EXPECT_EQ(page(), 2);
    swipe(100);
    seconds(2);
    EXPECT_EQ(page(), 1);

    // The second finger lies still and is lifted last; the swipe of the first one must count all
    // the same.
    machine.touches.begin(*machine.stage.running(), 1, {360, 640});
    machine.touches.begin(*machine.stage.running(), 2, {640, 200}); // the ball of the thumb
    machine.touches.move(1, {260, 640});
    machine.touches.end(1, {260, 640});
    machine.touches.end(2, {640, 200});
    seconds(2);
    EXPECT_EQ(page(), 2);
}

TEST_F(DiaryTest, TheRewardOfAGroupOfStoriesComesOnce) {
    winStars(3);
    // The reward becomes available only through the stories, so all of the first group are
    // activated.
    for (const Story& story : cityStories().groupsOf(1)[0].stories)
        cityBuildInfoHelper().onActiveStory(1, story.globalId);
    EXPECT_EQ(cityBuildInfoHelper().onGetDiaryAwardCount(), 1);
    const int silver = getSilver(), leaves = itemConfig().idEnum("lvYeZi");
    int award = 0;
    // Leaves are counted as silver, so only their part of the awards shows up in getSilver.
    for (const AwardItem& each : cityStories().groupsOf(1)[0].awards)
        award += each.itemId == leaves ? each.count : 0;
    // Two openings with two taps each make four attempts, of which one may pay.
    for (int opening = 0; opening < 2; ++opening) {
        uiManager().pushUi<DiaryUI>({.mapId = 1, .isShowStory = true});
        seconds(1);
        Node& gift = *find(uiManager().getTopUI().ui->view(), "icon"); // the reward of the first group
        tap(gift);
        tap(gift);
        seconds(3);
        uiManager().clean();
    }
    EXPECT_EQ(getSilver(), silver + award);
    EXPECT_EQ(cityBuildInfoHelper().onGetDiaryAwardCount(), 0);
}

TEST_F(DiaryTest, ATapReadsAStoryOrTellsWhereItIsFound) {
    winStars(3);
    const auto tapFirst = [this] {
        uiManager().pushUi<DiaryUI>({.mapId = 1, .isShowStory = true});
        seconds(1);
        tap(*find(*find(uiManager().getTopUI().ui->view(), "container"), "tap"));
    };
    tapFirst();
    // The hint for an unknown story is not a window: the diary stays on top, and the text is found
    // in the last child of the running scene.
    EXPECT_EQ(uiManager().getTopUI().moduleName, DiaryUI::modulePath);
    EXPECT_EQ(part<Label>(*machine.stage.running()->children().back(), "panel/text").text(),
              getStr("story_where"));
    uiManager().clean();
    cityBuildInfoHelper().onActiveStory(1, cityStories().groupsOf(1)[0].stories[0].globalId);
    tapFirst();
    EXPECT_EQ(uiManager().getTopUI().moduleName, StoryTipsUI::modulePath);
}

TEST_F(DiaryTest, TheListOfStoriesStaysWhereItIsWhenAHouseIsFinished) {
    winStars(3);
    uiManager().pushUi<DiaryUI>({.mapId = 1, .isShowStory = true});
    seconds(1);
    const auto list = [this] {
        return std::static_pointer_cast<ScrollView>(
            find(uiManager().getTopUI().ui->view(), "container")->shared_from_this());
    };
    // Holding the old list keeps it alive after it is replaced, so the new one can't get the same
    // address and pass for it.
    const auto old = list();
    old->jumpToPercent(60);
    const Vec2 place = old->innerPosition(), finger = old->worldMiddle();
    // The finger stays down while the house is finished; the list may be exchanged only after it
    // is lifted, and then has to stand at the same place.
    machine.touches.begin(*machine.stage.running(), 1, finger);
    house().process = 1;
    eventBus().dispatch(eventType::update_city_stars);
    seconds(1);
    EXPECT_EQ(list(), old) << "the finger holds it";
    machine.touches.end(1, finger);
    seconds(1);
    EXPECT_NE(list(), old);
    EXPECT_EQ(list()->innerPosition(), place);
}

TEST_F(DiaryTest, NobodyLeavesANewRecordBeforeItIsWritten) {
    winStars(15);
    const auto& records = diaryConfig().getCity(1)->records;
    const auto record = std::ranges::find_if(records, &DiaryRecord::isBranch);
    // The building gets the very level that the record belongs to, so the diary opens on an entry
    // that has just become due.
    cityBuildInfoHelper().onGetBuildingInfo(1, record->buildingId).process = record->buildingLevel;
    uiManager().pushUi<DiaryUI>({.mapId = 1,
                                 .isAutoOpen = true,
                                 .buildingId = record->buildingId,
                                 .buildingLevel = record->buildingLevel});
    const int opened = page();
    const Node& close = *find(uiManager().getTopUI().ui->view(), "closeBtn");
    // Twelve rounds of 0.1 seconds try to close and to turn for 1.2 seconds; the page must stay,
    // and a second later the same button has to work.
    for (int time = 0; time < 12; ++time) {
        tap(close);
        swipe(-100);
        seconds(0.1);
    }
    EXPECT_EQ(page(), opened);
    seconds(1);
    tap(close);
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

TEST_F(DiaryTest, NewPhotosTurnRoundAndNoTouchStaysBlocked) {
    winStars(3);
    house().process = 3;
    cityBuildInfoHelper().onGetCityInfo(1).newCompletedBuildings = {1};
    uiManager().pushUi<DiaryUI>({.mapId = 1});
    // Short enough to be still inside the animation, during which touches are blocked.
    seconds(0.6);
    EXPECT_TRUE(machine.touches.isBlocked());
    uiManager().clean(); // in the middle of the animation
    EXPECT_FALSE(machine.touches.isBlocked());
    // The new buildings count as shown although the animation was cut off.
    EXPECT_TRUE(cityBuildInfoHelper().onGetCityInfo(1).newCompletedBuildings.empty());
}

} // namespace
