// For lists of what was started with a closure. When the last of a closure goes, so does all that it holds,
// and that may start or stop others in the same list.
#pragma once

#include <algorithm>
#include <iterator>
#include <vector>

// Takes out of the list what is over, and answers it. Let go of it once the list may be changed.
template <typename Entry, typename IsOver>
[[nodiscard]] std::vector<Entry> takeOut(std::vector<Entry>& entries, IsOver isOver) {
    const auto rest = std::stable_partition(entries.begin(), entries.end(),
                                            [&](const Entry& entry) { return !isOver(entry); });
    std::vector<Entry> ended(std::make_move_iterator(rest), std::make_move_iterator(entries.end()));
    entries.erase(rest, entries.end());
    return ended;
}
