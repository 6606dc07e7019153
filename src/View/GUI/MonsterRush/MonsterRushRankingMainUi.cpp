/*
 * Shows the monster rush ranking and the rewards for its places in two tabs. A tab change first
 * passes through PreRequest, which fills the ranking cache for the first tab; then the tab
 * switches, SwitchTab swaps the visible lists, and OnRefresh draws from the cache. Places count
 * from 0 in the ranking data and get 1 added in the rows. The page works as a screen of its own,
 * where OnInit opens the first tab, or inside the ranking board through IRankingBoardPage.
 */
#include "DB/I18N.h"
#include "DB/MonsterRushRankingRewardDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Text/QvTextSymbols.h"
#include "Logic/Common/ArenaUtil.h"
#include "Logic/Rival/RankingCaches.h"
#include "Ports/IGuildManager.h"
#include "Ports/IMonsterRushDataManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/MonsterRush/MonsterRushParams.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"
#include "View/GUI/Slots/UserThumbUi.h"
#include "View/Util/OtherPlayers.h"
#include "View/Util/RankText.h"
#include "View/Util/TierEmblem.h"

// Real places start at 0, which leaves negative numbers free for these two. notPlaced is used for
// a rank or a floor, unknown for a floor or a score.
static constexpr int notPlaced = -1, unknown = -2;    // the player stands behind the places that the server sent

// A player in the ranking.
class MonsterRushRankEntryUi : public UIListEntry {
public:
    void UpdateWith(const MonsterRushRankingData& rankData);

private:
    Ref<UserThumbUi> _playerThumbUi;
    Ref<UILabel> _rank, _level, _name, _guildName, _maxFloor, _score;
    FIELDS_ON(MonsterRushRankEntryUi, UIListEntry, _playerThumbUi, _rank, _level, _name, _guildName, _maxFloor, _score)
};

// What a range of places earns each day.
class MonsterRushRewardEntryUi : public UIListEntry {
public:
    void UpdateWith(const MonsterRushRankingRewardDef& rewardDef);
    void UpdateWithMyRanking(const MonsterRushRankingRewardDef* bracket, int rankingValue);    // null: nothing

private:
    std::vector<Ref<RewardEntryUiCtrl>> Rewards;
    Ref<UILabel> _rewardDesc, _ranking;
    Ref<UISprite> _tierSp, _tierGradeSp;
    FIELDS_ON(MonsterRushRewardEntryUi, UIListEntry, Rewards, _rewardDesc, _ranking, _tierSp, _tierGradeSp)
};

// Who came how far in the monster rush, and what that earns. A screen of its own, and a page of the ranking board.
class MonsterRushRankingMainUi : public UiCtrlT<MonsterRushRankingMainUiParam>, public IRankingBoardPage {
public:
    // A negative index, with no tab chosen, is raised to 0, which is Individual. The ranking is
    // then fetched for the tab that DoInit opens.
    void PreRequest(std::function<void()> onEnd) override { PreRequest(std::max(0, _tab->GetCurrIdx()), std::move(onEnd)); }
    void DoInit() override { _tab->Show(Individual); }

    void OnInit() override;
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    // The values serve as tab indices, so their order is the order of the tabs.
    enum TAB_TYPE { Individual, Reward };

    void PreRequest(int wantTabIdx, std::function<void()> onEnd);
    void SwitchTab(bool isRankInfo);
    void ShowRanking();
    void ShowRewards();

    Ref<UIListView> _mainListView, _rewardListView;
    Ref<TabCtrl> _tab;
    Ref<MonsterRushRankEntryUi> _myRankingInfo;
    Ref<MonsterRushRewardEntryUi> _rewardInfo;
    FIELDS_ON(MonsterRushRankingMainUi, UiCtrl, _mainListView, _rewardListView, _tab, _myRankingInfo, _rewardInfo)
};
COMPONENT(MonsterRushRankEntryUi)
COMPONENT(MonsterRushRewardEntryUi)
COMPONENT(MonsterRushRankingMainUi)

// ---- Rows ----

