// A text that a data file holds in both languages side by side.
#pragma once

#include "app/language/languageConfig.h"
#include "base/dataFile.h"

struct TwinText {
    std::string english, chinese;

    const std::string& now() const {
        return languageConfig().getLanguage() == LanguageType::CHINESE ? chinese : english;
    }
};

// {"english": "Hello", "chinese": "你好"}
inline TwinText readTwinText(Properties& table, std::string_view key) {
    const SourceValue* const value = table.demand(key);
    if (!value)
        return {};
    Properties texts(*value, table.faults);
    return {texts.text("english"), texts.text("chinese")};
}
