// A rectangle in one plain colour, which is the colour and the opacity of the node.
#pragma once

#include "engine/graphics/canvas.h"
#include "engine/stage/node.h"

class ColorLayer final : public Node {
public:
    // Covers the whole stage by default. `opacity` goes from 0 to 255.
    explicit ColorLayer(Color color, double opacity = 255, Size size = {720, 1280}) : Node(size) {
        setColor(color);
        setOpacity(opacity);
    }

    NodePtr copy() const override { return std::shared_ptr<ColorLayer>(new ColorLayer(*this)); }

    Blend blend;

protected:
    ColorLayer(const ColorLayer& other) = default;
    void draw(Canvas& canvas) const override {
        canvas.rectangle({0, 0, size().width, size().height}, WHITE, 1, blend);
    }
};
