#include "app/ui/star/getMoreStarUI.h"

#include "app/attempt/gameArgs.h"

#include "app/config/levelConfig.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/screens/utils.h"
#include "app/ui/levelEntrance.h"
#include "engine/controls/scrollView.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

namespace {

constexpr int MOST_STARS = 3;
constexpr size_t FEW = 8; // up to so many levels fit into the smaller window

int cityWithStarsToWin() {
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        if (levelId <= NORMAL_LEVEL_ID_END && LevelInfo::isLevelPassed(detail) && detail.star < MOST_STARS)
            return levelConfig().getMapIdByLevelId(levelId);
    return lastOpenCity();
}

} // namespace

void GetMoreStarUI::onCreated() {
    fill();
}

void GetMoreStarUI::refresh() {
    if (levelInfo().getTotalStar() != shownStars)
        fill();
}

void GetMoreStarUI::fill() {
    shownStars = levelInfo().getTotalStar();
    child<ScrollView>("scrollView").content().removeChildren();
    const int mapId = wantedMapId > 0 ? wantedMapId : cityWithStarsToWin();
    const CityLevels& city = levelConfig().cities()[static_cast<size_t>(mapId) - 1];
    const int last = std::min(city.tail, lastOpenLevel());
    int missing = 0;
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        if (levelId >= city.head && levelId <= last && detail.star < MOST_STARS) {
            missing += MOST_STARS - detail.star;
            addLevel(detail);
        }
    child<Label>("starNum").setText(std::to_string(missing));
    child<Node>("allWon").setVisible(missing == 0);
    const Size cell = child("level_1").size();
    auto& list = child<ScrollView>("scrollView");
    setScrollViewLayerout(list, {.margin = 25,
                                 .columnTotal = 4,
                                 .columnSpace = 35,
                                 .itemWidth = cell.width,
                                 .itemHeight = cell.height});
    ClipPlayer clips(view(), assetName);
    clips.reset();
    if (list.content().children().size() <= FEW)
        clips.play("few");
}

void GetMoreStarUI::addLevel(const LevelDetail& detail) {
    const auto button = std::static_pointer_cast<Control>(child("level_1").copy());
    button->setVisible(true);
    part<Label>(*button, "text").setText(std::to_string(detail.levelId));
    for (int star = 1; star <= MOST_STARS; ++star)
        part(*button, "star" + std::to_string(star)).setVisible(star <= detail.star);
    pairClickEvent(*button, [levelId = detail.levelId] { openEnterLevel(makeLevelArgs(levelId), true); });
    child<ScrollView>("scrollView").content().add(button);
}

void GetMoreStarUI::onAdded() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
}
