/*
 * Connects the menu's buttons with their windows and keeps the row of entries, the task marks and
 * the player's card up to date. One table drives both the click handlers and `refresh`, which
 * hides closed entries and centres the others. Opening and closing form a chain: fade in, wait for
 * a touch, fade out, release. `staying` is held through this whole chain and also tells whether
 * the menu is open. The task marks follow events from the server's answers and from the task
 * state.
 */
#include "app/scenes/main/leftBottomMenu.h"

#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/days/signInHelper.h"
#include "app/models/days/taskInfoHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/models/syncHelper.h"
#include "app/screens/playerName.h"
#include "app/screens/sceneBase.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/sound/sound.h"
#include "app/ui/functionConfig.h"
#include "app/ui/onlineWindow.h"
#include "app/ui/ranking.h"
#include "app/ui/setting/changeNameUI.h"
#include "app/ui/task/taskDoneTip.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/image.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>
#include <vector>

namespace {

constexpr double FADE = 0.5; // seconds
constexpr double ENTRY_WIDTH = 90;
constexpr double ROW_WIDTH = 540; // more entries than fit into this become smaller

// `name` is both the node's name under "panel/menu" and the key for the special cases below, so a
// new entry needs a node of the same name in the layout.
struct Entry {
    const char* name;
    std::string_view window;
    bool needsServer;
};
constexpr Entry ENTRIES[] = {{"bag", "app.ui.panels.bagUI", false},
                             {"mail", "app.ui.mail.mailUI", true},
                             {"friends", "app.ui.friend.friendUI", true},
                             {"task", "app.ui.task.taskUI", false},
                             {"signIn", "app.ui.signIn.signInUI", false},
                             {"receiveStrength", "app.ui.strength.receiveStrengthUI", false},
                             {"setting", "app.ui.setting.settingUI", false}};

// Judged by the highest level the player can play, not by the city on the screen. Entries without
// a condition here are shown at every level.
bool isEntryOpen(const Entry& entry) {
    const int level = levelInfo().getMaxPlayableLevelId();
    const std::string_view name = entry.name;
    if (name == "task")
        return functionConfig().isOpen(FunctionName::TASK, level);
    // While these two have something for the player, there is an icon at the side instead.
    if (name == "signIn")
        return functionConfig().isOpen(FunctionName::SIGN_IN, level) && !signInHelper().canSignInToday();
    if (name == "receiveStrength")
        return functionConfig().isOpen(FunctionName::RECEIVE_STRENGTH, level) &&
               !receiveStrengthHelper().canReceive();
    return true;
}

} // namespace

LeftBottomMenu::LeftBottomMenu(Node& display, SceneBase& mainScene)
    : root(part(display, "leftBottomRoot")),
      scene(mainScene),
      clips(display, "ui/mainUi/mainUI1.csb") {
    // The handlers may keep a reference to `entry`, since the table is constant and lives as long
    // as the program.
    for (const Entry& entry : ENTRIES)
        part<Button>(root, std::string("panel/menu/") + entry.name + "/button")
            .setClickHandler([this, &entry] {
                sound().playButtonEffect();
                const std::string_view name = entry.name;
                // There is no `else` after this one: the visit is only recorded, and the task
                // window is then opened by the last branch below.
                if (name == "task")
                    visitTasks();
                if (name == "friends")
                    openFriends(scene.life);
                else if (name == "signIn")
                    openSignIn(scene.life);
                else if (entry.needsServer)
                    openOnlineWindow(scene.life, std::string(entry.window));
                else
                    uiManager().pushUi(entry.window);
            });
    // `staying` is set from the tap until the fade-out has ended, so taps in between don't start a
    // second opening.
    part<Button>(root, "controlBtn").setClickHandler([this] {
        if (!staying)
            open();
    });
    refresh();
    fillPlayerCard();
    SyncHelper::reportPlayer();
    followTasks();
}

// ---- Tasks ----

