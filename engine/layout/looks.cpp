/*
 * Replaces each "like" entry with the entries of the look it names. dress() fills the gaps of one
 * part through complete(), then does the same for the parts in it. readLooks() dresses the looks
 * one by one against those already finished, so a look can only use earlier ones and no circle can
 * arise.
 */
#include "engine/layout/looks.h"

#include <algorithm>

namespace {

SourceValue* find(SourceValue& table, std::string_view key) {
    const auto found = std::ranges::find(table.items, key, &SourceValue::key);
    return found == table.items.end() ? nullptr : &*found;
}

// Faults in a look are reported at the line where the look is used.
SourceValue atLine(SourceValue value, int line) {
    value.line = line;
    for (SourceValue& item : value.items)
        item = atLine(std::move(item), line);
    return value;
}

void complete(SourceValue& part, const SourceValue& look, int line);

// The parts of the look come after the part's own.
void completeParts(SourceValue& parts, const SourceValue& lookParts, int line) {
    // The look sets the order: parts "a", "b" in the look and "b", "c" in the part give "a", "b",
    // "c", with "b" completed from the look.
    std::vector<SourceValue> all;
    for (const SourceValue& lookPart : lookParts.items) {
        if (SourceValue* own = find(parts, lookPart.key)) {
            complete(*own, lookPart, line);
            all.push_back(std::move(*own));
            // Taken out, so that the move below doesn't add it twice.
            parts.items.erase(parts.items.begin() + (own - parts.items.data()));
        } else {
            all.push_back(atLine(lookPart, line));
        }
    }
    std::ranges::move(parts.items, std::back_inserter(all));
    parts.items = std::move(all);
}

// An entry the part already has wins as a whole; only "parts" is merged further.
void complete(SourceValue& part, const SourceValue& look, int line) {
    for (const SourceValue& entry : look.items) {
        SourceValue* own = find(part, entry.key);
        if (!own)
            part.items.push_back(atLine(entry, line));
        else if (entry.key == "parts")
            completeParts(*own, entry, line);
    }
}

} // namespace

void dress(SourceValue& part, const SourceValue& looks, Faults& faults) {
    if (const SourceValue* like = find(part, "like")) {
        const int line = like->line;
        const auto look = std::ranges::find(looks.items, like->text, &SourceValue::key);
        if (look == looks.items.end())
            faults.add(line, "there is no look \"" + like->text + "\" in ui/looks.json");
        // `like` points into these items, so its line and text have to be used before this.
        part.items.erase(part.items.begin() + (like - part.items.data()));
        if (look != looks.items.end())
            complete(part, *look, line);
    }
    // Runs after complete(), so a held part takes entries from the look around it before those
    // from its own "like".
    if (SourceValue* parts = find(part, "parts"))
        for (SourceValue& held : parts->items)
            dress(held, looks, faults);
}

SourceValue readLooks(std::string_view text, Faults& faults) {
    SourceValue looks = parseSource(text, faults);
    SourceValue dressed{.kind = SourceValue::Kind::TABLE};
    for (SourceValue& look : looks.items) {
        dress(look, dressed, faults);
        dressed.items.push_back(std::move(look));
    }
    return dressed;
}
