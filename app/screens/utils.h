// Small pieces that windows and scenes share.
#pragma once

#include "base/color.h"
#include "engine/controls/control.h"
#include "engine/stage/action.h"

#include <functional>
#include <string>

class Label;
class ScrollView;

inline constexpr int maxLocalZOrder = 1000; // above all siblings

namespace colorConfig {
inline constexpr Color white{255, 243, 219}, whiteBrown{254, 224, 163}, lightRed{237, 67, 67};
// Of outlines
inline constexpr Color oDarkBrown{233, 112, 23}, oLightBrown{223, 138, 55}, oGreen{0, 138, 0},
    oBlack{102, 78, 19};
} // namespace colorConfig

// A line that pops up in the middle of the screen and floats away. Calls back when it has gone.
void showTextTip(const std::string& text, std::function<void()> callback = {});

// A text of any length, such as a player's name, in a label of a given width: what is too long ends in dots.
void setFittingText(Label& label, std::string text);

// The bounce of a button that asks to be tapped. It goes on until the node's actions are stopped.
Action createNormalButtonAction();

// Calls back at the start of the next touch, wherever it is; the touch goes on to what it lands on.
TouchListening handleScreenTouchOnce(std::function<void()> callback);

// A tap on the target shows the tip in the parent, at this offset from the target, until the next touch. The
// returned function ends all that.
[[nodiscard]] std::function<void()> createTips(Control& target, NodePtr tip, Node& parent, Vec2 offset);

// A dark layer that is asked for every touch before anybody else. The filter answers whether the layer keeps
// the touch; without one it keeps all.
using LayerTouchFilter = std::function<bool(TouchPhase phase, Vec2 position)>;
Node& createSwallowTouchLayerColor(Node& parent, int order = 50, double opacity = 100,
                                   LayerTouchFilter filter = {});

// Lays what scrolls out in rows from the top left.
struct GridLayout {
    double margin = 0;
    int columnTotal = 1;
    double columnSpace = 0;
    double rowSpace = 0;
    double itemWidth = 0;
    double itemHeight = 0;
};
void setScrollViewLayerout(ScrollView& view, const GridLayout& grid);
