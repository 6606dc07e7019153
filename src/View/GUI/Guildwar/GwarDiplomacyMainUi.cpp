/*
 * Lets the player spend points on how the nations see the guilds, and claim rewards for the
 * nations' quests. Presses on the row buttons gather in _changes, with their cost in _spentPnt.
 * They are drawn on top of the server's values and sent only by Apply, while Reset, a renewal and
 * a clock that has advanced drop them. Quests are read from the war's status each time and redrawn
 * after an answer. Once a second the screen looks for a new clock and, if nothing is pending,
 * draws the server's numbers again.
 */
#include "View/GUI/Guildwar/GwarDiplomacyMainUi.h"

#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/MiscDB.h"
#include "Logic/Guildwar/DiplomacyHelper.h"
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guildwar/GuildwarSamples.h"
#include "View/GUI/Guildwar/GwarTeams.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"

#include <algorithm>

COMPONENT(GwarDiplomacyMainUi)
COMPONENT(GwarDiplomacyQuestEntryUi)

using namespace DiplomacyDefinitions;
static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// ---- What the war holds of them. Lists from the server may be shorter than expected. ----

static int GetAt(const std::vector<int>& values, int index) { return index < int(values.size()) ? values[size_t(index)] : 0; }

static const GuildwarDeplomacyStatus& GetNation(int index)
{
    // Stands in for a nation that the status does not hold. Its agreements are those that 0 points
    // lead to, and its points are left out because GetAt reads a missing entry as 0.
    static const GuildwarDeplomacyStatus neutral{.agreements = std::vector<int>(GUILDS, PredictAgreement(0))};
    const auto status = War().GetGuildwarStatus();
    // The reference leads into the war's status or to the static above. Use it at once and do not
    // keep it, as the status can change.
    return status && index < int(status->deplomacies.size()) ? status->deplomacies[size_t(index)] : neutral;
}

static Quests GetQuests(int nation)
{
    // The list is copied but its quests are shared, so a state that is set on one of them shows up
    // in the next call.
    const auto& list = GetNation(nation).nowQuestListStatus;
    return list ? list->quests : Quests();
}

static int GetOwnPoints()
{
    const auto player = War().GetPlayerData();
    return player ? player->friendlyPnt : 0;
}

// ---- The screen ----

void GwarDiplomacyMainUi::OnTest() { gwarSamples::BeginWar(); }

void GwarDiplomacyMainUi::OnInit()
{
    // While points are pending this redraw is left out. OnLazyUpdate makes up for it once they are
    // gone.
    Listen(LogicEvents::onGuildwarStatusModified, [this](const GuildwarStatusChange& change) {
        if (change.deplomacies && !HasChanges())
            UpdateFriendlyPnts();
    });
    Listen(LogicEvents::onGuildwarPlayerDataModified, [this](const GuildwarPlayerDataChange* change) {
        if (change && change->friendlyPnt)
            UpdateFriendlyPnts();
    });
    ForgetChanges();
    const std::vector<int> teams = gwarTeams::GetOrder();
    // Row i belongs to teams[i], so the order must name at least as many teams as there are rows.
    for (size_t i = 0; i < _rows.size(); i++) {    // the player speaks for his guild and against the others
        _rows[i].changeBt->SetText(i == 0 ? "+1" : "-1");
        _rows[i].changeBt->SetPressingHandler(
            [this, team = teams[i], delta = i == 0 ? 1 : -1](UISmartButton&, int, int) { ChangePoint(team, delta); });
    }
    FollowClock();
    _tabCtrl->Clear();
    for (int nation = 0; nation < NATIONS; nation++)
        _tabCtrl->Setup(nation, GetTendencyName(nation), TabState::Enable, [this](int idx, TabState state) {
            if (state != TabState::Enable)
                return;
            // The updates below read _selectedIndex, so it has to change first.
            _selectedIndex = idx;
            UpdateQuestListView();
            _questListView->SetFocusIndex(0);
            UpdateFriendlyPnts();
        });
    _tabCtrl->Show(0);
}

std::optional<DashboardModification> GwarDiplomacyMainUi::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("외교"), .layout = DashboardLayoutType::Guildwar, .backFrameType = DashboardOpacity::Opaque};
}

