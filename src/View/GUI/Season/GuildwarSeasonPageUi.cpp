/*
 * Shows the present round of the guild war: the guilds that take part, the time left, the minimap
 * and the player's defence party with its power. OnInit fills the parts that stay as they are
 * while the page is open, from IGuildwarSeasonManager. OnUpdate keeps the clock and the notice
 * about joining current, and OnEnableUI redraws the defence party each time the page comes up.
 * _users and the entries on screen share one index, which is how a clicked row finds its guild.
 */
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/Shop.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Option/GuildOption.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/IPartyManager.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Guildwar/GwarMinimapUi.h"
#include "View/GUI/Season/GuildwarSeasonUserEntryUi.h"
#include "View/GUI/Season/SeasonParams.h"
#include "View/GUI/Slots/PartyThumbs.h"
#include "View/Guildwar/GuildwarSceneManager.h"

// The present round of the guild war: who fights whom, who defends the player, and the way to the map.
class GuildwarSeasonPageUiCtrl : public UiCtrl {
public:
    void OnTest() override { NetSend(NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::LobbyUI)); }
    void OnInit() override;
    void OnEnableUI() override { OnUpdateDefenceParties(); }    // also back from its setting
    void OnUpdate() override;

    void OnClickView(int row);
    void OnClickDefencePartySetting();
    void OnClickSeasonInfoPage();

private:
    void OnEntrySetting();
    void OnUpdateDefenceParties();
    void CheckTierUp();

    std::vector<Ref<GuildwarSeasonUserEntryUi>> _UserEntries;
    std::vector<Ref<HeroThumbUi>> _HeroThumbs;
    Ref<UILabel> _eventEndTime, _seasonRound, _TeamAtkValue, _round;
    Ref<Object> _tooltip;    // why nobody can join just now
    Ref<UISmartButton> _BattleBtn;
    Ref<GwarMinimapUi> _minimapUi;

    std::vector<GuildwarTeamInfo> _users;    // by row
    // The seconds value last drawn. -1 means that nothing has been drawn yet, so the next OnUpdate
    // with time left writes the labels.
    int _lastGWTimeSecond = -1;
    FIELDS_ON(GuildwarSeasonPageUiCtrl, UiCtrl, _UserEntries, _HeroThumbs, _eventEndTime, _seasonRound, _TeamAtkValue, _round,
        _tooltip, _BattleBtn, _minimapUi)
    METHODS(GuildwarSeasonPageUiCtrl, OnClickView, OnClickDefencePartySetting, OnClickSeasonInfoPage)
};
COMPONENT(GuildwarSeasonPageUiCtrl)

static const IGuildwarSeasonManager& Season() { return IGuildwarSeasonManager::Get(); }

void GuildwarSeasonPageUiCtrl::OnInit()
{
    const int round = Season().GetCurrentRoundNo();
    _lastGWTimeSecond = -1;
    // Hidden until OnUpdate knows whether the war is open.
    _tooltip->SetActive(false);
    OnEntrySetting();
    // A round number past the maximum means that no round is being fought, so a dash takes the
    // place of the number.
    _seasonRound->SetText(round > MiscDB::Get().gwarMaxRound() ? Tr("라운드_정보", "-") : Tr("라운드_정보", round));
    _minimapUi->SetGuildwarStatusWithExternalMode(Season().GetGuildwarStatus());
    // Without a status from the server there is no battle to go to.
    _BattleBtn->SetButtonEnabled(Season().GetGuildwarStatus() != nullptr);
    CheckTierUp();
    ShopUtil::TryOpenPersonalizedPackagePopupByCondition(PopupConditionType::GUILDWAR);
}

// ---- The guilds ----

