#include "engine/layout/part.h"

#include "base/log.h"
#include "engine/layout/partTypes.h"

#include <algorithm>
#include <string>

Node* findPart(Node& root, std::string_view path) {
    for (const auto& child : root.children())
        if (child->name == path)
            return child.get(); // this may also be the placeholder for a missing part
    Node* found = &root;
    while (found && !path.empty()) {
        const std::string_view name = path.substr(0, path.find('/'));
        found = findChildPart(*found, name);
        path.remove_prefix(std::min(name.size() + 1, path.size()));
    }
    return found;
}

void tellMissingPart(const Node& root, std::string_view path) {
    logLine("The layout \"" + root.name + "\" has no part \"" + std::string(path) + "\" of the right kind");
}
