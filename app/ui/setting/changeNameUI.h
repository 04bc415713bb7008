// Lets the player choose one of nine pictures.
#pragma once

#include "app/screens/uiBase.h"

class ChangeNameUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.setting.changeNameUI";
    static constexpr auto assetName = "ui/setting/headimg.csb";

    void onCreated() override;

private:
    void choose(int head);

    int chosen = 0;
};
