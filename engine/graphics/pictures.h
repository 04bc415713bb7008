// All pictures that are loaded, by the names that the game's tables give them.
//
// A name stands for a frame of a loaded sheet, or else for a file, or else for a frame in the sheet that is
// called as its folder: "ui/common/close.png" in "ui/common/common" or "ui/common". What is missing shows as
// a plain placeholder with its name on it, and one line of the log.
#pragma once

#include "engine/graphics/sharedTextures.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

class Files;
class Screen;
struct SheetFile;

class Pictures {
public:
    Pictures(const Screen& pictureScreen, const Files& pictureFiles)
        : screen(pictureScreen),
          files(pictureFiles),
          textures(pictureScreen) {}

    // Pictures with words exist once for each language: while this says "chinese", "chinese/words/win.png"
    // takes the place of "words/win.png". Pictures that already show stay as they are.
    std::string language;

    PicturePtr get(std::string_view name);
    // Nothing in place of a placeholder.
    PicturePtr find(std::string_view name);

    // Reads a sheet, unless it is there. Answers whether it is there now; says in the log why not.
    bool loadSheet(std::string_view name);
    bool isLoaded(std::string_view sheetName) const;
    // One of its pictures; whoever holds that keeps the sheet. Null when the sheet isn't loaded.
    PicturePtr anyOf(std::string_view sheetName) const;
    // Takes in what was read elsewhere, and made fit for a screen of this scale.
    double screenScale() const;
    void add(SheetFile sheet);

    // A picture of its own, for what is drawn while the game runs, such as text.
    PicturePtr fromPixels(Pixels pixels, double pixelsPerPoint = 1, std::string name = {}) const;

    // The same picture in shades of grey.
    PicturePtr withoutColors(const Picture& picture) const;

    // Lets go of every sheet of which no picture is in use. A frame that is asked for later brings its sheet
    // back, and what was missing is looked for again.
    void releaseUnused();

private:
    struct Sheet {
        std::string name;
        std::vector<std::string> frames;
        bool isLoaded = false;
    };
    struct Frame {
        PicturePtr picture; // nothing while its sheet is released
        size_t sheet;
    };

    PicturePtr findExactly(const std::string& key);
    PicturePtr placeholder(std::string_view name);

    const Screen& screen;
    const Files& files;
    SharedTextures textures;
    std::vector<Sheet> sheets;
    std::unordered_map<std::string, Frame> frames;
    std::unordered_map<std::string, PicturePtr> placeholders;
    std::unordered_set<std::string> missing; // so that the disk is asked once
};
