// A bar that is filled from the left.
#pragma once

#include "engine/controls/control.h"

class PercentBar : public Control {
public:
    // The picture is that of a full bar.
    explicit PercentBar(std::string_view pictureName = {}, double percent = 100);
    NodePtr copy() const override;

    void setPicture(std::string_view pictureName);
    double percent() const { return filled; }
    void setPercent(double percent); // limited to 0 to 100

protected:
    PercentBar(const PercentBar& other) = default;
    void draw(Canvas& canvas) const override;

private:
    PicturePtr picture;
    double filled;
};
