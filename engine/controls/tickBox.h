// A box that can be ticked. The tick has already changed when the click handler is called.
#pragma once

#include "engine/controls/control.h"

class TickBox : public Control {
public:
    // The tick is drawn over the box, at its own size.
    explicit TickBox(std::string_view box = {}, std::string_view tick = {});
    NodePtr copy() const override;

    void setPictures(std::string_view box, std::string_view tick);
    bool isTicked() const { return ticked; }
    void setTicked(bool isOn) { ticked = isOn; }

protected:
    TickBox(const TickBox& other) = default;
    void list(DisplayList& displayList, const DrawState& inherited) const override;
    void draw(Canvas& canvas) const override;
    void onClicked() override { ticked = !ticked; }

private:
    PicturePtr boxPicture, tickPicture;
    bool ticked = false;
};
