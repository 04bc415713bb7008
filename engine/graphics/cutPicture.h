// Makes a picture from a part of another one. Both share the texture.
#pragma once

#include "engine/graphics/picture.h"

// `part` is in points, from the lower left corner of the whole picture.
Picture cutPicture(const Picture& whole, const Rect& part);
