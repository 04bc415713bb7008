/*
 * Tells the player why the level is lost and ties the continue button to one offer. The record of
 * the running level decides both: its flags choose the tip, and whether the offer is a step back
 * or more steps. A film can stand in for the offer of more steps, and the normal offer returns if
 * the film brings no reward. In infinite mode a server reply later replaces the tip with a
 * comparison of ranks.
 */
#include "app/ui/game/loseUI.h"

#include "app/screens/utils.h"

#include "app/ads/ads.h"
#include "app/attempt/levelResult.h"
#include "app/attempt/runningLevel.h"
#include "app/config/hiddenLevels.h"
#include "app/config/itemConfig.h"
#include "app/game/goalRow.h"
#include "app/language/languageConfig.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/rpcService.h"
#include "app/ui/ranking.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/stack.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

using clientToServerMsg::InfiniteModeRankResponse;

void LoseUI::onCreated() {
    args = runningLevel()->getArgs();
    // Has to be set before the offers below, since both the film check and offerRescue() read it.
    goesBack = args->isVinesGrowTop || args->isPoison || args->isLevelDead;
    showTitle();
    showReason();
    if (!goesBack && ads().checkVideo())
        offerFilm();
    else
        offerRescue();
}

void LoseUI::onAdded() {
    child("continue").run(createNormalButtonAction());
    pairClickEvent(child("closeBtn"), [this] { decline(); });
}

void LoseUI::showTitle() {
    const EnterArgs& level = args->enterArgs;
    const bool isHidden = level.levelId >= HIDE_LEVEL_ID_START;
    // Infinite mode shows the number of levels in the run. Elsewhere an id of 0 falls back to the
    // design: levelId 0 with designId 12 shows 12.
    const int number = args->mode == PlayMode::INFINITE ? args->exitArgs.numLevels
                       : level.levelId != 0             ? level.levelId
                                                        : level.designId;
    child<Label>("title_level").setVisible(!isHidden);
    child<Label>("title_level")
        .setText(languageConfig().getString(
            args->mode == PlayMode::INFINITE ? "level_no" : "normal_mode_tips_1", number));
    child<Sprite>("title_img").setVisible(isHidden);
    if (isHidden)
        child<Sprite>("title_img").setPicture(hiddenLevelName(level.levelId));
}

// ---- Why it was lost ----

Node& LoseUI::showTip(std::string_view layout) {
    if (tip)
        tip->removeFromParent();
    tip = engine().layouts.make(fmt::format("ui/lose/{}.csb", layout));
    return *part(view(), "panel/loseTips").add(tip);
}

void LoseUI::showReason() {
    // Infinite mode is tested first, so its tip wins even when one of the flags below is set.
    if (args->mode == PlayMode::INFINITE) {
        showTip("lose_8");
        askForRank();
    } else if (args->isVinesGrowTop) {
        showTip("lose_2");
    } else if (args->isPoison) {
        showTip("lose_4");
    } else if (args->isLevelDead) {
        showTip("lose_3");
    } else {
        showOpenGoals(part<Stack>(showTip("lose_1"), "targets"), args->goals);
    }
}

// Compares the player with the next one ahead. A player in the lead is compared with the one behind.
void LoseUI::askForRank() {
    life.ask(rpc::infiniteModeRankRequest, plainRequest(), [this](const InfiniteModeRankResponse& reply) {
        const std::vector<RankEntry> ranking = readRanking(reply);
        const int rank = reply.myrank(), last = static_cast<int>(ranking.size());
        const bool isFirst = rank == 1;
        // The first tip stays when the request fails, the player has no rank, or there is nobody
        // to compare with. A first place passes even with an empty list.
        if (errorCodeOf(reply) != ErrorCode::SUCCESS || rank <= 0 || (!isFirst && last == 0))
            return;
        const auto showRank = [&](Node& place, int shownRank, const RankEntry& entry) {
            Node& row = part(place, "rank_idle");
            showInRow(row, shownRank, entry);
            if (shownRank > 100)
                part<Label>(row, "rannnum").setText("???");
        };
        // Ranks count from 1, the list from 0. A player beyond the end of the list, or first in an
        // empty one, gets an entry made from the local head image and the score in the reply.
        RankEntry self =
            rank <= last ? ranking[rank - 1]
                         : RankEntry{.headImage = playerInfo().record.headImage, .score = reply.myscore()};
        self.nickname = getStr("infinite_mode_tips_8");

        Node& comparison = showTip(isFirst ? "lose_7" : "lose_6");
        showRank(part(comparison, "rank_self"), rank, self);
        if (isFirst) {
            part(comparison, "rank_after").setVisible(last > 1);
            if (last > 1)
                showRank(part(comparison, "rank_after"), 2, ranking[1]);
            return;
        }
        // With 100 entries, rank 5 is compared with rank 4, which is ranking[3], and rank 250 with
        // the last one, rank 100, which is ranking[99]. Here the rank is at least 2 and the list
        // isn't empty, so the index can't fall below 0.
        const int target = rank <= last ? rank - 1 : last;
        const RankEntry& ahead = ranking[target - 1];
        showRank(part(comparison, "rank_before"), target, ahead);
        part<Label>(comparison, "text")
            .setText(languageConfig().getString("normal_mode_tips_5", target, ahead.score - reply.myscore()));
    });
}

// ---- What may save it ----

void LoseUI::refresh() {
    // While the film is offered, the button belongs to it, and offerRescue() would put a second
    // offer on the same button.
    if (!isFilmOffered)
        offerRescue();
}

void LoseUI::offerRescue() {
    const bool isOffered =
        showOffer(goesBack ? Rescue::BACK_STEP : Rescue::MORE_STEPS, child<Button>("continue"),
                  getStr(goesBack ? "use" : "normal_mode_tips_6"), "%d");
    child<Node>(goesBack ? "itemTips_back" : "itemTips_steps").setVisible(isOffered);
    if (!isOffered)
        ClipPlayer(view(), assetName).play("nothingToOffer");
}

void LoseUI::offerFilm() {
    auto& button = child<Button>("continue");
    isFilmOffered = true;
    child<Node>("itemTips_AD").setVisible(true);
    part(button, "free").setVisible(true);
    pairClickEvent(button, [this, &button] {
        const int steps = itemConfig().idEnum("jia5BuXianShi");
        // The first callback holds the steps by value and doesn't touch the window itself; only
        // use() is bound to the open window. The steps go into the bag before decide() is told to
        // use them.
        ads().showVideo(
            [steps, use = life.whileOpen([=, this] { decide("event_use_moresteps", steps); })] {
                // The player has earned these steps, even if the window has closed.
                receiveItems(newBagItem({{steps, 1}}, ItemEvent::LEVEL_SUCCESS));
                use();
            },
            life.whileOpen([this, waiting = showWaiting(button)] { endFilm(); }));
    });
}

// Whoever comes back without the reward gets what is offered to all others.
void LoseUI::endFilm() {
    auto& button = child<Button>("continue");
    // From here on refresh() renews the normal offer again.
    isFilmOffered = false;
    child<Node>("itemTips_AD").setVisible(false);
    part(button, "free").setVisible(false);
    offerRescue();
}

void LoseUI::decline() {
    // Once a choice has been made, a late press must not record a loss as well.
    if (isDecided)
        return;
    recordLoss(*args);
    decide("event_not_use");
}
