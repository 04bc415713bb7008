/*
 * Chooses the type of a part and prepares the function that makes its node. readPartType() looks
 * for the keys in PART_TYPES and calls the reader of the first one found. The reader checks the
 * entries once and stores a function in part.make, which LayoutPart::build() calls for each new
 * tree before it sets what all types share. These functions hold copies, because the source is
 * gone and the part has been moved by then. The functions at the end hide the inner node of a
 * scroll view from their callers.
 */
#include "engine/layout/partTypes.h"

#include "base/dataFile.h"
#include "engine/controls/button.h"
#include "engine/controls/image.h"
#include "engine/controls/listView.h"
#include "engine/controls/panel.h"
#include "engine/controls/percentBar.h"
#include "engine/controls/stack.h"
#include "engine/controls/textField.h"
#include "engine/controls/tickBox.h"
#include "engine/engine.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/colorLayer.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"
#include "engine/layout/skeleton.h"
#include "engine/text/digitLabel.h"
#include "engine/text/label.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

// The entries of a part that depend on its type. `value` is the entry that names the type.
struct Entries {
    const SourceValue& value;
    LayoutPart& part;
    Properties& properties;

    std::string text() const {
        // A wrong kind is reported, but the reader goes on, so the part still gets its node.
        if (!value.isText())
            properties.fault(value, fmt::format("\"{}\" should be a text", value.key));
        return value.text;
    }
    double number() const {
        if (!value.isNumber())
            properties.fault(value, fmt::format("\"{}\" should be a number", value.key));
        return value.number;
    }
    Size size() const {
        // The value itself is the pair: 300 and 200 give a width of 300 and a height of 200.
        const Vec2 pair = properties.pair(value.key, {});
        return {pair.x, pair.y};
    }
};

// A text like "@key" is a key. Its text in the player's language is looked up each time a tree is made.
std::string shown(const std::string& text) {
    // "@ok" looks up "ok"; a text without the sign is shown as it is.
    return text.starts_with('@') ? engine().layouts.translated(text.substr(1)) : text;
}

TextStyle readTextStyle(Properties& properties) {
    TextStyle style;
    style.font = properties.text("font", style.font);
    style.size = properties.number("fontSize", style.size);
    style.color = properties.color("textColor", style.color);
    style.outline = properties.number("outline", style.outline);
    style.outlineColor = properties.color("outlineColor", style.outlineColor);
    return style;
}

// Reads the entries that all controls have.
template <typename MakeControl>
std::function<NodePtr()> control(Properties& properties, MakeControl make) {
    const bool isEnabled = properties.truth("enabled", true);
    const bool swallows = properties.truth("swallows", true);
    // Has three states: true, false, or not written, which leaves the control as its type made it.
    std::optional<bool> takesTouches;
    if (properties.find("touch"))
        takesTouches = properties.truth("touch", true);
    // `make` is copied into this function and runs again for each tree, so no two trees share a
    // control.
    return [=] {
        const auto made = make();
        if (!isEnabled)
            made->setEnabled(false);
        if (!swallows)
            made->setSwallowsTouches(false);
        if (takesTouches)
            made->setTouchEnabled(*takesTouches);
        return made;
    };
}

void readSprite(const Entries& entries) {
    // choice() gives the position of the word in its list, so both lists need the same order:
    // "add" is 1 and gives BLEND_ADD.
    constexpr Blend BLENDS[] = {BLEND_NORMAL, BLEND_ADD};
    entries.part.picture = entries.text();
    const Blend blend = BLENDS[entries.properties.choice("blend", {"normal", "add"}, 0)];
    // The function needs its own copy of the picture, since the part is moved into its parent's
    // list after reading.
    entries.part.make = [picture = entries.part.picture, blend] {
        auto sprite = std::make_shared<Sprite>();
        if (!picture.empty())
            sprite->setPicture(picture);
        sprite->blend = blend;
        return sprite;
    };
}

void readRectangle(const Entries& entries) {
    const Color color = entries.properties.color(entries.value.key, WHITE);
    // The rectangle has the colour of its node, so that layouts and clips can change it.
    if (!entries.part.color)
        entries.part.color = color;
    // build() sets part.color after this has run, so a written "color" wins over the one in
    // "rectangle".
    entries.part.make = [color] { return std::make_shared<ColorLayer>(color); };
}

