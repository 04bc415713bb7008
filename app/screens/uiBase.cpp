/*
 * Implements the window's side of a life that `UiManager` drives through `create`, `remove` and
 * `destroy`. `remove` ends clicks and answers when closing begins, while timers and event handlers
 * run on until `destroy`.
 */
#include "app/screens/uiBase.h"

#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/utils/helper.h"

void UiBase::create(NodePtr view) {
    layout = std::move(view);
    onCreated();
}

void UiBase::close(std::function<void()> afterReturnHandler) {
    endClicks(); // the window may have to wait before it can close
    uiManager().close(*this, std::move(afterReturnHandler));
}

void UiBase::remove() {
    destroyed = true;
    life.refuseAnswers();
    endClicks();
    guarded([this] { onRemoved(); });
}

void UiBase::endClicks() {
    // The controls are held weakly, as some may be gone by now. The cast holds because only
    // `pairClickEvent` fills this list, and it takes a `Control`.
    for (const auto& control : std::exchange(clickable, {}))
        if (const NodePtr alive = control.lock())
            static_cast<Control&>(*alive).setClickHandler({});
}

void UiBase::destroy() {
    life.end();
    guarded([this] { onDestroyed(); });
}

Node* UiBase::getChildByName(std::string_view name) const {
    return findNearest(*layout, SiblingOrder::AS_DRAWN,
                       [=](const Node& parent) { return parent.child(name); });
}

void UiBase::pairClickEvent(Control& control, std::function<void()> handler) {
    control.setClickHandler([handler = std::move(handler)] {
        sound().playButtonEffect();
        handler();
    });
    // Pairing a control again replaces its old entry, so it stands in the list once; expired
    // entries are dropped on the way.
    std::erase_if(clickable, [&](const auto& old) { return old.expired() || old.lock().get() == &control; });
    clickable.push_back(control.weak_from_this());
}

void UiBase::justEnableOthers(const std::vector<Control*>& controls, const Control& theOne, bool isEnabled) {
    // With `isEnabled` true, `theOne` gives true != true, so it is disabled, and the others give
    // false != true, so they are enabled.
    for (Control* control : controls)
        control->setEnabled((control == &theOne) != isEnabled);
}
