/*
 * Fills the garrison screen of one spot from the data handed over in _uiParam: the head, the
 * gauges of the guilds, the technologies for attack and defence, and the list of players. OnInit
 * does this in one pass and asks the server for nothing. A touch on a player's row or portrait
 * leads to OnClickPlayer, which fetches that player by uid and opens a popup about him. The rows
 * of the list extend the plainer fighter entry and reuse its Setup.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Arena/UserInfoPopupUiParam.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guildwar/GuildwarSamples.h"
#include "View/GUI/Guildwar/GuildwarSpotCmdUi.h"
#include "View/GUI/Guildwar/GwarSpotHeadUi.h"
#include "View/GUI/Guildwar/GwarTeams.h"
#include "View/GUI/Slots/UserThumbUi.h"

#include <algorithm>
#include <array>

// Somebody who fights at a spot, for it or against it, and what that did to it.
class GuildwarSpotFighterEntryUiCtrl : public Component {
public:
    void Setup(const GuildwarSpotPlayerEntry& entry);

private:
    Ref<UILabel> _playerName, _guildName, _side, _battlePower, _hullDelta;
    FIELDS_ON(GuildwarSpotFighterEntryUiCtrl, Component, _playerName, _guildName, _side, _battlePower, _hullDelta)
};
COMPONENT(GuildwarSpotFighterEntryUiCtrl)

// The same with his level and portrait.
class GuildwarGarrisonEntryUi : public GuildwarSpotFighterEntryUiCtrl {
public:
    void UpdateChanged(const GuildwarSpotPlayerEntry& player, std::function<void()> onClickPortrait);

private:
    Ref<UILabel> _level;
    Ref<UserThumbUi> _userThumbUi;
    FIELDS_ON(GuildwarGarrisonEntryUi, GuildwarSpotFighterEntryUiCtrl, _level, _userThumbUi)
};
COMPONENT(GuildwarGarrisonEntryUi)

// Who stands at a spot, and what each guild has still to overcome there.
class GuildwarGarrisonUi : public UiCtrlT<GuildwarGarrisonUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    struct TeamRow {
        Ref<UILabel> guildName, hpValue, hpPercent;
        Ref<UIProgressBar> hpGauge;
        FIELDS(TeamRow, guildName, hpValue, hpPercent, hpGauge)
    };
    void ShowTeam(const TeamRow& row, int teamIdx) const;
    void OnClickPlayer(int64_t uid);

    Ref<GwarSpotHeadUi> _head;
    std::vector<TeamRow> _teams;
    // Both lists need at least one icon, because OnInit looks at the first of each to decide on
    // _noTechMark.
    std::vector<Ref<GwarCmdUiBuffThumbUi>> _attackBuffIcons, _defenseBuffIcons;
    Ref<UIListView> _garrisonListView;
    Ref<Object> _emptyMark, _noTechMark;
    FIELDS_ON(GuildwarGarrisonUi, UiCtrl, _head, _teams, _attackBuffIcons, _defenseBuffIcons, _garrisonListView, _emptyMark,
        _noTechMark)
};
COMPONENT(GuildwarGarrisonUi)

void GuildwarSpotFighterEntryUiCtrl::Setup(const GuildwarSpotPlayerEntry& entry)
{
    _playerName->SetText(PlayerText::ToPlain(entry.playerName));
    _guildName->SetText(PlayerText::ToPlain(entry.guildName));
    // `side` is true for an attacker and false for a defender.
    _side->SetText(Tr(entry.side ? "공격" : "방어"));
    _battlePower->SetText(I18N::Number(entry.battlePower));
    _hullDelta->SetText(I18N::Number(entry.hpDelta));
}

void GuildwarGarrisonEntryUi::UpdateChanged(const GuildwarSpotPlayerEntry& player, std::function<void()> onClickPortrait)
{
    // The labels shared with the plain entry are filled by the base class, so a change there shows
    // in this row too.
    Setup(player);
    // Levels count from 0 in the data and from 1 on the screen: lv 0 reads "Lv.1".
    _level->SetText(Format("Lv.{0}", player.lv + 1));
    _userThumbUi->Setup(player.portrait, player.badge, player.nobility, UserThumbUi::hidden, true);
    _userThumbUi->OnClickAction = std::move(onClickPortrait);
}

void GuildwarGarrisonUi::OnTest()
{
    // The sample of a spot's detail serves here too, since it carries the three things this screen
    // reads.
    const GuildwarSpotDetailUiParam sample = gwarSamples::MakeDetail(GwarSpotCategory::Base);
    SetUiParam(GuildwarGarrisonUiParam{.spotDef = sample.spotDef, .spotData = sample.spotData, .detailData = sample.detailData});
}

void GuildwarGarrisonUi::OnInit()
{
    const GuildwarSpotData& spot = *_uiParam->spotData;
    _head->Setup(GuildwarUtil::GetSpotLevelDef(*_uiParam->spotDef, spot.lv).name(), *_uiParam->spotDef, spot);
    const std::vector<int> order = gwarTeams::GetOrder();
    // Runs to the end of the shorter list. With 4 guilds and 3 rows the last guild of the order is
    // left out, and neither list is read past its end.
    for (size_t i = 0; i < std::min(_teams.size(), order.size()); i++)
        ShowTeam(_teams[i], order[i]);
    GwarCmdUiBuffThumbUi::ShowIn(_attackBuffIcons, spot, {GwarTechCategory::Attack});
    GwarCmdUiBuffThumbUi::ShowIn(_defenseBuffIcons, spot, {GwarTechCategory::Defense});
    // Goes by the state of the icons, not by the spot's data, so it has to follow both ShowIn
    // calls. The mark appears when the first icon of both lists is inactive.
    _noTechMark->SetActive(std::ranges::none_of(
        std::array{_attackBuffIcons, _defenseBuffIcons}, [](const auto& icons) { return icons.at(0)->GetObject().IsActive(); }));

    const auto& players = _uiParam->detailData->players;
    _emptyMark->SetActive(players.empty());
    _garrisonListView->Rows<GuildwarGarrisonEntryUi>(
        players,
        [this](GuildwarGarrisonEntryUi& row, const GuildwarSpotPlayerEntry& player) {
            // The uid is captured by value, so that the click does not depend on the reference
            // `player`, whose scope ends with this call.
            row.UpdateChanged(player, [this, uid = player.uid] { OnClickPlayer(uid); });
        },
        [this](GuildwarGarrisonEntryUi&, int index) { OnClickPlayer(_uiParam->detailData->players[size_t(index)].uid); });
}

void GuildwarGarrisonUi::ShowTeam(const TeamRow& row, int teamIdx) const
{
    const int64_t full = _uiParam->spotDef->hp, hp = GuildwarSpotDataUtil::GetHP(*_uiParam->spotData, teamIdx);
    // A full value of 0 gives a ratio of 0 instead of a division by zero. 750 of 1000 gives 0.75,
    // which sets the gauge and reads "75%".
    const float ratio = full == 0 || hp > full ? 0 : float(hp) / float(full);
    row.guildName->SetText(gwarTeams::GetName(teamIdx));
    row.hpGauge->SetValue(ratio);
    row.hpGauge->foreground->SetColor(gwarTeams::GetFlagColor(teamIdx));
    row.hpValue->SetText(Format("{0}/{1}", hp, full));
    // The cast cuts off and does not round: 999 of 1000 reads "99%".
    row.hpPercent->SetText(Format("{0}%", int(ratio * 100)));
}

void GuildwarGarrisonUi::OnClickPlayer(int64_t uid)
{
    talk::Send(*this, NetGetSpotEnemyInfo(uid), [this](const GetGuildwarEnemyResult& result) {
        // An answer without a player opens no popup.
        if (!result.player)
            return;
        ArenaUserData user;
        user.Take(*result.player);
        // Follows Take, so that -1 stands whatever the answer has brought.
        user.ranking = -1;
        Open(UserInfoPopupUiParam{.mode = UserInfoPopupUiParam::GuildwarDefense,
            ._userdata = user,
            .partyType = CharacterPartyType::GWarDefense,
            ._forceDisableTierInfo = true});
    });
}
