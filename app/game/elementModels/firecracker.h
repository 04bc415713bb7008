// When a firecracker dies, it clears two neighbours: left and right, or above and below.
#pragma once

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/clearInfo.h"

#include <utility>
#include <vector>

class Firecracker final : public BaseElement {
public:
    Firecracker(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          vertical(spec.isVertical) {}
    ElementPtr clone() const override { return std::make_shared<Firecracker>(*this); }

    bool isVertical() const { return vertical; }

    void setClearInfos(std::vector<ClearInfo> infos) { clearInfos = std::move(infos); }
    const std::vector<ClearInfo>& getClearInfos() const { return clearInfos; }

private:
    bool vertical;
    std::vector<ClearInfo> clearInfos;
};
