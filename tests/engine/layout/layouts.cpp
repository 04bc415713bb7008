/*
 * Tests how layout files become trees of nodes. Each test writes JSON into its own assets folder,
 * has machine.layouts make a tree from it, and compares the nodes and the logged lines with what
 * was written. A file that has been read is kept until forget(), so a test that writes the same
 * name again must call that before make() sees the new text. A faulty file still gives a tree, and
 * its faults go to the log with file and line.
 */
#include "engine/layout/part.h"
#include "tests/engine/layout/layoutTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

TEST_F(LayoutTest, MakesATreeAsItIsWritten) {
    write("window.layout.json", R"({
        // what a person leaves out is as it is for any node
        "size": [600, 400],
        "parts": {
            "panel": {"at": [300, 200], "anchor": [0.5, 0.5], "size": [500, 300], "scale": 2, "parts": {
                "shadow": {"order": -1, "opacity": 100},
                "ok": {"at": [10, 20], "rotation": 30, "scale": [-1, 1], "visible": false, "tag": 7}}},
            "badge": {"layout": "badge", "at": [5, 6]}}})");
    write("badge.layout.json", R"({"at": [99, 99], "parts": {"count": {"color": "#ff8000"}}})");

    // The name asked for ends in .csb, yet window.layout.json is what gets read. A part may also
    // name its layout with no ending, as the badge does.
    const NodePtr window = machine.layouts.make("window.csb");
    EXPECT_THAT(log, IsEmpty());
    EXPECT_EQ(window->size(), (Size{600, 400}));
    const Node* panel = window->child("panel");
    EXPECT_EQ(panel->scaleY(), 2);
    // 500 by 300 at scale 2 is 1000 by 600. The anchor is the middle and lies at (300, 200), so
    // the box begins at 300 - 500 = -200 and 200 - 300 = -100.
    EXPECT_EQ(panel->boundingBox(), (Rect{-200, -100, 1000, 600}));
    EXPECT_EQ(panel->child("shadow")->opacity(), 100);
    EXPECT_EQ(panel->children().front()->name, "shadow");
    const Node* ok = panel->childByTag(7);
    EXPECT_EQ(ok, panel->child("ok"));
    EXPECT_EQ(ok->scaleX(), -1);
    EXPECT_FALSE(ok->isVisible());
    // The place given where the badge is used wins over the [99, 99] in the badge's own file.
    EXPECT_EQ(window->child("badge")->position(), (Vec2{5, 6}));
    EXPECT_EQ(window->child("badge")->child("count")->color(), (Color{255, 128, 0}));
}

TEST_F(LayoutTest, APartTakesOverWhatItsLookSaysAndItDoesNot) {
    write("ui/looks.json", R"({
        "big": {"scale": 3, "opacity": 100},
        "window": {"like": "big", "parts": {"back": {"tag": 1}, "title": {"tag": 2, "at": [5, 5]}}}})");
    write("x.layout.json", R"({"parts": {"a": {"like": "window", "opacity": 50, "parts": {
        "ok": {"like": "big"}, "title": {"at": [7, 7]}}},
        "b": {"like": "nothing"}}})");
    const NodePtr window = machine.layouts.make("x.csb");
    // The line is that of the part which names the look: "b" stands on the third line of the text.
    EXPECT_THAT(log, ElementsAre("x.layout.json:3: there is no look \"nothing\" in ui/looks.json"));
    const Node& part = *window->child("a");
    // The scale comes through two looks, "window" and then "big". The opacity of 100 comes the
    // same way, but the part's own 50 replaces it.
    EXPECT_EQ(part.scaleX(), 3);
    EXPECT_EQ(part.opacity(), 50);
    // Parts with the same name are merged: "title" keeps tag 2 from the look and takes [7, 7] from
    // the layout. The look's parts come first, then "ok", which only the layout has. The assertion
    // stops the test before an index could go out of range.
    ASSERT_EQ(part.children().size(), 3u);
    EXPECT_EQ(part.children()[0]->name, "back");
    EXPECT_EQ(part.children()[1]->tag, 2);
    EXPECT_EQ(part.children()[1]->position(), (Vec2{7, 7}));
    EXPECT_EQ(part.children()[2]->scaleX(), 3);
}

TEST_F(LayoutTest, AMissingPartIsReportedWithItsWindow) {
    write("ui/x.layout.json", R"({"parts": {"panel": {"parts": {"badge": {"layout": "ui/badge"}}}}})");
    write("ui/badge.layout.json", R"({"parts": {"count": {}}})");
    const NodePtr window = machine.layouts.make("ui/x.csb");
    // The search begins at the badge, but the report gives the whole path from the window and the
    // window's name, although "count" is written in ui/badge.layout.json.
    part(part(*window, "panel/badge"), "cuont");
    EXPECT_THAT(log, ElementsAre(HasSubstr(R"("ui/x.csb" has no part "panel/badge/cuont")")));
}

