/*
 * Stages the window of a won level and then sends the player on. onCreated fetches the level's
 * record, chooses the role of the main button and starts the star animation, with both buttons
 * scaled to nothing. The animation's callback lets them pop up, and showButtons then starts the
 * guide check and, in early levels, the timer for the rabbit. A tap, the close button and the
 * rabbit all pass the isGetting flag, so the window is left only once.
 */
#include "app/ui/game/victoryUI.h"

#include "app/screens/utils.h"

#include "app/attempt/levelResult.h"
#include "app/attempt/runningLevel.h"
#include "app/config/itemConfig.h"
#include "app/config/victoryConfig.h"
#include "app/event/eventBus.h"
#include "app/game/levels/levelTable.h"
#include "app/language/languageConfig.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/ui/game/itemUnlockUI.h"
#include "app/ui/guide/guideUI.h"
#include "app/ui/levelEntrance.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"

namespace {

constexpr double BEAT = 1.0 / 30;
constexpr int ALL_STARS = 3;
constexpr int LAST_LED_LEVEL = 10; // up to this level, the game goes on by itself
constexpr Vec2 CORNER{-360, -664}; // corner of the screen, from the panel's origin
constexpr Vec2 STARS{0, 136};
constexpr int BELOW_BUTTONS = 0, ABOVE_ALL = 1024;

// When each star lands in the animation. Number 0 is for a win without stars, when the empty places are
// shown.
constexpr double landing(int star) {
    // Star 1 lands at 40 beats (1.33 s) and star 3 at 60 beats (2 s). Number 0 gives 30 beats, or
    // 1 s.
    return (40 + 10 * (star - 1)) * BEAT;
}

// Overshoots to 1.2 and settles at 1 within a third of a second. Nodes that use it start at scale
// 0.
Action popUp() {
    return sequence(scaleTo(5 * BEAT, 1.2), scaleTo(5 * BEAT, 1));
}

} // namespace

void VictoryUI::onCreated() {
    args = runningLevel()->getArgs();
    // chooseRole reads args, and the text below depends on the role, so this order matters.
    role = chooseRole();
    panel = &child<Node>("panel");
    getReward = &child<Button>("getReward");
    btnClose = &child<Button>("close");
    sound().playEffect("U_victoryend");
    addEffects();

    constexpr const char* TEXTS[] = {"victory_ui_tips_1", "victory_ui_tips_2", "victory_ui_tips_3"};
    // The role is the index here, so the texts must stay in the order of the enum: BACK, AGAIN,
    // NEXT.
    child<Label>("Text_9").setText(languageConfig().getString(TEXTS[static_cast<size_t>(role)]));
    getReward->setScale(0);
    pairClickEvent(*getReward, [this] { onClickGetReward(); });
    btnClose->setScale(0);
    // Shown only when an already passed ordinary level was replayed. After a first win the main
    // button is the only way on.
    btnClose->setVisible(args->enterArgs.levelId <= NORMAL_LEVEL_ID_END && !args->exitArgs.isNextLevel);
    pairClickEvent(*btnClose, [this] { goBack(); });
    logExitLevel(*args, GameResult::WIN);
}

VictoryUI::Role VictoryUI::chooseRole() const {
    const ExitArgs& exit = args->exitArgs;
    const bool wasPassed = !exit.isNextLevel;
    // BACK means that there is nothing more to win here: no ordinary level follows, or the level
    // already has all its stars. A replay that raises 1 star to 2 gives AGAIN, while a first win
    // below the last ordinary level gives NEXT, even with 3 stars, unless maxStar was already 3.
    if (args->enterArgs.levelId >= NORMAL_LEVEL_ID_END || args->enterArgs.maxStar == ALL_STARS ||
        (wasPassed && exit.star == ALL_STARS))
        return Role::BACK;
    return wasPassed ? Role::AGAIN : Role::NEXT;
}

void VictoryUI::addEffects() {
    constexpr auto SHOW = "skeletons/jieshuye/jieshuye";
    const int stars = args->exitArgs.star;
    Sprite* const ground = panel->add(std::make_shared<Sprite>("skeletons/jieshuye/bg4.jpg"), BELOW_BUTTONS);
    ground->setAnchor({0, 0});
    ground->setPosition(CORNER);
    Skeleton* const win = panel->add(std::make_shared<Skeleton>(SHOW), BELOW_BUTTONS);
    win->setPosition(CORNER);
    win->play("win_kaishi");
    win->thenLoop("win_xunhuan");

    Skeleton* const light = panel->add(std::make_shared<Skeleton>("skeletons/jieshuye/guang"), BELOW_BUTTONS);
    light->setPosition(STARS);
    light->loop("guangxiao");
    light->setOpacity(0);
    // The light waits for the last star. With 2 stars it begins at 50 beats, and the fireworks
    // follow 5 beats later, when it is fully visible.
    light->run(sequence(delay(landing(stars)), fadeIn(5 * BEAT)));
    Node* const fireworks = panel->add(std::make_shared<Node>(), BELOW_BUTTONS);
    fireworks->setPosition(STARS);
    fireworks->run(sequence(delay(landing(stars) + 5 * BEAT), call([fireworks] {
                                fireworks->add(std::make_shared<Particles>("particles/lihua.plist"));
                            })));

    Skeleton* const won = panel->add(std::make_shared<Skeleton>(SHOW), BELOW_BUTTONS);
    won->setPosition(CORNER);
    won->play("xingxing" + std::to_string(stars), [this] {
        // showButtons waits until the main button has popped up, so that the button's idle action
        // starts from its final size.
        getReward->run(sequence(popUp(), call([this] { showButtons(); })));
        btnClose->run(popUp());
        addWenZi();
    });
    // The sounds are timed by landing, apart from the animation itself. A win without stars plays
    // none.
    for (int star = 1; star <= stars; ++star)
        won->later(landing(star), [star] { sound().playEffect("U_victoryend_star" + std::to_string(star)); });
}

