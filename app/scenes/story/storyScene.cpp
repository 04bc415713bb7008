/*
 * Lays the skeleton over the background picture and hands `goOn` to its animation, since nothing
 * else here leads on.
 */
#include "app/scenes/story/storyScene.h"

#include "app/fendo/tags.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/skeleton.h"

void StoryScene::onOpened(const Arguments& arguments) {
    fendoSetTag("storyScene");
    rootView->add(std::make_shared<Sprite>(arguments.background))->setAnchor({0, 0});
    rootView->add(std::make_shared<Skeleton>(arguments.skeleton))->play(arguments.animation, arguments.goOn);
}