void GwarDiplomacyMainUi::OnClose()
{
    // The clock is shared and may live longer than this screen. Its callback holds a bare this, so
    // it must be removed before the screen goes.
    if (_clock)
        _clock->onResetup = nullptr;
    _clock = nullptr;
}

// ---- The next decision ----

void GwarDiplomacyMainUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    FollowClock();
    if (!HasChanges() && !IsWaiting())    // changes that the server refused are gone
        UpdateFriendlyPnts();
}

// After a reconnection the war has a new one.
void GwarDiplomacyMainUi::FollowClock()
{
    // The callback is set only when the clock object is another one, so the call each second
    // normally just refreshes the time.
    if (const auto now = War().diplomacyClock(); now != _clock) {
        _clock = now;
        if (_clock)
            _clock->onResetup = [this](bool hasAdvanced) { OnResetup(hasAdvanced); };
    }
    // Having no clock counts as being out of step and shows the waiting state.
    const bool isInStep = _clock && _clock->seqSyncState();
    _remainTimeAgreementState->SetActive(isInStep);
    _waitTimeAgreementState->SetActive(!isInStep);
    if (isInStep)
        _remainTime->SetText(Format("{0:00}:{1:00}", _clock->remainTime().GetMinutes(), _clock->remainTime().GetSeconds()));
}

void GwarDiplomacyMainUi::OnResetup(bool hasAdvanced)
{
    if (hasAdvanced)
        return OnClickResetBt();
    // One box is enough, however often the clock reports this.
    if (_errorMsgBox)
        return;
    _errorMsgBox = talk::ShowBox("", Tr("초기화_및_재입장_알림"));
    // The box may outlast the screen, so its callback holds a Ref and tests it instead of relying
    // on this.
    _errorMsgBox->SetResultCb([self = Ref<GwarDiplomacyMainUi>(this)](const UiResult&) {
        if (self)
            self->Close();
    });
}

// ---- What the nations think of the guilds ----

void GwarDiplomacyMainUi::UpdateFriendlyPnts()
{
    const GuildwarDeplomacyStatus& nation = GetNation(_selectedIndex);
    const std::vector<int> teams = gwarTeams::GetOrder();
    for (size_t i = 0; i < _rows.size(); i++) {
        // What is shown is the server's value plus the pending change: 10 from the server and
        // three presses of -1 give 7.
        const int team = teams[i], point = GetAt(nation.friendlyPnts, team) + _changes[size_t(_selectedIndex)][size_t(team)];
        _rows[i].guildName->SetText(gwarTeams::GetName(team));
        _rows[i].agreement->SetText(GetAgreementName(GetAt(nation.agreements, team)));
        _rows[i].friendlyPnt->SetText(std::to_string(point));
        // Maps points from -MAX_FRIENDLINESS_POINT to +MAX_FRIENDLINESS_POINT onto 0 to 1. A
        // neutral 0 stands at 0.5, and half the maximum at 0.75.
        _rows[i].gauge->SetValue(float(point) / MAX_FRIENDLINESS_POINT * 0.5f + 0.5f);
        _rows[i].predictAgreement->SetText(GetAgreementName(PredictAgreement(point)));
    }
    _friendlyPnt->SetText(std::to_string(GetOwnPoints() - _spentPnt));
}

void GwarDiplomacyMainUi::ChangePoint(int team, int delta)
{
    int& change = _changes[size_t(_selectedIndex)][size_t(team)];
    const int point = GetAt(GetNation(_selectedIndex).friendlyPnts, team) + change + delta;
    // Both limits are tested before anything is written, so a refused press leaves no trace. A
    // step costs its size in either direction: with 5 own points and 5 spent, the next -1 would
    // make 6 and is ignored.
    if (std::abs(point) > MAX_FRIENDLINESS_POINT || _spentPnt + std::abs(delta) > GetOwnPoints())
        return;
    change += delta;
    _spentPnt += std::abs(delta);
    UpdateFriendlyPnts();
}

void GwarDiplomacyMainUi::ForgetChanges()
{
    _changes = {};
    _spentPnt = 0;
}

// Each accepted press raises _spentPnt, and only ForgetChanges sets it back, so it tells of
// pending changes without a search through the table.
bool GwarDiplomacyMainUi::HasChanges() const { return _spentPnt != 0; }

