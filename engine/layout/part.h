// Takes hold of the parts of a layout by their names:
//
//     part<Button>(*view, "panel/ok").setClickHandler(...);
//
// A layout may come from an update and lack what the code asks for. A plain part then takes the place of the
// missing one, the log says so, and the screen goes on.
#pragma once

#include "engine/stage/node.h"

#include <memory>
#include <string_view>

// Null when there is none.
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
