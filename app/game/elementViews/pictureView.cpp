#include "app/game/elementViews/pictureView.h"

#include "app/game/elementModels/keyOrLock.h"
#include "engine/graphics/sprite.h"

#include <string>

PictureView::PictureView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    if (shown->getType() == ElementType::PEAPOD) {
        add(std::make_shared<Sprite>("gameEffect/element/peapod.png"));
        return;
    }
    // The number lies on the key's head, and turns with it.
    const bool isKey = shown->getType() == ElementType::KEY;
    Sprite* const picture =
        add(std::make_shared<Sprite>(isKey ? "gameEffect/element/key.png" : "ui/test/lock.png"));
    const int number = static_cast<const KeyOrLock&>(*shown).getNumber();
    Sprite* const digit =
        picture->add(std::make_shared<Sprite>("ui/test/x" + std::to_string(number) + ".png"));
    digit->name = "number";
    digit->setPosition(isKey ? Vec2{31, 51} : Vec2{39, 31});
    digit->setRotation(isKey ? -38 : 0);
}
