#include "engine/layout/partTypes.h"

#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/source.h"

#include <algorithm>

namespace {

// Reads a type's own entries. The value of the entry that names the type comes first.
using ReadType = void (*)(const SourceValue& value, LayoutPart& part, Properties& properties);

std::string textOf(const SourceValue& value, Properties& properties) {
    if (!value.isText())
        properties.fault(value.line, "\"" + value.key + "\" should be a text");
    return value.text;
}

void readNestedLayout(const SourceValue& value, LayoutPart& part, Properties& properties) {
    part.make = [name = textOf(value, properties)] { return engine().layouts.make(name); };
}

struct PartType {
    std::string_view key;
    ReadType read;
};

constexpr PartType PART_TYPES[] = {
    {"layout", readNestedLayout},
};

} // namespace

void readPartType(LayoutPart& part, Properties& properties) {
    std::string_view type;
    for (const PartType& candidate : PART_TYPES) {
        const SourceValue* value = properties.find(candidate.key);
        if (!value)
            continue;
        if (!type.empty())
            properties.fault(value->line,
                             "a part is either \"" + std::string(type) + "\" or \"" + value->key + "\"");
        else
            candidate.read(*value, part, properties);
        type = candidate.key;
    }
    if (!part.make)
        part.make = [] { return std::make_shared<Node>(); };
}

Node* findChildPart(const Node& parent, std::string_view name) {
    return parent.child(name);
}

void addChildPart(Node& parent, NodePtr child) {
    parent.add(std::move(child));
}

void showPartPicture(Node&, const std::string&) {}
