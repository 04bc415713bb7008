/*
 * Builds the heads once, in the constructor, and then moves them between two layouts, piled and
 * laid out. `pile` sets the resting state, in which only the front head takes a tap; that tap
 * leads to `open`, the next touch to `close`, and `close` ends in `pile` again. Both movements
 * share the timer `waiting`, which runs when the last head has arrived. After a won level, one
 * pile hands its front head over to another.
 */
#include "app/scenes/main/headStack.h"

#include "app/language/languageConfig.h"
#include "app/models/account/playerInfo.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/screens/playerName.h"
#include "app/screens/utils.h"
#include "app/ui/ranking.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr auto LAYOUT = "ui/mainUi/mainUi_headImgBox.csb";
constexpr size_t MOST_FRIENDS = 3;
constexpr double PILED = 12, LAID_OUT = 80; // points between two heads
constexpr double MOVE = 0.1;                // seconds for each head, and between two heads
constexpr int ABOVE_NEIGHBOURS = 200;
constexpr double INFO_WIDTH = 250;
constexpr Vec2 MIDDLE{46, 46};

// Heads go upwards from the front one: the third (index 2) is at a height of 24 when piled and 160
// when laid out.
Vec2 placeOf(size_t index, double distance) {
    return {-47, static_cast<double>(index) * distance};
}

} // namespace

HeadStack::HeadStack(int levelId, bool isPlayerHere) : hasPlayer(isPlayerHere) {
    // The player's head goes in first, outside the sorting and the limit for friends, so there can
    // be four heads. While `hasPlayer` is true, `heads.front()` is the player's; updatePlayer and
    // takePlayerFrom rely on this.
    if (isPlayerHere)
        heads.push_back(makeHead("myHead", playerInfo().record.headImage,
                                 languageConfig().getString("level_button_tips_5"),
                                 levelInfo().getTotalStar()));
    std::vector<FriendRecord> friends;
    if (levelId > 0) // a friend who hasn't won any level yet stands nowhere
        friends = friendHelper().getFriendByMaxLevel(levelId);
    // Sorted before the list is cut, so that the friends with the most stars remain. Those with
    // equal stars keep their order.
    std::ranges::stable_sort(friends, std::greater(), &FriendRecord::totalStar);
    friends.resize(std::min(friends.size(), MOST_FRIENDS));
    for (const FriendRecord& one : friends)
        heads.push_back(makeHead("otherHead", one.headImage, shownName(one.nickname), one.totalStar));
    pile();
}

void HeadStack::updatePlayer() {
    if (hasPlayer)
        part<Sprite>(*heads.front().view, "headImage").setPicture(headPicture(playerInfo().record.headImage));
}

HeadStack::Head HeadStack::makeHead(std::string_view kind, int headImage, std::string nickname,
                                    int totalStar) {
    const NodePtr templates = engine().layouts.make(LAYOUT);
    Panel& view = part<Panel>(*templates, kind);
    part<Sprite>(view, "headImage").setPicture(headPicture(headImage));
    // `held` keeps the panel alive between leaving the layout and joining this node. The rest of
    // the layout isn't needed.
    const NodePtr held = view.shared_from_this();
    held->removeFromParent();
    add(held);
    return {&view, std::move(nickname), totalStar};
}

void HeadStack::pile() {
    for (size_t i = 0; i < heads.size(); ++i) {
        Panel& view = *heads[i].view;
        view.setPosition(placeOf(i, PILED));
        // Three heads get the orders 4, 3 and 2, so each covers the one behind it.
        view.setOrder(static_cast<int>(heads.size() - i) + 1);
        view.setTouchEnabled(i == 0);
        // The others lose their handler, because a head that was in front before takePlayerFrom
        // still has one.
        view.setClickHandler(i == 0 ? std::function<void()>([this] { open(); }) : nullptr);
    }
}

void HeadStack::open() {
    // A second tap while the pile is open would run this again and give each head a second info.
    heads.front().view->setTouchEnabled(false);
    orderOfButton = parent()->order();
    parent()->setOrder(ABOVE_NEIGHBOURS);
    const bool isRoomAtRight = worldPosition().x + INFO_WIDTH < Scene::SIZE.width;
    for (size_t i = 0; i < heads.size(); ++i) {
        Head& head = heads[i];
        // Each head starts one step after the one before: of three, the last starts after 0.2 s
        // and arrives after 0.3 s, just when `waiting` runs.
        head.view->run(sequence(delay(static_cast<double>(i) * MOVE), moveTo(MOVE, placeOf(i, LAID_OUT))));
        const NodePtr templates = engine().layouts.make(LAYOUT);
        const NodePtr info = part(*templates, isRoomAtRight ? "rightInfo" : "leftInfo").shared_from_this();
        info->removeFromParent();
        info->setPosition(MIDDLE);
        setFittingText(part<Label>(*info, "nickname"), head.nickname);
        part<Label>(*info, "starNum").setText(std::to_string(head.totalStar));
        head.info = head.view->add(info, -1);
    }
    waiting = after(static_cast<double>(heads.size()) * MOVE, [this] {
        // The touch may come when this node no longer exists, so the weak pointer is asked before
        // `this` is used.
        handleScreenTouchOnce([open = weak_from_this(), this] {
            if (!open.expired())
                close();
        });
    });
}

void HeadStack::close() {
    for (size_t i = 0; i < heads.size(); ++i) {
        Head& head = heads[i];
        Node* const info = std::exchange(head.info, nullptr);
        // The heads return in reverse order, the last one first. Each info stays until its head
        // has arrived, though `head.info` is already null.
        head.view->run(sequence(delay(static_cast<double>(heads.size() - i - 1) * MOVE),
                                moveTo(MOVE, placeOf(i, PILED)), call([info] { info->removeFromParent(); })));
    }
    waiting = after(static_cast<double>(heads.size()) * MOVE, [this] {
        parent()->setOrder(orderOfButton);
        pile();
    });
}

void HeadStack::takePlayerFrom(HeadStack& old) {
    // Clearing the flag in the same step means that a second call finds no player and changes
    // nothing.
    if (!std::exchange(old.hasPlayer, false))
        return;
    hasPlayer = true;
    heads.insert(heads.begin(), old.heads.front());
    old.heads.erase(old.heads.begin());
    old.pile();
    Panel& view = *heads.front().view;
    view.changeParent(*this);
    // Read after the change of parent, so it counts from the new one. pile() puts the head
    // straight into its place, so the old position is set again for the move to start there.
    const Vec2 from = view.position();
    pile();
    view.setPosition(from);
    view.run(moveTo(0.3, placeOf(0, PILED)));
}
