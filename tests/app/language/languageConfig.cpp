/*
 * Tests how texts are filled and looked up by key, then compares the two language tables with the
 * code and layouts that use them. For this the sources are read as plain text: a key found there
 * must stand in the English table, with as many placeholders as the call gives arguments. English
 * can speak for both tables because it is compared with the Chinese one first. The paths are
 * relative, so the tests must run in the project's root folder.
 */
#include "app/language/languageConfig.h"

#include "tests/app/gameTest.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <sstream>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TEST(FillText, FillsWhatFitsAndLeavesTheRestAsItStands) {
    const struct {
        std::string text;
        std::vector<TextArgument> arguments;
        std::string expected;
    } cases[] = {
        {"%s has %d of %s, %.2f%%", {"Ann", 3, 7, 0.5}, "Ann has 3 of 7, 0.50%"},
        {"%02d:%02d", {5, 123.0}, "05:123"},
        {"plain", {1, 2}, "plain"},
        {"%s", {1e300}, "1e+300"},
        // None of these may be filled, and nothing outside of the arguments may be read.
        {"%d and %d", {1}, "%d and %d"},
        {"%d", {"one"}, "%d"},
        {"%d", {1.5}, "%d"},
        {"%.2f", {"half"}, "%.2f"},
        {"%n", {1}, "%n"},
        {"%999999d", {1}, "%999999d"},
        {"100%", {}, "100%"},
        {"5% off", {1}, "5% off"},
    };
    for (const auto& [text, arguments, expected] : cases)
        EXPECT_EQ(fillText(text, arguments), expected) << text;
}

using LanguageConfigTest = GameTest;

TEST_F(LanguageConfigTest, SpeaksTheCurrentLanguage) {
    LanguageConfig& language = languageConfig();
    EXPECT_EQ(language.getLanguage(), LanguageType::ENGLISH);
    EXPECT_EQ(language.getString("updating_tips", 40), "Installing an update: 40%");
    EXPECT_EQ(language.getString("no such key", 1), "nil");
    language.changeLanguage();
    EXPECT_EQ(language.getString("updating_tips", 40), "正在安装更新：40%");
    // A refused value must leave the current language alone, as the next line checks.
    EXPECT_THROW(language.setLanguage(LanguageType(3)), std::logic_error);
    EXPECT_EQ(language.getLanguage(), LanguageType::CHINESE);
    language.changeLanguage();
    EXPECT_EQ(language.getLanguage(), LanguageType::ENGLISH);
}

// ---- What the code asks for and what the tables hold ----

std::map<std::string, std::string> table(const std::string& language) {
    std::ifstream file("assets/res/language/" + language + ".json");
    return nlohmann::json::parse(file);
}

// The letters of the placeholders, in order: "ds" for "%02d of %s".
std::string placeholders(const std::string& text) {
    // Matching "%%" as a pair keeps its second sign from starting a placeholder, so "%%d" gives no
    // letter. Width and precision are dropped, and the languages may differ in them.
    static const std::regex form("%[0-9.]*([a-zA-Z%])");
    std::string letters;
    for (std::sregex_iterator found(text.begin(), text.end(), form), end; found != end; ++found)
        if ((*found)[1] != "%")
            letters += (*found)[1];
    return letters;
}

// Counts the arguments of a call. The text begins after the first one.
size_t countArguments(std::string_view rest) {
    size_t count = 0;
    int depth = 0;
    for (const char letter : rest) {
        // The condition itself lowers the depth, after comparing it. In ", a, f(b, c));" the comma
        // within f stands at depth 1 and isn't counted, its bracket leads back to 0, and the next
        // one ends the call with 2.
        if (letter == ')' && depth-- == 0)
            break;
        depth += letter == '(';
        count += letter == ',' && depth == 0;
    }
    return count;
}

TEST(Texts, StandInBothLanguagesWithTheArgumentsThatTheCodeGives) {
    const auto english = table("english"), chinese = table("chinese");
    for (const auto& [key, text] : english) {
        ASSERT_TRUE(chinese.contains(key)) << key;
        EXPECT_EQ(placeholders(text), placeholders(chinese.at(key))) << key;
    }
    // The loop finds only what Chinese lacks; equal sizes rule out surplus keys there.
    EXPECT_EQ(english.size(), chinese.size());

    const auto check = [&](const std::string& folder, const std::vector<std::string>& endings,
                           const char* use) {
        const std::regex pattern(use);
        int uses = 0;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string name = entry.path().string();
            if (std::none_of(endings.begin(), endings.end(),
                             [&](const auto& end) { return name.ends_with(end); }))
                continue;
            std::stringstream content;
            content << std::ifstream(name).rdbuf();
            const std::string text = content.str();
            for (std::sregex_iterator found(text.begin(), text.end(), pattern), end; found != end;
                 ++found, ++uses) {
                const std::string key = (*found)[1];
                ASSERT_TRUE(english.contains(key)) << key << " in " << name;
                const auto rest = std::string_view(text).substr(found->position() + found->length());
                // Layouts can't give arguments, so their texts must have no placeholders.
                const size_t given = folder == "app" ? countArguments(rest) : 0;
                EXPECT_EQ(given, placeholders(english.at(key)).size()) << key << " in " << name;
            }
        }
        // Without a match none of the checks above would run, and the test would pass for nothing.
        EXPECT_GT(uses, 0) << folder;
    };
    check("app", {".cpp", ".h"}, "getStr(?:ing)?\\(\\s*\"([^\"]+)\"");
    check("assets/res", {".layout.json"}, "\"@([^\"]+)\"");
}

} // namespace
