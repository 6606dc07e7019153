/*
 * Shows arena quests with their rewards and lets the player claim them singly or together.
 * ArenaQuestPageUi does the common work: it builds the list, remembers which quests can be
 * claimed, and handles the server's reply. The two pages derived from it supply the quests,
 * header, condition texts and the command to send. A successful claim refreshes the page and opens
 * a popup with the rewards.
 */
#include "View/GUI/Arena/ArenaRewardPages.h"

#include "DB/ArenaAchievementDB.h"
#include "DB/ArenaDailyQuestDB.h"
#include "DB/I18N.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Text/QvTextSymbols.h"
#include "Logic/Common/ArenaUtil.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IArenaDataManager.h"
#include "Protocol/ArenaCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/TierEmblem.h"

COMPONENT(ArenaRewardEntryUi)
COMPONENT(ArenaJoinRewardPageUi)
COMPONENT(ArenaMissionRewardPageUi)

// ---- A row ----

void ArenaRewardEntryUi::ShowCondition(std::string_view points) { _condition->SetText(points); }

void ArenaRewardEntryUi::ShowCondition(int bestRank1b)
{
    // The condition counts places from 1 while the conversion counts from 0, so place 1 is passed
    // as 0.
    const auto [tierId, tierRank] = ArenaUtil::TotalRankToTierRank(bestRank1b - 1);
    _condition->SetText(ArenaUtil::FormatTierRankString(tierRank));
    ArenaUtil::SetTierEmblemSprites(tierId, false, _tierSp, _tierGradeSp);
}

void ArenaRewardEntryUi::ShowReward(
    const std::vector<Reward>& rewards, int questState, Color frame, std::function<void()> onClaim)
{
    _onClaim = std::move(onClaim);
    _content->SetActive(true);
    _rewardDesc->SetActive(false);
    missionRewards::ShowIn(Rewards, rewards);
    // The three states exclude each other: DONE shows the completed mark and the dimmer, RESOLVED
    // the reward that can be claimed, and any other state the mark for not complete.
    const bool isDone = questState == QuestState::DONE, isReached = isDone || questState == QuestState::RESOLVED;
    _activeReward->SetActive(isReached && !isDone);
    _completeReward->SetActive(isDone);
    _BackDimmer->SetActive(isDone);
    _NotComplete->SetActive(!isReached);
    _BackFrame->SetColor(frame);
}

void ArenaRewardEntryUi::ShowHeader(std::string_view text, Color frame)
{
    // The same row may have shown a reward before, so its old claim must go, or a click on the
    // header would still send it.
    _onClaim = nullptr;
    _content->SetActive(false);
    _BackDimmer->SetActive(false);
    _rewardDesc->SetActive(true);
    _rewardDesc->SetText(text);
    _BackFrame->SetColor(frame);
}

void ArenaRewardEntryUi::OnClickClaim()
{
    // Claiming can lead to a refresh that assigns _onClaim while the old function is still
    // running. The local copy keeps that function and its captured rewards alive until it returns.
    // A header row has none and ignores the click.
    if (const auto claim = _onClaim)    // the row is filled anew meanwhile
        claim();
}

// ---- A page ----

void ArenaQuestPageUi::OnRefresh(int)
{
    ShowHeader();
    // Shared with the row callback, which runs after this method has returned.
    const auto quests = std::make_shared<const Quests>(GetQuests());
    const std::string header = GetHeaderRow();
    const int headerRows = header.empty() ? 0 : 1;
    // The callback captures this by reference, which binds to the settings object itself and not
    // to a local, so that object must outlive the list.
    const ListSettings::UiAttrib& look = ListSettings::Get().uiAttrib;
    _rewardListView->Init(
        int(quests->size()) + headerRows,
        [=, this, &look](Object& entry, int index) {
            ArenaRewardEntryUi& row = *layouts::FindPart<ArenaRewardEntryUi>(entry);
            if (index < headerRows)
                return row.ShowHeader(header, look.listRowColorA);
            // The header takes index 0 when there is one, so the quests shift by one: with five
            // quests the list has six rows, and index 3 is quest 2.
            const Quest& quest = *quests->at(size_t(index - headerRows));
            const std::vector<Reward> rewards = FillRow(row, quest.sheetId);
            row.ShowReward(rewards, quest.state, index % 2 == 0 ? look.listRowColorA : look.listRowColorB,
                [this, id = quest.sheetId, rewards] { ClaimOne(id, rewards); });
        },
        {}, {}, true);
    // Rebuilt at each refresh, so the claim-all button and its ids match the states just listed.
    _resolvedQuestIDs.clear();
    for (const auto& quest : *quests)
        if (quest->state == QuestState::RESOLVED)
            _resolvedQuestIDs.push_back(quest->sheetId);
    getRewardsButton->SetButtonEnabled(!_resolvedQuestIDs.empty());
}

