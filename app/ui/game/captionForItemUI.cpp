#include "app/ui/game/captionForItemUI.h"

#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"

void CaptionForItemUI::onCreated() {
    for (const std::string item : {"chongpai", "chuizi", "shuxiao", "jiaohuan"}) {
        Node& entry = child(item);
        Node& box = part(entry, "vedioBox");
        const std::string file = "ui/helper/yanshi_" + item + ".csb";
        Node& board = *box.add(engine().layouts.make(file));
        board.setPosition({box.size().width / 2, box.size().height / 2});
        shows.push_back({entry, ClipPlayer(board, file)});
        shows.back().clip.showFrame(0);
    }
}

void CaptionForItemUI::onAdded() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    for (Show& show : shows)
        pairClickEvent(part<Button>(show.entry, "playBtn"), [this, &show] { play(show); });
}

void CaptionForItemUI::play(Show& show) {
    if (playing) {
        playing->clip.showFrame(0);
        setWaiting(*playing, true);
    }
    playing = &show;
    show.clip.loop("show");
    setWaiting(show, false);
}

void CaptionForItemUI::setWaiting(const Show& show, bool isWaiting) {
    for (const auto* name : {"playBtnBkg", "playBtn"})
        part(show.entry, name).setVisible(isWaiting);
}
