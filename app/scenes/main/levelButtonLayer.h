// The ring of a city's level buttons, with arrows to the neighbouring cities at its ends. The player turns it
// with a finger. It shows how far the player and the friends have come. After a won level the stars fly into
// the jar, and the ring turns to the next level.
#pragma once

#include "app/scenes/main/levelButton.h"
#include "app/scenes/main/levelRing.h"
#include "engine/stage/leadingFinger.h"

#include <functional>
#include <optional>
#include <vector>

class SceneBase;

class LevelButtonLayer final : public Node {
public:
    struct Arguments {
        int mapId = 1;
        bool isFirstPassLevel = false; // a level of this city has just been won for the first time
        int specifiedLevelId = 0;      // the level just played; 0 when there is none
    };
    LevelButtonLayer(SceneBase& scene, const Arguments& arguments);

    // Shows the stars of a won level. After a first win, it then leads on to the next level; otherwise it
    // calls `done`. Touches are ignored until the end.
    void playStarAnimation(int levelId, int oldStars, int newStars, std::function<void()> done);
    void updatePlayer(); // shows the picture that the player has now
    // Lets a finger point at the next level if that is in view, until a level is tapped. Does so only once.
    void showDianJiGuanKa();

private:
    int placeOf(int levelId) const;
    LevelButton& buttonAt(int place); // creates the button at the first call
    void put(LevelButton& button, int place);
    void dress(LevelButton& button);
    void dressNextCity(LevelButton& button);
    void layOut();
    void turnTo(int place, std::function<void()> done = {});

    void beginDrag(const Touch& touch);
    void drag(const Touch& touch);
    void endDrag(const Touch& ended);
    bool isMoving() const { return fingers.isMoving() || turning.isRunning(); }

    void click(int levelId);
    void clickNextCity(LevelButton& button);

    void flyStar(LevelButton& button, int star, const std::function<void()>& landed);
    void gotoNextMission();
    void arriveAtNext(int passedLevel);

    SceneBase& scene;
    const int mapId;
    const bool isFirstPassLevel;
    const std::vector<int> row; // the tags of the buttons, from left to right
    std::vector<LevelButton*> buttons;
    // The next level to play; right after a win the level just won, until its stars have landed.
    int currentLevelId;
    double front = 0; // place of the button in front, as in levelRing.h

    TouchListening touching;
    LeadingFinger fingers{touching};
    std::optional<RingDrag> ringDrag;
    bool isTapped = false; // the current touch began on a button
    RunningAction turning;
    bool wasFingerShown = false;
    std::weak_ptr<Node> finger;
    Timer pointing;
};
