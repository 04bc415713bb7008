// Arranges several pictures side by side, each with its name below.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <optional>
#include <string>
#include <vector>

class Screen;

class ContactSheet {
public:
    // By default, the area is the one that the node covers.
    void add(NodePtr look, std::string name, std::optional<Rect> area = {});
    bool isEmpty() const { return looks.empty(); }

    Pixels paint(Screen& screen) const;

private:
    struct Look {
        NodePtr node;
        std::string name;
        Rect area;
    };

    std::vector<Look> looks;
};
