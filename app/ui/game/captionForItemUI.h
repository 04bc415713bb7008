// Shows what each of the four items does, each on a small board.
#pragma once

#include "app/screens/uiBase.h"
#include "engine/layout/clipPlayer.h"

#include <vector>

class CaptionForItemUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.game.captionForItemUI";
    static constexpr auto assetName = "ui/helper/captionForItem.csb";
    static constexpr Transition transition = Transition::CLIPS;

    void onCreated() override;
    void onAdded() override;

private:
    struct Show {
        Node& entry; // in the list
        ClipPlayer clip;
    };
    void play(Show& show);
    static void setWaiting(const Show& show, bool isWaiting); // shows the play button while the clip waits

    std::vector<Show> shows;
    Show* playing = nullptr;
};
