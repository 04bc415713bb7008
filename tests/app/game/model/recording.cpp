/*
 * Writes a game down to a text file with a recorder, then gives that file to a replayer and
 * compares the answers. Both take the same calls: the recorder notes its random numbers and
 * clicks, while the replayer ignores the arguments and hands the notes back in their order.
 */
#include "app/game/model/recording.h"

#include "app/game/model/repeatableEnvironment.h"

#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

class RecordingTest : public testing::Test {
protected:
    ~RecordingTest() override { std::filesystem::remove(path); }

    std::string read() const {
        std::ostringstream text;
        text << std::ifstream(path).rdbuf();
        return text.str();
    }

    // The process id keeps test processes that run side by side out of each other's file.
    const std::string path = testing::TempDir() + "recording" + std::to_string(getpid()) + ".txt";
    RepeatableEnvironment environment;
};

TEST_F(RecordingTest, GivesBackWhatItWroteDown) {
    const auto recorder = createRecorder(path, environment);
    const int first = recorder->random(1, 6);
    const int second = recorder->random(-9, -5);
    EXPECT_EQ(recorder->click({2, 4}), (GridPos{2, 4}));
    EXPECT_EQ(recorder->getTotalRound(), std::nullopt);
    recorder->finish(true, 12);
    // The result stands first, although finish is called last.
    EXPECT_EQ(read(), "result(win,12)\nrandom " + std::to_string(first) + "\nrandom " +
                          std::to_string(second) + "\nclick(2,4)\nend\n");

    const auto replayer = createReplayer(path, environment);
    EXPECT_EQ(environment.getLogged(), (std::vector<std::string>{"result(win,12)", "win,12"}));
    EXPECT_EQ(replayer->getTotalRound(), 12);
    // Neither recorded number lies within 100 to 200, so a match must come from the file.
    EXPECT_EQ(replayer->random(100, 200), first);
    EXPECT_EQ(replayer->random(100, 200), second);
    EXPECT_EQ(replayer->click({9, 9}), (GridPos{2, 4}));
    replayer->finish(false, 0);
    EXPECT_THAT(read(), testing::StartsWith("result(win,12)")) << "a replay changes nothing";

    createRecorder(path, environment)->finish(false, 0);
    EXPECT_EQ(read(), "result(lose,0)\nend\n");
}

TEST_F(RecordingTest, StopsWhenTheLevelGoesAnotherWay) {
    // A call that throws nothing gives an empty text, which equals none of the messages below.
    const auto messageOf = [](const auto& call) -> std::string {
        try {
            call();
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_THAT(messageOf([&] { createReplayer(path, environment); }), testing::HasSubstr("is no recording"));
    std::ofstream(path) << "result(lose,3)\nclick(1,2)\nrandom 3\n";
    const auto replayer = createReplayer(path, environment);
    // A call that doesn't fit still uses up its line: this one takes the click, and the next one
    // takes the random.
    EXPECT_EQ(messageOf([&] { replayer->random(1, 2); }), "Expect random!");
    EXPECT_EQ(messageOf([&] { replayer->click({1, 2}); }), "Expect click(row,column)!");
    EXPECT_EQ(messageOf([&] { replayer->random(1, 2); }), "Expect random!") << "nothing more in the file";
}

} // namespace
