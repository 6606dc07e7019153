/*
 * Fills a player's card from one of two sources, a GuildMember or an ArenaUserData, and hands
 * button presses to the actions in _uiParam. OnInit switches the groups of controls by mode, then
 * calls one of the two InitWith methods; both end in ShowParty, the guild path after ToParty has
 * converted the member's party. The closing Refresh adds what can change while the card is open.
 * The party arrows go through ShowOtherParty, which requests another party of _userId and draws it
 * with ShowParty when the answer comes.
 */
#include "View/GUI/Arena/UserInfoPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Logic/Common/ArenaUtil.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/IChatManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/Util/OtherPlayers.h"
#include "View/Util/ViewRules.h"

#include <algorithm>

COMPONENT(UserInfoPopupUi)

static constexpr size_t partySize = 4;

// Banned words are filtered on the raw text first; the result is then turned into plain text for
// the label.
static std::string FilterIntro(const std::string& intro)
{
    return PlayerText::ToPlain(BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, intro));
}

// Takes the first matched opponent if there is one, otherwise a made-up chat user with three
// heroes, which leaves the fourth slot empty.
void UserInfoPopupUi::OnTest()
{
    const std::vector<ArenaUserData> opponents = IArenaDataManager::Get().GetMatchingUserData();
    if (!opponents.empty())
        return SetUiParam(UserInfoPopupUiParam{._userdata = opponents.front()});
    ArenaUserData user{.playerName = "Kay",
        .lv = 26,
        .ranking = 1200,
        .power = 48200,
        .guildName = "Silver Tide",
        .selfIntroduction = "Looking for friends who play in the evening.",
        .uid = 7};
    for (const int charId : {110011, 210011, 230010})
        user.heroes.push_back({.charId = charId, .lv = 20, .grade = 3});
    SetUiParam(UserInfoPopupUiParam{.mode = UserInfoPopupUiParam::ChatUser, ._userdata = user});
}

void UserInfoPopupUi::OnInit()
{
    using Param = UserInfoPopupUiParam;
    // Has to be set before either InitWith method runs, since ShowParty prints the name of this
    // type.
    _currPartyType = _uiParam->partyType;
    const std::shared_ptr<GuildMember>& member = _uiParam->member;
    // The mode alone is not enough: without a member the card falls through to _userdata, and with
    // neither just the Refresh below runs.
    const bool isMember = _uiParam->mode == Param::GuildMember && member;
    // On the player's own card the member buttons stay hidden.
    _guildMemberButtonsGo->SetActive(isMember && member->uid != IPlayerManager::Get().GetPlayerData().playerNo);
    _chatUserButtonsGo->SetActive(_uiParam->mode == Param::ChatUser);
    for (const Ref<Object>& control : _partyNaviObjs)
        control->SetActive(_uiParam->mode != Param::GuildwarDefense);
    _tierNameCap->SetActive(!_uiParam->_forceDisableTierInfo);
    _tierRankCap->SetActive(!_uiParam->_forceDisableTierInfo);
    _tierName->GetObject().GetParent()->SetActive(!_uiParam->_forceDisableTierInfo);    // their card
    _loginTimeCap->SetActive(isMember);
    _loginTime->SetActive(isMember);
    // Replaces the thumb's own click, so that during a battle or its result a toast comes up
    // instead. The lambda keeps a copy of the reference because it runs after the loop has ended.
    for (const Ref<HeroThumbUi>& thumb : _charThumbUis)
        thumb->customClickHandler = [shown = thumb] {
            if (GameViewUtil::IsGoingBattleOrShowingResult())
                talk::Toast(Tr("전투_중엔_이_기능이_제한됩니다"));
            else
                shown->HandleClick();
        };
    if (isMember)
        InitWithGuildMember(*member);
    else if (_uiParam->_userdata)
        InitWithArenaUserData(*_uiParam->_userdata);
    Refresh();
}

// ---- Who he is ----

static ArenaUserData ToParty(const GuildMember& member)
{
    // The member's record has no total, so it is summed up here. Slots with charId 0 add nothing:
    // powers of 100 and 200 beside an empty slot give 300, and a guardian found in CharacterDB
    // adds its own on top.
    ArenaUserData party{.leaderIdx = member.leaderIdx};
    for (const ArenaCharacter& hero : member.party) {
        party.heroes.push_back({.charId = hero.charId, .lv = hero.lv, .power = hero.power, .grade = hero.grade});
        party.power += hero.charId != 0 ? hero.power : 0;
    }
    if (!member.guardian)
        return party;
    party.guardianId = member.guardian->guardianId;
    party.guardianLv = member.guardian->lv;
    if (const CharacterDef* guardian = CharacterDB::Get().FindDef(party.guardianId))
        party.power += CharacterUtil::GetTotalPower(*guardian, 0, 0);
    return party;
}

