#pragma once

#include <cairo.h>
#include <filesystem>
#include <memory>

// Writes a WebP file, which takes two fifths of a PNG. Soft edges keep their exact opacity. A picture without
// any transparency, such as a sky, also keeps its exact colours, because one would see steps in its large
// gradients.
void writePicture(cairo_surface_t* surface, const std::filesystem::path& file);

std::shared_ptr<cairo_surface_t> readPicture(const std::filesystem::path& file);
