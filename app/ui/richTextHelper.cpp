/*
 * Turns a JSON list into the pieces of a RichText, in the order of the list. readPiece decides
 * what an entry is, and an entry it can't use is logged without stopping the rest.
 */
#include "app/ui/richTextHelper.h"

#include "base/log.h"
#include "engine/files/json.h"

#include <charconv>
#include <optional>

namespace {

struct ColorAndAlpha {
    Color color;
    double opacity;
};

// Takes the first "#" that eight hexadecimal digits follow. In "#12 #fff3dbff" the first mark is
// passed over and the second one counts.
std::optional<ColorAndAlpha> getColorAndAlpha(std::string_view text) {
    constexpr size_t DIGITS = 8;
    for (size_t hash = text.find('#'); hash != text.npos; hash = text.find('#', hash + 1)) {
        const std::string_view digits = text.substr(hash + 1, DIGITS);
        uint32_t value = 0;
        const auto [end, error] = std::from_chars(digits.begin(), digits.end(), value, 16);
        // from_chars also accepts fewer digits, as in "#fff", so the end must be checked too.
        if (error == std::errc() && end == digits.begin() + DIGITS) {
            const auto channel = [=](int shift) { return static_cast<uint8_t>(value >> shift); };
            // "#fff3dbff" gives red 255, green 243, blue 219 and opacity 1.
            return ColorAndAlpha{{channel(24), channel(16), channel(8)}, channel(0) / 255.0};
        }
    }
    return std::nullopt;
}

std::optional<RichPiece> readPiece(const Json& entry) {
    if (entry["newline"].boolean())
        return RichLineBreak();
    if (entry.has("image"))
        return RichPicture{entry["image"].text()};
    // Words need a valid colour, whereas a missing font or size falls back to the defaults of
    // TextStyle.
    const auto look = getColorAndAlpha(entry["color"].text());
    if (!entry.has("text") || !look)
        return std::nullopt;
    TextStyle style;
    style.font = entry["font"].text(style.font);
    style.size = entry["size"].number(style.size);
    style.color = look->color;
    return RichWords{entry["text"].text(), style, look->opacity};
}

} // namespace

std::shared_ptr<RichText> createRichTextByJson(std::string_view text, Size contentSize) {
    const ParsedJson list = parseJson(text);
    if (!list)
        logLine("No rich text: " + list.error);
    std::vector<RichPiece> pieces;
    for (const Json& entry : list.value.items())
        if (auto piece = readPiece(entry))
            pieces.push_back(std::move(*piece));
        else
            logLine("No piece of a rich text: " + writeJson(entry));
    return std::make_shared<RichText>(std::move(pieces), contentSize);
}
