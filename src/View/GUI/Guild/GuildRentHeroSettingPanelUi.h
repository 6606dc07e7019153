#pragma once
#include "Entity/GuildRentCharacter.h"
#include "View/GUI/BattleReady/IGuildRentPanel.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// A hero that another member lends.
class GuildRentHeroEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const GuildRentCharacterSimple& hero, bool isRented);

private:
    Ref<HeroThumbUi> thumb;
    Ref<UILabel> power, owner;
    Ref<Object> objSelected, objLock;
    FIELDS_ON(GuildRentHeroEntryUiCtrl, UIListEntry, thumb, power, owner, objSelected, objLock)
};

// Beside a party for the guild war: the heroes that can be rented, and what those cost that are.
class GuildRentHeroSettingPanelUi : public UiCtrl, public IGuildRentPanel {
public:
    void OnClick_ShowMainUi();

    int GetRentCnt() const override { return _rentCnt; }
    int GetRentPrice() const override;
    bool IsRentMainUiActive() const override { return mainUI->IsActive(); }
    void ShowEntrySelectUi(int64_t charNo) override;
    void RefreshHeroes() override { Refresh(); }

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override;

private:
    void RequestNextPage();
    const GuildRentCharacterSimple* Find(int64_t charNo) const;
    void ShowBoard(const GuildRentCharacterSimple* hero);

    Ref<UIListView> scrollView;
    Ref<Object> mainUI;
    Ref<TabCtrl> typeFilter;
    Ref<HeroThumbUi> thumb;    // of the hero that was rented last
    Ref<UILabel> heroName, power, userName, rentPrice, rentCnt;

    std::vector<GuildRentCharacterSimple> _allHeroes;    // of all pages that came
    int _battleType = -1;                                // -1: all
    int _nextPage = 0, _maxPage = 1, _rentCnt = 0;
    bool _hasFailed = false;    // the last page. It isn't asked for again until the list is opened anew
    FIELDS_ON(
        GuildRentHeroSettingPanelUi, UiCtrl, scrollView, mainUI, typeFilter, thumb, heroName, power, userName, rentPrice, rentCnt)
    METHODS(GuildRentHeroSettingPanelUi, OnClick_ShowMainUi)
};
