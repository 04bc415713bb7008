// Shows what each of the four items does, on a little board of its own.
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
        Node& entry; // of the list
        ClipPlayer clip;
    };
    void play(Show& show);
    static void setWaiting(const Show& show, bool isWaiting); // for its play button

    std::vector<Show> shows;
    Show* playing = nullptr;
};
