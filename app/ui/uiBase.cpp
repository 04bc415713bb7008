/*
 * Carries a window from its creation to its end. Removal marks it as closed, drops late replies
 * and takes the click handlers away, while timers and event bindings last until `destroy`. The
 * destructor stops remaining timers too, for a window that was never destroyed.
 */
#include "app/ui/uiBase.h"

#include "app/event/eventBus.h"
#include "app/network/rpcService.h"
#include "app/utils/helper.h"
#include "engine/engine.h"

UiBase::UiBase() : events(eventBus()) {}

UiBase::~UiBase() {
    for (Timer& timer : timers)
        timer.stop();
}

void UiBase::create(NodePtr view) {
    layout = std::move(view);
    onCreated();
}

void UiBase::remove() {
    destroyed = true;
    openMark.reset();
    // Controls are held weakly, so those that went away earlier are skipped.
    for (const auto& control : std::exchange(clickable, {}))
        if (const NodePtr alive = control.lock())
            static_cast<Control&>(*alive).setClickHandler({});
    guarded([this] { onRemoved(); });
}

void UiBase::destroy() {
    for (Timer& timer : std::exchange(timers, {}))
        timer.stop();
    events.unbindAll();
    guarded([this] { onDestroyed(); });
}

Node* UiBase::getChildByName(std::string_view name) const {
    return findNearest(
        *layout, SiblingOrder::AS_DRAWN, [=](const Node& parent) { return parent.child(name); });
}

void UiBase::pairClickEvent(Control& control, std::function<void()> handler) {
    control.setClickHandler(std::move(handler));
    clickable.push_back(control.weak_from_this());
}

void UiBase::justEnableOthers(const std::vector<Control*>& controls, const Control& theOne, bool isEnabled) {
    // With `isEnabled` true, `theOne` is disabled and the others are enabled; with false it is the
    // other way round.
    for (Control* control : controls)
        control->setEnabled((control == &theOne) != isEnabled);
}

Timer UiBase::createTimer(double interval, Timers::Tick callback) {
    timers.push_back(engine().timers.every(interval, std::move(callback)));
    return timers.back();
}

void UiBase::delayCall(double delaySeconds, std::function<void()> callback) {
    // The delay runs as an action of the layout, so it needs `create` to have been called.
    layout->run(sequence(delay(delaySeconds), call(std::move(callback))));
}

void UiBase::request(std::string_view method, const Json& message,
                     std::function<void(const Json& reply)> callback) {
    // `remove` resets the mark, and a reply that comes after that doesn't reach the callback.
    rpcService().request(
        method, message,
        dropLate(openMark, "收到消息" + std::string(method) + "，但窗口已经关闭", std::move(callback)));
}
