// The kinds of parts that a layout can hold. The entry that names the type also gives what matters most to
// it:
// {"sprite": "ui/star.png"}, {"label": "Start"}, {"row": 12}. A part without such an entry is a plain node.
#pragma once

#include "engine/layout/layout.h"

#include <string_view>

class Properties;

// Sets what the type needs: how it is made, and what else follows from its own entries.
void readPartType(LayoutPart& part, Properties& properties);

// Where a part of this name stands. Controls that scroll keep their children one step further in.
Node* findChildPart(const Node& parent, std::string_view name);
void addChildPart(Node& parent, NodePtr child);

// Changes the picture of a sprite or an image.
void showPartPicture(Node& part, const std::string& picture);
