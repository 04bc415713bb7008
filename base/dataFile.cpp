/*
 * Turns JSON text into a tree of values that remember their lines, and reads settings from it
 * while faults are collected rather than thrown. The text passes through an iterator that counts
 * lines, and the JSON reader calls a builder that shares this count and puts the tree together.
 * Properties then wraps one table of the tree. Its getters note the key they are asked for and
 * fall back when the value is missing or wrong. Its destructor reports the entries that nobody
 * asked for, so all reading must be done by then.
 */
#include "base/dataFile.h"

#include <nlohmann/json.hpp>

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <iterator>

namespace {

// The limit protects the stack from a file that was made to overflow it.
constexpr size_t MOST_LEVELS = 100;

// How far the reader has come.
struct Place {
    int line = 1;
    bool isPastLineEnd = false; // the last character read was a line's end

    // A line's end belongs to the line it closes, but once it is read, the count already names the
    // next line. The flag lets the builder take that one step back.
    void read(char character) {
        isPastLineEnd = character == '\n';
        line += isPastLineEnd;
    }
};

// Passes the text on to the JSON reader, and counts its lines.
class CountingIterator {
public:
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    // Iterators get copied on their way through the JSON reader, so the count lies outside them,
    // and all copies share it.
    CountingIterator(const char* start, Place* countedPlace) : at(start), place(countedPlace) {}

    reference operator*() const { return *at; }
    CountingIterator& operator++() {
        // A character counts when the iterator moves past it. A second pass over the same text
        // would count its lines again.
        place->read(*at++);
        return *this;
    }
    CountingIterator operator++(int) {
        const CountingIterator before = *this;
        ++*this;
        return before;
    }
    bool operator==(const CountingIterator& other) const { return at == other.at; }
    bool operator!=(const CountingIterator& other) const { return at != other.at; }

private:
    const char* at;
    Place* place;
};

// Keeps the tree flat while it reads: an open table or list lies in `values`, followed by its
// finished items, and `starts` holds the index of its first item. For {"a": [1, 2]} `values` grows
// to root, a, 1, 2, and `starts` to 1, 2. Closing a moves 1 and 2 into it, closing the root moves
// a, and only the root is left. A callback that returns false stops the reader.
class Builder final : public nlohmann::json_sax<nlohmann::json> {
public:
    Builder(const Place& readPlace, Faults& heardFaults) : place(readPlace), faults(heardFaults) {}

    bool null() override { return add({}); }
    bool boolean(bool value) override {
        return add({.kind = SourceValue::Kind::TRUTH, .number = value ? 1.0 : 0.0});
    }
    // Whole numbers are kept as doubles too, which hold each of them exactly only up to 2 to the
    // power of 53.
    bool number_integer(number_integer_t value) override { return addNumber(static_cast<double>(value)); }
    bool number_unsigned(number_unsigned_t value) override { return addNumber(static_cast<double>(value)); }
    bool number_float(number_float_t value, const string_t&) override { return addNumber(value); }
    bool string(string_t& value) override {
        return add({.kind = SourceValue::Kind::TEXT, .text = std::move(value)});
    }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return open(SourceValue::Kind::TABLE); }
    bool key(string_t& value) override {
        nextKey = std::move(value);
        return true;
    }
    bool end_object() override { return close(); }
    bool start_array(size_t) override { return open(SourceValue::Kind::LIST); }
    bool end_array() override { return close(); }
    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& error) override {
        // The library's message names a line and a column. The fault carries its own line, so the
        // text is kept only from the column on. A message without a column, as for a number too
        // large for a double, loses just its label in square brackets.
        std::string what = error.what();
        if (const size_t column = what.find("column "); column != what.npos)
            what = "not JSON at " + what.substr(column);
        else if (const size_t label = what.find("] "); label != what.npos)
            what.erase(0, label + 2);
        // When the reader stumbles over a line's end, the count is already one too high, and the
        // flag subtracts that 1.
        faults.add(place.line - place.isPastLineEnd, what);
        return false;
    }

    // Call it once, and only after a successful read, when the root is the one value left. After a
    // failure there may be no value at all.
    SourceValue takeRoot() { return std::move(values.front()); }

