#include "app/ui/panels/exitGameUI.h"

#include "app/models/models.h"

void ExitGameUI::onCreated() {
    pairClickEvent(child("exit"), [this] {
        close();
        endApplication();
    });
    for (const auto* stay : {"continue", "close"})
        pairClickEvent(child(stay), [this] { close(); });
}
