/*
 * Plays a film of three pictures on a sprite and checks which one is seen over time. The fixture
 * samples the sprite each tenth of a second, which is also the film's frame time, so one letter
 * stands for one picture at normal speed.
 */
#include "engine/graphics/frameAnimation.h"

#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite.h"
#include "tests/engine/engineTest.h"

namespace {

class FrameAnimationTest : public EngineTest {
protected:
    FrameAnimationTest() {
        for (const char* name : {"a", "b", "c"})
            film->frames.push_back(machine.pictures.fromPixels({1, 1, {0, 0, 0, 0}}, 1, name));
        film->frameTime = 0.1;
    }

    // The picture of the sprite after each tenth of a second.
    std::string shown(int tenths) {
        std::string names;
        for (int i = 0; i < tenths; ++i) {
            // Noted before the six frames of 1/60 second pass, so the first letter is the picture
            // at the time of the call.
            names += sprite->picture() ? sprite->picture()->name : "-";
            frames(6);
        }
        return names;
    }

    FrameAnimationPtr film = std::make_shared<FrameAnimation>();
    Sprite* sprite = scene->add(std::make_shared<Sprite>());
};

TEST_F(FrameAnimationTest, PlaysOnceRepeatedBackwardsAndFaster) {
    frames(1);
    sprite->run(sequence(animate(film), call(note("over"))));
    frames(2);
    EXPECT_EQ(shown(2), "ab");
    EXPECT_TRUE(notes.empty());
    // The film ends after 0.3 seconds and its last picture stays, while the sequence goes on to
    // the note.
    EXPECT_EQ(shown(3), "ccc");
    EXPECT_EQ(notes.size(), 1u);

    sprite->run(repeat(2, animate(film, true)));
    frames(2);
    EXPECT_EQ(shown(7), "cbacbaa");

    sprite->run(speed(2, animate(film)));
    frames(2);
    // At double speed a picture lasts 0.05 seconds, so "b" comes and goes between two samples.
    EXPECT_EQ(shown(3), "acc");
}

TEST_F(FrameAnimationTest, ANewFrameTimeHoldsForAllWhoPlay) {
    machine.frameAnimations.put("film", film);
    sprite->run(animate(machine.frameAnimations.get("film")));
    frames(2);
    EXPECT_EQ(shown(1), "a");
    machine.frameAnimations.get("film")->frameTime = 0.2;
    // The place in the film is kept, not the seconds: little more than 0.1 seconds have passed,
    // which would still be "a" at 0.2 a picture, but "b" goes on.
    EXPECT_EQ(shown(4), "bbcc");
    EXPECT_NEAR(film->duration(), 0.6, 1e-9);
    machine.frameAnimations.remove("film");
    EXPECT_EQ(machine.frameAnimations.get("film"), nullptr);
}

} // namespace
