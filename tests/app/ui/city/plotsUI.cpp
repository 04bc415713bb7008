#include "app/ui/city/plotsUI.h"

#include "app/config/levelConfig.h"
#include "app/language/languageConfig.h"
#include "engine/files/files.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

namespace {

class PlotsUITest : public WindowTest {
protected:
    void pass(int level) {
        for (int id = levelInfo().getMaxPassedLevelId() + 1; id <= level; ++id)
            levelInfo().win(id, 1, 100);
    }
    // Replaces the game's own dialogues.
    void write(const std::string& plots) {
        const auto update = machine.files.writable / "update";
        machine.files.makeFolder(update / "config");
        machine.files.write(
            update / "config/plotsConfig.json", R"({"speechSpeed": 130, "expressions": ["jingtan"],
            "actors": {"huli": {"faces": [[247, 216], [240, 210]], "expressionOffsets": [[-117, 43]]},
                       "ji": {"faces": [[263, 142]]}, "tuzi": {"faces": [[238, 175]]}},
            "plots": {)" + plots + "}}");
        machine.files.searchFirst(update);
        bootloader().rereadAssets();
    }
    void check(PlotTime time) {
        plotsUI::check(time, [this](bool isShown) { answers.push_back(isShown); });
    }
    void tapOn() { tap(Vec2{360, 900}); }
    Node& view() { return *part(root(), "plot").children().front(); }
    std::string shownText() { return part<Label>(view(), "textBox/text").text(); }
    // The friends on the screen. The one who is speaking is in capitals.
    std::string stage() {
        std::string seen;
        for (const auto& [act, mark] : {std::pair("left_act", "leftImg"), {"right_act", "rightImg"}}) {
            const auto& actor = part<Sprite>(view(), act);
            std::string name = "-";
            if (actor.isVisible()) {
                const std::string& picture = actor.picture()->name;
                name = picture.substr(picture.rfind('_') + 1, picture.rfind('.') - picture.rfind('_') - 1);
            }
            const bool speaks = part(view(), std::string("textBox/") + mark).isVisible();
            EXPECT_EQ(speaks, actor.order() > part(view(), "bkg").order());
            if (speaks)
                std::ranges::transform(name, name.begin(), toupper);
            seen += name + ' ';
        }
        return seen;
    }

    std::vector<bool> answers;
};

TEST_F(PlotsUITest, ShowsEachDialogueOnceAtItsTimeAndLevel) {
    check(PlotTime::main_from_game);
    EXPECT_EQ(answers, std::vector{false});
    EXPECT_TRUE(plotsUI::hasPlotInLogin());

    pass(1);
    EXPECT_FALSE(plotsUI::hasPlotInLogin());
    check(PlotTime::main_from_game);
    EXPECT_TRUE(plotsUI::isShowing());
    EXPECT_EQ(answers.size(), 1);

    // The scene ends before the last line. Then the callback isn't called, and the dialogue doesn't come
    // again.
    openScene();
    seconds(3);
    EXPECT_FALSE(plotsUI::isShowing());
    check(PlotTime::main_from_game);
    EXPECT_EQ(answers, (std::vector{false, false}));

    pass(6); // the next dialogue is due after level 5, so it is skipped
    check(PlotTime::main_from_game);
    EXPECT_EQ(answers, (std::vector{false, false, false}));
}

TEST_F(PlotsUITest, TheSidesTakeTurnsWhoeverStandsThere) {
    write(R"("main_from_login": [{"maxPassedLevelId": 0, "right": {"actor": "ji", "face": 1}, "dialogues": [
        {"actor": "ji", "face": 1, "english": "a", "chinese": "a"},
        {"actor": "huli", "face": 1, "english": "b", "chinese": "b"},
        {"actor": "huli", "face": 2, "english": "c", "chinese": "c", "bounces": true, "expression": "jingtan"},
        {"actor": "tuzi", "face": 1, "english": "", "chinese": ""}]}])");
    check(PlotTime::main_from_login);
    std::vector<std::string> stages{stage()};
    for (int line = 1; line < 4; ++line) {
        frames(30);
        tapOn();
        stages.push_back(stage());
    }
    EXPECT_THAT(stages, testing::ElementsAre("JI1 ji1 ", "ji1 HULI1 ", "ji1 HULI2 ", "TUZI1 huli2 "));
    // The expression was shown after the bounce, at its place on the face.
    EXPECT_EQ(part(view(), "right_act/expression").position(), (Vec2{240 - 117, 210 + 43}));
    EXPECT_TRUE(answers.empty());
    frames(1); // with an empty text, there is nothing to wait for
    tapOn();
    EXPECT_EQ(answers, std::vector{true});
    EXPECT_FALSE(plotsUI::isShowing());
}

