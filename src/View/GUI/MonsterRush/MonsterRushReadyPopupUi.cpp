/*
 * Fills the popup before a monster rush and leads on to the ranking or to the party setting.
 * OnInit writes an empty ranking first and the delivered one when the cache calls back, while
 * OnRefresh fills the stage side through ShowStage. Both the display and the start button ask
 * FindStage, which searches anew on each call, so no chosen stage is kept between them.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MonsterRushRankingRewardDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/SpecialLobbyDB.h"
#include "DB/StageDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Rival/RankingCaches.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IMonsterRushDataManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/BattleReady/ReadyRules.h"
#include "View/GUI/BattleReady/SDStageThumbUi.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/MonsterRush/MonsterRushParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/Util/RankText.h"

// Before a monster rush: whom the party will meet, what it may win, and how far the player came.
class MonsterRushReadyPopupUi : public UiCtrlT<MonsterRushReadyPopupUiParam> {
public:
    void OnClickRankingBt();
    void OnClickReadyBt();
    void OnClickInfoPageBt0() { SelectInfoPage(0); }
    void OnClickInfoPageBt1() { SelectInfoPage(1); }

    void OnInit() override;
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void SelectInfoPage(int pageIdx);
    void ShowRanking(const GetMonsterRushRankingResult& ranking);
    void ShowStage();
    const StageDef& FindStage() const;

    Ref<UIListView> EnemyListView, RewardListView;
    Ref<UILabel> RankingLabel, RoundLabel, ScoreLabel, RubyLabel, KeyLabel, _desc;
    Ref<UISmartButton> InfoPageBt0, InfoPageBt1;
    Ref<Object> InfoPageRoot0, InfoPageRoot1;
    FIELDS_ON(MonsterRushReadyPopupUi, UiCtrl, EnemyListView, RewardListView, RankingLabel, RoundLabel, ScoreLabel, RubyLabel,
        KeyLabel, _desc, InfoPageBt0, InfoPageBt1, InfoPageRoot0, InfoPageRoot1)
    METHODS(MonsterRushReadyPopupUi, OnClickRankingBt, OnClickReadyBt, OnClickInfoPageBt0, OnClickInfoPageBt1)
};
COMPONENT(MonsterRushReadyPopupUi)

static std::vector<const StageDef*> FindLevels()
{
    std::vector<const StageDef*> levels;
    // The levels keep the order of the table, and FindStage relies on it: harder ones have to come
    // later.
    for (const StageDef* stage : StageDB::Get().GetAllDefs())
        if (stage->type == StageType::Special
            && StageUtil::StageIdToSpecialLobbyId(stage->id) == int(SpecialLobbyType::MonsterRush))
            levels.push_back(stage);
    return levels;
}

// The hardest that the player may enter.
const StageDef& MonsterRushReadyPopupUi::FindStage() const
{
    const auto levels = FindLevels();
    // Searching from the back makes the last unlocked level win: with A and B unlocked and C
    // locked, it is B.
    const auto last =
        std::find_if(levels.rbegin(), levels.rend(), [](auto* stage) { return SDStageThumbUi::IsUnlocked(*stage); });
    // With nothing unlocked the first level is used all the same; at(0) throws if the table has no
    // monster rush stage. The vector holds pointers, so the returned reference is to the table's
    // own entry and outlives the vector.
    return last == levels.rend() ? *levels.at(0) : **last;
}

std::optional<DashboardModification> MonsterRushReadyPopupUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr<GuideLocalDB>("콘텐츠목표가이드_괴수토벌_제목"),
        .layout = DashboardLayoutType::Worldmap,
        .backFrameType = DashboardOpacity::SemiAlpha,
        .goodsTypeC = DashboardGoodsType::BossTicket};
}

void MonsterRushReadyPopupUi::OnInit()
{
    // A definition handed in by the opener comes before the lookup by type. If neither gives one,
    // the description stays empty.
    const SpecialLobbyDef* lobby =
        _uiParam->SpecialLobbyDef ? _uiParam->SpecialLobbyDef : SpecialLobbyDB::Get().FindDef(int(_uiParam->SpecialLobbyType));
    _desc->SetText(lobby ? lobby->Desc() : "");
    // An empty result puts dashes for round and score until the callback brings the real one.
    ShowRanking({});
    MonsterRushRankingCache::Get().GetCacheOrRequest(Opening(), [this](const auto& ranking) { ShowRanking(*ranking); });
    SelectInfoPage(0);
    Refresh();
}

void MonsterRushReadyPopupUi::OnRefresh(int) { ShowStage(); }

void MonsterRushReadyPopupUi::SelectInfoPage(int pageIdx)
{
    InfoPageRoot0->SetActive(pageIdx == 0);
    InfoPageBt0->Select(pageIdx == 0);
    InfoPageRoot1->SetActive(pageIdx == 1);
    InfoPageBt1->Select(pageIdx == 1);
}

// ---- The player in the ranking, and what his place earns ----

void MonsterRushReadyPopupUi::ShowRanking(const GetMonsterRushRankingResult& ranking)
{
    // The rank serves as an index from zero. A negative one becomes a huge size_t, fails the
    // comparison and leaves mine null, as does a rank beyond the delivered entries.
    const size_t place = size_t(ranking.myRanking);
    const MonsterRushRankingData* mine = place < ranking.Rankings.size() ? &ranking.Rankings[place] : nullptr;
    RankingLabel->SetText(FormatRank(ranking.myRanking));
    // A negative floor shows as a dash too, while the score of the same entry is still written.
    RoundLabel->SetText(mine && mine->bestFloor >= 0 ? I18N::Number(mine->bestFloor) : "-");
    ScoreLabel->SetText(mine ? I18N::Number(mine->score) : "-");
    const MonsterRushRankingRewardDef* band = MonsterRushRankingRewardDB::FindBand(ranking.myRanking);
    // Only gems count here, and several gem entries of a band add up: 100 and 50 give 150. Without
    // a band the label shows 0.
    int64_t gems = 0;
    for (const Reward& reward : band ? band->rewards() : std::vector<Reward>())
        if (reward.sheetId == PredefinedItemId::Gem)
            gems += reward.quantity;
    RubyLabel->SetText(I18N::Number(gems));
}

// ---- The stage ----

void MonsterRushReadyPopupUi::ShowStage()
{
    const StageDef& stage = FindStage();
    KeyLabel->SetText(Format("{0} / {1}", StageUtil::CountEntriesLeft(stage), StageUtil::GetDungeonEntranceDailyLimit(stage)));
    EnemyListView->Rows<RewardEntryUiCtrl>(
        stage.mobID, [](RewardEntryUiCtrl& entry, int charId) { entry.Setup(Reward(RewardType::Character, 1, charId)); });
    // The list holds ids of reward groups; an id without a group still takes up a row, drawn
    // empty.
    RewardListView->Rows<RewardEntryUiCtrl>(stage.rewItemID, [](RewardEntryUiCtrl& entry, int rewardGroupId) {
        if (const RewardGroupDef* group = RewardGroupDB::Get().FindDef(rewardGroupId))
            entry.Setup(*group);
        else
            entry.SetupEmpty();
    });
}

// ---- Ways on ----

void MonsterRushReadyPopupUi::OnClickRankingBt() { GoTo(MonsterRushRankingMainUiParam{}); }

void MonsterRushReadyPopupUi::OnClickReadyBt()
{
    // Found again at the tap, so a level unlocked since the last refresh is the one that starts.
    const StageDef& stage = FindStage();
    // Without entries left, the tap goes to the reset check and the party setting stays closed.
    if (!readyrules::HasEntriesLeft(stage))
        return StageUtil::CheckResetCountDungeon(stage);
    GoTo(UiId::MonsterRushPartySettingMainUi,
        PartySettingUiParam{.targetPartyType = CharacterPartyType::MonsterRush,
            .battleCtx = std::make_shared<BattleContext>(stage.id),
            .bannedReason = CharacterBannedReason::MonsterRush});
}
