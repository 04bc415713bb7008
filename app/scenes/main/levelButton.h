// One button of the ring: a level, or the way to the city before or behind.
#pragma once

#include "engine/controls/button.h"
#include "engine/layout/clipPlayer.h"

#include <string_view>

class HeadStack;
class Skeleton;

class LevelButton final : public Node {
public:
    // The arrows to the neighbouring cities stand in the row of level buttons. A button's tag is its level's
    // id, and these two take the place of one.
    static constexpr int PREVIOUS_CITY = -1, NEXT_CITY = -2;

    explicit LevelButton(int levelId);

    enum class State { AVAILABLE, CURRENT, UNAVAILABLE, OPEN_CITY };
    void setState(State state);
    void showStars(int count);
    Vec2 placeOfStar(int star) const; // in the world
    // Asks to be tapped.
    void breathe();
    // In the place of the stone: a new city waits.
    void showNewCity();

    void setClickHandler(std::function<void()> handler) { control->setClickHandler(std::move(handler)); }
    void setHeads(std::shared_ptr<HeadStack> newHeads);
    HeadStack* getHeads() const { return heads; }
    // Stands over the button of the level that opens a feature.
    void setFeature(std::string_view layout);
    Node* getFeature() const { return feature; }
    // A text that pops up over the button and goes by itself.
    void showItemTips(const std::string& title, const std::string& text);

private:
    Node* view;
    Button* control;
    Node* icon;
    ClipPlayer clips;
    HeadStack* heads = nullptr;
    Node* feature = nullptr;
    Node* tip = nullptr;
};
