/*
 * Tests particle effects by the triangles they draw. The tests write a .particles.json file, add
 * an emitter to the scene, let frames pass, and read the particles' places from a canvas that only
 * records. An emitter whose particles have all ended removes itself, so the raw pointers to it are
 * good only until then.
 */
#include "engine/layout/particles.h"

#include "tests/engine/layout/layoutTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Counts the particles that are drawn.
class CountingCanvas final : public Canvas {
public:
    void setState(const DrawState&) override {}
    Transform pixelTransform() const override { return {}; }
    Vec2 pixelsPerPoint() const override { return {1, 1}; }
    void picture(const Picture&, const Rect&, Blend) override {}
    void rectangle(const Rect&, Color, double, Blend) override {}
    // Keeps the corners of the last call only, so a test should show one emitter at a time.
    void triangles(const Texture*, const std::vector<Vertex>& corners, Blend) override { drawn = corners; }
    void beginMasked() override {}
    void endMasked(const Picture&, const Rect&, bool) override {}
    std::shared_ptr<Texture> endKept() override { return nullptr; }

    std::vector<Vertex> drawn;
};

class ParticlesTest : public LayoutTest {
protected:
    // The middles of all particles that are drawn now.
    std::vector<Vec2> places() const {
        CountingCanvas canvas;
        machine.stage.draw(canvas);
        std::vector<Vec2> found;
        // Each particle has six corners, two triangles. Corners 0 and 2 lie opposite each other,
        // so half their sum is the middle: (0, 0) and (4, 2) give (2, 1).
        for (size_t i = 0; i < canvas.drawn.size(); i += 6)
            found.push_back((canvas.drawn[i].position + canvas.drawn[i + 2].position) * 0.5);
        return found;
    }
};

TEST_F(ParticlesTest, ABurstLeavesAtOnceAndRemovesItselfAtTheEnd) {
    write("bang.particles.json", R"({"picture": "gone", "count": 5, "lasts": 0, "life": 0.5,
        "speed": 60, "angle": 90, "gravity": [60, 0]})");
    scene->add(std::make_shared<Particles>("bang.plist"));
    frames(1);
    EXPECT_EQ(places().size(), 5u);
    frames(15);
    // The first frame sends them off, and 15 more at 60 a second move them 60 * 15 / 60 = 15
    // upwards.
    EXPECT_NEAR(places().front().y, 15, 0.01);
    EXPECT_GT(places().front().x, 1);
    frames(14);
    EXPECT_EQ(scene->children().size(), 1u);
    frames(2);
    EXPECT_THAT(scene->children(), ElementsAre());
}

TEST_F(ParticlesTest, AStreamGoesOnUntilItIsStoppedAndWhatFliesEnds) {
    write("rain.particles.json", R"({"picture": "gone", "count": 10, "life": 0.5, "trails": true})");
    auto* rain = scene->add(std::make_shared<Particles>("rain.plist"));
    seconds(3);
    EXPECT_NEAR(places().size(), 10, 1);
    rain->stopEmitting();
    rain->setPosition({100, 0});
    frames(5);
    EXPECT_GT(places().size(), 0u);
    // The canvas ignores the state, so places are relative to the emitter: what stays at 0 is at
    // -100 once the emitter is at 100.
    EXPECT_NEAR(places().front().x, -100, 0.01) << "they stay behind when the emitter moves";
    seconds(0.5);
    EXPECT_THAT(scene->children(), ElementsAre());
}

TEST_F(ParticlesTest, WhatIsWrongIsToldWithFileAndLine) {
    write("odd.particles.json", "{\"picture\": \"gone\",\n\"life\": 0,\n\"colour\": \"#ffffff\"}");
    machine.layouts.particles("odd.plist");
    EXPECT_THAT(log, ElementsAre(testing::StartsWith("odd.particles.json:2: \"life\" should be above 0"),
                                 testing::StartsWith("odd.particles.json:3: \"colour\" means nothing here")));
}

} // namespace
