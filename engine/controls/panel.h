// A plain area for other nodes. It can be touched and have a colour.
#pragma once

#include "engine/controls/control.h"

class Panel : public Control {
public:
    explicit Panel(Size size = {}) : Control(size, false) {}
    NodePtr copy() const override;

    // With an opacity of 0, which is the default, no background is shown. 255 hides everything below.
    void setBackground(Color color, double opacity = 255);

protected:
    Panel(const Panel& other) = default;
    void draw(Canvas& canvas) const override;

private:
    Color background;
    double backgroundOpacity = 0;
};