void readClip(const Entries& entries) {
    const bool isInverted = entries.properties.truth("inverted", false);
    // For a pair of 200 and 100 the rectangle is 0, 0, 200, 100, and the node gets the same size.
    entries.part.make = [size = entries.size(), isInverted] {
        const auto clip =
            std::make_shared<ClipNode>(std::vector<Rect>{{0, 0, size.width, size.height}}, isInverted);
        clip->setSize(size);
        return clip;
    };
}

void readMask(const Entries& entries) {
    const bool isInverted = entries.properties.truth("inverted", false);
    entries.part.make = [picture = entries.text(), isInverted] {
        // Fetches the picture when a tree is made, so reading the layout doesn't need it.
        return std::make_shared<MaskNode>(engine().pictures.get(picture), isInverted);
    };
}

void readImage(const Entries& entries) {
    // The local copy is what [=] captures. Using entries.part.picture inside would capture
    // `entries`, whose references no longer hold when the function runs.
    const std::string picture = entries.part.picture = entries.text();
    entries.part.make = control(entries.properties, [=] { return std::make_shared<Image>(picture); });
}

void readLabel(const Entries& entries) {
    // Serves both directions by position: "left" and "top" are 0 and give START. Without an entry
    // it is 1, CENTER.
    constexpr Alignment ALIGNMENTS[] = {Alignment::START, Alignment::CENTER, Alignment::END};
    const Alignment horizontal =
        ALIGNMENTS[entries.properties.choice("align", {"left", "center", "right"}, 1)];
    const Alignment vertical =
        ALIGNMENTS[entries.properties.choice("verticalAlign", {"top", "center", "bottom"}, 1)];
    // The captures are read now, while shown() runs for each tree, so a new tree follows a change
    // of language.
    entries.part.make = [=, text = entries.text(), style = readTextStyle(entries.properties)] {
        auto label = std::make_shared<Label>(shown(text), style);
        label->setAlignment(horizontal, vertical);
        return label;
    };
}

void readDigits(const Entries& entries) {
    const Vec2 glyph = entries.properties.pair("glyph", {20, 30});
    const std::string first = entries.properties.text("first", "0");
    // Only the first character of "first" counts: "12" gives '1', and an empty text gives '0'.
    entries.part.make = [text = entries.text(), strip = entries.properties.text("strip"),
                         size = Size{glyph.x, glyph.y}, character = first.empty() ? '0' : first[0]] {
        return std::make_shared<DigitLabel>(text, strip, size, character);
    };
}

void readButton(const Entries& entries) {
    Properties& properties = entries.properties;
    // Stays empty when not written, which keeps that apart from a written black.
    std::optional<Color> disabledOutline;
    if (properties.find("disabledOutline"))
        disabledOutline = properties.color("disabledOutline", BLACK);
    entries.part.make =
        control(properties, [=, normal = entries.text(), pressed = properties.text("pressed"),
                             disabled = properties.text("disabled"), title = properties.text("title"),
                             style = readTextStyle(properties)] {
            auto button = std::make_shared<Button>(normal, pressed, disabled);
            button->setTitleStyle(style, disabledOutline);
            if (!title.empty())
                button->setTitle(shown(title));
            return button;
        });
}

void readBar(const Entries& entries) {
    const double percent = entries.properties.number("percent", 100);
    entries.part.make = control(entries.properties, [=, picture = entries.text()] {
        return std::make_shared<PercentBar>(picture, percent);
    });
}

void readTickBox(const Entries& entries) {
    const bool isTicked = entries.properties.truth("ticked", false);
    entries.part.make =
        control(entries.properties, [=, box = entries.text(), tick = entries.properties.text("tick")] {
            auto tickBox = std::make_shared<TickBox>(box, tick);
            tickBox->setTicked(isTicked);
            return tickBox;
        });
}

void readTextField(const Entries& entries) {
    Properties& properties = entries.properties;
    entries.part.make = control(properties, [size = entries.size(), style = readTextStyle(properties),
                                             placeholder = properties.text("placeholder"),
                                             longest = properties.whole("longest", 0)] {
        auto field = std::make_shared<TextField>(size, style);
        field->setPlaceholder(shown(placeholder));
        field->setLongest(longest);
        return field;
    });
}

void readPanel(const Entries& entries) {
    const Color background = entries.properties.color("background", BLACK);
    // The default depends on the background: with a colour and no opacity it is 255, and with
    // neither it is 0, so the black isn't seen.
    const double opacity =
        entries.properties.number("backgroundOpacity", entries.properties.find("background") ? 255 : 0);
    entries.part.make = control(entries.properties, [=, size = entries.size()] {
        auto panel = std::make_shared<Panel>(size);
        panel->setBackground(background, opacity);
        return panel;
    });
}

