// Fingers on the screen, and who hears of them.
//
// A touch that begins is offered to the listeners on the stage, from what is drawn last to what is drawn
// first. A listener that claims it hears of all that follows; one that swallows it keeps it from those below.
// Hidden nodes and what lies under them are not asked.
#pragma once

#include "base/geometry.h"

#include <functional>
#include <memory>
#include <vector>

class Node;
class Scene;

struct Touch {
    int finger = 0;
    Vec2 position; // in the world, as are the others
    Vec2 start;
    Vec2 previous;
};

enum class TouchPhase { BEGAN, MOVED, ENDED, CANCELLED };

struct TouchListener {
    std::function<bool(const Touch&)> began; // answers whether it claims the touch
    std::function<void(const Touch&)> moved;
    std::function<void(const Touch&)> ended;
    std::function<void(const Touch&)>
        cancelled; // the touch was taken away: it ended without meaning anything
    bool swallows = true;
    bool isAboveChildren = false; // is asked before what lies on the node, where others come after it
};

// A listener on a node. It ends when the node leaves its parent for good, or here.
class TouchListening {
public:
    TouchListening() = default;

    void stop(); // hears no more, not even of the touch under way
    bool isListening() const;
    void setSwallows(bool swallows);

private:
    friend class Node;
    friend class Touches;
    struct Entry;
    explicit TouchListening(std::weak_ptr<Entry> startedEntry) : entry(std::move(startedEntry)) {}

    std::weak_ptr<Entry> entry;
};

// Is asked before the stage in each phase of a touch; answering true keeps that phase from the stage. What
// the filter changes on the stage before it lets a touch pass counts for that touch.
using TouchFilter = std::function<bool(TouchPhase phase, const Touch&)>;

// Keeps all touches from the stage while anybody holds one. A touch under way is cancelled.
using TouchBlock = std::shared_ptr<void>;

// Leads touches to their listeners.
class Touches {
public:
    void begin(Scene& scene, int finger, Vec2 position);
    void move(int finger, Vec2 position);
    void end(int finger, Vec2 position);
    void cancelAll();

    // Gives the finger's touch to one of those who claimed it. The others hear that it was cancelled.
    void handOver(int finger, const TouchListening& newOwner);

    [[nodiscard]] TouchBlock block();
    bool isBlocked() const { return !blocks.expired(); }

    // The newest filter is asked first. It works as long as the returned handle is held.
    [[nodiscard]] std::shared_ptr<void> addFilter(TouchFilter filter);

private:
    using Claimants = std::vector<std::weak_ptr<TouchListening::Entry>>;
    struct Active {
        Touch touch;
        // Shared with whoever is telling them, so that a hand-over counts at once.
        std::shared_ptr<Claimants> claimedBy;
    };

    using Listeners =
        std::vector<std::pair<double, std::weak_ptr<TouchListening::Entry>>>; // with the global order

    bool isHeldBack(TouchPhase phase, const Touch& touch);
    static void collect(const Node& node, double globalOrder, Listeners& found);
    static void tell(const Touch& touch, const Claimants& claimants, TouchPhase phase);
    std::vector<Active>::iterator find(int finger);

    std::vector<Active> active;
    int timesCancelled = 0;
    std::vector<std::weak_ptr<TouchFilter>> filters;
    std::weak_ptr<void> blocks;
};
