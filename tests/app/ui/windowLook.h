// What a player sees of a window: its texts and pictures from back to front, and what he can press. Two looks
// of the same window can be compared, whatever bounces or glitters in it.
#pragma once

#include "engine/controls/percentBar.h"
#include "engine/controls/scrollView.h"
#include "engine/controls/tickBox.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/particles.h"
#include "engine/layout/skeleton.h"
#include "engine/stage/displayList.h"
#include "engine/text/label.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <regex>
#include <set>
#include <string>
#include <vector>

struct SeenThing {
    std::string what;
    Vec2 place; // its middle on the screen

    bool looksLike(const SeenThing& other) const {
        constexpr double BOUNCE = 14; // points by which a button that invites a tap moves
        return what == other.what && (place - other.place).length() < BOUNCE;
    }
};
using WindowLook = std::vector<SeenThing>;

// Collects the pictures that a node draws by itself.
class PictureCollector final : public Canvas {
public:
    explicit PictureCollector(WindowLook& usedLook) : look(usedLook) {}

    void setState(const DrawState& newState) override { state = newState; }
    Transform pixelTransform() const override { return state.world; }
    Vec2 pixelsPerPoint() const override { return {1, 1}; }
    void picture(const Picture& shown, const Rect& target, Blend) override {
        if (state.opacity > 0.1)
            look.push_back({"picture " + shown.name,
                            state.world.apply({target.x + target.width / 2, target.y + target.height / 2})});
    }
    void rectangle(const Rect&, Color, double, Blend) override {}
    void triangles(const Texture*, const std::vector<Vertex>&, Blend) override {}
    void beginMasked() override {}
    void endMasked(const Picture&, const Rect&, bool) override {}
    std::shared_ptr<Texture> endKept() override { return nullptr; }

private:
    WindowLook& look;
    DrawState state;
};

inline void collectControls(const Node& node, WindowLook& look) {
    if (!node.isVisible() || node.opacity() < 25)
        return;
    const auto see = [&](const std::string& what) {
        look.push_back({what, node.pointToWorld({node.size().width / 2, node.size().height / 2})});
    };
    if (const auto* const label = dynamic_cast<const Label*>(&node); label && !label->text().empty()) {
        const Color color = label->style().color;
        static const std::regex TIME(R"(\d+(:\d\d)+)"); // it goes on while the window is open
        see(fmt::format("\"{}\" in {}, {}, {}", std::regex_replace(label->text(), TIME, "time"), color.red,
                        color.green, color.blue));
    }
    if (const auto* const control = dynamic_cast<const Control*>(&node))
        see(fmt::format("{}{}{}", node.name, control->isEnabled() ? "" : ", disabled",
                        control->isTouchEnabled() ? ", takes touches" : ""));
    if (const auto* const box = dynamic_cast<const TickBox*>(&node))
        see(box->isTicked() ? "ticked" : "not ticked");
    if (const auto* const bar = dynamic_cast<const PercentBar*>(&node))
        see(fmt::format("{:.0f}%", bar->percent()));
    if (const auto* const list = dynamic_cast<const ScrollView*>(&node))
        see(fmt::format("scrolled by {:.0f}%", list->percent()));
    for (const NodePtr& child : node.children())
        collectControls(*child, look);
}

// Hides what moves all the time, and returns it. It says nothing, and is never twice the same.
inline std::vector<Node*> hideGlitter(Node& node) {
    if (!node.isVisible())
        return {};
    if (dynamic_cast<Particles*>(&node) || dynamic_cast<Skeleton*>(&node)) {
        node.setVisible(false);
        return {&node};
    }
    std::vector<Node*> hidden;
    for (const NodePtr& child : node.children())
        std::ranges::copy(hideGlitter(*child), std::back_inserter(hidden));
    return hidden;
}

inline WindowLook lookOf(Node& window) {
    const std::vector<Node*> glitter = hideGlitter(window);
    WindowLook look;
    PictureCollector canvas(look);
    DisplayList(window).draw(canvas);
    collectControls(window, look);
    for (Node* const hidden : glitter)
        hidden->setVisible(true);
    return look;
}

// What only one of them shows. Whatever is in `ignored` may differ.
inline std::set<std::string> differenceOf(const WindowLook& one, const WindowLook& other,
                                          const std::set<std::string>& ignored = {}) {
    std::set<std::string> different;
    const auto miss = [&](const WindowLook& these, WindowLook others) {
        for (const SeenThing& thing : these) {
            const auto same =
                std::ranges::find_if(others, [&](const SeenThing& seen) { return thing.looksLike(seen); });
            if (same != others.end())
                others.erase(same);
            else if (!ignored.contains(thing.what))
                different.insert(thing.what);
        }
    };
    miss(one, other);
    miss(other, one);
    return different;
}
