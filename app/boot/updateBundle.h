// One step from a version of the assets to another, as it lies on the update server: a zip with what changed,
// and a manifest that says how large it is and who made it. The game and the makers' tool share these names.
#pragma once

#include "app/boot/releaseVersion.h"

#include <fmt/format.h>

#include <string>

struct UpdateBundle {
    ReleaseVersion from;
    ReleaseVersion target;

    std::string name() const { return fmt::format("{}to{}", from.text(), target.text()); }
    std::string zipName() const { return name() + ".zip"; }
    std::string manifestName() const { return name() + ".project.manifest"; }
    // The bundle's folder, below the server's address. Updates that the player asks for lie in "latest";
    // those that install themselves at the start lie in a folder named after their target.
    std::string folder(bool isLatest) const {
        return isLatest ? "latest/" : fmt::format("{}/{}/", target.majorMinor(), target.patch);
    }
    // The text that the makers sign. It names the versions, so a bundle can't be passed off as another step.
    std::string signedText(const std::string& zipDigest) const {
        return fmt::format("{} {}", name(), zipDigest);
    }
};
