/*
 * Creates board elements and keeps the records in LevelModel that go with them: colour counts,
 * element tables and the bomb list. supplyElement chooses a spec for a supply point, createElement
 * settles its colour, and drawColor reads the counts that countColor raised for earlier elements,
 * so each counted element shifts the odds of later draws. Whoever takes a counted element off the
 * board has to uncount it, or the shares in getScarceColors drift.
 */
#include "app/game/model/elementCreation.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <cmath>

namespace {

bool isCountedType(ElementType type) {
    return type == ElementType::JEWEL || type == ElementType::BOX || type == ElementType::COLOR_SNOW;
}

bool isRegisteredType(ElementType type) {
    using enum ElementType;
    constexpr std::array types{BOSS, SLIME, HEDGEHOG, POISON, DOOR, BEAR, EGG, SATCHEL_CHARGE, ROCK_DOOR};
    return std::ranges::find(types, type) != types.end();
}

bool isInSequence(const LevelModel& model, ElementColor color) {
    return std::ranges::find(model.colorDraw.sequence, color) != model.colorDraw.sequence.end();
}

// The sum of the weights of the colours, in which each colour of the sequence takes 1 until the
// sum is used up. With 4.5, the first four colours weigh 1 and the fifth weighs 0.5.
double weightOf(const LevelModel& model, Draw draw) {
    return draw == Draw::START ? model.colorDraw.initWeight : model.colorDraw.dropWeight;
}

void removeFrom(ElementList& list, const BaseElement& element) {
    std::erase_if(list, [&element](const ElementPtr& other) { return other->isSelf(element); });
}

} // namespace

ElementPtr createElement(LevelModel& model, const ElementSpec& spec, Draw draw) {
    const ElementOrigin origin{model.getEnvironment(), model.design->colors, model.numFlyingGoods};
    if (spec.type == ElementType::JEWEL && spec.random)
        model.hasRandomJewel = true;
    if (!isCountedType(spec.type))
        return newElement(spec, origin);
    ElementSpec colored = spec;
    if (spec.color == ElementColor::NONE || spec.color == ElementColor::RANDOM)
        colored.color = drawColor(model, draw);
    countColor(model, colored.color);
    return newElement(colored, origin);
}

std::vector<ElementColor> getScarceColors(const LevelModel& model, Draw draw) {
    std::vector<ElementColor> scarce;
    // Avoids a division by zero. While nothing is counted, drawColor falls back to its weighted
    // draw.
    if (model.numTotalColor <= 0)
        return scarce;
    const double weight = weightOf(model, draw);
    double left = weight;
    for (const ElementColor color : model.colorDraw.sequence) {
        const double share = std::min(1.0, left);
        const double present =
            static_cast<double>(model.numColors[static_cast<size_t>(color)]) / model.numTotalColor;
        // Scarce means less than half of the expected share. With a weight of 4.5, a colour of
        // weight 1 is expected at 1 / 4.5 = 22.2 % and is scarce below 11.1 %.
        if (share > 0 && present < share / weight / 2)
            scarce.push_back(color);
        left -= 1;
    }
    return scarce;
}

ElementColor drawColor(LevelModel& model, Draw draw) {
    RulesEnvironment& environment = model.getEnvironment();
    if (environment.random(1, 100) <= 50) {
        const std::vector<ElementColor> scarce = getScarceColors(model, draw);
        if (!scarce.empty())
            return scarce[environment.random(0, static_cast<int>(scarce.size()) - 1)];
    }
    // With a weight of 4.5 this is 450: draws 1 to 100 give index 0, and 401 to 450 give index 4,
    // so the fifth colour comes up half as often. The weight must not exceed the length of the
    // sequence, or at() can throw.
    const auto hundredths = static_cast<int>(std::lround(weightOf(model, draw) * 100));
    return model.colorDraw.sequence.at((environment.random(1, hundredths) - 1) / 100);
}

void countColor(LevelModel& model, ElementColor color) {
    if (isInSequence(model, color)) {
        ++model.numColors[static_cast<size_t>(color)];
        ++model.numTotalColor;
    }
}

void uncountColor(LevelModel& model, ElementColor color) {
    if (isInSequence(model, color)) {
        --model.numColors[static_cast<size_t>(color)];
        --model.numTotalColor;
    }
}

void uncountElementColor(LevelModel& model, const BaseElement& element) {
    if (isCountedType(element.getType()))
        uncountColor(model, element.getColor());
}

ElementType drawLineBombType(RulesEnvironment& environment) {
    return environment.random(1, 100) <= 50 ? ElementType::ROW_BOMB : ElementType::COLUMN_BOMB;
}

void registerElement(LevelModel& model, const ElementPtr& element) {
    if (isRegisteredType(element->getType()))
        model.getElementTable(element->getType()).push_back(element);
}

// An element that survives a hit stays registered.
void unregisterDeadElement(LevelModel& model, const BaseElement& element) {
    if (element.isDead())
        removeFrom(model.getElementTable(element.getType()), element);
}

void addToBombList(LevelModel& model, const ElementPtr& element) {
    if (element->isBomb())
        model.allBombs.push_back(element);
}

void removeFromBombList(LevelModel& model, const BaseElement& element) {
    if (element.isBomb())
        removeFrom(model.allBombs, element);
}

ElementPtr supplyElement(LevelModel& model, GridPos supplyPoint) {
    const auto& points = model.design->supply;
    const auto found = std::ranges::find(points, supplyPoint, &SupplyPoint::pos);
    if (found == points.end())
        return createElement(model, {});
    // One counter for each supply point, at the same index as in the design. It is a reference, so
    // the increment below lasts until the next call.
    int& numForced = model.numForceDrop[found - points.begin()];
    if (numForced < static_cast<int>(found->forced.size()))
        return createElement(model, found->forced[numForced++]);

    struct Candidate {
        const SupplyOption* option;
        int weight;
    };
    std::vector<Candidate> candidates;
    const Goal* peapods = model.getFallGoal();
    for (const SupplyOption& option : found->options) {
        const int present = model.grids.getElementCount(option.element.type);
        // Comes before the test of the minimum, so that the minimum can't add peapods once those
        // on the board are enough for the goal.
        if (option.element.type == ElementType::PEAPOD && peapods && peapods->remainNum() <= present)
            continue;
        // The first option below its minimum wins at once, whatever its weight, so the order of
        // the options matters.
        if (present < option.min)
            return createElement(model, option.element);
        if (present < option.max && option.weight > 0)
            candidates.push_back({&option, option.weight});
    }
    if (candidates.empty())
        return createElement(model, {});
    return createElement(model, candidates[drawByWeight(model.getEnvironment(), candidates)].option->element);
}
