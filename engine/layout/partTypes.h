// The types of parts in a layout. The entry that names the type also contains its most important value:
// {"sprite": "ui/star.png"}, {"label": "Start"}, {"row": 12}. A part without such an entry is a plain node.
#pragma once

#include "engine/layout/layout.h"

#include <string_view>

class Properties;

// Reads the entries that depend on the type, and sets how the node is made.
void readPartType(LayoutPart& part, Properties& properties);

// Finds a child by its name. Scroll views keep their children one level deeper.
Node* findChildPart(const Node& parent, std::string_view name);
void addChildPart(Node& parent, NodePtr child);

// Changes the picture of a sprite or an image.
void showPartPicture(Node& part, const std::string& picture);
