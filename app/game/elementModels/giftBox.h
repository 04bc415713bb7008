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
          random_(spec.random),
          weightsId_(spec.weightsID) {}
    ElementPtr clone() const override { return std::make_shared<GiftBox>(*this); }

    bool isRandom() const { return random_; }
    // Names one of the level's special gift lists; empty for the common one.
    const std::string& getWeightsId() const { return weightsId_; }

    // `num` is the number of steps of ADD_STEPS.
    void setGift(GiftType type, int num);
    GiftType getGiftType() const { return giftType_; }
    bool isAddSteps() const;
    int getNumSteps() const { return numSteps_; }
    bool isPropGift() const;
    bool isGeneratebomb() const;

    void setGeneratedBomb(ElementPtr bomb) { generatedBomb_ = std::move(bomb); }
    const ElementPtr& getGeneratedBomb() const { return generatedBomb_; }

    // On a reward level the boxes wait, and open when the level ends.
    void setOpenInstantly(bool opens) { opensInstantly_ = opens; }
    bool isOpenInstantly() const { return opensInstantly_; }

private:
    bool random_;
    bool opensInstantly_ = true;
    GiftType giftType_ = GiftType::NONE;
    int numSteps_ = 0;
    std::string weightsId_;
    ElementPtr generatedBomb_;
};
