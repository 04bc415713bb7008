// The ring of a city's level buttons, with the ways to the cities before and behind at its ends. It turns
// under the finger, shows who has come how far, and after a won level brings the stars to the jar and the
// next level to the front.
#pragma once

#include "app/scenes/main/levelButton.h"
#include "app/scenes/main/levelRing.h"

#include <optional>
#include <vector>

class SceneBase;

class LevelButtonLayer final : public Node {
public:
    struct Arguments {
        int mapId = 1;
        bool isFirstPassLevel = false; // one of this city has just been won for the first time
        int specifiedLevelId = 0;      // the level just played, if any
    };
    LevelButtonLayer(SceneBase& scene, const Arguments& arguments);

    // Shows the stars that a won level has brought, and then leads on if it was won for the first time.
    // Touches wait until then.
    void playStarAnimation(int levelId, int oldStars, int newStars);
    void updatePlayer(); // whose picture stands over a button
    // A finger points at the level to play, if it is in view; once for each ring.
    void showDianJiGuanKa();

private:
    int placeOf(int levelId) const;
    LevelButton& buttonAt(int place); // is made at the first call
    void put(LevelButton& button, int place);
    void dress(LevelButton& button);
    void dressNextCity(LevelButton& button);
    void layOut();
    void turnTo(int place, std::function<void()> done = {});

    void beginDrag(const Touch& touch);
    void drag(const Touch& touch);
    void endDrag();
    bool isMoving() const { return isDragged || turning.isRunning(); }

    void click(int levelId);
    void clickNextCity(LevelButton& button);

    void flyStar(LevelButton& button, int star, bool isLast);
    void gotoNextMission();
    void arriveAtNext(int passedLevel);

    SceneBase& scene;
    const int mapId;
    const bool isFirstPassLevel;
    const std::vector<int> row; // the tags of the buttons, from left to right
    std::vector<LevelButton*> buttons;
    int currentLevelId; // the next one to play, or the one just won as long as its stars fly
    double front = 0;   // see levelRing.h

    TouchListening touching;
    std::optional<Touch> touch;
    std::optional<RingDrag> ringDrag;
    bool isDragged = false;
    bool isTapped = false; // a button has taken the touch under way
    RunningAction turning;
    bool isFingerShown = false;
    Timer pointing;
};
