/*
 * Checks the log that keeps records in numbered files, from which they are read back by file
 * number and count of records to skip. A record is stored as its length, a line break and its
 * bytes, and a file named info holds the latest number. The tests go through ordinary use, the
 * change to the next file, and folders whose content is damaged.
 */
#include "app/stat/statLogger.h"

#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class StatLoggerTest : public GameTest {
protected:
    Files::Path folder() const { return machine.files.writable / "stat/item"; }
    void write(const std::string& name, const std::string& content) {
        std::filesystem::create_directories(folder());
        std::ofstream(folder() / name) << content;
    }
};

TEST_F(StatLoggerTest, RecordsOfAnyBytesComeBackInTheirOrder) {
    // Looks like a length line and contains a zero byte, so it survives only if records are read
    // by length. The 5 is needed, as the text would otherwise end at the zero.
    const std::string binary("\n3\n\0a", 5);
    StatLogger logger(folder());
    EXPECT_THAT(logger.readAllMsg(1, 0), IsEmpty());
    logger.log("first");
    logger.log(binary);
    EXPECT_THAT(logger.readAllMsg(1, 0), ElementsAre("first", binary));
    logger.log("third"); // goes into the same file, after the records that were read
    EXPECT_THAT(logger.readAllMsg(1, 2), ElementsAre("third"));
    EXPECT_EQ(machine.files.read(folder() / "info"), "1\n");
}

TEST_F(StatLoggerTest, AFullFileIsFollowedByTheNext) {
    StatLogger logger(folder());
    logger.log(std::string(10240, 'x')); // with its length, this is more than a file may hold
    EXPECT_EQ(logger.getLatestIndex(), 1);
    logger.log("next");
    EXPECT_EQ(logger.getLatestIndex(), 2);
    EXPECT_THAT(logger.readAllMsg(2, 0), ElementsAre("next"));
    EXPECT_EQ(StatLogger(folder()).getLatestIndex(), 2);
}

TEST_F(StatLoggerTest, ADamagedNoteLeadsNotBackToOldNumbers) {
    write("info", "7x");
    // The note is not a whole number, so the highest file name decides. Names are compared as
    // numbers; as text, 9 would come after 12.
    write("9", "");
    write("12", "");
    EXPECT_EQ(StatLogger(folder()).getLatestIndex(), 12);
}

TEST_F(StatLoggerTest, WhatCameBeforeADamageIsKeptUntilItIsRead) {
    // In turn: fewer bytes than announced, no number, a negative length, one too large for an
    // integer, and a length without its line break.
    for (const char* damage : {"9\nshort", "x\n", "-3\nabc", "99999999999999999999\na", "4"}) {
        write("1", std::string("2\nok") + damage);
        StatLogger logger(folder());
        EXPECT_THAT(logger.readAllMsg(1, 0), ElementsAre("ok")) << damage;
        logger.log("after"); // must not be written behind the damage
        EXPECT_THAT(logger.readAllMsg(2, 0), ElementsAre("after")) << damage;
        // Skipping the one good record leaves nothing to read, and then the file is deleted.
        EXPECT_THAT(logger.readAllMsg(1, 1), IsEmpty()) << damage;
        EXPECT_FALSE(machine.files.exists(folder() / "1")) << damage;
        machine.files.remove(folder());
    }
}

} // namespace