TEST_F(LayoutTest, ReadsAFileOnceAndMakesAFreshTreeEachTime) {
    write("x.layout.json", R"({"parts": {"a": {"at": [1, 2]}}})");
    const NodePtr first = machine.layouts.make("x.csb");
    first->child("a")->setPosition({50, 50});
    // The file is changed on disk, but the next make() still works from what was read before, so
    // "a" is there at [1, 2]. That also shows that moving "a" in the first tree left the kept
    // layout alone.
    write("x.layout.json", "{}");
    EXPECT_EQ(machine.layouts.make("x.csb")->child("a")->position(), (Vec2{1, 2}));
    machine.layouts.forget();
    EXPECT_EQ(machine.layouts.make("x.csb")->child("a"), nullptr);
}

TEST_F(LayoutTest, TellsWhatIsWrongWithFileAndLineAndKeepsTheRest) {
    struct Case {
        const char* text;
        std::vector<std::string> faults; // how each fault begins
    };
    const Case cases[] = {
        {"{\n\"parts\": {\n\"a\": {\"at\": [1, 2]}\n\"b\": {}}}", {"x.layout.json:4: not JSON at column"}},
        {"[1]", {"x.layout.json:1: this should be a table"}},
        {"{\"parts\": {\"a\": {\n\"colour\": \"#000000\"}}}",
         {"x.layout.json:2: \"colour\" means nothing here"}},
        {"{\"parts\": {\"a\": {\n\n\"at\": [1]}}}", {"x.layout.json:3: \"at\" should be two numbers"}},
        {"{\"parts\": {\n\"a\": 3\n}}", {"x.layout.json:2: \"a\" should be a table"}},
        {"{\"parts\": {\"a\": {},\n\"a\": {}}}", {"x.layout.json:2: \"a\" is given twice"}},
        {"{\"parts\": {\"a\": {\"color\":\n\"red\", \"order\":\n1.5}}}",
         {"x.layout.json:2: \"color\" should be a colour",
          "x.layout.json:3: \"order\" should be a whole number"}},
        {"{\"speed\": 0}", {"x.layout.json:1: \"speed\" should be a number above 0"}},
        {"{\"parts\": {\"a\": {}}, \"clips\": {\n\"open\": {\n\"b\": {}}}}",
         {"x.layout.json:3: there is no part \"b\""}},
        {"{\"parts\": {\"l\": {\"parts\": {\"a\": {}}}, \"r\": {\"parts\": {\"a\": {}}}},\n"
         "\"clips\": {\"open\": {\"a\": {}}}}",
         {"x.layout.json:2: \"a\" may be \"l/a\" or \"r/a\""}},
        {"{\"parts\": {\"a\": {}}, \"clips\": {\"open\": {\"a\": {\n\"at\": [[0, 1, 2]],\n\"by\": [[0, 1, "
         "2]]}}}}",
         {"x.layout.json:3: \"by\" moves what another entry moves already"}},
        {"{\"parts\": {\"a\": {}}, \"clips\": {\"open\": {\"a\": {\"rotation\": [[0, 1],\n[9, 2, \"fast\"],\n"
         "[8, 2], [7, 3]]}}}}",
         {"x.layout.json:2: a key of \"rotation\" is [frame, degrees]",
          "x.layout.json:3: the keys of \"rotation\" don't go forward in time"}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.text);
        write("x.layout.json", test.text);
        // All cases use the same file name, so without this the first text would be used again for
        // the others.
        machine.layouts.forget();
        log.clear();
        EXPECT_NE(machine.layouts.make("x.csb"), nullptr);
        std::vector<testing::Matcher<std::string>> expected;
        for (const std::string& fault : test.faults)
            expected.push_back(testing::StartsWith(fault));
        // The number and order of the faults must match too, so a fault that is told twice or
        // causes a second one fails the case.
        EXPECT_THAT(log, testing::ElementsAreArray(expected));
        EXPECT_EQ(machine.layouts.faults("x.csb"), log);
    }
}

TEST_F(LayoutTest, ALayoutThatIsMissingOrHoldsItselfIsToldOnce) {
    write("x.layout.json", R"({"parts": {"again": {"layout": "x.csb"}}})");
    EXPECT_NE(machine.layouts.make("x.csb")->child("again"), nullptr);
    EXPECT_THAT(log, ElementsAre("x.layout.json holds itself"));
    log.clear();
    machine.layouts.make("ui/gone.csb");
    // The test doesn't fix how many lines a missing file causes, only that asking a second time
    // adds none.
    const size_t told = log.size();
    EXPECT_THAT(log.front(), HasSubstr("ui/gone.layout.json is missing"));
    machine.layouts.make("ui/gone.csb");
    EXPECT_EQ(log.size(), told);
}

} // namespace
