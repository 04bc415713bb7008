// The home screen between levels: the cities with their level buttons, and above them what the player has. It
// also decides what comes next after a login, after a level, and when a level button is tapped.
#pragma once

#include "app/scenes/main/cityLayer.h"
#include "app/scenes/main/mainArguments.h"
#include "app/ui/mainEvents.h"

#include <memory>

class MainScene final : public SceneBase {
public:
    static constexpr auto modulePath = "app.scenes.main.mainScene";
    using Arguments = MainArguments;

    void onOpened(const Arguments& arguments);
    void onDestroyed() override;

private:
    PageRecord makePageRecord(const Arguments& arguments) const;
    void comeFromWorldMap(bool isForward);
    void handleCommand(const Arguments& arguments);
    // Tells the player, once in this scene, that nothing is saved. `goOn` is called when he has answered, or
    // at once.
    void checkStorage(std::function<void()> goOn);
    void comeFromLogin();
    void comeFromLevel(const GameArgsPtr& ended);
    void showStarsWon(const GameArgs& ended);
    void openStartUpWindow();
    // Opens the daily sign-in if it is due. `goOn` is called when that has closed, or at once.
    void checkShowSignIn(std::function<void()> goOn = {});
    void askAboutConflict();
    // The servers' levels may come after this screen has opened, and replace those that it shows. Then it
    // opens anew, as soon as that disturbs nobody.
    void followLevels();
    // After a while without touches, a finger shows new players where to tap.
    void startTapHint();
    void checkTapHint();

    void enterLevel(const EnteredLevel& entered);
    void leadOn(int levelId);
    void openLevel(int levelId, bool isAuto);

    int currentMapId = 1;
    int shownLevel = 0, shownStars = 0; // how far the player had come when this screen opened
    bool isFarewell = false;            // the journey has just ended, and nobody wants to buy anything now
    bool isStorageTold = false;
    CityLayer* cityLayer = nullptr;
    std::shared_ptr<void> pictures;
    Connection conflict;
    Timer tapHint;
    Timer reopening;
    int64_t lastIdleTime = 0; // when the player last did something, in seconds since the epoch
};
