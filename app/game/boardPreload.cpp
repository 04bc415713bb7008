#include "app/game/boardPreload.h"

#include "app/game.h"
#include "app/game/define/elementColor.h"
#include "app/game/viewCommands/scorePopup.h"
#include "app/sound/sound.h"
#include "app/utils/animationUtils.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/pictures.h"
#include "engine/layout/layouts.h"

namespace {

constexpr std::string_view LAYOUT_ENDING = ".layout.json";

} // namespace

void preloadBoard(const LevelModel& level) {
    game().sound.preloadEffect();
    game().animationUtils.loadAnimation(level, false);
    for (const std::string& sheet : game().animationUtils.getBasePlists(false)) {
        engine().pictures.loadSheet(sheet);
    }
    for (const std::string& folder : engine().files.list("skeletons")) {
        const std::string path = "skeletons/" + folder;
        for (const std::string& file : engine().files.list(path)) {
            if (file.ends_with(LAYOUT_ENDING)) {
                const std::string name = file.substr(0, file.size() - LAYOUT_ENDING.size());
                engine().layouts.make(path + "/" + name);
            }
        }
    }
    for (const auto& color : enumKeys<ElementColor>) {
        if (color.value != ElementColor::RANDOM) {
            engine().pictures.get(scoreStrip(color.value));
        }
    }
}
