#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

// A version of the assets: three plain numbers, "1.10.2". Any other text can't become a version, so the
// folders and addresses that are named after one hold nothing but digits and dots.
struct ReleaseVersion {
    int majorNumber = 0;
    int minorNumber = 0;
    int patch = 0;

    auto operator<=>(const ReleaseVersion&) const = default;

    static std::optional<ReleaseVersion> parse(std::string_view text);
    std::string text() const { return majorMinor() + "." + std::to_string(patch); }
    std::string majorMinor() const { return std::to_string(majorNumber) + "." + std::to_string(minorNumber); }
};
