/*
 * Declares a popup that is filled once from its param and then changes through paging and Refresh.
 * The click methods split in two: some call Run at once, the others go through AskAndRun and wait
 * for an Ok. Paging needs _userId and _currPartyType, which the fill has to set first.
 */
#pragma once
#include "View/GUI/Arena/UserInfoPopupUiParam.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Slots/UserThumbUi.h"

// Another player's card. Its buttons run what the opener gave them.
class UserInfoPopupUi : public UiCtrlT<UserInfoPopupUiParam> {
public:
    // For members of the own guild
    void OnClickDelegate();
    void OnClickAppoint();
    void OnClickBanish();
    // For people of a chat
    void OnClickInviteBt() { Run(_uiParam->cbClickedInviteButton); }
    void OnClickMandate();
    void OnClickBoss();
    void OnClickKickout();
    void OnClickBlock() { Run(_uiParam->cbClickedBlockButton); }
    void OnClickWhisper() { Run(_uiParam->cbClickedWhisperButton); }

    void OnClickPrevParty() { ShowOtherParty(-1); }
    void OnClickNextParty() { ShowOtherParty(1); }

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;    // the member's job, and whether the player is blocked

private:
    // One of these two runs per OnInit, and each sets _userId.
    void InitWithGuildMember(const GuildMember& member);
    void InitWithArenaUserData(const ArenaUserData& user);
    void ShowIntro(const std::string& intro);
    void ShowTier(int ranking);
    void ShowParty(const ArenaUserData& party);
    void ShowOtherParty(int step);
    bool IsElder() const;
    // Takes a reference into _uiParam, so the body works on a copy of the action.
    void Run(const UserInfoPopupUiParam::Action& action);
    void AskAndRun(std::string_view titleKey, std::string_view textKey, const UserInfoPopupUiParam::Action& action);

    Ref<UserThumbUi> _userThumbUi;
    std::vector<Ref<HeroThumbUi>> _charThumbUis;    // the last one for the guardian
    Ref<UILabel> _name, _lv, _tierNameCap, _tierName, _power, _tierRankCap, _tierRank, _guildName, _selfIntroduction,
        _partyTypeName, _loginTimeCap, _loginTime;
    Ref<UISmartButton> _blockBt, _inviteBt, _delegateBt, _appointBt, _banishBt;
    Ref<Object> _guildMemberButtonsGo, _chatUserButtonsGo, _kingButtons;
    // The paging controls, hidden in GuildwarDefense mode.
    std::vector<Ref<Object>> _partyNaviObjs;
    // The player on the card, for requesting his other parties and looking up whether he is
    // blocked. It stays 0 if the param names nobody.
    int64_t _userId = 0;
    // The type of the party now on show. It changes with the drawn party, not with the click.
    int _currPartyType = 0;
    FIELDS_ON(UserInfoPopupUi, UiCtrl, _userThumbUi, _charThumbUis, _name, _lv, _tierNameCap, _tierName, _power, _tierRankCap,
        _tierRank, _guildName, _selfIntroduction, _partyTypeName, _loginTimeCap, _loginTime, _blockBt, _inviteBt, _delegateBt,
        _appointBt, _banishBt, _guildMemberButtonsGo, _chatUserButtonsGo, _kingButtons, _partyNaviObjs)
    METHODS(UserInfoPopupUi, OnClickDelegate, OnClickAppoint, OnClickBanish, OnClickInviteBt, OnClickMandate, OnClickBoss,
        OnClickKickout, OnClickBlock, OnClickWhisper, OnClickPrevParty, OnClickNextParty)
};
