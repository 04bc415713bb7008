// The contents of a layout file, after it was checked: a tree of named parts, and the clips that move them.
// README.md in this folder describes the format.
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
    // Makes only the node. What all types have in common is set after that.
    std::function<NodePtr()> make;

    Vec2 place;
    std::optional<Vec2> anchor; // each type has its own default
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
    std::string picture; // of a sprite or an image; shown again after a clip has changed it

    std::vector<LayoutPart> parts;

    // Makes a new tree of nodes.
    NodePtr build() const;
};

struct Layout {
    LayoutPart root;
    TimelinePtr timeline;
};

// Reads the text of a layout. Mistakes are reported as faults, and left out.
Layout readLayout(const std::string& text, const SourceValue& looks, Faults& faults);
