// The windows of friends, mail and settings, with the friends and the mail that the test servers make up.
#include "app/boot/bootloader.h"
#include "app/config/itemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/days/bulletinInfo.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "app/screens/uiManager.h"
#include "app/ui/bulletin/bulletinUI.h"
#include "app/ui/friend/addUI.h"
#include "app/ui/friend/deleteUI.h"
#include "app/ui/friend/friendUI.h"
#include "app/ui/friend/listUI.h"
#include "app/ui/friend/noFriendUI.h"
#include "app/ui/friend/searchUI.h"
#include "app/ui/mail/mailUI.h"
#include "app/ui/setting/changeNameUI.h"
#include "app/ui/setting/settingUI.h"
#include "app/ui/strength/askForStrengthUI.h"
#include "app/ui/strength/receiveStrengthUI.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"
#include "tools/windowStates/oddPlayers.h"
#include "tools/windowStates/windowStates.h"

#include <fmt/format.h>

namespace {

constexpr size_t FRIENDS = 190;

// Turns the made-up players into friend records. resize makes the count exact: a longer list is
// cut to FRIENDS and a shorter one is filled up with default records.
std::vector<FriendRecord> manyFriends() {
    std::vector<FriendRecord> friends = friendRecordsOf(oddPlayers());
    friends.resize(FRIENDS);
    return friends;
}

// Returns a function that adds the friends and then pushes the window, so that the window finds
// them when it is built. Nothing happens until the state opens; arguments is copied into the
// lambda because the caller's object is gone by then.
template <typename Window>
std::function<void()> withFriends(const typename Window::Arguments& arguments = {}) {
    return [arguments] {
        friendHelper().addFriend(manyFriends());
        uiManager().pushUi<Window>(arguments);
    };
}

// A plain function, so that its name alone, as in open<FriendUI>, can stand in a table as the
// action of a state. It sets up no data of its own.
template <typename Window>
void open() {
    uiManager().pushUi<Window>();
}

// Makes count mails and opens the window on them. The index starts at 1, so player 0 is skipped
// and the list of players needs more than count entries: 31 for the energy state with its 30
// mails.
std::function<void()> withMail(MailType type, int count) {
    return [=] {
        const auto players = oddPlayers();
        std::vector<MailRecord> mails;
        for (int i = 1; i <= count; ++i) {
            const auto& player = players[static_cast<size_t>(i)];
            // Mixes two kinds in the energy list: with GIVE_STRENGTH, even mails become requests,
            // so 30 mails give 15 of each kind. Other types stay as they are.
            const bool isEnergy = type == MailType::GIVE_STRENGTH && i % 2 == 0;
            MailRecord& mail = mails.emplace_back(MailRecord{i, isEnergy ? MailType::ASK_FOR_STRENGTH : type,
                                                             i, player.nickname(), player.headimage(),
                                                             player.maxpassedlevelid(), player.totalstar()});
            mail.content = i == 2 ? "Hello!"
                           : i == 4 ? "Hello! 🎉\n\nWe are sorry for the long outage. Here is a gift for you."
                                    : "Thank you for playing! A little something for the journey.";
            // Mail 3 is the one without a gift. The others carry an amount that grows with the
            // index, from 500 in mail 1 to 15'000 in mail 30.
            if (i != 3)
                mail.showItems = {{itemConfig().idEnum("lvYeZi"), 500 * i}};
        }
        mailHelper().setMails(mails);
        uiManager().pushUi<MailUI>();
    };
}

} // namespace

WindowStates friendStates() {
    return {{"190 friends", withFriends<FriendUI>()}, {"none", open<FriendUI>}};
}

WindowStates friendListStates() {
    return {{"190 friends", withFriends<ListUI>()}};
}

WindowStates deleteFriendStates() {
    return {{"190 friends", withFriends<DeleteUI>()}, {"none", open<DeleteUI>}};
}