void ArenaQuestPageUi::ClaimOne(int sheetId, const std::vector<Reward>& rewards)
{
    // A claim still under way blocks another, so a second click sends nothing.
    if (IsWaiting())
        return;
    // The rewards are captured by value because they stand in when the reply lists none.
    Claim({sheetId}, [this, rewards](CompleteQuestResult& result) {
        if (result.result != 0)
            return missionRewards::TellFailure();
        Refresh();
        Open(RewardPopupUiParam{.rewardArray = result.basicRewards.empty() ? rewards : std::move(result.basicRewards)});
    });
}

void ArenaQuestPageUi::OnClick_GetAllRewards()
{
    if (IsWaiting() || _resolvedQuestIDs.empty())
        return;
    // The ids are passed by value, so the refresh in the callback can rebuild the member without
    // touching the request.
    Claim(_resolvedQuestIDs, [this](CompleteQuestResult& result) {
        if (result.result != 0)
            return missionRewards::TellFailure();
        Open(RewardPopupUiParam{.rewardArray = RewardUtil::MergeRewards({result.basicRewards})});
        Refresh();
    });
}

void ArenaQuestPageUi::TellOfNewDay() { talk::Toast(Tr("다시_시도해_주세요.")); }

// ---- Taking part ----

Quests ArenaJoinRewardPageUi::GetQuests() const
{
    Quests quests = IArenaDataManager::Get().GetJoinRewards();
    // Sorts a local copy, leaving the manager's list as it was. The resulting order is the order
    // of the rows.
    QuestUtil::SortBy_MissionDone_SheedID(quests, true);
    return quests;
}

void ArenaJoinRewardPageUi::ShowHeader()
{
    _MyJointPointValue->SetText(I18N::NumberWithFormat(Tr("점"), IArenaDataManager::Get().GetJoinPointValue()));
}

std::string ArenaJoinRewardPageUi::GetHeaderRow() const { return QvTextSymbols::InterpretText(Tr("매일_오전_6시_점수_리셋")); }

std::vector<Reward> ArenaJoinRewardPageUi::FillRow(ArenaRewardEntryUi& row, int sheetId) const
{
    const ArenaDailyQuestDef& def = ArenaDailyQuestDB::Get().GetDef(sheetId);
    // A text picks the overload that only sets the label; the mission page passes a number and so
    // also gets the tier emblem.
    row.ShowCondition(I18N::NumberWithFormat(Tr("점"), def.value));
    return def.rewards();
}

void ArenaJoinRewardPageUi::Claim(std::vector<int> sheetIds, OnClaimed onClaimed)
{
    // A mismatched quest time gets its own handler, which asks the player to try again.
    talk::Send(*this, NetCompleteArenaDailyQuest(std::move(sheetIds)), std::move(onClaimed),
        {{ErrorCode::MismatchedQuestTime, TellOfNewDay}});
}

// ---- The best place ----

Quests ArenaMissionRewardPageUi::GetQuests() const
{
    Quests quests = IArenaDataManager::Get().GetRankingMissionRewards();
    QuestUtil::SortBy_MissionDone_SheedID(quests, false);
    return quests;
}

void ArenaMissionRewardPageUi::ShowHeader()
{
    const int best = IArenaDataManager::Get().GetTopRankingValue1B();
    // The best place counts from 1, so it is lowered by one for the conversion. A negative tier
    // rank is read as having no place yet and shows a text instead. Only a best of exactly 1 gets
    // the champion's emblem.
    const auto [tierId, tierRank] = ArenaUtil::TotalRankToTierRank(best - 1);
    _myGradeTopRankLb->SetText(tierRank < 0 ? Tr("배치_중") : ArenaUtil::FormatTierRankString(tierRank));
    ArenaUtil::SetTierEmblemSprites(tierId, best == 1, _myGradeTopRankTierSp, _myGradeTopRankTierGradeSp);
}

std::vector<Reward> ArenaMissionRewardPageUi::FillRow(ArenaRewardEntryUi& row, int sheetId) const
{
    const ArenaAchievementDef& def = ArenaAchievementDB::Get().GetDef(sheetId);
    row.ShowCondition(def.value);
    return def.rewards();
}

void ArenaMissionRewardPageUi::Claim(std::vector<int> sheetIds, OnClaimed onClaimed)
{
    talk::Send(*this, NetCompleteArenaAchievement(std::move(sheetIds)), std::move(onClaimed),
        {{ErrorCode::MismatchedQuestTime, TellOfNewDay}});
}
