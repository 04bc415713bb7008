#include "engine/graphics/sprite.h"

#include "engine/engine.h"
#include "engine/graphics/pictures.h"

Sprite::Sprite() {
    setAnchor({0.5, 0.5});
}

Sprite::Sprite(PicturePtr picture) : Sprite() {
    setPicture(std::move(picture));
}

Sprite::Sprite(std::string_view pictureName) : Sprite(engine().pictures.get(pictureName)) {}

NodePtr Sprite::copy() const {
    require(typeid(*this) == typeid(Sprite), "This class of sprite can't be copied");
    return std::shared_ptr<Sprite>(new Sprite(*this));
}

void Sprite::setPicture(PicturePtr picture) {
    if (picture == shownPicture)
        return;
    shownPicture = std::move(picture);
    greyPicture = nullptr;
    if (shownPicture)
        setSize(shownPicture->size);
    setGrey(grey);
}

void Sprite::setGrey(bool isGrey) {
    grey = isGrey;
    if (!grey)
        greyPicture = nullptr;
    else if (shownPicture && !greyPicture)
        greyPicture = engine().pictures.withoutColors(*shownPicture);
}

void Sprite::setPicture(std::string_view pictureName) {
    setPicture(engine().pictures.get(pictureName));
}

void Sprite::draw(Canvas& canvas) const {
    if (const Picture* picture = grey ? greyPicture.get() : shownPicture.get())
        canvas.picture(*picture, {0, 0, size().width, size().height}, blend);
}
