/*
 * Plays a chicken that reacts to the events of the game, as a machine of states. A reaction first
 * calls change, which breaks off whatever was going on, and then starts movements through play or
 * goTo. Most reactions lead back to idle when they end; failure and victory don't. The counter
 * `changes` ties the end of a list of movements to the state in which it began, so a late end
 * can't pull the chicken out of a newer state.
 */
#include "app/scenes/game/chickenView.h"

#include "app/game/boardEvents.h"
#include "app/scenes/game/gameEvents.h"
#include "engine/engine.h"

#include <array>
#include <cmath>
#include <string_view>

namespace {

constexpr double GROUND = 1024;
constexpr Vec2 DOOR{320, GROUND};
constexpr int DOOR_COLUMN = 7;
constexpr double VICTORY_X = 322, SCARE_X = 600;
constexpr double RUN = 400, WALK = 200; // points a second
constexpr double SHORT_WAY = 50;

// Columns are 50 points apart: column 1 is at 250 and column 4 at 400.
double columnX(int column) {
    return 200 + 50 * column;
}

int pick(int low, int high) {
    return engine().random.integer(low, high);
}

std::vector<std::string> times(int count, const std::string& movement) {
    return std::vector<std::string>(static_cast<size_t>(count), movement);
}

} // namespace

ChickenView::ChickenView(::Life& sceneLife)
    : Node({150, 180}),
      chicken(add(std::make_shared<Armature>("armatures/xiaoji/xiaoji3.ExportJson"))) {
    setAnchor({0.5, 0.5});
    setPosition(DOOR);
    chicken->setPosition({size().width / 2, size().height / 2 - 67});
    chicken->setVisible(false);

    sceneLife.on(eventType::normal_game_victory, [this] { victory(); });
    sceneLife.on(eventType::normal_game_failure, [this] {
        if (change(State::FAILURE))
            play({"cry"});
    });
    sceneLife.on(eventType::remain_step_warning,
                 [this](const RemainStepWarning& warning) { scare(warning.remainStep); });
    // change makes the chicken visible, so hiding it has to come afterwards.
    sceneLife.on(eventType::init_normal, [this] {
        if (change(State::DISAPPEAR))
            chicken->setVisible(false);
    });
    sceneLife.on(eventType::show_star_effect, [this] { showHeart(); });
    sceneLife.on(eventType::show_level_target_ended, [this] { appear(); });
    sceneLife.on(eventType::show_special_score, [this](const SpecialScore& score) {
        if (isFree())
            praise(score.praiseLevel);
    });
    sceneLife.on(eventType::start_clear_element, [this](const ClickedCell& cell) {
        if (isFree())
            move(cell.column);
    });
}

// Refuses a state that already holds, so a repeated event doesn't restart its movements. MOVE is
// the exception: a new click must be able to turn a chicken that is still on its way.
bool ChickenView::change(State newState) {
    if (newState == state && newState != State::MOVE)
        return false;
    state = newState;
    // Makes the ends of earlier lists void, as play compares this number.
    ++changes;
    touching.stop();
    stopActions();
    // A run to the left mirrors the node and turns it back only on arrival. When the run is broken
    // off, that has to be done here.
    setScale(1);
    chicken->setVisible(true);
    return true;
}

void ChickenView::play(std::vector<std::string> movements, Callback finished) {
    // Taken before the list is moved away below.
    const size_t count = movements.size();
    chicken->reset();
    // The callback runs once for each movement, so the count of those that have ended is shared
    // between its calls. `finished` follows the last one, and only if the state hasn't changed
    // since.
    const auto ended = std::make_shared<size_t>(0);
    chicken->playList(std::move(movements), [this, count, ended, mine = changes,
                                             finished = std::move(finished)](const std::string&) {
        if (++*ended == count && finished && mine == changes)
            finished();
    });
}

// Moves along the ground while one movement plays. The time is distance over speed: from 320 to
// 600 at 400 points a second takes 0.7 seconds. `arrived` is part of the action, so it isn't
// called when change stops the run.
void ChickenView::goTo(double x, double speed, const std::string& movement, Callback arrived) {
    const double way = x - position().x;
    play({movement});
    setScale(way < 0 ? -1 : 1, 1);
    run(sequence(moveTo(std::abs(way) / speed, {x, GROUND}), call([this, arrived = std::move(arrived)] {
                     setScale(1);
                     arrived();
                 })));
}

void ChickenView::runTo(double x, Callback arrived) {
    goTo(x, RUN, "run", std::move(arrived));
}

