// One line of text that the player can edit. A tap on it, or `startWriting`, opens the keyboard. The next
// touch anywhere else closes it, and so does the key "done". It takes no character that can't be shown.
//
//     auto& name = child<TextField>("name");
//     name.startWriting();
//     ...
//     playerInfo().record.nickname = name.text();
#pragma once

#include "engine/controls/control.h"
#include "engine/graphics/keyboard.h"
#include "engine/text/placeText.h"

#include <string>

class TextField final : public Control, private Writer {
public:
    explicit TextField(Size size = {}, TextStyle style = {});
    ~TextField() override;
    NodePtr copy() const override;

    const std::string& text() const { return content; }
    void setText(std::string_view newText);
    // A paler text that is shown while the field is empty.
    void setPlaceholder(std::string_view newPlaceholder);
    void setLongest(int characters); // the most characters; 0 for no limit

    void startWriting();
    void stopWriting();
    bool isWriting() const { return keyboard().writer() == this; }

    void setSize(Size newSize) override;

protected:
    void draw(Canvas& canvas) const override;
    void onClicked() override { startWriting(); }
    void onLeave() override;

private:
    TextField(const TextField& other);
    void write(std::string_view newText) override;
    void compose(std::string_view newText) override;
    bool isComposing() const override { return !composed.empty(); }
    void erase() override;
    void onKeysTaken() override;
    void arrange();

    std::string content, composed, placeholder;
    int longest = 0;
    TextStyle look;
    PlacedText placed;
    double caret = 0;
    double lastChange = 0; // the caret blinks from this time on
    std::shared_ptr<void> touchesElsewhere;
};
