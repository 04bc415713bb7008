// Finds the parts of a layout by their names:
//
//     part<Button>(*view, "panel/ok").setClickHandler(...);
//
// A layout may come from an update, and may lack a part that the code needs. This is logged, and a plain part
// is added instead, so that the screen still works.
#pragma once

#include "engine/stage/node.h"

#include <memory>
#include <string_view>

// Null when there is no such part.
Node* findPart(Node& root, std::string_view path);

void tellMissingPart(const Node& root, std::string_view path);

template <typename Part = Node>
Part& part(Node& root, std::string_view path) {
    if (auto* found = dynamic_cast<Part*>(findPart(root, path)))
        return *found;
    tellMissingPart(root, path);
    auto* standIn = root.add(std::make_shared<Part>());
    standIn->name = path;
    return *standIn;
}
