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
    // `root` may be a part somewhere in a window. A layout is named by its file, which lies in a folder; no
    // part has a slash in its name.
    std::string way(path);
    const Node* layout = &root;
    while (layout->parent() && layout->name.find('/') == std::string::npos) {
        if (!layout->name.empty())
            way = layout->name + "/" + way;
        layout = layout->parent();
    }
    logLine("The layout \"" + layout->name + "\" has no part \"" + way + "\" of the right kind");
}
