// Fills the placeholders of a text that a player reads. The texts come from tables that an update may
// replace, so none of them is trusted: a placeholder that has no argument, or one of another kind, changes
// nothing at all.
//
//     fillText("%s costs %d, %.2f$", {"Hammer", 3, 0.99}) is "Hammer costs 3, 0.99$"
//
// Known are %d, %02d (whole numbers, with leading zeros), %s (texts and numbers), %.2f (any number) and %%.
#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class TextArgument {
public:
    TextArgument(std::string text) : value(std::move(text)) {}
    TextArgument(std::string_view text) : value(std::string(text)) {}
    TextArgument(const char* text) : value(std::string(text)) {}
    TextArgument(std::integral auto number) : value(static_cast<int64_t>(number)) {}
    TextArgument(std::floating_point auto number) : value(static_cast<double>(number)) {}

    const std::variant<std::string, int64_t, double> value;
};

// Ignores surplus arguments. A text that can't be filled is returned unchanged.
std::string fillText(std::string_view text, const std::vector<TextArgument>& arguments);
