// The tasks that the player can complete. There are none yet.
#pragma once

#include <optional>
#include <string>

// Those that are complete by now need no announcement.
inline void markAllCompletedTasks() {}
// What a task asked for that has just been completed; each is told once.
inline std::optional<std::string> getAndMarkLastCompletedTask() {
    return std::nullopt;
}