void LeftBottomMenu::followTasks() {
    // The handlers are registered before the sync below, so that its answer finds them.
    auto& life = scene.life;
    life.on(eventType::taskreward_response_update, [this] { updateTaskIcon(); });
    life.on(eventType::tasklist_response_handle, [this] { updateTaskIcon(); });
    life.on(eventType::fresh_task_status, [this] {
        updateTaskIcon();
        // Null when no completed task is waiting for its tip; then only the marks change.
        if (const TaskRow* const task = taskInfoHelper().getAndMarkLastCompletedTask())
            showTaskDoneTip(*task);
    });
    updateTaskIcon();
    const bool isOpen = functionConfig().isOpen(FunctionName::TASK, levelInfo().getMaxPlayableLevelId());
    const bool isCurrent = taskInfoHelper().getRestTime() > 0;
    // Asks the server if the list has run out or no completed task is known. With a current list
    // and a completed task the tick can be shown already, and no request is made.
    if (isOpen && (!isCurrent || !taskInfoHelper().onGetHasTaskCompleted()))
        taskInfoHelper().sync();
}

// A tick says that a task is completed, and a dot that the player hasn't seen today's tasks yet.
void LeftBottomMenu::updateTaskIcon() {
    Node& entry = part(root, "panel/menu/task");
    part(entry, "tip").setVisible(!taskInfoStatistics().getIsEnterTaskStatistics());
    part(entry, "completeTip").setVisible(taskInfoHelper().onGetHasTaskCompleted());
}

void LeftBottomMenu::visitTasks() {
    // Must come before the update, which reads this record to decide about the dot.
    taskInfoStatistics().setIsEnterTaskStatistics();
    updateTaskIcon();
}

// ---- The menu ----

void LeftBottomMenu::refresh() {
    // The entries are collected first, because scale and positions depend on how many are shown.
    std::vector<Node*> shown;
    for (const Entry& entry : ENTRIES) {
        Node& view = part(root, std::string("panel/menu/") + entry.name);
        view.setVisible(isEntryOpen(entry));
        if (view.isVisible())
            shown.push_back(&view);
    }
    part(root, "panel/menu/mail/tip").setVisible(mailHelper().getMailCount() > 0);
    const auto count = static_cast<double>(shown.size());
    // Six entries fill the row exactly (6 * 90 = 540); seven are scaled to 540 / 630, about 0.86.
    // The count can't be 0, since bag, mail, friends and setting are always shown.
    part(root, "panel/menu").setScale(std::min(ROW_WIDTH / (ENTRY_WIDTH * count), 1.0));
    // Centres the row around 0: four entries stand at -135, -45, 45 and 135. The scale applies to
    // the parent, so the steps here stay at full width.
    double x = -ENTRY_WIDTH * (count - 1) / 2;
    for (Node* view : shown) {
        view->setPosition({x, 0});
        x += ENTRY_WIDTH;
    }
}

void LeftBottomMenu::fillPlayerCard() {
    const PlayerRecord& player = playerInfo().record;
    const int64_t accountId = accountInfo().getAccountId();
    Node& card = part(root, "panel/playerInfo");
    // An id of 0 stands for no account id and leaves the label empty.
    part<Label>(card, "id").setText(accountId ? std::to_string(accountId) : "");
    setFittingText(part<Label>(card, "name"), shownName(player.nickname, getStr("main_guest")));
    part<Label>(card, "progress").setText(std::to_string(cityBuildInfoHelper().getTotalCityProgress()));
    auto& head = part<Image>(card, "headimg");
    // Reads the record anew at each call, so that the picture chosen in the window appears on
    // return. The name is only filled in again when the menu is next opened.
    const auto showHead = [&head] { head.setPicture(headPicture(playerInfo().record.headImage)); };
    showHead();
    head.setClickHandler([showHead] { uiManager().pushUi<ChangeNameUI>({}, {.returnHandler = showHead}); });
}

void LeftBottomMenu::open() {
    sound().playButtonEffect();
    staying = scene.stay();
    // Name, picture and city progress may have changed since the card was last filled.
    fillPlayerCard();
    clips.play("leftMenu_fadeIn");
    // Listening starts only after the fade-in, so the tap that opened the menu, or a quick second
    // one, doesn't close it at once.
    scene.life.delayCall(FADE, [this] {
        untilTouch = handleScreenTouchOnce([this] {
            clips.play("leftMenu_fadeOut");
            scene.life.delayCall(FADE, [this] {
                // Released only when the fade-out is over; until then the button can't open the
                // menu in the middle of the clip.
                staying.reset();
                // A window opened from the menu may have changed the name or the picture.
                SyncHelper::reportPlayer();
            });
        });
    });
}
