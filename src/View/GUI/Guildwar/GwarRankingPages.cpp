/*
 * Lists the guilds of the war on two pages, one with what they hold and gain, one with the rewards
 * of their ranks. The shared base takes the ranking once in OnInit, and its refresh sets up the
 * list, whose rows are filled through the FillRow of each page. Once a second new scores are
 * written into that same ranking and the list is refreshed. Since the order stays fixed, a row's
 * index plus one serves as its rank.
 */
#include "DB/GwarRankingRewardDB.h"
#include "DB/I18N.h"
#include "Framework/Settings/ListSettings.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guildwar/GwarTeams.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/RankText.h"

#include <algorithm>

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// Rows count from 0, so the first gets colour A and the second B.
static void Paint(const Ref<UISprite>& frame, int index)
{
    const auto& look = ListSettings::Get().uiAttrib;
    frame->SetColor(index % 2 ? look.listRowColorB : look.listRowColorA);
}

// A page of guilds by their rank in this war. The order is that of the first look at it; what stands in the rows follows the war.
class GwarRankedPageUi : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

protected:
    // The index counts from 0 into _filteredRanking.
    virtual void FillRow(Object& row, int index) = 0;
    // Nothing here reorders it after OnInit; the ranks shown are taken from the positions in it.
    std::vector<GwarMiniScoreData> _filteredRanking;

private:
    Ref<UIListView> _RewardListView;
    FIELDS_ON(GwarRankedPageUi, UiCtrl, _RewardListView)
};

void GwarRankedPageUi::OnInit()
{
    constexpr int lastTeam = 3;
    // Comes first, so that the sorted ranking read next is up to date.
    War().UpdateRanking();
    _filteredRanking = War().GetSortedRanking();
    // Leaves teams up to index 3 that have a status in this war.
    std::erase_if(_filteredRanking,
        [](const GwarMiniScoreData& score) { return score.teamIdx > lastTeam || !War().GetTeamStatus(score.teamIdx); });
    SetNeedRefresh();
}

void GwarRankedPageUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    const std::vector<float> scores = War().CalcTeamScores();
    // Scores are found by team, not by row: if team 2 stands in row 0, that row takes scores[2]. A
    // team beyond the end of the list keeps its last score.
    for (GwarMiniScoreData& row : _filteredRanking)
        if (size_t(row.teamIdx) < scores.size())
            row.score = scores[size_t(row.teamIdx)];
    _RewardListView->Refresh();
}

void GwarRankedPageUi::OnRefresh(int)
{
    // The row count is fixed here, while the callback reads _filteredRanking anew whenever a row
    // is filled.
    _RewardListView->Init(
        int(_filteredRanking.size()), [this](Object& row, int index) { FillRow(row, index); }, {}, {}, true);
}

// ---- How the guilds stand ----

class GwarRankingEntryUi : public UIListEntry {
public:
    void UpdateWith(int index, const GwarMiniScoreData& score)
    {
        const auto team = War().GetTeamStatus(score.teamIdx);
        // A team without a status or resources shows the gains of a default GuildwarResource.
        const GuildwarResource resource = team && team->resource ? *team->resource : GuildwarResource{};
        const std::vector<int> connected = War().GetBaseConnectionCnts();
        _rank->SetText(std::to_string(index + 1));
        _guildName->SetText(gwarTeams::GetName(score.teamIdx));
        // The fraction is cut off, not rounded: 1234.9 is shown as 1234.
        _roundScore->SetText(I18N::Number(int64_t(score.score)));
        _connectedSpots->SetText(
            size_t(score.teamIdx) < connected.size() ? std::to_string(connected[size_t(score.teamIdx)]) : "0");
        _supplyCnt->SetText(Format("(+{0})", resource.incSupply));
        _manaCnt->SetText(Format("(+{0})", resource.incMana));
        Paint(_backFrame, index);
    }

private:
    Ref<UISprite> _backFrame;
    Ref<UILabel> _rank, _guildName, _roundScore, _connectedSpots, _supplyCnt, _manaCnt;
    FIELDS_ON(GwarRankingEntryUi, UIListEntry, _backFrame, _rank, _guildName, _roundScore, _connectedSpots, _supplyCnt, _manaCnt)
};
COMPONENT(GwarRankingEntryUi)

class GwarRankingPageUi : public GwarRankedPageUi {
    void FillRow(Object& row, int index) override
    {
        layouts::FindPart<GwarRankingEntryUi>(row)->UpdateWith(index, _filteredRanking.at(size_t(index)));
    }
    FIELDS_ON(GwarRankingPageUi, GwarRankedPageUi)
};
COMPONENT(GwarRankingPageUi)

// ---- What each rank brings ----

class GwarRankingRewardEntryUi : public UIListEntry {
public:
    void UpdateWith(int index, const GwarMiniScoreData& score)
    {
        // Definitions are looked up by rank from 1, so row 0 asks for 1. Without one the row still
        // shows its place, with an empty list of rewards.
        const GwarRankingRewardDef* def = GwarRankingRewardDB::Get().FindDef(index + 1);
        _Ranking->SetText(std::to_string(def ? def->rank : index + 1));
        _GuildName->SetText(gwarTeams::GetName(score.teamIdx));
        _GuildVP->SetText(I18N::Number(int64_t(score.score)));
        missionRewards::ShowIn(Rewards, def ? def->rewards() : std::vector<Reward>());
        Paint(_BackFrame, index);
    }

private:
    std::vector<Ref<RewardEntryUiCtrl>> Rewards;
    Ref<UISprite> _BackFrame;
    Ref<UILabel> _Ranking, _GuildName, _GuildVP;
    FIELDS_ON(GwarRankingRewardEntryUi, UIListEntry, Rewards, _BackFrame, _Ranking, _GuildName, _GuildVP)
};
COMPONENT(GwarRankingRewardEntryUi)

class GwarRankingRewardPageUi : public GwarRankedPageUi {
public:
    // The update each second doesn't pass through here and needn't, as the player's place in the
    // fixed order can't change.
    void OnRefresh(int flags) override
    {
        GwarRankedPageUi::OnRefresh(flags);
        ApplyMyRankingValue();
    }

private:
    void FillRow(Object& row, int index) override
    {
        layouts::FindPart<GwarRankingRewardEntryUi>(row)->UpdateWith(index, _filteredRanking.at(size_t(index)));
    }
    void ApplyMyRankingValue();

    Ref<UILabel> _MyRankingValue;
    FIELDS_ON(GwarRankingRewardPageUi, GwarRankedPageUi, _MyRankingValue)
};
COMPONENT(GwarRankingRewardPageUi)

void GwarRankingRewardPageUi::ApplyMyRankingValue()
{
    // The position is passed on counted from 0: the third guild gives 2. If the player's team
    // isn't in the filtered ranking, a text takes the place of the rank.
    const auto mine = std::ranges::find(_filteredRanking, War().GetMyTeamIdx(), &GwarMiniScoreData::teamIdx);
    _MyRankingValue->SetText(mine == _filteredRanking.end() ? Tr("배치_중") : FormatRank(int(mine - _filteredRanking.begin())));
}
