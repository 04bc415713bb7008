/*
 * Merges what a phone reports into its account and answers with the merged state. Leaves and items
 * are left to countChanges(), while levels are merged here: stars and scores only rise, and the
 * data about failures is replaced. A full synchronization first changes the account and then fills
 * the response from it, so the phone gets back its own news together with that of other phones.
 * synchronizeLevels() does the same for levels alone.
 */
#include "tools/servers/synchronize.h"

#include "app/game/levels/levelTable.h"
#include "app/messages/rpcEnum.h"
#include "app/models/bag/strengthHelper.h"
#include "tools/servers/sums.h"

#include <algorithm>

using namespace clientToServerMsg;

namespace {

commonMessage::LevelDetail& levelOf(serverData::Account& account, int levelId) {
    // This has to be asked before the next line, since operator[] adds a missing level. The -1
    // below then tells a level without reports from one with a reported 0.
    const bool isNew = !account.levels().contains(levelId);
    commonMessage::LevelDetail& level = (*account.mutable_levels())[levelId];
    if (isNew) {
        level.set_levelid(levelId);
        level.set_factfail(-1);
        level.set_difficulty(-1);
    }
    return level;
}

// A forged phone may claim anything, and its friends see it.
void keepBetter(commonMessage::LevelDetail& level, int star, int score) {
    constexpr int MOST_STARS = 3, MOST_SCORE = 1'000'000'000;
    // Only the claim is capped, and then the larger value stays: with 2 stars stored, a claim of 9
    // gives 3 and a claim of 1 leaves 2.
    level.set_star(std::max(level.star(), std::min(star, MOST_STARS)));
    level.set_score(std::max(level.score(), std::min(score, MOST_SCORE)));
}

// Replaces the old data without comparing, so the caller decides whose data counts. It is a
// template because FailLevel and LevelDetail share these four fields.
template <typename Fails>
void takeFails(commonMessage::LevelDetail& level, const Fails& fails) {
    level.set_failnumbeforewin(fails.failnumbeforewin());
    level.set_failandescapenumbeforewin(fails.failandescapenumbeforewin());
    level.set_factfail(fails.factfail());
    level.set_difficulty(fails.difficulty());
}

SyncResult compare(const serverData::Account& account, const SynchronizeRequest& phone) {
    int totalStar = 0;
    int maxPassedLevelId = 0;
    for (const auto& [levelId, level] : account.levels()) {
        totalStar += level.star();
        // Hidden levels add their stars to the total, but their high numbers must not pass for
        // progress on the normal way.
        if (levelId < HIDE_LEVEL_ID_START && (level.star() > 0 || level.score() > 0))
            maxPassedLevelId = std::max(maxPassedLevelId, levelId);
    }
    // Being ahead in one of the two values is enough. With 10 stars and level 5 in the account, a
    // phone with 9 stars and level 6 gets MERGE_FAIL, and one with 9 stars and level 5 gets
    // OVERRIDE.
    if (phone.clienttotalstar() > totalStar || phone.clientmaxpassedlevelid() > maxPassedLevelId)
        return SyncResult::MERGE_FAIL;
    return phone.clienttotalstar() == totalStar && phone.clientmaxpassedlevelid() == maxPassedLevelId
               ? SyncResult::MERGE_OK
               : SyncResult::OVERRIDE;
}

template <typename Response>
void tellLevels(const serverData::Account& account, Response& response) {
    response.set_laststarawardnum(account.laststarawardnum());
    response.set_totalfailnum(account.totalfailnum());
    for (const auto& [levelId, level] : account.levels())
        *response.add_basedlevel() = level;
}

} // namespace

// A name that is too long leaves the old one in place, but the picture is set in any case.
void setProfile(serverData::Account& account, const std::string& nickname, int headImage) {
    constexpr size_t LONGEST_NAME = 64; // bytes; players can type less
    if (nickname.size() <= LONGEST_NAME)
        account.set_nickname(nickname);
    account.set_headimage(headImage);
}

// The profile has to be decided before countChanges(), which marks the account as synchronized and
// so would hide that this is its first time.
void synchronize(serverData::Account& account, const SynchronizeRequest& request,
                 SynchronizeResponse& response) {
    // A new phone has no name yet, while the account may have one.
    if (!account.issynced() || !request.needserverdata() || !request.nickname().empty())
        setProfile(account, request.nickname(), request.headimage());
    countChanges(account, request);
    // countChanges() has just stored a lost sum with its mark, so this can't be asked earlier.
    response.set_haslostsum(hasLostSum(account, request));
    // The phone's maximum strength is believed only after the servers have lost data, and even
    // then it can't lower the stored one.
    if (response.haslostsum() && isPossibleMaxStrength(request.maxstrength()))
        account.set_maxstrength(std::max(account.maxstrength(), request.maxstrength()));
    for (const commonMessage::WinLevel& win : request.changedwinlevel())
        keepBetter(levelOf(account, win.levelid()), win.tostar(), win.highscore());
    for (const commonMessage::FailLevel& fails : request.changedfaillevel())
        takeFails(levelOf(account, fails.levelid()), fails);
    account.set_totalfailnum(std::max(account.totalfailnum(), request.totalfailnum()));

    response.set_gold(account.gold());
    response.set_silver(account.silver());
    // There is a last sum even for a new account, because countChanges() ends by adding one with
    // the highest number.
    response.set_sumnumber(account.sums().rbegin()->number());
    response.set_nickname(account.nickname());
    response.set_headimage(account.headimage());
    response.set_maxstrength(account.maxstrength());
    response.set_payamount(account.payamount());
    *response.mutable_items() = account.items();
    // Key n is told by flag n - 1. Key 3 makes the list at least three flags long and sets flag 2;
    // gaps stay false.
    for (const int cdkey : account.usedcdkeys()) {
        while (response.usedcdkeys_size() < cdkey)
            response.add_usedcdkeys(false);
        response.set_usedcdkeys(cdkey - 1, true);
    }
    // Compares after the wins above were merged, so a phone whose news was all taken isn't seen as
    // ahead.
    response.set_syncresult(static_cast<int>(compare(account, request)));
    tellLevels(account, response);
}

void synchronizeLevels(serverData::Account& account, const SynchronizeLevelRequest& request,
                       SynchronizeLevelResponse& response) {
    for (const commonMessage::LevelDetail& theirs : request.clientbasedlevel()) {
        commonMessage::LevelDetail& level = levelOf(account, theirs.levelid());
        // The phone with the best score also has the best data about how hard the level was.
        if (theirs.score() >= level.score())
            takeFails(level, theirs);
        keepBetter(level, theirs.star(), theirs.score());
    }
    tellLevels(account, response);
}
