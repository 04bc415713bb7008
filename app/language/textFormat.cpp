/*
 * Replaces the placeholders of a text with its arguments in one pass from left to right. fillText
 * copies what lies before each "%", reads the zeros, width and decimals behind it into a Form, and
 * hands the letter and the next argument to fill. When fill returns nothing, the argument doesn't
 * suit the letter, and fillText drops its work and returns the text as it came. The text itself
 * never becomes a pattern of snprintf: the patterns are constants here, and only sizes and numbers
 * vary.
 */
#include "app/language/textFormat.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <optional>

namespace {

// What stands between "%" and the letter of a placeholder.
struct Form {
    bool hasZeros = false;
    int width = 0;
    // As in printf, 6 holds when there is no point; a point without a digit means 0.
    int decimals = 6;
};

std::string format(const char* pattern, int size, auto number) {
    std::array<char, 400> letters; // the longest number has 309 digits before its point
    const int length = std::snprintf(letters.data(), letters.size(), pattern, size, number);
    // snprintf returns the length of the whole number even when it had to cut it, so the length is
    // held to what the buffer contains.
    return {letters.data(), std::min<size_t>(length, letters.size() - 1)};
}

std::optional<int64_t> wholeNumber(const TextArgument& argument) {
    if (const auto* whole = std::get_if<int64_t>(&argument.value))
        return *whole;
    const auto* real = std::get_if<double>(&argument.value);
    // NaN fails the comparison with its own trunc; infinity passes it and fails the limit. Below
    // 9e15 a double holds whole numbers exactly, and the cast fits.
    const bool isWhole = real && std::trunc(*real) == *real && std::abs(*real) < 9e15;
    return isWhole ? std::optional(static_cast<int64_t>(*real)) : std::nullopt;
}

std::optional<double> realNumber(const TextArgument& argument) {
    if (const auto* whole = std::get_if<int64_t>(&argument.value))
        return static_cast<double>(*whole);
    const auto* real = std::get_if<double>(&argument.value);
    return real ? std::optional(*real) : std::nullopt;
}

std::string shown(const TextArgument& argument) {
    if (const auto* text = std::get_if<std::string>(&argument.value))
        return *text;
    // 3.0 becomes "3" here, while 0.1 + 0.2 goes on to the 14 significant digits below and becomes
    // "0.3".
    if (const auto whole = wholeNumber(argument))
        return std::to_string(*whole);
    return format("%.*g", 14, std::get<double>(argument.value));
}

std::optional<std::string> fill(char kind, const Form& form, const TextArgument& argument) {
    if (kind == 's')
        return shown(argument);
    if (kind == 'd') {
        // 2.5 gives no whole number, so %d refuses it; 7 with %02d gives "07".
        const auto number = wholeNumber(argument);
        return number ? std::optional(format(form.hasZeros ? "%0*ld" : "%*ld", form.width, *number))
                      : std::nullopt;
    }
    const auto number = realNumber(argument);
    return number && kind == 'f' ? std::optional(format("%.*f", form.decimals, *number)) : std::nullopt;
}

// Reads one digit, if there is one. No text needs a width or precision of more digits.
int takeDigit(std::string_view& rest, int absent) {
    if (rest.empty() || rest[0] < '0' || rest[0] > '9')
        return absent;
    const int digit = rest[0] - '0';
    rest.remove_prefix(1);
    return digit;
}

} // namespace

std::string fillText(std::string_view text, const std::vector<TextArgument>& arguments) {
    std::string filled;
    size_t used = 0;
    for (std::string_view rest = text; !rest.empty();) {
        const size_t sign = std::min(rest.find('%'), rest.size());
        filled += rest.substr(0, sign);
        rest.remove_prefix(sign);
        if (rest.empty())
            break;
        rest.remove_prefix(1);
        Form form;
        if (rest.starts_with('0')) {
            form.hasZeros = true;
            rest.remove_prefix(1);
        }
        form.width = takeDigit(rest, form.width);
        if (rest.starts_with('.')) {
            rest.remove_prefix(1);
            form.decimals = takeDigit(rest, 0);
        }
        // A "%" at the very end gives '\0', which fill refuses, so the last step of the loop has a
        // letter to remove.
        const char kind = rest.empty() ? '\0' : rest[0];
        if (kind == '%') {
            filled += '%';
        } else {
            const auto part = used < arguments.size() ? fill(kind, form, arguments[used++]) : std::nullopt;
            if (!part)
                return std::string(text);
            filled += *part;
        }
        rest.remove_prefix(1);
    }
    return filled;
}
