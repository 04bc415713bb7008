#include "app/ui/panels/exitGameUI.h"

#include "app/sdk/bridge.h"
#include "app/ui/uiManager.h"

void ExitGameUI::onCreated() {
    const auto answer = [this](bool exits) {
        // While the window still comes in, a second answer would close the one below it.
        for (const auto* name : {"exit", "continue", "close"})
            child(name).setTouchEnabled(false);
        uiManager().popUi();
        if (exits)
            bridge().exitGame();
    };
    pairClickEvent(
        child("exit"), [=] { answer(true); });
    pairClickEvent(
        child("continue"), [=] { answer(false); });
    pairClickEvent(child("close"), [=] { answer(false); });
}
