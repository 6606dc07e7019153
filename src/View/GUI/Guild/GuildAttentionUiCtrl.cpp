/*
 * Shows the guild's daily attendance, a countdown to its reset and the reward tiers that the
 * attendance unlocks. OnRefresh draws everything from IGuildManager and MiscDB, and OnUpdate only
 * keeps the clock and watches for a new day. Clicks send a command and, once it is answered, ask
 * for a refresh; the state of a tier is computed anew each time and not stored.
 */
#include "View/GUI/Guild/GuildAttentionUiCtrl.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildDailyCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"

#include <utility>

COMPONENT(GuildAttentionUiCtrl)

void GuildAttentionUiCtrl::OnInit()
{
    // No second of a running countdown is -1, so the first OnUpdate writes the clock.
    _lastSecond = -1;
    _dayNo = IGuildManager::Get().attentionDayNo();
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void GuildAttentionUiCtrl::OnRefresh(int)
{
    const IGuildManager& guild = IGuildManager::Get();
    attentionMemberCount->SetText(Tr("{0} 명", Format("{0}/{1}", guild.status().attentionCnt, guild.members().size())));
    attentionBtn->SetButtonEnabled(guild.IsAttentionPossible());
    // A tier needs a threshold, a list of rewards and an entry in the layout, and the shortest of
    // the three lists sets how many are shown. With 4 entries, 5 thresholds and 3 reward lists it
    // is 3. ComputeEntryState and ShowEntry index by tier without a check and rely on this.
    const size_t tiers = std::min(MiscDB::Get().guildAttentionCount().size(), MiscDB::Get().guildAttentionRewards().size());
    for (size_t tier = 0; tier < std::min(entries.size(), tiers); tier++)
        ShowEntry(entries[tier], tier);
}

GuildAttentionUiCtrl::State GuildAttentionUiCtrl::ComputeEntryState(size_t tier)
{
    // An empty list gives NotPossible whatever the attendance. Otherwise a 1 at the tier's place
    // means Done, and a list too short for the tier counts as not taken. With {1, 0}, thresholds
    // 10 and 20 and 12 present, tier 0 is Done and tier 1 NotPossible.
    const auto& taken = IGuildManager::Get().own().acceptedAttentionRewardIdxes;
    if (taken.empty())
        return State::NotPossible;
    if (tier < taken.size() && taken[tier] == 1)
        return State::Done;
    const bool isReached = IGuildManager::Get().status().attentionCnt >= MiscDB::Get().guildAttentionCount()[tier];
    return isReached ? State::Possible : State::NotPossible;
}

void GuildAttentionUiCtrl::ShowEntry(GuildAttentionEntry& entry, size_t tier) const
{
    const auto& rewards = MiscDB::Get().guildAttentionRewards()[tier];
    // The loop below uses one index for both lists, so their sizes must match. If they don't, the
    // entry is left as it was, its button and count included.
    if (rewards.size() != entry.rewards.size())
        return;
    for (size_t i = 0; i < rewards.size(); i++)
        entry.rewards[i]->Setup(rewards[i]);
    const State state = ComputeEntryState(tier);
    entry.attentionCount->SetText(Tr("{0} 명", MiscDB::Get().guildAttentionCount()[tier]));
    entry.attentionCount->SetColor(state == State::NotPossible ? Color::Rgb(0xe2605a) : Color::Rgb(0xf4f0e4));
    entry.rewardBtn->SetButtonEnabled(state == State::Possible);
    entry.rewardBtn->SetText(Tr(state == State::Done ? "완료" : "받기"));
}

void GuildAttentionUiCtrl::OnUpdate()
{
    const TimeSpan left = IGuildManager::Get().GetRemainingAttentionResetTime();
    if (std::exchange(_lastSecond, left.GetSeconds()) != left.GetSeconds())
        remainTime->SetText(Format("{0:00}:{1:00}:{2:00}", left.GetHours(), left.GetMinutes(), left.GetSeconds()));
    // Compared with the day of the last look, so that a new day asks for one refresh and not one
    // per frame.
    const int today = IGuildManager::Get().attentionDayNo();
    if (std::exchange(_dayNo, today) != today)
        SetNeedRefresh();
}

void GuildAttentionUiCtrl::OnClick_Attention()
{
    if (!IsWaiting())
        talk::Send(*this, NetGuildAttention(), [this](const DefaultResult&) { SetNeedRefresh(); });
}

void GuildAttentionUiCtrl::OnClick_GetRewards(int index)
{
    if (IsWaiting())
        return;
    talk::Send(
        *this, NetGetGuildAttentionReward(index),
        [this](const AcceptGuildAttentionResult& result) {
            // The refresh is asked for even when no rewards came, so that the buttons follow the
            // guild's state; only the popup needs something to show.
            SetNeedRefresh();
            if (!result.rewards.empty())
                Open(RewardPopupUiParam{.rewardArray = result.rewards});
        },
        [](const NetError&) { return NetErrorResult::Discard; });    // the button says what can be taken
}
