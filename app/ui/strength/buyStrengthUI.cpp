#include "app/ui/strength/buyStrengthUI.h"

#include "app/attempt/runningLevel.h"
#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/award/currencyCounters.h"
#include "app/ui/buy/buyItemUI.h"
#include "app/ui/commonUI.h"
#include "app/ui/levelEntrance.h"
#include "app/ui/mail/mailUI.h"
#include "app/ui/onlineWindow.h"
#include "app/ui/strength/askForStrengthUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/image.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

const SellConfig* refill() {
    return shopHelper().getSellConfig(itemConfig().idEnum("buTi"), StoreType::USE);
}

int missingStrength() {
    return strengthHelper().getMaxStrength() - strengthHelper().getStrength();
}

// Small bottles come from friends. They are used automatically before a level, so they need no buttons here.
constexpr struct {
    std::string_view box, icon;
    std::string_view sold, drunk; // codenames; the large bottle is sold as today's special offer
    std::string_view useButton, buyButton;
} BOTTLES[] = {{"itembox1", "smallRecover", "xiaoTi", "xiaoTi", "", ""},
               {"itembox2", "midRecover", "zhongTi", "zhongTi", "midUse", "midBuy"},
               {"itembox3", "largeRecover", "daTidazhe", "daTi", "largeUse", "largeBuy"}};

} // namespace

BuyStrengthUI::BuyStrengthUI(Arguments usedArguments) : arguments(std::move(usedArguments)) {}

void BuyStrengthUI::onCreated() {
    pairClickEvent(child("close"), [this] { leave(); });
    pairClickEvent(child("recoverAll"), [this] { press(); });
    pairClickEvent(child("smallBuy"), [this] { askFriends(); });
    life.on(eventType::update_strength_value, [this] { updateStrength(); });
    mailHelper().sync(); // friends may have sent energy
    setUpBottles();
    refresh();
    updateCountDown();
    countDownTimer = life.createTimer(0, [this](double) { updateCountDown(); });
}

void BuyStrengthUI::refresh() {
    updateStrength();
    showBottles();
}

// Whoever only wanted to start the running level again goes on with it. A lost one is over.
void BuyStrengthUI::leave() {
    RunningLevel* const level = runningLevel();
    const GameArgsPtr ended = arguments.oldArgs || !level ? arguments.oldArgs : level->getArgs();
    if (!level || ended->isReplay)
        return close();
    close([level, ended] { level->exitGame(ended); });
}

void BuyStrengthUI::updateStrength() {
    const int strength = strengthHelper().getStrength(), most = strengthHelper().getMaxStrength();
    const bool isFull = strength >= most;
    const bool isEnough = arguments.fromEnterLevel && strength >= StrengthHelper::CONSUME_STENGTH_FOR_LEVEL;
    const SellConfig* const row = refill();
    recoverTo = isFull || !arguments.fromEnterLevel ? most : StrengthHelper::CONSUME_STENGTH_FOR_LEVEL;
    goesOn = isFull || isEnough;

    child<Label>("strength").setText(fmt::format("{}/{}", currencyCounters().shown(Currency::ENERGY), most));
    child<Label>("recover").setText(isFull ? getStr("buy_strength_tips_1")
                                    : isEnough
                                        ? getStr("buy_strength_enough")
                                        : languageConfig().getString("buy_strength_tips_3", recoverTo));
    child<Label>("countDown").setVisible(!goesOn);
    ClipPlayer(view(), assetName).play(!goesOn ? "recovering" : arguments.enterLevel ? "ready" : "onlyReady");

    Control& button = child("recoverAll");
    if (!goesOn && row && arguments.fromEnterLevel)
        button.letRead(shownPrice(*row)); // of one point: whoever drinks a bottle knows the offer
    button.setVisible(goesOn ? arguments.enterLevel != nullptr : row != nullptr);
    part(button, "discount").setVisible(!goesOn && row && row->discount < 100);
    part(button, "offer/pic").setVisible(!goesOn && row && row->buyType == BuyType::GOLD);
    part<Label>(button, "offer/text")
        .setText(isFull     ? getStr("buy_strength_tips_2")
                 : isEnough ? getStr("buy_strength_tips_4")
                 : row ? languageConfig().getString("buy_strength_tips_5", shownPrice(*row, most - strength))
                       : "");
}

void BuyStrengthUI::updateCountDown() {
    const int64_t elapsed = engine().clock->seconds() - strengthHelper().getLastRecoverTime();
    const int64_t remaining =
        int64_t{recoverTo - strengthHelper().getStrength()} * StrengthHelper::RECOVER_TIME - elapsed;
    child<Label>("countDown").setText(getCountDownStr(static_cast<int>(std::max<int64_t>(remaining, 0))));
}

void BuyStrengthUI::press() {
    if (goesOn)
        close(arguments.enterLevel);
    else if (const SellConfig* const row = refill())
        sale.buy(child("recoverAll"), *row, missingStrength());
}

// ---- Bottles ----

void BuyStrengthUI::setUpBottles() {
    constexpr Vec2 ABOVE{0, 50};
    for (const auto& bottle : BOTTLES) {
        const int sold = itemConfig().idEnum(bottle.sold), drunk = itemConfig().idEnum(bottle.drunk);
        auto& icon = child<Image>(bottle.icon);
        icon.setPicture(itemConfig().getById(sold)->icon);
        tipCleaners.push_back(createTips(icon, createItemTip(sold), child<Node>("panel"), ABOVE));
        if (bottle.useButton.empty())
            continue;
        if (arguments.fromEnterLevel)
            child(bottle.useButton).letRead(bottle.drunk);
        pairClickEvent(child(bottle.useButton), [this, drunk, &icon] {
            if (const int energy = drink({drunk, 1}))
                flyStrength(energy, icon.worldPosition(), child<Node>("pic").worldPosition());
        });
        pairClickEvent(child(bottle.buyButton), [sold] { offerGoods<BuyItemUI>({.itemId = sold}); });
    }
}

void BuyStrengthUI::showBottles() {
    for (const auto& bottle : BOTTLES) {
        const int count = getItemCount(itemConfig().idEnum(bottle.drunk));
        Node& box = child<Node>(bottle.box);
        part(box, "Image_3").setVisible(count > 0);
        part(box, "count").setVisible(count > 0);
        part<Label>(box, "count").setText(std::to_string(count));
        if (bottle.useButton.empty())
            continue;
        part(box, bottle.useButton).setVisible(count > 0);
        part(box, bottle.buyButton).setVisible(count == 0);
    }
}

// Opens the mailbox when friends have already sent energy; otherwise asks them for some.
void BuyStrengthUI::askFriends() {
    if (mailHelper().getMailListByType(MailType::GIVE_STRENGTH).empty())
        askFriendsForStrength(life, child("smallBuy"), [] { showTextTip(getStr("noNetwork")); });
    else
        openOnlineWindow(life, MailUI::modulePath);
}

void BuyStrengthUI::onRemoved() {
    for (const auto& clean : tipCleaners)
        clean();
}
