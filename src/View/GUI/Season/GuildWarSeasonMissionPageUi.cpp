/*
 * Adapts the general mission panel to the guild war by overriding where quests, rewards and
 * requests come from. GetList picks the quests of one kind from the season manager by their
 * definitions; GetMissions sorts the daily ones for the list, and UpdateClearPointRewardBar
 * spreads the weekly ones over the boxes. Claims go out through Send.
 */
#include "DB/GwarDailyQuestDB.h"
#include "DB/I18N.h"
#include "Logic/Common/GameRules.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionPanelUi.h"

#include <algorithm>

// The missions of the guild war: those of the day in the list, the week's points in the boxes above it.
class GuildWarSeasonMissionPageUi : public MissionPanelUi {
private:
    // Compared with the type in a quest's definition. The daily clear quest is listed among the
    // daily ones, while the weekly ones appear only as boxes.
    static constexpr int QUEST_TYPE_DAILY = 1, QUEST_TYPE_DAILY_CLEAR = 102, QUEST_TYPE_WEEKLY_CLEAR = 103;
    static Quests GetList(int filter);

    Quests GetMissions() const override;
    void UpdateClearPointRewardBar() override;
    std::optional<Record> FindRecord(const Quest& quest) const override;
    void FillRow(MissionEntryUiCtrl& row, const QuestPtr& quest, Color back) override;
    void Send(const ClaimAll::Ids& ids, Claim claim, ClaimAll::OnResult onResult, IResponseErrorProcess onError) override;
    // What was given is read from the quest's definition; the server's result is not consulted.
    std::vector<Reward> GetGiven(const CompleteQuestResult&, const Quest& quest) const override { return GetRewards(quest); }
    static std::vector<Reward> GetRewards(const Quest& quest);

    std::vector<Ref<RewardEntryUiCtrl>> _mainRewardUis;    // what is in the boxes
    FIELDS_ON(GuildWarSeasonMissionPageUi, MissionPanelUi, _mainRewardUis)
};
COMPONENT(GuildWarSeasonMissionPageUi)

static const GwarDailyQuestDef* FindDef(const Quest& quest) { return GwarDailyQuestDB::Get().FindDef(quest.sheetId); }

std::vector<Reward> GuildWarSeasonMissionPageUi::GetRewards(const Quest& quest)
{
    // A quest without a definition yields an empty list, which callers treat as nothing to show.
    const GwarDailyQuestDef* def = FindDef(quest);
    return def ? def->rewards() : std::vector<Reward>();
}

Quests GuildWarSeasonMissionPageUi::GetList(int filter)
{
    Quests found = IGuildwarSeasonManager::Get().GetGwarMissonQuests();
    std::erase_if(found, [filter](const QuestPtr& quest) {
        const GwarDailyQuestDef* def = FindDef(*quest);
        // Asking for type 1 also lets 102 through, while 103 brings only itself. Quests without a
        // definition, or not marked for the league view, are dropped, so callers may rely on
        // FindDef for what remains.
        const bool isWanted = def && (def->type == filter || (filter == QUEST_TYPE_DAILY && def->type == QUEST_TYPE_DAILY_CLEAR));
        return !isWanted || !def->view_league;
    });
    return found;
}

// What can be taken stands first, then what is under way.
Quests GuildWarSeasonMissionPageUi::GetMissions() const
{
    constexpr int resolved = 900'000'000, going = 800'000'000, other = 700'000'000;
    Quests missions = GetList(QUEST_TYPE_DAILY);
    for (const QuestPtr& quest : missions) {
        const int base = quest->state == QuestState::RESOLVED ? resolved : quest->state == QuestState::GOING ? going : other;
        // The gap between the bases is far larger than a type, so state decides first and type
        // second. A resolved daily quest gets 899,999,999, a resolved daily clear 899,999,898 and
        // a daily one under way 799,999,999; the highest comes first.
        quest->sortingOrder = base - FindDef(*quest)->type;
    }
    // Stable, so that quests of equal state and type keep the manager's order.
    std::ranges::stable_sort(missions, std::greater(), &Quest::sortingOrder);
    return missions;
}

void GuildWarSeasonMissionPageUi::UpdateClearPointRewardBar()
{
    Quests boxes = GetList(QUEST_TYPE_WEEKLY_CLEAR);
    // The goal's count is the box's threshold and goals[0] is read below without a check, so
    // quests without goals must go first.
    std::erase_if(boxes, [](const QuestPtr& quest) { return quest->goals.empty(); });
    if (boxes.empty())
        return;
    std::ranges::stable_sort(boxes, {}, [](const QuestPtr& quest) { return quest->goals[0].cnt; });
    // Quests beyond the number of buttons are cut off, those with the highest counts first. With
    // fewer quests the spare buttons are passed null: three quests and five buttons leave boxes 3
    // and 4 without one.
    boxes.resize(std::min(boxes.size(), _clearPointRewardBt.size()));
    std::vector<int> clearPoints;
    for (size_t i = 0; i < _clearPointRewardBt.size(); i++) {
        const std::vector<Reward> rewards = i < boxes.size() ? GetRewards(*boxes[i]) : std::vector<Reward>();
        ShowBox(i, i < boxes.size() ? boxes[i] : nullptr);
        // There must be at least as many reward slots as box buttons, or at() throws. Only the
        // first reward of a box is shown.
        _mainRewardUis.at(i)->SetActive(!rewards.empty());
        if (!rewards.empty())
            _mainRewardUis[i]->Setup(rewards[0]);
        if (i < boxes.size())
            clearPoints.push_back(boxes[i]->goals[0].cnt);
    }
    // After sorting, the last box has the highest count, and clearPoints rises in step with the
    // boxes.
    ShowPoints(*boxes.back(), clearPoints);
}

std::optional<MissionPanelUi::Record> GuildWarSeasonMissionPageUi::FindRecord(const Quest& quest) const
{
    constexpr int nowhere = 0;
    const GwarDailyQuestDef* def = FindDef(quest);
    return def ? std::optional(Record{def->rewardsJson, nowhere}) : std::nullopt;
}

void GuildWarSeasonMissionPageUi::FillRow(MissionEntryUiCtrl& row, const QuestPtr& quest, Color back)
{
    row.UpdateWithGuildwarMission(
        quest, [this](const QuestPtr& clicked) { ClaimOrPreview(clicked, Claim::Row); }, back);
}

void GuildWarSeasonMissionPageUi::Send(
    const ClaimAll::Ids& ids, Claim claim, ClaimAll::OnResult onResult, IResponseErrorProcess onError)
{
    // A box keeps the handler it was given. For any other claim it is replaced by one that answers
    // a mismatched quest time with a toast to try again.
    if (claim != Claim::Box)
        onError = talk::HandleErrors(*this, {{ErrorCode::MismatchedQuestTime, [] { talk::Toast(Tr("다시_시도해_주세요.")); }}});
    NetSend(NetCompleteGWarDailyQuest(ids), std::move(onResult), std::move(onError));
}