void MonsterRushRankEntryUi::UpdateWith(const MonsterRushRankingData& rankData)
{
    _playerThumbUi->Setup(rankData.portrait, rankData.badge, rankData.nobility, UserThumbUi::hidden, true);
    // The handler copies the uid because rankData may be gone by the time of a click: for the
    // player's own row it is a temporary from MakeMyself.
    _playerThumbUi->OnClickAction = [uid = rankData.uid] {
        GameViewUtil::RequestUserInfoAndShowPopup(uid, CharacterPartyType::MonsterRush);
    };
    _name->SetText(PlayerText::ToPlain(rankData.name));
    _guildName->SetText(PlayerText::ToPlain(rankData.guildName));
    // Levels are stored from 0, so 41 reads as 42. The rank below is raised by 1 in the same way,
    // but the floor is shown as it is.
    _level->SetText(std::to_string(rankData.lv + 1));
    _rank->SetText(rankData.rank == notPlaced ? Tr("순위없음") : I18N::Number(rankData.rank + 1));
    _maxFloor->SetText(rankData.bestFloor == notPlaced ? Tr("순위없음")
            : rankData.bestFloor == unknown            ? "-"
                                                       : std::to_string(rankData.bestFloor));
    // A player without a place has a score of 0 and shows that number. The dash is for one who has
    // a place but is missing from the list.
    _score->SetText(rankData.score == unknown ? "-" : I18N::Number(rankData.score));
}

void MonsterRushRewardEntryUi::UpdateWith(const MonsterRushRankingRewardDef& rewardDef)
{
    const int from = rewardDef.rank.at(0), to = rewardDef.rank.at(1);
    missionRewards::ShowIn(Rewards, rewardDef.rewards());
    // The emblem follows the last place of the range: 11 to 50 passes 49. max keeps the value from
    // falling below 0.
    ArenaUtil::SetTierEmblemSprites(ArenaUtil::TotalRankToTierId(std::max(0, to - 1)), to <= 1, _tierSp, _tierGradeSp);
    _ranking->SetText("");
    _rewardDesc->SetText(from == to ? FormatRank(from) : Format("{0} ~ {1}", FormatRank(from), FormatRank(to)));
}

void MonsterRushRewardEntryUi::UpdateWithMyRanking(const MonsterRushRankingRewardDef* bracket, int rankingValue)
{
    missionRewards::ShowIn(Rewards, bracket ? bracket->rewards() : std::vector<Reward>());
    ArenaUtil::SetTierEmblemSprites(ArenaUtil::TotalRankToTierId(rankingValue), rankingValue == 0, _tierSp, _tierGradeSp);
    // Without a place the dash stands in this label and _ranking stays empty; with one, the place
    // goes into _ranking.
    _rewardDesc->SetText(Format("[ffd700]{0}[-] {1}", Tr("현재_내_순위"), rankingValue < 0 ? "-" : ""));
    _ranking->SetText(rankingValue < 0 ? "" : FormatRank(rankingValue));
}

// ---- The page ----

void MonsterRushRankingMainUi::OnInit()
{
    // Everything stays hidden until SwitchTab shows the pair of its tab, so no unfilled rows
    // appear while the ranking is still on its way.
    _myRankingInfo->SetActive(false);
    _rewardInfo->SetActive(false);
    _mainListView->SetActive(false);
    _rewardListView->SetActive(false);
    _tab->Clear();
    // The tab changes only once PreRequest has finished, because ShowRanking reads the cache
    // without checking that it is filled.
    _tab->onCustomChangeTab = [this](int tab) { PreRequest(tab, [this, tab] { _tab->ChangeTab(tab); }); };
    for (const int tab : {Individual, Reward})
        _tab->Setup(tab, Tr(tab == Individual ? "개인_순위" : "순위_보상"), TabState::Enable, [this](int idx, TabState state) {
            if (state == TabState::Enable)
                SwitchTab(idx == Individual);
        });
    if (uiId == UiId::MonsterRushRankingMainUi)    // nobody else asks for the first page
        DoInit();
}

