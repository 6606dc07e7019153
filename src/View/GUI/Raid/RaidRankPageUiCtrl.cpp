/*
 * Shows one ranking page for two kinds of data, guilds or players. The two setup methods copy
 * their reply into the same fields and set _isOfGuilds, which then decides the headers, the own
 * name, the badge and how the buttons work. OnRefresh writes the labels and ends in ShowRows, the
 * one place that fills the list.
 */
#include "View/GUI/Raid/RaidRankPageUiCtrl.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/RankText.h"

COMPONENT(RaidRankPageUiCtrl)
COMPONENT(RaidRankEntryUi)

// In millions, unless that leaves nothing to see.
static std::string FormatScore(int64_t score)
{
    // 9,999 is therefore written out in full, while 10,000 is the first score given in millions,
    // as 0.01 of one.
    constexpr int64_t leastInMillions = 10'000;
    return Tr("점", score < leastInMillions ? I18N::Number(score) : I18N::NumberWithKMBT(I18N::NumberType::M, score));
}

static void ShowBadge(GuildFlagImg2& flag, const std::vector<int>& badgeUnits)
{
    flag.SetActive(!badgeUnits.empty());
    flag.Setup(badgeUnits);
}

void RaidRankEntryUi::UpdateWith(const RankingData& data)
{
    // Setup has to come first: it clears the badge and writes the score in its short form, and the
    // two lines below replace both.
    Setup(data.lv, data.rank, data.name, data.score);
    ShowBadge(*_flag, data.badgeUnits);
    _score->SetText(FormatScore(data.score));
}

void RaidRankEntryUi::Setup(int lv, int rank, std::string_view name, int64_t score)
{
    ShowBadge(*_flag, {});
    _lv->SetText(std::to_string(lv + 1));
    _rank->SetText(FormatRank(rank));
    _name->SetText(PlayerText::ToPlain(name));
    _score->SetText(I18N::NumberWithKMG(score));
}

void RaidRankPageUiCtrl::SetupWithGuilds(const GetGuildRankingResult& result, int raidId, int64_t targetTime)
{
    _isOfGuilds = true;
    _rankings = result.guildRankings;
    _score = result.myGuildScore;
    _myRanking = result.myGuildRanking;
    // Kept for the buttons, which ask for other parts of the same raid's ranking. Players need
    // neither value, as their list is not asked for again.
    _raidId = raidId;
    _targetTime = targetTime;
    Refresh();
}

void RaidRankPageUiCtrl::SetupWithPlayers(const GetLocalRankingResult& result)
{
    _isOfGuilds = false;
    _rankings = result.localRankings;
    _score = result.myScore;
    _myRanking = result.myLocalRanking;
    Refresh();
}

void RaidRankPageUiCtrl::OnRefresh(int)
{
    _listHeaderLb0->SetText(Tr("순위"));
    _listHeaderLb1->SetText(Tr(_isOfGuilds ? "왕국" : "개인_기여도"));
    _listHeaderLb2->SetText(Tr(_isOfGuilds ? "누적_점수" : "누적_기여도"));
    _myName->SetText(
        PlayerText::ToPlain(_isOfGuilds ? IGuildManager::Get().guildName() : IPlayerManager::Get().GetPlayerData().name));
    ShowBadge(*_flag, _isOfGuilds ? IGuildManager::Get().status().badgeUnits : std::vector<int>());
    _myScore->SetText(FormatScore(_score));
    _myRank->SetText(FormatRank(_myRanking));
    ShowRows(_rankings, 0);
}

// Takes the rows by value because OnRefresh passes _rankings itself: the copy is complete before
// the member is overwritten. The row callback reads the member by index, so it is replaced before
// Init.
void RaidRankPageUiCtrl::ShowRows(std::vector<RankingData> rows, int focus)
{
    _rankings = std::move(rows);
    _emptyMark->SetActive(_rankings.empty());
    _mainListView->Init(int(_rankings.size()), focus,
        [this](Object& entry, int index) { layouts::FindPart<RaidRankEntryUi>(entry)->UpdateWith(_rankings[size_t(index)]); });
}

void RaidRankPageUiCtrl::OnClick1stBt()
{
    constexpr int first = 0, last = 30;
    if (!_isOfGuilds)
        return _mainListView->SetFocusIndex(0);
    // The list may hold the guilds around the player's own by now, so focusing row 0 would not
    // reach the best one. The first rows are fetched again.
    talk::Send(*this, NetGetWorldRaidGuildRanking(_raidId, _targetTime, first, last),
        [this](const GetGuildRankingResult& result) { ShowRows(result.guildRankings, 0); });
}

void RaidRankPageUiCtrl::OnClick100stBt()
{
    constexpr int around = 30;
    if (_isOfGuilds)
        talk::Send(*this, NetMyGuildRanking(_raidId, _targetTime, IGuildManager::Get().guildId(), around),
            [this](const GetMyGuildRankingResult& result) { ShowRows(result.guildRankings, 0); });
    else if (_myRanking >= 0)
        _mainListView->SetFocusIndex(std::min(_myRanking, int(_rankings.size()) - 1));
}