private:
    bool addNumber(double value) {
        // The reader sees the end of a number only by the character after it, which may already be the end of
        // the line.
        return add({.kind = SourceValue::Kind::NUMBER, .number = value}, place.isPastLineEnd);
    }
    bool add(SourceValue value, int linesBack = 0) {
        value.line = place.line - linesBack;
        value.key = std::move(nextKey);
        // A string that was moved from may still hold something. Items of a list get no key()
        // call, so a leftover would become their key.
        nextKey.clear();
        values.push_back(std::move(value));
        return true;
    }
    bool open(SourceValue::Kind kind) {
        // The hundredth level still opens; one more ends the reading.
        if (starts.size() == MOST_LEVELS) {
            faults.add(place.line, "nested too deeply");
            return false;
        }
        // The table or list goes in before its start is noted, so it lies directly in front of its
        // items, where close() looks for it. This also uses up its key before the first item
        // arrives.
        add({.kind = kind});
        starts.push_back(values.size());
        return true;
    }
    // Only now is it known how many items there are, so they need memory only once.
    bool close() {
        const auto first = values.begin() + static_cast<std::ptrdiff_t>(starts.back());
        starts.pop_back();
        SourceValue& closed = *std::prev(first);
        closed.items.assign(std::make_move_iterator(first), std::make_move_iterator(values.end()));
        // `closed` lies in front of the erased part, so the reference stays valid. The emptied
        // items must go, or the enclosing table would take them for its own.
        values.erase(first, values.end());
        if (closed.isTable())
            findDoubles(closed.items);
        return true;
    }
    void findDoubles(const std::vector<SourceValue>& entries) {
        // Pointers are sorted, so the entries keep their order. Equal keys become neighbours: b,
        // a, b turns into a, b, b. A table gets at most one such fault, and both entries stay in
        // it.
        std::vector<const SourceValue*> sorted;
        sorted.reserve(entries.size());
        for (const SourceValue& entry : entries)
            sorted.push_back(&entry);
        std::ranges::sort(sorted, {}, &SourceValue::key);
        const auto twice = std::ranges::adjacent_find(sorted, {}, &SourceValue::key);
        if (twice != sorted.end())
            faults.add(**std::next(twice), fmt::format("\"{}\" is given twice", (*twice)->key));
    }

    const Place& place;
    Faults& faults;
    std::string nextKey;
    std::vector<SourceValue> values; // the root, and what is in tables and lists that aren't closed yet
    std::vector<size_t> starts;      // where the items of these tables and lists begin
};

std::string inQuotes(std::string_view text) {
    return '"' + std::string(text) + '"';
}

} // namespace

// The value counts, not the way it is written: 3.0 is whole too. Because both limits are ints, a
// number that passes also fits the casts to int in the getters.
bool SourceValue::isWhole(int least, int most) const {
    return isNumber() && number == std::trunc(number) && number >= least && number <= most;
}

bool SourceValue::isNumbers(size_t count) const {
    return isList() && items.size() == count &&
           std::all_of(items.begin(), items.end(), [](const SourceValue& item) { return item.isNumber(); });
}

// A line of 0 or less stands for no particular place, and the fault then names just the file.
void Faults::add(int line, const std::string& what) {
    const std::string place = line > 0 ? fmt::format("{}:{}", file, line) : file;
    std::string text = fmt::format("{}: {}", place, what);
    // The reason may contain text from the file. A line break in it must not look like a second fault.
    std::ranges::replace_if(
        text, [](unsigned char sign) { return sign < ' '; }, ' ');
    lines.push_back(std::move(text));
}

// The last two arguments of sax_parse demand that nothing follows the root, and allow comments.
// After a failure the reason is already in `faults`, and the caller gets an empty table, from
// which it can still read fallbacks.
SourceValue parseSource(std::string_view text, Faults& faults) {
    Place place;
    Builder builder(place, faults);
    const char* start = text.data();
    const bool isRead = nlohmann::json::sax_parse(CountingIterator(start, &place),
                                                  CountingIterator(start + text.size(), &place), &builder,
                                                  nlohmann::json::input_format_t::json, true, true);
    return isRead ? builder.takeRoot() : SourceValue{.kind = SourceValue::Kind::TABLE, .line = 1};
}

std::optional<Color> parseColor(std::string_view text) {
    if (text.size() != 7 || text[0] != '#' ||
        text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
        return std::nullopt;
    // The digits had to be checked first, since stoul would also accept a sign, spaces or 0x. For
    // #ff8000 the shift by 16 gives ff, the shift by 8 gives ff80, of which the cast keeps 80, and
    // the last cast keeps 00.
    const unsigned long value = std::stoul(std::string(text.substr(1)), nullptr, 16);
    return Color{static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8),
                 static_cast<uint8_t>(value)};
}

Properties::Properties(const SourceValue& readTable, Faults& heardFaults)
    : table(readTable),
      faults(heardFaults) {
    known.reserve(table.items.size());
    // This is the one fault for a value that isn't a table. From here on find() returns null,
    // while demand() and the destructor stay silent, so the same mistake isn't reported for each
    // key.
    if (!table.isTable())
        fault(table, (table.key.empty() ? "this" : inQuotes(table.key)) + " should be a table: { ... }");
}

