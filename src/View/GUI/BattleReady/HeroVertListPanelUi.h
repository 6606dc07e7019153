#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "Entity/LostTower.h"
#include "Logic/Common/DisplayNames.h"
#include "Ports/Party.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/HeroThumbUi.h"

class ICharacterManager;
struct BattleContext;
enum class DungeonConditionFlags : int;

ENUM(PartyOptimizationType, int, TotalPowerFirst, AptitudeFirst)

// One hero in the list beside a party: how strong it is there, what helps it, and what a tower has left of it.
class HeroVertListEntryUi : public UiCtrl {
public:
    struct Look {
        int stageId = -1, partyType = 0;
        bool isBanned = false, isMember = false, isClicked = false;
        float hpRate = -1, mpRate = -1;    // -1: full heroes, no bars
    };
    void UpdateWith(const std::shared_ptr<Character>& hero, const Look& look);

    void OnClickHeroDetailBt();
    void OnClickBuffIconBt();
    void OnClickSynergyBuffIcon();
    void OnClickJobBuffIcon();
    void OnClickRevivalBt();

    Ref<HeroThumbUi> thumb;

private:
    void ShowBuffs(bool hasStageJob);
    bool CanBeRevived() const;

    Ref<UILabel> _name, _desc, _jobBuffCntLb, _synergyBuffCntLb;
    Ref<Object> _selectionBoxGo, _bannedMarkGo, _hpMpUiRootGo, _buffsRootGo, _redMarkGo;
    Ref<UIProgressBar> _hpGaugeBar, _mpGaugeBar;
    std::vector<Ref<UIWidget>> _jobColorWidgets;
    Ref<UISmartButton> _revivalBt, _jobBuffIconBt, _synergyBuffIconBt;

    std::shared_ptr<Character> _character;
    Look _look;
    DungeonConditionFlags _dungeonCondition{};
    FIELDS_ON(HeroVertListEntryUi, UiCtrl, thumb, _name, _desc, _jobBuffCntLb, _synergyBuffCntLb, _selectionBoxGo, _bannedMarkGo,
        _hpMpUiRootGo, _buffsRootGo, _redMarkGo, _hpGaugeBar, _mpGaugeBar, _jobColorWidgets, _revivalBt, _jobBuffIconBt,
        _synergyBuffIconBt)
    METHODS(
        HeroVertListEntryUi, OnClickHeroDetailBt, OnClickBuffIconBt, OnClickSynergyBuffIcon, OnClickJobBuffIcon, OnClickRevivalBt)
};

// The player's heroes beside a party: its members first, then the strongest. Its host hears of each touch.
class HeroVertListPanelUi : public UiCtrl {
public:
    using CharNos = std::vector<int64_t>;

    // What the party is for.
    struct Purpose {
        int partyType = CharacterPartyType::Default;
        JobType stageJobType{};    // heroes of this job are stronger here
        std::optional<CharNos> bannedCharNos;
        CharacterBannedReason bannedReason{};
        std::optional<std::vector<LostTowerCharInfo>> hpMpInfoes;
        std::shared_ptr<const BattleContext> battleCtx;
        DungeonConditionFlags dungeonCondition{};
    };
    void Init(Purpose purpose);
    void SetBannedCharacter(CharNos bannedCharNos, CharacterBannedReason bannedReason);
    void SetHpMpInfoes(std::vector<LostTowerCharInfo> hpMpInfoes) { _purpose.hpMpInfoes = std::move(hpMpInfoes); }

    // The best four heroes, and the best guardian. It has no leader yet.
    Party CreateOptimizedParty(PartyOptimizationType type, const CharNos& bannedCharNos, bool isExpedition) const;

    std::function<void(const std::shared_ptr<Character>&)> cbClickedHeroListEntry;
    CharNos selectedList;    // the members; the host keeps it

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    using Hero = std::shared_ptr<Character>;
    enum class Order { Power, Ban, Job, ExpeditionPower, ExpeditionJob };

    void InitTypeFilter();
    void Sort(std::vector<Hero>& heroes, Order order) const;
    bool IsBanned(const Character& hero) const;
    void Fill(HeroVertListEntryUi& row, const Hero& hero);
    void OnClickHero(const Hero& hero);

    Ref<TabCtrl> typeFilter;
    Ref<UIListView> _charListView;

    Purpose _purpose;
    int _battleType = -1;    // -1: all
    int64_t _clickedCharNo = 0;
    FIELDS_ON(HeroVertListPanelUi, UiCtrl, typeFilter, _charListView)
};