void GwarDiplomacyMainUi::OnClickResetBt()
{
    // This must come first, because UpdateFriendlyPnts adds whatever is still pending.
    ForgetChanges();
    UpdateQuestListView();
    UpdateFriendlyPnts();
}

void GwarDiplomacyMainUi::OnClickApplyBt()
{
    // The copy is what gets sent. The pending changes are cleared before the requests go out, so
    // the points cannot be applied twice and redraws are no longer held back.
    const auto changes = _changes;
    ForgetChanges();
    for (int nation = 0; nation < NATIONS; nation++) {
        if (changes[size_t(nation)] == FriendlyPnts{})
            continue;
        std::vector<GwarIncFriendlyPnt> points;
        // Each nation with changes gets its own request, which lists all teams. With +2 for team 0
        // and -1 for team 1, the others go along with 0. A team without a status is sent with the
        // id 0.
        for (int team = 0; team < GUILDS; team++) {
            const auto guild = War().GetTeamStatus(team);
            points.push_back({guild ? guild->guildUId : 0, changes[size_t(nation)][size_t(team)]});
        }
        talk::Send(*this, NetGwarIncFriendlinessPnt(nation, std::move(points)),
            [](const GuildwarChangeResult& result) { Helper::IsValidResponseResultDeplomacies(result.guildwarChange.get()); });
    }
}

// New points to spend. The envoys need their time.
void GwarDiplomacyMainUi::OnClickRenewBt()
{
    // If it is too early, the method leaves before ForgetChanges, so the pending changes survive.
    if (!IsPerformRefresh(MiscDB::Get().diplomacyRefreshDelayTime())) {
        talk::ShowBox(Tr("알림"), Tr("정복전_외교_갱신제한"));
        return;
    }
    ForgetChanges();
    talk::Send(*this, NetGwarIncMyFriendlyPoint(), [this](const GuildwarChangeResult& result) {
        if (Helper::IsValidResponseResultDeplomacies(result.guildwarChange.get()))
            OnClickResetBt();
    });
}

// ---- What they ask for ----

void GwarDiplomacyMainUi::UpdateQuestListView()
{
    _questListView->Rows<GwarDiplomacyQuestEntryUi>(
        GetQuests(_selectedIndex), [this](GwarDiplomacyQuestEntryUi& row, const std::shared_ptr<Quest>& quest) {
            row.UpdateChanged(quest, [this](const std::shared_ptr<Quest>& touched) { OnClickEntryRewardBt(touched); });
        });
    // The marks are updated for all nations, not just the one on view. Nation 2 uses
    // diplomacy_quest_0 + 2, so these enum values must follow one another in the order of the
    // nations.
    for (int nation = 0; nation < NATIONS; nation++)
        IDiplomacyQuestRedMarkManager::Get().UpdateRedmark(
            RedMarkIndex(int(RedMarkIndex::diplomacy_quest_0) + nation), GetQuests(nation));
}

static talk::OnError HandleOldQuest()
{
    return {ErrorCode::InvalidID, [] { talk::ShowBox(Tr("미션_보상"), Tr("정복전_동기화_오류_메시지")); }};
}

void GwarDiplomacyMainUi::OnClickEntryRewardBt(const std::shared_ptr<Quest>& quest)
{
    const GwarDiplomacyQuestDef* def = GwarDiplomacyQuestDB::Get().FindDef(quest->sheetId);
    // Only a RESOLVED quest can be claimed. For others the rewards are merely shown, if the quest
    // has a definition.
    if (quest->state != QuestState::RESOLVED) {
        if (def)
            Open(CommonRewardPopupUiParam{.rewardArray = def->rewards()});
        return;
    }
    talk::Send(*this, NetGwarCompleteDiplomacyQuest({_selectedIndex}, {quest->sheetId}, false),
        [this, quest, def](const GwarCompleteDeplomacyQuestResult& result) {
            if (result.result != 0)
                return missionRewards::TellFailure();
            if (def)
                Open(RewardPopupUiParam{.rewardArray = def->rewards()});
            // The quest is shared with the war's status, so setting it here lets the redraw below
            // show it as completed.
            if (result.guildwarChange)
                quest->state = QuestState::DONE;
            UpdateQuestListView();
        },
        {HandleOldQuest()});
}

