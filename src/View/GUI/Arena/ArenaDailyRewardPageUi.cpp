/*
 * Shows what the places of the arena's ranking earn, on two pages that share the row
 * ArenaDailyRewardEntryUi. The player's place comes counted from 0, while the reward bands count
 * from 1 and include both ends, so the code shifts by one between them. The daily page finds the
 * player's band, fills a row of its own with it and then lists the bands; the rules page lists
 * them with the player's top and present places.
 */
#include "DB/ArenaRankingRewardDB.h"
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Common/ArenaUtil.h"
#include "Ports/IArenaDataManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/TierEmblem.h"

#include <algorithm>

// What a range of places earns each day.
class ArenaDailyRewardEntryUi : public Component {
public:
    void UpdateWith(const ArenaRankingRewardDef& band);
    void UpdateWithMyRanking(const ArenaRankingRewardDef* band);    // null: nothing to earn

private:
    void ShowTier(int totalRank);

    Ref<UILabel> _rewardDesc, _gradeNameLb;
    std::vector<Ref<RewardEntryUiCtrl>> Rewards;
    Ref<UISprite> _tierSp, _tierGradeSp;
    FIELDS_ON(ArenaDailyRewardEntryUi, Component, _rewardDesc, _gradeNameLb, Rewards, _tierSp, _tierGradeSp)
};
COMPONENT(ArenaDailyRewardEntryUi)

void ArenaDailyRewardEntryUi::ShowTier(int totalRank)
{
    const int tierId = ArenaUtil::TotalRankToTierId(totalRank);
    ArenaUtil::SetTierEmblemSprites(tierId, totalRank == 0, _tierSp, _tierGradeSp);
    _gradeNameLb->SetText(ArenaUtil::GetTierName(tierId, totalRank == 0));
}

void ArenaDailyRewardEntryUi::UpdateWith(const ArenaRankingRewardDef& band)
{
    const auto rankText = [](int rank1b) {
        return ArenaUtil::FormatTierRankString(ArenaUtil::TotalRankToTierRank(rank1b - 1).rank);
    };
    missionRewards::ShowIn(Rewards, band.rewards());
    // The band's last place decides the emblem: a band from 11 to 50 shows the tier of place 49
    // counted from 0, and a band of place 1 alone shows the champion.
    ShowTier(band.endRank - 1);
    // A band that starts at 0 stands for players without a place. A single place gets one text, a
    // real range gets both its ends.
    _rewardDesc->SetText(band.rank == 0 ? Tr("배치_중")
            : band.rank == band.endRank ? rankText(band.rank)
                                        : Format("{0} ~ {1}", rankText(band.rank), rankText(band.endRank)));
}

void ArenaDailyRewardEntryUi::UpdateWithMyRanking(const ArenaRankingRewardDef* band)
{
    const int rank = IArenaDataManager::Get().GetRankingValue();
    // Without a band an empty list is still passed on, rather than leaving the rewards untouched.
    missionRewards::ShowIn(Rewards, band ? band->rewards() : std::vector<Reward>());
    ShowTier(rank);
    _rewardDesc->SetText(Format(
        "[ffd700]{0}[-] {1}", Tr("현재_내_순위"), ArenaUtil::FormatTierRankString(ArenaUtil::TotalRankToTierRank(rank).rank)));
}

// The rewards of the arena's ranking, and above them what the player's own place earns.
class ArenaDailyRewardPageUi : public UiCtrl {
public:
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;

private:
    Ref<UIListView> _RewardJoinListView;
    Ref<ArenaDailyRewardEntryUi> _myArenaDailyRewardEntryUi;
    FIELDS_ON(ArenaDailyRewardPageUi, UiCtrl, _RewardJoinListView, _myArenaDailyRewardEntryUi)
};
COMPONENT(ArenaDailyRewardPageUi)

void ArenaDailyRewardPageUi::OnRefresh(int)
{
    const auto bands = IArenaDataManager::Get().GetArenaRankingRewardDefList();
    const int rank1b = IArenaDataManager::Get().GetRankingValue() + 1;
    // A ranking value of 10 becomes 11 and meets a band from 11 to 50, whose ends both belong to
    // it.
    const auto mine = std::ranges::find_if(
        bands, [&](const ArenaRankingRewardDef* band) { return band->rank <= rank1b && rank1b <= band->endRank; });
    // A player without a place has a value below 0, so rank1b is below 1; that could meet the band
    // starting at 0, hence the second test. The iterator is read only when a band was found.
    _myArenaDailyRewardEntryUi->UpdateWithMyRanking(mine == bands.end() || rank1b < 1 ? nullptr : *mine);
    _RewardJoinListView->Rows<ArenaDailyRewardEntryUi>(
        bands, [](ArenaDailyRewardEntryUi& row, const ArenaRankingRewardDef* band) { row.UpdateWith(*band); });
}

// How the arena works, for its help: the player's places, and what all places earn.
class ArenaRuleInfoPageUi : public UiCtrl {
public:
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;

private:
    Ref<UILabel> _TopRankValue, _RankingValue;
    Ref<UIListView> _RewardListView;
    FIELDS_ON(ArenaRuleInfoPageUi, UiCtrl, _TopRankValue, _RankingValue, _RewardListView)
};
COMPONENT(ArenaRuleInfoPageUi)

void ArenaRuleInfoPageUi::OnRefresh(int)
{
    // Takes places counted from 1: a ranking value of -1 arrives as 0 and so gets the text for
    // players without a place.
    const auto rankText = [](int rank1b) { return rank1b < 1 ? Tr("배치_중") : I18N::NumberWithFormat(Tr("위"), rank1b); };
    const IArenaDataManager& arena = IArenaDataManager::Get();
    _TopRankValue->SetText(rankText(arena.GetTopRankingValue1B()));
    _RankingValue->SetText(rankText(arena.GetRankingValue() + 1));
    _RewardListView->Rows<ArenaDailyRewardEntryUi>(ArenaRankingRewardDB::Get().GetAllDefs(),
        [](ArenaDailyRewardEntryUi& row, const ArenaRankingRewardDef* band) { row.UpdateWith(*band); });
}
