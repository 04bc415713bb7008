/*
 * Opens and closes windows one at a time above the current scene, and keeps them in `uiStack` from
 * bottom to top. `working` is set while one opens or closes; further requests wait in `taskQueue`,
 * which `endWork` runs through afterwards. A closing window leaves the stack at once, rests in
 * `closing` until its way out has ended, and then in `ended` until its view is off the stage.
 * `clean` replaces `cleanMark`, so that callbacks and functions which remember the old mark can
 * tell that their windows are gone.
 */
#include "app/screens/uiManager.h"

#include "app/ads/ads.h"
#include "app/screens/sceneManager.h"
#include "app/sound/sound.h"
#include "engine/engine.h"
#include "engine/graphics/colorLayer.h"
#include "engine/graphics/loader.h"
#include "engine/layout/layouts.h"

#include <fmt/format.h>

#include <algorithm>
#include <string>

namespace {

// This is about 70 percent of the full opacity of 255, so the scene still shows through.
constexpr double MASK_OPACITY = 179;
constexpr double MASK_FADE = 4.0 / 30; // seconds

// Windows that can open at any moment use these, and must appear within one frame.
constexpr const char* COMMON_PICTURES[] = {
    "ui/game/gameBkg.jpg", // these cover a level while it loads
    "ui/loading/meadow.png",
    "icon/target/yuansu_hong.png",
    "icon/target/yuansu_lv.png",
    "icon/target/yuansu_lan.png",
    "icon/target/yuansu_huang.png",
    "icon/target/yuansu_zhi.png",
    "icon/target/yuansu_fen.png",
    "ui/common/common.plist",
    "ui/large/large.plist",
    "gameEffect/light/light.plist",
    "skeletons/creatures/creatures.plist",
    "icon/headimg/headimg.plist",
    "icon/item/item.plist",
    "ui/infiniteMode/infiniteMode.plist",
    "ui/infiniteMode/voyage/voyage.plist",
    "ui/infiniteMode/voyage/harbour.png",
    "ui/infiniteMode/voyage/rankZone.png",
    "ui/game/infinite/infinite.plist",
    "ui/enterLevel/enterLevel.plist",
    "ui/shop/resources/resources.plist",
    "ui/shop/resources/board.png",
    "ui/shop/resources/changwan.png",
    "ui/shop/resources/chuangguan.png",
    "ui/signIn/signIn.plist",
    "ui/signIn/way.png",
    "ui/common/panelSmall.png",
    "ui/common/panelMedium.png",
    "ui/common/panelLarge.png",
    "ui/common/fieldLarge.png",
    "ui/common/fieldLargeBlue.png",
    "ui/common/fieldMediumBlue.png",
    "ui/common/fieldRowBlue.png",
    "ui/common/fieldMedium.png",
    "ui/common/commonBkg_mid1.png",
    "ui/common/tipBox.png",
    "ui/common/tipBand.png",
    "ui/common_new/commonNew_childBkg2.png",
    "ui/common_new/commonNew_childBkg2_down.png",
    "ui/enterLevel/enterLevelUI_targetBkg1.png",
    "ui/shop/resources/pack.png",
    "ui/mainUi_cityMap/buildSpeedUpUi_res/bjguang.png",
    "ui/mainUi_cityMap/buildPanel.png",
    "ui/mainUi/iconAndBtns/iconAndBtns.plist",
};

// Each says that something has changed which windows show.
constexpr EventType<NoPayload> CHANGES[] = {
    eventType::update_item_count,       // the bag, and all that the player receives
    eventType::shop_config_update,      // prices
    eventType::update_max_strength,     // the limit of energy, also when there is none for some time
    eventType::fresh_task_status,       // friends, and all else that tasks count
    eventType::receive_strength_change, // a new day
    eventType::update_city_stars,       // houses, also those of another phone
    eventType::mail_change,
};

void logWindow(std::string_view what, std::string_view modulePath) {
    logLine(fmt::format("{}{} 当前场景{}", what, modulePath, sceneManager().currentModulePath()));
}

void hideBannerOf(const WindowClass& window) {
    if (window.showsBanner)
        ads().hideBanner();
}

} // namespace

UiManager::UiManager() {
    for (const auto& change : CHANGES)
        events.bind(change, [this] {
            if (!refreshing.isRunning()) // several changes in one frame are shown together
                refreshing = engine().timers.every(0, [this](double) { refreshOpenWindows(); });
        });
}

UiManager::~UiManager() {
    forgetting.stop();
}

void UiManager::preload(Callback finished) {
    commonPictures = engine().loader.load({.sheets = {std::begin(COMMON_PICTURES), std::end(COMMON_PICTURES)},
                                           .finished = std::move(finished)});
}

// ---- Opening ----

