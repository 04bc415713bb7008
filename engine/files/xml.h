// The few things that the game reads from XML documents.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// The text of the first element with this name whose attribute has this value. Empty when there is none, or
// when the document is broken.
std::optional<std::string> xmlText(std::string_view document, std::string_view element,
                                   std::string_view attribute, std::string_view value);
