/*
 * Builds one sprite when the view is constructed, chosen by the entity's type, and does not change
 * it afterwards. Keys and locks get a digit as a child sprite, and guns get a picture and a skew
 * that follow their heading.
 */
#include "app/game/elementViews/pictureView.h"

#include "app/game/elementModels/gun.h"
#include "app/game/elementModels/keyOrLock.h"
#include "app/game/elementViews/aim.h"
#include "engine/graphics/sprite.h"

#include <string>

namespace {

struct NumberLook {
    std::string_view picture;
    Vec2 digitPosition;
    double digitRotation;
};

// The number is drawn on the key's head, so it is turned like the key.
constexpr NumberLook KEY{"gameEffect/element/key.png", {31, 51}, -38};
constexpr NumberLook LOCK{"ui/test/lock.png", {39, 31}, 0};

// The cast is unchecked, so this may be called only for entities that are a KeyOrLock. The digit
// is a child of the picture, so its position and rotation are relative to it. Number 3 loads
// ui/test/x3.png.
std::shared_ptr<Sprite> makeNumbered(const NumberLook& look, const BaseEntity& shown) {
    const auto picture = std::make_shared<Sprite>(look.picture);
    const int number = static_cast<const KeyOrLock&>(shown).getNumber();
    Sprite* const digit =
        picture->add(std::make_shared<Sprite>("ui/test/x" + std::to_string(number) + ".png"));
    digit->name = "number";
    digit->setPosition(look.digitPosition);
    digit->setRotation(look.digitRotation);
    return picture;
}

// Two pictures cover the headings: isLevel picks between them, and the skew does the mirroring.
// The entity must be a Gun, which makePicture ensures by its type; water guns are cast to Gun too.
std::shared_ptr<Sprite> makeAimed(std::string_view upright, std::string_view level, const BaseEntity& shown) {
    const HeadingType heading = static_cast<const Gun&>(shown).getHeading();
    const auto picture = std::make_shared<Sprite>(isLevel(heading) ? level : upright);
    picture->setSkew(mirrorSkew(heading));
    return picture;
}

std::shared_ptr<Sprite> makePicture(const BaseEntity& shown) {
    switch (shown.getType()) {
    case ElementType::KEY:
        return makeNumbered(KEY, shown);
    case ElementType::LOCK:
        return makeNumbered(LOCK, shown);
    case ElementType::GUN:
        return makeAimed("ui/test/gun.png", "ui/test/gun2.png", shown);
    case ElementType::WATER_GUN:
        return makeAimed("ui/test/water_gun.png", "ui/test/water_gun2.png", shown);
    case ElementType::PEAPOD:
        return std::make_shared<Sprite>("gameEffect/element/peapod.png");
    default:
        return std::make_shared<Sprite>(keyOf(shown.getType())); // the log names this missing picture
    }
}

} // namespace

PictureView::PictureView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    add(makePicture(*shown));
}
