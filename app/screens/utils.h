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
// For outlines of texts
inline constexpr Color oDarkBrown{233, 112, 23}, oLightBrown{223, 138, 55}, oGreen{0, 138, 0},
    oBlack{102, 78, 19};
} // namespace colorConfig

// Shows a line of text that pops up in the middle of the screen and floats away. Then calls back.
void showTextTip(const std::string& text, std::function<void()> callback = {});

// Asks the player for a moment's patience, unless this is over within half a second. It is over with the last
// copy of the returned handle, so the callback that waits for an answer keeps one.
[[nodiscard]] std::shared_ptr<void> showWaiting();
// Whether that is under way in the current scene: the player has asked for something, and will see it soon.
bool isWaiting();
// The same on a button that has started something. It takes no taps meanwhile. `Life::act` uses it.
[[nodiscard]] std::shared_ptr<void> showWaiting(Control& button);

// Sets any text, such as a player's name, into a label of fixed width. It stands in one line: a text that is
// too long is cut and ends in dots.
void setFittingText(Label& label, std::string text);

// Lets a button bounce to invite a tap. It goes on until the node's actions are stopped.
Action createNormalButtonAction();

// Calls back when the next touch begins, wherever it is. The touch still reaches what lies below.
TouchListening handleScreenTouchOnce(std::function<void()> callback);

// Shows the tip when the target is tapped, until the next touch. It appears in `parent`, at this offset from
// the target. Call the returned function to end this.
[[nodiscard]] std::function<void()> createTips(Control& target, NodePtr tip, Node& parent, Vec2 offset);

// Adds a dark layer that gets every touch before anybody else. The filter returns whether the layer keeps the
// touch; without a filter it keeps all.
using LayerTouchFilter = std::function<bool(TouchPhase phase, Vec2 position)>;
Node& createSwallowTouchLayerColor(Node& parent, int order = 50, double opacity = 100,
                                   LayerTouchFilter filter = {});

// How the items of a scroll view are laid out in rows, from the top left.
struct GridLayout {
    double margin = 0;
    int columnTotal = 1;
    double columnSpace = 0;
    double rowSpace = 0;
    double itemWidth = 0;
    double itemHeight = 0;
};
void setScrollViewLayerout(ScrollView& view, const GridLayout& grid);
