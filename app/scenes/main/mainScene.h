// The home between levels: the cities with their level buttons, and above them what the player has. It also
// decides what comes next: after a login, after a level, and when a level button is tapped.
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
    void comeFromLevel(const GameArgsPtr& ended);
    void followVictory(const GameArgs& ended);
    void openStartUpWindow();
    // Opens the daily sign-in if it is due, and goes on when that has closed; otherwise at once.
    void checkShowSignIn(std::function<void()> goOn = {});
    void askAboutConflict();
    // A finger shows the way to those who don't know yet how to go on, and do nothing.
    void startTapHint();
    void checkTapHint();

    void enterLevel(const EnteredLevel& entered);
    void leadOn(int levelId);
    void openLevel(int levelId);
    void enterDirectly(int levelId); // without energy or questions

    int currentMapId = 1;
    CityLayer* cityLayer = nullptr;
    Connection conflict;
    Timer tapHint;
    int64_t lastIdleTime = 0; // seconds
};
