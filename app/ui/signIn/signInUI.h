// The week of the daily sign-in. A bird flies from day to day; today's gift is free, and a missed day can be
// made up for gold leaves.
#pragma once

#include "app/screens/uiBase.h"
#include "engine/layout/clipPlayer.h"

#include <vector>

struct AwardItem;

class SignInUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.signIn.signInUI";
    static constexpr auto assetName = "ui/signIn/signInUI_new.csb";
    static constexpr bool showsBanner = true;

    void onCreated() override;
    void onRemoved() override;
    // No question disturbs the award.
    bool ignoresBackKey() const override { return isClaiming; }
    void refresh() override;

private:
    void showWeek();
    void showDay(int index);
    void showButton();
    void addTip(Control& icon, const AwardItem& award, double above);
    void removeTips();

    void countDown();
    void press();
    void claim(int index);
    void welcome(int index);

    Vec2 birdPlace() const;
    void placeBird();

    Vec2 nest;                // where the bird sits before the first day
    int target = 0;           // the day that the button claims; 0 for none
    bool isClaiming = false;  // from the request until the player has seen the award
    bool isRewarding = false; // he sees the award, and can't leave yet
    int secondsToAsk = 0;     // seconds until the server is asked again for the new day
    ClipPlayer bird;
    Timer counting;
    std::vector<std::function<void()>> tipCleaners;
};
