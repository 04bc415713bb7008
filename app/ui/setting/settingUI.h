// The player's name and picture, the switches for music and effects, and the button to log out.
#pragma once

#include "app/screens/uiBase.h"
#include "engine/core/signal.h"

class SettingUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.setting.settingUI";
    static constexpr auto assetName = "ui/setting/settingUI.csb";
    static constexpr bool showsBanner = true;

    void onCreated() override;
    void onRemoved() override;

private:
    void showSwitches();
    void showHead();
    void showName();
    void startNameEdit();
    void endNameEdit();
    void keepTypedName();
    void showNameEdit(bool isEditing);

    Connection toBackground;
};
