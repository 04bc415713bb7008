// The shop: packs, items for gold leaves, and gold leaves for money.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

#include <optional>

class ScrollView;

class ShopUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.buy.shopUI";
    static constexpr auto assetName = "ui/shop/shopUI.csb";
    static constexpr bool showsBanner = true;
    struct Arguments {
        std::optional<ShopPage> showPage;
    };

    explicit ShopUI(const Arguments& usedArguments) : arguments(usedArguments) {}
    void onCreated() override;
    void refresh() override;

private:
    void changePage(ShopPage page);
    ScrollView& shownList() const;
    void fillPage(Channel chargeType); // the list stays scrolled to the same place
    void showlibaoPage(ScrollView& list);
    void showDaojuPage(ScrollView& list);
    void ShowPayContent(ScrollView& list, Channel chargeType);
    void updateLibaoItem(Control& row, const SellConfig& pack);
    void updateDaojuItem(Control& row, const SellConfig& item);
    void updateDiamondItem(Control& row, const SellConfig& gold, Channel chargeType);
    void switchGoldPage(Channel chargeType);
    void onShowPushGift();

    // A copy of the hidden row with that name.
    std::shared_ptr<Control> copyRow(std::string_view name) const;
    template <typename Window>
    void sellOnClick(Control& row, const SellConfig& goods, int itemCount);

    const Arguments arguments;
    WindowSale sale{life, [this](const BuyRecord&) { switchGoldPage(getChargeType()); }};
    ShopPage shownPage = ShopPage::LIBAO;
    std::vector<SellConfig> shownStore;
    Channel shownChannel = getChargeType(); // the payment channel of the gold leaves that are shown
};
