#pragma once
#include "Entity/GuildRentCharacter.h"
#include "Entity/Reward.h"
#include "View/GUI/BattleReady/HeroVertListPanelUi.h"
#include "View/GUI/Guild/GuildMainUi.h"

class HeroViewFor4Hero;

// Lends heroes to the other members: the player's slots, and which heroes are taken most.
class GuildLendMainUiPanelUi : public GuildTabsUi {
public:
    void OnInit() override;

private:
    Ref<Object> bg;    // behind the ranking; the slots have a scene of their own
    FIELDS_ON(GuildLendMainUiPanelUi, GuildTabsUi, bg)
};

// A lending slot. Each rank of nobility opens one more.
class GuildLendHeroEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const std::shared_ptr<Character>& hero, int64_t price, const std::string& lockedBy);

    Ref<UISmartButton> getBtn;
    Ref<HeroThumbUi> thumb;

private:
    Ref<UILabel> lendPrice, _name, lockText;
    Ref<Object> lockObj, plusObj;
    FIELDS_ON(GuildLendHeroEntryUiCtrl, UIListEntry, getBtn, lendPrice, _name, lockText, thumb, lockObj, plusObj)
};

// A touch on a hero lends him, another takes him back with what he earned.
class GuildLendHeroSettingPanelUi : public UiCtrl {
public:
    void OnClick_GetTotal();

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void OnClickHero(const std::shared_ptr<Character>& hero);
    void AskTakingBack(int slot);
    void Register(std::vector<RegisterCharacter> changes);

    Ref<UIListView> listView;
    Ref<UILabel> totalLend;
    Ref<UISmartButton> btnGetTotal;
    Ref<HeroVertListPanelUi> _heroListCtrl;
    Ref<Object> _viewportTopLeft, _viewportBottomRight;
    Ref<HeroViewFor4Hero> _heroView;
    FIELDS_ON(GuildLendHeroSettingPanelUi, UiCtrl, listView, totalLend, btnGetTotal, _heroListCtrl, _viewportTopLeft,
        _viewportBottomRight)
    METHODS(GuildLendHeroSettingPanelUi, OnClick_GetTotal)
};

// The five heroes that were taken most.
class GuildLendRankingPanelUi : public UiCtrl {
public:
    void Init(const std::vector<GuildRentCharacterRank>& rankings);
    void OnTest() override;

private:
    struct LendRankingEntry {
        Ref<Object> root;
        Ref<HeroThumbUi> thumb;
        Ref<UILabel> userName, lendCount;
        FIELDS(LendRankingEntry, root, thumb, userName, lendCount)
    };
    std::vector<LendRankingEntry> ranks;
    Ref<Object> _emptyMark;
    FIELDS_ON(GuildLendRankingPanelUi, UiCtrl, ranks, _emptyMark)
};
