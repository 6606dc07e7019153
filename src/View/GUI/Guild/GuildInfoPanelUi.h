#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagImg.h"

struct GuildMember;
class MsgBoxUi;

// A member in a list, with his place and what he has done for the guild.
class GuildInfoEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const GuildMember& member, const Color& frameColor);

private:
    Ref<UISprite> _bgFrame;
    Ref<UILabel> _rank, _name, _level, _title, _connTime, _contribution;
    FIELDS_ON(GuildInfoEntryUiCtrl, UIListEntry, _bgFrame, _rank, _name, _level, _title, _connTime, _contribution)
};

// What there is to know of the player's guild. Here he leaves it, or takes the place of a leader who never comes.
class GuildInfoPanelUi : public UiCtrl {
public:
    void OnClick_Usurpation();
    void OnClickGuildLeave();
    void OnClickLeague();

    std::function<void()> cbClickedLeaveButton;    // he is out

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClose() override;

private:
    void InitGuildLevel();
    bool CanUsurp() const;

    Ref<UILabel> _guildName, _leaderName, _memberCnt, _foundation, _tendency, _joinType, _notice, _intro, _selectBattleField,
        _limitLevel, _raidRank, _guildWarRankRegion, _guildWarRankGolbal, _guildLevel, _guildLevelPercent, _guildLevelExp;
    Ref<UIProgressBar> _guildExpGauge;
    Ref<Object> _guildLeaveBt, _usurpationBt;
    Ref<GuildFlagImg> _flag;
    Ref<UISprite> _nationalFlag;
    Ref<MsgBoxUi> _question;    // whether he wants to leave
    CtrlManager _ctrlManager{*this};
    FIELDS_ON(GuildInfoPanelUi, UiCtrl, _guildName, _leaderName, _memberCnt, _foundation, _tendency, _joinType, _notice, _intro,
        _selectBattleField, _limitLevel, _raidRank, _guildWarRankRegion, _guildWarRankGolbal, _guildLevel, _guildLevelPercent,
        _guildLevelExp, _guildExpGauge, _guildLeaveBt, _usurpationBt, _flag, _nationalFlag)
    METHODS(GuildInfoPanelUi, OnClick_Usurpation, OnClickGuildLeave, OnClickLeague)
};
