// The diary of the journey: a book with a section for each city the player has reached. A section begins
// with the city and the photos of its buildings, then come the friends' records, and at its end the stories
// that were collected there.
#pragma once

#include "app/config/diaryConfig.h"
#include "app/screens/uiBase.h"
#include "app/ui/city/diaryBook.h"

class ScrollView;

class DiaryUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.diaryUI";
    static constexpr auto assetName = "ui/diaryUi/diaryUi.csb";
    static constexpr Transition transition = Transition::CLIPS;
    struct Arguments {
        int mapId = 1;
        // Shows how the record for this stage is written into the diary, since it was just opened.
        bool isAutoOpen = false;
        int buildingId = 0;
        int buildingLevel = 0;
        bool isShowStory = false; // opens on the page with the city's stories
    };

    explicit DiaryUI(const Arguments& usedArguments) : arguments(usedArguments) {}
    void onCreated() override;
    void onAdded() override;
    void onRemoved() override;
    void refresh() override;

private:
    enum class PageType { CITY, DIARY, STORY };
    struct PageInfo {
        PageType type = PageType::CITY;
        int mapId = 1;
        int number = 0; // number of the page within its city, from 0 on
        int firstRecord = 0;
    };

    void listPages();
    void fillPage(int index, Node& paper);
    void addFrame(const PageInfo& page, Node& paper);
    void fillCity(int mapId, Node& paper);
    void fillPhotos(int mapId, Node& wall);
    void fillDiary(const PageInfo& page, Node& paper);
    void fillStories(int mapId, Node& paper);
    void fillStoryGroup(int mapId, int group, Node& view);

    void addBookmarks();
    void showBookmarks();
    void swipe(const Touch& touch);
    void selectCity(int mapId);
    void onPageShown();

    void writeRecord();
    void revealPhotos();
    void showCityRewards(); // those that the player hasn't received yet
    void claimCityReward(int mapId, Control& button);
    void claimStoryReward(int mapId, int group, Control& icon, Node& view);
    void leave();

    const PageInfo& currentPage() const { return pages[static_cast<size_t>(book->currentPage())]; }
    int sectionOf(int mapId) const; // index of its first page
    void block(bool isBlocked);     // keeps touches away during an animation

    const Arguments arguments;
    std::vector<PageInfo> pages;
    int shownContents = 0; // how much there was to read when the pages were written
    DiaryBook* book = nullptr;
    int cities = 1;
    int selectedMapId = 0;
    Node* newRecord = nullptr; // the record that is still to be written; null when there is none
    // By city; only of pages that were already shown
    std::map<int, Node*> photoWalls, cityRewards;
    std::map<int, std::shared_ptr<ScrollView>> storyLists;
    std::shared_ptr<void> touchBlock;
};
