// A description file as a person wrote it: JSON, with comments allowed, whose values know their line.
//
// `Properties` reads one table of it by name and checks as it goes. What is wrong becomes a fault with file
// and line, and the fallback takes the value's place, so that one slip never costs a whole screen.
#pragma once

#include "base/color.h"
#include "base/geometry.h"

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
    // Whether this is a list of `count` numbers.
    bool isNumbers(size_t count) const;
};

// What is wrong with a file, a line each: "ui/pause.layout.json:12: ...".
class Faults {
public:
    explicit Faults(std::string fileName) : file(std::move(fileName)) {}

    void add(int line, const std::string& what);

    const std::string file;
    std::vector<std::string> lines;
};

// Answers an empty table when the text is no JSON.
SourceValue parseSource(const std::string& text, Faults& faults);

// "#rrggbb"
std::optional<Color> parseColor(std::string_view text);

class Properties {
public:
    Properties(const SourceValue& readTable, Faults& heardFaults);

    // The entry itself, or nothing. Every name that was asked for is known from then on.
    const SourceValue* find(std::string_view key);

    double number(std::string_view key, double fallback);
    int whole(std::string_view key, int fallback);
    bool truth(std::string_view key, bool fallback);
    std::string text(std::string_view key, std::string_view fallback = {});
    Vec2 pair(std::string_view key, Vec2 fallback);
    Color color(std::string_view key, Color fallback);
    // One of the names; answers its place among them.
    int choice(std::string_view key, const std::vector<std::string_view>& names, int fallback);

    // Every entry that nobody has asked for is a fault.
    void finish();
    void fault(int line, const std::string& what) { faults.add(line, what); }

    const SourceValue& table;
    Faults& faults;

private:
    const SourceValue* expect(std::string_view key, bool (*isRight)(const SourceValue&),
                              std::string_view what);

    std::vector<std::string_view> known;
};
