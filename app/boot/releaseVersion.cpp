#include "app/boot/releaseVersion.h"

#include <charconv>

std::optional<ReleaseVersion> ReleaseVersion::parse(std::string_view text) {
    ReleaseVersion version;
    const char* const end = text.data() + text.size();
    const char* place = text.data();
    for (int* number : {&version.majorNumber, &version.minorNumber, &version.patch}) {
        if (number != &version.majorNumber && (place == end || *place++ != '.'))
            return {};
        place = std::from_chars(place, end, *number).ptr;
    }
    // The numbers, written again, must give the same text. This rules out blanks, leading zeros and anything
    // behind.
    const bool isPlain = version.text() == text && text.find('-') == text.npos;
    return isPlain ? std::optional(version) : std::nullopt;
}
