/*
 * Keeps a copy of the sorted friend list and builds the rows from it. A refresh compares that copy
 * with the current list and rebuilds on a difference. A row's button asks the server for that
 * friend's cities, and the reply, turned into city records by citiesOf, opens the visit.
 */
#include "app/ui/friend/friendUI.h"

#include "app/config/cityConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/city/cityFile.h"
#include "app/network/rpcService.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/friend/addUI.h"
#include "app/ui/friend/deleteUI.h"
#include "app/ui/friend/playerRows.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

using namespace clientToServerMsg;

namespace {

// Cities and buildings that the tables don't know are left out.
std::vector<CityRecord> citiesOf(const GetFriendCityInfoResponse& reply) {
    // Starts from new cities and overwrites the buildings that the reply names, so the others keep
    // their initial state. Ids count from 1: building 3 of city 2 goes to building index 2 of city
    // index 1.
    std::vector<CityRecord> cities = newCities().cities;
    for (const auto& city : reply.cities())
        for (const CityBuild& build : city.builds())
            if (const auto building = buildingOf(city.cityid(), build))
                cities[static_cast<size_t>(city.cityid()) - 1]
                    .buildings[static_cast<size_t>(build.buildid()) - 1] = *building;
    return cities;
}

} // namespace

void FriendUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    for (const auto* add : {"add", "noFriendTip_btn"})
        pairClickEvent(child(add), [] { uiManager().pushUi<AddUI>(); });
    pairClickEvent(child("del"), [] { uiManager().pushUi<DeleteUI>(); });
    child<Label>("noFriendTip").setText(getStr("friend_ui_tips_2"));
    rows.emplace(child<ScrollView>("scrollView"));
    fill();
}

void FriendUI::refresh() {
    if (friendHelper().getSortedFriendList() != friends)
        fill();
}

// The stored list is replaced first, because makeRow reads it by index while the rows are filled.
// With no friends, the "nofriend" page takes the place of the list.
void FriendUI::fill() {
    friends = friendHelper().getSortedFriendList();
    child<Node>("nofriend").setVisible(friends.empty());
    child<Node>("nomal").setVisible(!friends.empty());
    rows->fill(friends.size(), {.cell = child("friend").size(), .space = 9},
               [this](size_t index) { return makeRow(friends[index]); });
}

NodePtr FriendUI::makeRow(const FriendRecord& player) {
    const NodePtr row = child("friend").copy();
    row->setVisible(true);
    showPlayer(*row, player.headImage, player.nickname);
    auto& stage = part<Label>(*row, "stage");
    stage.setText(languageConfig().getString("friend_ui_tips_1", player.maxPassedLevelId));
    stage.setVisible(player.isTwoWayFriend);
    part<Label>(*row, "buildnum/num").setText(std::to_string(player.totalCityProgress));
    auto& button = part<Button>(*row, "turnToFriend");
    // The handler takes a copy of the player, as a later fill replaces the vector behind the
    // reference. The button belongs to the same row as its handler, so a reference is enough
    // there.
    pairClickEvent(button, [this, player, &button] { visit(player, button); });
    return row;
}

void FriendUI::visit(const FriendRecord& player, Control& button) {
    GetFriendCityInfoRequest request;
    request.set_accountid(player.accountId);
    // The callback holds on to what showWaiting returns, so that lasts until the callback itself
    // is dropped.
    const auto onReply = [waiting = showWaiting(button), player](const GetFriendCityInfoResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::SUCCESS)
            sceneManager().ways.visitFriend(player.maxPassedLevelId, citiesOf(reply));
        else
            showTextTip(getStr("noNetwork"));
    };
    life.ask(rpc::getFriendCityInfoRequest, request, uiManager().unlessLeft(onReply));
}
