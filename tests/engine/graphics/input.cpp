#include "engine/graphics/input.h"

#include "engine/controls/textField.h"
#include "engine/graphics/framePace.h"
#include "tests/engine/graphics/screenTest.h"

#include <SDL.h>
#include <fmt/format.h>

using testing::Contains;
using testing::ElementsAre;

namespace {

class InputTest : public ScreenTest {
protected:
    InputTest() {
        machine.screen.draw(); // handles the first events of the window
        read();
        scene->onTouch({.began =
                            [this](const Touch& touch) {
                                notes.push_back("began " + describe(touch));
                                return true;
                            },
                        .moved = [this](const Touch& touch) { notes.push_back("moved " + describe(touch)); },
                        .ended = [this](const Touch& touch) { notes.push_back("ended " + describe(touch)); },
                        .cancelled = [this](const Touch&) { notes.push_back("cancelled"); }});
    }

    static std::string describe(const Touch& touch) {
        return std::to_string(touch.finger) + " at " + std::to_string(std::lround(touch.position.x)) + " " +
               std::to_string(std::lround(touch.position.y));
    }

    static SDL_Event button(uint32_t type, int x, int y, int which = 0) {
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.which = static_cast<uint32_t>(which);
        event.button.x = x;
        event.button.y = y;
        return event;
    }

    static SDL_Event finger(uint32_t type, int64_t id, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        return event;
    }

    static SDL_Event key(int symbol, uint32_t type = SDL_KEYUP) {
        SDL_Event event{};
        event.type = type;
        event.key.keysym.sym = symbol;
        return event;
    }

    static SDL_Event plain(uint32_t type) {
        SDL_Event event{};
        event.type = type;
        return event;
    }

    bool read(std::vector<SDL_Event> events = {}) {
        for (SDL_Event& event : events)
            SDL_PushEvent(&event);
        return input.read();
    }

    std::vector<std::string> notes;
    Input input{machine.screen, machine.stage, machine.touches, machine.notices};
};

TEST_F(InputTest, TheMouseAndEachFingerTouchTheStage) {
    read({button(SDL_MOUSEBUTTONDOWN, 360, 1180), finger(SDL_FINGERDOWN, 77, 0.5F, 0.25F),
          finger(SDL_FINGERDOWN, 5, 0, 1), finger(SDL_FINGERUP, 77, 0.5F, 0.5F),
          finger(SDL_FINGERMOTION, 5, 1, 1), finger(SDL_FINGERDOWN, 99, 0, 0),
          button(SDL_MOUSEBUTTONUP, 0, 0)});
    EXPECT_THAT(notes, ElementsAre("began 0 at 360 100", "began 1 at 360 960", "began 2 at 0 0",
                                   "ended 1 at 360 640", "moved 2 at 720 0", "began 1 at 0 1280",
                                   "ended 0 at 0 1280"));
    machine.touches.cancelAll();
}

TEST_F(InputTest, TellsOfKeysAndOfTheBackground) {
    const Connection connections[] = {
        machine.notices.backKey.connect([this] { notes.emplace_back("back"); }),
        machine.notices.spaceKey.connect([this] { notes.emplace_back("space"); }),
        machine.notices.wentToBackground.connect([this] { notes.emplace_back("background"); }),
        machine.notices.cameToForeground.connect([this] { notes.emplace_back("foreground"); })};
    EXPECT_TRUE(read({key(SDLK_AC_BACK), key(SDLK_SPACE), button(SDL_MOUSEBUTTONDOWN, 360, 640),
                      plain(SDL_APP_WILLENTERBACKGROUND)}));
    EXPECT_TRUE(input.isInBackground());
    EXPECT_TRUE(read({plain(SDL_APP_DIDENTERFOREGROUND)}));
    EXPECT_THAT(notes,
                ElementsAre("back", "space", "began 0 at 360 640", "cancelled", "background", "foreground"));
    EXPECT_FALSE(read({plain(SDL_QUIT)}));
}

TEST_F(InputTest, ArrowKeysTiltThePhone) {
    const Connection tilting = machine.notices.tilted.connect(
        [this](Vec2 down) { notes.push_back(fmt::format("{:.1f} {:.1f}", down.x, down.y)); });
    read({key(SDLK_LEFT, SDL_KEYDOWN), key(SDLK_LEFT, SDL_KEYDOWN), key(SDLK_DOWN, SDL_KEYDOWN),
          key(SDLK_LEFT), key(SDLK_DOWN), key(SDLK_UP, SDL_KEYDOWN), key(SDLK_UP)});
    EXPECT_THAT(notes, ElementsAre("-1.0 0.0", "-0.7 -0.7", "0.0 -1.0", "0.0 -1.0", "0.0 1.0", "0.0 -1.0"));
}

TEST_F(InputTest, TheSensorTellsWhichSideIsDown) {
    SDL_Event sample = plain(SDL_SENSORUPDATE);
    const Connection tilting = machine.notices.tilted.connect(
        [this](Vec2 down) { notes.push_back(fmt::format("{:.1f} {:.1f}", down.x, down.y)); });
    for (const auto& [x, y] : {std::pair(0.0f, 9.8f), {9.8f, 0.0f}}) { // upright, then lying on its left side
        sample.sensor.data[0] = x;
        sample.sensor.data[1] = y;
        read({sample});
    }
    EXPECT_THAT(notes, ElementsAre("-0.0 -1.0", "-1.0 -0.0"));
}

TEST_F(InputTest, WhileAFieldIsInUseAllKeysBelongToIt) {
    const auto written = [](uint32_t type, const std::string& text) {
        SDL_Event event{};
        event.type = type;
        text.copy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text.size());
        return event;
    };
    const Connection connections[] = {
        machine.notices.backKey.connect([this] { notes.emplace_back("back"); }),
        machine.notices.spaceKey.connect([this] { notes.emplace_back("space"); })};
    TextField& field = *scene->add(std::make_shared<TextField>(Size{200, 50}));
    field.setLongest(4);
    read({written(SDL_TEXTINPUT, "lost"), key(SDLK_SPACE)});
    EXPECT_EQ(field.text(), "");
    EXPECT_THAT(std::exchange(notes, {}), ElementsAre("space"));