void GwarDiplomacyMainUi::OnClickReceiveAllBt()
{
    // The two lists run in parallel: entry i of ids belongs to entry i of nations. Quest 11 of
    // nation 0 and quests 21 and 22 of nation 2 give {0, 2, 2} and {11, 21, 22}.
    std::vector<int> nations, ids;
    for (int nation = 0; nation < NATIONS; nation++)
        for (const auto& quest : GetQuests(nation))
            if (quest->state == QuestState::RESOLVED) {
                nations.push_back(nation);
                ids.push_back(quest->sheetId);
            }
    if (ids.empty())
        return;
    talk::Send(*this, NetGwarCompleteDiplomacyQuest(std::move(nations), std::move(ids), true),
        [this](const GwarCompleteDeplomacyQuestResult& result) {
            // The rewards come from the answer, not from the definitions, and are merged into one
            // popup for all nations.
            if (result.result == 0)
                Open(RewardPopupUiParam{.rewardArray = RewardUtil::MergeRewards({result.basicRewards})});
            UpdateQuestListView();
        },
        {HandleOldQuest()});
}

// Both parameters are taken by value, because the routine goes on for several frames after the
// caller has moved on.
Routine GwarDiplomacyMainUi::RequestAllReward(
    ResolvedQuests resolvedQuestDict, std::function<void(bool success, std::vector<Reward> rewards)> onComplete)
{
    struct Claim {
        bool isAccepted = false;
        std::vector<Reward> rewards;
    };
    std::vector<Reward> rewards;
    for (const auto& [nation, ids] : resolvedQuestDict) {
        // The answer writes into this shared claim. If the request fails without calling the
        // handler, isAccepted stays false and the claim counts as refused.
        const auto claim = std::make_shared<Claim>();
        talk::Send(*this, NetGwarCompleteDiplomacyQuest({nation}, ids, false),
            [claim](const GwarCompleteDeplomacyQuestResult& result) {
                *claim = {result.result == 0, result.basicRewards};
            },
            {HandleOldQuest()});
        while (IsWaiting())    // until it has come to any end
            co_await NextFrame();
        rewards.insert(rewards.end(), claim->rewards.begin(), claim->rewards.end());
        if (claim->isAccepted)
            continue;
        UpdateQuestListView();
        if (onComplete)
            onComplete(false, {});
        co_return;
    }
    UpdateQuestListView();
    if (onComplete)
        onComplete(true, RewardUtil::MergeRewards({rewards}));
}

void GwarDiplomacyQuestEntryUi::UpdateChanged(const std::shared_ptr<Quest>& quest, OnReward onReward)
{
    _quest = quest;
    _onReward = std::move(onReward);
    const GwarDiplomacyQuestDef* def = GwarDiplomacyQuestDB::Get().FindDef(quest->sheetId);
    // A quest without a definition leaves an empty row, and nothing below may touch def then.
    _content->SetActive(def != nullptr);
    if (!def)
        return;
    _icon->SetSpriteName(def->icon);
    _questTitle->SetText(def->title);
    _questDesc->SetText(def->desc);
    missionRewards::ShowIn(_entryRewards, def->rewards());
    // Only the first goal is shown and decides the row's state. With 3 done of 5 the count reads
    // (3/5) and the row is still proceeding.
    const QuestGoal goal = quest->goals.empty() ? QuestGoal() : quest->goals[0];
    const bool isReached = goal.done >= goal.cnt;
    _performCount->SetText(Format("({0}/{1})", goal.done, goal.cnt));
    _proceeding->SetActive(!isReached);
    _rewardButton->SetActive(isReached && quest->state == QuestState::RESOLVED);
    _completed->SetActive(isReached && quest->state == QuestState::DONE);
    // The comparison relies on the enum's order, in which the unfinished states must come before
    // RESOLVED.
    QvDebug::Assert(!isReached || quest->state >= QuestState::RESOLVED,
        Format("Count: {0}, State: {1}", _performCount->GetText(), quest->state));
}

void GwarDiplomacyQuestEntryUi::OnClickRewardButton()
{
    if (const OnReward callback = _onReward)    // a claim fills the row anew
        callback(_quest);
}
