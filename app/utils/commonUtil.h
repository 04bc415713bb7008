#pragma once

#include <string>
#include <string_view>

// The text of a key that takes no arguments, in the current language.
std::string getStr(std::string_view key);
// "01:02:05" for 3725 seconds.
std::string getCountDownStr(int seconds);
