// A picture that the player can press, with a title.
//
// A pressed button becomes a little larger. If a state has no picture of its own, the normal one is shown;
// for a disabled button, it is darkened.
#pragma once

#include "engine/controls/control.h"
#include "engine/text/placeText.h"

class Button : public Control {
public:
    explicit Button(std::string_view normal = {}, std::string_view pressed = {},
                    std::string_view disabled = {});
    NodePtr copy() const override;

    void setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});
    void setSize(Size newSize) override;

    const std::string& title() const { return titleText; }
    void setTitle(std::string_view newTitle);
    const TextStyle& titleStyle() const { return titleLook; }
    // A disabled button's picture may need another outline around the title.
    void setTitleStyle(TextStyle newStyle, std::optional<Color> newDisabledOutline = {});

protected:
    Button(const Button& other); // the copy isn't pressed
    void draw(Canvas& canvas) const override;
    void list(DisplayList& displayList, const DrawState& inherited) const override;
    void onLeave() override;
    void onStateChanged() override;

private:
    void placeTitle();
    void zoom(double seconds);

    PicturePtr normalPicture, pressedPicture, disabledPicture;
    std::string titleText;
    TextStyle titleLook;
    std::optional<Color> disabledOutline;
    PlacedText placedTitle;
    double nearness = 0; // from 0, at rest, to 1, pressed
    Timer zooming;
};
