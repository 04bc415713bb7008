// Checks that players can read all texts: the font must contain each character, and the longest texts must
// fit into their fields.
#include "app/config/cityStories.h"
#include "app/config/diaryConfig.h"
#include "app/config/itemConfig.h"
#include "app/config/levelConfig.h"
#include "app/config/taskConfig.h"
#include "app/models/offers/shopHelper.h"
#include "app/utils/helper.h"
#include "engine/controls/button.h"
#include "engine/files/files.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/fonts.h"
#include "engine/text/label.h"
#include "engine/text/utf8.h"
#include "tests/app/gameTest.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

namespace {

namespace fs = std::filesystem;

const fs::path ASSETS = "assets/res";

// Goes down through arrays and objects. Iterating over an object gives its values without the
// keys, so only strings that stand as values are collected.
void collect(const nlohmann::json& value, std::set<std::string>& texts) {
    if (value.is_string())
        texts.insert(value.get<std::string>());
    else if (value.is_structured())
        for (const auto& inner : value)
            collect(inner, texts);
}

TEST_F(GameTest, TextsHoldOnlyCharactersOfTheFont) {
    std::set<std::string> texts;
    // Layouts count too, since the extension of "a.layout.json" is ".json". The last arguments of
    // parse let broken JSON throw and comments pass.
    for (const char* folder : {"language", "config", "ui"})
        for (const fs::path& file : fs::recursive_directory_iterator(ASSETS / folder))
            if (file.extension() == ".json")
                collect(nlohmann::json::parse(std::ifstream(file), nullptr, true, true), texts);
    const Typeface& font = machine.fonts.typeface(TextStyle().font);
    ASSERT_TRUE(font.isReadable());
    for (const std::string& text : texts)
        for (const char32_t character : charactersOf(text))
            if (character >= ' ')
                EXPECT_TRUE(font.has(character))
                    << "U+" << std::hex << static_cast<unsigned>(character) << " in \"" << text << "\"";
}

class TextFields : public GameTest {
protected:
    // Measures the text at the label's own width and style without setting it, so that one label
    // serves for all texts of a field.
    static double heightOf(const Label& label, const std::string& text) {
        PlacedText placed;
        return placeText(placed, text, label.style(), {.size = {label.size().width, 0}}).height;
    }
};

TEST_F(TextFields, HoldTheirLongestTexts) {
    using Texts = std::vector<std::string>;
    // Takes a pointer to a member, so that names and descriptions share the walk. Cities count
    // from 1, and the first one without groups ends it.
    const auto stories = [](auto member) {
        Texts texts;
        for (int city = 1; !cityStories().groupsOf(city).empty(); ++city)
            for (const StoryGroup& group : cityStories().groupsOf(city))
                for (const Story& story : group.stories)
                    texts.push_back((story.*member).now());
        return texts;
    };
    const auto tasks = [] {
        Texts texts;
        for (const auto& [taskId, task] : taskConfig().rows())
            texts.push_back(task.desc());
        return texts;
    };
    // The first character of the stored name isn't part of the key, so substr(1) drops it. Each
    // item on sale needs a row in itemConfig, because its member is read at once.
    const auto items = [](auto member) {
        Texts texts;
        for (const SellConfig& sold : shopHelper().item)
            texts.push_back(
                languageConfig().getString((itemConfig().getById(sold.itemId)->*member).substr(1)));
        return texts;
    };
    const auto levelNames = [] {
        Texts texts;
        for (int levelId = 1; levelId <= NORMAL_LEVEL_ID_END; ++levelId)
            texts.push_back(levelConfig().nameOf(levelConfig().getRow(levelId)->fileId));
        return texts;
    };
    // The texts are given as functions, which are called after each change of language; a ready
    // list would hold the same language in both passes.
    const struct {
        const char *layout, *field;
        double height; // the free height in the layout, for fields that don't set it themselves
        std::function<Texts()> texts;
    } cases[] = {
        {"ui/diaryUi/story_unlock.csb", "title", 0, [&] { return stories(&Story::name); }},
        {"ui/diaryUi/story_unlock.csb", "text", 270, [&] { return stories(&Story::desc); }},
        {"ui/task/taskUI.csb", "desc", 0, tasks},
        {"ui/targetIn/targetIn.csb", "levelName", 60, levelNames}, // one line
        {"ui/shop/buyItem.csb", "itemName", 60, [&] { return items(&ItemRow::name); }},
        {"ui/shop/buyItem.csb", "text", 210, [&] { return items(&ItemRow::description); }},
    };
    // changeLanguage runs after each pass: the second one sees the other language, and the end
    // brings the first one back.
    for (int languages = 0; languages < 2; ++languages, languageConfig().changeLanguage())
        for (const auto& [layout, field, height, texts] : cases) {
            const NodePtr tree = machine.layouts.make(layout);
            const auto* const label = dynamic_cast<Label*>(getChildByName(*tree, field));
            // The cast gives null for a field that isn't a Label, and the test has to stop before
            // heightOf uses it.
            ASSERT_NE(label, nullptr) << layout << " " << field;
            // A height of 0 in the table stands for the label's own: "desc" of the tasks is
            // measured against its label, "itemName" against 60.
            for (const std::string& text : texts())
                EXPECT_LE(heightOf(*label, text), height > 0 ? height : label->size().height)
                    << layout << ", " << field << ": " << text;
        }
}

TEST_F(TextFields, NoRecordReachesItsWriter) {
    constexpr double WRITER = 88; // the height of their pictures
    const NodePtr page = machine.layouts.make("ui/diaryUi/page_diary.csb");
    for (int languages = 0; languages < 2; ++languages, languageConfig().changeLanguage())
        for (int city = 1; diaryConfig().getCity(city); ++city) {
            const auto& records = diaryConfig().getCity(city)->records;
            for (size_t i = 0; i < records.size(); ++i) {
                // The places 1 to 3 of the page are used in turn: for i = 4 it is 4 % 3 + 1 = 2.
                Node& content = part(*page, std::to_string(i % 3 + 1) + "/content");
                const auto& text = part<Label>(content, "text");
                // The text grows down from its position, and half of the picture reaches up from
                // the writer's middle. With the text at 200 and the writer at 60, 200 - 60 - 44 =
                // 96 are free.
                EXPECT_LE(heightOf(text, records[i].text.now()),
                          text.position().y - part(content, "writer").position().y - WRITER / 2)
                    << records[i].text.now();
            }
        }
}

// What floats by stands still for half a second.
TEST_F(GameTest, FloatingMessagesAreReadAtAGlance) {
    // Eight Chinese characters make 20 and just pass; seven with the number 10 make 17.5 + 2 =
    // 19.5.
    constexpr double MOST_LETTERS = 20,
                     CHINESE = 2.5; // a Chinese character is read as fast as so many letters
    constexpr int NUMBER = 10;      // the largest that stands in a sentence
    // These keys don't stand where the message is shown; all others are found there.
    std::set<std::string> keys{
        "buyErrorCode",       "buyErrorCode2",      "add_friend_tips_3",   "add_friend_tips_4",
        "add_friend_tips_5",  "add_friend_tips_6",  "back_step_tips",      "beyond_rearrange_tips",
        "beyond_switch_tips", "beyond_hammer_tips", "beyond_houjian_tips", "add_step_tips_1",
        "add_step_tips_2",    "add_step_tips_3",    "reward_score",        "infinite_mode_tips_9",
        "steps_left_5",       "steps_left_10",      "bomb_maker_kept"};
    const size_t listed = keys.size();
    // The first pattern takes all up to the semicolon, even across lines, so the second one finds
    // both keys of a choice like a ? "x" : "y".
    const std::regex call(R"re((showTextTip|refuse)\([^;]*;)re"), key(R"re("(\w+)")re");
    for (const auto& file : fs::recursive_directory_iterator("app")) {
        std::stringstream source;
        source << std::ifstream(file.path()).rdbuf();
        const std::string text = source.str();
        for (std::sregex_iterator found(text.begin(), text.end(), call), end; found != end; ++found) {
            // The match needs a variable of its own, since the iterators of the inner loop point
            // into the string and a temporary would be gone.
            const std::string statement = found->str();
            for (std::sregex_iterator name(statement.begin(), statement.end(), key); name != end; ++name)
                keys.insert(name->str(1));
        }
    }
    // Shows that the patterns still match the code: with 19 keys listed above, at least 40 must be
    // there now.
    EXPECT_GT(keys.size(), listed + 20);
    for (int languages = 0; languages < 2; ++languages, languageConfig().changeLanguage())
        for (const std::string& name : keys) {
            const std::string text = languageConfig().getString(name, NUMBER);
            // Whatever lies beyond ASCII weighs as much as a Chinese character, punctuation
            // included.
            double letters = 0;
            for (const char32_t character : charactersOf(text))
                letters += character < 0x80 ? 1 : CHINESE;
            EXPECT_LE(letters, MOST_LETTERS) << name << ": " << text;
        }
}

TEST_F(TextFields, ButtonsHoldTheirTitles) {
    constexpr double EDGE = 4; // on each side
    // This is a std::function because the lambda calls itself for the children, which it couldn't
    // do through an auto variable.
    const std::function<void(const Node&, const std::string&)> check = [&](const Node& node,
                                                                           const std::string& layout) {
        if (const auto* const button = dynamic_cast<const Button*>(&node);
            button && !button->title().empty()) {
            PlacedText placed;
            // Without line breaks this is the width of the whole title; a broken one could seem
            // narrow enough.
            const double width =
                placeText(placed, button->title(), button->titleStyle(), {.breaksLines = false}).width;
            EXPECT_LE(width, button->size().width - 2 * EDGE) << layout << ": " << button->title();
        }
        for (const NodePtr& child : node.children())
            check(*child, layout);
    };
    for (int languages = 0; languages < 2; ++languages, languageConfig().changeLanguage())
        for (const fs::path& file : fs::recursive_directory_iterator(ASSETS / "ui"))
            if (file.string().ends_with(".layout.json")) {
                const std::string name = fs::relative(file, ASSETS).string();
                // Cuts off ".layout.json", which has 12 characters: "ui/a.layout.json" becomes
                // "ui/a". The tree lives until check returns.
                check(*machine.layouts.make(name.substr(0, name.size() - 12)), name);
            }
}

} // namespace
