// A piece of a picture, as a picture of its own that shares the texture.
#pragma once

#include "engine/graphics/picture.h"

// `part` is in points from the bottom left of the whole.
Picture cutPicture(const Picture& whole, const Rect& part);
