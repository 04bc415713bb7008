// A box with a gift, drawn when it opens. A gift box (BOX) belongs to the groups of its colour; a pirate box
// opens to a gun's bullet only.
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
    // Names one of the level's special gift lists; empty for the common one.
    const std::string& getWeightsId() const { return weightsId; }

    // `num` is the number of steps of ADD_STEPS.
    void setGift(GiftType type, int num);
    GiftType getGiftType() const { return giftType; }
    bool isAddSteps() const;
    int getNumSteps() const { return numSteps; }
    bool isPropGift() const;
    bool isGeneratebomb() const;

    void setGeneratedBomb(ElementPtr bomb) { generatedBomb = std::move(bomb); }
    const ElementPtr& getGeneratedBomb() const { return generatedBomb; }

    // On a reward level the boxes wait, and open when the level ends.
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
