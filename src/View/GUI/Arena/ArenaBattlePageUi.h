/*
 * Declares the arena's page of opponents and the row it repeats for each of them. The page holds
 * the data: it keeps the opponents and the attack power, hands each row what to show, and gets
 * taps on a portrait back through a callback that carries the row's index.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Ports/IArenaDataManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Slots/UserThumbUi.h"

class HeroViewFor4Hero;
struct BattleContext;

// An opponent whom the player may fight.
class ArenaUserEntryUi : public Component {
public:
    // onPortrait replaces the handler set before, so a row can be filled again for another
    // opponent.
    void UpdateWith(const ArenaUserData& user, bool isStronger, std::function<void()> onPortrait);

private:
    Ref<UILabel> _Name, _GuildName, _Ranking, _Atk;
    Ref<UISprite> _BackFrame, _tierSp, _tierGradeSp, _strength;
    Ref<UserThumbUi> _userThumbUi;
    FIELDS_ON(ArenaUserEntryUi, Component, _Name, _GuildName, _Ranking, _Atk, _BackFrame, _tierSp, _tierGradeSp, _strength,
        _userThumbUi)
};

// The first page of the arena: how the player stands, who defends him, and whom he may attack.
class ArenaBattlePageUi : public UiCtrl {
public:
    // Rows count from 0 into _opponents; one outside it is ignored.
    void OnClickBattle(int row);
    void OnClickInfo(int row);
    void OnUseCount();
    void OnClickRefreshMatching();
    void OnClickDefencePartySetting();

    // Coming back from the party screen thus fills the page anew.
    void OnCreate() override { _refreshOnEnabled = true; }
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void OnArenaDataChanged();
    void OnUpdateDefenceParties();
    Ref<HeroViewFor4Hero> FindFigures() const;
    void OnUpateArenaUserEntries();
    void UpdateEntries();
    void UpdateSeason();
    void AskForEntry();
    // A false answer has also sent the player to the ruby shop.
    bool CanPay(int gems) const;
    void OpenPartySetting(int partyType, std::shared_ptr<BattleContext> ctx);

    // Its size limits how many opponents can be shown at once.
    std::vector<Ref<ArenaUserEntryUi>> _UserEntries;
    std::vector<Ref<HeroThumbUi>> _HeroThumbs;    // the defenders, then their guardian
    Ref<UILabel> _myTierName, _myTierRank, _defensePower, _attackPower, _EnterActiveCountValue, _arenaPointRemineTimeLb,
        _arenaSeasonDayLb, _arenaSeasonTimeLb, arenaEnergyChargeGems, arenaReNewResetGems;
    Ref<UISprite> _tierSp, _tierGradeSp;
    Ref<Object> _noticeMsg, _season;
    Ref<UISmartButton> _ArenaPointPlusBt;

    // Set by OnUpdateDefenceParties and read by OnUpateArenaUserEntries, which therefore has to
    // run later.
    int _attackPartyPower = 0;
    std::vector<ArenaUserData> _opponents;    // as the rows show them
    FIELDS_ON(ArenaBattlePageUi, UiCtrl, _UserEntries, _HeroThumbs, _myTierName, _myTierRank, _defensePower, _attackPower,
        _EnterActiveCountValue, _arenaPointRemineTimeLb, _arenaSeasonDayLb, _arenaSeasonTimeLb, arenaEnergyChargeGems,
        arenaReNewResetGems, _tierSp, _tierGradeSp, _noticeMsg, _season, _ArenaPointPlusBt)
    METHODS(ArenaBattlePageUi, OnClickBattle, OnClickInfo, OnUseCount, OnClickRefreshMatching, OnClickDefencePartySetting)
};
