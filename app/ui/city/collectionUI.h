// A collection of what the player has met so far, on three tabs. No screen opens this window yet.
#pragma once

#include "app/screens/uiBase.h"

class CollectionUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.collectionUI";
    static constexpr auto assetName = "ui/newWorldCollections/newWorldCollectionUi.csb";

    void onCreated() override {
        pairClickEvent(child("closeBtn"), [this] { close(); });
        for (const auto* tab : TABS)
            pairClickEvent(child(std::string(tab) + "Btn"), [this, tab] { show(tab); });
        show(TABS[0]);
    }

private:
    static constexpr const char* TABS[] = {"city", "element", "item"};

    void show(std::string_view shown) {
        for (const auto* tab : TABS) {
            child(std::string(tab) + "Btn").setEnabled(tab != shown);
            child<Node>(std::string(tab) + "Panel").setVisible(tab == shown);
        }
    }
};
