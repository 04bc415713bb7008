// A data file as a person wrote it: JSON that may contain comments. Each value knows its line. Layouts, level
// designs and the game's tables are all read in this way.
//
// `Properties` reads the entries of a table by name, and checks them. Each mistake becomes a fault with file
// and line, and the fallback is used instead, so that one mistake never costs a whole screen. A key that
// nobody has asked for must be misspelt, so it is a fault, too:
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
    std::string key; // only within a table
    std::string text;
    double number = 0;              // 0 or 1 for a truth value
    std::vector<SourceValue> items; // the entries of a list or a table, in the order of the file

    bool isText() const { return kind == Kind::TEXT; }
    bool isNumber() const { return kind == Kind::NUMBER; }
    bool isList() const { return kind == Kind::LIST; }
    bool isTable() const { return kind == Kind::TABLE; }
    bool isWhole(int least = -1'000'000'000, int most = 1'000'000'000) const;
    // Whether this is a list of `count` numbers.
    bool isNumbers(size_t count) const;
};

// The mistakes in a file, one on each line: "ui/pause.layout.json:12: ...".
class Faults {
public:
    explicit Faults(std::string fileName) : file(std::move(fileName)) {}

    void add(int line, const std::string& what); // 0 when no particular line is wrong
    void add(const SourceValue& where, const std::string& what) { add(where.line, what); }

    const std::string file;
    std::vector<std::string> lines;
};

// Returns an empty table when the text isn't JSON.
SourceValue parseSource(std::string_view text, Faults& faults);

// Reads a colour such as "#ff8800".
std::optional<Color> parseColor(std::string_view text);

class Properties {
public:
    Properties(const SourceValue& readTable, Faults& heardFaults);
    ~Properties(); // reports every entry that nobody has asked for
    Properties(const Properties&) = delete;

    // From now on, unknown keys are accepted.
    void ignoreRest() { ignoresRest = true; }

    // The entry, or null when it is missing. A key that was asked for counts as known.
    const SourceValue* find(std::string_view key);
    bool has(std::string_view key) { return find(key) != nullptr; }
    // Does the same, but a missing entry is a fault.
    const SourceValue* demand(std::string_view key);

    double number(std::string_view key, double fallback);
    int whole(std::string_view key, int fallback);
    // Without a fallback the key is required. If it is missing or wrong, `least` is returned.
    int whole(std::string_view key, int least, int most, std::optional<int> fallback = std::nullopt);
    bool truth(std::string_view key, bool fallback = false);
    std::string text(std::string_view key, std::string_view fallback = {});
    Vec2 pair(std::string_view key, Vec2 fallback);
    Color color(std::string_view key, Color fallback);
    // The value must be one of these names. Returns its index.
    int choice(std::string_view key, const std::vector<std::string_view>& names, int fallback);
    // The value must be the key of an enumerator (see enumKeys.h).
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

    // The entries of a list or a table; empty when it is missing.
    const std::vector<SourceValue>& list(std::string_view key);
    const std::vector<SourceValue>& entries(std::string_view key);

    void fault(const SourceValue& where, const std::string& what) { faults.add(where, what); }
    // Reports a fault for the entry with this name, or for the whole table if there is no such entry.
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
