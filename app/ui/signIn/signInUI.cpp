#include "app/ui/signIn/signInUI.h"

#include "app/config/itemConfig.h"
#include "app/config/signinConfig2.h"
#include "app/language/languageConfig.h"
#include "app/models/days/signInHelper.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/models/syncHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/buy/notEnoughGoldUI.h"
#include "app/ui/commonUI.h"
#include "app/ui/signIn/signInAward.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/image.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <cmath>

using namespace clientToServerMsg;

namespace {

constexpr double OVER_A_DAY = 35;  // points above the day on which the bird sits
constexpr double BIRD_SPEED = 150; // points a second
constexpr int ASK_INTERVAL = 10;   // seconds

} // namespace

void SignInUI::onCreated() {
    newPlayerLogger().logByName("sign_in_enter");
    nest = child<Node>("niao").position();
    bird = ClipPlayer(child<Node>("niao"), "ui/signIn/niao.csb");
    pairClickEvent(child("close"), [this] {
        if (!isRewarding)
            close();
    });
    for (const auto* button : {"okBtn", "wait"})
        pairClickEvent(child(button), [this] { press(); });
    life.on(eventType::sign_in_change, [this] { refresh(); });
    counting = life.createTimer(1, [this](double) { countDown(); });
    refresh();
    countDown();
}

void SignInUI::onRemoved() {
    removeTips();
    eventBus().dispatch(eventType::sign_in_close_handle);
}

// ---- What it shows ----

void SignInUI::refresh() {
    if (!isClaiming) // the bird is on its way
        showWeek();
}

void SignInUI::showWeek() {
    removeTips();
    if (!signInHelper().info)
        return showButton();
    const SigninInfo& week = *signInHelper().info;
    auto& gift = child<Image>("finalGift_icon");
    const bool isFull = week.receivedDays() == SigninInfo::DAYS;
    gift.setVisible(!isFull);
    if (const ItemRow* const item = itemConfig().getById(week.fullShowItem.itemId)) {
        gift.setPicture(item->icon);
        if (!isFull)
            addTip(gift, {.itemId = item->id}, -40);
    }
    for (int index = 1; index <= SigninInfo::DAYS; ++index)
        showDay(index);
    showButton();
    placeBird();
}

void SignInUI::showDay(int index) {
    const SigninInfo& week = *signInHelper().info;
    const auto& [award, isReceived] = week.day(index);
    const bool isToday = !isReceived && index == week.todayIndex;
    const std::string name = std::to_string(index);
    Node& day = part(child<Node>("days"), name);
    part(child<Node>("stars"), name).setVisible(isReceived);
    part(day, "done").setVisible(isReceived || isToday);
    part(day, "normal").setVisible(!isReceived && !isToday);
    part(day, "itembox_done").setVisible(isToday);
    part(day, "itembox_normal").setVisible(!isReceived && !isToday);
    Node& glow = child<Node>("Node_guang");
    if (index == 1)
        glow.setVisible(false);
    if (isToday) {
        glow.setVisible(true);
        glow.changeParent(part(day, "done"), -1); // drawn behind the number
        glow.setPosition({});
    }
    const ItemRow* const item = itemConfig().getById(award.itemId);
    if (isReceived || !item)
        return;
    auto& icon = part<Image>(day, isToday ? "itembox_done/icon" : "itembox_normal/icon");
    icon.setPicture(item->icon);
    addTip(icon, award, 20);
}

void SignInUI::addTip(Control& icon, const AwardItem& award, double above) {
    const ItemKind kind = itemConfig().kindOf(award.itemId);
    const bool isCounted = award.count > 0 && (kind == ItemKind::GOLD || kind == ItemKind::SILVER);
    tipCleaners.push_back(
        createTips(icon, createItemTip(award.itemId, isCounted ? std::optional(award.count) : std::nullopt),
                   *sceneManager().getCurrentScene()->rootView, {0, above}));
}

void SignInUI::removeTips() {
    for (const auto& clean : std::exchange(tipCleaners, {}))
        clean();
}

void SignInUI::showButton() {
    const bool isCurrent = signInHelper().getRestTime() > 0; // last week's days can't be claimed any more
    target = isCurrent ? signInHelper().info->claimableDay() : 0;
    const bool isPaid = target > 0 && target != signInHelper().info->todayIndex;
    child("okBtn").setVisible(target > 0);
    if (!isClaiming) // else an award still lies above the price
        child("okBtn").letRead(isPaid ? std::to_string(target) : "");
    part(child("okBtn"), "text_normal").setVisible(!isPaid);
    Node& price = part(child("okBtn"), "text_price");
    price.setVisible(isPaid);
    part<Label>(price, "count")
        .setText(languageConfig().getString("sign_in_tips_1", signinConfig2().goldCost));
    child("wait").setVisible(target == 0);
    child<Button>("wait").setTitle(getCountDownStr(signInHelper().getRestTime()));
}

Vec2 SignInUI::birdPlace() const {
    const SigninInfo& week = *signInHelper().info;
    for (int index = SigninInfo::DAYS; index >= 1; --index)
        if (week.day(index).isReceived)
            return part(child<Node>("days"), std::to_string(index)).position() + Vec2{0, OVER_A_DAY};
    return nest;
}

void SignInUI::placeBird() {
    child<Node>("niao").setPosition(birdPlace());
    bird.loop("idle");
}

// ---- The next day ----

void SignInUI::countDown() {
    if (isClaiming)
        return;
    showButton();
    if (signInHelper().getRestTime() > 0)
        secondsToAsk = 0;
    else if (--secondsToAsk < 0) {
        signInHelper().sync();
        secondsToAsk = ASK_INTERVAL;
    }
}

// ---- Claiming ----

void SignInUI::press() {
    if (isClaiming)
        return;
    showButton(); // the day may have ended since the last update
    if (target == 0)
        return close();
    const bool isPaid = target != signInHelper().info->todayIndex;
    if (isPaid && getGold() < signinConfig2().goldCost)
        return uiManager().pushUi<NotEnoughGoldUI>();
    claim(target);
}

void SignInUI::claim(int index) {
    GetSigninAward2Request message;
    message.set_index(index);
    message.set_isonlyiffree(index == signInHelper().info->todayIndex);
    isClaiming = true;
    const auto onReply = [this, index](const GetSigninAward2Response& reply) {
        if (errorCodeOf(reply) == ErrorCode::SUCCESS)
            return welcome(index);
        isClaiming = false;
    };
    life.act(child("okBtn"), rpc::getSigninAward2Request, message, onReply);
}

void SignInUI::welcome(int index) {
    isRewarding = true;
    const auto showAward = [this, index] {
        showWeek();
        showSigninAward(index, life.whileOpen([this] {
            isClaiming = isRewarding = false;
            refresh();
        }));
    };
    if (index != signInHelper().info->todayIndex) {
        syncHelper().syncAll(); // the synchronisation also takes the price
        return showAward();
    }
    Node& flyer = child<Node>("niao");
    const Vec2 from = flyer.position(), to = birdPlace();
    flyer.setScale(to.x > from.x ? 1 : -1, 1);
    bird.loop("fly");
    flyer.run(sequence(moveTo(std::hypot(to.x - from.x, to.y - from.y) / BIRD_SPEED, to), call(showAward)));
}
