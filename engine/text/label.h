// A text on the stage, of one look, in as many lines as it needs.
//
// Its size is that of the text, unless it was given: `setSize({300, 0})` breaks lines at 300 points and lets
// the height grow. The node's own colour tints the outline too; `setTextColor` changes the characters alone.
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
    void setFontSize(double points);
    void setTextColor(Color color);
    void setOutline(Color color, double width); // a width of 0 takes it away

    // 0 stands for as wide, or as high, as the text.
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