void UiManager::pushUi(std::string_view modulePath, PushOptions options) {
    const auto window = findWindowClass(modulePath);
    require(window.has_value(), "There is no window class " + std::string(modulePath));
    pushUi(*window, std::move(options));
}

void UiManager::push(PushTask task) {
    const std::string_view modulePath = task.window.modulePath;
    // A window is added to the scene's `rootView`, so without a scene the request is dropped and
    // not queued.
    if (!sceneManager().getCurrentScene())
        return;
    // Only the top window is compared, so a class that is open further down can open again. A
    // queued request passes this check once more when its turn comes, since the top may have
    // changed by then.
    if (getTopUI().moduleName == modulePath)
        return logWindow("重复创建窗口", modulePath);
    if (working) {
        taskQueue.push_back([this, task = std::move(task)] { push(task); });
        return logWindow("打开窗口忙", modulePath);
    }
    logWindow("打开窗口", modulePath);
    working = true;
    open(task);
}

void UiManager::open(PushTask& task) {
    const WindowClass& window = task.window;
    const NodePtr root = sceneManager().getCurrentScene()->rootView;
    // This has to be read before the new entry is pushed, or `back()` would be the new window
    // itself.
    const EntryPtr old = task.options.hideOld && !uiStack.empty() ? uiStack.back() : nullptr;
    const auto entry = std::make_shared<Entry>();
    // The mark expires if `clean` runs during this call, for example because `onCreated` opens
    // another scene.
    const std::weak_ptr<void> mark = cleanMark;
    try {
        entry->window = window;
        entry->returnHandler = std::move(task.options.returnHandler);
        entry->ui = window.make();
        // The entry is on the stack before `create` is called, so `onCreated` already finds its
        // own window on top.
        uiStack.push_back(entry);
        entry->maskLayer = std::make_shared<ColorLayer>(BLACK, 0);
        root->add(entry->maskLayer)->run(fadeTo(MASK_FADE, MASK_OPACITY));
        entry->ui->create(engine().layouts.make(window.assetName));
        // `enterWindow` relies on the panel for these two transitions. A layout without one is
        // refused here, where the opening can still be undone.
        const bool movesPanel = window.transition == Transition::POP || window.transition == Transition::DROP;
        require(!movesPanel || entry->ui->view().child("panel"),
                std::string(window.assetName) + " has no panel");
    } catch (...) {
        // The window that should have opened has failed, so all traces of it are removed.
        if (entry->maskLayer)
            entry->maskLayer->removeFromParent();
        // After a `clean`, the entry has already left the stack and `working` may belong to a
        // window of the next scene, so both are left alone.
        if (!mark.expired()) {
            std::erase(uiStack, entry);
            endWork();
        }
        throw;
    }
    if (mark.expired()) // `onCreated` has opened another scene
        return;
    // The old window stays on the stack, marked as hidden, until the one above it closes;
    // `finishClosing` then removes it, too.
    if (old) {
        old->hide = true;
        hideUi(old, {});
    }
    entry->disableClickNode = std::make_shared<Node>(Scene::SIZE);
    // Returning true claims the touch, so what lies below doesn't get it. The node is added before
    // the layout, which therefore stands above it.
    entry->disableClickNode->onTouch({.began = [](const Touch&) { return true; }});
    root->add(entry->disableClickNode);
    root->add(entry->ui->layout);
    engine().touches.cancelAll(); // a finger that rests below the window must do nothing there any more
    sound().playUiOpenEffect();
    // The entry can be held weakly, because the stack keeps it while `working` is set. After a
    // `clean` the callback isn't called at all.
    enterWindow(entry->ui->view(), window.transition, window.assetName,
                untilCleaned([this, entry = std::weak_ptr(entry)] { finishOpening(entry.lock()); }));
}

void UiManager::finishOpening(const EntryPtr& entry) {
    const std::weak_ptr<void> mark = cleanMark;
    // `working` is still set here, so windows that `onAdded` opens or closes wait for `endWork`.
    guarded([&] { entry->ui->onAdded(); });
    if (mark.expired())
        return;
    endWork();
    // One of the waiting calls may already have closed the window.
    if (entry->window.showsBanner && std::ranges::count(uiStack, entry) > 0)
        ads().showBanner();
}

// ---- Closing ----

void UiManager::popUi(Callback afterReturnHandler) {
    if (uiStack.empty())
        return logLine("窗口已经关闭");
    if (working) {
        // The queued call closes whatever window is on top when its turn comes, which may not be
        // the one that is on top now.
        taskQueue.push_back([this, handler = std::move(afterReturnHandler)] { popUi(handler); });
        return logWindow("关闭窗口忙", getTopUI().moduleName);
    }
    startClosing(uiStack.back(), std::move(afterReturnHandler));
}

