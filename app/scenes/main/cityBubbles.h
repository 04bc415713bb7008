// The gift bubbles over the houses of the player's city: one for each finished stage, later those that a
// house grows by itself, and a large one with the reward for the first stage of all buildings. A tap pops a
// bubble.
#pragma once

#include "app/config/bubbleConfig.h"
#include "engine/layout/skeleton.h"

#include <functional>
#include <map>

class City;
class SceneBase;

class CityBubbles {
public:
    CityBubbles(City& city, SceneBase& scene);

    // Shows the gift for a stage that has just been finished, if there is one.
    void checkCreateBubble(int buildingId, int stage);
    // Gives the gift to the player without any animation, since another stage begins here.
    void destroyBubbleInstantly(int buildingId);

    // Shows the large bubble from the first building's first stage on, until its reward is received.
    void checkGiftBubble();
    // Does the same as a tap on the large bubble.
    void openGift();

private:
    void createBubble(int buildingId, const BubbleRow& award);
    void destroyBubble(int buildingId);
    void pop(int buildingId);
    void giveStory(Vec2 from, bool isShown);
    void flyStoryText(Vec2 from, const std::string& text);
    void grow();

    City& city;
    SceneBase& scene;
    std::map<int, Skeleton*> bubbles; // by building
    Skeleton* gift = nullptr;
    Node* giftContent = nullptr; // null while there is no large bubble
    Timer growing;
};
