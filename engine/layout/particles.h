// Sparks, bubbles, smoke: many small copies of one picture that fly from a point, as a description file says.
//
//     board->add(std::make_shared<Particles>("particles/particle_bao.plist"), 257)->setPosition(place);
//
// The file is particles/particle_bao.particles.json; README.md beside this file shows the form. What is
// random here takes nothing from the game's chance.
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
    NodePtr copy() const override; // which begins anew

    // Emits no more; what flies already goes on to its end.
    void stopEmitting() { isEmitting = false; }
    // Whether anything flies or will fly.
    bool isAlive() const { return isEmitting || !flying.empty(); }

    // Leaves its parent when the last particle has gone.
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
    mutable std::vector<Vertex> corners; // kept between frames, so that drawing allocates nothing
    Transform lastWorld;
    double emittedSeconds = 0;
    double due = 0; // particles that should have left by now, with the fraction of the next
    bool isEmitting = true;
    Timer ticking;
};
