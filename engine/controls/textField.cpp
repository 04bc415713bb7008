#include "engine/controls/textField.h"

#include "engine/engine.h"
#include "engine/graphics/canvas.h"
#include "engine/text/fonts.h"
#include "engine/text/readable.h"
#include "engine/text/utf8.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double CARET_WIDTH = 3;
constexpr double PLACEHOLDER_OPACITY = 0.5;

bool isCharacterStart(char byte) {
    return (byte & 0xC0) != 0x80;
}

// What can be shown of the text, as a single line with at most this many characters.
std::string lineOf(std::string_view text, int longest = 0) {
    std::u32string line = charactersOf(readable(text));
    std::erase(line, U'\n');
    if (longest > 0)
        line.resize(std::min(line.size(), static_cast<size_t>(longest)));
    return textOf(line);
}

} // namespace

TextField::TextField(Size size, TextStyle style) : Control(size, true), look(std::move(style)) {
    setClipping(true);
}

TextField::TextField(const TextField& other)
    : Control(other),
      Writer(),
      content(other.content),
      placeholder(other.placeholder),
      longest(other.longest),
      look(other.look) {
    arrange();
}

TextField::~TextField() {
    stopWriting();
}

NodePtr TextField::copy() const {
    return std::shared_ptr<Node>(new TextField(*this));
}

void TextField::setText(std::string_view newText) {
    content = lineOf(newText, longest);
    arrange();
}

void TextField::setPlaceholder(std::string_view newPlaceholder) {
    placeholder = newPlaceholder;
    arrange();
}

void TextField::setLongest(int characters) {
    longest = characters;
    setText(content);
}

void TextField::setSize(Size newSize) {
    Control::setSize(newSize);
    arrange();
}

// ---- Writing ----

void TextField::startWriting() {
    if (!isOnStage() || isWriting())
        return;
    keyboard().give(*this, toWorld().bounds({0, 0, size().width, size().height}));
    touchesElsewhere = engine().touches.addFilter([this](TouchPhase phase, const Touch& touch) {
        if (phase == TouchPhase::BEGAN && !isHit(touch.position))
            stopWriting();
        return false;
    });
    arrange();
}

void TextField::stopWriting() {
    if (Keyboard::current())
        keyboard().take(*this);
}

void TextField::onKeysTaken() {
    // Characters that were still being composed are kept, since the player has seen them in the field.
    write(std::exchange(composed, {}));
    touchesElsewhere.reset();
}

void TextField::onLeave() {
    stopWriting();
    Control::onLeave();
}

void TextField::write(std::string_view newText) {
    composed.clear();
    setText(content + std::string(newText));
}

void TextField::compose(std::string_view newText) {
    composed = newText;
    arrange();
}

void TextField::erase() {
    while (!content.empty() && !isCharacterStart(content.back()))
        content.pop_back();
    if (!content.empty())
        content.pop_back();
    arrange();
}

// ---- Look ----

void TextField::arrange() {
    const std::string shown = lineOf(content + composed);
    const TextBox box{.size = {0, size().height}, .horizontal = Alignment::START, .breaksLines = false};
    placeText(placed, shown.empty() ? placeholder : shown, look, box);
    std::vector<PlacedText::Run> runs = placed.content();
    double width = 0; // with the blanks at its end, which move the caret, too
    for (const char32_t character : charactersOf(shown))
        width += engine().fonts.typeface(look.font).advance(character) * look.size;
    // A text that is too long is moved to the left, so that its end can be seen.
    const double hidden = shown.empty() ? 0 : std::max(0.0, width + CARET_WIDTH - size().width);
    for (PlacedText::Run& run : runs) {
        run.opacity = shown.empty() ? PLACEHOLDER_OPACITY : 1;
        for (PlacedText::Character& character : run.characters)
            character.pen.x -= hidden;
    }
    placed.set(std::move(runs));
    caret = width - hidden;
    lastChange = engine().clock->steady();
}

void TextField::draw(Canvas& canvas) const {
    placed.draw(canvas);
    if (isWriting() && std::fmod(engine().clock->steady() - lastChange, 1) < 0.5)
        canvas.rectangle({caret, (size().height - look.size) / 2, CARET_WIDTH, look.size}, look.color);
}
