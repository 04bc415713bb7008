/*
 * Turns the text of a particle description into a ParticleStyle. Each entry is read by its key,
 * with the default that the struct already holds as the fallback, so a file needs to name only
 * what differs. Faults are collected along the way and a style is returned regardless.
 */
#include "engine/layout/particleStyle.h"

#include "base/dataFile.h"

#include <iterator>

namespace {

// A range is one number, or a pair of the lowest and the highest.
ParticleStyle::Range readRange(Properties& properties, std::string_view key, ParticleStyle::Range fallback) {
    const SourceValue* value = properties.find(key);
    if (!value)
        return fallback;
    // A single number becomes a range without width: 5 gives 5 to 5, so every particle gets 5.
    if (value->isNumber())
        return {value->number, value->number};
    const Vec2 range = properties.pair(key, {fallback.low, fallback.high});
    return {range.x, range.y};
}

} // namespace

ParticleStyle readParticles(const std::string& text, Faults& faults) {
    const SourceValue source = parseSource(text, faults);
    Properties properties(source, faults);
    ParticleStyle style;
    style.picture = properties.text("picture");
    style.count = properties.whole("count", style.count);
    style.lasts = properties.number("lasts", style.lasts);
    style.life = readRange(properties, "life", style.life);
    style.speed = readRange(properties, "speed", style.speed);
    style.angle = readRange(properties, "angle", style.angle);
    style.gravity = properties.pair("gravity", style.gravity);
    style.area = properties.pair("area", style.area);
    style.size = readRange(properties, "size", style.size);
    style.endSize = properties.number("endSize", style.endSize);
    style.rotation = readRange(properties, "rotation", style.rotation);
    style.spin = readRange(properties, "spin", style.spin);
    style.color = properties.color("color", style.color);
    // Falls back to the start colour read just before, so a file that sets only "color" keeps that
    // colour throughout. The order of these two lines matters.
    style.endColor = properties.color("endColor", style.color);
    style.opacity = properties.pair("opacity", style.opacity);
    const Blend blends[] = {BLEND_NORMAL, BLEND_ADD};
    // The blends must stay in the order of the names, since choice answers an index.
    style.blend = blends[properties.choice("blend", {"normal", "add"}, 0)];
    style.trails = properties.truth("trails", false);
    // Particles divides by the life and by its mean, so zero must not get through.
    if (style.life.low <= 0 || style.life.high < style.life.low) {
        properties.fault("life", "should be above 0, the lower number first");
        style.life = {1, 1};
    }
    return style;
}
