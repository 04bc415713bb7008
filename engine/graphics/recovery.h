// Brings the picture back after the system has taken the graphics away, as phones do with games in the
// background. All textures are empty then.
//
// Pictures on the stage are read again first. Meanwhile the game pauses, and moving dots show that it works.
// All other pictures that are in use follow while the game goes on.
#pragma once

#include "base/current.h"
#include "engine/stage/touch.h"

#include <memory>

class Fonts;
class Loader;
class Pictures;
class Screen;
class Stage;

class Recovery final : public Current<Recovery> {
public:
    Recovery(Screen& screen, Fonts& fonts, Pictures& pictures, Loader& loader, const Stage& stage,
             Touches& touches)
        : screen(screen),
          fonts(fonts),
          pictures(pictures),
          loader(loader),
          stage(stage),
          touches(touches) {}

    void begin();

private:
    Screen& screen;
    Fonts& fonts;
    Pictures& pictures;
    Loader& loader;
    const Stage& stage;
    Touches& touches;
    std::shared_ptr<void> loading;
    TouchBlock pause;
};
inline Recovery& recovery() {
    return Recovery::alive();
}
