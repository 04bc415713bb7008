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

#include <algorithm>
#include <vector>

namespace {

constexpr int MOST_STARS = 3;
constexpr size_t FEW = 8; // up to so many levels fit into the smaller window

std::vector<LevelDetail> levelsWithStarsToWin(int mapId) {
    const CityLevels& city = levelConfig().cities()[static_cast<size_t>(mapId) - 1];
    const int last = std::min(city.tail, lastOpenLevel());
    std::vector<LevelDetail> levels;
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        if (levelId >= city.head && levelId <= last && detail.star < MOST_STARS)
            levels.push_back(detail);
    return levels;
}

int countStarsToWin(const std::vector<LevelDetail>& levels) {
    int missing = 0;
    for (const LevelDetail& level : levels)
        missing += MOST_STARS - level.star;
    return missing;
}

// The last one among equals, so a player who has won all stars sees the city where he is.
int cityWithMostStarsToWin() {
    int best = 1, most = 0;
    for (int mapId = 1; mapId <= lastOpenCity(); ++mapId)
        if (const int missing = countStarsToWin(levelsWithStarsToWin(mapId)); missing >= most) {
            best = mapId;
            most = missing;
        }
    return best;
}

} // namespace

GetMoreStarUI::GetMoreStarUI(const Arguments& arguments)
    : mapId(arguments.mapId > 0 ? arguments.mapId : cityWithMostStarsToWin()) {}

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
    const std::vector<LevelDetail> levels = levelsWithStarsToWin(mapId);
    std::ranges::for_each(levels, [this](const LevelDetail& detail) { addLevel(detail); });
    const int missing = countStarsToWin(levels);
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
    if (levels.size() <= FEW)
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
