// When a butterfly dies, it flies off and clears something that the goals need: one cell, or three if it was
// killed by a blast.
#pragma once

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/clearInfo.h"

#include <utility>
#include <vector>

class Butterfly final : public BaseElement {
public:
    using BaseElement::BaseElement;
    ElementPtr clone() const override { return std::make_shared<Butterfly>(*this); }

    bool clear(int level, ElementColor) override {
        levelTwoCleared = level == BLAST_CLEAR;
        return takeHit();
    }
    bool isLevelTwoCleared() const { return levelTwoCleared; }

    void setClearInfos(std::vector<ClearInfo> infos) { clearInfos = std::move(infos); }
    const std::vector<ClearInfo>& getClearInfos() const { return clearInfos; }

private:
    bool levelTwoCleared = false;
    std::vector<ClearInfo> clearInfos;
};
