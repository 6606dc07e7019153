#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Guild/GuildFlagImg.h"

// What there is to know of the player's guild. Here he leaves it, or takes the place of a leader who never comes.
class GuildInfoPanelUi : public UiCtrl {
public:
    void OnClick_Usurpation();
    void OnClickGuildLeave();

    std::function<void()> cbClickedLeaveButton;    // he is out

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void InitGuildLevel();
    bool CanUsurp() const;

    Ref<UILabel> _guildName, _leaderName, _memberCnt, _foundation, _tendency, _joinType, _notice, _intro, _selectBattleField,
        _limitLevel, _raidRank, _guildWarRank, _guildLevel, _guildLevelPercent, _guildLevelExp;
    Ref<UIProgressBar> _guildExpGauge;
    Ref<Object> _guildLeaveBt, _usurpationBt;
    Ref<GuildFlagImg> _flag;
    Ref<UISprite> _nationalFlag;
    FIELDS_ON(GuildInfoPanelUi, UiCtrl, _guildName, _leaderName, _memberCnt, _foundation, _tendency, _joinType, _notice, _intro,
        _selectBattleField, _limitLevel, _raidRank, _guildWarRank, _guildLevel, _guildLevelPercent, _guildLevelExp,
        _guildExpGauge, _guildLeaveBt, _usurpationBt, _flag, _nationalFlag)
    METHODS(GuildInfoPanelUi, OnClick_Usurpation, OnClickGuildLeave)
};