const SourceValue* Properties::find(std::string_view key) {
    // A key is noted even when it is missing, because the destructor lists it among the known
    // ones. If the table has a key twice, the first entry is used.
    known.push_back(key);
    const auto found = std::find_if(table.items.begin(), table.items.end(),
                                    [key](const SourceValue& item) { return item.key == key; });
    return found == table.items.end() || !table.isTable() ? nullptr : &*found;
}

const SourceValue* Properties::demand(std::string_view key) {
    const SourceValue* value = find(key);
    if (!value && table.isTable())
        fault(table, inQuotes(key) + " is missing");
    return value;
}

void Properties::fault(std::string_view key, const std::string& what) {
    const SourceValue* value = find(key);
    faults.add(value ? *value : table, fmt::format("{} {}", inQuotes(key), what));
}

// Null means missing or wrong, but only a wrong value is reported. The check is a plain function
// pointer, so its lambda can't capture anything; whole() with a range therefore makes its own
// check.
const SourceValue* Properties::expect(std::string_view key, bool (*isRight)(const SourceValue&),
                                      std::string_view what) {
    const SourceValue* value = find(key);
    if (!value || isRight(*value))
        return value;
    fault(key, "should be " + std::string(what));
    return nullptr;
}

double Properties::number(std::string_view key, double fallback) {
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.isNumber(); }, "a number");
    return value ? value->number : fallback;
}

int Properties::whole(std::string_view key, int fallback) {
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.isWhole(); }, "a whole number");
    return value ? static_cast<int>(value->number) : fallback;
}

// Without a fallback the key is required, and its absence is a fault. The caller still gets a
// number to go on with, `least`. A fallback is returned as it is, without a look at the range.
int Properties::whole(std::string_view key, int least, int most, std::optional<int> fallback) {
    const SourceValue* value = fallback ? find(key) : demand(key);
    if (!value)
        return fallback.value_or(least);
    if (value->isWhole(least, most))
        return static_cast<int>(value->number);
    fault(key, fmt::format("should be a whole number from {} to {}", least, most));
    return fallback.value_or(least);
}

bool Properties::truth(std::string_view key, bool fallback) {
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.kind == SourceValue::Kind::TRUTH; },
        "true or false");
    return value ? value->number != 0 : fallback;
}

std::string Properties::text(std::string_view key, std::string_view fallback) {
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.isText(); }, "a text");
    return value ? value->text : std::string(fallback);
}

Vec2 Properties::pair(std::string_view key, Vec2 fallback) {
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.isNumbers(2); }, "two numbers: [x, y]");
    return value ? Vec2{value->items[0].number, value->items[1].number} : fallback;
}

Color Properties::color(std::string_view key, Color fallback) {
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.isText() && parseColor(found.text); },
        "a colour: \"#rrggbb\"");
    // expect() lets through only text that parses, so there is a colour to take out here.
    return value ? *parseColor(value->text) : fallback;
}

// Returns a position in `names`: with left and right to choose from, "right" gives 1. The fallback
// isn't checked, so it may also be a number that is no position.
int Properties::choice(std::string_view key, const std::vector<std::string_view>& names, int fallback) {
    const SourceValue* value = find(key);
    if (!value)
        return fallback;
    const auto found = std::find(names.begin(), names.end(), value->text);
    if (value->isText() && found != names.end())
        return static_cast<int>(found - names.begin());
    std::string list;
    for (const std::string_view name : names)
        list += (list.empty() ? "" : ", ") + std::string(name);
    fault(key, "should be one of " + list);
    return fallback;
}

const std::vector<SourceValue>& Properties::list(std::string_view key) {
    // It is returned by reference, so it has to outlive the call.
    static const std::vector<SourceValue> none;
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.isList(); }, "a list: [ ... ]");
    return value ? value->items : none;
}

const std::vector<SourceValue>& Properties::entries(std::string_view key) {
    static const std::vector<SourceValue> none;
    const auto* value = expect(
        key, [](const SourceValue& found) { return found.isTable(); }, "a table: { ... }");
    return value ? value->items : none;
}

// Ask for every key that is allowed, even where its value isn't needed, or a correct entry is
// reported here. A misspelt optional key comes to light only now, since its getter quietly took
// the fallback.
Properties::~Properties() {
    if (ignoresRest || !table.isTable())
        return;
    for (const SourceValue& item : table.items) {
        if (std::find(known.begin(), known.end(), item.key) != known.end())
            continue;
        // fault() looks its key up again, so a key can be noted more than once; the message names
        // it once.
        std::vector<std::string> names(known.begin(), known.end());
        std::sort(names.begin(), names.end());
        names.erase(std::unique(names.begin(), names.end()), names.end());
        std::string list;
        for (const std::string& name : names)
            list += (list.empty() ? "" : ", ") + name;
        fault(item, fmt::format("{} means nothing here; known are: {}", inQuotes(item.key), list));
    }
}
