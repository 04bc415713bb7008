/*
 * Builds a list of pages for the cities reached so far and lets a DiaryBook ask for them by their
 * index in it, so the list has to be ready before the book is made or cleared. Bookmarks and the
 * buttons to neighbouring sections go through selectCity, while a swipe turns the book directly;
 * the book reports its arrival at a page through onPageShown. The pointer newRecord ties the
 * writing animation together: fillDiary finds the record, onCreated hides it and blocks touches,
 * and writeRecord fades it in and lifts the block.
 */
#include "app/ui/city/diaryUI.h"

#include "app/config/cityConfig.h"
#include "app/game/city.h"
#include "app/language/languageConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/diaryProgress.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/ui/guide/guideUI.h"
#include "engine/controls/button.h"
#include "engine/controls/scrollView.h"
#include "engine/engine.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Size PAGE{650, 1050};
constexpr double BOOKMARK = 171; // the height of a bookmark
// A swipe must cover at least the first distance sideways and stray at most the second up or down.
constexpr double LEAST_SWIPE = 24, MOST_SLANT = 64;

// Latin letters lie on their side along a bookmark. Chinese characters stand upright, one below the other.
void writeAlong(Label& bookmark, const std::string& name) {
    if (languageConfig().getLanguage() != LanguageType::CHINESE)
        return bookmark.setText(name);
    // Read first, because the size is reset below and the width along the ribbon then becomes the
    // height the column may take.
    const double room = bookmark.size().width;
    std::string column;
    for (const char byte : name) {
        // In UTF-8, the bytes that continue a character have the form 10xxxxxx. A break goes
        // before any other byte except the first, so a name of three characters gets two breaks
        // and no character is torn apart.
        if (!column.empty() && (byte & 0xC0) != 0x80) // a character begins here
            column += '\n';
        column += byte;
    }
    bookmark.setRotation(0);
    bookmark.setSize({});
    bookmark.setText(column);
    // Shrinks a column that is too long but doesn't enlarge a short one: with room for 150, a
    // column 200 high is scaled to 0.75, and one 100 high stays at 1.
    bookmark.setScale(std::min(1.0, room / bookmark.size().height));
}

// A number that changes with every level, house and story from which the pages follow.
int contents() {
    int sum = levelInfo().getMaxPassedLevelId();
    for (const CityRecord& city : cityBuildInfoHelper().getCityInfos()) {
        sum += static_cast<int>(city.storyMap.size());
        for (const BuildingRecord& building : city.buildings)
            sum += building.process;
    }
    return sum;
}

} // namespace

void DiaryUI::onCreated() {
    // The book needs the number of pages, and fillPage looks up its index in this list.
    listPages();
    const auto fill = [this](int index, Node& paper) { fillPage(index, paper); };
    book = child<Node>("pages").add(std::make_shared<DiaryBook>(static_cast<int>(pages.size()), PAGE, fill));
    book->setAnchor({0, 0});
    addBookmarks();

    int start = sectionOf(arguments.mapId);
    if (arguments.isShowStory) {
        // Ends without a check of the range, because listPages closes each section with a story
        // page.
        while (pages[static_cast<size_t>(start)].type != PageType::STORY)
            ++start;
    } else if (arguments.isAutoOpen) {
        // Has the diary pages of this city filled one after the other until fillDiary comes across
        // the record, so no further pages are filled than the search needs.
        for (size_t index = 0; index < pages.size() && !newRecord; ++index)
            if (pages[index].mapId == arguments.mapId && pages[index].type == PageType::DIARY) {
                book->page(static_cast<int>(index)); // this also sets `newRecord`
                start = static_cast<int>(index);
            }
        // The search has moved the start to the last page it tried. Without a match, the book
        // opens at the beginning of the section instead.
        if (!newRecord)
            start = sectionOf(arguments.mapId);
    }
    book->jumpTo(start);
    // Set after the opening jump. For the first page, the bookmarks are updated directly below,
    // and the photos wait for onAdded.
    book->arrived = [this] { onPageShown(); };
    showBookmarks();
    if (newRecord) {
        newRecord->setOpacity(0);
        block(true); // until it is written
    }

    // Asked for each finger by itself, so a thumb that also touches the page doesn't end the swipe.
    auto& panel = child<Panel>("touchPanel");
    panel.onTouch({.began = [&panel](const Touch& touch) { return panel.isHit(touch.position); },
                   .ended = [this](const Touch& touch) { swipe(touch); },
                   .swallows = false});
    pairClickEvent(child("closeBtn"), [this] { leave(); });
    // The handlers are registered through `life`, since they use this panel.
    life.on(eventType::change_city, [this](int mapId) { selectCity(mapId); });
    life.on(eventType::diary_award_count_change, [this] { showCityRewards(); });
    life.on(eventType::click_diary_close_button,
            [this] { close([] { eventBus().dispatch(eventType::play_collectAni); }); });
}

