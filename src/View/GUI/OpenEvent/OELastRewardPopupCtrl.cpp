/*
 * Shows the reward tier reached in the open event beside the next one, and lets the player claim
 * the reached one. ShowTiers works out the tier's index once at opening; OnUpdate and OnReceive
 * turn it back into a tier through GetReached and so see its current state. A claim passes the
 * checks in OnReceive before Take sends it.
 */
#include "View/GUI/OpenEvent/OELastRewardPopupCtrl.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/RewardNames.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/NormalHelpPopupUiParam.h"
#include "View/GUI/OpenEvent/FinalHero.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(OELastRewardPopupCtrl)

static IOpenEventsManager& OpenEvent() { return IOpenEventsManager::Get(); }

static void Announce(std::string_view text) { talk::ShowWithEffect(text, "InstantMsgPopup", {}); }

// ---- What it shows ----

void OELastRewardPopupCtrl::OnInit()
{
    _currAchievementRate->SetText(Format("{0}% ({1}/{2})", OpenEvent().GetFinalRewardPercent(),
        OpenEvent().GetFinalRewardDoneCount(), OpenEvent().GetFinalRewardTotalCount()));
    ShowTiers();
}

void OELastRewardPopupCtrl::OnRules()
{
    const int days = MiscDB::Get().openEvtValidTime();
    std::string rules;
    for (int rule = 1; rule <= 8; rule++)    // the first two name the days
        rules += Tr(Format("오픈_이벤트_규칙_및_설명_{0}", rule), days);
    Open(NormalHelpPopupUiParam{.title = Tr("최종_보상"), .text = std::move(rules)});
}

const OEFinalReward* OELastRewardPopupCtrl::GetReached() const
{
    const auto& tiers = OpenEvent().GetFinalRewards();
    // Null means that no tier is reached, or that the list no longer has that index. The pointer
    // leads into the manager's list, so it is fetched for each use and not stored.
    return _currRewardIndex >= 0 && size_t(_currRewardIndex) < tiers.size() ? &tiers[size_t(_currRewardIndex)] : nullptr;
}

static void ShowTier(UILabel& rewardLb, UILabel& rateLb, const OEFinalReward* tier, bool isReached = true)
{
    if (!tier || tier->rewards.empty()) {
        rewardLb.SetText("");
        return rateLb.SetText("");
    }
    const Reward& reward = tier->rewards[0];
    // Only the first reward of a tier is named. A tier not yet reached shows its name with 0
    // pieces and 0%.
    rewardLb.SetText(Format("{0} {1}{2}", GameViewUtil::GetRewardName(reward), isReached ? reward.quantity : 0, Tr("개")));
    rateLb.SetText(Format("{0}%", isReached ? tier->percent : 0));
}

void OELastRewardPopupCtrl::ShowTiers()
{
    const auto& tiers = OpenEvent().GetFinalRewards();
    _currRewardIndex = -1;
    // The loop runs on to the last match, so the tiers have to ascend by percent: with 30, 60 and
    // 100 at 70% done, the index ends at 1.
    for (size_t i = 0; i < tiers.size(); i++)
        if (tiers[i].percent <= OpenEvent().GetFinalRewardPercent())
            _currRewardIndex = int(i);
    const OEFinalReward* reached = GetReached();
    const OEFinalReward* shown = reached ? reached : tiers.empty() ? nullptr : &tiers[0];
    // With nothing reached, -1 + 1 makes the first tier the next one, and it also fills the upper
    // pair with zeros. Past the last tier the next pair is blank.
    const size_t next = size_t(_currRewardIndex + 1);
    ShowTier(*_currRewards, *_currRewardsRate, shown, reached != nullptr);
    ShowTier(*_nextRewards, *_nextRewardsRate, next < tiers.size() ? &tiers[next] : nullptr);
    _icon->SetActive(shown && !shown->rewards.empty());
    if (shown && !shown->rewards.empty())
        openEvent::ShowHero(*_icon, nullptr, shown->rewards[0].sheetId);
}

void OELastRewardPopupCtrl::OnUpdate()
{
    const OEFinalReward* reached = GetReached();
    const bool isTaken = reached && reached->state == QuestState::DONE;
    // True when the button's state is the opposite of what it should be, so it is set only on a
    // change. It stays enabled with nothing reached, and OnReceive then tells why.
    if (_bt->IsButtonEnabled() == isTaken)
        _bt->SetButtonEnabled(!isTaken);
    const TimeSpan left = TimeSpan::FromMilliseconds(OpenEvent().GetFinalRewardTime() - ClockManager::serverTime());
    if (isTaken)
        _receiptTime->SetText("");
    else if (left > TimeSpan())
        _receiptTime->SetText(Tr("수령_가능_기간", left.GetDays(), left.GetHours(), left.GetMinutes()));
    else
        _receiptTime->SetText(Tr("수령_가능"));
}

// ---- Taking it ----

static std::string MakePeriodMessage(int64_t from, int64_t to)
{
    const auto write = [](int64_t time) {
        // The message gives device time, while OnReceive compares server times.
        const DateTime local = DateUtil::ToDeviceTime(DateTime::FromMilliseconds(time));
        return Tr("월일_시각", local.GetMonth(), local.GetDay(), local.GetHour(), local.GetMinute());
    };
    return Tr("보상_기간은_") + write(from) + "~ " + write(to) + Tr("_입니다.");
}

void OELastRewardPopupCtrl::OnReceive()
{
    const int64_t now = ClockManager::serverTime(), from = OpenEvent().GetFinalRewardTime(), to = OpenEvent().GetValidTime();
    // Both ends belong to the period. This comes first, so outside it the player reads the dates
    // whatever he has reached.
    if (now < from || now > to)
        return Announce(MakePeriodMessage(from, to));
    const OEFinalReward* reached = GetReached();
    if (!reached || reached->state == QuestState::DONE) {
        Announce(Tr(reached ? "이미_최종_보상을_받았습니다." : "현재_달성한_보상이_없습니다."));
        return Close();
    }
    // While an answer is pending, another tap sends nothing.
    if (!IsWaiting())
        Take(*reached);
}

void OELastRewardPopupCtrl::Take(const OEFinalReward& tier)
{
    talk::Send(*this, NetCompleteOpenEvent({tier.sheetId}),
        [this, rewards = tier.rewards](const DefaultResult&) {
            Close();
            GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = rewards});
        },
        {{ErrorCode::TimeLimit, Tr("이벤트_종료됨")}});
}
