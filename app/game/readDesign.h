// Reads a level's design from the assets.
#pragma once

#include <memory>

struct LevelDesign;

// Null when the design is missing or faulty; the log says why.
std::shared_ptr<const LevelDesign> readDesign(int designId);
