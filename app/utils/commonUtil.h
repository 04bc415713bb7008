#pragma once

#include <string>
#include <string_view>

// The text for a key in the current language. Only for texts without placeholders.
std::string getStr(std::string_view key);
// "01:02:05" for 3725 seconds.
std::string getCountDownStr(int seconds);
