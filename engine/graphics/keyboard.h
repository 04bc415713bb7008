// Knows which text field gets the keys. As long as there is one, it gets every key, and a phone shows its own
// keyboard.
#pragma once

#include "base/current.h"
#include "base/geometry.h"

#include <string_view>

class Screen;

// Gets the keys, as UTF-8.
class Writer {
public:
    virtual void write(std::string_view text) = 0;
    // Characters that are still being composed, as in Chinese. Each call replaces the text of the last one.
    virtual void compose(std::string_view text) = 0;
    virtual bool isComposing() const = 0;
    virtual void erase() = 0;       // removes the last character
    virtual void onKeysTaken() = 0; // called when the player is done, or when another field gets the keys

protected:
    ~Writer() = default;
};

class Keyboard final : public Current<Keyboard> {
public:
    explicit Keyboard(const Screen& usedScreen);

    Writer* writer() const { return inUse; } // null when nobody writes
    // `place` is where the text is in the world, so that the phone's keyboard doesn't cover it.
    void give(Writer& newWriter, const Rect& place);
    // Does nothing when another writer has the keys.
    void take(const Writer& oldWriter);

private:
    const Screen& screen;
    Writer* inUse = nullptr;
};
inline Keyboard& keyboard() {
    return Keyboard::alive();
}
