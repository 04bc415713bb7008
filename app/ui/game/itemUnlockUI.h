// Announces an item that can be taken into levels from now on, and shows what it does.
#pragma once

#include "app/config/itemConfig.h"
#include "app/screens/uiBase.h"

class ItemUnlockUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.game.itemUnlockUI";
    static constexpr auto assetName = "ui/itemUnlock/itemUnlockUI.csb";
    struct Arguments {
        ItemLock item; // without an id, the layout isn't changed
    };

    explicit ItemUnlockUI(const Arguments& arguments) : item(arguments.item) {}
    void onCreated() override;
    void onAdded() override;
    void onRemoved() override;

private:
    const ItemLock item;
    std::function<void()> releaseTip;
};
