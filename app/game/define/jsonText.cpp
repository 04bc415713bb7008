#include "app/game/define/jsonText.h"

#include <array>
#include <charconv>
#include <cmath>
#include <cstdio>

void JsonText::separate() {
    if (needsComma_)
        text_ += ", ";
    needsComma_ = true;
}

void JsonText::open(char bracket) {
    separate();
    text_ += bracket;
    needsComma_ = false;
}

void JsonText::close(char bracket) {
    text_ += bracket;
    needsComma_ = true;
}

void JsonText::key(std::string_view name) {
    value(name);
    text_ += ": ";
    needsComma_ = false;
}

void JsonText::value(bool flag) {
    separate();
    text_ += flag ? "true" : "false";
}

void JsonText::value(int number) {
    separate();
    text_ += std::to_string(number);
}

void JsonText::value(double number) {
    separate();
    // Sums of tenths would show their rounding error.
    const double rounded = std::round(number * 1e6) / 1e6;
    std::array<char, 32> digits{};
    const auto end = std::to_chars(digits.data(), digits.data() + digits.size(), rounded).ptr;
    text_.append(digits.data(), end);
}

void JsonText::value(std::string_view text) {
    separate();
    text_ += '"';
    for (const char letter : text) {
        if (letter == '"' || letter == '\\') {
            text_ += '\\';
            text_ += letter;
        } else if (static_cast<unsigned char>(letter) < 0x20) {
            std::array<char, 8> code{};
            std::snprintf(code.data(), code.size(), "\\u%04x", letter);
            text_ += code.data();
        } else {
            text_ += letter;
        }
    }
    text_ += '"';
}

void JsonText::value(GridPos pos) {
    beginRecord();
    field("row", pos.row);
    field("column", pos.column);
    endRecord();
}
