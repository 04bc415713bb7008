// Opens and closes the windows of the current scene. They stand on a stack, each above a dark mask that keeps
// touches from all below.
//
// One window comes or goes at a time; what is asked meanwhile waits for its turn. A new window may take the
// place of the one below it: that one is hidden, and closes together with the new one.
//
//     uiManager().pushUi<UpdateUI>({.canUpdate = true});
#pragma once

#include "app/screens/windows.h"
#include "base/current.h"
#include "engine/core/timers.h"

#include <deque>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

class ColorLayer;

struct PushOptions {
    bool hideOld = false;                     // take the place of the window on top
    std::function<void()> returnHandler = {}; // called when the new window has closed
};

class UiManager final : public Current<UiManager> {
public:
    using Callback = std::function<void()>;

    ~UiManager();

    // Brings in what most windows are drawn with, in the background, so that the first one opens as fast as
    // the others.
    void preload();

    template <typename Window>
    void pushUi(const typename Window::Arguments& arguments = {}, PushOptions options = {}) {
        push({WindowClass::of<Window>(arguments), std::move(options)});
    }
    // The same by the module path of the class, with the arguments as the class has them by default.
    void pushUi(std::string_view modulePath, PushOptions options = {});

    // Closes the window on top. `afterReturnHandler` comes last, behind the handler of the window itself.
    void popUi(Callback afterReturnHandler = {});
    // Closes this one, wherever it stands. A window calls its own `close`.
    void close(const UiBase& window, Callback afterReturnHandler = {});
    // Closes everything at once and forgets what waits; no handler is called. The scene ends.
    void clean();

    bool hasUIShow() const { return !uiStack.empty(); }
    bool isUiEmpty() const { return uiStack.empty(); }

    struct TopUi {
        std::string_view moduleName; // empty when no window is open
        UiBase* ui = nullptr;
    };
    TopUi getTopUI() const;

    // For the back key: leaves a purchase above the shop, and otherwise calls back.
    void checkExit(const Callback& exitCallback);

private:
    struct Entry {
        WindowClass window;
        std::unique_ptr<UiBase> ui;
        Callback returnHandler;
        bool hide = false;         // closes together with the one above it
        bool isCloseAsked = false; // and waits for its turn
        std::shared_ptr<ColorLayer> maskLayer;
        NodePtr disableClickNode; // keeps touches from all below
    };
    using EntryPtr = std::shared_ptr<Entry>;
    struct PushTask {
        WindowClass window;
        PushOptions options;
    };

    void push(PushTask task);
    void open(PushTask& task);
    void finishOpening(const EntryPtr& entry);
    void hideUi(const EntryPtr& entry, Callback onHidden);
    void startClosing(EntryPtr entry, Callback afterReturnHandler);
    // `place` is where it stood on the stack.
    void finishClosing(std::ptrdiff_t place, const Callback& afterReturnHandler);
    void endRemoval(const EntryPtr& entry);
    void keep(const EntryPtr& entry);
    void endWork();
    // The same call, which does nothing once `clean` has been called.
    Callback untilCleaned(Callback callback) const;

    std::vector<EntryPtr> uiStack;  // the top is the last one
    EntryPtr closing;               // taken off the stack, still on its way out
    std::deque<Callback> taskQueue; // pushes and closes
    bool working = false;           // a window comes or goes
    std::shared_ptr<void> cleanMark = std::make_shared<char>();
    std::vector<EntryPtr> ended; // until their views have left the stage
    Timer forgetting;
    std::shared_ptr<void> commonPictures; // held, so that they stay
};
inline UiManager& uiManager() {
    return UiManager::alive();
}
