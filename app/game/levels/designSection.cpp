/*
 * Parses the text of a design and then hands out its values by key, while all complaints gather in
 * one shared list. Parsing comes first; a section then borrows one JSON object and the list by
 * reference, so both must outlive it. Each lookup passes through `find`, which records the key as
 * known, and the destructor reports the keys of the object that were never recorded. A key must
 * therefore be asked for before its section ends, even if its value turns out not to matter.
 */
#include "app/game/levels/designSection.h"

#include <algorithm>
#include <limits>

namespace {

constexpr int MAX_DEPTH = 12;

std::string lineOf(std::string_view text, size_t position) {
    const auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(position, text.size()));
    return "line " + std::to_string(1 + std::count(text.begin(), end, '\n'));
}

} // namespace

void FaultList::add(const std::string& place, const std::string& reason) {
    // The test for `sign >= 0` below spares the bytes of UTF-8 letters, which are negative where
    // `char` is signed and would otherwise become spaces.
    auto line = fileName + ": " + (place.empty() ? "" : place + ": ") + reason;
    // Texts of the file stand in the reasons; a line break in them must not look like a second fault.
    std::replace_if(
        line.begin(), line.end(), [](char sign) { return sign >= 0 && sign < ' '; }, ' ');
    lines.push_back(std::move(line));
}

std::optional<nlohmann::json> parseDesignText(std::string_view text, FaultList& faults) {
    using Json = nlohmann::json;
    // The last set belongs to the innermost object, so the same key may stand in two different
    // objects. Lists add no set.
    std::vector<std::set<std::string>> keys; // of the objects that are open
    const auto watch = [&](int depth, Json::parse_event_t event, Json& value) {
        // Throwing ends the parse at once; the handler for `invalid_argument` below turns the text
        // into a fault.
        if (depth > MAX_DEPTH)
            throw std::invalid_argument("the file nests deeper than any design does");
        if (event == Json::parse_event_t::object_start)
            keys.emplace_back();
        else if (event == Json::parse_event_t::object_end)
            keys.pop_back();
        else if (event == Json::parse_event_t::key &&
                 !keys.back().insert(value.get_ref<const std::string&>()).second)
            faults.add("", value.dump() + " is given twice in one place");
        // False would make the parser drop the value from the result.
        return true;
    };
    // `parse_error` is itself a `Json::exception`, so its handler must come before the general
    // one, or syntax errors would be reported as numbers.
    try {
        return Json::parse(text, watch);
    } catch (const Json::parse_error& error) {
        // Before these words stand the library's name and a position that counts bytes.
        const std::string what = error.what();
        const auto reason = what.find("syntax error");
        faults.add(lineOf(text, error.byte),
                   reason == std::string::npos ? "not a JSON text" : what.substr(reason));
    } catch (const std::invalid_argument& error) {
        faults.add("", error.what());
    } catch (const Json::exception&) {
        faults.add("", "a number is too large");
    }
    return std::nullopt;
}

DesignSection::DesignSection(const Json& value, std::string where, FaultList& list)
    : object(value),
      place(std::move(where)),
      faults(list) {
    // This is the only fault for a value of the wrong kind: the lookups then find nothing, and
    // `demand` and the destructor stay silent.
    if (!object.is_object())
        faults.add(place, "must be an object in braces");
}

DesignSection::~DesignSection() {
    if (ignoresRest || !object.is_object())
        return;
    for (const auto& entry : object.items())
        if (!known.contains(entry.key()))
            faults.add(place, "unknown key \"" + entry.key() + "\"");
}

const DesignSection::Json* DesignSection::find(const std::string& key) {
    // Recorded before the lookup, so that a key with a faulty value isn't reported as unknown as
    // well.
    known.insert(key);
    if (!object.is_object())
        return nullptr;
    const auto entry = object.find(key);
    return entry == object.end() ? nullptr : &*entry;
}

const DesignSection::Json* DesignSection::demand(const std::string& key, bool optional) {
    const auto* value = find(key);
    if (!value && !optional && object.is_object())
        faults.add(place, "\"" + key + "\" is missing");
    return value;
}

// `otherwise` stands in only for an absent key; a wrong value yields `least`. With a range from 1
// to 9 and an `otherwise` of 5, no key gives 5, while 12 gives a fault and 1.
int DesignSection::integer(const std::string& key, int least, int most, std::optional<int> otherwise) {
    const auto* value = demand(key, otherwise.has_value());
    if (!value)
        return otherwise.value_or(least);
    // The range is tested on the JSON value, before it is narrowed to `int`, so 5000000000 is
    // refused instead of wrapping round. 3.0 is refused too, since it isn't stored as an integer.
    const bool fits = value->is_number_integer() && *value >= least && *value <= most;
    if (!fits) {
        fault(key, "must be a whole number from " + std::to_string(least) + " to " + std::to_string(most));
        return least;
    }
    return value->get<int>();
}

bool DesignSection::flag(const std::string& key) {
    const auto* value = find(key);
    if (value && !value->is_boolean()) {
        fault(key, "must be true or false");
        return false;
    }
    return value && value->get<bool>();
}

std::string DesignSection::text(const std::string& key) {
    const auto* value = find(key);
    if (value && !value->is_string()) {
        fault(key, "must be a text");
        return {};
    }
    return value ? value->get<std::string>() : std::string{};
}

void DesignSection::eachOf(const std::string& key,
                           const std::function<void(const Json&, const std::string&)>& visit) {
    const auto* list = find(key);
    if (list && !list->is_array())
        fault(key, "must be a list in brackets");
    else if (list)
        for (size_t index = 0; index < list->size(); ++index)
            visit((*list)[index], placeOf(key) + " " + std::to_string(index + 1));
}

// Entries come sorted by key, not in the order of the file, because `nlohmann::json` keeps objects
// in a sorted map.
void DesignSection::eachEntry(
    const std::string& key,
    const std::function<void(const std::string&, const Json&, const std::string&)>& visit) {
    const auto* entries = find(key);
    if (entries && !entries->is_object())
        fault(key, "must be an object in braces");
    else if (entries)
        for (const auto& entry : entries->items())
            visit(entry.key(), entry.value(), placeOf(key) + " " + entry.key());
}

std::string DesignSection::placeOf(const std::string& key) const {
    return place.empty() ? key : place + ", " + key;
}
