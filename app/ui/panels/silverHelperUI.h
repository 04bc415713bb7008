// Explains what green leaves are for.
#pragma once

#include "app/screens/uiBase.h"

class SilverHelperUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.panels.silverHelperUI";
    static constexpr auto assetName = "ui/helper/captionForGreenLeaf.csb";
    static constexpr bool showsBanner = true;

    void onCreated() override {
        pairClickEvent(child("close"), [this] { close(); });
    }
};
