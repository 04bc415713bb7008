/*
 * Flies a tail and a head of particles together along a straight line, and replaces them with a
 * short burst at the target. The flight time is the distance divided by the speed, and the caller
 * gets it back to schedule its own work for the landing. The particle nodes made here remove
 * themselves, so the caller has nothing to clean up.
 */
#include "app/game/viewCommands/comet.h"

#include "app/game/levelView.h"
#include "engine/layout/particles.h"

namespace {

constexpr Blend BLEND_GLOW{BlendFactor::ONE, BlendFactor::ONE_MINUS_SOURCE_ALPHA};

std::shared_ptr<Particles> makeParticles(std::string_view name, Blend blend) {
    auto particles = std::make_shared<Particles>(name);
    particles->blend = blend;
    return particles;
}

} // namespace

double launchComet(LevelView& levelView, Vec2 start, Vec2 target, double speed) {
    // 600 points at a speed of 1200 take 0.5 seconds.
    const double seconds = (target - start).length() / speed;
    const auto tail = makeParticles("particles/particle_bushuG.plist", BLEND_ADD);
    const auto head = makeParticles("particles/particle_bushuW.plist", BLEND_GLOW);
    for (const auto& comet : {tail, head}) {
        levelView.addAbove(comet, start);
        comet->run(sequence(moveBy(seconds, target - start), removeSelf()));
    }
    levelView.scheduleOnce(seconds, [&levelView, target] {
        constexpr double burstLife = 0.5;
        const auto burst = makeParticles("particles/particle_bao.plist", BLEND_GLOW);
        levelView.addAbove(burst, target);
        burst->run(sequence(delay(burstLife), removeSelf()));
    });
    return seconds;
}
