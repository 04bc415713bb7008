// An engine that draws without a window, for tests that compare the pixels of small scenes.
#pragma once

#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"
#include "tests/engine/engineTest.h"

#include <gmock/gmock.h>

inline constexpr Color RED{255, 0, 0}, GREEN{0, 255, 0}, BLUE{0, 0, 255};

class ScreenTest : public testing::Test {
protected:
    // Starting the graphics driver takes a while, so all tests share it.
    static void SetUpTestSuite() {
        shared = std::make_unique<Engine>(
            Engine::Settings{.clock = std::make_unique<ManualClock>(), .screen = ScreenKind::HIDDEN});
    }
    static void TearDownTestSuite() { shared.reset(); }

    ScreenTest() { machine.stage.replace(scene); }

    PicturePtr plain(Color color, int side, uint8_t opacity = 255) {
        Pixels pixels{side, side, {}};
        for (int i = 0; i < side * side; ++i)
            pixels.bytes.insert(pixels.bytes.end(), {color.red, color.green, color.blue, opacity});
        return machine.pictures.fromPixels(std::move(pixels));
    }

    // A square in one colour. Its lower left corner is at (x, y).
    Sprite* square(Node& parent, Color color, Vec2 corner, int side = 4, int order = 0) {
        Sprite* sprite = parent.add(std::make_shared<Sprite>(plain(color, side)), order);
        sprite->setAnchor({0, 0});
        sprite->setPosition(corner);
        return sprite;
    }

    // The lower left corner of the stage as text, from the top row down. Each pixel is a letter: r, g, b, w
    // for white, . for black, and ? for any other colour.
    std::string drawn(int width, int height) {
        const Size size{static_cast<double>(width), static_cast<double>(height)};
        const Pixels pixels = machine.screen.paint(*scene, size);
        std::string text;
        for (int i = 0; i < width * height; ++i) {
            const uint8_t* pixel = &pixels.bytes[static_cast<size_t>(i) * 4];
            const Color color{pixel[0], pixel[1], pixel[2]};
            text += color == RED     ? 'r'
                    : color == GREEN ? 'g'
                    : color == BLUE  ? 'b'
                    : color == WHITE ? 'w'
                    : color == BLACK ? '.'
                                     : '?';
            if (i % width == width - 1)
                text += '\n';
        }
        return text;
    }

    Color pixel(int x, int y) {
        const Pixels pixels = machine.screen.paint(*scene, {16, 16});
        const uint8_t* at = &pixels.bytes[static_cast<size_t>((15 - y) * 16 + x) * 4];
        return {at[0], at[1], at[2]};
    }

    Engine& machine = *shared;
    std::shared_ptr<Scene> scene = std::make_shared<Scene>();

private:
    static inline std::unique_ptr<Engine> shared;
};