void DiaryUI::onAdded() {
    // A record that is to be written comes first; the photos are revealed here only when there is
    // none.
    if (newRecord)
        writeRecord();
    else
        revealPhotos();
}

void DiaryUI::onRemoved() {
    // Gives up the block even if the panel goes away before the record has been written, as
    // touches would otherwise stay blocked as long as this object holds it.
    touchBlock.reset();
}

// When there is more to read, the pages are written anew, and the book stays open where it is.
void DiaryUI::refresh() {
    constexpr double ATTEMPT = 0.2; // seconds
    if (contents() == shownContents)
        return;
    // onCreated sets the opacity to 0 and the fade ends at 255, so a lower value means that the
    // animation is waiting or under way.
    const bool isBeingWritten = newRecord && newRecord->opacity() < 255;
    // The nodes of the pages are about to be replaced, so this waits while touches are blocked, a
    // page is turning, the record is fading in or a finger is down. Each attempt starts from the
    // top and compares the contents again.
    if (touchBlock || book->isTurning() || isBeingWritten || engine().touches.areUnderWay())
        return life.delayCall(ATTEMPT, [this] { refresh(); });
    // A copy, because listPages clears the vector that currentPage refers to.
    const PageInfo open = currentPage();
    const int oldCities = cities;
    listPages();
    if (cities != oldCities)
        addBookmarks();
    // These point at nodes inside the old pages and must be forgotten before the book is cleared.
    // They are set again as pages are filled.
    photoWalls.clear();
    cityRewards.clear();
    newRecord = nullptr;
    book->clear(static_cast<int>(pages.size()));
    // Compares the first record and not the page number, since the number shifts when a page is
    // inserted: a story page with number 2 becomes number 3 once another diary page opens before
    // it.
    const auto same = std::ranges::find_if(pages, [&](const PageInfo& page) {
        return page.mapId == open.mapId && page.type == open.type && page.firstRecord == open.firstRecord;
    });
    book->jumpTo(same == pages.end() ? sectionOf(open.mapId) : static_cast<int>(same - pages.begin()));
}

void DiaryUI::leave() {
    // Copied out, so that the callback doesn't need the panel after it has closed.
    const bool isAutoOpen = arguments.isAutoOpen;
    close([isAutoOpen] {
        eventBus().dispatch(eventType::play_collectAni);
        if (isAutoOpen)
            checkGuide(GuideTimePoint::DIARY_PANEL_AFTER_CLOSE,
                       {.maxPassedLevelId = levelInfo().getMaxPassedLevelId()});
    });
}

void DiaryUI::block(bool isBlocked) {
    // The block lasts as long as the returned object is held, so assigning null lifts it. A
    // destroyed panel takes no new block, as onRemoved might not come again to release it.
    touchBlock = isBlocked && !isDestroyed() ? engine().touches.block() : nullptr;
}

// ---- The pages ----

void DiaryUI::listPages() {
    pages.clear();
    // Stored together with the list, so that refresh can tell whether the list is still up to
    // date.
    shownContents = contents();
    cities = lastOpenCity();
    for (int mapId = 1; mapId <= cities; ++mapId) {
        int number = 0;
        pages.push_back({PageType::CITY, mapId, number++});
        const CityDiary* const diary = diaryConfig().getCity(mapId);
        // Steps through the records one page at a time. A city without a diary entry skips the
        // loop and keeps just its city page and story page.
        for (int first = 0; diary && first < std::ssize(diary->records);
             first += DiaryConfig::RECORDS_ON_PAGE) {
            const auto begin = diary->records.begin() + first;
            const auto end =
                begin + std::min<std::ptrdiff_t>(DiaryConfig::RECORDS_ON_PAGE, diary->records.end() - begin);
            // One open record is enough for a page. A page without any is left out and takes no
            // number: if only the second of two diary pages is open, the section is numbered 0 for
            // the city, 1 for the diary and 2 for the stories.
            if (std::any_of(begin, end,
                            [&](const DiaryRecord& record) { return isRecordOpen(mapId, record); }))
                pages.push_back({PageType::DIARY, mapId, number++, first});
        }
        pages.push_back({PageType::STORY, mapId, number++});
    }
}

