#include "app/models/accountInfo.h"

#include "engine/engine.h"

#include <algorithm>

Files::Path AccountInfo::getAccountPath() const {
    std::string name = facebookId.empty() ? "guest" : facebookId;
    // The id came from outside; as the name of a folder it may hold nothing that leads elsewhere.
    std::replace_if(
        name.begin(), name.end(), [](unsigned char letter) { return !std::isalnum(letter); }, '_');
    return engine().files.writable / "usr" / name;
}
