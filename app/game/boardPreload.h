// Everything that the board of a level may play, so that no first play of it stutters.
#pragma once

class LoadResourcesAsync;
struct LevelDesign;

void addBoardFiles(const LevelDesign& level, LoadResourcesAsync& loading);
