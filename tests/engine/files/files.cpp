/*
 * Checks Files on a real temporary folder: the order in which folders are searched, the limit of
 * changes to the writable folder, what is logged, and late work. Each test of the fixture gets
 * fresh folders, and the log's lines are collected so that refusals can be counted. Replacing a
 * file is tried in forked processes that hit a limit of file size, since such a crash would
 * otherwise end the test program.
 */
#include "engine/files/files.h"

#include "base/log.h"
#include "engine/files/assetFile.h"
#include "tests/engine/temporaryFolder.h"

#include <gmock/gmock.h>

#include <csignal>
#include <fstream>
#include <future>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Optional;
using testing::SizeIs;

namespace {

class FilesTest : public testing::Test {
protected:
    FilesTest() {
        log.setSink([this](std::string_view line) { lines.emplace_back(line); });
    }

    TemporaryFolder folder;
    Log log;
    std::vector<std::string> lines;
    Files files{folder / "assets", folder / "player"};
};

TEST_F(FilesTest, TheFirstFolderThatHoldsANameWins) {
    // `files` may change nothing in "assets", so a second Files takes that folder as its writable
    // one.
    Files package(folder / "none", folder / "assets"); // for writing the packaged files
    package.write(package.writable / "version.json", "packaged");
    package.write(package.writable / "res/version.json", "in res");
    package.write(package.writable / "res/only.json", "only here");
    const auto update = files.writable / "update";
    files.write(update / "version.json", "updated");

    files.searchLast("res");
    // "version.json" lies in the package and in its "res"; the folder searched last loses, but
    // still supplies "only.json".
    EXPECT_THAT(files.read("version.json"), Optional(std::string("packaged")));
    EXPECT_THAT(files.read("only.json"), Optional(std::string("only here")));
    files.searchFirst(update);
    EXPECT_THAT(files.read("version.json"), Optional(std::string("updated")));
    EXPECT_THAT(files.size("version.json"), Optional(7));
    files.remove(update);
    // The folder is still in the search after its removal, so the name must fall through to the
    // package again.
    EXPECT_THAT(files.read("version.json"), Optional(std::string("packaged")));
    // From "assets" this path would lead to the player's folder, which exists; a name can't climb
    // out of the folders searched.
    EXPECT_FALSE(files.exists("../player"));
    EXPECT_FALSE(files.read("nowhere.json"));
    EXPECT_THAT(lines, IsEmpty());
}

TEST_F(FilesTest, ChangesOnlyWhatLiesInTheWritableFolder) {
    files.write(files.writable / "kept", "kept");
    // The writable folder itself is refused too, also when spelled with a dot. "player2" begins
    // with the same letters as "player", so comparing paths as plain text would let it through.
    for (const auto& path :
         {folder / "outside", files.writable / "../outside", files.writable, files.writable / ".",
          folder / "player2/file", std::filesystem::path("relative")}) {
        lines.clear();
        EXPECT_FALSE(files.write(path, "x")) << path;
        EXPECT_FALSE(files.append(path, "x")) << path;
        EXPECT_FALSE(files.remove(path)) << path;
        EXPECT_FALSE(files.move(files.writable / "kept", path)) << path;
        // One line for each of the four refusals above.
        EXPECT_EQ(lines.size(), 4u) << path;
    }
    EXPECT_THAT(files.list(folder.path), ElementsAre("player"));
    EXPECT_THAT(files.list(files.writable), ElementsAre("kept"));
}

TEST_F(FilesTest, KeepsFolders) {
    const auto& home = files.writable;
    EXPECT_TRUE(files.makeFolder(home / "empty/"));
    // A folder that is already there counts as success, with or without the slash at the end.
    EXPECT_TRUE(files.makeFolder(home / "empty"));
    EXPECT_TRUE(files.append(home / "a/history", "one\n"));
    EXPECT_TRUE(files.append(home / "a/history", "two\n"));
    // "b" doesn't exist yet; the move has to make it.
    EXPECT_TRUE(files.move(home / "a", home / "b/c"));
    EXPECT_THAT(files.read(home / "b/c/history"), Optional(std::string("one\ntwo\n")));
    EXPECT_TRUE(files.remove(home / "b"));
    // Removing what is already gone succeeds, while moving it, as below, fails.
    EXPECT_TRUE(files.remove(home / "b"));
    EXPECT_THAT(files.list(home), ElementsAre("empty"));
    EXPECT_FALSE(files.move(home / "b", home / "d"));
}

TEST_F(FilesTest, TheLogTellsNoFolderOfAPlayer) {
    const auto player = files.writable / "usr/secret";
    files.makeFolder(player / "record");
    files.write(player / "file", "");
    EXPECT_FALSE(files.write(player / "record", "x"));
    EXPECT_FALSE(files.append(player / "record", "x"));
    // Reading a folder fails with a line in the log, unlike reading a missing name, which is
    // silent.
    EXPECT_FALSE(files.read(player / "record"));
    EXPECT_FALSE(files.makeFolder(player / "file/folder"));
    EXPECT_FALSE(files.move(player, player / "record"));
    EXPECT_FALSE(files.write(player / "../../../outside", "x"));
    EXPECT_THAT(lines, SizeIs(6));
    EXPECT_THAT(lines, Each(Not(HasSubstr("secret"))));
}

// Runs `work` in a separate process, in which no file can get larger than `bytes`.
void runWithShortDisk(rlim_t bytes, bool survives, const std::function<bool()>& work) {
    // The limits and the signal would hit the test program itself, so they are set in a child. It
    // leaves by _exit, which runs no destructors; otherwise it would also destroy its copy of the
    // fixture, whose folder the parent still uses.
    const pid_t child = ::fork();
    if (child == 0) {
        const rlimit limit{bytes, bytes};
        ::setrlimit(RLIMIT_FSIZE, &limit);
        const rlimit noCore{0, 0};
        ::setrlimit(RLIMIT_CORE, &noCore);
        // Growing a file past the limit raises SIGXFSZ. By default this kills the process in the
        // middle of the write, like a crash; when ignored, the write fails with an error, like a
        // full disk.
        std::signal(SIGXFSZ, survives ? SIG_IGN : SIG_DFL);
        ::_exit(work() ? 0 : 1);
    }
    int status = 0;
    ::waitpid(child, &status, 0);
    // A surviving child must report that the work failed, by exit code 1; the other must have been
    // ended by the signal.
    if (survives)
        EXPECT_EQ(WEXITSTATUS(status), 1);
    else
        EXPECT_TRUE(WIFSIGNALED(status));
}

TEST_F(FilesTest, AFileSurvivesACrashOrAFullDiskWhileItIsReplaced) {
    const auto file = files.writable / "player.json";
    // Twice the limit of 50,000 bytes used below, so the new content can't be written whole.
    const std::string newContent(100'000, 'n');
    files.write(file, "old");
    for (const bool survives : {false, true}) {
        runWithShortDisk(50'000, survives, [&] { return files.write(file, newContent); });
        EXPECT_THAT(files.read(file), Optional(std::string("old")));
    }
    // The crash comes first in the loop, so nothing half written by either child may be left by
    // now.
    EXPECT_THAT(files.list(files.writable), ElementsAre("player.json"));
    EXPECT_TRUE(files.write(file, newContent));
    EXPECT_THAT(files.read(file), Optional(newContent));
}

TEST_F(FilesTest, NobodyWaitsForTheLateWorkOnOtherFiles) {
    const auto slow = files.writable / "player/record";
    const auto log = files.writable / "player/log";
    std::promise<void> disk;
    const auto isReady = disk.get_future().share();
    // Holds up the late work until the test releases it. The wait is bounded: if the append below
    // waited for this work, the test would fail after 20 seconds instead of hanging.
    files.later(slow, "", [&](int) {
        if (isReady.wait_for(std::chrono::seconds(20)) == std::future_status::ready)
            files.append(log, "the record\n");
    });
    files.endFrame();
    files.append(log, "a line\n");
    EXPECT_THAT(files.read(log), Optional(std::string("a line\n")));
    disk.set_value();
    // Asking about a file with pending work returns after that work and its callback, so the
    // callback's line is in the log by the next check.
    files.exists(slow); // has to wait
    EXPECT_THAT(files.read(log), Optional(std::string("a line\nthe record\n")));
}

TEST_F(FilesTest, LateWorkIsDoneBeforeItsFileIsTouched) {
    const auto file = files.writable / "late/player.json";
    files.makeFolder(file.parent_path());
    for (int i = 0; i < 50; ++i) {
        const auto other = files.writable / "late" / std::to_string(i);
        // Each round writes a file of its own and the shared one. Work on the same path keeps its
        // order, so the shared file must end with "49".
        for (const auto& path : {other, file})
            files.later(path, std::to_string(i), [](int error) { EXPECT_EQ(error, 0); });
    }
    EXPECT_THAT(files.read(file), Optional(std::string("49")));
    for (int i = 0; i < 50; ++i)
        EXPECT_THAT(files.read(files.writable / "late" / std::to_string(i)), Optional(std::to_string(i)));
    // If the removal didn't come after the pending write, the file would appear again.
    files.later(file, "gone", [](int) {});
    files.remove(file);
    EXPECT_FALSE(files.exists(file));
    // A path outside is refused at once with one line, and its callback is never run.
    files.later(folder / "outside", "", [](int) { ADD_FAILURE(); });
    EXPECT_EQ(lines.size(), 1u);
}

TEST(AssetFile, ReplacesTheLastEnding) {
    EXPECT_EQ(assetFile("ui/pause.csb", ".layout.json"), "ui/pause.layout.json");
    // The dot belongs to the folder, so the name has no ending and the new one is added.
    EXPECT_EQ(assetFile("v1.2/pause", ".wav"), "v1.2/pause.wav");
    EXPECT_EQ(assetFile("jump.1.mp3", ".wav"), "jump.1.wav");
}

} // namespace
