// Loads everything that a level's board may show, so that nothing stutters when it is first played.
#pragma once

class LoadResourcesAsync;
struct LevelDesign;

void addBoardFiles(const LevelDesign& level, LoadResourcesAsync& loading);