void UiManager::close(const UiBase& window, Callback afterReturnHandler) {
    const auto found =
        std::ranges::find(uiStack, &window, [](const EntryPtr& entry) { return entry->ui.get(); });
    // A window that isn't on the stack has begun to close or is gone, and `isCloseAsked` marks one
    // whose closing waits in the queue.
    if (found == uiStack.end() || (*found)->isCloseAsked)
        return; // it is already closing
    const EntryPtr entry = *found;
    if (!working)
        return startClosing(entry, std::move(afterReturnHandler));
    entry->isCloseAsked = true;
    // An earlier task may have closed the window before this one runs, so the entry is held weakly
    // and must still be on the stack.
    taskQueue.push_back([this, entry = std::weak_ptr(entry), handler = std::move(afterReturnHandler)] {
        if (const EntryPtr open = entry.lock(); open && std::ranges::count(uiStack, open) > 0)
            startClosing(open, handler);
    });
    logWindow("关闭窗口忙", entry->window.modulePath);
}

void UiManager::closeAll() {
    // This also drops closings that were waiting. `isCloseAsked` is therefore reset below, or
    // `close` would take those windows for closing already and return.
    taskQueue.clear();
    // The loop runs over a copy, from the top down, because `close` can take entries out of
    // `uiStack`.
    for (const EntryPtr& entry : std::vector(uiStack.rbegin(), uiStack.rend())) {
        entry->isCloseAsked = false;
        entry->ui->close();
    }
}

void UiManager::startClosing(EntryPtr entry, Callback afterReturnHandler) {
    logWindow("关闭窗口", entry->window.modulePath);
    working = true;
    // The index where the window stood is also the number of windows below it: the top one of
    // three has place 2. `finishClosing` walks down from there.
    const auto place = uiStack.erase(std::ranges::find(uiStack, entry)) - uiStack.begin();
    // The stack no longer holds the entry, and the callback in `hideUi` holds it weakly, so
    // `closing` keeps it alive during the way out.
    closing = std::move(entry);
    const std::weak_ptr<void> mark = cleanMark;
    closing->ui->remove();
    if (mark.expired()) // `onRemoved` has opened another scene
        return;
    hideBannerOf(closing->window);
    hideUi(closing,
           [this, place, handler = std::move(afterReturnHandler)] { finishClosing(place, handler); });
}

void UiManager::hideUi(const EntryPtr& entry, Callback onHidden) {
    entry->maskLayer->stopActions(); // the mask may still be fading in
    entry->maskLayer->run(sequence(fadeOut(MASK_FADE), removeSelf()));
    sound().playUiCloseEffect();
    leaveWindow(entry->ui->view(), entry->window.transition, entry->window.assetName,
                untilCleaned([entry = std::weak_ptr(entry), onHidden = std::move(onHidden)] {
                    const EntryPtr hidden = entry.lock();
                    // The view only becomes invisible here. It stays in the scene until
                    // `endRemoval` takes it out.
                    hidden->ui->setVisible(false);
                    hidden->disableClickNode->removeFromParent();
                    // A window that closes passes a callback; one that is hidden by a new window
                    // passes none and stays on the stack.
                    if (onHidden)
                        onHidden();
                }));
}

// Ends the closed window and, with it, the hidden ones directly below. If A is visible, B is
// hidden and C closes with place 2, B at index 1 is removed and its `returnHandler` called; A at
// index 0 isn't hidden, so the loop ends there.
void UiManager::finishClosing(std::ptrdiff_t place, const Callback& afterReturnHandler) {
    const std::weak_ptr<void> mark = cleanMark;
    const auto callBack = [&](const Callback& handler) {
        // A handler may open another scene, after which the remaining handlers are skipped.
        if (handler && !mark.expired())
            guarded(handler);
    };
    // The entry is taken out before any handler runs, so a `clean` that a handler causes doesn't
    // end this window a second time.
    const EntryPtr closed = std::exchange(closing, nullptr);
    endRemoval(closed);
    callBack(closed->returnHandler);
    // `working` is still set, so what the handlers open or close has to wait, and the entries
    // below `place` don't shift. The mark is checked first, because `clean` empties the stack.
    while (!mark.expired() && place > 0 && uiStack[--place]->hide) {
        const EntryPtr hidden = uiStack[place];
        uiStack.erase(uiStack.begin() + place);
        hidden->ui->remove();
        endRemoval(hidden);
        hideBannerOf(hidden->window);
        callBack(hidden->returnHandler);
    }
    callBack(afterReturnHandler);
    // After a `clean`, `working` is already reset and may have been set again for a window of the
    // next scene.
    if (!mark.expired())
        endWork();
}

void UiManager::endRemoval(const EntryPtr& entry) {
    entry->ui->destroy();
    entry->ui->view().removeFromParent();
    // When the window was only hidden, its way out may not have ended yet, and this node is still there.
    entry->disableClickNode->removeFromParent();
    keep(entry);
}

