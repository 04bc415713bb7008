#include "engine/controls/textField.h"
#include "engine/files/files.h"
#include "engine/graphics/imageFile.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/text/digitLabel.h"
#include "engine/text/fonts.h"
#include "engine/text/label.h"
#include "engine/text/lines.h"
#include "engine/text/readable.h"
#include "engine/text/richText.h"
#include "engine/text/utf8.h"
#include "tests/engine/engineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(Utf8, LeavesOutACharacterThatWasCut) {
    const std::string text = "a¢开😀z";
    const std::u32string whole[] = {U"",     U"a",    U"a",    U"a¢",   U"a¢",     U"a¢",
                                    U"a¢开", U"a¢开", U"a¢开", U"a¢开", U"a¢开😀", U"a¢开😀z"};
    for (size_t cut = 0; cut <= text.size(); ++cut)
        EXPECT_EQ(charactersOf(text.substr(0, cut)), whole[cut]) << cut;
    EXPECT_EQ(charactersOf(text.substr(2)), U"开😀z");
}

TEST(Utf8, LeavesOutWhatNoTextMayHold) {
    for (const char* broken :
         {"\xC0\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xFF\xFE", "\xE5\xBC", "\r\t"})
        EXPECT_EQ(charactersOf("a" + std::string(broken) + "b"), U"ab");
}

TEST(Utf8, PutsTheHalvesOfOldPhonesTogether) {
    EXPECT_EQ(charactersOf("a\xED\xA0\xBD\xED\xB8\x80z"), U"a😀z");
    EXPECT_EQ(charactersOf("\xED\xB8\x80\xED\xA0\xBD-\xED\xB8\x80"), U"-");
    EXPECT_EQ(textOf(U"a¢开😀z"), "a¢开😀z");
}

// The lines of a text. Latin characters have a width of 1, and Chinese ones a width of 2.
std::vector<std::string> linesOf(std::u32string_view text, double width,
                                 decltype(breakIntoLines) breakLines = breakIntoLines) {
    std::vector<LinePart> parts;
    for (const char32_t character : text)
        parts.push_back({character, character < 0x2E80 ? 1.0 : 2.0});
    std::vector<std::string> lines;
    for (const Line& line : breakLines(parts, width)) {
        double sum = 0;
        std::string shown;
        for (size_t i = line.begin; i < line.end; ++i) {
            sum += parts[i].width;
            shown += parts[i].character < 0x80 ? static_cast<char>(parts[i].character) : '#';
        }
        EXPECT_EQ(line.width, sum) << shown;
        lines.push_back(shown);
    }
    return lines;
}

