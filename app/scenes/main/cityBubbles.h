// The bubbles over the houses of the player's city: a gift for each finished stage, later what a house grows
// by itself, and the large one with the reward for all first stages. A tap pops one.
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

    // The gift for a stage that has just come to stand, if it has one.
    void checkCreateBubble(int buildingId, int stage);
    // Gives what is in it without any show, as another stage begins there.
    void destroyBubbleInstantly(int buildingId);

    // Once the first building has its first stage, until the reward was received.
    void checkGiftBubble();
    // As a tap on the large bubble.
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
    Node* giftContent = nullptr; // while there is one
    Timer growing;
};
