// Opens and closes the windows of the current scene. They form a stack, and each lies above a dark mask that
// keeps touches from everything below.
//
// Only one window opens or closes at a time; further calls wait for their turn. A new window may take the
// place of the one below it: that one is hidden, and closes together with the new one.
//
// Open windows are told when something that they may show has changed, see `UiBase::refresh`.
//
//     uiManager().pushUi<UpdateUI>({.canUpdate = true});
#pragma once

#include "app/event/eventBus.h"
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
    bool hideOld = false; // hides the window on top, which later closes together with the new one
    std::function<void()> returnHandler = {}; // called when the new window has closed
};

class UiManager final : public Current<UiManager> {
public:
    using Callback = std::function<void()>;

    UiManager();
    ~UiManager();

    // Loads in the background what most windows are drawn with, so that the first one opens as fast as the
    // others.
    void preload(Callback finished = {});

    template <typename Window>
    void pushUi(const typename Window::Arguments& arguments = {}, PushOptions options = {}) {
        pushUi(WindowClass::of<Window>(arguments), std::move(options));
    }
    void pushUi(const WindowClass& window, PushOptions options = {}) { push({window, std::move(options)}); }
    // Opens a window by its module path, with default arguments.
    void pushUi(std::string_view modulePath, PushOptions options = {});

    // Closes the window on top. `afterReturnHandler` is called last, after the window's own `returnHandler`.
    void popUi(Callback afterReturnHandler = {});
    // Closes this window, wherever it stands. Only for `UiBase::close`.
    void close(const UiBase& window, Callback afterReturnHandler = {});
    // Closes all windows as if each had closed itself, and drops all waiting calls. The scene goes on.
    void closeAll();
    // Closes all windows at once and drops all waiting calls, because the scene ends. No handler is called.
    void clean();

    bool hasUIShow() const { return !uiStack.empty(); }
    bool isUiEmpty() const { return uiStack.empty(); }

    // Whether a window is about to disappear. Until it has, what lies below isn't the player's yet.
    bool isClosing() const;

    struct TopUi {
        std::string_view moduleName; // empty when no window is open
        UiBase* ui = nullptr;
        const WindowClass* window = nullptr; // opens another one like it, with the same arguments
    };
    TopUi getTopUI() const;
    // Wraps the answer to a tap that leads elsewhere: it does nothing once the player has opened another
    // window, since he goes on there. The tap may also close the window in which it was made.
    template <typename Callback>
    auto unlessLeft(Callback callback) const {
        return [this, top = getStayingUi(), callback = std::move(callback)](const auto&... arguments) {
            if (getStayingUi() == top)
                callback(arguments...);
        };
    }

    // For the back key: closes a purchase that is open above the shop, and otherwise calls back.
    void checkExit(const Callback& exitCallback);

private:
    struct Entry {
        WindowClass window;
        std::unique_ptr<UiBase> ui;
        Callback returnHandler;
        bool hide = false;         // closes together with the window above it
        bool isCloseAsked = false; // it will close when its turn comes
        std::shared_ptr<ColorLayer> maskLayer;
        NodePtr disableClickNode; // keeps touches from everything below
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
    // `place` is the index that the window had on the stack.
    void finishClosing(std::ptrdiff_t place, const Callback& afterReturnHandler);
    void endRemoval(const EntryPtr& entry);
    void keep(const EntryPtr& entry);
    void endWork();
    void refreshOpenWindows();
    const UiBase* getStayingUi() const; // the one on top, without those that only wait to be closed
    // Wraps a callback so that it does nothing once `clean` has been called.
    Callback untilCleaned(Callback callback) const;

    std::vector<EntryPtr> uiStack;  // the last one is on top
    EntryPtr closing;               // no longer on the stack, but still disappearing
    std::deque<Callback> taskQueue; // calls that wait until the current window has opened or closed
    bool working = false;           // a window is opening or closing
    std::shared_ptr<void> cleanMark = std::make_shared<char>();
    std::vector<EntryPtr> ended; // kept until their views have left the stage
    Timer forgetting;
    Timer refreshing;
    EventBindings events{eventBus()};
    std::shared_ptr<void> commonPictures; // keeps them in memory
};
inline UiManager& uiManager() {
    return UiManager::alive();
}
