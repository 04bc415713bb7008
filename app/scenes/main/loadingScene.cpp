#include "app/scenes/main/loadingScene.h"

#include "app/screens/sceneManager.h"
#include "engine/graphics/sprite.h"

void LoadingScene::onOpened(const Arguments& arguments) {
    for (const char* picture : {"ui/loading/background.png", "ui/loading/loading.png"})
        rootView->add(std::make_shared<Sprite>(picture))
            ->setPosition({Scene::SIZE.width / 2, Scene::SIZE.height / 2});
    loader.addImages(
        {"ui/newWorldMap/worldmap1.png", "ui/newWorldMap/worldmap2.png", "ui/newWorldMap/worldmap3.png"});
    loader.setFinishListener(
        life.whileOpen([arguments] { sceneManager().openScene<WorldMapScene>(arguments); }));
    loader.start();
}
