#include "engine/files/xml.h"

#include <expat.h>

#include <memory>

namespace {

struct Search {
    std::string_view element, attribute, value;
    int depth = 0; // levels below the element that was found; 0 outside of it
    bool isFound = false;
    std::string text;
};

void XMLCALL onStart(void* data, const XML_Char* name, const XML_Char** attributes) {
    Search& search = *static_cast<Search*>(data);
    if (search.depth > 0) {
        ++search.depth;
        return;
    }
    if (search.isFound || name != search.element)
        return;
    for (; *attributes; attributes += 2)
        if (attributes[0] == search.attribute && attributes[1] == search.value) {
            search.isFound = true;
            search.depth = 1;
        }
}

void XMLCALL onEnd(void* data, const XML_Char*) {
    Search& search = *static_cast<Search*>(data);
    if (search.depth > 0)
        --search.depth;
}

void XMLCALL onText(void* data, const XML_Char* text, int length) {
    Search& search = *static_cast<Search*>(data);
    if (search.depth > 0)
        search.text.append(text, static_cast<size_t>(length));
}

} // namespace

std::optional<std::string> xmlText(std::string_view document, std::string_view element,
                                   std::string_view attribute, std::string_view value) {
    Search search{element, attribute, value};
    const std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> parser(XML_ParserCreate(nullptr),
                                                                              XML_ParserFree);
    XML_SetUserData(parser.get(), &search);
    XML_SetElementHandler(parser.get(), onStart, onEnd);
    XML_SetCharacterDataHandler(parser.get(), onText);
    const bool isWhole = XML_Parse(parser.get(), document.data(), static_cast<int>(document.size()),
                                   XML_TRUE) == XML_STATUS_OK;
    return isWhole && search.isFound ? std::optional(search.text) : std::nullopt;
}
