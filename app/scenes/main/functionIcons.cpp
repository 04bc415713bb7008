/*
 * Decides which feature icons stand on the home screen, in what order, and what a click on them
 * opens. refresh compares the functions opened at the current level with what the models have to
 * offer, adds or removes icons, and ends in layOut, which gives them their slots. A timer runs
 * countDown, which writes the times left and calls refresh when an offer is over. flyIn and
 * flyToMenu animate an icon's coming and going, and the columns are arranged anew once the flight
 * has ended.
 */
#include "app/scenes/main/functionIcons.h"

#include "app/boot/assetUpdate.h"
#include "app/config/highLightTag.h"
#include "app/config/itemConfig.h"
#include "app/models/account/playerInfo.h"
#include "app/models/days/dailyRoutine.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/days/signInHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/screens/sceneBase.h"
#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/ui/newbieGift/firstNewbieGiftUI.h"
#include "app/ui/newbieGift/secondNewbieGiftUI.h"
#include "app/ui/onlineWindow.h"
#include "app/ui/pushGift/activeGiftUI.h"
#include "app/ui/pushGift/pushPrivateGiftUI.h"
#include "app/ui/pushGift/saleGiftUI.h"
#include "app/ui/update/updateUI.h"
#include "app/utils/commonUtil.h"
#include "app/utils/helper.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>
#include <map>

namespace {

constexpr double SLOT = 110; // points from one icon to the next
constexpr int FOLDED_ICONS = 3;
constexpr Vec2 MENU_BUTTON{70, 87};
constexpr Vec2 SHOW_PLACE{Scene::SIZE.width / 2, Scene::SIZE.height / 2 + 160};

constexpr std::pair<FunctionName, highLightTag::Tag> TUTORIAL[] = {
    {FunctionName::XIN_SHOU_LI_BAO, highLightTag::XINSHOULIBAO},
    {FunctionName::XIN_SHOU_SHANG_CHENG, highLightTag::XINSHOUSHANGCHENG}};

// ---- What the features have for the player ----

bool isCountedDown(FunctionName name) {
    // These icons live only as long as offerOf finds an offer for them, and countDown writes the
    // time it has left.
    return name == FunctionName::PUSH_GIFT || name == FunctionName::YI_YUAN_LI_BAO ||
           name == FunctionName::SECOND_DAY_TO_BUY;
}

// The offer of such a feature, or null when there is none now.
const OfferTime* offerOf(FunctionName name) {
    // Ask only for names that isCountedDown accepts. The flag tells the two push gifts apart, and
    // any other name would be taken for YI_YUAN_LI_BAO.
    return name == FunctionName::SECOND_DAY_TO_BUY ? activitysHelper().shown(false)
                                                   : pushGiftHelper().shown(name == FunctionName::PUSH_GIFT);
}

bool hasSomething(FunctionName name) {
    switch (name) {
    case FunctionName::MAIL:
        return mailHelper().getMailCount() > 0;
    case FunctionName::SIGN_IN:
        return signInHelper().canSignInToday();
    case FunctionName::RECEIVE_STRENGTH:
        return receiveStrengthHelper().canReceive();
    case FunctionName::UPDATE:
        return assetUpdate().isFoundLatestVersion() || !playerInfo().getUpdateVersion().empty();
    case FunctionName::XIN_SHOU_SHANG_CHENG:
        return pushGiftHelper().isPackOnSale();
    case FunctionName::SECOND_DAY_TO_GET:
        return activitysHelper().shown(true) != nullptr;
    case FunctionName::XIN_SHOU_LI_BAO:
        return !newbieGiftHelper::wasGetSecondNewbieGift();
    default:
        // A feature without a rule of its own is shown as soon as its level is reached, unless it
        // depends on an offer.
        return !isCountedDown(name) || offerOf(name) != nullptr;
    }
}

// Once these are done for today, they are in the menu.
bool isAlsoInMenu(FunctionName name) {
    return name == FunctionName::SIGN_IN || name == FunctionName::RECEIVE_STRENGTH;
}

// The second gift for newcomers comes a day after the first. Until then the icon rests, and shows the time.
void showGiftTime(Node& icon, const std::string& layout) {
    const int left = newbieGiftHelper::getSecondNewbieGiftRemainTime();
    const bool isReady = left == 0;
    part<Label>(icon, "button/text").setText(isReady ? "" : getCountDownStr(left));
    Node& tip = part(icon, "button/tip");
    // The tip's visibility doubles as the memory of the last state. Without this check, each tick
    // of the timer would start the animation again.
    if (tip.isVisible() == isReady)
        return;
    tip.setVisible(isReady);
    part(icon, "button/name").setVisible(isReady);
    icon.stopActions();
    ClipPlayer clips(icon, layout);
    isReady ? clips.loop() : clips.showFrame(0);
}

// The offer of energy may make room for one of more steps while its icon is there.
void showOffered(Sprite& picture) {
    const auto type = pushGiftHelper().shownType();
    const PushGift* const gift = type ? pushGiftHelper().getPushGiftInfo(*type) : nullptr;
    // With no gift or an empty award, the picture stays as it was. The check also has to come
    // before front(), which needs at least one entry.
    if (!gift || gift->offer.award.empty())
        return;
    if (const ItemRow* const item = itemConfig().getById(gift->offer.award.front().itemId))
        picture.setPicture(item->icon);
}

} // namespace

