// The notice that is published for this release of the game, if there is one.
#pragma once

#include "base/current.h"

#include <optional>
#include <string>

class BulletinInfo final : public Current<BulletinInfo> {
public:
    void sync(); // fetches it, where the game knows from where

    const std::optional<std::string>& getBulletin() const { return bulletin; }
    bool hasNewBulletin() const { return bulletin && !isRead; }
    void readBulletin() { isRead = true; }

    void setDocument(const std::string& document); // that of all releases, as it was fetched

private:
    std::optional<std::string> bulletin;
    bool isRead = false;
};

inline BulletinInfo& bulletinInfo() {
    return BulletinInfo::alive();
}