void UiManager::clean() {
    if (!uiStack.empty() || !taskQueue.empty())
        logLine(
            fmt::format("清理uiManager, uiStack大小{}, taskQueue大小{}", uiStack.size(), taskQueue.size()));
    // Every weak copy of the old mark expires here, before the first handler runs. Callbacks of
    // animations under way then do nothing, and functions further up the call chain return early.
    cleanMark = std::make_shared<char>();
    working = true; // windows that are opened while these end are forgotten, too
    // This window has been through `remove` when its closing began, so only `destroy` is left.
    if (const EntryPtr entry = std::exchange(closing, nullptr)) {
        entry->ui->destroy();
        hideBannerOf(entry->window);
        keep(entry);
    }
    // Windows end from the top down, and each leaves the stack before its own handlers run. Return
    // handlers aren't called, since the scene they lead back to is ending.
    while (!uiStack.empty()) {
        const EntryPtr entry = uiStack.back();
        uiStack.pop_back();
        entry->ui->remove();
        entry->ui->destroy();
        hideBannerOf(entry->window);
        keep(entry);
    }
    // While `working` was set, the handlers above could only queue their requests, and these are
    // discarded here.
    taskQueue.clear();
    working = false;
}

// Keeps a closed window for a moment: actions of its view, and the click that closed it, may still use it.
void UiManager::keep(const EntryPtr& entry) {
    ended.push_back(entry);
    // One timer serves all entries that are waiting.
    if (forgetting.isRunning())
        return;
    forgetting = engine().timers.every(0, [this](double) {
        // `endRemoval` has already taken its view out, so such an entry goes at the next check.
        // `clean` leaves the views where they are, and those entries stay until the old stage is
        // replaced.
        std::erase_if(ended, [](const EntryPtr& old) { return !old->ui->view().isOnStage(); });
        if (ended.empty())
            forgetting.stop();
    });
}

// ---- One at a time ----

void UiManager::endWork() {
    working = false;
    // A task that starts to open or close a window sets `working` again, and the rest waits for
    // the next `endWork`. A task that turns out to have nothing to do lets the loop go on.
    while (!working && !taskQueue.empty()) {
        // The task leaves the queue before it runs, because it may change the queue itself, or
        // clear it by opening another scene.
        const Callback task = std::move(taskQueue.front());
        taskQueue.pop_front();
        guarded(task);
    }
}

UiManager::Callback UiManager::untilCleaned(Callback callback) const {
    // The mark is captured weakly, since a shared copy would keep it alive and it could not
    // expire.
    return [mark = std::weak_ptr(cleanMark), callback = std::move(callback)] {
        if (!mark.expired())
            callback();
    };
}

// ---- What windows show has changed ----

void UiManager::refreshOpenWindows() {
    // A tap is meant for what the finger came down on, and not for what would move into its place.
    if (engine().touches.isTapUnderWay())
        return;
    // During a tap the timer keeps running and tries again in the next frame. It is stopped before
    // the windows refresh, so that a change announced meanwhile can start it anew.
    refreshing.stop();
    const auto isOpen = [this](const EntryPtr& entry) {
        return !entry->hide && !entry->isCloseAsked && std::ranges::count(uiStack, entry) > 0;
    };
    for (const EntryPtr& entry : std::vector(uiStack)) // the first ones may close others
        if (isOpen(entry))
            guarded([&] { entry->ui->refresh(); });
}

// ---- Questions ----

bool UiManager::isClosing() const {
    // This is also true while a closing merely waits in the queue. The projection dereferences
    // each pointer, and the member `isCloseAsked` serves as the test.
    return closing || std::ranges::any_of(uiStack, &Entry::isCloseAsked, &EntryPtr::operator*);
}

UiManager::TopUi UiManager::getTopUI() const {
    if (uiStack.empty())
        return {};
    // The result points into the entry, so it must not be kept longer than the window.
    const Entry& top = *uiStack.back();
    return {top.window.modulePath, top.ui.get(), &top.window};
}

const UiBase* UiManager::getStayingUi() const {
    // With A below B and a closing of B waiting in the queue, the search from the top passes over
    // B and finds A.
    const auto top = std::find_if(uiStack.rbegin(), uiStack.rend(),
                                  [](const EntryPtr& entry) { return !entry->isCloseAsked; });
    return top == uiStack.rend() ? nullptr : (*top)->ui.get();
}

void UiManager::checkExit(const Callback& exitCallback) {
    // The shop counts wherever it stands on the stack. The topmost window then closes, and
    // `exitCallback` isn't called.
    const bool isShopping = std::ranges::any_of(
        uiStack, [](const EntryPtr& entry) { return entry->window.modulePath == "app.ui.buy.shopUI"; });
    if (isShopping)
        popUi();
    else
        exitCallback();
}
