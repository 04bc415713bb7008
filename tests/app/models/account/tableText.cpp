/*
 * Checks the text form in which tables are stored. One test writes tables and reads them back, one
 * pins the exact text, and one feeds the reader broken input, for which it must give an empty
 * result instead of a partial table.
 */
#include "app/models/account/tableText.h"

#include <gtest/gtest.h>

namespace {

TEST(TableText, ComesBackAsItWas) {
    const Json table{{"isFirstPlay_0", false},
                     {"1007", 3},
                     {"time", 1'700'000'000.25},
                     {"share", 0.1 + 0.2},
                     {"name", "a \"quoted\" \\ text\nof two lines"},
                     {"nothing", ""},
                     {"1", Json{{"cityStars", -45}, {"builds", Json{{"2", true}}}}}};
    // With bare numbers the key "1" is written as [1], yet it must come back as the text "1".
    for (const TableKeys keys : {TableKeys::TEXTS, TableKeys::NUMBERS_BARE})
        EXPECT_EQ(readTable(writeTable(table, keys)), table);
    EXPECT_EQ(readTable(writeTable(Json::Members())), Json(Json::Members()));
}

TEST(TableText, HasTheFormThatItAlwaysHad) {
    const Json table{{"1", Json{{"key", "a\"b"}}}, {"on", true}};
    // Cuts the text before the checksum entry, so the expected texts lack the closing brace.
    const auto withoutChecksum = [](std::string text) { return text.substr(0, text.find("  [\"checksum")); };
    EXPECT_EQ(withoutChecksum(writeTable(table)),
              "doload{\n  [\"1\"] = {\n  [\"key\"] = \"a\\\"b\",\n}\n,\n  [\"on\"] = true,\n");
    EXPECT_EQ(withoutChecksum(writeTable(table, TableKeys::NUMBERS_BARE)),
              "doload{\n  [1] = {\n  [\"key\"] = \"a\\\"b\",\n}\n,\n  [\"on\"] = true,\n");
    // A table without a checksum is read as well.
    EXPECT_EQ(readTable("doload{ [\"by hand\"] = 1, }"), (Json{{"by hand", 1}}));
}

TEST(TableText, RefusesWhateverIsNoTable) {
    // A reader that went one call deeper for each brace without a limit would exhaust the stack.
    const std::string deep = "doload" + std::string(100'000, '{');
    for (const std::string& text :
         {std::string(), std::string("doload"), std::string("{}"), std::string("doload{} more"),
          std::string("doload{ [\"a\"] = 1 }"), std::string("doload{ [\"a\"] = os.exit(), }"),
          std::string("doload{ [\"a\"] = \"open"), std::string("doload{ a = 1, }"),
          std::string("doload{ [\"a\"] = 1, [\"a\"] = 2, }"), std::string("doload{ [\"a\"] = 1e999, }"),
          std::string("doload{ [\"a\"] = 1"), deep})
        EXPECT_FALSE(readTable(text)) << text.substr(0, 50);
}

} // namespace
