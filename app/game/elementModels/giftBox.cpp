#include "app/game/elementModels/giftBox.h"

void GiftBox::setGift(GiftType type, int num) {
    giftType_ = type;
    if (type == GiftType::ADD_THREE_STEPS)
        numSteps_ = 3;
    else if (type == GiftType::ADD_STEPS)
        numSteps_ = num;
}

bool GiftBox::isAddSteps() const {
    return giftType_ == GiftType::ADD_STEPS || giftType_ == GiftType::ADD_THREE_STEPS;
}

bool GiftBox::isPropGift() const {
    return giftType_ == GiftType::PROP_REARRANGE || giftType_ == GiftType::PROP_SWITCH_POSITION ||
           giftType_ == GiftType::PROP_HAMMER || giftType_ == GiftType::PROP_BACK_STEP;
}

bool GiftBox::isGeneratebomb() const {
    return giftType_ == GiftType::ROW_BOMB || giftType_ == GiftType::COLUMN_BOMB ||
           giftType_ == GiftType::SURROUND_BOMB || giftType_ == GiftType::GHOST_BOMB;
}
