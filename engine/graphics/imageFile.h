// Picture files, to and from pixels. May be used from any thread.
#pragma once

#include "engine/graphics/picture.h"

#include <optional>
#include <string>

// Nothing when the bytes are no PNG or JPEG, or one that is too large to be drawn.
std::optional<Pixels> decodeImage(const std::string& bytes);

// Multiplies the colours by their opacity, unless that has been done. Only so do the soft edges of a picture
// keep their colour when it is stretched.
void premultiply(Pixels& pixels);

// Answer whether the file could be written.
bool writePng(const Pixels& pixels, const std::string& path);
bool writeJpeg(const Pixels& pixels, const std::string& path);
