#include "engine/controls/button.h"

#include "engine/graphics/canvas.h"

#include <cmath>

namespace {

constexpr double PRESSED_ZOOM = 0.08; // a pressed button grows by this part of its size
constexpr double ZOOM_PACE = 28;      // how fast it grows and shrinks; higher is faster
constexpr Color DARKENED{140, 140, 140};

} // namespace

Button::Button(std::string_view normal, std::string_view pressed, std::string_view disabled)
    : Control({}, true) {
    setAnchor({0.5, 0.5});
    setPictures(normal, pressed, disabled);
}

Button::Button(const Button& other)
    : Control(other),
      normalPicture(other.normalPicture),
      pressedPicture(other.pressedPicture),
      disabledPicture(other.disabledPicture),
      titleText(other.titleText),
      titleLook(other.titleLook),
      disabledOutline(other.disabledOutline),
      placedTitle(other.placedTitle) {}

NodePtr Button::copy() const {
    return std::shared_ptr<Button>(new Button(*this));
}

void Button::setPictures(std::string_view normal, std::string_view pressed, std::string_view disabled) {
    normalPicture = pictureOf(normal);
    pressedPicture = pictureOf(pressed);
    disabledPicture = pictureOf(disabled);
    setOwnSize(normalPicture ? normalPicture->size : Size());
}

void Button::setSize(Size newSize) {
    Control::setSize(newSize);
    placeTitle();
}

void Button::setTitle(std::string_view newTitle) {
    titleText = newTitle;
    placeTitle();
}

void Button::setTitleStyle(TextStyle newStyle, std::optional<Color> newDisabledOutline) {
    titleLook = std::move(newStyle);
    disabledOutline = newDisabledOutline;
    placeTitle();
}

void Button::placeTitle() {
    placedTitle.set({});
    if (titleText.empty())
        return;
    TextStyle look = titleLook;
    if (!isEnabled())
        look.outlineColor = disabledOutline.value_or(look.outlineColor);
    placeText(placedTitle, titleText, look, {.size = size(), .breaksLines = false});
}

void Button::onLeave() {
    Control::onLeave();
    nearness = 0;
    zooming.stop();
}

void Button::onStateChanged() {
    if (disabledOutline)
        placeTitle();
    if (!isOnStage())
        return;
    zoom(1.0 / 60); // the player must see the touch in the same frame
    if (!zooming.isRunning())
        zooming = every(0, [this](double seconds) { zoom(seconds); });
}

void Button::zoom(double seconds) {
    const double target = isPressed() ? 1 : 0;
    nearness = target + (nearness - target) * std::exp(-ZOOM_PACE * seconds);
    if (std::abs(nearness - target) > 0.01)
        return;
    nearness = target;
    zooming.stop();
}

void Button::list(DisplayList& displayList, const DrawState& inherited) const {
    DrawState changed = inherited;
    if (nearness != 0) { // around the middle, in the parent's space
        const double factor = 1 + PRESSED_ZOOM * nearness;
        const Vec2 middle = toParent().apply({size().width / 2, size().height / 2});
        changed.world = inherited.world *
                        Transform{factor, 0, 0, factor, middle.x * (1 - factor), middle.y * (1 - factor)};
    }
    if (!isEnabled() && !disabledPicture)
        changed.tint = inherited.tint * DARKENED;
    Control::list(displayList, changed);
}

void Button::draw(Canvas& canvas) const {
    const PicturePtr& wanted = !isEnabled() ? disabledPicture : isPressed() ? pressedPicture : normalPicture;
    if (const PicturePtr& shown = wanted ? wanted : normalPicture)
        canvas.picture(*shown, {0, 0, size().width, size().height});
    placedTitle.draw(canvas);
}
