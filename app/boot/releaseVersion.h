#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

// A version of the assets: three whole numbers, such as "1.10.2". Folders and addresses are named after it,
// so `parse` refuses any text that holds more than digits and dots.
struct ReleaseVersion {
    int majorNumber = 0;
    int minorNumber = 0;
    int patch = 0;

    auto operator<=>(const ReleaseVersion&) const = default;

    static std::optional<ReleaseVersion> parse(std::string_view text);
    std::string text() const { return majorMinor() + "." + std::to_string(patch); }
    std::string majorMinor() const { return std::to_string(majorNumber) + "." + std::to_string(minorNumber); }
};
