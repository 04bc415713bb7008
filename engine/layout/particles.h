// Sparks, bubbles or smoke: many small copies of one picture, which fly as a file describes.
//
//     board->add(std::make_shared<Particles>("particles/particle_bao.plist"), 257)->setPosition(place);
//
// This is the file particles/particle_bao.particles.json; README.md in this folder describes its format.
// Particles have their own random numbers, so that they don't affect those of the game.
#pragma once

#include "base/random.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/picture.h"
#include "engine/layout/particleStyle.h"
#include "engine/stage/node.h"

#include <memory>
#include <string_view>
#include <vector>

class Particles final : public Node {
public:
    explicit Particles(std::string_view name);
    NodePtr copy() const override; // the copy begins from the start

    // Emits no further particles. Those that exist fly on to their end.
    void stopEmitting() { isEmitting = false; }
    // Whether there are particles, or will be.
    bool isAlive() const { return isEmitting || !flying.empty(); }

    // Removes this node when the last particle has gone.
    bool removesItself = true;
    Blend blend;

protected:
    Particles(const Particles& other);
    void onEnter() override;
    void onLeave() override { ticking.stop(); }
    void draw(Canvas& canvas) const override;

private:
    struct Particle {
        Vec2 position, velocity;
        double age, life;
        double size;
        double angle, spin; // degrees
    };

    void advance(double seconds);
    void emit(double seconds);
    void emitOne();
    double pick(const ParticleStyle::Range& range);

    const std::shared_ptr<const ParticleStyle> style;
    const PicturePtr picture;
    Random chance;
    std::vector<Particle> flying;
    mutable std::vector<Vertex> corners; // a member, so that its memory is reused
    Transform lastWorld;
    double emittedSeconds = 0;
    double due = 0; // how many particles still have to be emitted, with a fraction for the next one
    bool isEmitting = true;
    Timer ticking;
};
