#include "app/ui/star/getStarAwardUI.h"

#include "app/config/itemConfig.h"
#include "app/config/starAwardConfig.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/levels/starAwardHelper.h"
#include "app/models/syncHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/commonUI.h"
#include "app/ui/panels/storageFullUI.h"
#include "app/ui/star/getMoreStarUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/image.h"
#include "engine/controls/percentBar.h"
#include "engine/engine.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

using namespace clientToServerMsg;

void GetStarAwardUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("ok"), [this] { press(); });
    updateStarAwardUI();
}

void GetStarAwardUI::onRemoved() {
    if (removeTip)
        removeTip();
}

void GetStarAwardUI::refresh() {
    if (levelInfo().getTotalStar() != shownStars || getNextAwardStarNum() != shownAward)
        updateStarAwardUI();
}

void GetStarAwardUI::updateStarAwardUI() {
    constexpr double ABOVE = 32;
    const auto& [starNum, award] = getNextAwardConfig();
    const int stars = levelInfo().getTotalStar(), missing = starNum - stars;
    shownStars = stars;
    shownAward = starNum;
    auto& bar = child<PercentBar>("bar");
    bar.setPercent(100.0 * stars / std::max(starNum, 1));
    part<Label>(bar, "text").setText(fmt::format("{}/{}", stars, starNum));

    auto& image = child<Image>("itemImage");
    if (removeTip)
        removeTip();
    removeTip = nullptr;
    if (const ItemRow* const item = itemConfig().getById(award.itemId)) {
        image.setPicture(item->icon);
        removeTip = createTips(image, createItemTip(award.itemId), child<Node>("panel"), {0, ABOVE});
    }
    part<Label>(image, "count").setText(fmt::format("X{}", award.count));

    child<Node>("getTip").setVisible(missing <= 0);
    child<Node>("remainStar").setVisible(missing > 0);
    part<Label>(child<Node>("remainStar"), "count").setText(std::to_string(missing));
    part<Label>(child("ok"), "text")
        .setText(getStr(missing > 0 ? "get_star_award_tips_1" : "get_star_award_tips_2"));
}

void GetStarAwardUI::press() {
    engine().touches.ignoreSecondTap(); // whoever taps twice claims once
    if (getNextAwardStarNum() > levelInfo().getTotalStar())
        uiManager().pushUi<GetMoreStarUI>({}, {.hideOld = true});
    else
        claim();
}

void GetStarAwardUI::claim() {
    // The server must know the player's stars first. Its answer also says which award is next.
    syncHelper().syncWatched(life.whileOpen([this, waiting = showWaiting(child("ok"))](ErrorCode code) {
        updateStarAwardUI();
        if (code == ErrorCode::IO_ERROR && playerInfo().isStorageFull())
            uiManager().pushUi<StorageFullUI>();
        else if (code == ErrorCode::IO_ERROR)
            showTextTip(getStr("noNetwork"));
        else if (canGetAward())
            ask();
    }));
}

void GetStarAwardUI::ask() {
    StarAwardRequest message;
    message.set_starnum(getNextAwardStarNum());
    life.act(child("ok"), rpc::starAwardRequest, message, [this](const AwardResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
            return showTextTip(getStr("noNetwork"));
        if (errorCodeOf(reply) != ErrorCode::SUCCESS)
            return;
        playAwardAnimation(countAwards(recordsOf(reply.awarditems())),
                           child("itemImage").pointToWorld({60, 60}));
        updateStarAwardUI();
    });
}
