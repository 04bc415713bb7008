/*
 * Holds the stories of each city in groups and draws one at random. getRandomStory takes the total
 * from countOf and then walks the same groups to find the drawn one, so a story's chance doesn't
 * depend on the size of its group.
 */
#include "app/config/cityStories.h"

#include "app/config/awardList.h"
#include "app/config/dataTable.h"
#include "engine/engine.h"

void CityStories::read() {
    cities.clear();
    readTable("config/cityStories.json", [this](const SourceValue& table, Faults& faults) {
        // Runs on across groups and cities, so a story's id follows from its place in the table:
        // one inserted in the middle shifts the ids of all behind it.
        int lastId = 0;
        for (const SourceValue& city : table.items) {
            std::vector<StoryGroup>& groups = cities.emplace_back();
            for (const SourceValue& value : city.items) {
                Properties row(value, faults);
                StoryGroup group{readTwinText(row, "groupName"), readAwards(row, "awards"), {}};
                for (const SourceValue& each : row.list("stories")) {
                    Properties story(each, faults);
                    group.stories.push_back(
                        {++lastId, readTwinText(story, "name"), readTwinText(story, "desc")});
                }
                groups.push_back(std::move(group));
            }
        }
    });
}

const std::vector<StoryGroup>& CityStories::groupsOf(int cityId) const {
    // Static, because a reference to it is returned for an unknown city.
    static const std::vector<StoryGroup> none;
    return cityId < 1 || cityId > std::ssize(cities) ? none : cities[static_cast<size_t>(cityId) - 1];
}

int CityStories::countOf(int cityId) const {
    size_t count = 0;
    for (const StoryGroup& group : groupsOf(cityId))
        count += group.stories.size();
    return static_cast<int>(count);
}

CityStories::Draw CityStories::getRandomStory(int cityId) const {
    const int count = countOf(cityId);
    if (count == 0)
        return {};
    size_t drawn = static_cast<size_t>(engine().random.integer(1, count)) - 1;
    Draw draw;
    // With groups of 3 and 4 stories, a `drawn` of 5 passes the first group, becomes 2 and picks
    // the third story of the second.
    for (const StoryGroup& group : groupsOf(cityId)) {
        ++draw.group;
        if (drawn < group.stories.size()) {
            draw.story = &group.stories[drawn];
            break;
        }
        drawn -= group.stories.size();
    }
    return draw;
}
