/*
 * Checks reading, faults and writing of JSON. Values are asked for with a fallback, so a missing
 * key or a wrong type gives an answer instead of an error; a text that can't be parsed gives a
 * null value and the place of the fault.
 */
#include "engine/files/json.h"

#include <gmock/gmock.h>

using testing::StartsWith;

namespace {

TEST(Json, AnswersWhatIsThereAndFallsBackOtherwise) {
    const ParsedJson parsed = parseJson(R"({"name": "Ann", "gold": 120, "share": 0.5, "id": 9007199254740993,
        "big": 3e2, "on": true, "rows": [{"hp": 2}, {}], "gold2": "120", "twice": 1, "twice": 2})");
    ASSERT_TRUE(parsed) << parsed.error;
    const Json& player = parsed.value;
    EXPECT_EQ(player["name"].text(), "Ann");
    EXPECT_EQ(player["gold"].text("none"), "none");
    EXPECT_EQ(player["gold"].integer(), 120);
    EXPECT_EQ(player["gold2"].integer(7), 7);
    // A fraction isn't rounded to an integer; the fallback is given, whereas 3e2 below is whole
    // and counts as 300.
    EXPECT_EQ(player["share"].integer(7), 7);
    EXPECT_EQ(player["share"].number(), 0.5);
    EXPECT_EQ(player["big"].integer(), 300);
    // This is 2^53 + 1, which a double can't hold, so integers must not pass through one. It
    // doesn't fit an int either, hence the fallback on the next line.
    EXPECT_EQ(player["id"].integer<int64_t>(), 9007199254740993);
    EXPECT_EQ(player["id"].integer(-1), -1);
    EXPECT_TRUE(player["on"].boolean());
    EXPECT_EQ(player["twice"].integer(), 2);
    EXPECT_EQ(player["friends"]["first"]["name"].text("nobody"), "nobody");
    int hp = 0;
    for (const Json& row : player["rows"].items())
        hp += row["hp"].integer(1);
    // 2 from the first row and the fallback 1 from the empty one.
    EXPECT_EQ(hp, 3);
}

TEST(Json, TellsThePlaceOfAFault) {
    const std::pair<std::string, std::string> cases[] = {
        {"", "line 1, column 1: "},
        {"{\"a\": 1,\n \"b\" 2}", "line 2, column 6: "},
        {"{\"a\": 1} tail", "line 1, column 11: "},
        {"[1e999]", "line 1, column 6: "},
        {"\"\xff\"", "line 1, column 2: "},
        {std::string(100'000, '['), "nested too deeply"},
    };
    for (const auto& [text, error] : cases) {
        const ParsedJson parsed = parseJson(text);
        EXPECT_FALSE(parsed) << text;
        EXPECT_THAT(parsed.error, StartsWith(error));
        EXPECT_TRUE(parsed.value.isNull());
    }
}

TEST(Json, IsWrittenInItsOrder) {
    Json options{{"type", "2"},  {"page", "pause"}, {"x", -1},
                 {"scale", 0.5}, {"off", false},    {"none", Json()}};
    options.set("list", Json::List{1, "two"});
    // A key that exists keeps its place, so "x" stays ahead of "scale"; new keys go to the end.
    options.set("x", 0);
    // The first two bytes of a character of three. Written out, they become one replacement
    // character, so the text stays valid UTF-8.
    options.set("cut", std::string("\xe4\xbd"));
    options.erase("page");
    const std::string text = writeJson(options);
    EXPECT_EQ(text, R"({"type":"2","x":0,"scale":0.5,"off":false,"none":null,"list":[1,"two"],"cut":")"
                    "\xef\xbf\xbd\"}");
    EXPECT_EQ(writeJson(parseJson(text).value), text);
}

} // namespace