int DiaryUI::sectionOf(int mapId) const {
    // Finds the first page of the section because the list is sorted by city. The clamp keeps
    // unknown cities within the list, so the search succeeds as long as there is at least one
    // city.
    const auto found = std::ranges::find(pages, std::clamp(mapId, 1, cities), &PageInfo::mapId);
    return static_cast<int>(found - pages.begin());
}

void DiaryUI::fillPage(int index, Node& paper) {
    const PageInfo& page = pages[static_cast<size_t>(index)];
    switch (page.type) {
    case PageType::CITY:
        fillCity(page.mapId, paper);
        break;
    case PageType::DIARY:
        fillDiary(page, paper);
        break;
    case PageType::STORY:
        fillStories(page.mapId, paper);
        break;
    }
    addFrame(page, paper);
}

// Adds the frame of a page: dots that count the pages of the section, and buttons to the neighbouring
// sections at its ends.
void DiaryUI::addFrame(const PageInfo& page, Node& paper) {
    Node* const frame = paper.add(engine().layouts.make("ui/diaryUi/page_frame.csb"));
    const auto count = std::ranges::count(pages, page.mapId, &PageInfo::mapId);
    for (int dot = 0; dot < count; ++dot) {
        auto* const point =
            part(*frame, "points")
                .add(std::make_shared<Sprite>(dot == page.number ? "ui/diaryUi/res/diaryUi_pageTag_on.png"
                                                                 : "ui/diaryUi/res/diaryUi_pageTag.png"));
        // Centres the row on its parent, with 34 between dots: four dots lie at -51, -17, 17 and
        // 51.
        point->setPosition({34 * (dot - (static_cast<double>(count) - 1) / 2), 0});
    }
    // The way back is offered on the first page of a section and the way forward on its last, but
    // not beyond the first or last city. A section of a single page could show both.
    const struct {
        const char* name;
        bool isShown;
        int way;
    } neighbours[] = {{"previous_btn", page.number == 0 && page.mapId > 1, -1},
                      {"next_btn", page.number == count - 1 && page.mapId < cities, 1}};
    for (const auto& [name, isShown, way] : neighbours) {
        auto& button = part<Button>(*frame, name);
        button.setVisible(isShown);
        // Leaves the touch to other listeners too, so that a swipe can begin on a button.
        button.setSwallowsTouches(false);
        pairClickEvent(button, [this, mapId = page.mapId, way] {
            // Ignores a click once the book shows another section, since this button belongs to a
            // page of its own city.
            if (currentPage().mapId == mapId)
                selectCity(mapId + way);
        });
    }
}

void DiaryUI::fillDiary(const PageInfo& page, Node& paper) {
    Node* const view = paper.add(engine().layouts.make("ui/diaryUi/page_diary.csb"));
    const auto& records = diaryConfig().getCity(page.mapId)->records;
    for (int place = 0; place < DiaryConfig::RECORDS_ON_PAGE; ++place) {
        Node& shown = part(*view, std::to_string(place + 1));
        const size_t index = static_cast<size_t>(page.firstRecord + place);
        // The last page may have fewer records than places; the places left over are hidden.
        shown.setVisible(index < records.size());
        if (index >= records.size())
            continue;
        const DiaryRecord& record = records[index];
        // The page is listed as soon as one of its records is open, so the others may still be
        // closed and show their hint instead.
        const bool isOpen = isRecordOpen(page.mapId, record);
        part(shown, "tips").setVisible(!isOpen);
        Node& content = part(shown, "content");
        content.setVisible(isOpen);
        part<Label>(content, "text").setText(record.text.now());
        part<Sprite>(content, "sketch").setPicture(buildingSketch(page.mapId, record.sketch, 3));
        part<Sprite>(content, "writer").setPicture("ui/diaryUi/writers/" + record.writer + ".png");
        // Only a branch record for exactly this building and level counts as the new one. Hiding
        // it is left to onCreated, so a page that refresh has filled again shows the record at
        // once.
        if (arguments.isAutoOpen && page.mapId == arguments.mapId && record.isBranch() &&
            record.buildingId == arguments.buildingId && record.buildingLevel == arguments.buildingLevel)
            newRecord = &content;
    }
}

// ---- The way through the book ----

