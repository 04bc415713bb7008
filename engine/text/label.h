// A text in one style, with as many lines as it needs.
//
// It has the size of its text, unless a size is set: `setSize({300, 0})` breaks lines at 300 points, and
// adjusts the height. The node's own colour also affects the outline, while `setTextColor` only changes the
// characters.
#pragma once

#include "engine/stage/node.h"
#include "engine/text/placeText.h"

class Label : public Node {
public:
    explicit Label(std::string text = "", TextStyle style = {});
    NodePtr copy() const override;

    const std::string& text() const { return content; }
    void setText(std::string_view newText);

    const TextStyle& style() const { return look; }
    void setStyle(TextStyle newStyle);
    void setTextColor(Color color);
    void setOutline(Color color, double width); // a width of 0 removes it

    // With 0, the width or the height is that of the text.
    void setSize(Size newSize) override;
    void setAlignment(Alignment horizontal, Alignment vertical = Alignment::CENTER);

protected:
    Label(const Label& other) = default;
    void draw(Canvas& canvas) const override;

private:
    void arrange();

    std::string content;
    TextStyle look;
    TextBox box;
    PlacedText placed;
};
