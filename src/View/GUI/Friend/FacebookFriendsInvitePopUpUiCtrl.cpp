/*
 * Runs the event for inviting friends: it lists quests with their progress, counts down to the end
 * and claims rewards. Open fetches the quest status first and stores it in IFacebookManager, from
 * which the popup then reads. OnRefresh redraws the count and the rows, while OnUpdate handles
 * only the countdown. A claimed reward is shown in its own popup, followed by a refresh.
 */
#include "View/GUI/Friend/FacebookFriendsInvitePopUpUiCtrl.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/EntityDataManager.h"
#include "Logic/Item/RewardUtil.h"
#include "Ports/IFacebookManager.h"
#include "Protocol/FriendCommands.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(FacebookFriendsInviteQuestsListEntry)
COMPONENT(FacebookFriendsInvitePopUpUiCtrl)

void FacebookFriendsInvitePopUpUiCtrl::Open()
{
    if (!QvApplication::IsMobile())
        return talk::Toast(Tr("휴대폰_전용"));
    // Checked before anything is sent, so outside the event there is neither a request nor a
    // popup.
    if (!IFacebookManager::Get().GetEvent())
        return talk::Toast(Tr("이벤트_기간이_아닙니다."));
    NetSend(NetInviteFriendsQuestStatus(), [](const FacebookInviteFriends_Quest& quests) {
        // Must come before ShowPopup, as the popup draws from the manager and not from this reply.
        IFacebookManager::Get().SetQuestStatus(quests);
        GuiManager::Get().ShowPopup(UiId::FriendInviteEventPopup);
    });
}

void FacebookFriendsInviteQuestsListEntry::UpdateQuest(const Quest& quest, const QuestInfo& info)
{
    // A quest may have fewer than four keys; the missing ones become empty strings instead of
    // reading past the end.
    const auto text = [&](size_t i) { return i < info.descMissionKey.size() ? info.descMissionKey[i] : std::string(); };
    // A DONE quest is dimmed, a RESOLVED one can be claimed, and others show the button disabled.
    _dimmer->SetActive(quest.state == QuestState::DONE);
    _resolve->SetActive(quest.state != QuestState::DONE);
    _bt->SetButtonEnabled(quest.state == QuestState::RESOLVED);
    _questName->SetText(Tr(text(0)));
    _questDesc->SetText(Tr(text(1)));
    // The fourth key is not translated by itself but goes into the third text as its argument.
    _questOption->SetText(Tr(text(2), text(3)));
    // Only the first goal is shown. A quest without goals gets the values of a default QuestGoal.
    const QuestGoal goal = quest.goals.empty() ? QuestGoal() : quest.goals[0];
    _questCount->SetText(Format("{0} / {1}", goal.done, goal.cnt));
    missionRewards::ShowIn(_rewards, info.rewards);
}

void FacebookFriendsInvitePopUpUiCtrl::OnTest()
{
    const auto status = std::make_shared<PlayerStatus>();
    status->facebookInviteEventsStatus = std::make_shared<TimedEvent>(
        TimedEvent{.endTime = ClockManager::serverTime() + 3 * TimeStampConst::Day, .title = Tr("친구초대")});
    const auto quests = status->facebookInviteQuestStatus = std::make_shared<FacebookInviteFriendsStatus>();
    quests->invitedCount = 5;
    // With 5 friends invited, the goals 1, 5 and 10 give 1 / 1, 5 / 5 and 5 / 10, so each of the
    // three states can be seen.
    static constexpr int goals[] = {1, 5, 10}, states[] = {QuestState::DONE, QuestState::RESOLVED, QuestState::NEW};
    for (int i = 0; i < 3; i++) {
        quests->quests.push_back(std::make_shared<Quest>(i + 1, states[i], goals[i], std::min(5, goals[i])));
        quests->questInfo.push_back({._id = i + 1,
            .descMissionKey = {Format("친구초대_목표_{0}", i + 1)},
            .rewards = {Reward(RewardType::General, 50 * goals[i], PredefinedItemId::Gem)}});
    }
    // The port does not promise an EntityDataManager, so the test data is passed on only if the
    // cast succeeds.
    if (auto* manager = dynamic_cast<EntityDataManager*>(&IFacebookManager::Get()))
        manager->OnPlayerStatus(status);
}

void FacebookFriendsInvitePopUpUiCtrl::OnInit()
{
    const auto event = IFacebookManager::Get().GetEvent();
    _title->SetText(event ? event->title : "");
    // The countdown never yields a negative number, so -1 makes the first OnUpdate write the
    // labels.
    _shownSeconds = -1;
    Refresh();
}

void FacebookFriendsInvitePopUpUiCtrl::OnRefresh(int)
{
    const IFacebookManager& manager = IFacebookManager::Get();
    _invitedCount->SetText(Tr("친구초대_초대수", manager.GetInvitedCount()));
    Quests quests = manager.GetQuests();
    // Quests without info are removed before the rows are made. Otherwise they would leave rows
    // that UpdateQuest never fills.
    std::erase_if(quests, [&](const auto& quest) { return !manager.GetQuestInfoById(quest->sheetId); });
    _questList->Rows<FacebookFriendsInviteQuestsListEntry>(
        quests,
        [](FacebookFriendsInviteQuestsListEntry& row, const std::shared_ptr<Quest>& quest) {
            if (const QuestInfo* info = IFacebookManager::Get().GetQuestInfoById(quest->sheetId))
                row.UpdateQuest(*quest, *info);
        },
        [this, quests](FacebookFriendsInviteQuestsListEntry&, int index) { OnClickRewardBt(quests[size_t(index)]->sheetId); });
}

void FacebookFriendsInvitePopUpUiCtrl::OnUpdate()
{
    const auto event = IFacebookManager::Get().GetEvent();
    // An end time of 0 or less means no countdown, and the labels are left alone.
    if (!event || event->endTime <= 0)
        return;
    const TimeSpan left = TimeSpan::FromMilliseconds(double(event->endTime - ClockManager::serverTime()));
    // Whole seconds, held at 0 once the event is over. 90061000 ms make 90061 s, shown as 1 day
    // and 1:1:1.
    const int64_t seconds = std::max<int64_t>(0, left.GetTotalMilliseconds() / 1000);
    // Stores the new value and compares the old one, so the labels are rewritten only when the
    // second changes, not on each update.
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    _remainingDay->SetText(seconds > 0 ? std::to_string(left.GetDays()) : "");
    _remainingTime->SetText(seconds > 0 ? Format("{0}:{1}:{2}", left.GetHours(), left.GetMinutes(), left.GetSeconds()) : "");
}

void FacebookFriendsInvitePopUpUiCtrl::OnClickRewardBt(int questId)
{
    // The id is the sheetId of the quest, sent as a list of one. NoPermission gets a message of
    // its own.
    talk::Send(*this, NetCrystalUseReward({questId}),
        [this](const CompleteQuestResult& result) {
            GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = RewardUtil::MergeRewards({result.basicRewards})});
            Refresh();
        },
        {{ErrorCode::NoPermission, Tr("수호신_사용불가")}});
}

// Phones invite in their own way.
void FacebookFriendsInvitePopUpUiCtrl::OnClickInviteButton()
{
    if (!QvApplication::IsMobile())
        talk::Tell(Tr("스마트폰에서 사용가능한 기능입니다."));
}
