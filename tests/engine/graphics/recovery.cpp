#include "engine/graphics/recovery.h"

#include "engine/files/files.h"
#include "engine/graphics/imageFile.h"
#include "engine/text/label.h"
#include "tests/engine/graphics/screenTest.h"
#include "tests/engine/temporaryFolder.h"
#include "tests/engine/waitUntil.h"

namespace {

class RecoveryTest : public ScreenTest {
protected:
    RecoveryTest() {
        machine.files.searchFirst("res");
        machine.files.searchFirst(folder.path);
    }

    void layPicture(const std::string& name, Color color, int side) {
        Pixels pixels{side, side, {}};
        for (int i = 0; i < side * side; ++i)
            pixels.bytes.insert(pixels.bytes.end(), {color.red, color.green, color.blue, 255});
        writePng(pixels, (folder / name).string());
    }
    Sprite* show(const PicturePtr& picture, double x) {
        Sprite* const sprite = scene->add(std::make_shared<Sprite>(picture));
        sprite->setAnchor({0, 0});
        sprite->setScale(4 / picture->size.width);
        sprite->setPosition({x, 0});
        return sprite;
    }
    void framesUntil(const std::function<bool()>& isDone) {
        EXPECT_TRUE(waitUntil(isDone, [this] { machine.advance(0); }));
    }
    void wait() {
        framesUntil([this] { return !machine.screen.isWaiting; });
    }

    TemporaryFolder folder;
};

TEST_F(RecoveryTest, EverythingComesBackFromItsFileOrItsOwnPixels) {
    layPicture("small.png", RED, 8);
    layPicture("large.png", GREEN, 1300); // has a texture of its own
    show(machine.pictures.get("small.png"), 0);
    show(machine.pictures.get("large.png"), 4);
    show(plain(BLUE, 4), 8);
    show(plain({60, 60, 0}, 4), 12)->setGrey(true);
    Label* const label = scene->add(std::make_shared<Label>("开", TextStyle{.size = 16}));
    label->setPosition({24, 8});
    const auto picture = [this] {
        machine.screen.paint(*scene, {32, 16});
        return machine.screen.paint(*scene, {32, 16}).bytes;
    };
    const auto before = picture();
    ASSERT_EQ(drawn(12, 1), "rrrrggggbbbb\n");
    for (const bool isTwice : {false, true}) {
        recovery().begin();
        EXPECT_EQ(drawn(12, 1), "........bbbb\n");
        if (isTwice)
            recovery().begin(); // once more, before all has been read
        wait();
        EXPECT_EQ(picture(), before);
    }
}

TEST_F(RecoveryTest, TheGamePausesUntilTheStageIsWholeAndTheRestFollows) {
    layPicture("seen.png", RED, 8);
    layPicture("hidden.png", GREEN, 8);
    layPicture("asked for.png", BLUE, 8);
    layPicture("unused.png", BLUE, 8);
    machine.pictures.get("unused.png");
    const PicturePtr askedFor = machine.pictures.get("asked for.png");
    show(machine.pictures.get("seen.png"), 0);
    Sprite* const hidden = show(machine.pictures.get("hidden.png"), 0);
    hidden->setVisible(false);
    int steps = 0, taps = 0;
    const Timer counting = scene->every(0, [&](double) { ++steps; });
    scene->onTouch({.began = [&](const Touch&) { return ++taps > 0; }});

    recovery().begin();
    machine.touches.begin(*scene, 1, {1, 1});
    machine.touches.end(1, {1, 1});
    machine.screen.draw();
    EXPECT_EQ(machine.pictures.get("asked for.png"), askedFor);
    EXPECT_TRUE(machine.pictures.isLoaded("asked for.png")); // whoever asks doesn't wait for its turn
    EXPECT_FALSE(machine.pictures.isLoaded("seen.png"));
    EXPECT_EQ(steps + taps, 0);
    wait();
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(drawn(4, 1), "rrrr\n");
    hidden->setVisible(true);
    framesUntil([this] { return machine.pictures.isLoaded("hidden.png"); });
    EXPECT_EQ(drawn(4, 1), "gggg\n");
    EXPECT_FALSE(machine.pictures.isLoaded("unused.png"));
}

// The window may have another size when the player comes back, and an update may have brought other files.
TEST_F(RecoveryTest, AFileThatHasChangedDoesntSpoilItsNeighbours) {
    layPicture("first.png", RED, 8);
    layPicture("second.png", GREEN, 8);
    show(machine.pictures.get("first.png"), 0);
    show(machine.pictures.get("second.png"), 4);
    layPicture("first.png", BLUE, 64);
    recovery().begin();
    wait();
    EXPECT_EQ(drawn(8, 1), "....gggg\n");
    show(machine.pictures.get("first.png"), 0);
    EXPECT_EQ(drawn(8, 1), "bbbbgggg\n");
}

} // namespace
