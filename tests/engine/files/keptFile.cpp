/*
 * Checks that a KeptFile gives back a whole state whatever interrupts a save. The test program
 * replaces write, fsync and rename, and counts these calls as steps; at a chosen step the process
 * ends or the disk is full. Tests repeat a save with the trouble one step later each time, then
 * open the file again and look at what is found. The trouble and its counter are global, so they
 * also reach the code under test.
 */
#include "engine/files/keptFile.h"

#include "base/log.h"
#include "tests/engine/temporaryFolder.h"

#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include <dlfcn.h>
#include <sys/wait.h>
#include <unistd.h>

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Optional;

namespace {

// END stops the process at the chosen step; NO_SPACE makes that step and the following ones fail.
enum class Trouble { NONE, END, NO_SPACE };

// The trouble that this process gets, and at which of its next changes of the disk.
Trouble trouble = Trouble::NONE;
// With 2, two changes succeed and the third meets the trouble. The count then goes below zero, so
// later changes meet it as well.
std::atomic<int> stepsBefore = 0;

// Whether this change of the disk fails.
bool meetTrouble() {
    // The order matters: without trouble the counter isn't touched, so the preparations of a test
    // use up no steps.
    if (trouble == Trouble::NONE || stepsBefore-- > 0)
        return false;
    // Ends at once, without destructors that could still finish the save.
    if (trouble == Trouble::END)
        ::_exit(1);
    // The caller learns the reason from errno, as from the real functions; the text in the log
    // depends on it.
    errno = ENOSPC;
    return true;
}

// Finds the next definition after the one in this program, which is the system's. Calling the
// function by its name would end up in the replacement again.
template <typename Function>
Function* systemFunction(const char* name) {
    return reinterpret_cast<Function*>(::dlsym(RTLD_NEXT, name));
}

} // namespace

// These replace the system's functions in the whole test program.
extern "C" {

ssize_t write(int file, const void* bytes, size_t count) {
    static const auto real = systemFunction<ssize_t(int, const void*, size_t)>("write");
    // At the very step of the trouble half of the bytes still reach the file: of 6 bytes, 3. So a
    // torn file is left behind, not merely a missing one.
    if (trouble != Trouble::NONE && stepsBefore == 0)
        real(file, bytes, count / 2);
    return meetTrouble() ? -1 : real(file, bytes, count);
}

int fsync(int file) {
    static const auto real = systemFunction<int(int)>("fsync");
    return meetTrouble() ? -1 : real(file);
}

int rename(const char* from, const char* to) noexcept {
    static const auto real = systemFunction<int(const char*, const char*)>("rename");
    return meetTrouble() ? -1 : real(from, to);
}
}

namespace {

class KeptFileTest : public testing::Test {
protected:
    KeptFileTest() {
        log.setSink([this](std::string_view line) { lines.emplace_back(line); });
    }
    // Runs also after a failed ASSERT has left a test early; otherwise the trouble would spread to
    // the next test.
    ~KeptFileTest() override { trouble = Trouble::NONE; }

    // The full stop marks the end of a state, so a torn "thi" or an empty file isn't whole.
    static bool isWhole(std::string_view content) { return content.ends_with('.'); }
    KeptFile open() { return KeptFile(files, file, isWhole); }
    std::string inFile(const std::string& ending = "") {
        return files.read(file.string() + ending).value_or("none");
    }

