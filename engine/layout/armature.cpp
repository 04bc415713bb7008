#include "engine/layout/armature.h"

#include "engine/engine.h"
#include "engine/layout/layouts.h"

Armature::Armature(std::string_view layout)
    : body(engine().layouts.make(layout)),
      timeline(engine().layouts.timeline(layout)),
      player(*body, timeline) {
    add(body);
}

void Armature::play(const std::string& movement, OnMovement onEnd) {
    const TimelineClip* clip = timeline->find(movement);
    playList({movement}, std::move(onEnd));
    repeats = clip && clip->loops;
}

void Armature::playList(std::vector<std::string> movements, OnMovement onEnd) {
    list = std::move(movements);
    notice = std::move(onEnd);
    next = 0;
    repeats = true;
    playNext();
}

void Armature::reset() {
    list.clear();
    player.showFrame(0);
}

void Armature::playNext() {
    if (next == list.size() && repeats)
        next = 0;
    if (next == list.size())
        return;
    const std::string movement = list[next++];
    player.reset(); // a movement only moves some parts, so the others must be reset
    player.play(movement, [this, movement] {
        playNext(); // done first, so that the notice can play something else
        if (const OnMovement heard = notice)
            heard(movement);
    });
}
