// Commands that show the water, and the keys, guns and cannons that it starts.
#pragma once

#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/direction.h"
#include "app/game/define/elementType.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <string>
#include <vector>

// Water that flows from one cell to the next.
struct WaterEdge {
    GridPos from;
    GridPos to;
    double depth = 0; // seconds from the start of the flow until this cell begins to fill
    // Numbered unlike HeadingType: LEFT is 1 here but 3 there, so don't cast one to the other.
    WaterDirection direction = WaterDirection::NONE;

    void fields(auto&& field) const {
        field("from", from);
        field("to", to);
        field("depth", depth);
        field("direction", direction);
    }
};

// A machine that the water has started. Its commands wait in the queue `queueId` until the water gets there.
struct ActivationRecord {
    // nextQueueId() hands out 2 and up, and 1 is the default queue, so 0 names neither.
    int queueId = 0;
    ElementPtr key = nullptr; // a key comes together with its lock
    ElementPtr lock = nullptr;
    ElementPtr gun = nullptr;
    ElementPtr cannon = nullptr;

    // Null elements are left out of the JSON. A record with queue 2 and only a gun of id 7 becomes
    // {"queueId": 2, "gun": 7}.
    void fields(auto&& field) const {
        field("queueId", queueId);
        field("key", key);
        field("lock", lock);
        field("gun", gun);
        field("cannon", cannon);
    }
};

// One entry of a WaterFlow path: the edge, and what it starts, if anything. A step that starts
// nothing leaves both optionals empty, and they don't appear in the JSON.
struct WaterStep {
    WaterEdge edge;
    std::optional<ActivationRecord> activationArgs = std::nullopt;
    std::optional<ElementType> activationType = std::nullopt;
    // A plain bool, so it is written even when false.
    bool isStreamExit = false;

    void fields(auto&& field) const {
        field("edge", edge);
        field("activationArgs", activationArgs);
        field("activationType", activationType);
        field("isStreamExit", isStreamExit);
    }
};

// Starts when its precommand has finished.
struct WaterFlow {
    // None of the command structs here declares `isQueued`, so ViewCommand reports true and each
    // one waits its turn in its queue.
    static constexpr std::string_view typeName = "WaterFlow";

    // The order of the steps is kept in the JSON, and an empty path is written as [].
    std::vector<WaterStep> path;

    void fields(auto&& field) const { field("path", path); }
};

// Fills a single cell.
struct FillWater {
    static constexpr std::string_view typeName = "FillWater";

    WaterEdge edge;
    // Holds the same record as a WaterStep, but without the activation type.
    std::optional<ActivationRecord> activationArgs;

    void fields(auto&& field) const {
        field("edge", edge);
        field("activationArgs", activationArgs);
    }
};

// Carries positions only, so it keeps no entity alive.
struct CutWaters {
    static constexpr std::string_view typeName = "CutWaters";

    std::vector<GridPos> cuttedWaters;

    void fields(auto&& field) const { field("cuttedWaters", cuttedWaters); }
};

struct ActivateKey {
    static constexpr std::string_view typeName = "ActivateKey";

    // Shared with the board, so the key still exists here even if the board has let go of it.
    ElementPtr key;

    void fields(auto&& field) const { field("key", key); }
};

// Names both elements, so its player needs no search for the key that belongs to the lock.
struct ActivateLock {
    static constexpr std::string_view typeName = "ActivateLock";

    ElementPtr key;
    ElementPtr lock;

    void fields(auto&& field) const {
        field("key", key);
        field("lock", lock);
    }
};

struct ActivateGun {
    static constexpr std::string_view typeName = "ActivateGun";

    ElementPtr gun;
    // GunBulletMove and GunBulletMoveEnd carry a name too, as text and not as a pointer to an
    // entity.
    std::string bulletName;

    void fields(auto&& field) const {
        field("gun", gun);
        field("bulletName", bulletName);
    }
};

struct GunBulletMove {
    static constexpr std::string_view typeName = "GunBulletMove";

    std::string bulletName;
    GridPos grid;
    // May be null, and is then missing from the JSON. A player must check it before use.
    ElementPtr clearedElement;
    std::optional<ActivationRecord> activationArgs; // set when the bullet hits a key

    void fields(auto&& field) const {
        field("bulletName", bulletName);
        field("grid", grid);
        field("clearedElement", clearedElement);
        field("activationArgs", activationArgs);
    }
};

// A type of its own, since CommandPlayers looks up the function by type: a player for
// GunBulletMove doesn't receive this one.
struct GunBulletMoveEnd {
    static constexpr std::string_view typeName = "GunBulletMoveEnd";

    std::string bulletName;
    // HeadingType shares its numbers with the first four members of Direction, which is what lets
    // neighbour() cast it.
    HeadingType heading = HeadingType::LEFT;
    GridPos grid;
    ElementPtr clearedElement;
    std::optional<ActivationRecord> activationArgs;

    void fields(auto&& field) const {
        field("bulletName", bulletName);
        field("heading", heading);
        field("grid", grid);
        field("clearedElement", clearedElement);
        field("activationArgs", activationArgs);
    }
};

struct ActivateCannon {
    static constexpr std::string_view typeName = "ActivateCannon";

    ElementPtr cannon;

    void fields(auto&& field) const { field("cannon", cannon); }
};

struct CannonBulletMove {
    static constexpr std::string_view typeName = "CannonBulletMove";

    HeadingType heading = HeadingType::LEFT;
    GridPos grid;
    ElementPtr clearedElement;
    std::optional<GridPos> newEntry; // the cell where water enters the board from now on
    // Available to the player function through the arguments. `fields` doesn't list it, so the
    // JSON has no such entry.
    GridPos cannon;

    void fields(auto&& field) const {
        field("heading", heading);
        field("grid", grid);
        field("clearedElement", clearedElement);
        field("newEntry", newEntry);
    }
};

// Has the same members as CannonBulletMove, yet needs its own call of on() to be played.
struct CannonBulletMoveEnd {
    static constexpr std::string_view typeName = "CannonBulletMoveEnd";

    HeadingType heading = HeadingType::LEFT;
    GridPos grid;
    ElementPtr clearedElement;
    std::optional<GridPos> newEntry;
    GridPos cannon;

    void fields(auto&& field) const {
        field("heading", heading);
        field("grid", grid);
        field("clearedElement", clearedElement);
        field("newEntry", newEntry);
    }
};
