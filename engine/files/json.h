// JSON as the game reads and writes it: values that answer every question without a fuss.
//
// What is missing, or of another kind, gives the fallback; so a reader says what it wants and what holds
// otherwise, also several levels deep:
//     const Json info = …;
//     info["latestMajorVersion"]["1.2"].text(currentVersion)
// Text from outside goes through `parseJson`, which answers a broken one with the place of the fault.
#pragma once

#include "engine/files/files.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

class Json {
public:
    using List = std::vector<Json>;
    using Member = std::pair<std::string, Json>;
    using Members = std::vector<Member>; // in the order of the text

    Json() = default; // null
    Json(std::integral auto number) {
        if constexpr (std::same_as<decltype(number), bool>)
            value = number;
        else
            value = static_cast<int64_t>(number);
    }
    Json(std::floating_point auto real) : value(static_cast<double>(real)) {}
    Json(std::string text) : value(std::move(text)) {}
    Json(std::string_view text) : value(std::string(text)) {}
    Json(const char* text) : value(std::string(text)) {}
    Json(List items);
    Json(Members members);
    Json(std::initializer_list<Member> members); // Json{{"type", "4"}, {"page", "fail"}}

    bool isNull() const { return std::holds_alternative<std::monostate>(value); }
    bool isTruth() const { return std::holds_alternative<bool>(value); }
    bool isNumber() const {
        return std::holds_alternative<int64_t>(value) || std::holds_alternative<double>(value);
    }
    bool isText() const { return std::holds_alternative<std::string>(value); }
    bool isList() const { return std::holds_alternative<List>(value); }
    bool isObject() const { return std::holds_alternative<Members>(value); }

    bool boolean(bool fallback = false) const;
    double number(double fallback = 0) const;
    std::string text(std::string_view fallback = "") const;
    // A number with a fraction, or one too large for the type, gives the fallback.
    template <std::integral Number = int>
    Number integer(Number fallback = 0) const {
        const auto found = whole();
        return found && std::in_range<Number>(*found) ? static_cast<Number>(*found) : fallback;
    }

    std::optional<int64_t> whole() const;

    // Empty for what is no list, or no object.
    const List& items() const;
    const Members& members() const;

    // The member of an object; null when there is none. Takes a look at each member: walk `members()` when
    // there are hundreds.
    const Json& operator[](std::string_view key) const;
    bool has(std::string_view key) const { return find(key) != nullptr; }

    // Sets or adds a member; what was no object becomes one.
    void set(std::string_view key, Json newValue);
    void erase(std::string_view key);
    // Adds to a list; what was no list becomes one.
    void add(Json item);

    bool operator==(const Json&) const = default;

private:
    const Json* find(std::string_view key) const;

    std::variant<std::monostate, bool, int64_t, double, std::string, List, Members> value;
};

struct ParsedJson {
    Json value;
    std::string error; // "line 3, column 7: …"; empty when all went well

    explicit operator bool() const { return error.empty(); }
};
ParsedJson parseJson(std::string_view text);

// A whole file, found like any other. One that is missing or broken is null, and one line of the log.
Json readJson(const Files& files, const Files::Path& name);

// On one line, or indented for people.
enum class JsonForm { ONE_LINE, INDENTED };
std::string writeJson(const Json& value, JsonForm form = JsonForm::ONE_LINE);
