// Reads a level's design from the assets.
#pragma once

#include <memory>

struct LevelDesign;

// Null when there is no such design, or a faulty one; the log says why.
std::shared_ptr<const LevelDesign> readDesign(int designId);
