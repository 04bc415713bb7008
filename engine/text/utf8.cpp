#include "engine/text/utf8.h"

std::u32string charactersOf(std::string_view text) {
    // Smallest character that needs this number of bytes.
    constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        const auto first = static_cast<unsigned char>(text[i++]);
        if (first < 0x80) {
            if (first >= ' ' || first == '\n')
                characters.push_back(first);
            continue;
        }
        const int length = first >= 0xF0 && first < 0xF8 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 0;
        if (length == 0 || first >= 0xF8)
            continue;
        char32_t character = first & (0x7F >> length);
        int read = 1;
        for (; read < length && i < text.size() && (text[i] & 0xC0) == 0x80; ++read, ++i)
            character = character << 6 | (text[i] & 0x3F);
        const bool isHalfOfPair = character >= 0xD800 && character < 0xE000;
        if (read == length && character >= SMALLEST[length] && character <= 0x10FFFF && !isHalfOfPair)
            characters.push_back(character);
    }
    return characters;
}