void VictoryUI::addWenZi() {
    const std::string picture =
        chooseWinText(readWinTextConfig(), {.levelId = args->enterArgs.levelId,
                                            .score = args->exitArgs.score,
                                            .remainStep = args->exitArgs.remainStep,
                                            .numLevelFail = args->exitArgs.numLevelFail,
                                            .friendScores = args->enterArgs.friendScores});
    // An empty name means that no text fits this result, and the window does without one.
    if (picture.empty())
        return;
    Sprite* const word = panel->add(std::make_shared<Sprite>(picture), ABOVE_ALL);
    word->setPosition({0, 504});
    word->setScale(0);
    word->run(popUp());
}

void VictoryUI::showButtons() {
    if (isGetting) // a guide would lie over the next scene, and count as seen
        return;
    const int levelId = args->enterArgs.levelId;
    getReward->run(createNormalButtonAction());
    checkGuide(GuideTimePoint::VICTORY_UI, {.levelId = levelId});
    if (levelId >= 1 && levelId <= LAST_LED_LEVEL)
        panel->later(5, [this] { goOnAlone(); });
}

void VictoryUI::goOnAlone() {
    constexpr auto RABBIT = "ui/guide/common_guide_rabbit.csb";
    // The timer was set 5 seconds ago, and a button may have been pressed since then.
    if (isGetting)
        return;
    if (isGuiding())
        hideGuide();
    Node* const rabbit = panel->add(engine().layouts.make(RABBIT), ABOVE_ALL);
    ClipPlayer clip(*rabbit, RABBIT);
    clip.showFrame(0);
    const Vec2 button = getReward->position();
    rabbit->setPosition({800, button.y - 160});
    const auto tint = [this](Color color) {
        getReward->setColor(color);
        child<Label>("Text_9").setColor(color);
    };
    // The rabbit arrives after 0.3 s and presses at 0.8 s. The button and the text darken at 0.9 s
    // and turn white again at 1.15 s. The clip is copied into its callback, because the local one
    // is gone by then.
    rabbit->run(sequence(moveTo(0.3, button + Vec2{200, -80}), call([clip]() mutable { clip.loop(); }),
                         delay(0.5), call([this] {
                             args->isAuto = true;
                             onClickGetReward();
                         }),
                         delay(0.1), call([tint] {
                             tint({127, 127, 127});
                         }),
                         delay(0.25), call([tint] { tint(WHITE); })));
}

// ---- The ways on ----

void VictoryUI::onClickGetReward() {
    // This must come before the flag is taken. goBack takes it itself, and would ignore the press
    // if it were already set.
    if (role == Role::BACK)
        return goBack();
    if (std::exchange(isGetting, true))
        return;
    gotoNextLevel();
}

void VictoryUI::goBack() {
    if (std::exchange(isGetting, true))
        return;
    // The role can be BACK although isNextLevel is set, as after a first win of the last ordinary
    // level. Clearing it makes the exit a plain return.
    args->exitArgs.isNextLevel = false;
    runningLevel()->exitGame(args);
}

void VictoryUI::gotoNextLevel() {
    // Copied at the start, because the log line at the end runs after the window has been told to
    // close or the level to exit.
    const int levelId = args->enterArgs.levelId;
    const auto& locks = itemConfig().getItemLockConfig();
    const auto unlocked = std::ranges::find(locks, levelId, &ItemLock::unlockLevelId);
    // AGAIN is tested first, so replaying a level that unlocks an item doesn't announce the item
    // again.
    if (role == Role::AGAIN) {
        // The callback holds the record by its own pointer and doesn't touch the window, which is
        // closing.
        close([again = args] {
            again->isReplay = false;
            checkEnterLevel(again->enterArgs.levelId, again);
        });
        eventBus().dispatch(eventType::button_stars_changed);
    } else if (unlocked != locks.end()) {
        // The level is left only when the unlock window returns, through a pointer of its own to
        // the same record.
        uiManager().pushUi<ItemUnlockUI>({*unlocked}, {.hideOld = true, .returnHandler = [ended = args] {
                                                           runningLevel()->exitGame(ended);
                                                       }});
    } else {
        runningLevel()->exitGame(args);
    }
    newPlayerLogger().logByName("game_victory_click_next_" + std::to_string(levelId));
}