void GuildwarSeasonPageUiCtrl::OnEntrySetting()
{
    _users = Season().GetMatchingsTeamInfo();
    // Must happen before the entries are filled. If the second of three guilds has no name, rows 0
    // and 1 show the first and the third, and OnClickView(1) opens the third.
    std::erase_if(_users, [](const GuildwarTeamInfo& team) { return team.guildName.empty(); });    // doesn't take part
    if (!_users.empty() && _users.size() != _UserEntries.size())
        QvDebug::Log(Format("{0} guilds take part in this round", _users.size()));
    // Covers every entry of the layout, so that those without a guild are emptied and keep nothing
    // from the round before.
    for (size_t i = 0; i < _UserEntries.size(); i++)
        if (i < _users.size())
            _UserEntries[i]->UpdateWith(_users[i]);
        else
            _UserEntries[i]->ResetInfo();
}

void GuildwarSeasonPageUiCtrl::OnClickView(int row)
{
    // The cast turns a negative row into a huge number, so this one comparison rejects it together
    // with the rows that have no guild.
    if (size_t(row) < _users.size())
        GuildwarUtil::ShowGuildwarGuildMemberPage(_users[size_t(row)].guildUId);
}

// Tells it once when the player's guild has risen. At the first visit there is nothing to compare with.
void GuildwarSeasonPageUiCtrl::CheckTierUp()
{
    GuildOption& option = GuildOption::Get();
    const int tier = Season().GetMyTeamTier();
    if (option.guildTier >= tier)
        return;
    // std::exchange stores the new tier and gives back the old one. With 0 stored before, the tier
    // is saved without a popup. Saving comes before the popup opens, so the next visit with the
    // same tier returns at the check above.
    const bool hasRisen = std::exchange(option.guildTier, tier) > 0;
    option.Save();
    if (hasRisen)
        Open(TierUpParam{.newTier = tier});
}

// ---- The hours of the war ----

void GuildwarSeasonPageUiCtrl::OnUpdate()
{
    const auto [time, isOpen, deltaRound] = GuildwarUtil::GetGuildWarRemainTime();
    // Formatting and setting labels is needed only when the seconds change. A time of zero leaves
    // all labels and the tooltip as they were.
    if (time == TimeSpan() || time.GetSeconds() == _lastGWTimeSecond)
        return;
    _lastGWTimeSecond = time.GetSeconds();
    const std::string left = DateUtil::FormatTimeLeft_HHMMSS(time, true);
    _eventEndTime->SetText(left);
    _tooltip->SetActive(!isOpen);
    // The text names the round that the player has to wait for: in round 12 with a deltaRound of 1
    // it gives round 13.
    if (!isOpen)
        _round->SetText(
            Tr("라운드_참여불가_메시지", left) + "   (" + Tr("라운드_정보", Season().GetCurrentRoundNo() + deltaRound) + ")");
}

// ---- Who defends the player ----

void GuildwarSeasonPageUiCtrl::OnUpdateDefenceParties()
{
    const Party party = *IPartyManager::Get().GetParty(CharacterPartyType::GWarDefense);
    partyThumbs::Show(_HeroThumbs, party);
    // Sums up the heroes and the guardian. Numbers for which nothing is found, such as those of
    // places left free, add nothing, so a party without anyone shows 0.
    int power = 0;
    for (const int64_t charNo : party.charNos)
        if (const auto hero = ICharacterManager::Get().FindCharacter(charNo))
            power += CharacterUtil::GetTotalPower(*hero);
    if (const auto guardian = IGuardianManager::Get().FindGuardian(party.guardianNo))
        power += CharacterUtil::GetTotalPower(*guardian);
    _TeamAtkValue->SetText(I18N::Number(power));
}

void GuildwarSeasonPageUiCtrl::OnClickDefencePartySetting()
{
    // The party screen wants a battle context, so a fixed stage is given along, whatever the
    // present round is.
    constexpr int defenceStage = 1110101;
    GoTo(PartySettingUiParam{
        .targetPartyType = CharacterPartyType::GWarDefense, .battleCtx = std::make_shared<BattleContext>(StageId(defenceStage))});
}

void GuildwarSeasonPageUiCtrl::OnClickSeasonInfoPage()
{
    // In spite of its name, this handler leads into the war itself. A defence party is a condition
    // for that: without one the player gets a notice and stays on the page.
    if (!IPartyManager::Get().IsSetGuildWarDefenceParty())
        return talk::Toast(Tr("방어덱_없음_경고"));
    EnterGuildwar();
}
