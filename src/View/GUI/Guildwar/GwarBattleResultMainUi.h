#pragma once
#include "Engine/Base/Value.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Guildwar/GuildwarParams.h"

class GuildwarSeasonUserEntryUi;
class UILabel;
class UIProgressBar;
class UISprite;
class UITexture;
struct GuildwarSpotDataChange;
struct GuildwarSpotDef;
struct GuildwarTeamData;

// A guild with what is left before it at the spot.
class GwarResultHpListItem : public Component {
public:
    void InitItem(int teamIdx, const std::string& guildName, float remainingHp, float hpBefore = 0);

private:
    Ref<UILabel> _guildName, _percent;
    Ref<UIProgressBar> _gauge, _lastDamageGauge;
    FIELDS_ON(GwarResultHpListItem, Component, _guildName, _percent, _gauge, _lastDamageGauge)
};

// What became of a spot after a fight for it. The way on leads to the map, which the server is asked for first.
class GwarBattleResultMainUi : public UiCtrlT<GwarBattleResultUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    EscapeKey OnEscapeKey() override;
    std::optional<DashboardModification> OnModifyDashboard() override { return DashboardModification{}; }

    void OnClickStatisticsBt();
    void OnClickClose();
    void OnCrownImpact() { ShowPage(); }    // of the clip that crowns the winner

private:
    const GuildwarSpotDataChange* FindSpotChange() const;
    void ShowPage();
    void ShowTitle();
    void ShowGuilds();
    void ShowSpot(const GuildwarSpotDataChange* change);
    void ShowHps(const GuildwarSpotDataChange* change);

    const GuildwarSpotDef* _spotDef = nullptr;
    bool _isMonsterSpot = false;

    Ref<UILabel> _resultTitle, _totalContribute, _spotName, _spotLevel;
    Ref<UITexture> _spotImg;
    Ref<UISprite> _spotFrame;
    Ref<GuildwarSeasonUserEntryUi> _allyUserEntryUi, _enemyUserEntryUi;
    Ref<Object> _page, _vs, _touchCloseBt, _crown;
    Ref<GwarResultHpListItem> _myGuildHp;
    std::vector<Ref<GwarResultHpListItem>> _otherGuildHPs;
    FIELDS_ON(GwarBattleResultMainUi, UiCtrl, _resultTitle, _totalContribute, _spotName, _spotLevel, _spotImg, _spotFrame,
        _allyUserEntryUi, _enemyUserEntryUi, _page, _vs, _touchCloseBt, _crown, _myGuildHp, _otherGuildHPs)
    METHODS(GwarBattleResultMainUi, OnClickStatisticsBt, OnClickClose, OnCrownImpact)
};
