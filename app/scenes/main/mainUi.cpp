#include "app/scenes/main/mainUi.h"

#include "engine/stage/scene.h"

MainUi::MainUi(const PageRecord&) : Node(Scene::SIZE) {}
