// JSON values that are easy to read.
//
// When a value is missing or has another type, the fallback is returned. So the reader says what it expects,
// even several levels deep:
//     const Json info = …;
//     info["latestMajorVersion"]["1.2"].text(currentVersion)
// Texts from outside are parsed with `parseJson`, which reports where a text is wrong.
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
    // Returns the fallback for a number with a fraction, or one that is too large for the type.
    template <std::integral Number = int>
    Number integer(Number fallback = 0) const {
        const auto found = whole();
        return found && std::in_range<Number>(*found) ? static_cast<Number>(*found) : fallback;
    }

    std::optional<int64_t> whole() const;

    // Empty when the value isn't a list or an object.
    const List& items() const;
    const Members& members() const;

    // The member of an object; null when there is none. This searches all members, so walk through
    // `members()` when there are hundreds.
    const Json& operator[](std::string_view key) const;
    bool has(std::string_view key) const { return find(key) != nullptr; }

    // Sets or adds a member. A value that isn't an object becomes one.
    void set(std::string_view key, Json newValue);
    void erase(std::string_view key);
    // Adds an item. A value that isn't a list becomes one.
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

// Reads a file. When it is missing or broken, the value is null, and the reason is logged.
Json readJson(const Files& files, const Files::Path& name);

// INDENTED is for people.
enum class JsonForm { ONE_LINE, INDENTED };
std::string writeJson(const Json& value, JsonForm form = JsonForm::ONE_LINE);
