// A city of the journey on its page of the main scene: an island in the sky that floats up and down a little.
// Its middle is the node's origin.
#pragma once

#include "engine/layout/skeleton.h"

class City final : public Node {
public:
    explicit City(int cityId) : mapId(cityId) {}

    // Brings its picture in while the game goes on. It stays in memory as long as the answer is held.
    [[nodiscard]] static std::shared_ptr<void> preload(int cityId);

protected:
    // The picture is there only while the node is on the stage.
    void onEnter() override;
    void onLeave() override;

private:
    const int mapId;
    Skeleton* base = nullptr;
};
