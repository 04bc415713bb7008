// A layout file, read and checked: a tree of named parts, and the clips that move them. README.md beside this
// file shows the form.
#pragma once

#include "engine/layout/timeline.h"
#include "engine/stage/node.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class Faults;
struct SourceValue;

struct LayoutPart {
    std::string name;
    // Makes the bare node; what all parts have in common is set afterwards.
    std::function<NodePtr()> make;

    Vec2 place;
    std::optional<Vec2> anchor; // each type has its own custom
    std::optional<Size> size;
    Vec2 scale{1, 1};
    double rotation = 0;
    Vec2 skew;
    double opacity = 255;
    std::optional<Color> color;
    int order = 0;
    int tag = Node::NO_TAG;
    double globalOrder = 0;
    bool isVisible = true;
    bool dimsChildren = true;
    bool tintsChildren = false;
    std::string picture; // of a sprite or an image; a clip that changes it comes back to this one

    std::vector<LayoutPart> parts;

    // A fresh tree.
    NodePtr build() const;
};

struct Layout {
    LayoutPart root;
    TimelinePtr timeline;
};

// Reads a layout's text. What is wrong is left out and becomes a fault.
Layout readLayout(const std::string& text, const SourceValue& looks, Faults& faults);
