// Tells the player that the phone can't save what he wins, most likely because it is full.
#pragma once

#include "app/screens/uiBase.h"

class StorageFullUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.panels.storageFullUI";
    static constexpr auto assetName = "ui/mainUi/mainUi_storageFull.csb";

    void onCreated() override {
        for (const auto* understood : {"ok", "close"})
            pairClickEvent(child(understood), [this] { close(); });
    }
};
