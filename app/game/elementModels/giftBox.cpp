/*
 * Stores the gift of a box and sorts gifts into three separate groups: steps, items for the
 * player, and bombs. NONE is in no group.
 */
#include "app/game/elementModels/giftBox.h"

void GiftBox::setGift(GiftType itsType, int num) {
    giftType = itsType;
    // Three steps are fixed, whatever `num` says: ADD_THREE_STEPS with 5 still gives 3. Other
    // gifts leave numSteps unchanged.
    if (itsType == GiftType::ADD_THREE_STEPS)
        numSteps = 3;
    else if (itsType == GiftType::ADD_STEPS)
        numSteps = num;
}

bool GiftBox::isAddSteps() const {
    return giftType == GiftType::ADD_STEPS || giftType == GiftType::ADD_THREE_STEPS;
}

bool GiftBox::isPropGift() const {
    return giftType == GiftType::PROP_REARRANGE || giftType == GiftType::PROP_SWITCH_POSITION ||
           giftType == GiftType::PROP_HAMMER || giftType == GiftType::PROP_BACK_STEP;
}

bool GiftBox::isGeneratebomb() const {
    return giftType == GiftType::ROW_BOMB || giftType == GiftType::COLUMN_BOMB ||
           giftType == GiftType::SURROUND_BOMB || giftType == GiftType::GHOST_BOMB;
}
