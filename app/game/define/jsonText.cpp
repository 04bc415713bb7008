/*
 * Appends JSON to one string, with `needsComma` as the only state between calls. Each value first
 * calls separate(), which writes a comma if an entry came before it. Opening brackets and keys
 * clear the flag, and closing brackets set it, so nesting needs no stack.
 */
#include "app/game/define/jsonText.h"

#include <array>
#include <charconv>
#include <cmath>
#include <cstdio>

void JsonText::separate() {
    if (needsComma)
        text += ", ";
    needsComma = true;
}

void JsonText::open(char bracket) {
    separate();
    text += bracket;
    needsComma = false;
}

void JsonText::close(char bracket) {
    text += bracket;
    needsComma = true;
}

void JsonText::key(std::string_view name) {
    // Written as a text value, which gives the name its comma, quotes and escapes.
    value(name);
    text += ": ";
    needsComma = false;
}

void JsonText::value(bool flag) {
    separate();
    text += flag ? "true" : "false";
}

void JsonText::value(int number) {
    separate();
    text += std::to_string(number);
}

void JsonText::value(double number) {
    separate();
    // Rounded, since sums like 0.1 + 0.2 would show many useless digits.
    const double rounded = std::round(number * 1e6) / 1e6;
    // The shortest form of a double takes at most 24 characters, so 32 are enough.
    std::array<char, 32> digits{};
    const auto end = std::to_chars(digits.data(), digits.data() + digits.size(), rounded).ptr;
    text.append(digits.data(), end);
}

void JsonText::value(std::string_view letters) {
    separate();
    text += '"';
    for (const char letter : letters) {
        if (letter == '"' || letter == '\\') {
            text += '\\';
            text += letter;
        } else if (static_cast<unsigned char>(letter) < 0x20) {
            std::array<char, 8> code{};
            std::snprintf(code.data(), code.size(), "\\u%04x", letter);
            text += code.data();
        } else {
            text += letter;
        }
    }
    text += '"';
}

void JsonText::value(GridPos pos) {
    beginRecord();
    field("row", pos.row);
    field("column", pos.column);
    endRecord();
}
