// One button of the ring: a level, or an arrow to the next or the previous city.
#pragma once

#include "engine/controls/button.h"
#include "engine/layout/clipPlayer.h"

#include <string_view>

class HeadStack;
class Skeleton;

class LevelButton final : public Node {
public:
    // The `tag` of a button is the id of its level. The arrows to the neighbouring cities have these tags
    // instead; -1 would be none.
    static constexpr int PREVIOUS_CITY = -2, NEXT_CITY = -3;

    explicit LevelButton(int levelId);

    enum class State { AVAILABLE, CURRENT, UNAVAILABLE, OPEN_CITY };
    void setState(State state);
    void showStars(int count);
    Vec2 placeOfStar(int star) const; // in the world
    // Makes the button breathe, to invite a tap.
    void breathe();
    // Shows that a new city can be entered, in place of the locked button.
    void showNewCity();

    void setClickHandler(std::function<void()> handler) { control->setClickHandler(std::move(handler)); }
    void setHeads(std::shared_ptr<HeadStack> newHeads);
    HeadStack* getHeads() const { return heads; }
    // Shows the mark of a feature above the button of the level that opens it.
    void setFeature(std::string_view layout);
    Node* getFeature() const { return feature; }
    // Shows a text above the button, which disappears by itself.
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
