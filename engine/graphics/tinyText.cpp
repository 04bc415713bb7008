#include "engine/graphics/tinyText.h"

#include <cctype>

namespace {

struct Letter {
    char letter;
    unsigned rows; // five rows of three pixels; the upper left one is the highest bit
};

constexpr Letter LETTERS[] = {
    {'0', 0b111'101'101'101'111},
    {'1', 0b010'110'010'010'111},
    {'2', 0b111'001'111'100'111},
    {'3', 0b111'001'111'001'111},
    {'4', 0b101'101'111'001'001},
    {'5', 0b111'100'111'001'111},
    {'6', 0b111'100'111'101'111},
    {'7', 0b111'001'010'010'010},
    {'8', 0b111'101'111'101'111},
    {'9', 0b111'101'111'001'111},
    {'A', 0b010'101'111'101'101},
    {'B', 0b110'101'110'101'110},
    {'C', 0b011'100'100'100'011},
    {'D', 0b110'101'101'101'110},
    {'E', 0b111'100'110'100'111},
    {'F', 0b111'100'110'100'100},
    {'G', 0b011'100'101'101'011},
    {'H', 0b101'101'111'101'101},
    {'I', 0b111'010'010'010'111},
    {'J', 0b001'001'001'101'010},
    {'K', 0b101'101'110'101'101},
    {'L', 0b100'100'100'100'111},
    {'M', 0b101'111'111'101'101},
    {'N', 0b110'101'101'101'101},
    {'O', 0b010'101'101'101'010},
    {'P', 0b110'101'110'100'100},
    {'Q', 0b010'101'101'110'011},
    {'R', 0b110'101'110'101'101},
    {'S', 0b011'100'010'001'110},
    {'T', 0b111'010'010'010'010},
    {'U', 0b101'101'101'101'111},
    {'V', 0b101'101'101'101'010},
    {'W', 0b101'101'111'111'101},
    {'X', 0b101'101'010'101'101},
    {'Y', 0b101'101'010'010'010},
    {'Z', 0b111'001'010'100'111},
    {'.', 0b000'000'000'000'010},
    {'-', 0b000'000'111'000'000},
    {'_', 0b000'000'000'000'111},
    {'/', 0b001'001'010'100'100},
    {' ', 0},
};

unsigned rowsOf(char letter) {
    const int upper = std::toupper(static_cast<unsigned char>(letter));
    for (const Letter& known : LETTERS)
        if (known.letter == upper)
            return known.rows;
    return 0b111'111'111'111'111;
}

void fill(Pixels& pixels, int left, int top, int size, Color color) {
    for (int y = top; y < top + size; ++y) {
        for (int x = left; x < left + size; ++x) {
            if (x < 0 || y < 0 || x >= pixels.width || y >= pixels.height)
                continue;
            uint8_t* const pixel = &pixels.bytes[(static_cast<size_t>(y) * pixels.width + x) * 4];
            pixel[0] = color.red;
            pixel[1] = color.green;
            pixel[2] = color.blue;
            pixel[3] = 255;
        }
    }
}

} // namespace

void drawTinyText(Pixels& pixels, std::string_view text, int x, int y, int scale, Color color) {
    for (const char letter : text) {
        const unsigned rows = rowsOf(letter);
        for (int dot = 0; dot < 15; ++dot)
            if (rows >> (14 - dot) & 1)
                fill(pixels, x + dot % 3 * scale, y + dot / 3 * scale, scale, color);
        x += TINY_LETTER_WIDTH * scale;
    }
}
