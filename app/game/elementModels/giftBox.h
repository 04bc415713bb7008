// A box with a gift, which is drawn when the box opens. A gift box (BOX) has a colour, and belongs to groups
// of that colour. A pirate box is opened only by a gun's bullet.
#pragma once

#include "app/game/define/giftType.h"
#include "app/game/elementModels/baseElement.h"

#include <string>
#include <utility>

class GiftBox final : public BaseElement {
public:
    GiftBox(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          random(spec.random),
          weightsId(spec.weightsID) {}
    ElementPtr clone() const override { return std::make_shared<GiftBox>(*this); }

    bool isRandom() const { return random; }
    // The name of one of the level's special gift lists; empty for the usual list.
    const std::string& getWeightsId() const { return weightsId; }

    // For ADD_STEPS, `num` is the number of steps.
    void setGift(GiftType type, int num);
    GiftType getGiftType() const { return giftType; }
    bool isAddSteps() const;
    int getNumSteps() const { return numSteps; }
    bool isPropGift() const;
    bool isGeneratebomb() const;

    void setGeneratedBomb(ElementPtr bomb) { generatedBomb = std::move(bomb); }
    const ElementPtr& getGeneratedBomb() const { return generatedBomb; }

    // On a reward map, boxes don't open at once, but at the end of the map.
    void setOpenInstantly(bool opens) { opensInstantly = opens; }
    bool isOpenInstantly() const { return opensInstantly; }

private:
    bool random;
    bool opensInstantly = true;
    GiftType giftType = GiftType::NONE;
    int numSteps = 0;
    std::string weightsId;
    ElementPtr generatedBomb;
};
