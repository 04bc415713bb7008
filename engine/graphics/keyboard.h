// Who writes: the one text field that has the keys, or nobody. As long as somebody does, every key is the
// writer's, and a phone shows its own keyboard.
#pragma once

#include "base/current.h"
#include "base/geometry.h"

#include <string_view>

class Screen;

// Hears the keys, in UTF-8.
class Writer {
public:
    virtual void write(std::string_view text) = 0;
    // Characters that are still being put together, as Chinese ones are; each call replaces the last.
    virtual void compose(std::string_view text) = 0;
    virtual bool isComposing() const = 0;
    virtual void erase() = 0;       // the last character
    virtual void onKeysTaken() = 0; // the player is done, or somebody else writes now

protected:
    ~Writer() = default;
};

class Keyboard final : public Current<Keyboard> {
public:
    explicit Keyboard(const Screen& usedScreen);

    Writer* writer() const { return inUse; } // or null
    // `place` in the world is where the text stands: the phone's keyboard leaves it in sight.
    void give(Writer& newWriter, const Rect& place);
    // Does nothing when it is somebody else's turn.
    void take(const Writer& oldWriter);

private:
    const Screen& screen;
    Writer* inUse = nullptr;
};
inline Keyboard& keyboard() {
    return Keyboard::alive();
}