WindowStates addFriendStates() {
    const auto recommended = [](size_t count) {
        return [count] {
            rpcService().standIn = [count](const RpcService::Question& question) {
                // Takes players 1, 4, 7 and so on; with count 10 the last is player 28. For
                // another kind of reply the cast gives null and the block is skipped.
                if (auto* const reply =
                        dynamic_cast<clientToServerMsg::RecommendFriendResponse*>(question.reply.get()))
                    for (size_t i = 0; i < count; ++i)
                        *reply->add_players() = oddPlayers()[i * 3 + 1];
                // Every second one of the recommended players goes into this answer: with count 10
                // these are players 1, 7, 13, 19 and 25.
                if (auto* const reply =
                        dynamic_cast<clientToServerMsg::AddFriendResponse*>(question.reply.get()))
                    for (size_t i = 0; i < count; i += 2)
                        *reply->add_info() = oddPlayers()[i * 3 + 1];
                // Requests of other kinds are answered too, with the reply left as it came.
                if (question.reply)
                    question.answer();
            };
            uiManager().pushUi<AddUI>();
        };
    };
    // Opens the window first and taps afterwards, since tapLater hangs on the scene that is
    // current when it is called.
    const auto added = [show = recommended(10)] {
        show();
        tapLater(0.7, {500, 274});
    };
    return {{"recommended", recommended(10)},
            {"added", added},
            {"nobody new", recommended(0)},
            {"without a network", open<AddUI>}};
}

WindowStates noFriendStates() {
    return {{"", [] { uiManager().pushUi<NoFriendUI>({getStr("mail_gift_tips_4")}); }}};
}

WindowStates searchFriendStates() {
    return {{"", open<SearchUI>}};
}

WindowStates mailStates() {
    return {{"energy", withMail(MailType::GIVE_STRENGTH, 30)},
            {"requests", withMail(MailType::ADD_FRIEND, 12)},
            {"news", withMail(MailType::GM, 15)},
            {"empty", open<MailUI>}};
}

WindowStates settingStates() {
    return {{"a new player", open<SettingUI>}, {"the longest name", [] {
                                                    accountInfo().setAccountId(1234567);
                                                    playerInfo().record.nickname = "WMWMWMWMWMWMWMW";
                                                    playerInfo().setMusicState(false);
                                                    uiManager().pushUi<SettingUI>();
                                                }}};
}

WindowStates changeNameStates() {
    return {{"", open<ChangeNameUI>}};
}

WindowStates bulletinStates() {
    return {{"news",
             [] {
                 // The version is asked for when the state opens, so the bulletin carries whatever
                 // version the bootloader reports.
                 bulletinInfo().setDocument(
                     fmt::format("<all><bulletin versionId=\"{}\">Twelve new levels wait in Paris.\nSee you "
                                 "there!</bulletin></all>",
                                 bootloader().getVersion().text()));
                 uiManager().pushUi<BulletinUI>();
             }},
            {"none", open<BulletinUI>}};
}

WindowStates receiveStrengthStates() {
    const auto with = [](bool isItTime, bool wasReceived) {
        return [=] {
            receiveStrengthHelper().setState(isItTime, wasReceived);
            uiManager().pushUi<ReceiveStrengthUI>();
        };
    };
    const auto abroad = [=] {
        // With whole seconds, the division drops the time of day: 100'000 becomes 86'400. Adding
        // 23'400 then gives half past six on that day.
        taskInfoStatistics().setDay(1, engine().clock->seconds() / 86400 * 86400 + 23'400);
        with(true, false)();
    };
    return {{"now", with(true, false)},
            {"received", with(true, true)},
            {"later", with(false, false)},
            {"while the hours are known", abroad}};
}

WindowStates askForStrengthStates() {
    AskForStrengthUI::Arguments arguments;
    // The ids run from 1 to 190, because manyFriends returns exactly FRIENDS records. They are
    // collected when the table of states is made, while the friends are added only when the state
    // opens.
    for (int64_t accountId = 1; accountId <= std::ssize(manyFriends()); ++accountId)
        arguments.accountIds.push_back(accountId);
    return {{"190 friends", withFriends<AskForStrengthUI>(arguments)}};
}