void DiaryUI::swipe(const Touch& touch) {
    const Vec2 way = touch.position - touch.start;
    // A finger that moves 30 to the left and 10 up turns to the next page; one that moves 30 to
    // the right turns back.
    if (std::abs(way.x) >= LEAST_SWIPE && std::abs(way.y) <= MOST_SLANT)
        book->turn(way.x > 0 ? -1 : 1);
}

void DiaryUI::selectCity(int mapId) {
    // The neighbour buttons, the bookmarks and the change_city event all come through here, so the
    // range is checked in this one place.
    if (mapId < 1 || mapId > cities || book->isTurning())
        return;
    book->jumpTo(sectionOf(mapId));
}

void DiaryUI::onPageShown() {
    showBookmarks();
    revealPhotos();
}

void DiaryUI::addBookmarks() {
    auto& column = child<ScrollView>("bookmarks");
    // refresh calls this again when a city is added, so the old bookmarks have to go first.
    column.content().removeChildren();
    column.setInnerSize({column.size().width, BOOKMARK * cities});
    const bool scrolls = column.innerSize().height > column.size().height;
    for (const auto& [name, percent] : {std::pair("up_btn", 0.0), {"down_btn", 100.0}}) {
        child(name).setVisible(scrolls);
        pairClickEvent(child(name), [&column, end = percent] { column.scrollToPercent(end, 0.5); });
    }
    for (int mapId = 1; mapId <= cities; ++mapId) {
        Node* const mark = column.content().add(engine().layouts.make("ui/diaryUi/bookmark.csb"));
        mark->name = std::to_string(mapId);
        // Heights count from the bottom, while the first city belongs at the top. In a column 513
        // high, the centres of three bookmarks lie at 427.5, 256.5 and 85.5.
        mark->setPosition({44, column.innerSize().height - BOOKMARK * (mapId - 0.5)});
        writeAlong(part<Label>(*mark, "name"), cityName(mapId));
        auto& tap = part<Panel>(*mark, "tap");
        pairClickEvent(tap, [this, mapId] { selectCity(mapId); });
    }
    // Only whole bookmarks are shown, so that the arrows cover no name.
    const int above = cities - static_cast<int>(std::lround(column.size().height / BOOKMARK));
    // Puts the opened city third from the top where the ends allow it. With 10 cities and room for
    // 5, `above` is 5; city 6 then has 3 bookmarks scrolled away above it, which is 60 percent. If
    // all fit, nothing is scrolled and there is no division by zero.
    if (above > 0)
        column.jumpToPercent(100.0 * std::clamp(arguments.mapId - 3, 0, above) / above);
}

void DiaryUI::showBookmarks() {
    selectedMapId = currentPage().mapId;
    Node& column = child<ScrollView>("bookmarks").content();
    for (int mapId = 1; mapId <= cities; ++mapId) {
        Node& mark = part(column, std::to_string(mapId));
        const bool isSelected = mapId == selectedMapId;
        // The selected ribbon takes precedence, so a completed city shows its own ribbon only
        // while another section is open.
        part<Sprite>(mark, "ribbon")
            .setPicture(isSelected ? "ui/diaryUi/res/bookmark_selected.png"
                        : cityBuildInfoHelper().onGetCityBuildingStatus(mapId)
                            ? "ui/diaryUi/res/bookmark_completed.png"
                            : "ui/diaryUi/res/bookmark_normal.png");
        // Draws the selected bookmark over its neighbours.
        mark.setOrder(isSelected ? 1 : 0);
        part(mark, "tip")
            .setVisible(!cityBuildInfoHelper().onGetCityInfo(mapId).newCompletedBuildings.empty());
    }
}

// ---- A record is being written ----

void DiaryUI::writeRecord() {
    constexpr double PEN = 0.43, INK = 0.75, LAST_LOOK = 1.4; // seconds
    // The pen is added beside the record and not inside it, because the record is still
    // transparent. It removes itself when its animation ends.
    Node* const pen = newRecord->parent()->add(std::make_shared<Skeleton>("skeletons/riji/write"));
    pen->setPosition(newRecord->position());
    static_cast<Skeleton*>(pen)->play("all", [pen] { pen->removeFromParent(); });
    // The record starts to appear 0.43 seconds after the pen and is complete at 1.18 seconds. Then
    // touches are allowed again, and 1.4 seconds later the close button swells briefly to draw the
    // eye.
    newRecord->run(
        sequence(delay(PEN), fadeIn(INK), call([this] {
                     block(false);
                     child("closeBtn").run(sequence(delay(LAST_LOOK), scaleTo(0.12, 1.2), scaleTo(0.16, 1)));
                 })));
}
