// The game: one object that owns every service of its own, as Engine owns those of the machine.
//
// `main` makes one after the engine, a test makes its own; code reaches the one that is alive as `game()`.
// Logging out or restarting is a destructor. A service is a class with a header of its own; this one only
// names them, so that it can be included everywhere.
#pragma once

#include "engine/core/current.h"

#include <memory>

class Ads;
class AnimationConfig;
class AnimationUtils;
class AssetUpdate;
class Bootloader;
class Bridge;
class ChannelsDef;
class EventBus;
class ItemConfig;
class LanguageConfig;
class LevelConfig;
class LoginLogic;
class Models;
class RpcService;
class SceneManager;
class Sound;
class TaskInfoStatistics;
class UiManager;
struct Environment;
struct GameMode;
struct PaymentType;

class Game final : public Current<Game> {
    struct Services;
    std::unique_ptr<Services> services; // made first: the references below point into it

public:
    Game();
    ~Game();

    // Reads the texts and tables of the start again, which an update has replaced. At the login only, where
    // nothing plays with them yet.
    void reloadTables();

    // What it runs on
    Bootloader& bootloader;
    const Environment& environment;
    AssetUpdate& assetUpdate;
    GameMode& gameMode;
    Bridge& bridge;
    ChannelsDef& channelsDef;
    Ads& ads;
    LanguageConfig& languageConfig;

    // The player
    ItemConfig& itemConfig;
    RpcService& rpcService;
    LevelConfig& levelConfig;
    Models& models;
    TaskInfoStatistics& taskInfoStatistics;
    PaymentType& paymentType;

    // The screens
    EventBus& eventBus;
    Sound& sound;
    UiManager& uiManager;
    SceneManager& sceneManager;
    LoginLogic& loginLogic;
    AnimationConfig& animationConfig;
    AnimationUtils& animationUtils;
};

Game& game();
