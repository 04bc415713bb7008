// The little that the game reads of XML documents.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// The text of the first element of that name whose attribute has the value. Nothing when there is none, or
// the document is broken.
std::optional<std::string> xmlText(std::string_view document, std::string_view element,
                                   std::string_view attribute, std::string_view value);