FunctionIcons::FunctionIcons(Node& mainDisplay, SceneBase& mainScene, int openLevel)
    : display(mainDisplay),
      scene(mainScene),
      level(openLevel),
      countingDown(scene.life.createTimer(0, [this](double) { countDown(); })) {
    for (const auto& [name, isFoldedByIt] : {std::pair("unfoldBtn", false), std::pair("collapseBtn", true)})
        part<Button>(part(display, "topRightRoot"), name).setClickHandler([this, isFoldedByIt] {
            isFolded = isFoldedByIt;
            layOut();
        });
    refresh();
}

Node& FunctionIcons::column(AreaType area) const {
    // refresh never puts an icon at the bottom left, so that column is asked for only by flyIn, as
    // a place to land.
    return part(display, area == AreaType::TOP_LEFT    ? "topLeftRoot"
                         : area == AreaType::TOP_RIGHT ? "topRightRoot/menuBtns"
                                                       : "leftBottomRoot");
}

// ---- Which there are ----

void FunctionIcons::refresh() {
    for (const FunctionRecord* function : functionConfig().getOpenedFunctions(level)) {
        const auto icon =
            std::ranges::find(icons, function->name, [](const Icon& each) { return each.function.name; });
        // An icon that will fly to the menu waits for its window to close.
        const bool isLeaving = icon != icons.end() && isAlsoInMenu(function->name) &&
                               uiManager().getTopUI().moduleName == function->window;
        const bool isWanted =
            function->area != AreaType::BOTTOM_LEFT && (hasSomething(function->name) || isLeaving);
        if (isWanted && icon == icons.end()) {
            add(*function);
        } else if (!isWanted && icon != icons.end()) {
            // The entry holds a plain pointer to a node that its parent owns, so the two have to
            // go together.
            icon->view->removeFromParent();
            icons.erase(icon);
        }
    }
    layOut();
}

void FunctionIcons::add(const FunctionRecord& function) {
    // The new icon has no slot yet. refresh calls layOut after its loop, which sorts the icon in
    // and sets its height.
    Node* const view = column(function.area).add(engine().layouts.make(function.asset));
    view->name = keyOf(function.name);
    ClipPlayer(*view, function.asset).loop();
    auto& button = part<Button>(*view, "button");
    // The handler keeps its own copy of the record, so it doesn't depend on the reference passed
    // in.
    button.setClickHandler([this, function] { open(function); });
    for (const auto& [name, tag] : TUTORIAL)
        if (name == function.name)
            button.tag = tag;
    icons.push_back({function, view});
}

void FunctionIcons::open(const FunctionRecord& function) {
    switch (function.name) {
    case FunctionName::UPDATE:
        return uiManager().pushUi<UpdateUI>({.canUpdate = assetUpdate().isFoundLatestVersion()});
    case FunctionName::RECEIVE_STRENGTH:
        sound().playButtonEffect();
        [[fallthrough]];
    case FunctionName::INFINITE_MODE:
    case FunctionName::MAIL:
        return openOnlineWindow(scene.life, function.window);
    case FunctionName::SIGN_IN:
        return openSignIn(scene.life);
    case FunctionName::XIN_SHOU_SHANG_CHENG:
        return uiManager().pushUi<SaleGiftUI>({.isAutoShow = false});
    case FunctionName::XIN_SHOU_LI_BAO:
        // The second gift's window is opened only once the first gift has been received.
        return newbieGiftHelper::wasGetFirstNewbieGift() ? uiManager().pushUi<SecondNewbieGiftUI>()
                                                         : uiManager().pushUi<FirstNewbieGiftUI>();
    case FunctionName::PUSH_GIFT:
        return uiManager().pushUi<PushPrivateGiftUI>({.isAutoShow = false});
    case FunctionName::YI_YUAN_LI_BAO:
        // The offer may have run out while the icon is still there; the click then opens nothing.
        if (const auto type = pushGiftHelper().shownType())
            uiManager().pushUi<ActiveGiftUI>({.type = *type, .isAutoShow = false});
        return;
    default:
        return uiManager().pushUi(function.window);
    }
}

// ---- Where they stand ----

