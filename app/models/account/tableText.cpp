#include "app/models/account/tableText.h"

#include "base/errors.h"
#include "engine/files/checksum.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <set>

namespace {

constexpr std::string_view START = "doload";
constexpr std::string_view CHECKSUM_KEY = "checksum";
constexpr int DEEPEST = 16; // the most tables within each other

// ---- Writing ----

class Writer {
public:
    explicit Writer(TableKeys usedKeys) : keys(usedKeys) {}

    void table(const Json& value) {
        text += "{\n";
        for (const auto& [key, entry] : value.members()) {
            startEntry(key);
            write(entry);
            text += ",\n";
        }
        text += "}\n";
    }

    void startEntry(std::string_view key) {
        text += "  [";
        if (keys == TableKeys::NUMBERS_BARE && isNumber(key))
            text += key;
        else
            quoted(key);
        text += "] = ";
    }

    std::string text;

private:
    static bool isNumber(std::string_view key) {
        return !key.empty() && key.size() < 10 && key[0] != '0' &&
               std::ranges::all_of(key, [](char letter) { return letter >= '0' && letter <= '9'; });
    }

    void write(const Json& value) {
        if (value.isObject())
            table(value);
        else if (value.isText())
            quoted(value.text());
        else if (value.isTruth())
            text += value.boolean() ? "true" : "false";
        else if (const auto whole = value.whole())
            text += std::to_string(*whole);
        else
            real(value);
    }

    void real(const Json& value) {
        require(value.isNumber() && std::isfinite(value.number()),
                std::string("cannot serialize a ") + (value.isList()   ? "list"
                                                      : value.isNull() ? "null"
                                                                       : "number"));
        // Gets the shortest digits from which the same number can be read again.
        std::array<char, 32> digits{};
        text.append(digits.data(),
                    std::to_chars(digits.data(), digits.data() + digits.size(), value.number()).ptr);
    }

    void quoted(std::string_view content) {
        text += '"';
        for (const char letter : content) {
            if (letter == '"' || letter == '\\' || letter == '\n')
                text += '\\';
            text += letter;
        }
        text += '"';
    }

    const TableKeys keys;
};

// ---- Reading ----

// Each function removes from `rest` what it has read. After a mistake in the text, `isBroken` stays true.
class Reader {
public:
    explicit Reader(std::string_view text) : rest(text) {}

    std::optional<Json> read() {
        if (!rest.starts_with(START))
            return {};
        rest.remove_prefix(START.size());
        Json table = value();
        skipBlanks();
        return !isBroken && table.isObject() && rest.empty() ? std::optional(std::move(table)) : std::nullopt;
    }

private:
    void skipBlanks() { rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r\n"), rest.size())); }

    bool take(std::string_view expected) {
        skipBlanks();
        const bool isThere = rest.starts_with(expected);
        if (isThere)
            rest.remove_prefix(expected.size());
        return isThere;
    }

    void expect(std::string_view expected) { isBroken |= !take(expected); }

    Json value() {
        if (take("{"))
            return table();
        if (take("\""))
            return text();
        if (take("true"))
            return true;
        if (take("false"))
            return false;
        return number();
    }

    Json table() {
        isBroken |= ++depth > DEEPEST;
        Json::Members members;
        std::set<std::string, std::less<>> keys;
        while (!isBroken && !take("}")) {
            expect("[");
            std::string key = take("\"") ? text() : std::to_string(wholeNumber());
            isBroken |= !keys.insert(key).second;
            expect("]");
            expect("=");
            Json entry = value();
            expect(",");
            members.emplace_back(std::move(key), std::move(entry));
        }
        --depth;
        return members;
    }

    std::string text() {
        std::string content;
        while (!rest.empty() && rest[0] != '"') {
            if (rest[0] == '\\')
                rest.remove_prefix(1);
            if (rest.empty())
                break;
            content += rest[0];
            rest.remove_prefix(1);
        }
        expect("\"");
        return content;
    }

    template <typename Number>
    std::optional<Number> takeNumber() {
        Number found = 0;
        const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), found);
        if (error != std::errc())
            return {};
        rest.remove_prefix(static_cast<size_t>(end - rest.data()));
        return found;
    }

    int64_t wholeNumber() {
        const auto found = takeNumber<int64_t>();
        isBroken |= !found;
        return found.value_or(0);
    }

    Json number() {
        const std::string_view start = rest;
        if (const auto whole = takeNumber<int64_t>(); whole && rest.find_first_of(".eE") != 0)
            return *whole;
        rest = start;
        const auto real = takeNumber<double>();
        isBroken |= !real || !std::isfinite(*real);
        return real.value_or(0);
    }

    std::string_view rest;
    int depth = 0;
    bool isBroken = false;
};

} // namespace

std::string writeTable(const Json& table, TableKeys keys) {
    Writer writer(keys);
    writer.text = START;
    writer.table(table);
    // Removes the closing bracket, which is written after the checksum.
    writer.text.resize(writer.text.size() - 2);
    const uint32_t sum = checksum(writer.text);
    writer.startEntry(CHECKSUM_KEY);
    return writer.text + std::to_string(sum) + ",\n}\n";
}

std::optional<Json> readTable(std::string_view text) {
    auto table = Reader(text).read();
    if (!table || !table->has(CHECKSUM_KEY))
        return table;
    const size_t end = text.rfind("  [\"" + std::string(CHECKSUM_KEY));
    if (end == std::string_view::npos || (*table)[CHECKSUM_KEY].whole() != checksum(text.substr(0, end)))
        return {};
    table->erase(CHECKSUM_KEY);
    return table;
}
