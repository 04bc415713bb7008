#include "app/ui/panels/exitGameUI.h"

#include "app/sdk/bridge.h"

void ExitGameUI::onCreated() {
    pairClickEvent(child("exit"), [this] {
        close();
        bridge().endApp();
    });
    for (const auto* stay : {"continue", "close"})
        pairClickEvent(child(stay), [this] { close(); });
}
