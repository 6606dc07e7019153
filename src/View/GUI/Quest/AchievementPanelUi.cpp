/*
 * Supplies the mission panel with achievements. GetList splits the manager's quests by their type
 * in AchievementDB: one type becomes the rows, the other holds the point stages behind the single
 * box. The rows and the box look up rewards and shortcuts in the same table, and claims go out
 * through Send.
 */
#include "View/GUI/Quest/AchievementPanelUi.h"

#include "DB/AchievementDB.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IMissionManager.h"
#include "Protocol/QuestCommands.h"

COMPONENT(AchievementPanelUi)

Quests AchievementPanelUi::GetList(int type)
{
    // The erasing below works on this local list, not on the manager's. Quests that the table does
    // not know drop out too.
    Quests found = IAchievementManager::Get().GetQuests();
    std::erase_if(found, [type](const QuestPtr& quest) {
        const AchievementDef* def = AchievementDB::Get().FindDef(quest->sheetId);
        return !def || def->type != type;
    });
    return found;
}

Quests AchievementPanelUi::GetMissions() const
{
    Quests achievements = GetList(AchievementDef::achievement);
    QuestUtil::SortBy_MissionDone_And_SeqNo(achievements);
    return achievements;
}

void AchievementPanelUi::UpdateClearPointRewardBar()
{
    const Quests pointQuests = GetList(AchievementDef::box);
    // The stage with the largest goal is taken as the present one. A quest without goals counts as
    // 0, and of equal ones the first wins.
    const auto stage = std::ranges::max_element(
        pointQuests, {}, [](const QuestPtr& quest) { return quest->goals.empty() ? 0 : quest->goals[0].cnt; });
    // Without any stage the box gets null, and every label of the scale shows 0.
    const QuestPtr present = stage == pointQuests.end() ? nullptr : *stage;
    const int from = present ? AchievementDB::Get().GetDef(present->sheetId).min : 0;
    ShowBox(0, present);
    ShowPoints(present.get(), from);
    const int range = present && !present->goals.empty() ? present->goals[0].cnt - from : 0;
    // Each label lies a quarter of the range after the one before. With a minimum of 100 and a
    // goal of 300, five labels read 100, 150, 200, 250 and 300.
    for (size_t i = 0; i < _points.size(); i++)
        _points[i]->SetText(I18N::Number(int(float(i) * (float(range) * 0.25f) + float(from))));
}

std::optional<MissionPanelUi::Record> AchievementPanelUi::FindRecord(const Quest& quest) const
{
    const AchievementDef* def = AchievementDB::Get().FindDef(quest.sheetId);
    return def ? std::optional(Record{def->reward, def->shortCut}) : std::nullopt;
}

void AchievementPanelUi::FillRow(MissionEntryUiCtrl& row, const QuestPtr& quest, Color back)
{
    row.UpdateWithAchievement(
        quest, [this](const QuestPtr& clicked) { ClaimOrPreview(clicked, Claim::Row); },
        [this](const QuestPtr& clicked) { OnClickEntryGotoButton(clicked); }, back);
}

void AchievementPanelUi::Send(const ClaimAll::Ids& ids, Claim claim, ClaimAll::OnResult onResult, IResponseErrorProcess onError)
{
    NetSend(NetAchievementReward(ids, claim == Claim::Box), std::move(onResult), std::move(onError));
}

// Replies may leave out what the table says anyway.
std::vector<Reward> AchievementPanelUi::GetGiven(const CompleteQuestResult& result, const Quest& quest) const
{
    // The reply's own rewards come first. If it has none and the quest has no record either, the
    // result is empty.
    const auto record = FindRecord(quest);
    return result.basicRewards.empty() && record ? FetchRewards(record->reward) : result.basicRewards;
}
