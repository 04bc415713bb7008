#include "engine/text/readable.h"

#include "engine/engine.h"
#include "engine/text/fonts.h"
#include "engine/text/textStyle.h"
#include "engine/text/utf8.h"

#include <utf8proc.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

namespace {

bool isBlank(char32_t character) {
    return character == '\n' ||
           utf8proc_category(static_cast<utf8proc_int32_t>(character)) == UTF8PROC_CATEGORY_ZS;
}

constexpr char32_t WIDE_BLANK = 0x3000; // Chinese paragraphs begin with two

// Puts letters together that were written as several characters, and knows two kinds of blanks.
std::u32string composed(std::string_view text) {
    const std::string whole = textOf(charactersOf(text));
    const std::unique_ptr<utf8proc_uint8_t, decltype(&std::free)> result(
        utf8proc_NFC(reinterpret_cast<const utf8proc_uint8_t*>(whole.c_str())), &std::free);
    std::u32string characters = charactersOf(reinterpret_cast<const char*>(result.get()));
    std::ranges::replace_if(
        characters, [](char32_t one) { return isBlank(one) && one != '\n' && one != WIDE_BLANK; }, U' ');
    return characters;
}

bool canBeShown(char32_t character) {
    const auto* const facts = utf8proc_get_property(static_cast<utf8proc_int32_t>(character));
    const bool isAccent = // that belongs to no letter, or to one that the font has only without it
        facts->category >= UTF8PROC_CATEGORY_MN && facts->category <= UTF8PROC_CATEGORY_ME;
    return !isAccent && !facts->ignorable && engine().fonts.typeface(TextStyle().font).has(character);
}

} // namespace

std::string readable(std::string_view text) {
    const std::u32string characters = composed(text);
    std::u32string shown;
    bool isGap = false;        // whether something was left out since the last character
    bool isBeginShown = false; // several characters may make one picture, which isn't shown without its first
    utf8proc_int32_t state = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        const char32_t character = characters[i];
        const bool isSpace = isBlank(character), isKnown = isSpace || canBeShown(character);
        if (i == 0 || utf8proc_grapheme_break_stateful(static_cast<utf8proc_int32_t>(characters[i - 1]),
                                                       static_cast<utf8proc_int32_t>(character), &state))
            isBeginShown = isKnown;
        if (!isKnown || !isBeginShown) {
            isGap = true;
            continue;
        }
        // Where a whole word or line was left out, one of the blanks around it goes, too.
        const char32_t before = shown.empty() ? '\n' : shown.back();
        if (!isGap || !isSpace || (character == '\n' ? before != '\n' : !isBlank(before)))
            shown += character;
        isGap = isGap && isSpace && character != '\n';
    }
    return textOf(shown);
}

std::string readableLine(std::string_view text) {
    std::u32string line;
    for (const char32_t character : charactersOf(readable(text)))
        if (!isBlank(character))
            line += character;
        else if (!line.empty() && line.back() != ' ')
            line += ' ';
    if (line.ends_with(' '))
        line.pop_back();
    return textOf(line);
}
