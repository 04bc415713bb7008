#include "app/models/models.h"

#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/playerSync.h"
#include "app/models/account/userDefault.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/days/dailyRoutine.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/days/signInHelper.h"
#include "app/models/days/taskInfoHelper.h"
#include "app/models/days/taskInfoStatistics.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/paymentType.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/models/offers/pushGiftSellHelper.h"
#include "app/network/rpcService.h"
#include "app/sdk/bridge.h"
#include "app/stat/statService.h"
#include "app/stat/statUpload.h"
#include "engine/engine.h"

namespace {

constexpr double SAVE_INTERVAL = 10; // seconds

} // namespace

// The parts are made in this order, so each may use those above it.
struct Models::Player {
    explicit Player(const Identity& identity) : accountInfo(identity) {
        removeTimeLimitedItem();
        receiveLevelRewards();
        taskInfoStatistics().onInit();
        newbieGiftHelper::listenToServer();
        saving = engine().timers.every(
            SAVE_INTERVAL,
            [this](double) {
                models().checkStorage();
                save();
            });
        toBackground = engine().notices.wentToBackground.connect([this] { save(); });
    }
    ~Player() { save(); }

    void save() {
        accountInfo.save();
        userDefault.save();
        levelInfo.save();
        playerInfo.saveToFile();
    }

    AccountInfo accountInfo;
    const Files::Path folder = accountInfo.getAccountPath();
    UserDefault userDefault{folder};
    LevelInfo levelInfo{folder};
    CityBuildInfoHelper cityBuildInfoHelper{folder};
    StatService statService{folder};
    StatUpload statUpload{folder};
    PlayerInfo playerInfo{folder};
    DailyRoutine dailyRoutine;
    StrengthHelper strengthHelper;
    FriendHelper friendHelper;
    SignInHelper signInHelper;
    TaskInfoHelper taskInfoHelper;
    MailHelper mailHelper;
    ReceiveStrengthHelper receiveStrengthHelper;
    PushGiftHelper pushGiftHelper;
    PushGiftSellHelper pushGiftSellHelper;
    ActivitysHelper activitysHelper;
    PaymentType paymentType;
    Timer saving;
    Connection toBackground;
};

Models::Models() {
    rpcService().setPlayer(
        [this] {
            const AccountInfo& account = accountInfo();
            return MsgService::Player{account.getMobileCode(), account.getFacebookId(), hasSynced(),
                                      account.getAccountId()};
        },
        [this](int64_t accountId, bool isNewSocialId) {
            // The servers repeat this until the phone has synchronised. It must be done only once, since the
            // phone may have another guest by then.
            const bool isBound = hasSynced() || accountInfo().getAccountId() == accountId;
            if (isNewSocialId && !isBound && !accountInfo().getFacebookId().empty())
                onNewFacebookId();
            accountInfo().setAccountId(accountId); // done last, since it marks the end of the binding
        });
}

Models::~Models() = default;

bool Models::hasSynced() const {
    return !playerInfo().record.needServerData;
}

void Models::initFromDisk(std::string socialId) {
    load(identityOf(std::move(socialId)));
}

void Models::load(const Identity& identity) {
    player.reset(); // destroyed first, since that saves the former player
    finishBinding(identity);
    player = std::make_unique<Player>(identity);
}

void Models::onNewFacebookId() {
    const Identity identity = player->accountInfo.getIdentity();
    const int64_t accountId = player->accountInfo.getAccountId();
    // The player may have played with the social id before the server could bind it. What he has won there is
    // kept, too.
    const std::map<int, LevelDetail> levels = player->levelInfo.getAllLevelDetail();
    const PlayerRecord record = player->playerInfo.record;
    player.reset();
    bindGuest(identity);
    load(identity);
    player->accountInfo.setAccountId(accountId);
    for (const auto& [levelId, detail] : levels)
        if (LevelInfo::isLevelPassed(detail))
            player->levelInfo.win(levelId, detail.star, detail.score);
    if (record.phone != player->playerInfo.record.phone) { // the guest's record has taken its place
        bringAlong(player->playerInfo.record, record);
        player->playerInfo.saveToFile();
    }
}

void Models::checkStorage() {
    if (player->playerInfo.isStorageFull() && !std::exchange(isStorageTold, true))
        storageFull();
}

void Models::save() {
    player->save();
    engine().files.finish(player->folder);
}

void restartApplication() {
    if (models().isLoaded())
        models().save();
    bridge().restartApplication();
}
