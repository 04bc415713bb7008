// A data file as a person wrote it: JSON, with comments allowed, whose values know their line. Layouts, level
// designs and the tables of the game are all read this way.
//
// `Properties` reads one table of it by name and checks as it goes. What is wrong becomes a fault with file
// and line, and the fallback takes the value's place, so that one slip never costs a whole screen. A key that
// nobody asked for is misspelt, and a fault, too:
//
//     Faults faults("config/prices.json");
//     const SourceValue file = parseSource(text, faults);
//     for (const SourceValue& row : file.items) {
//         Properties price(row, faults);
//         prices[price.text("item")] = price.whole("gold", 0, 9999);
//     }
#pragma once

#include "base/color.h"
#include "base/enumKeys.h"
#include "base/geometry.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SourceValue {
    enum class Kind { NOTHING, TRUTH, NUMBER, TEXT, LIST, TABLE };

    Kind kind = Kind::NOTHING;
    int line = 0;
    std::string key; // in a table
    std::string text;
    double number = 0;              // a truth is 0 or 1
    std::vector<SourceValue> items; // of a list or a table, in the order of the file

    bool isText() const { return kind == Kind::TEXT; }
    bool isNumber() const { return kind == Kind::NUMBER; }
    bool isList() const { return kind == Kind::LIST; }
    bool isTable() const { return kind == Kind::TABLE; }
    bool isWhole(int least = -1'000'000'000, int most = 1'000'000'000) const;
    // Whether this is a list of `count` numbers.
    bool isNumbers(size_t count) const;
};

// What is wrong with a file, a line each: "ui/pause.layout.json:12: ...".
class Faults {
public:
    explicit Faults(std::string fileName) : file(std::move(fileName)) {}

    void add(int line, const std::string& what); // 0: no line in particular
    void add(const SourceValue& where, const std::string& what) { add(where.line, what); }

    const std::string file;
    std::vector<std::string> lines;
};

// Answers an empty table when the text is no JSON.
SourceValue parseSource(std::string_view text, Faults& faults);

// "#rrggbb"
std::optional<Color> parseColor(std::string_view text);

class Properties {
public:
    Properties(const SourceValue& readTable, Faults& heardFaults);
    ~Properties(); // every entry that nobody has asked for is a fault
    Properties(const Properties&) = delete;

    // Takes no more offence at unknown keys.
    void ignoreRest() { ignoresRest = true; }

    // The entry itself, or null. Every name that was asked for is known from then on.
    const SourceValue* find(std::string_view key);
    bool has(std::string_view key) { return find(key) != nullptr; }
    // The same, but one that is missing is a fault.
    const SourceValue* demand(std::string_view key);

    double number(std::string_view key, double fallback);
    int whole(std::string_view key, int fallback);
    // Without a fallback the key must be there; then `least` stands for what is missing or wrong.
    int whole(std::string_view key, int least, int most, std::optional<int> fallback = std::nullopt);
    bool truth(std::string_view key, bool fallback = false);
    std::string text(std::string_view key, std::string_view fallback = {});
    Vec2 pair(std::string_view key, Vec2 fallback);
    Color color(std::string_view key, Color fallback);
    // One of the names; answers its place among them.
    int choice(std::string_view key, const std::vector<std::string_view>& names, int fallback);
    // A member of an enumeration, by its key.
    template <typename Enum>
    Enum member(std::string_view key, std::optional<Enum> fallback = std::nullopt) {
        const SourceValue* value = fallback ? find(key) : demand(key);
        return value ? memberOf<Enum>(*value).value_or(fallback.value_or(Enum{})) : fallback.value_or(Enum{});
    }
    template <typename Enum>
    std::vector<Enum> members(std::string_view key) {
        std::vector<Enum> found;
        for (const SourceValue& value : list(key))
            found.push_back(memberOf<Enum>(value).value_or(Enum{}));
        return found;
    }

    // What a list or a table of that name holds; nothing when it is missing.
    const std::vector<SourceValue>& list(std::string_view key);
    const std::vector<SourceValue>& entries(std::string_view key);

    void fault(const SourceValue& where, const std::string& what) { faults.add(where, what); }
    // About the entry of that name, or the whole table when there is none.
    void fault(std::string_view key, const std::string& what);

    const SourceValue& table;
    Faults& faults;

private:
    const SourceValue* expect(std::string_view key, bool (*isRight)(const SourceValue&),
                              std::string_view what);
    template <typename Enum>
    std::optional<Enum> memberOf(const SourceValue& value) {
        const auto found = value.isText() ? fromKey<Enum>(value.text) : std::nullopt;
        if (!found)
            fault(value, "\"" + value.text + "\" is not known here");
        return found;
    }

    std::vector<std::string_view> known;
    bool ignoresRest = false;
};
