// Removes entries from lists of callbacks. When the last copy of a callback is destroyed, so is everything
// that it has captured. That may start or stop other entries of the same list.
#pragma once

#include <algorithm>
#include <iterator>
#include <vector>

// Removes all entries that are over, and returns them. Destroy them only when the list may be changed.
template <typename Entry, typename IsOver>
[[nodiscard]] std::vector<Entry> takeOut(std::vector<Entry>& entries, IsOver isOver) {
    const auto rest = std::stable_partition(entries.begin(), entries.end(),
                                            [&](const Entry& entry) { return !isOver(entry); });
    std::vector<Entry> ended(std::make_move_iterator(rest), std::make_move_iterator(entries.end()));
    entries.erase(rest, entries.end());
    return ended;
}
