// A plain area that holds other things. It can be touched and coloured.
#pragma once

#include "engine/controls/control.h"

class Panel : public Control {
public:
    explicit Panel(Size size = {}) : Control(size, false) {}
    NodePtr copy() const override;

    // An opacity of 0, as at the start, shows no ground. 255 covers all below.
    void setBackground(Color color, double opacity = 255);

protected:
    Panel(const Panel& other) = default;
    void draw(Canvas& canvas) const override;

private:
    Color background;
    double backgroundOpacity = 0;
};
