/*
 * Lists the achievements of the lost tower and collects their rewards. OnRefresh merges the
 * definitions with what the server reported into _sortedQuests and gives every row a callback. A
 * row reports its index, which Claim turns into an achievement id; once the server has answered,
 * the rewards are shown and the list is built anew.
 */
#include "View/GUI/LostTower/LostTowerAchievementMainUi.h"

#include "DB/I18N.h"
#include "DB/LostTowerAchievementDB.h"
#include "Logic/Quest/QuestUtil.h"
#include "Protocol/LostTowerCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(LostTowerAchievementEntryUi)
COMPONENT(LostTowerAchievementMainUi)

void LostTowerAchievementEntryUi::Setup(
    const LostTowerAchievementDef& achDef, const Quest& quest, OnClickReward onClickRewardGetBt)
{
    _title->SetText(QuestUtil::FormatQuestTextWithGoalArgs(achDef.titleExp, quest));
    missionRewards::ShowIn(_rewardUis, achDef.rewards());
    // RESOLVED is reached but not yet collected, DONE is collected. At most one of the three marks
    // shows.
    _rewardCompleteGo->SetActive(quest.state == QuestState::DONE);
    _rewardGetBtGo->SetActive(quest.state == QuestState::RESOLVED);
    _notReachedGo->SetActive(quest.state == QuestState::NEW || quest.state == QuestState::GOING);
    _onClickRewardGetBt = std::move(onClickRewardGetBt);
}

std::optional<DashboardModification> LostTowerAchievementMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("무한던전") + " " + Tr("보상"),
        .layout = DashboardLayoutType::Inventory,
        .goodsTypeC = DashboardGoodsType::AncientCoin};
}

Quests LostTowerAchievementMainUi::BuildList(const Quests& reported)
{
    // The highest id reported divides the rest. If only 5 is reported out of 3, 5 and 7, then 3
    // becomes DONE with its full value, 5 is copied and 7 is GOING with 0. If nothing is reported,
    // top stays 0 and no positive id counts as done.
    int top = 0;
    for (const auto& quest : reported)
        top = std::max(top, quest->sheetId);
    Quests list;
    for (const LostTowerAchievementDef* def : LostTowerAchievementDB::Get().GetAllDefs()) {
        const auto quest = std::ranges::find(reported, def->id, &Quest::sheetId);
        const bool isDone = def->id < top;    // those before the present one
        // A reported quest without goals has no progress to show, so it is built from its
        // definition like the unreported ones. The others are copied, which leaves the manager's
        // quests untouched.
        list.push_back(quest != reported.end() && !(*quest)->goals.empty()
                ? std::make_shared<Quest>(**quest)
                : std::make_shared<Quest>(
                    def->id, isDone ? QuestState::DONE : QuestState::GOING, def->value, isDone ? def->value : 0));
    }
    QuestUtil::SortBy_MissionDone_SheedID(list, true);
    return list;
}

void LostTowerAchievementMainUi::OnRefresh(int)
{
    const ILostTowerManager& tower = ILostTowerManager::Get();
    _myScore->SetText(I18N::NumberWithFormat(Tr("{0}_점"), tower.GetLostTowerStatus()->accScore));
    _sortedQuests = BuildList(tower.GetQuestList());
    _rewardsListView->Rows<LostTowerAchievementEntryUi>(
        _sortedQuests, [this](LostTowerAchievementEntryUi& row, const std::shared_ptr<Quest>& quest) {
            row.Setup(LostTowerAchievementDB::Get().GetDef(quest->sheetId), *quest, [this](int index) { Claim(index); });
        });
}

void LostTowerAchievementMainUi::Claim(int index)
{
    // The id is taken before sending, because a refresh may sort the list anew before the answer
    // comes, and the index would then mean another achievement.
    const int id = _sortedQuests.at(size_t(index))->sheetId;
    talk::Send(*this, NetLostTowerCompleteAchievement({id}), [this, id](const DefaultResult&) {
        Open(RewardPopupUiParam{.rewardArray = LostTowerAchievementDB::Get().GetDef(id).rewards()});
        Refresh();
    });
}
