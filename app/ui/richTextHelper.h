// Texts of several looks, as the game's tables write them: a JSON list of
//
//     {"text": "Win ", "font": "font/3333.ttf", "size": 24, "color": "#fff3dbff"}
//     {"image": "ui/common/star.png"}
//     {"newline": true}
//
// The colour ends with its opacity.
#pragma once

#include "engine/text/richText.h"

#include <memory>
#include <string_view>

// What is none of the three is logged and left out.
std::shared_ptr<RichText> createRichTextByJson(std::string_view text, Size contentSize);
