#include "engine/layout/partTypes.h"

#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"
#include "engine/layout/skeleton.h"
#include "engine/layout/source.h"

#include <algorithm>

namespace {

// A type's own entries. The value of the entry that names the type comes apart.
struct Entries {
    const SourceValue& value;
    LayoutPart& part;
    Properties& properties;

    std::string text() const {
        if (!value.isText())
            properties.fault(value.line, "\"" + value.key + "\" should be a text");
        return value.text;
    }
};

void readSprite(const Entries& entries) {
    constexpr Blend BLENDS[] = {BLEND_NORMAL, BLEND_ADD};
    entries.part.picture = entries.text();
    const Blend blend = BLENDS[entries.properties.choice("blend", {"normal", "add"}, 0)];
    entries.part.make = [picture = entries.part.picture, blend] {
        auto sprite = std::make_shared<Sprite>();
        if (!picture.empty())
            sprite->setPicture(picture);
        sprite->blend = blend;
        return sprite;
    };
}

// Layouts and skeletons that a layout holds may move from the start.
void readLayout(const Entries& entries) {
    entries.part.make = [name = entries.text(), clip = entries.properties.text("loop")] {
        NodePtr tree = engine().layouts.make(name);
        if (!clip.empty())
            ClipPlayer(*tree, name).loop(clip);
        return tree;
    };
}

void readSkeleton(const Entries& entries) {
    entries.part.make = [name = entries.text(), animation = entries.properties.text("loop")] {
        auto skeleton = std::make_shared<Skeleton>(name);
        if (!animation.empty())
            skeleton->loop(animation);
        return skeleton;
    };
}

void readParticles(const Entries& entries) {
    entries.part.make = [name = entries.text()] {
        auto particles = std::make_shared<Particles>(name);
        particles->removesItself = false; // the window may still ask for its part
        return particles;
    };
}

struct PartType {
    std::string_view key;
    void (*read)(const Entries& entries);
};

constexpr PartType PART_TYPES[] = {
    {"sprite", readSprite},
    {"layout", readLayout},
    {"skeleton", readSkeleton},
    {"particles", readParticles},
};

} // namespace

void readPartType(LayoutPart& part, Properties& properties) {
    std::string_view type;
    for (const PartType& candidate : PART_TYPES) {
        const SourceValue* value = properties.find(candidate.key);
        if (!value)
            continue;
        if (!type.empty()) {
            properties.fault(value->line,
                             "a part is either \"" + std::string(type) + "\" or \"" + value->key + "\"");
            continue;
        }
        type = candidate.key;
        candidate.read({*value, part, properties});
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

void showPartPicture(Node& part, const std::string& picture) {
    if (auto* sprite = dynamic_cast<Sprite*>(&part))
        sprite->setPicture(picture);
}