TEST_F(PlotsUITest, TextGrowsByWholeCharactersAndATapCompletesIt) {
    const std::string text =
        "é€好😀, naïve 朋友！ The rest follows in as many lines as it needs, like this one.";
    write(
        R"("main_from_login": [{"maxPassedLevelId": 0, "dialogues": [{"actor": "ji", "face": 1, "chinese": "", "english": ")" +
        text + "\"}, {\"actor\": \"ji\", \"face\": 1, \"chinese\": \"\", \"english\": \"next\"}]}]");
    check(PlotTime::main_from_login);
    const auto inOneLine = [this] {
        std::string shown = shownText();
        std::ranges::replace(shown, '\n', ' ');
        return shown;
    };
    size_t longest = 0;
    for (int frame = 1; frame < 30; ++frame) {
        frames(1);
        const std::string shown = inOneLine();
        ASSERT_TRUE(text.starts_with(shown)) << shown;
        ASSERT_NE(text[shown.size()] & 0xC0, 0x80) << "cut after " << shown;
        EXPECT_NEAR(static_cast<double>(shown.size()), frame * 130 / 60.0, 4);
        longest = std::max(longest, shown.size());
    }
    EXPECT_LT(longest, text.size());
    tapOn();
    EXPECT_EQ(inOneLine(), text);
    tapOn();
    seconds(1);
    EXPECT_EQ(shownText(), "next");
}

TEST_F(PlotsUITest, AFaultyRowIsToldAndLeftOutAndTheOthersKeepTheirNumbers) {
    logLines.clear();
    write(R"("main_from_login": [
        {"maxPassedLevelId": 0, "dialogues": [{"actor": "wolf", "face": 1, "english": "a", "chinese": "a"}]},
        {"name": "added", "maxPassedLevelId": 9, "dialogues": []},
        {"maxPassedLevelId": 0, "dialogues": [{"actor": "huli", "face": 2, "english": "b", "chinese": "b"}]}])");
    const auto& plots = plotsConfig().plotsAt(PlotTime::main_from_login);
    ASSERT_EQ(plots.size(), 2);
    EXPECT_EQ(plots[1].plotId, 2);
    EXPECT_THAT(logLines, testing::ElementsAre(testing::HasSubstr("plotsConfig.json:")));
}

TEST_F(PlotsUITest, FriendsGreetThePlayerInEveryNewCityInBothLanguages) {
    EXPECT_THAT(logLines, testing::Not(testing::Contains(testing::HasSubstr("plotsConfig"))));
    std::vector<int> arrivals, lastLevels;
    for (const Plot& plot : plotsConfig().plotsAt(PlotTime::main_from_world))
        arrivals.push_back(plot.maxPassedLevelId);
    for (const auto& city : levelConfig().cities())
        lastLevels.push_back(city.tail);
    lastLevels.pop_back();
    EXPECT_EQ(arrivals, lastLevels);

    Label& text = part<Label>(
        *root().add(machine.layouts.make("ui/story/newStoryMode/newStoryMode_main.csb")), "textBox/text");
    for (const auto& plots : plotsConfig().plots) {
        for (const Plot& plot : plots) {
            for (const PlotLine& line : plot.dialogues) {
                EXPECT_TRUE(machine.pictures.find(line.actor.picture)) << line.actor.picture;
                for (const std::string& spoken : {line.english, line.chinese}) {
                    EXPECT_FALSE(spoken.empty()) << "after level " << plot.maxPassedLevelId;
                    text.setText(spoken);
                    EXPECT_LT(text.size().height, 130) << spoken;
                }
            }
        }
    }
}

} // namespace