void readStack(const Entries& entries, Axis axis) {
    // Stacks don't go through control(), so "enabled", "swallows" and "touch" aren't read for
    // them.
    entries.part.make = [axis, margin = entries.number(), room = entries.properties.number("room", 0)] {
        auto stack = std::make_shared<Stack>(axis, margin);
        stack->room = room;
        return stack;
    };
}

Axis readAxis(Properties& properties) {
    // Position 0 is also the default, so a list or scroll view without "axis" is vertical.
    return properties.choice("axis", {"vertical", "horizontal"}, 0) == 0 ? Axis::VERTICAL : Axis::HORIZONTAL;
}

void readList(const Entries& entries) {
    const double margin = entries.properties.number("margin", 0);
    entries.part.make =
        control(entries.properties, [=, axis = readAxis(entries.properties), size = entries.size()] {
            return std::make_shared<ListView>(size, axis, margin);
        });
}

void readScroll(const Entries& entries) {
    const Vec2 inner = entries.properties.pair("inner", {});
    entries.part.make =
        control(entries.properties, [=, axis = readAxis(entries.properties), size = entries.size()] {
            auto scrollView = std::make_shared<ScrollView>(size, axis);
            scrollView->setInnerSize({inner.x, inner.y});
            return scrollView;
        });
}

// Nested layouts and skeletons can play a clip from the start.
void readLayout(const Entries& entries) {
    entries.part.make = [name = entries.text(), clip = entries.properties.text("loop")] {
        // Asked for while a tree is made, not while the file is read. Layouts::make() can
        // therefore notice a layout that holds itself and return an empty node.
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
        particles->removesItself = false; // the window may still need this part
        return particles;
    };
}

struct PartType {
    std::string_view key;
    void (*read)(const Entries& entries);
};

// The order decides when a part names two types: with "label" and "sprite" it becomes a sprite,
// and "label" is reported. As each key is looked for in every part, a new one must differ from the
// names of other entries.
constexpr PartType PART_TYPES[] = {
    {"sprite", readSprite},
    {"rectangle", readRectangle},
    {"clip", readClip},
    {"mask", readMask},
    {"image", readImage},
    {"label", readLabel},
    {"digits", readDigits},
    {"button", readButton},
    {"bar", readBar},
    {"tickbox", readTickBox},
    {"textfield", readTextField},
    {"panel", readPanel},
    {"row", [](const Entries& entries) { readStack(entries, Axis::HORIZONTAL); }},
    {"column", [](const Entries& entries) { readStack(entries, Axis::VERTICAL); }},
    {"list", readList},
    {"scroll", readScroll},
    {"layout", readLayout},
    {"skeleton", readSkeleton},
    {"particles", readParticles},
};

// The node that holds the children of a scroll view; null for other nodes.
Node* contentOf(const Node& node) {
    // The cast also accepts types derived from ScrollView.
    const auto* scrollView = dynamic_cast<const ScrollView*>(&node);
    return scrollView ? &scrollView->content() : nullptr;
}

} // namespace

void readPartType(LayoutPart& part, Properties& properties) {
    std::string_view type;
    for (const PartType& candidate : PART_TYPES) {
        const SourceValue* value = properties.find(candidate.key);
        if (!value)
            continue;
        // `type` is set by the first match, so a further one is only reported and can't replace
        // `make`.
        if (!type.empty()) {
            properties.fault(*value, fmt::format("a part is either \"{}\" or \"{}\"", type, value->key));
            continue;
        }
        type = candidate.key;
        candidate.read({*value, part, properties});
    }
    // A part without a type is a plain node that can hold other parts, and build() can rely on
    // `make`.
    if (!part.make)
        part.make = [] { return std::make_shared<Node>(); };
}

// Looks in the same node that addChildPart() adds to, so a path names the parts of a scroll view
// without a step for its content.
Node* findChildPart(const Node& parent, std::string_view name) {
    const Node* content = contentOf(parent);
    return (content ? *content : parent).child(name);
}

// Has to choose the node as findChildPart() does, or the child couldn't be found by its name.
void addChildPart(Node& parent, NodePtr child) {
    Node* content = contentOf(parent);
    (content ? *content : parent).add(std::move(child));
}

// Nodes other than these two kinds are left unchanged.
void showPartPicture(Node& part, const std::string& picture) {
    if (auto* sprite = dynamic_cast<Sprite*>(&part))
        sprite->setPicture(picture);
    else if (auto* image = dynamic_cast<Image*>(&part))
        image->setPicture(picture);
}
