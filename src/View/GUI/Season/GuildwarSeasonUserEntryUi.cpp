/*
 * Draws one guild of a round into an entry that several layouts share. The two UpdateWith
 * overloads take different sources and lead them into the same Show, ShowTexts and
 * ShowDetailButton. ResetInfo empties the entry, and a later UpdateWith switches the hidden parts
 * on again, so entries can be reused in any order.
 */
#include "View/GUI/Season/GuildwarSeasonUserEntryUi.h"

#include "DB/I18N.h"
#include "DB/LeagueNationDB.h"
#include "Entity/Guildwar.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Common/GameConst.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "View/GUI/Season/LeagueTier.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/RankText.h"

COMPONENT(GuildwarSeasonUserEntryUi)

static void SetText(const Ref<UILabel>& label, std::string_view text)
{
    // Labels that the class declares with MAYBE can be missing from a layout. Optional labels must
    // be set through this helper and not directly.
    if (label)
        label->SetText(text);
}

void GuildwarSeasonUserEntryUi::UpdateWith(const GuildwarTeamInfo& team)
{
    Show(team.nationalFlag, team.badgeUnits, team.gulidTier, team.teamFlagValue);
    ShowTexts(team.guildName, team.guildLeader, team.gulidTier, team.guildPointValue, team.guildRankingValue);
    // Only a guild with a valid id can be looked up, so the button appears for ids above 0.
    ShowDetailButton(team.guildUId > 0);
}

void GuildwarSeasonUserEntryUi::UpdateWith(int teamIdx, const GuildwarTeamData& team)
{
    // This source is drawn with the same rank for every guild and without the detail button.
    constexpr int firstRank = 0;
    Show(team.nationId, team.badgeUnits, team.tier, teamIdx);
    ShowTexts(team.guildName, team.leaderName, team.tier, team.point, firstRank);
    ShowDetailButton(false);
}

void GuildwarSeasonUserEntryUi::ShowDetailButton(bool canView)
{
    if (!_detailViewBt)
        return;
    _detailViewBt->SetActive(canView);
    _detailViewBt->SetButtonEnabled(canView);
}

void GuildwarSeasonUserEntryUi::Show(int nationId, const std::vector<int>& badgeUnits, int tier, int teamIdx)
{
    // A nation that the table doesn't know has no flag, so the sprite is hidden instead of keeping
    // the one of the guild before.
    const bool hasNation = LeagueNationDB::Get().FindDef(nationId) != nullptr;
    _nationalFlag->SetActive(hasNation);
    if (hasNation)
        _nationalFlag->SetSpriteName(UiUtil::GetNationFlagName(nationId));
    _flagImg->SetActive(true);
    // Below 1 a guild has no tier, and the flag gets the highest tier number instead.
    _flagImg->Setup(badgeUnits, GuildFlagImg::none, GuildFlagImg::none, tier < 1 ? GameConst::TierMaxValue() : tier);
    // The name and the war flag share the colour of the team, so that they can be matched with
    // each other.
    const Color color = EntryOrFirst(GuildwarSettings::Get().teamColors, teamIdx).flag;
    _guildname->SetColor(color);
    _gwarFlag->SetActive(true);
    _gwarFlag->SetColor(color);
}

void GuildwarSeasonUserEntryUi::ShowTexts(std::string_view guild, std::string_view leader, int tier, int64_t points, int rank)
{
    _guildname->SetText(PlayerText::ToPlain(guild));
    _leadername->SetText(PlayerText::ToPlain(leader));
    SetText(_classname, leagueTier::GetName(tier));
    SetText(_pointValue, Tr("점", I18N::Number(points)));
    SetText(_teamRankingValue, FormatRank(rank));
}

void GuildwarSeasonUserEntryUi::ResetInfo()
{
    _nationalFlag->SetActive(false);
    _gwarFlag->SetActive(false);
    _flagImg->SetActive(false);
    for (const Ref<UILabel>& label : {_guildname, _leadername, _classname, _pointValue, _teamRankingValue})
        SetText(label, "");
    ShowDetailButton(false);
}
