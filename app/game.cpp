#include "app/game.h"

#include "app/ads/ads.h"
#include "app/boot/assetUpdate.h"
#include "app/boot/bootloader.h"
#include "app/boot/environment.h"
#include "app/config/bubbleConfig.h"
#include "app/config/buyitemConfig.h"
#include "app/config/cityAniNameConfig.h"
#include "app/config/cityConfig.h"
#include "app/config/cityStories.h"
#include "app/config/diaryConfig.h"
#include "app/config/guideConfig.h"
#include "app/config/infiniteModeConfig.h"
#include "app/config/levelConfig.h"
#include "app/config/signinConfig2.h"
#include "app/config/starAwardConfig.h"
#include "app/config/taskConfig.h"
#include "app/event/eventBus.h"
#include "app/game/animationConfig.h"
#include "app/gameMode.h"
#include "app/language/languageConfig.h"
#include "app/models/bulletinInfo.h"
#include "app/models/itemConfig.h"
#include "app/models/models.h"
#include "app/models/shopHelper.h"
#include "app/models/taskInfoStatistics.h"
#include "app/network/deviceNetwork.h"
#include "app/network/platformConfig.h"
#include "app/network/rpcService.h"
#include "app/network/syncHelper.h"
#include "app/scenes/login/loginLogic.h"
#include "app/scenes/main/functionConfig.h"
#include "app/scenes/sceneManager.h"
#include "app/sdk/bridge.h"
#include "app/sdk/channelsDef.h"
#include "app/sdk/deviceFacts.h"
#include "app/sound/sound.h"
#include "app/stat/buyStat.h"
#include "app/stat/newPlayerLogger.h"
#include "app/ui/buy/buyBusiness.h"
#include "app/ui/city/plotsConfig.h"
#include "app/ui/uiManager.h"
#include "app/utils/animationUtils.h"

// In the order in which they are made; each may use those above it, and they end in the opposite order.
struct Game::Services {
    Bootloader bootloader;
    Environment environment;
    AssetUpdate assetUpdate;
    GameMode gameMode;
    Bridge bridge;
    ChannelsDef channelsDef;
    DeviceFacts deviceFacts;
    Ads ads;
    LanguageConfig languageConfig;
    ItemConfig itemConfig;
    BuyitemConfig buyitemConfig;
    DeviceNetwork deviceNetwork;
    PlatformConfig platformConfig;
    RpcService rpcService;
    LevelConfig levelConfig;
    CityConfig cityConfig;
    CityAniNameConfig cityAniNameConfig;
    BubbleConfig bubbleConfig;
    CityStories cityStories;
    DiaryConfig diaryConfig;
    InfiniteModeTable infiniteModeTable;
    GuideConfig guideConfig;
    PlotsConfig plotsConfig;
    SigninConfig2 signinConfig2;
    StarAwardConfig starAwardConfig;
    TaskConfig taskConfig;
    TaskInfoStatistics taskInfoStatistics;
    EventBus eventBus;
    BulletinInfo bulletinInfo;
    Models models;
    SyncHelper syncHelper;
    NewPlayerLogger newPlayerLogger;
    BuyStat buyStat;
    ShopHelper shopHelper;
    Sound sound;
    UiManager uiManager;
    AnimationConfig animationConfig;
    AnimationUtils animationUtils;
    FunctionConfig functionConfig;
    BuyBusiness buyBusiness;
    SceneManager sceneManager;
    LoginLogic loginLogic;
};

Game::Game() : services(std::make_unique<Services>()) {}

Game::~Game() = default;
