/*
 * Builds the home screen's display from one layout and hands that layout to the member objects for
 * energy, city buttons, icons and menu. The constructor then wires the counters and the shop
 * button and subscribes to events through the scene's life. Afterwards events drive the display:
 * the gold and silver labels read their number anew, and changes that may concern icons refresh
 * both the icons and the menu.
 */
#include "app/scenes/main/mainUi.h"

#include "app/models/levels/levelInfo.h"
#include "app/screens/sceneBase.h"
#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/ui/award/currencyCounters.h"
#include "app/ui/buy/shopUI.h"
#include "app/ui/panels/silverHelperUI.h"
#include "app/ui/strength/buyStrengthUI.h"
#include "engine/controls/button.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {

// The counters in the upper row. Energy and gold can be bought there, while silver is only explained.
constexpr struct {
    const char* name;
    bool sells;
    void (*open)();
} COUNTERS[] = {{"strength", true, [] { uiManager().pushUi<BuyStrengthUI>(); }},
                {"coins", false, [] { uiManager().pushUi<SilverHelperUI>(); }},
                {"diamond", true, [] { uiManager().pushUi<ShopUI>({.showPage = ShopPage::DIAMOND}); }}};

// The level up to which icons are shown. After a first win, the icon of the feature that was just opened
// still has to fly in.
int levelOfIcons(const PageRecord& page) {
    // If the highest playable level is 21 and it was just reached by a first win, this gives 20.
    // An icon that belongs to level 21 is then left out at first, and the handler of
    // `check_open_function` lets it fly in.
    return levelInfo().getMaxPlayableLevelId() - (page.isFirstPassLevel ? 1 : 0);
}

} // namespace

// Members are initialised in the order of their declaration in the header, so `scene` and
// `display` must stay declared before the members that are built from them.
MainUi::MainUi(const PageRecord& page, SceneBase& mainScene)
    : Node(Scene::SIZE),
      scene(mainScene),
      display(*add(engine().layouts.make("ui/mainUi/mainUI1.csb"))),
      energy(display, scene.life),
      cityButtons(display, scene, page),
      icons(display, scene, levelOfIcons(page)),
      menu(display, scene) {
    setUpCounters();
    part<Button>(display, "shop/button").setClickHandler([] {
        sound().playButtonEffect();
        uiManager().pushUi<ShopUI>();
    });
    listenForIcons();
}

void MainUi::setUpCounters() {
    for (const auto& [name, sells, open] : COUNTERS) {
        auto& counter = part<Panel>(display, name);
        part(counter, "plus").setVisible(sells);
        counter.setTouchEnabled(true);
        counter.setClickHandler(open);
    }
    auto& life = scene.life;
    const auto follow = [&](const EventType<int>& change, Currency currency, std::string_view text) {
        // The label is bound as the node itself and the currency is copied, so the handler keeps
        // working after this method has returned. It takes its number from `currencyCounters` and
        // not from the event.
        const auto show = [&label = part<Label>(display, text), currency] {
            label.setText(std::to_string(currencyCounters().shown(currency)));
        };
        show();
        life.on(change, show);
    };
    follow(eventType::update_gold_value, Currency::GOLD, "diamond/text");
    follow(eventType::update_silver_value, Currency::SILVER, "coins/text");
    life.on(eventType::update_strength_value, [this] { energy.show(); });
    life.on(eventType::update_max_strength, [this] { energy.show(); });
}

void MainUi::listenForIcons() {
    auto& life = scene.life;
    for (const auto& mayChangeIcons :
         {eventType::mail_change, eventType::get_update_prize, eventType::infinite_mode_change,
          eventType::shop_config_update, eventType::private_gift_close_handle,
          eventType::notenough_strength_handle, eventType::pushgift_response_handle,
          eventType::pushgift_buysucc_handle, eventType::seconday_getsucc_handle,
          eventType::can_sign_in_today_handle, eventType::receive_strength_change,
          eventType::newbie_gift_change})
        life.on(mayChangeIcons, [this] {
            icons.refresh();
            menu.refresh();
        });
    for (const auto& [closed, function] :
         {std::pair(eventType::sign_in_close_handle, FunctionName::SIGN_IN),
          std::pair(eventType::receive_strength_close_handle, FunctionName::RECEIVE_STRENGTH)})
        life.on(closed, [this, function = function] {
            // `function` is copied into the handler because the list of pairs is gone by the time
            // a window closes.
            icons.flyToMenu(function);
            menu.refresh();
        });
    life.on(eventType::check_open_function, [this](const OpenedFunction& opened) { icons.flyIn(opened); });
}
