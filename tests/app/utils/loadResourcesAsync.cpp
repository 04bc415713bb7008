#include "app/utils/loadResourcesAsync.h"

#include "engine/files/files.h"
#include "engine/graphics/imageFile.h"
#include "engine/graphics/pictures.h"
#include "tests/app/gameTest.h"
#include "tests/engine/waitUntil.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class LoadResourcesAsyncTest : public GameTest {
protected:
    LoadResourcesAsyncTest() {
        machine.files.searchFirst(playerFolder.path);
        writePng({1, 1, {255, 255, 255, 255}}, (playerFolder / "a.png").string());
        loader.setUpdateListener([this](double part) { notes.push_back(std::to_string(part).substr(0, 4)); });
        loader.setFinishListener([this] { notes.push_back("finished"); });
    }

    void startAndWait() {
        loader.start();
        EXPECT_TRUE(loader.isLoading());
        EXPECT_TRUE(waitUntil([this] { return !loader.isLoading(); }, [this] { frames(1); }));
    }

    LoadResourcesAsync loader;
};

TEST_F(LoadResourcesAsyncTest, ReportsEachPictureAndEndsOnceAlsoWhenFilesAreMissing) {
    loader.addImages({"a.png", "a.png", "missing.png"});
    loader.addPlists({"nowhere/sheet.plist", "a.plist"});
    loader.addArmature("missing.csb");
    EXPECT_THAT(loader.getAllTexturePaths(),
                ElementsAre("a.png", "a.png", "missing.png", "nowhere/sheet.png", "a.png"));
    startAndWait();
    frames(3);
    EXPECT_THAT(notes, ElementsAre("0.20", "0.40", "0.60", "0.80", "1.00", "finished"));
    EXPECT_TRUE(machine.pictures.isLoaded("a.png"));
}

TEST_F(LoadResourcesAsyncTest, CantBeChangedWhileItLoads) {
    loader.start();
    EXPECT_THROW(loader.addImage("a.png"), std::logic_error);
    EXPECT_THROW(loader.start(), std::logic_error);
    EXPECT_THROW(loader.clear(), std::logic_error);
    frames(2);
    EXPECT_THAT(notes, ElementsAre("finished"));
    loader.clear();
}

} // namespace