void UserInfoPopupUi::InitWithGuildMember(const GuildMember& member)
{
    _userId = member.uid;
    _userThumbUi->Setup(member.portrait, member.badge, member.nobility, member.lv, true);
    _name->SetText(PlayerText::ToPlain(member.name));
    // Levels are stored one lower than shown: 26 appears as 27.
    _lv->SetText(std::to_string(member.lv + 1));
    // For a guild member the two tier labels are reused: the first gets the job, which OnRefresh
    // writes, the second the contribution.
    _tierNameCap->SetText(Tr("직책"));
    _tierRankCap->SetText(Tr("기여도"));
    _tierRank->SetText(I18N::NumberWithKMG(member.GetAccumPnt()));
    _guildName->SetText(PlayerText::ToPlain(_uiParam->guildName));
    _loginTime->SetText(GuildUtil::GetStringModifiedTime(member.modifiedTime));
    ShowIntro(member.intro);
    const bool isLeader = IGuildManager::Get().self()->job == GuildJobType::LEADER;
    const bool isOther = member.uid != IPlayerManager::Get().GetPlayerData().playerNo;
    // A leader sees all three buttons, but on his own card they are disabled. Others don't see
    // them.
    for (const Ref<UISmartButton>& button : {_delegateBt, _appointBt, _banishBt}) {
        button->SetActive(isLeader);
        button->SetButtonEnabled(isOther);
    }
    ShowParty(ToParty(member));
}

// The card is hidden by the raw text being empty, not by the filtered one.
void UserInfoPopupUi::ShowIntro(const std::string& intro)
{
    _selfIntroduction->SetText(FilterIntro(intro));
    _selfIntroduction->GetObject().GetParent()->SetActive(!intro.empty());    // its card
}

void UserInfoPopupUi::InitWithArenaUserData(const ArenaUserData& user)
{
    _userId = user.uid;
    _userThumbUi->Setup(user.portraitId, user.badge, user.nobility, UserThumbUi::hidden, true);
    _name->SetText(PlayerText::ToPlain(user.playerName));
    _lv->SetText(std::to_string(user.lv + 1));
    _guildName->SetText(user.guildName.empty() ? Tr("왕국없음") : PlayerText::ToPlain(user.guildName));
    ShowIntro(user.selfIntroduction);
    const int job = IGuildManager::Get().self()->job;
    const auto members = IGuildManager::Get().members();
    // Membership is looked up by uid in the player's own guild. It decides between the two groups
    // below: inviting is for outsiders, by a leader or elder; the king's buttons are for a leader
    // facing another member.
    const bool isMember = std::ranges::count(members, user.uid, &GuildMember::uid) > 0;
    const bool isOther = user.uid != IPlayerManager::Get().GetPlayerData().playerNo;
    _inviteBt->SetActive(!isMember && (job == GuildJobType::LEADER || job == GuildJobType::ELDER));
    _kingButtons->SetActive(job == GuildJobType::LEADER && isOther && isMember);
    ShowTier(user.ranking);
    ShowParty(user);
}

// A negative ranking means that there is no tier yet. Zero is a real ranking and is passed to
// GetTierName with its second argument true.
void UserInfoPopupUi::ShowTier(int ranking)
{
    _tierName->SetText(ranking < 0 ? Tr("배치_중") : ArenaUtil::GetTierName(ArenaUtil::TotalRankToTierId(ranking), ranking == 0));
    _tierRank->SetText(
        ranking < 0 ? Tr("등급_없음") : ArenaUtil::FormatTierRankString(ArenaUtil::TotalRankToTierRank(ranking).rank));
}

// ---- His parties ----

void UserInfoPopupUi::ShowParty(const ArenaUserData& party)
{
    _partyTypeName->SetText(Tr("파티구성") + " [b][ffa400]" + CharacterPartyTypeNames::GetPartyName(_currPartyType));
    _power->SetText(I18N::Number(party.power));
    for (size_t i = 0; i < _charThumbUis.size(); i++) {
        HeroThumbUi& thumb = *_charThumbUis[i];
        // Index 4 is the guardian's, even if party.heroes is longer. With three heroes and no
        // guardian, thumbs 0 to 2 are filled and 3 and 4 are hidden.
        const bool isGuardian = i == partySize;
        const RankedHero hero = isGuardian ? RankedHero{.charId = party.guardianId, .lv = party.guardianLv}
            : i < party.heroes.size()      ? party.heroes[i]
                                           : RankedHero();
        // An id of zero or less, or one that CharacterDB doesn't know, hides the thumb. Thumbs are
        // reused between parties, so each has to be switched both ways.
        const CharacterDef* def = hero.charId > 0 ? CharacterDB::Get().FindDef(hero.charId) : nullptr;
        thumb.SetActive(def);
        if (!def)
            continue;
        if (isGuardian)
            thumb.UpdateGuardian(def, hero.lv, -1, true, true);
        else {
            thumb.UpdateWith(def, {.lv = hero.lv, .grade = hero.grade});
            thumb.ShowLeaderMark(int(i) == party.leaderIdx);
        }
    }
}