void FunctionIcons::layOut() {
    // Icons of equal priority keep their order, so they don't swap places each time the columns
    // are arranged.
    std::ranges::stable_sort(icons, {}, [](const Icon& icon) { return icon.function.priority; });
    std::map<AreaType, int> count;
    for (const auto& [function, view] : icons) {
        // Each column counts its slots from 0, so its third icon gets slot 2 and stands at -220.
        const int slot = count[function.area]++;
        view->setPosition({view->position().x, -SLOT * slot});
        // Only the right column folds. With five icons there, slots 0 to 2 stay and slots 3 and 4
        // are hidden.
        view->setVisible(function.area == AreaType::TOP_LEFT || !isFolded || slot < FOLDED_ICONS);
        if (function.name == FunctionName::INFINITE_MODE)
            part(*view, "button/tip").setVisible(dailyRoutine().isRoutineOpen("infiniteMode"));
    }
    const int onTheRight = count[AreaType::TOP_RIGHT];
    Node& root = part(display, "topRightRoot");
    for (const auto& [name, isForFolded] : {std::pair("unfoldBtn", true), std::pair("collapseBtn", false)}) {
        Node& button = part(root, name);
        // The button stands in the slot below the last visible icon: with five icons at -330 when
        // folded, and at -550 when not. With three or fewer there is nothing to fold, and neither
        // button is shown.
        button.setPosition({button.position().x, -SLOT * (isFolded ? FOLDED_ICONS : onTheRight)});
        button.setVisible(onTheRight > FOLDED_ICONS && isFolded == isForFolded);
    }
}

void FunctionIcons::countDown() {
    bool isOneOver = false;
    for (const auto& [function, view] : icons) {
        if (function.name == FunctionName::XIN_SHOU_LI_BAO)
            showGiftTime(*view, function.asset);
        if (!isCountedDown(function.name))
            continue;
        if (const OfferTime* const offer = offerOf(function.name))
            part<Label>(*view, "button/text").setText(getCountDownStr(offer->left()));
        else
            isOneOver = true;
        if (function.name == FunctionName::YI_YUAN_LI_BAO)
            showOffered(part<Sprite>(*view, "button/what"));
    }
    // refresh erases from icons, so it has to wait until the loop over them is done.
    if (isOneOver)
        refresh();
}

// ---- How they come and go ----

void FunctionIcons::flyIn(const OpenedFunction& opened) {
    const int newLevel = levelInfo().getChallengeLevelId();
    const FunctionRecord* const function =
        newLevel > 0 ? functionConfig().getOpeningFunction(newLevel) : nullptr;
    // The caller waits for the callback, so it has to be called here too, when there is nothing to
    // fly.
    if (!function)
        return opened.callback();

    scene.disableTouchScene();
    const NodePtr mark = engine().layouts.make(function->unopenedAsset);
    display.add(mark)->setPosition(display.pointFromWorld(opened.startPosition));
    Node& sign = part(*mark, "button/sum");
    // The sign must change parents before the mark is removed, or it would go with it.
    changeToParent(display, sign);
    mark->removeFromParent();

    Node& place = column(function->area);
    // The new icon isn't in its column yet, so the number of visible ones is the next free slot:
    // with two, it flies to -220. Its final place comes from its priority, when layOut runs after
    // the landing.
    const auto neighbours = std::ranges::count_if(icons, [&](const Icon& icon) {
        return icon.function.area == function->area && icon.view->isVisible();
    });
    // A feature that is done for today gets no icon from refresh, so its sign flies to the menu
    // instead.
    const bool isInMenu = isAlsoInMenu(function->name) && !hasSomething(function->name);
    const Vec2 target =
        isInMenu ? MENU_BUTTON
                 : display.pointFromWorld(place.pointToWorld({0, -SLOT * static_cast<double>(neighbours)}));
    // The flight takes 1.5 seconds. The level rises only at its end, so that refresh adds the real
    // icon just as the sign disappears. The callback is copied into the action, since the flight
    // outlasts this call.
    sign.run(sequence(together(moveTo(0.4, SHOW_PLACE), scaleTo(0.4, 1)), scaleTo(0.15, 2),
                      scaleTo(0.15, 1.5), delay(0.4), together(moveTo(0.4, target), scaleTo(0.4, 1)),
                      removeSelf(), call([this, newLevel, landed = opened.callback] {
                          level = newLevel;
                          refresh();
                          landed();
                      })));
}

void FunctionIcons::flyToMenu(FunctionName name) {
    const auto icon = std::ranges::find(icons, name, [](const Icon& each) { return each.function.name; });
    // An icon that still has something to collect stays where it is.
    if (icon == icons.end() || hasSomething(name))
        return;
    part(*icon->view, "button/tip").setVisible(false); // there is nothing more to collect
    // MENU_BUTTON is a place in the display, so the icon has to leave its column before it can
    // move there.
    changeToParent(display, *icon->view);
    // The flight has to be started before the entry is erased, as the iterator leads to the view.
    // Once the entry is gone, refresh no longer finds the icon and can't remove it on its way.
    icon->view->run(
        sequence(delay(0.5), moveTo(0.65, MENU_BUTTON), removeSelf(), call([this] { layOut(); })));
    icons.erase(icon); // the others keep their places until it has gone
}
