// The home screen's buttons for the shown city: the jar with the stars that can be spent, which opens the
// build panel, the diary, and the way to the world map.
#pragma once

#include "app/scenes/main/mainArguments.h"
#include "app/ui/mainEvents.h"
#include "engine/core/timers.h"
#include "engine/layout/clipPlayer.h"

class Label;
class StarJar;

class CityButtons {
public:
    CityButtons(Node& display, SceneBase& scene, const PageRecord& page);

private:
    void setUpBuildButton();
    void setUpDiary();
    void openBuildPanel() const;

    int countStars() const;
    void showStars();
    void fillJar();
    void changeCity(int mapId);
    void addStar();
    void shakeHammer();
    void stirHammer();
    void flyStars(const FlyingStars& stars);

    void openDiary();
    void wiggleDiary();
    void showDiaryMark();

    Node& display;
    SceneBase& scene;
    int currentMapId;
    bool isScrollingCity = false;
    int flyingStars; // on their way to the jar, which doesn't count them yet
    StarJar& jar;
    Label& starsNum;
    ClipPlayer hammer;
    bool hasHammerShaken = false; // not long ago, so it doesn't shake again yet
    Node& diary;
    Node& diaryIcon;
    Timer stirring, wiggling;
    std::shared_ptr<void> windowPictures; // keeps the pictures of the city's windows in memory
};
