#include "app/scenes/main/city.h"

#include "app/config/cityAniNameConfig.h"
#include "engine/engine.h"
#include "engine/graphics/loader.h"

#include <filesystem>

std::shared_ptr<void> City::preload(int cityId) {
    const CityLook* const look = cityAniNameConfig().getCity(cityId);
    if (!look)
        return nullptr;
    const auto folder = std::filesystem::path(look->skeleton).parent_path();
    return engine().loader.load({.sheets = {(folder / "ground.png").string()}});
}

void City::onEnter() {
    const CityLook* look = cityAniNameConfig().getCity(mapId);
    if (!look)
        return;
    base = add(std::make_shared<Skeleton>(look->skeleton), 0);
    base->loop("dizuo");
}

void City::onLeave() {
    if (base)
        base->removeFromParent();
    base = nullptr;
}
