// Every text that the player reads, by key, in the current language. The game starts in English.
//
// The texts are the tables `language/english.json` and `language/chinese.json` of the assets: one map from
// key to text each, with the placeholders of textFormat.h.
#pragma once

#include "app/boot/readAssets.h"
#include "app/language/textFormat.h"
#include "base/current.h"

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

enum class LanguageType { CHINESE = 1, ENGLISH = 2 };

class LanguageConfig final : public Current<LanguageConfig> {
public:
    LanguageConfig();
    ~LanguageConfig();

    LanguageType getLanguage() const { return language; }
    // Texts that are already on the screen don't change.
    void setLanguage(LanguageType type);
    void changeLanguage(); // switches between the two languages

    // Returns "nil" when the current language has no such key.
    template <typename... Arguments>
    std::string getString(std::string_view key, const Arguments&... arguments) const {
        return fillText(find(key), {TextArgument(arguments)...});
    }

private:
    using Texts = std::map<std::string, std::string, std::less<>>;

    void read();
    std::string_view find(std::string_view key) const;

    LanguageType language = LanguageType::ENGLISH;
    std::array<std::optional<Texts>, 2> tables; // empty until the language is first used
    Connection reading = readAssets([this] { read(); });
};
inline LanguageConfig& languageConfig() {
    return LanguageConfig::alive();
}
