/*
 * Turns JSON text into Json values, reads and changes them, and writes them as text again. The
 * nlohmann library reports the pieces of a text as calls to Builder, which keeps the lists and
 * objects that are still open on a stack and puts a finished value into the one around it. Reading
 * methods answer a wrong type with a fallback or a shared empty value, so lookups can be chained
 * without checks. For writing, the tree is first copied into the library's own type.
 */
#include "engine/files/json.h"

#include "base/log.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>

namespace {

// The limit protects the stack from a text that was made to overflow it.
constexpr size_t MOST_LEVELS = 200;

// Builds the value while the library parses the text.
class Builder {
public:
    Json result;
    std::string error;
    size_t errorPosition = 0;

    // In all these functions, true lets the library go on and false ends the parse.
    bool null() { return put(Json()); }
    bool boolean(bool truth) { return put(truth); }
    bool number_integer(int64_t number) { return put(number); }
    bool number_unsigned(uint64_t number) {
        // 9223372036854775807 still fits and stays exact; one more becomes a double, which rounds
        // large numbers.
        return std::in_range<int64_t>(number) ? put(number) : put(static_cast<double>(number));
    }
    bool number_float(double number, const std::string&) { return put(number); }
    bool string(std::string& text) { return put(std::move(text)); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool key(std::string& name) {
        open.back().key = std::move(name);
        return true;
    }
    bool start_object(size_t) { return start(false); }
    bool start_array(size_t) { return start(true); }
    bool end_object() { return end(); }
    bool end_array() { return end(); }
    bool parse_error(size_t position, const std::string&, const nlohmann::json::exception& fault) {
        // "[json.exception.parse_error.101] parse error at line 1, column 4: syntax error while …"
        const std::string_view text = fault.what();
        // Cuts off what comes before the detail, so the example above becomes "syntax error while
        // …". A message without a column is cut after its "] " instead, and one with neither is
        // kept whole.
        const size_t place = text.find("column");
        const size_t detail = place == text.npos ? text.find("] ") : text.find(": ", place);
        error = text.substr(detail == text.npos ? 0 : detail + 2);
        errorPosition = position;
        return false;
    }

private:
    struct Level {
        bool isList;
        Json::List items;
        Json::Members members;
        std::string key; // key of the member that is being read
    };

    // With [1,{"a":2}], 1 goes into the open list, and 2 into the open object under the key "a".
    // The closed object then goes into the list, and the closed list, with nothing open around it,
    // becomes the result.
    bool put(Json value) {
        if (open.empty())
            result = std::move(value);
        else if (Level& level = open.back(); level.isList)
            level.items.push_back(std::move(value));
        else
            level.members.emplace_back(std::move(level.key), std::move(value));
        return true;
    }
    bool start(bool isList) {
        // 200 levels may be open at once, and the next one ends the parse. `errorPosition` stays 0
        // here, so the message names no place.
        if (open.size() == MOST_LEVELS) {
            error = "nested too deeply";
            return false;
        }
        open.push_back({isList, {}, {}, {}});
        return true;
    }
    bool end() {
        // The level has to leave the stack before `put`, which would otherwise add the value to
        // itself instead of to the level around it.
        Level level = std::move(open.back());
        open.pop_back();
        return put(level.isList ? Json(std::move(level.items)) : Json(std::move(level.members)));
    }

    std::vector<Level> open;
};

// `position` is the number of characters read so far, or 0 when that isn't known.
std::string describePlace(std::string_view text, size_t position) {
    if (position == 0)
        return "";
    const std::string_view before = text.substr(0, position);
    const size_t lineStart = before.rfind('\n') + 1; // 0 when there is none
    return "line " + std::to_string(std::count(before.begin(), before.end(), '\n') + 1) + ", column " +
           std::to_string(std::max<size_t>(before.size() - lineStart, 1)) + ": ";
}

// The ordered type keeps members in their order. A key that occurs twice is written once, at its
// first place but with its last value, which is also the one that `find` returns.
nlohmann::ordered_json forLibrary(const Json& value) {
    if (value.isObject()) {
        auto object = nlohmann::ordered_json::object();
        for (const auto& [key, member] : value.members())
            object[key] = forLibrary(member);
        return object;
    }
    if (value.isList()) {
        auto list = nlohmann::ordered_json::array();
        for (const Json& item : value.items())
            list.push_back(forLibrary(item));
        return list;
    }
    if (value.isText())
        return value.text();
    if (value.isTruth())
        return value.boolean();
    // This comes before the check for other numbers, so a double such as 300.0 is written as 300.
    if (const auto whole = value.whole())
        return *whole;
    return value.isNumber() ? nlohmann::ordered_json(value.number()) : nlohmann::ordered_json();
}

} // namespace

Json::Json(List items) : value(std::move(items)) {}
Json::Json(Members members) : value(std::move(members)) {}
Json::Json(std::initializer_list<Member> members) : value(Members(members)) {}

// Nothing is converted: the number 1 and the text "true" both give the fallback.
bool Json::boolean(bool fallback) const {
    const bool* truth = std::get_if<bool>(&value);
    return truth ? *truth : fallback;
}

double Json::number(double fallback) const {
    if (const int64_t* whole = std::get_if<int64_t>(&value))
        return static_cast<double>(*whole);
    const double* real = std::get_if<double>(&value);
    return real ? *real : fallback;
}

std::string Json::text(std::string_view fallback) const {
    const std::string* text = std::get_if<std::string>(&value);
    return text ? *text : std::string(fallback);
}

std::optional<int64_t> Json::whole() const {
    if (const int64_t* whole = std::get_if<int64_t>(&value))
        return *whole;
    const double* real = std::get_if<double>(&value);
    // Texts like 300.0 and 3e2 are whole numbers, too.
    constexpr double LARGEST = 9007199254740992; // up to this, a double can hold every whole number
    // NaN fails the first comparison, since it equals nothing, and infinity fails the limit. Both
    // must be kept from the cast, which is undefined for values that don't fit. 2.5 gives an empty
    // result.
    if (real && std::trunc(*real) == *real && std::abs(*real) <= LARGEST)
        return static_cast<int64_t>(*real);
    return {};
}

const Json::List& Json::items() const {
    // The result is a reference, so the empty list has to outlive the call.
    static const List none;
    const List* items = std::get_if<List>(&value);
    return items ? *items : none;
}

const Json::Members& Json::members() const {
    static const Members none;
    const Members* members = std::get_if<Members>(&value);
    return members ? *members : none;
}

const Json* Json::find(std::string_view key) const {
    // Searches from the end: when a text contains a key twice, the last one counts.
    const Members& all = members();
    const auto found =
        std::find_if(all.rbegin(), all.rend(), [&](const Member& member) { return member.first == key; });
    return found == all.rend() ? nullptr : &found->second;
}

const Json& Json::operator[](std::string_view key) const {
    static const Json nothing;
    const Json* found = find(key);
    // The shared null has no members, so a further [] on it ends here again, however deep the
    // chain goes.
    return found ? *found : nothing;
}

void Json::set(std::string_view key, Json newValue) {
    // Of several members with the same key, the last is replaced, since that is the one `find`
    // sees.
    if (const Json* found = find(key)) {
        const_cast<Json&>(*found) = std::move(newValue);
        return;
    }
    if (!isObject())
        value = Members();
    std::get<Members>(value).emplace_back(key, std::move(newValue));
}

void Json::erase(std::string_view key) {
    // Removes every member with this key; if an earlier duplicate stayed, `find` would return it
    // from then on.
    if (Members* members = std::get_if<Members>(&value))
        std::erase_if(*members, [&](const Member& member) { return member.first == key; });
}

void Json::add(Json item) {
    if (!isList())
        value = List();
    std::get<List>(value).push_back(std::move(item));
}

ParsedJson parseJson(std::string_view text) {
    Builder builder;
    if (nlohmann::json::sax_parse(text, &builder))
        return {std::move(builder.result), {}};
    // What was built up to the error is dropped, so a broken text gives null and never half a
    // value.
    return {{}, describePlace(text, builder.errorPosition) + builder.error};
}

// A file that contains just null gives the same value as a broken one, but nothing is logged.
Json readJson(const Files& files, const Files::Path& name) {
    const auto text = files.read(name);
    ParsedJson parsed = text ? parseJson(*text) : ParsedJson{{}, "no such file"};
    if (!parsed)
        logLine("Can't read " + name.string() + ": " + parsed.error);
    return std::move(parsed.value);
}

std::string writeJson(const Json& value, JsonForm form) {
    // Invalid characters, such as half of one from a text that was cut, are replaced instead of causing an
    // error.
    return forLibrary(value).dump(form == JsonForm::INDENTED ? 4 : -1, ' ', false,
                                  nlohmann::json::error_handler_t::replace);
}
