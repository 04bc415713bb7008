// A picture that can be touched, if touches are switched on.
#pragma once

#include "engine/controls/control.h"

class Image : public Control {
public:
    explicit Image(std::string_view pictureName = {});
    NodePtr copy() const override;

    void setPicture(std::string_view pictureName);

protected:
    Image(const Image& other) = default;
    void draw(Canvas& canvas) const override;

private:
    PicturePtr picture;
};
