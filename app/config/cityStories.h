// The stories in the bubbles of a city: the table `config/cityStories.json`. They are sorted into groups, and
// a player who has collected a whole group gets its reward. A story's id is its place among all stories, so
// new ones must be added at the end of the file.
#pragma once

#include "app/boot/readAssets.h"
#include "app/config/awardItem.h"
#include "app/language/twinText.h"
#include "base/current.h"

#include <vector>

struct Story {
    int globalId = 0;
    TwinText name;
    TwinText desc;
};

struct StoryGroup {
    TwinText groupName;
    std::vector<AwardItem> awards;
    std::vector<Story> stories;
};

class CityStories final : public Current<CityStories> {
public:
    // Empty for a city that has nothing to tell.
    const std::vector<StoryGroup>& groupsOf(int cityId) const;
    int countOf(int cityId) const;

    // A story drawn with equal chances. Null when the city has none.
    struct Draw {
        const Story* story = nullptr;
        int group = 0; // from 1 on
    };
    Draw getRandomStory(int cityId) const;

private:
    void read();

    std::vector<std::vector<StoryGroup>> cities;
    Connection reading = readAssets([this] { read(); });
};
inline CityStories& cityStories() {
    return CityStories::alive();
}
