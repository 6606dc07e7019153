/*
 * Declares the hero summoning window and the state it keeps between refreshes. The shop's products
 * are sorted into one product per button, and the order of repeatGrade ties buttons, labels,
 * prices and tickets together. The timer, the day number and the two flags remember what was last
 * shown, so that the per-frame update can tell when something has changed.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Shop/BannersUi.h"
#include "View/GUI/Summon/AdvancedSummonBonusEventUi.h"
#include "View/GUI/Summon/SummonBaseUi.h"

#include <array>

// Summons of heroes, common and high, one or ten at once. Now and then one is free.
class SummonUi : public SummonBaseUi {
public:
    // The order is part of the logic: the values index _displayMap and the label lists, are added
    // to the first ticket type, and match the list of button ids. max is the number of grades.
    enum repeatGrade { normal_Once, normal_tenTimes, advanced_Once, advanced_tenTimes, max };

    void OnClickBuyBtn();
    void OnShowAdvancedSummonBonusEventUi();

    void UpdateGachaInfo(const GetShopProductsResult* shop, std::function<void()> onUpdateRedMark, int index) override;
    void OnInit() override;
    // Prices, tickets and events may have changed while the window was hidden.
    void OnEnableUI() override { SetNeedRefresh(); }
    void OnRefresh(int flags) override;
    void OnUpdate() override;
    void OnClose() override;

private:
    using ProductPtr = std::shared_ptr<ShopProduct>;

    // The free summon that comes back after a while.
    struct FreeTimer {
        ProductPtr product;    // none: no such summon
        // Set when the timer is made and not cleared by the countdown itself; choosing the product
        // anew does that.
        bool isRunning = false;
        // lastMinutes is what the notice shows now, kept to notice when the minute changes.
        int uses = 0, lastMinutes = 0;
    };

    void ResetDiscount();
    void UpdateProducts();
    void UpdateProduct(const ProductPtr& product);
    // Both return what the button shall sell: the free product, or the paid one in its place. They
    // also write the notice about the free uses.
    ProductPtr TakeFreeNormal(const ProductPtr& product, int uses);
    ProductPtr TakeFreeAdvanced(const ProductPtr& product, int uses);
    ProductPtr FindPaid(std::span<const int> ids) const;
    int GetMinutesLeft(const ShopProduct& product) const;
    void ShowFreeNormalNotice();
    void UpdateFreeProduct();
    void UpdatePrices(repeatGrade grade, const ShopProduct& product, bool fakeForTutorial);
    void ShowDiscount(int price);
    void UpdateTickets();
    void UpdateEventUi();
    void LiftBanners(bool lift);
    void ShowRedMarks();
    void UpdateNPCModel(int characterId);

    void ConfirmAndBuyProduct(const ProductPtr& product, bool increasePopupConditionCount);
    void TryBuyShopProduct(const ProductPtr& product);
    // ticketUse is a StockItemUseType as a number.
    void ShowCards(const ProductPtr& product, int ticketUse, const BuyShopProductResult& result);
    void ShowFakeGachaProgressForTutorial();

    std::vector<Ref<UILabel>> _tickets, _prices, _freeNotices;    // by repeatGrade; notices: normal, advanced
    std::vector<Ref<UISprite>> _units;
    std::vector<Ref<UISmartButton>> _onceButtons, _tenthButtons;    // normal, advanced
    Ref<BannersUi> _banners;
    Ref<AdvancedSummonBonusEventUi> _bonusEvent;
    Ref<Object> _advancedTenthPriceObj, _eventDesc;
    Ref<UILabel> _advancedTenthPrice, _advancedTenthDiscountPrice, _advancedTenthDiscountPercent, _advancedTenthDiscountDesc;
    int _shownHero = 230030;    // until an event names another one

    ShopProducts _shopProducts, _productB;    // all, and the paid single ones
    // What each button buys, by repeatGrade; null where the shop has nothing for it.
    std::array<ProductPtr, max> _displayMap;
    FreeTimer _timer;
    int _today = 0;
    // Both say what is on the screen, not what the managers say now; the difference triggers the
    // change.
    bool _displayEventUi = false, _areBannersLifted = false;
    FIELDS_ON(SummonUi, SummonBaseUi, _tickets, _prices, _freeNotices, _units, _onceButtons, _tenthButtons, _banners, _bonusEvent,
        _advancedTenthPriceObj, _eventDesc, _advancedTenthPrice, _advancedTenthDiscountPrice, _advancedTenthDiscountPercent,
        _advancedTenthDiscountDesc, _shownHero)
    METHODS(SummonUi, OnClickBuyBtn)
};
