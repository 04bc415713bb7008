// The notice to players for this version of the game, if there is one.
#pragma once

#include "base/current.h"

#include <optional>
#include <string>

class BulletinInfo final : public Current<BulletinInfo> {
public:
    void sync(); // fetches it; does nothing when no address is known

    const std::optional<std::string>& getBulletin() const { return bulletin; }
    bool hasNewBulletin() const { return bulletin && !isRead; }
    void readBulletin() { isRead = true; }

    // The fetched document, which holds the notices of all versions.
    void setDocument(const std::string& document);

private:
    std::optional<std::string> bulletin;
    bool isRead = false;
};

inline BulletinInfo& bulletinInfo() {
    return BulletinInfo::alive();
}