void ChickenView::appear() {
    // The order matters: change is tried only when the chicken is away, so a second event doesn't
    // send one already there back to the door.
    if (state != State::DISAPPEAR || !change(State::APPEAR))
        return;
    setPosition(DOOR);
    currentColumn = DOOR_COLUMN;
    play({"ruchang"}, [this] { idle(); });
}

void ChickenView::idle() {
    if (!change(State::IDLE))
        return;
    // Touches count only while idle, since change stops the listening. The finger must be on the
    // chicken both when it goes down and when it lifts.
    touching = onTouch({.began = [this](const Touch& touch) { return isHit(touch.position); },
                        .ended =
                            [this](const Touch& touch) {
                                if (isHit(touch.position))
                                    angry();
                            }});
    play({"idle"}, [this] { look(); });
}

void ChickenView::look() {
    constexpr std::array<std::string_view, 4> LOOKS{"idle_zuokan", "idle_xiakan", "idle_youkan",
                                                    "idle_shangkan"};
    // One random look and two plain rounds, then this starts over. The chain has no end of its
    // own; it breaks when the state changes and play drops the callback.
    play({std::string(LOOKS[pick(0, 3)]), "idle", "idle"}, [this] { look(); });
}

void ChickenView::angry() {
    constexpr std::array<std::string_view, 12> REACTIONS{"haixiu", "haixiu", "haixiu", "chuo1",
                                                         "chuo1",  "chuo1",  "chuo1",  "chuo1",
                                                         "chuo2",  "chuo2",  "chuo2",  "chuo2"};
    change(State::ANGRY);
    // Goes through the list in order and then begins again: three times "haixiu", five times
    // "chuo1", four times "chuo2". The count isn't reset between visits to idle.
    play({std::string(REACTIONS[touchCount++ % REACTIONS.size()])}, [this] { idle(); });
}

void ChickenView::praise(int level) {
    change(State::PRAISE);
    constexpr std::array<std::string_view, 3> CHEERS{"jiang1", "jiang3", "jiang4"};
    // Levels up to 1 get "zan" twice; 2, 3 and 4 get "jiang1", "jiang3" and "jiang4". Above 4,
    // at() throws.
    play(level <= 1 ? times(2, "zan") : times(1, std::string(CHEERS.at(level - 2))), [this] { idle(); });
}

void ChickenView::move(int column) {
    change(State::MOVE);
    // Stores the new column and compares the old one in one go. For the same column the chicken
    // steps on the spot.
    if (std::exchange(currentColumn, column) == column) {
        play(times(2, "zou"), [this] { idle(); });
        return;
    }
    const double x = columnX(column), way = x - position().x;
    // From column 4 to 5 it is 50 points, still near, so the chicken walks there in 0.25 seconds.
    // Two columns are 100 points and a run, which takes just as long.
    const bool isNear = std::abs(way) <= SHORT_WAY;
    goTo(x, isNear ? WALK : RUN, !isNear ? "run" : way < 0 ? "zuozou" : "youzou", [this] { idle(); });
}

void ChickenView::scare(int remainStep) {
    if (!change(State::SCARE))
        return;
    runTo(SCARE_X, [this, remainStep] {
        // The warning at 10 steps gets three rounds of one movement, the others six of another.
        play(remainStep == 10 ? times(3, "jingzhang2") : times(6, "jingzhang1"), [this] { idle(); });
    });
}

void ChickenView::showHeart() {
    // A star doesn't interrupt victory or fright, which would otherwise end early in idle.
    if (state != State::VICTORY && state != State::SCARE && change(State::SHOW_HEART))
        play({"love"}, [this] { idle(); });
}

void ChickenView::victory() {
    if (!change(State::VICTORY))
        return;
    runTo(VICTORY_X, [this] {
        // Half of the time it dances, otherwise it plays the guitar. Neither ends in idle, so the
        // state stays VICTORY until another event changes it.
        if (pick(0, 1) == 0) {
            play({"jiang4", "dance", "jiang3", "dance", "dance", "jiang4"});
            return;
        }
        // Drawn once and handed on to the second list, so that both play the same tune: "jiang4",
        // then four rounds and four more.
        const std::string guitar = "jita" + std::to_string(pick(1, 4));
        std::vector<std::string> first = times(4, guitar);
        first.insert(first.begin(), "jiang4");
        play(std::move(first), [this, guitar] { play(times(4, guitar)); });
    });
}
