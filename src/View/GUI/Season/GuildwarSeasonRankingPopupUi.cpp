/*
 * Shows one guild's standing in the guild-war season: its flag, ranks and points, its best member
 * and a list of its members. Everything is read from IGuildwarSeasonManager in OnRefresh, which
 * runs after the popup has marked itself with SetNeedRefresh. The popup keeps no data of its own,
 * so changing the guild means asking the server for another one and refreshing after the reply.
 */
#include "DB/I18N.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Guild/GuildUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagImg.h"
#include "View/GUI/Season/LeagueTier.h"
#include "View/Util/RankText.h"

// What a member has done for his guild in the war.
class GuildwarSeasonMyRankingMemberEntryUi : public UIListEntry {
public:
    // Used both for the rows of the list and for the single entry of the best member, so it must
    // not depend on a position in the list.
    void UpdateWith(const GuildwarMyGuildMemberRankingInfo& ranker)
    {
        _rankingValue->SetText(std::to_string(ranker.rank));
        _name->SetText(PlayerText::ToPlain(ranker.name));
        _level->SetText(std::to_string(ranker.lv));
        _attendCount->SetText(std::to_string(ranker.attendCount));
        _score->SetText(I18N::NumberWithKMBT(I18N::NumberType::M, ranker.score));
    }

private:
    Ref<UILabel> _rankingValue, _name, _level, _attendCount, _score;
    FIELDS_ON(GuildwarSeasonMyRankingMemberEntryUi, UIListEntry, _rankingValue, _name, _level, _attendCount, _score)
};
COMPONENT(GuildwarSeasonMyRankingMemberEntryUi)

// How a guild stands in the guild war's season, with its members. It shows the guild that the server was last asked for.
class GuildwarSeasonRankingPopupUi : public UiCtrl {
public:
    // Asks for the player's own guild, so that there is something to show when the popup is opened
    // by itself.
    void OnTest() override { NetSend(NetGetMyGwarGuildRanking(IGuildManager::Get().guildId())); }
    void OnInit() override { SetNeedRefresh(); }
    // The popup can be shown again after the server was asked for a different guild, so it is
    // redrawn then as well.
    void OnEnableUI() override { SetNeedRefresh(); }
    void OnRefresh(int flags) override;
    void OnClickMyGuild();

private:
    Ref<UIListView> _mainListView;
    Ref<GuildwarSeasonMyRankingMemberEntryUi> _bestRankingMemberEntryUi;
    Ref<GuildFlagImg> _flag;
    Ref<UILabel> _guildName, _leaderName, _memberCnt, _foundation, _tendency, _guildLeagueLv, _guildLeagueRank, _guildRankGlobal,
        _guildRankNation, _guildRankPoint;
    FIELDS_ON(GuildwarSeasonRankingPopupUi, UiCtrl, _mainListView, _bestRankingMemberEntryUi, _flag, _guildName, _leaderName,
        _memberCnt, _foundation, _tendency, _guildLeagueLv, _guildLeagueRank, _guildRankGlobal, _guildRankNation, _guildRankPoint)
    METHODS(GuildwarSeasonRankingPopupUi, OnClickMyGuild)
};
COMPONENT(GuildwarSeasonRankingPopupUi)

void GuildwarSeasonRankingPopupUi::OnRefresh(int)
{
    // "My" in the names of these getters stands for the guild last asked for, which need not be
    // the player's. The values must all come from this manager, or the popup would mix two guilds.
    const IGuildwarSeasonManager& season = IGuildwarSeasonManager::Get();
    using Member = GuildwarMyGuildMemberRankingInfo;
    _bestRankingMemberEntryUi->UpdateWith(season.GetMyGuildBestMemberRankingInfo());
    _mainListView->Rows<GuildwarSeasonMyRankingMemberEntryUi>(season.GetMyGuildMemberRankingsInfo(),
        [](GuildwarSeasonMyRankingMemberEntryUi& row, const Member& member) { row.UpdateWith(member); });

    const GuildwarRankingTeamInfo team = season.GetMyGuildwarRankingTeamInfo();
    // Below 1 a guild has no tier. The flag and the tier name then both use the highest tier
    // number: a classNumber of 0 becomes GameConst::TierMaxValue(), while 3 stays 3.
    const int tier = team.classNumber < 1 ? GameConst::TierMaxValue() : team.classNumber;
    _flag->Setup(team.badgeUnits, GuildFlagImg::none, GuildFlagImg::none, tier);
    _guildName->SetText(PlayerText::ToPlain(team.guildName));
    _leaderName->SetText(PlayerText::ToPlain(team.guildLeader));
    _guildLeagueLv->SetText(leagueTier::GetName(tier));
    _guildLeagueRank->SetText(FormatRank(team.guildRankingValue));
    _guildRankGlobal->SetText(FormatRank(team.guildRankingValue));
    // The rank within the nation is not part of the team info and has its own getter.
    _guildRankNation->SetText(FormatRank(season.GetMyRankingInfoNation()));
    _guildRankPoint->SetText(Tr("점", I18N::Number(team.score)));
    _memberCnt->SetText(Format("{0} / {1}", team.guildMemberCnt, GameConst::MaxGuildMemberCnt));
    _foundation->SetText(GuildUtil::GetStringFoundationDate(season.GetMyGuildCreateTime()));
    _tendency->SetText(GuildUtil::GetStringTendencyType(season.GetMyGuildTendency()));
}

void GuildwarSeasonRankingPopupUi::OnClickMyGuild()
{
    // A player without a guild has nothing to ask for, so the click does nothing. Otherwise the
    // reply itself is not read here: it only triggers a refresh, and OnRefresh takes the new
    // values from the manager. Refreshing before the reply would draw the former guild again.
    if (IGuildManager::Get().isJoined())
        talk::Send(*this, NetGetMyGwarGuildRanking(IGuildManager::Get().guildId()),
            [this](const GetMyGwarGuildRankingResult&) { SetNeedRefresh(); });
}