// Steps around the ring of pages by one, with step being 1 or -1.
void UserInfoPopupUi::ShowOtherParty(int step)
{
    using namespace CharacterPartyType;
    static constexpr int pages[] = {Default, ArenaOffense, GuildWar, WorldRaid, WorldRaid2, LostTower, Boss, Special};
    constexpr int count = int(std::size(pages));
    const int current = int(std::ranges::find(pages, _currPartyType) - pages);
    // A type outside pages gives current == count; forward then starts at the first page and back
    // at the last. Otherwise count is added before the modulo to keep it from going negative: from
    // page 0 back is (0 - 1 + 8) % 8 = 7.
    const int next = current == count ? (step > 0 ? 0 : count - 1) : (current + step + count) % count;
    // _currPartyType moves on just when the answer arrives, so heading and heroes change together.
    GameViewUtil::RequestUserInfo(_userId, pages[next], IfOpen([this, type = pages[next]](const ArenaUserData& user) {
        _currPartyType = type;
        ShowParty(user);
    }));
}

// ---- Buttons ----

bool UserInfoPopupUi::IsElder() const { return _uiParam->member && _uiParam->member->job == GuildJobType::ELDER; }

// Holds what an action may change. Labels set here follow a popup.Refresh() without the whole card
// being built again.
void UserInfoPopupUi::OnRefresh(int)
{
    _blockBt->SetText(Tr(IChatManager::Get().FindBlockedPlayer(_userId) ? "차단해제" : "차단"));
    _appointBt->SetText(Tr(IsElder() ? "부연맹장_해임" : "제후_임명"));
    if (_uiParam->mode == UserInfoPopupUiParam::GuildMember && _uiParam->member)
        _tierName->SetText(GuildUtil::GetStringJob(_uiParam->member->job));
}

// For the buttons that need no question. An empty action does nothing.
void UserInfoPopupUi::Run(const UserInfoPopupUiParam::Action& action)
{
    if (const auto kept = action)    // it may close the popup
        kept(*this);
}

// Without an action there is no question either. The name in the text comes from the member if
// there is one, otherwise from _userdata, so one of them must be set.
void UserInfoPopupUi::AskAndRun(std::string_view titleKey, std::string_view textKey, const UserInfoPopupUiParam::Action& action)
{
    if (!action)
        return;
    const std::string text =
        Tr(textKey, PlayerText::ToPlain(_uiParam->member ? _uiParam->member->name : _uiParam->_userdata->playerName));
    const Ref<MsgBoxUi> box = talk::ShowBox(Tr(titleKey), text, MsgBoxType::OkCancel);
    // The callback runs after this method has returned, so it captures the action by value. Any
    // answer but Ok drops it.
    if (box)
        box->SetResultCb(*this, [this, action](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                action(*this);
        });
}

void UserInfoPopupUi::OnClickDelegate() { AskAndRun("직책_위임", "국왕_위임_확인", _uiParam->cbClickedDelegateButton); }

// Uses the same test as the label in OnRefresh; keep the two in step, or the button would do
// something else than it says.
void UserInfoPopupUi::OnClickAppoint()
{
    if (IsElder())
        AskAndRun("부연맹장_해임", "부연맹장_해임확인", _uiParam->cbClickedDismissButton);
    else
        AskAndRun("제후_임명", "장로_위임_확인", _uiParam->cbClickedAppointButton);
}

void UserInfoPopupUi::OnClickBanish() { AskAndRun("알림", "기사_추방_확인", _uiParam->cbClickedBanishButton); }

// These three ask the same questions as the member buttons above, but run the actions meant for
// the chat user's buttons.
void UserInfoPopupUi::OnClickMandate() { AskAndRun("직책_위임", "국왕_위임_확인", _uiParam->cbClickedMandateButton); }
void UserInfoPopupUi::OnClickBoss() { AskAndRun("제후_임명", "장로_위임_확인", _uiParam->cbClickedBossButton); }
void UserInfoPopupUi::OnClickKickout() { AskAndRun("알림", "기사_추방_확인", _uiParam->cbClickedKickoutButton); }
