// Shows where stars can still be won: the levels of a city that the player can play and that have fewer than
// three.
#pragma once

#include "app/screens/uiBase.h"

struct LevelDetail;

class GetMoreStarUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.star.getMoreStarUI";
    static constexpr auto assetName = "ui/moreStar/moreStarUI.csb";
    struct Arguments {
        int mapId = 0; // with 0, the city in which the most stars can still be won
    };

    explicit GetMoreStarUI(const Arguments& arguments);
    void onCreated() override;
    void onAdded() override;
    void refresh() override;

private:
    void fill();
    void addLevel(const LevelDetail& detail);

    const int mapId;
    int shownStars = 0; // of all levels together
};
