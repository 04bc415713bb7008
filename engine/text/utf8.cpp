/*
 * Converts between UTF-8 and single characters. Decoding never fails, but skips what it can't use
 * and goes on behind it, so a text that is decoded and encoded again can be shorter than before.
 */
#include "engine/text/utf8.h"

#include <utf8proc.h>

std::u32string charactersOf(std::string_view text) {
    // Smallest character that needs this number of bytes.
    constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};
    constexpr char32_t FIRST_HALF = 0xD800, SECOND_HALF = 0xDC00, NO_HALF = 0xE000;
    std::u32string characters;
    characters.reserve(text.size());
    char32_t firstHalf = 0;
    size_t endOfFirstHalf = 0;
    for (size_t i = 0; i < text.size();) {
        const size_t begin = i;
        const auto first = static_cast<unsigned char>(text[i++]);
        if (first < 0x80) {
            if (first >= ' ' || first == '\n')
                characters.push_back(first);
            continue;
        }
        const int length = first >= 0xF0 && first < 0xF8 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 0;
        if (length == 0 || first >= 0xF8)
            continue;
        // The mask keeps the first byte's payload. For é, C3 A9, it leaves 3, and 3 << 6 | 0x29 is
        // 0xE9.
        char32_t character = first & (0x7F >> length);
        int read = 1;
        // A byte that doesn't continue the character isn't consumed. In E4 B8 41 the cut character
        // is dropped, but the A is still read.
        for (; read < length && i < text.size() && (text[i] & 0xC0) == 0x80; ++read, ++i)
            character = character << 6 | (text[i] & 0x3F);
        if (read < length || character < SMALLEST[length] || character > 0x10FFFF)
            continue;
        // A first half is only remembered, and counts if the second follows directly. D83D and
        // DE00 become 0x10000 + (0x3D << 10) + 0x200 = 0x1F600. Single halves are left out.
        if (character >= FIRST_HALF && character < SECOND_HALF) {
            firstHalf = character;
            endOfFirstHalf = i;
        } else if (character < FIRST_HALF || character >= NO_HALF)
            characters.push_back(character);
        else if (firstHalf && endOfFirstHalf == begin)
            characters.push_back(0x10000 + ((firstHalf - FIRST_HALF) << 10) + (character - SECOND_HALF));
    }
    return characters;
}

std::string textOf(std::u32string_view characters) {
    std::string text;
    text.reserve(characters.size());
    for (const char32_t character : characters) {
        utf8proc_uint8_t bytes[4];
        const auto length = utf8proc_encode_char(static_cast<utf8proc_int32_t>(character), bytes);
        text.append(bytes, bytes + length);
    }
    return text;
}