std::optional<DashboardModification> MonsterRushRankingMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("괴수토벌") + " " + Tr("랭킹"),
        .layout = DashboardLayoutType::Inventory,
        .backFrameType = DashboardOpacity::Opaque,
        .goodsTypeC = DashboardGoodsType::AncientCoin};
}

void MonsterRushRankingMainUi::PreRequest(int wantTabIdx, std::function<void()> onEnd)
{
    // The reward tab needs no request: its ranges come from the data manager, and ShowRewards
    // copes with an empty cache.
    if (wantTabIdx == Reward)
        return onEnd();
    MonsterRushRankingCache::Get().GetCacheOrRequest(Opening(), [onEnd = std::move(onEnd)](const auto&) { onEnd(); });
}

void MonsterRushRankingMainUi::SwitchTab(bool isRankInfo)
{
    _myRankingInfo->SetActive(isRankInfo);
    _mainListView->SetActive(isRankInfo);
    _rewardInfo->SetActive(!isRankInfo);
    _rewardListView->SetActive(!isRankInfo);
    // Refresh leads to OnRefresh, which asks the tab control, not isRankInfo, what to draw.
    Refresh();
}

void MonsterRushRankingMainUi::OnRefresh(int)
{
    if (_tab->GetCurrIdx() == Individual)
        ShowRanking();
    else if (_tab->GetCurrIdx() == Reward)
        ShowRewards();
}

// As the ranking has him, else as he is now.
static MonsterRushRankingData MakeMyself(const GetMonsterRushRankingResult& ranking)
{
    // The rows are in order of place, so myRanking is also an index. The cast turns -1 into a huge
    // number, so one comparison rules out both a player without a place and one behind the end:
    // with 100 rows, 99 is found and 120 is not.
    if (size_t(ranking.myRanking) < ranking.Rankings.size())
        return ranking.Rankings[size_t(ranking.myRanking)];
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const bool isPlaced = ranking.myRanking >= 0;
    MonsterRushRankingData mine;
    mine.rank = ranking.myRanking;
    mine.name = player.name;
    mine.portrait = player.portrait;
    mine.badge = player.badge;
    mine.nobility = IGuildManager::Get().GetMyNobility();
    mine.uid = player.playerNo;
    mine.guildName = IGuildManager::Get().guildName();
    mine.lv = player.lv;
    // The server sent no row for the player here. With a place, the floor and score exist but
    // aren't known and show as dashes; without one, the floor reads as unranked and the score as
    // 0.
    mine.bestFloor = isPlaced ? unknown : notPlaced;
    mine.score = isPlaced ? unknown : 0;
    return mine;
}

void MonsterRushRankingMainUi::ShowRanking()
{
    const auto ranking = MonsterRushRankingCache::Get().GetCache();
    _myRankingInfo->UpdateWith(MakeMyself(*ranking));
    _mainListView->Rows<MonsterRushRankEntryUi>(
        ranking->Rankings, [](MonsterRushRankEntryUi& row, const MonsterRushRankingData& player) { row.UpdateWith(player); },
        [ranking](MonsterRushRankEntryUi&, int index) {
            GameViewUtil::RequestUserDetailInfoAndShowUi(
                ranking->Rankings.at(size_t(index)).uid, CharacterPartyType::MonsterRush);
        });
}

void MonsterRushRankingMainUi::ShowRewards()
{
    const auto ranking = MonsterRushRankingCache::Get().GetCache();
    // The ranking may never have been loaded when this tab is shown. The player then counts as
    // having no place.
    const int rankingValue = ranking ? ranking->myRanking : notPlaced;
    _rewardInfo->UpdateWithMyRanking(MonsterRushRankingRewardDB::FindBand(rankingValue), rankingValue);
    const auto bands = IMonsterRushDataManager::Get().GetRankingRewardDefList();
    // With no ranges the list is left untouched instead of being filled with nothing.
    if (!bands.empty())
        _rewardListView->Rows<MonsterRushRewardEntryUi>(
            bands, [](MonsterRushRewardEntryUi& row, const MonsterRushRankingRewardDef* band) { row.UpdateWith(*band); });
}
