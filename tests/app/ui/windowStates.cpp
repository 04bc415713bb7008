#include "tools/windowStates/windowStates.h"
#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/citySync.h"
#include "app/models/city/journey.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/offers/shopHelper.h"
#include "app/network/rpcService.h"
#include "engine/controls/button.h"
#include "engine/text/fonts.h"
#include "engine/text/label.h"
#include "engine/text/utf8.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowLook.h"
#include "tests/app/ui/windowTest.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

using clientToServerMsg::GetStoreInfoResponse, clientToServerMsg::SynchronizeCityInfoResponse;

namespace {

struct Case {
    std::string_view modulePath;
    WindowState state;
};

std::vector<Case> allCases() {
    std::vector<Case> cases;
    for (const WindowStatesOf& window : allWindowStates())
        for (const WindowState& state : window.make())
            cases.push_back({window.modulePath, state});
    return cases;
}

// Without this, GoogleTest prints the bytes of a case.
void PrintTo(const Case& shown, std::ostream* out) {
    *out << shown.modulePath << ", " << shown.state.name;
}

// ---- What may change while a window is open ----

// Lets the servers send the store again, after `change` has been applied to each of its rows.
void changeStore(const std::function<void(SellConfig&)>& change) {
    const auto usual = rpcService().standIn;
    rpcService().standIn = [&](const RpcService::Question& question) {
        auto* const store = dynamic_cast<GetStoreInfoResponse*>(question.reply.get());
        for (SellConfig row : shopHelper().item) {
            change(row);
            GetStoreInfoResponse::StoreItem& sold = *store->add_item();
            sold.set_itemid(row.itemId);
            sold.set_storetype(static_cast<int>(row.storeType));
            sold.set_buytype(static_cast<int>(row.buyType));
            sold.set_realprice(row.realPrice);
            sold.set_originalprice(row.originalPrice);
            sold.set_discount(row.discount);
            sold.set_limitcount(row.limitCount);
            sold.set_issupportedsms(row.isSupportedSms);
            for (const AwardItem& award : row.award) {
                commonMessage::AwardItem& told = *sold.add_award();
                told.set_itemid(award.itemId);
                told.set_count(award.count);
            }
        }
        question.answer();
    };
    shopHelper().sync();
    rpcService().standIn = usual;
}

// Lets another phone finish one more stage of each house.
void buildOnAnotherPhone() {
    const auto usual = rpcService().standIn;
    rpcService().standIn = [](const RpcService::Question& question) {
        auto& reply = dynamic_cast<SynchronizeCityInfoResponse&>(*question.reply);
        for (int cityId = 1; cityId <= lastOpenCity(); ++cityId) {
            SynchronizeCityInfoResponse::City& city = *reply.add_cities();
            city.set_cityid(cityId);
            city.set_cityprogress(cityBuildInfoHelper().getCityProgress(cityId) + 5);
            for (const BuildingRecord& building : cityBuildInfoHelper().onGetCityInfo(cityId).buildings) {
                clientToServerMsg::CityBuild& house = *city.add_builds();
                house.set_buildid(city.builds_size());
                house.set_level(building.process + 1);
            }
        }
        question.answer();
    };
    CitySync::sync(true);
    rpcService().standIn = usual;
}

constexpr std::string_view USEFUL[] = {"jia5Bu",           "jia3Bu",  "houTui",  "chongPai",
                                       "shengChengZhaDan", "muChui",  "huoJian", "jiaoHuan",
                                       "xiaoTi",           "zhongTi", "daTi"};

void receive(std::string_view codename, int count) {
    receiveItems(newBagItem({{itemConfig().idEnum(codename), count}}, ItemEvent::LEVEL_SUCCESS));
}

std::vector<FriendRecord> twoFriends() {
    return {{9'000'001, "Mia", 2, 40, 90, true}, {9'000'002, "小雨", 3, 12, 30, false}};
}

struct Change {
    std::string_view name;
    void (*happen)(ManualClock& clock);
    double settles = 3.5; // seconds until rewards have landed, and counters stand still
};
constexpr Change CHANGES[] = {
    {"nothing", [](auto&) {}},
    {"a sale begins",
     [](auto&) {
         changeStore([](SellConfig& row) {
             row.discount = 50;
             row.realPrice = (row.realPrice + 1) / 2;
         });
     }},
    {"the sale ends",
     [](auto&) {
         changeStore([](SellConfig& row) {
             row.discount = 100;
             row.realPrice = row.originalPrice = row.realPrice * 2;
         });
     }},
    {"the player receives items",
     [](auto&) {
         for (const std::string_view item : USEFUL)
             receive(item, 2);
     }},
    {"the player uses up all items",
     [](auto&) {
         for (const std::string_view item : USEFUL)
             useItem(itemConfig().idEnum(item), 100);
     }},
    {"gold and silver arrive",
     [](auto&) {
         receive("jinYeZi", 3000);
         receive("lvYeZi", 90'000);
     }},
    {"friends come", [](auto&) { friendHelper().addFriend(twoFriends()); }},
    {"a friend goes", [](auto&) { friendHelper().deleteFriend({twoFriends().front().accountId}); }},
    {"energy arrives", [](auto&) { receive("tiLi", 40); }},
    {"unlimited energy begins, and ends meanwhile", [](auto&) { receive("unlimitStreng", 1); }},
    {"unlimited energy begins", [](auto&) { receive("unlimitStreng", 3600); }},
    {"more stars are won on another phone",
     [](auto&) {
         for (const auto& [levelId, detail] : std::map(levelInfo().getAllLevelDetail()))
             if (LevelInfo::isLevelPassed(detail))
                 levelInfo().win(levelId, 3, detail.score);
     }},
    {"more houses are built on another phone", [](auto&) { buildOnAnotherPhone(); }},
    {"midnight", [](ManualClock& clock) { clock.advance(86'400); }, 5.5}, // noticed within five seconds
};

// ---- Each window in each state ----

class WindowStateTest : public WindowTest, public testing::WithParamInterface<Case> {
protected:
    WindowStateTest() : WindowTest(SystemKind::ANDROID) {}

    static bool isOpen() { return uiManager().getTopUI().moduleName == GetParam().modulePath; }
    // Opens the window on top anew, with the same arguments.
    static void reopen() {
        const WindowClass window = *uiManager().getTopUI().window;
        const NodePtr old = uiManager().getTopUI().ui->view().shared_from_this();
        uiManager().clean();
        old->removeFromParent();
        letChanceOfferFilm();
        uiManager().pushUi(window);
    }
};

// Players write their names in all scripts, and some of them can't be shown.
void expectTexts(const Node& node) {
    const auto* const label = dynamic_cast<const Label*>(&node);
    const auto* const button = dynamic_cast<const Button*>(&node);
    const std::string text = label ? label->text() : button ? button->title() : "";
    EXPECT_NE(text, "nil") << node.name;
    for (const char32_t character : charactersOf(text))
        EXPECT_TRUE(character == '\n' || engine().fonts.typeface(TextStyle().font).has(character))
            << node.name << " shows a box in " << text;
    for (const NodePtr& child : node.children())
        expectTexts(*child);
}

// The fixture fails when the log reports missing parts or pictures.
TEST_P(WindowStateTest, IsWholeInBothLanguages) {
    for (const LanguageType language : {LanguageType::ENGLISH, LanguageType::CHINESE}) {
        languageConfig().setLanguage(language);
        openScene();
        GetParam().state.open();
        seconds(1);
        ASSERT_EQ(uiManager().getTopUI().moduleName, GetParam().modulePath);
        expectTexts(uiManager().getTopUI().ui->view());
    }
}

// Whoever looks at a window must not be misled by what it has read when it opened.
TEST_P(WindowStateTest, ShowsTheSameAsIfItWereOpenedAnew) {
    constexpr double OPENING = 1.5; // seconds
    const auto look = [] { return lookOf(uiManager().getTopUI().ui->view()); };
    GetParam().state.open();
    seconds(OPENING);
    std::set<std::string> restless; // what moves, or what the player has done in this state
    for (const Change& change : CHANGES) {
        SCOPED_TRACE(change.name);
        if (isOpen())
            change.happen(*clock);
        seconds(change.settles);
        if (!isOpen())
            break; // there was nothing left to show
        const WindowLook was = look();
        reopen();
        seconds(OPENING);
        ASSERT_TRUE(isOpen());
        if (&change != CHANGES) {
            EXPECT_THAT(differenceOf(was, look(), restless), testing::IsEmpty());
            continue;
        }
        // As long as the changes after it take.
        for (int moment = 0; moment < 14 && isOpen(); ++moment, seconds(0.6))
            restless.merge(differenceOf(was, look()));
        if (!isOpen()) { // it closes by itself when nobody taps
            openScene();
            GetParam().state.open();
            seconds(OPENING);
        }
    }
}

// Finds everything that can be tapped. Of a long list with equal rows, only the first two are tapped.
void findControls(Node& node, std::vector<Control*>& found) {
    if (!node.isVisible())
        return;
    auto* const control = dynamic_cast<Control*>(&node);
    if (control && control->isTouchEnabled() && control->isEnabled() &&
        std::ranges::count(found, node.name, &Node::name) < 2)
        found.push_back(control);
    for (const NodePtr& child : node.children())
        findControls(*child, found);
}

// When the servers bind the phone's guest to a player, the guest's data take the place of those that the
// window shows. Nothing in it may still use the old ones.
TEST_P(WindowStateTest, OutlivesTheDataThatItShows) {
    constexpr int COUNTS = 70; // seconds; some windows count minutes
    GetParam().state.open();
    seconds(GetParam().state.rest);
    models().onNewFacebookId([] {});
    machine.files.finish(machine.files.writable);
    for (int second = 0; second < COUNTS; ++second)
        machine.advance(1);
    std::vector<Control*> controls;
    if (isOpen())
        findControls(uiManager().getTopUI().ui->view(), controls);
    std::vector<Vec2> places;
    std::ranges::transform(controls, std::back_inserter(places), &Control::worldMiddle);
    for (const Vec2 place : places)
        if (isOpen()) {
            tap(place);
            seconds(0.5);
        }
}

INSTANTIATE_TEST_SUITE_P(AllWindows, WindowStateTest, testing::ValuesIn(allCases()));

// ---- Taps ----

class WindowTapTest : public WindowTest, public testing::WithParamInterface<std::string_view> {
protected:
    // Whatever the player has chosen must stay so when the window is told that something may have changed.
    void expectThatItStays(std::string_view tapped) {
        const NodePtr view = uiManager().getTopUI().ui->view().shared_from_this();
        const auto choice = [&] {
            WindowLook look = lookOf(*view);
            std::erase_if(look, [](const SeenThing& thing) { return thing.what.starts_with("picture"); });
            return look; // without pictures, some of which move
        };
        const WindowLook before = choice();
        for (const auto& change : {eventType::update_item_count, eventType::shop_config_update,
                                   eventType::update_max_strength, eventType::fresh_task_status})
            eventBus().dispatch(change);
        frames(2);
        EXPECT_THAT(differenceOf(before, choice()), testing::IsEmpty()) << "after a tap on " << tapped;
    }
};

// A tip or a window that opens after a tap may lack parts as well.
TEST_P(WindowTapTest, EveryControlTakesOne) {
    const auto window = std::ranges::find(allWindowStates(), GetParam(), &WindowStatesOf::modulePath);
    size_t tapped = 0;
    for (;; ++tapped) {
        if (uiManager().getTopUI().moduleName != GetParam()) {
            openScene();
            window->make().front().open();
            seconds(1);
        }
        std::vector<Control*> controls;
        findControls(uiManager().getTopUI().ui->view(), controls);
        if (tapped >= controls.size())
            break;
        const std::string name = controls[tapped]->name;
        tap(*controls[tapped]);
        seconds(0.7);
        const auto isOpen = [] { return uiManager().getTopUI().moduleName == GetParam(); };
        if (isOpen() && (name == "close" || name == "closeBtn" || name == "btnClose")) {
            seconds(2); // one of them gives its gift first
            EXPECT_FALSE(isOpen()) << name << " doesn't close the window";
        }
        if (isOpen())
            expectThatItStays(name);
    }
    EXPECT_GT(tapped, 0);
}

INSTANTIATE_TEST_SUITE_P(AllWindows, WindowTapTest, testing::ValuesIn(allWindows()));

// The tests above open no others.
TEST(WindowStates, AreListedForEveryWindow) {
    const std::regex pattern(R"re(modulePath = "([\w.]+)")re");
    for (const auto& file : std::filesystem::recursive_directory_iterator("app/ui")) {
        std::stringstream content;
        content << std::ifstream(file.path()).rdbuf();
        const std::string text = content.str();
        if (std::smatch found; std::regex_search(text, found, pattern))
            EXPECT_THAT(allWindows(), testing::Contains(found[1].str()));
    }
}

} // namespace