    TemporaryFolder folder;
    Log log;
    std::vector<std::string> lines;
    Files files{folder / "assets", folder / "player"};
    const Files::Path file = files.writable / "guest/record";
    const std::string before = file.string() + ".before";
};

TEST_F(KeptFileTest, TheGameMayEndAtEachStepOfASave) {
    int step = 0;
    // Step 0 ends the child at its first change of the disk, step 1 at the second, and so on,
    // until a child gets through its save and exits with 0.
    for (bool isSaved = false; !isSaved; ++step) {
        ASSERT_LT(step, 100);
        SCOPED_TRACE(step);
        files.remove(file.parent_path());
        // Two saves, so that the record holds "second." and ".before" holds "first." when the
        // child begins.
        for (const std::string content : {"first.", "second."}) {
            KeptFile kept = open();
            kept.save(content);
            ASSERT_TRUE(kept.flush());
        }
        const pid_t child = ::fork();
        if (child == 0) {
            // A fork copies the calling thread alone, so the child can't rely on late work of the
            // parent's Files and makes its own.
            Files own(folder / "assets", files.writable);
            KeptFile kept(own, file, isWhole);
            stepsBefore = step;
            trouble = Trouble::END;
            kept.save("third.");
            kept.flush();
            trouble = Trouble::NONE;
            ::_exit(0);
        }
        int status = 0;
        ::waitpid(child, &status, 0);
        isSaved = status == 0;

        const std::string found = open().content().value_or("nothing");
        // An interrupted save may give the old or the new state, as it may have ended after the
        // new one was complete. A save that got through must give the new one.
        EXPECT_TRUE(found == "third." || (found == "second." && !isSaved)) << found;
        const bool hasBoth = files.exists(file) && files.exists(before);
        // If the record or its predecessor is missing, the ".new" file must be there, so there is
        // no moment with a single copy.
        EXPECT_TRUE(hasBoth || files.exists(file.string() + ".new"));
        KeptFile kept = open();
        kept.save("fourth.");
        EXPECT_TRUE(kept.flush());
        EXPECT_EQ(inFile(), "fourth.");
        // The state found after the interruption, and not a torn one, becomes the predecessor.
        EXPECT_EQ(inFile(".before"), found);
    }
    // The loop ends one above the number of changes in a save, so this asks for at least four. It
    // would also fail if the replaced functions weren't reached at all.
    EXPECT_GE(step, 5);
    EXPECT_THAT(lines, IsEmpty());
}

// A player's data are in several files that must fit together.
TEST_F(KeptFileTest, WhatWaitsForTheDiskTogetherChangesTogether) {
    const Files::Path other = files.writable / "guest/city/record";
    const auto found = [&](const Files::Path& path) {
        return KeptFile(files, path, isWhole).content().value_or("nothing");
    };
    int step = 0;
    for (bool isSaved = false; !isSaved; ++step) {
        ASSERT_LT(step, 100);
        SCOPED_TRACE(step);
        files.remove(file.parent_path());
        const pid_t child = ::fork();
        if (child == 0) {
            Files own(folder / "assets", files.writable);
            KeptFile level(own, file, isWhole), city(own, other, isWhole);
            const auto saveBoth = [&](const std::string& content) {
                // Replaced before finish() is called, so this content must never be found on the
                // disk, not even after the pause.
                level.save("older.");
                std::this_thread::sleep_for(std::chrono::milliseconds(5)); // nothing may be written yet
                city.save(content);
                level.save(content);
                own.finish(own.writable);
            };
            saveBoth("old.");
            stepsBefore = step;
            trouble = Trouble::END;
            saveBoth("new.");
            trouble = Trouble::NONE;
            ::_exit(0);
        }
        int status = 0;
        ::waitpid(child, &status, 0);
        isSaved = status == 0;
        const Files afterRestart(folder / "assets", files.writable);
        // Either both files have the new content or neither has, whichever step was the last.
        EXPECT_EQ(found(file), found(other));
        EXPECT_THAT(found(file), testing::AnyOf("old.", "new."));
    }
    EXPECT_GE(step, 10);
}

TEST_F(KeptFileTest, AFullDiskIsToldOnceAndTriedAgain) {
    for (int step = 0; step < 4; ++step) {
        SCOPED_TRACE(step);
        lines.clear();
        KeptFile kept = open();
        kept.save("old.");
        ASSERT_TRUE(kept.flush());
        stepsBefore = step;
        trouble = Trouble::NO_SPACE;
        // Three tries, each refused, but the log gets one line for all of them.
        for (int i = 0; i < 3; ++i) {
            kept.save("new.");
            EXPECT_FALSE(kept.flush());
        }
        trouble = Trouble::NONE;
        // The folder isn't named.
        EXPECT_THAT(lines, ElementsAre("Can't write record: No space left on device"));
        EXPECT_THAT(open().content(), Optional(std::string("old.")));
        // The same content as in the refused tries. It must not pass for unchanged, since it never
        // reached the disk.
        kept.save("new.");
        EXPECT_TRUE(kept.flush());
        EXPECT_THAT(open().content(), Optional(std::string("new.")));
    }
}

// Otherwise a level would be lost while its rewards stay.
TEST_F(KeptFileTest, WhatAFullDiskRefusedTogetherIsWrittenTogether) {
    KeptFile level = open(), player(files, files.writable / "guest/player", isWhole);
    trouble = Trouble::NO_SPACE;
    level.save("won.");
    player.save("won.");
    EXPECT_FALSE(player.flush());
    // Only `player` was flushed, yet `level` failed with it, as both waited together.
    EXPECT_TRUE(level.hasFailed());
    trouble = Trouble::NONE;
    player.save("won more.");
    EXPECT_TRUE(player.flush());
    // `level` wasn't saved again; its refused content goes to the disk along with the new save of
    // `player`.
    EXPECT_EQ(inFile(), "won.");
    EXPECT_FALSE(level.hasFailed());
}

TEST_F(KeptFileTest, TakesTheLastWholeState) {
    const std::string none = "none";
    struct Case {
        std::string file, before, expected;
        std::vector<std::string> setAside;
    };
    // "ne" and "ol" are torn states, and `none` means that the file isn't made. An empty file
    // counts as damaged and is set aside, but a missing one is no damage and isn't logged.
    const Case cases[] = {
        {"new.", "old.", "new.", {}},
        {"ne", "old.", "old.", {"record.damaged"}},
        {"", "old.", "old.", {"record.damaged"}},
        {none, "old.", "old.", {}},
        {"new.", "ol", "new.", {}},
        {"ne", "ol", none, {"record.before.damaged", "record.damaged"}},
        {"ne", none, none, {"record.damaged"}},
        {none, none, none, {}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.file + " " + each.before);
        lines.clear();
        files.remove(file.parent_path());
        files.makeFolder(file.parent_path());
        if (each.file != none)
            files.write(file, each.file);
        if (each.before != none)
            files.write(before, each.before);
        KeptFile kept = open();
        EXPECT_EQ(kept.content().value_or(none), each.expected);
        // One line even when both files are set aside.
        EXPECT_EQ(lines.size(), each.setAside.empty() ? 0u : 1u);
        EXPECT_THAT(lines, Each(Not(HasSubstr("guest")))) << "the folder tells who plays";
        for (const std::string& name : each.setAside)
            EXPECT_TRUE(files.exists(file.parent_path() / name));

        kept.save(kept.content().value_or("first."));
        EXPECT_TRUE(kept.flush());
        EXPECT_TRUE(isWhole(inFile()));
        // When the record was damaged, the save must not push it into ".before", where it would
        // replace the last whole state.
        if (each.file != none && each.expected == each.before)
            EXPECT_EQ(inFile(".before"), each.before);
    }
}

TEST_F(KeptFileTest, WhatCanNotBeReadIsNeverWrittenOver) {
    files.makeFolder(file); // a folder can be opened, but not read as a file
    files.write(before, "old.");
    KeptFile kept = open();
    EXPECT_THAT(kept.content(), Optional(std::string("old.")));
    kept.save("new.");
    // The unreadable record may hold a newer state than ".before", so the save is refused and both
    // stay where they are.
    EXPECT_FALSE(kept.flush());
    EXPECT_THAT(files.list(file.parent_path()), ElementsAre("record", "record.before"));
    EXPECT_THAT(lines, ElementsAre(HasSubstr("Can't read")));
}

TEST_F(KeptFileTest, WritesOnlyWhatHasChanged) {
    KeptFile kept = open();
    kept.save("same.");
    kept.flush();
    // Any write would fail from here on, so a flush that succeeds shows that none was tried. The
    // second KeptFile has to know this from the content it read.
    trouble = Trouble::NO_SPACE;
    kept.save("same.");
    EXPECT_TRUE(kept.flush());
    KeptFile again = open();
    again.save("same.");
    EXPECT_TRUE(again.flush());
}

} // namespace
