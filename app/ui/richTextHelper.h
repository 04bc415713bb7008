// Texts with several styles. The game's tables write them as a JSON list of entries like these:
//
//     {"text": "Win ", "font": "font/3333.ttf", "size": 24, "color": "#fff3dbff"}
//     {"image": "ui/common/star.png"}
//     {"newline": true}
//
// The last two digits of the colour are its opacity.
#pragma once

#include "engine/text/richText.h"

#include <memory>
#include <string_view>

// Any other entry is logged and left out.
std::shared_ptr<RichText> createRichTextByJson(std::string_view text, Size contentSize);