    field.startWriting();
    read({written(SDL_TEXTINPUT, "a "), key(SDLK_SPACE), written(SDL_TEXTEDITING, "xiao"),
          key(SDLK_BACKSPACE, SDL_KEYDOWN)});
    EXPECT_EQ(field.text(), "a "); // the other characters are still being composed
    read({written(SDL_TEXTINPUT, "小雨"), written(SDL_TEXTINPUT, "x")});
    EXPECT_EQ(field.text(), "a 小雨");
    read({key(SDLK_BACKSPACE, SDL_KEYDOWN), key(SDLK_BACKSPACE)});
    EXPECT_EQ(field.text(), "a 小");
    read({key(SDLK_ESCAPE, SDL_KEYDOWN), key(SDLK_ESCAPE)});
    EXPECT_FALSE(field.isWriting());
    EXPECT_THAT(notes, ElementsAre());
    read({key(SDLK_ESCAPE, SDL_KEYDOWN), key(SDLK_ESCAPE)});
    EXPECT_THAT(std::exchange(notes, {}), ElementsAre("back"));

    field.startWriting();
    read({button(SDL_MOUSEBUTTONDOWN, 700, 100), button(SDL_MOUSEBUTTONUP, 700, 100)});
    EXPECT_FALSE(field.isWriting()); // this touch ends writing, and has its usual effect elsewhere
    EXPECT_EQ(notes.size(), 2);
    field.startWriting();
    SDL_StopTextInput(); // as a phone does when its back key closes the keyboard
    read({key(SDLK_AC_BACK)});
    EXPECT_FALSE(field.isWriting());
    EXPECT_THAT(notes, Contains("back"));
    field.startWriting();
    EXPECT_TRUE(SDL_IsTextInputActive());
    field.removeFromParent();
    EXPECT_EQ(keyboard().writer(), nullptr);
}

TEST(FramePace, KeepsTheRhythmAndLosesNoMoreThanAStall) {
    FramePace pace;
    EXPECT_EQ(pace.start(100), 0);
    EXPECT_NEAR(pace.rest(100.01, 0.05), 0.04, 1e-9);
    EXPECT_NEAR(pace.start(100.05), 0.05, 1e-9);
    EXPECT_NEAR(pace.rest(100.06, 0.1), 0.09, 1e-9); // frames are slower from now on
    EXPECT_NEAR(pace.start(130), FramePace::LONGEST_FRAME, 1e-9);
    EXPECT_NEAR(pace.rest(130.01, 0.05), 0, 1e-9);
    EXPECT_NEAR(pace.start(130.02), 0.02, 1e-9);
    EXPECT_GT(pace.rest(130.03, 0.05), 0); // doesn't make up for the lost time
}

} // namespace
