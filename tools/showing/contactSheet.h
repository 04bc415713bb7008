// Several looks side by side on one picture, each with its name below.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <optional>
#include <string>
#include <vector>

class Screen;

class ContactSheet {
public:
    // Without an area a look takes the room that it needs.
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
