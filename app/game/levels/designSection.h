// Reads the objects of a design file key by key, and notes what is wrong with them.
//
// A key that is missing or wrong yields a harmless value and a fault; reading goes on, so that a designer
// sees all faults at once. Keys that nobody asked for are faults too, noted when the section ends.
#pragma once

#include "app/game/define/enumKeys.h"
#include "app/game/levels/shortForms.h"

#include <nlohmann/json.hpp>

#include <functional>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

class FaultList {
public:
    explicit FaultList(std::string file) : fileName(std::move(file)) {}

    void add(const std::string& place, const std::string& reason);
    const std::vector<std::string>& all() const { return lines; }

private:
    std::string fileName;
    std::vector<std::string> lines;
};

// The text as a JSON value; a fault and nothing when it is none, names a key twice or nests too deeply.
std::optional<nlohmann::json> parseDesignText(std::string_view text, FaultList& faults);

// `parse` is one of the functions of shortForms.h.
template <typename Parse>
auto readShortForm(const nlohmann::json& value, const std::string& place, FaultList& faults, Parse parse) {
    decltype(parse("")) result{};
    if (!value.is_string()) {
        faults.add(place, "must be a text");
        return result;
    }
    try {
        result = parse(value.get_ref<const std::string&>());
    } catch (const std::invalid_argument& error) {
        faults.add(place, error.what());
    }
    return result;
}

class DesignSection {
public:
    using Json = nlohmann::json;

    DesignSection(const Json& value, std::string place, FaultList& faults);
    ~DesignSection();
    DesignSection(const DesignSection&) = delete;
    DesignSection& operator=(const DesignSection&) = delete;

    // Takes no more offence at unknown keys.
    void ignoreRest() { ignoresRest = true; }

    // Null when the key is absent.
    const Json* find(const std::string& key);
    bool has(const std::string& key) { return find(key) != nullptr; }

    // Without an `otherwise`, the key must be there.
    int integer(const std::string& key, int least, int most, std::optional<int> otherwise = std::nullopt);
    bool flag(const std::string& key);
    std::string text(const std::string& key);
    template <typename Enum>
    Enum choice(const std::string& key, std::optional<Enum> otherwise = std::nullopt) {
        const auto* value = demand(key, otherwise.has_value());
        return value ? choiceOf<Enum>(*value, key) : otherwise.value_or(Enum{});
    }
    template <typename Enum>
    std::vector<Enum> choices(const std::string& key) {
        std::vector<Enum> members;
        eachOf(key,
               [&](const Json& value, const std::string&) { members.push_back(choiceOf<Enum>(value, key)); });
        return members;
    }

    template <typename Parse>
    auto shortForm(const std::string& key, Parse parse, bool optional = false) {
        const auto* value = demand(key, optional);
        return value ? readShortForm(*value, placeOf(key), faults, parse) : decltype(parse("")){};
    }

    // Each member of a list, with its place. An absent list has none.
    void eachOf(const std::string& key, const std::function<void(const Json&, const std::string&)>& visit);
    // Each entry of an object whose keys the designer chooses.
    void eachEntry(const std::string& key,
                   const std::function<void(const std::string&, const Json&, const std::string&)>& visit);

    std::string placeOf(const std::string& key) const;
    void fault(const std::string& key, const std::string& reason) { faults.add(placeOf(key), reason); }

private:
    const Json* demand(const std::string& key, bool optional);

    template <typename Enum>
    Enum choiceOf(const Json& value, const std::string& key) {
        const auto member =
            value.is_string() ? fromKey<Enum>(value.get_ref<const std::string&>()) : std::nullopt;
        if (!member)
            fault(key, value.dump() + " is not known");
        return member.value_or(Enum{});
    }

    const Json& object;
    std::string place;
    FaultList& faults;
    std::set<std::string> known;
    bool ignoresRest = false;
};
