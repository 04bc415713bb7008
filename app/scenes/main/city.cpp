#include "app/scenes/main/city.h"

#include "app/config/cityAniNameConfig.h"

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
