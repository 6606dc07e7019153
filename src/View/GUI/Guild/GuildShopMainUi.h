/*
 * Declares the guild shop's tabbed screen, its two pages, and the popup with the noble shop's
 * ranking. The entry classes get their data through UpdateWith, while GuildNobleShopUiCtrl gathers
 * it and sends the requests. That is why a package row has its buttons and IsBonusReady in public:
 * the shop sets the click handlers from outside.
 */
#pragma once
#include "Entity/GuildDaily.h"
#include "Entity/Shop.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildMainUi.h"
#include "View/GUI/Guild/GuildNobleShopRankingPopupUiParam.h"
#include "View/GUI/Shop/ShopProductPageUiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/Slots/UserThumbUi.h"

// The noble shop, and what the guild's coins buy.
class GuildShopMainUiCtrl : public GuildTabsUi {
public:
    void OnInit() override;
    void OnEnableUI() override;
    FIELDS_ON(GuildShopMainUiCtrl, GuildTabsUi)
};

// What the guild's coins buy: a page of the shop.
class GuildShopContentsUi : public UiCtrl {
public:
    void OnEnableUI() override;

private:
    Ref<ShopProductPageUiCtrl> _page;
    FIELDS_ON(GuildShopContentsUi, UiCtrl, _page)
};

// A package. Whoever buys one leaves a bonus for all members, which everybody takes bit by bit.
class GuildNobleShopEntryUiCtrl : public UIListEntry {
public:
    // bought is the player's own count; nextBonusTime is in milliseconds of the server's clock.
    void UpdateWith(const ShopProduct& product, int bought, int bonusCount, int64_t nextBonusTime);
    void OnFrame() override;

    Ref<UISmartButton> rewardBtn, purchaseBtn;
    bool IsBonusReady() const;

private:
    Ref<UILabel> packageName, originalPrice, discountPrice, packageBonus, purchaseCount;
    Ref<UISprite> priceUnit;
    std::vector<Ref<RewardEntryUiCtrl>> packageItems, packageBonusItems;
    int _bonusCount = 0;
    // _lastSecond holds the seconds last shown, so that the text is set again just when they
    // change; -1 means ready, or not shown yet.
    int64_t _nextBonusTime = 0, _lastSecond = -1;
    FIELDS_ON(GuildNobleShopEntryUiCtrl, UIListEntry, rewardBtn, purchaseBtn, packageName, originalPrice, discountPrice,
        packageBonus, purchaseCount, priceUnit, packageItems, packageBonusItems)
};

// Lists the packages and does what their buttons ask for.
class GuildNobleShopUiCtrl : public UiCtrl {
public:
    void OnClick_ViewRanking();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void OnClick_Purchace(const std::shared_ptr<ShopProduct>& product);
    void OnClick_GetBonus(int productId);

    Ref<UIListView> listView;
    Ref<Object> _emptyMark;
    // Filled by OnTest alone; while it isn't empty, OnRefresh lists these in place of the player's
    // products.
    ShopProducts _samples;
    FIELDS_ON(GuildNobleShopUiCtrl, UiCtrl, listView, _emptyMark)
    METHODS(GuildNobleShopUiCtrl, OnClick_ViewRanking)
};

class NobleShopRankingEntryUi : public UIListEntry {
public:
    // The place comes as text, since the player's own entry leaves it blank when there is none.
    void UpdateWith(const GuildNobilityShopRank& rank, const std::string& place);

private:
    Ref<UILabel> _rank, _level, _userName, _count;
    Ref<UserThumbUi> _userThumbUi;
    FIELDS_ON(NobleShopRankingEntryUi, UIListEntry, _rank, _level, _userName, _count, _userThumbUi)
};

// Who bought how many packages.
class GuildNobleShopRankingPopupUi : public UiCtrlT<GuildNobleShopRankingPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<NobleShopRankingEntryUi> _myEntry;
    Ref<UIListView> _listView;
    FIELDS_ON(GuildNobleShopRankingPopupUi, UiCtrl, _myEntry, _listView)
};