TEST(Lines, BreakWhereAReaderExpectsIt) {
    EXPECT_THAT(linesOf(U"one two  three", 0), ElementsAre("one two  three"));
    EXPECT_THAT(linesOf(U"one two  three", 7), ElementsAre("one two", "three"));
    EXPECT_THAT(linesOf(U"one two  three", 6), ElementsAre("one", "two", "three"));
    EXPECT_THAT(linesOf(U"a\n\nb \n", 9), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(linesOf(U"it incomprehensible", 5), ElementsAre("it", "incom", "prehe", "nsibl", "e"));
    EXPECT_THAT(linesOf(U"中文中文中", 5), ElementsAre("##", "##", "#"));
    EXPECT_THAT(linesOf(U"中文中。文", 6), ElementsAre("##", "###")) << "no line begins with a full stop";
    EXPECT_THAT(linesOf(U"中文「中文", 6), ElementsAre("##", "###")) << "no line ends with an opening mark";
    EXPECT_THAT(linesOf(U"中ab文", 4), ElementsAre("#ab", "#"));
    EXPECT_THAT(linesOf(U"안녕 친구들", 8), ElementsAre("##", "###")) << "Korean words stay whole";
    EXPECT_THAT(linesOf(U"こんにゃく", 6), ElementsAre("##", "###")) << "no line begins with a small kana";
    EXPECT_THAT(linesOf(U"中", 1), ElementsAre("#")) << "what fits nowhere is shown all the same";
}

// A stage that is drawn, with the game's own font.
class TextTest : public testing::Test {
protected:
    TextTest() {
        machine.files.searchFirst("res");
        machine.stage.replace(scene);
    }

    // The pixels of a node. It is drawn twice, since a text only becomes sharp when its size no longer
    // changes.
    std::vector<uint8_t> painted(const Node& node, double pixelsPerPoint = 1) {
        machine.screen.paint(node, {200, 100}, pixelsPerPoint);
        return machine.screen.paint(node, {200, 100}, pixelsPerPoint).bytes;
    }

    TemporaryFolder playerFolder;
    Engine machine{{.clock = std::make_unique<ManualClock>(),
                    .screen = ScreenKind::HIDDEN,
                    .writableFolder = playerFolder.path}};
    std::shared_ptr<Scene> scene = std::make_shared<Scene>();
};

TEST(Lines, AreAsEqualAsTheyCanBe) {
    const auto evenly = [](std::u32string_view text, double width) {
        return linesOf(text, width, breakEvenly);
    };
    EXPECT_THAT(evenly(U"中文中文中文中文中文中文中文中文中", 32), ElementsAre("#########", "########"));
    EXPECT_THAT(evenly(U"one two three four five six", 23), ElementsAre("one two three", "four five six"));
    EXPECT_THAT(evenly(U"an incomprehensible", 18), ElementsAre("an", "incomprehensible"))
        << "no word is broken";
    EXPECT_THAT(evenly(U"中文", 32), ElementsAre("##"));
}

TEST(Lines, KeepChineseWordsWhole) {
    const auto lengths = [](std::u32string_view text, double width) {
        std::vector<size_t> counts;
        for (const std::string& line : linesOf(text, width, breakEvenly))
            counts.push_back(line.size());
        return counts;
    };
    EXPECT_THAT(lengths(U"背包还是空的。一路上赢得的道具都会放进来。", 26), ElementsAre(10, 11)) << "赢得";
    EXPECT_THAT(lengths(U"主人再也没有回来，它仍然等了将近十年。", 26), ElementsAre(9, 10))
        << "after the comma";
    EXPECT_THAT(lengths(U"主人再也没有回来，它仍然等了将近十年。", 19), ElementsAre(9, 5, 5));
    EXPECT_THAT(lengths(U"还剩\n三个", 26), ElementsAre(2, 2));
}

TEST_F(TextTest, NamesAreReadableInTheScriptsOfTheFont) {
    for (const std::string name :
         {"陳黃張玥祎喆𠮷", "ゆうき ユウキ", "김민준 ㅎ", "Łukasz Żółć", "Çağlar Şimşek", "Nguyễn Thị Ánh",
          "Əli", "Ştefan Țîru", "Олексій Їжак", "Ελένη", "José-María ♥"})
        EXPECT_EQ(readable(name), name);
}

TEST_F(TextTest, WhatCannotBeShownIsLeftOutWithItsBlank) {
    const struct {
        const char *text, *shown, *line;
    } cases[] = {
        {"Mia🌸", "Mia", "Mia"},
        {"🌸 Mia 🌸 Lin 🌸", "Mia Lin ", "Mia Lin"},
        {"محمد สมชาย प्रिया", "", ""},
        {"a\u200Db\u2060c\u00AD \uFE0F d\u202E", "abc d", "abc d"},
        {"\u3164\u115F", "", ""}, // the letters for nothing, with which players hide their names
        {"Mia🤷\u200D♂\uFE0F", "Mia", "Mia"},
        {"e\u0301 \u1112\u1161\u11AB か\u3099 ﾀﾞ", "é 한 が ﾀﾞ", "é 한 が ﾀﾞ"},
        {"\u0301x\u0315", "x", "x"}, // an accent without a letter, and one that no letter has
        {"  a  b\u00A0", "  a  b ", "a b"},
        {"　　Hello! 🎉\n🎉\n\nBye\n", "　　Hello! \n\nBye\n", "Hello! Bye"},
        {"half \xED\xA0\xBD", "half ", "half"},
    };
    for (const auto& [text, shown, line] : cases) {
        EXPECT_EQ(readable(text), shown) << text;
        EXPECT_EQ(readableLine(text), line) << text;
    }
}

TEST_F(TextTest, AFieldTakesOnlyWhatCanBeShown) {
    TextField& field = *scene->add(std::make_shared<TextField>(Size{200, 50}));
    field.setLongest(6);
    field.startWriting();
    for (const char* typed : {"Mia", "🌸", "\xED\xA0\xBD", " ", "e", "\u0301", "x🌸yz"})
        keyboard().writer()->write(typed);
    EXPECT_EQ(field.text(), "Mia éx");
}

TEST_F(TextTest, ABlankMovesTheCaretOfAField) {
    TextField& field = *scene->add(std::make_shared<TextField>(Size{150, 50}));
    field.startWriting();
    keyboard().writer()->write("Mia");
    const auto before = painted(field);
    keyboard().writer()->write(" ");
    EXPECT_NE(painted(field), before);
}

TEST_F(TextTest, ALabelIsAsLargeAsItsTextOrAsItWasTold) {
    Label label("中文中文", {.size = 20});
    const double lineHeight = label.size().height;
    EXPECT_EQ(label.size().width, 80);
    label.setSize({45, 0});
    EXPECT_EQ(label.size(), (Size{45, 2 * lineHeight}));
    label.setText("中");
    EXPECT_EQ(label.size(), (Size{45, lineHeight}));
    label.setSize({45, 200});
    EXPECT_EQ(label.size(), (Size{45, 200}));
    label.setSize({});
    label.setStyle({.size = 40});
    EXPECT_EQ(label.size(), (Size{40, 2 * lineHeight}));
}

TEST_F(TextTest, LooksTheSameWhenTheSharedPagesWereFullAndBeganAnew) {
    Label label("开心 Tap", {.size = 30, .outline = 2});
    label.setAnchor({0, 0});
    const auto before = painted(label);
    EXPECT_NE(before, painted(Label("")));
    const Typeface& typeface = machine.fonts.typeface("font/3333.ttf");
    for (int size = 100; machine.fonts.generation() == 0 && size < 1000; ++size)
        machine.fonts.glyph(typeface, U'开', {500 + size * 0.1, 500}, 0);
    ASSERT_EQ(machine.fonts.generation(), 1);
    EXPECT_EQ(painted(label), before);
}

TEST_F(TextTest, StaysInSightWhileItShrinks) {
    Label label("开心", {.size = 40});
    label.setAnchor({0, 0});
    painted(label);
    for (const double scale : {0.6, 0.4, 0.2}) {
        label.setScale(scale);
        const auto bytes = machine.screen.paint(label, {200, 100}).bytes;
        EXPECT_GT(std::ranges::count_if(bytes, [](uint8_t value) { return value > 60 && value < 255; }), 9)
            << scale;
    }
}

TEST_F(TextTest, AMissingFontGivesWayToTheGamesOwnAndIsReportedOnce) {
    std::vector<std::string> lines;
    machine.log.setSink([&](std::string_view line) { lines.emplace_back(line); });
    Label wrong("开心", {.font = "font/none.ttf"}), right("开心");
    wrong.setText("开心 Tap");
    right.setText("开心 Tap");
    EXPECT_EQ(painted(wrong), painted(right));
    EXPECT_THAT(lines, ElementsAre("No font font/none.ttf"));
}

// The picture has one pixel for each letter: "012" in red, green and blue.
TEST_F(TextTest, DigitsComeFromTheirPlaceInTheStrip) {
    const std::string strip = (playerFolder / "strip.png").string();
    const Pixels colors{3, 1, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255}};
    ASSERT_TRUE(writePng(colors, strip));
    DigitLabel label("2x0", strip, {1, 1});
    label.setAnchor({0, 0});
    EXPECT_EQ(label.size(), (Size{3, 1}));
    EXPECT_THAT(machine.screen.paint(label, {3, 1}).bytes,
                ElementsAre(0, 0, 255, 255, 0, 0, 0, 255, 255, 0, 0, 255));
}

TEST_F(TextTest, RichTextFlowsAroundPicturesAndBreaks) {
    machine.log.setSink([](std::string_view) {});
    const Size picture = machine.pictures.get("placeholder")->size;
    const double lineHeight = Label("中", {.size = 20}).size().height;
    const RichWords words{"中文", {.size = 20}};
    const auto size = [](std::vector<RichPiece> pieces, Size given = {}) {
        return RichText(std::move(pieces), given).size();
    };

    EXPECT_EQ(size({words, words}), (Size{80, lineHeight}));
    EXPECT_EQ(size({words, words}, {70, 0}), (Size{70, 2 * lineHeight})) << "breaks inside the second piece";
    EXPECT_EQ(size({words, RichLineBreak{}, RichLineBreak{}, words}), (Size{40, 3 * lineHeight}));
    EXPECT_EQ(size({words, RichPicture{"placeholder"}}).width, 40 + picture.width);
    EXPECT_GT(size({words, RichPicture{"placeholder"}}).height, picture.height)
        << "the words reach below the picture";
    EXPECT_EQ(size({words, RichPicture{"placeholder"}}, {50, 0}).height, lineHeight + picture.height);
    EXPECT_EQ(size({words}, {300, 100}), (Size{300, 100}));
}

} // namespace
