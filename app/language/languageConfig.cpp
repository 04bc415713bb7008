/*
 * Looks up texts by key in the current language and lends that lookup to the engine's layouts. The
 * table of a language is read from its file when it is first chosen, and kept until `read` drops
 * them all. `find` relies on the current language's table being there, so `setLanguage` has to
 * come before any lookup.
 */
#include "app/language/languageConfig.h"

#include "engine/engine.h"
#include "engine/files/json.h"
#include "engine/graphics/pictures.h"
#include "engine/layout/layouts.h"

namespace {

constexpr std::array FILES = {"language/chinese.json", "language/english.json"};

// Types count from 1. A type of 0 wraps round to a huge index, which the range check in
// `setLanguage` rejects.
size_t indexOf(LanguageType type) {
    return static_cast<size_t>(type) - 1;
}

} // namespace

LanguageConfig::LanguageConfig() {
    engine().layouts.translate = [this](std::string_view key) { return getString(key); };
}

LanguageConfig::~LanguageConfig() {
    // The hook captured `this`, so it must not outlive the object.
    engine().layouts.translate = {};
    engine().pictures.language.clear();
}

void LanguageConfig::setLanguage(LanguageType type) {
    const size_t index = indexOf(type);
    require(index < tables.size(), "don't support type: " + std::to_string(static_cast<int>(type)));
    language = type;
    // Set before the early return, because the pictures must switch even if the texts have been
    // read already.
    engine().pictures.language = type == LanguageType::CHINESE ? "chinese" : "";
    if (tables[index])
        return;
    Texts& texts = tables[index].emplace();
    const Json table = readJson(engine().files, FILES[index]);
    for (const auto& [key, text] : table.members())
        texts[key] = text.text();
}

void LanguageConfig::changeLanguage() {
    setLanguage(language == LanguageType::ENGLISH ? LanguageType::CHINESE : LanguageType::ENGLISH);
}

void LanguageConfig::read() {
    // With the tables gone, `setLanguage` reads the current language afresh; the other follows
    // when it is next chosen.
    tables = {};
    setLanguage(language);
}

// An unknown key gives "nil". A text that is found is a view into the table, so it is valid only
// until `read` drops that.
std::string_view LanguageConfig::find(std::string_view key) const {
    const Texts& texts = *tables[indexOf(language)];
    const auto found = texts.find(key);
    return found == texts.end() ? "nil" : std::string_view(found->second);
}
