// Loads the large pictures of the world map, and then opens it.
#pragma once

#include "app/scenes/main/worldMapScene.h"
#include "app/utils/loadResourcesAsync.h"

class LoadingScene final : public SceneBase {
public:
    static constexpr auto modulePath = "app.scenes.main.loadingScene";
    using Arguments = WorldMapScene::Arguments;

    void onOpened(const Arguments& arguments);

private:
    LoadResourcesAsync loader;
};
