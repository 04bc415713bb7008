/*
 * Turns the text of a layout into a tree of LayoutPart values, and that tree into nodes.
 * readLayout() parses the text, lets dress() fill in the looks, takes the speed and the clips out
 * of the top table, and reads the rest as the root. readPart() and readParts() call each other
 * down the tree. LayoutPart::build() goes down the same way later, and can run many times, since
 * it changes nothing in the parts.
 */
#include "engine/layout/layout.h"

#include "base/dataFile.h"
#include "engine/layout/clipReader.h"
#include "engine/layout/looks.h"
#include "engine/layout/partTypes.h"

#include <algorithm>

namespace {

// The scale is one number for both directions, or a pair.
Vec2 readScale(Properties& properties) {
    const SourceValue* scale = properties.find("scale");
    if (!scale)
        return {1, 1};
    if (scale->isNumber())
        return {scale->number, scale->number};
    return properties.pair("scale", {1, 1});
}

// Keeps a missing entry apart from a written pair of zeros. build() sets an anchor or a size only
// when there is a value, so otherwise the default of the type stays.
std::optional<Vec2> readOptionalPair(Properties& properties, std::string_view key) {
    return properties.find(key) ? std::optional(properties.pair(key, {})) : std::nullopt;
}

void readParts(LayoutPart& parent, Properties& properties);

LayoutPart readPart(const SourceValue& source, Faults& faults) {
    Properties properties(source, faults);
    LayoutPart part;
    part.name = source.key;
    part.place = properties.pair("at", {});
    part.anchor = readOptionalPair(properties, "anchor");
    if (const auto size = readOptionalPair(properties, "size"))
        part.size = Size{size->x, size->y};
    part.scale = readScale(properties);
    part.rotation = properties.number("rotation", 0);
    part.skew = properties.pair("skew", {});
    part.opacity = properties.number("opacity", 255);
    if (properties.find("color"))
        part.color = properties.color("color", WHITE);
    part.order = properties.whole("order", 0);
    part.globalOrder = properties.number("globalOrder", 0);
    part.tag = properties.whole("tag", Node::NO_TAG);
    part.isVisible = properties.truth("visible", true);
    part.dimsChildren = properties.truth("dimsChildren", true);
    part.tintsChildren = properties.truth("tintsChildren", false);
    // Must come after the colour: a rectangle puts its own colour into part.color only when that
    // is still empty.
    readPartType(part, properties);
    readParts(part, properties);
    return part;
}

void readParts(LayoutPart& parent, Properties& properties) {
    for (const SourceValue& source : properties.entries("parts"))
        parent.parts.push_back(readPart(source, properties.faults));
}

} // namespace

NodePtr LayoutPart::build() const {
    // readPartType() leaves no part without `make`, so it can be called here without a check.
    NodePtr node = make();
    node->name = name;
    node->tag = tag;
    node->globalOrder = globalOrder;
    node->opacityReachesChildren = dimsChildren;
    node->colorReachesChildren = tintsChildren;
    if (size)
        node->setSize(*size);
    if (anchor)
        node->setAnchor(*anchor);
    if (color)
        node->setColor(*color);
    node->setPosition(place);
    if (scale != Vec2{1, 1})
        node->setScale(scale.x, scale.y);
    if (rotation != 0)
        node->setRotation(rotation);
    if (skew != Vec2())
        node->setSkew(skew);
    if (opacity != 255)
        node->setOpacity(opacity);
    if (!isVisible)
        node->setVisible(false);
    if (order != 0)
        node->setOrder(order);
    // A scroll view keeps its children in an inner node, so they mustn't be added to `node`
    // directly.
    for (const LayoutPart& part : parts)
        addChildPart(*node, part.build());
    return node;
}

Layout readLayout(const std::string& text, const SourceValue& looks, Faults& faults) {
    SourceValue source = parseSource(text, faults);
    // Comes before the entries are taken, because the look of the root may bring in "speed" or
    // "clips" too.
    dress(source, looks, faults);
    // The clips belong to the file. Everything else at the top describes the root, as for any other part.
    SourceValue clips;
    double speed = 1;
    const auto take = [&](std::string_view key) -> std::optional<SourceValue> {
        const auto found = std::find_if(source.items.begin(), source.items.end(),
                                        [key](const SourceValue& item) { return item.key == key; });
        if (found == source.items.end())
            return std::nullopt;
        // Moved out first, since erase() shifts the later items into this place.
        SourceValue value = std::move(*found);
        source.items.erase(found);
        return value;
    };
    if (auto written = take("speed")) {
        speed = written->number;
        // The comma puts both steps under the `if`: a speed of 0 or -2 is reported and then
        // replaced by 1.
        if (!written->isNumber() || speed <= 0)
            faults.add(written->line, "\"speed\" should be a number above 0"), speed = 1;
    }
    if (auto written = take("clips"))
        clips = std::move(*written);

    Layout layout;
    layout.root = readPart(source, faults);
    // readClips() gets the finished root, so the parts have to be read first.
    auto timeline = std::make_shared<Timeline>(readClips(clips, layout.root, faults));
    timeline->file = faults.file;
    timeline->speed = speed;
    layout.timeline = std::move(timeline);
    return layout;
}
