// The texts that stand for enumerators in level designs, tools and logs.
//
// An enumeration takes part by specialising `enumKeys`, right after its own definition:
//     keyOf(ElementColor::RED)              "RED"
//     fromKey<ElementColor>("RED")          ElementColor::RED; empty for an unknown text
#pragma once

#include <array>
#include <optional>
#include <string_view>

template <typename Enum>
struct EnumKey {
    Enum value;
    std::string_view key;
};

// std::array of EnumKey<Enum>, in the order of the members.
template <typename Enum>
inline constexpr std::array<EnumKey<Enum>, 0> enumKeys{};

// Empty for a value without a key.
template <typename Enum>
constexpr std::string_view keyOf(Enum value) {
    for (const auto& entry : enumKeys<Enum>)
        if (entry.value == value)
            return entry.key;
    return {};
}

template <typename Enum>
constexpr std::optional<Enum> fromKey(std::string_view key) {
    for (const auto& entry : enumKeys<Enum>)
        if (entry.key == key)
            return entry.value;
    return std::nullopt;
}
