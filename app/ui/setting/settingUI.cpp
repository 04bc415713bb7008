/*
 * Shows the settings and lets the player change sound, picture and name, or log out. The switches
 * are redrawn by events, so they follow the state whoever changes it. The name is either shown or
 * edited, and showNameEdit swaps the controls for that. A typed name reaches the record through
 * endNameEdit, called by the tick or, when the player leaves without it, by keepTypedName.
 */
#include "app/ui/setting/settingUI.h"

#include "app/boot/bootloader.h"
#include "app/language/languageConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/syncHelper.h"
#include "app/screens/playerName.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/ranking.h"
#include "app/ui/setting/changeNameUI.h"
#include "app/ui/soundSwitches.h"
#include "app/utils/commonUtil.h"
#include "app/utils/invalidWordHelper.h"
#include "engine/controls/image.h"
#include "engine/controls/textField.h"
#include "engine/engine.h"
#include "engine/text/label.h"
#include "engine/text/readable.h"

void SettingUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("audio"), switchEffects);
    pairClickEvent(child("music"), [] { switchMusic("bkgmusic"); });
    life.on(eventType::sound_status_change, [this] { showSwitches(); });
    life.on(eventType::music_status_change, [this] { showSwitches(); });
    showSwitches();

    child<Label>("id").setText(std::to_string(accountInfo().getAccountId()));
    child<Label>("version").setText(
        languageConfig().getString("setting_tips_1", bootloader().getVersion().text()));
    showName();
    showHead();
    pairClickEvent(child("headimg"), [this] {
        // The other window writes the picture to the record, so it is read again on return.
        uiManager().pushUi<ChangeNameUI>({}, {.returnHandler = life.whileOpen([this] { showHead(); })});
    });
    for (const auto* start : {"change", "inputBox"})
        pairClickEvent(child(start), [this] { startNameEdit(); });
    pairClickEvent(child("changeOk"), [this] { endNameEdit(); });
    showNameEdit(false);
    toBackground = engine().notices.wentToBackground.connect([this] { // the phone may end the game there
        // Must come before saving, or the file would lack the name that is still being typed.
        keepTypedName();
        playerInfo().saveToFile();
    });
    pairClickEvent(child("logOutBtn"), [this] {
        // A second tap must not log out again.
        child("logOutBtn").setTouchEnabled(false);
        sceneManager().ways.logOut();
    });
}

void SettingUI::onRemoved() {
    // Comes first, so that the report contains a name typed just before closing.
    keepTypedName();
    SyncHelper::reportPlayer();
}

void SettingUI::showSwitches() {
    // Each entry names the button, the sign for "on" and the present state. The sign for "off" is
    // a part of the button, while the one for "on" belongs to the window.
    for (const auto& [button, onSign, isOn] : {std::tuple("audio", "audio1", playerInfo().getEffectState()),
                                               std::tuple("music", "music1", playerInfo().getMusicState())}) {
        part(child(button), "disable").setVisible(!isOn);
        child<Node>(onSign).setVisible(isOn);
    }
}

void SettingUI::showHead() {
    child<Image>("headimg").setPicture(headPicture(playerInfo().record.headImage));
}

// ---- The name ----

void SettingUI::startNameEdit() {
    showNameEdit(true);
    child<TextField>("nameField").startWriting();
}

void SettingUI::endNameEdit() {
    auto& field = child<TextField>("nameField");
    field.stopWriting();
    playerInfo().record.nickname = filterInvalidWords(field.text());
    showName();
    // Also hides "changeOk", so that a later keepTypedName doesn't store the name again.
    showNameEdit(false);
}

// For whoever leaves without tapping the tick.
void SettingUI::keepTypedName() {
    auto& field = child<TextField>("nameField");
    field.stopWriting(); // takes in the word that the phone still composes
    // The tick is visible only during editing and so serves as the flag for it. Without this
    // check, closing the window would overwrite the name with whatever the field holds. A text
    // with nothing readable leaves the old name.
    if (child("changeOk").isVisible() && !readableLine(field.text()).empty())
        endNameEdit();
}

void SettingUI::showName() {
    setFittingText(child<Label>("name"), shownName(playerInfo().record.nickname, getStr("main_guest")));
}

// The box must not take touches during editing, since a tap on it would start the editing anew.
void SettingUI::showNameEdit(bool isEditing) {
    child("inputBox").setTouchEnabled(!isEditing);
    for (const auto* shownWhileEditing : {"nameField", "changeOk"})
        child<Node>(shownWhileEditing).setVisible(isEditing);
    for (const auto* other : {"name", "change"})
        child<Node>(other).setVisible(!isEditing);
}
