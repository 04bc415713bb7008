/*
 * Simulates and draws the particles of one node. On each tick, advance ages and moves those in
 * flight, drops the expired ones, emits new ones and may then remove the node; draw turns the rest
 * into one list of triangles. Positions are kept in the node's own space, so particles follow the
 * node unless the style asks for trails.
 */
#include "engine/layout/particles.h"

#include "engine/engine.h"
#include "engine/graphics/pictures.h"
#include "engine/layout/layouts.h"

#include <algorithm>
#include <numbers>

namespace {

constexpr double RADIANS = std::numbers::pi / 180;

double mix(double from, double to, double progress) {
    return from + (to - from) * progress;
}

Color mix(Color from, Color to, double progress) {
    const auto channel = [progress](uint8_t a, uint8_t b) {
        // The cast cuts off the fraction, so adding a half rounds: halfway from 0 to 255 is 127.5,
        // which becomes 128.
        return static_cast<uint8_t>(mix(a, b, progress) + 0.5);
    };
    return {channel(from.red, to.red), channel(from.green, to.green), channel(from.blue, to.blue)};
}

} // namespace

Particles::Particles(std::string_view name)
    : style(engine().layouts.particles(name)),
      picture(engine().pictures.get(style->picture)),
      chance(engine().layouts.newSeed()) {
    blend = style->blend;
}

// The particles in flight, the elapsed time and the emitting flag keep their initial values, so
// the copy starts afresh. Its own seed keeps it from repeating the original's pattern.
Particles::Particles(const Particles& other)
    : Node(other),
      removesItself(other.removesItself),
      blend(other.blend),
      style(other.style),
      picture(other.picture),
      chance(engine().layouts.newSeed()) {}

NodePtr Particles::copy() const {
    return std::shared_ptr<Particles>(new Particles(*this));
}

double Particles::pick(const ParticleStyle::Range& range) {
    return mix(range.low, range.high, chance.real());
}

void Particles::onEnter() {
    // Must be set before the first tick, or trailing particles would be shifted by the whole way
    // from an outdated transform.
    lastWorld = toWorld();
    ticking = every(0, [this](double seconds) { advance(seconds); });
}

void Particles::advance(double seconds) {
    if (style->trails) {
        const Transform world = toWorld();
        // Leads from the old local space through the world into the new local space. If the node
        // moves 10 to the right, a particle at 0 is now at -10 and so stays where it was in the
        // world.
        const Transform back = world.inverse() * lastWorld;
        for (Particle& particle : flying)
            particle.position = back.apply(particle.position);
        lastWorld = world;
    }
    for (Particle& particle : flying) {
        particle.age += seconds;
        particle.velocity += style->gravity * seconds;
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    // Runs after ageing and before emitting, so the progress in draw stays below 1 and new
    // particles are first shown at age 0.
    std::erase_if(flying, [](const Particle& particle) { return particle.age >= particle.life; });
    if (isEmitting)
        emit(seconds);
    // Stays the last step, because removal can release the last reference to this node.
    if (!isAlive() && removesItself)
        removeFromParent();
}

void Particles::emit(double seconds) {
    emittedSeconds += seconds;
    if (style->lasts <= 0) {
        due = style->count;
    } else {
        const double meanLife = (style->life.low + style->life.high) / 2;
        // Emitting count particles per mean life keeps about count in flight. With count 20 and a
        // life of 1 to 3 seconds, that is 10 a second, or one every six frames of 1/60 second. The
        // minimum cuts the final step down to the time that is left.
        due += std::min(seconds, style->lasts - (emittedSeconds - seconds)) * style->count / meanLife;
    }
    for (; due >= 1; --due)
        emitOne();
    isEmitting = emittedSeconds < style->lasts;
}

void Particles::emitOne() {
    const double way = pick(style->angle) * RADIANS, speed = pick(style->speed);
    const Vec2 start{(chance.real() - 0.5) * style->area.x, (chance.real() - 0.5) * style->area.y};
    // The values are drawn in the order written here, so reordering them changes what a given seed
    // produces.
    flying.push_back({.position = start,
                      .velocity = {std::cos(way) * speed, std::sin(way) * speed},
                      .age = 0,
                      .life = pick(style->life),
                      .size = pick(style->size),
                      .angle = pick(style->rotation),
                      .spin = pick(style->spin)});
}

void Particles::draw(Canvas& canvas) const {
    if (flying.empty() || !picture)
        return;
    const Rect& area = picture->area;
    const Rect& covered = picture->covered;
    const Vec2 middle{picture->size.width / 2, picture->size.height / 2};
    // Corners are relative to the middle of the whole picture, so it turns around that point even
    // if the covered part lies off centre. The texture's vertical direction is opposite to that of
    // the positions.
    const Vertex quad[] = {
        {Vec2{covered.x, covered.y} - middle, {area.x, area.top()}},
        {Vec2{covered.right(), covered.y} - middle, {area.right(), area.top()}},
        {Vec2{covered.right(), covered.top()} - middle, {area.right(), area.y}},
        {Vec2{covered.x, covered.top()} - middle, {area.x, area.y}},
    };
    corners.clear();
    for (const Particle& particle : flying) {
        const double progress = particle.age / particle.life;
        // The size is a width in points. For a picture 40 wide, a size of 20 and an endSize of
        // 0.5, the scale goes from 0.5 to 0.25.
        const double scale = particle.size * mix(1, style->endSize, progress) / picture->size.width;
        // The angle is negated because it counts clockwise. Sine and cosine already contain the
        // scale, so one step turns and resizes a corner.
        const double sine = std::sin(-particle.angle * RADIANS) * scale;
        const double cosine = std::cos(-particle.angle * RADIANS) * scale;
        const Color color = mix(style->color, style->endColor, progress);
        const double opacity = mix(style->opacity.x, style->opacity.y, progress) / 255;
        for (const int corner : {0, 1, 2, 0, 2, 3}) {
            const Vec2 point = quad[corner].position;
            corners.push_back({particle.position +
                                   Vec2{point.x * cosine - point.y * sine, point.x * sine + point.y * cosine},
                               quad[corner].texture, color, opacity});
        }
    }
    canvas.triangles(picture->texture.get(), corners, blend);
}
