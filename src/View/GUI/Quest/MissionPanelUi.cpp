/*
 * Runs the part that mission pages have in common: the rows, the point bar with its boxes, and the
 * claims. Derived pages supply the quests, the records and the request to the server through
 * virtual methods. Each quest change rebuilds everything in OnQuestChanged, which gathers the
 * claimable ids on the way and sets the claim button from them. Claims pass through BeforeClaim
 * first, so a page can hold them back or delay them, and then through Send.
 */
#include "View/GUI/Quest/MissionPanelUi.h"

#include "DB/FetchObject.h"
#include "DB/I18N.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/ListSettings.h"
#include "Logic/Common/GameRules.h"
#include "Logic/LogicEvents.h"
#include "Ports/IShortcutManager.h"

void MissionPanelUi::OnInit()
{
    Listen(LogicEvents::onQuestModified, [this] { OnQuestChanged(); });
    OnQuestChanged();
}

// ---- What it shows ----

void MissionPanelUi::OnQuestChanged()
{
    // Cleared first, as NoteIfResolved adds ids without looking whether they are there already.
    _resolvedQuestIDs.clear();
    // Comes before the list so that the ids of the boxes precede those of the rows.
    UpdateClearPointRewardBar();
    UpdateMissionListView();
    // Has to wait for both steps above, since each may add ids.
    getRewardsButton->SetButtonEnabled(!_resolvedQuestIDs.empty());
    QvUtil::SetActive(_resolvedCnt, !_resolvedQuestIDs.empty());
    if (_resolvedCnt)
        _resolvedCnt->SetText(std::to_string(_resolvedQuestIDs.size()));
}

void MissionPanelUi::NoteIfResolved(const Quest& quest)
{
    if (quest.state == QuestState::RESOLVED)
        _resolvedQuestIDs.push_back(quest.sheetId);
}

void MissionPanelUi::ShowBox(size_t place, const QuestPtr& pointQuest)
{
    MissionRewardButtonUiCtrl& box = *_clearPointRewardBt.at(place);
    box.SetActive(pointQuest != nullptr);
    if (!pointQuest)
        return;
    NoteIfResolved(*pointQuest);
    box.UpdateWith(pointQuest, [this](const QuestPtr& quest) { ClaimOrPreview(quest, Claim::Box); });
}

void MissionPanelUi::ShowPoints(const Quest* pointQuest, int from)
{
    const QuestGoal goal = pointQuest && !pointQuest->goals.empty() ? pointQuest->goals[0] : QuestGoal();
    const int range = goal.cnt - from;
    // The bar covers the stretch after from: with from 20, a goal of 50 and 35 done it shows 15 /
    // 30, or 0.5. An empty or negative stretch gives 0.
    _achieveSlider->SetValue(range > 0 ? float(goal.done - from) / float(range) : 0);
    _score->SetText(I18N::Number(goal.done));
    if (_maxScore)
        _maxScore->SetText("/ " + I18N::Number(goal.cnt));
}

void MissionPanelUi::ShowPoints(const Quest& pointQuest, const std::vector<int>& clearPoints)
{
    // Sets the labels and a plain share, and the next line replaces the share with one that
    // follows the thresholds. The quest must have a goal, as at(0) throws without one.
    ShowPoints(&pointQuest, 0);
    _achieveSlider->SetValue(UiUtil::CalAchieveSliderVal(clearPoints, pointQuest.goals.at(0).done));
}

void MissionPanelUi::UpdateMissionListView()
{
    _questList = GetMissions();
    for (const QuestPtr& quest : _questList)
        NoteIfResolved(*quest);
    const ListSettings::UiAttrib& look = ListSettings::Get().uiAttrib;
    const auto fill = [this, &look](Object& entry, int index) {
        if (const Ref<MissionEntryUiCtrl> row = layouts::FindPart<MissionEntryUiCtrl>(entry))
            FillRow(*row, _questList.at(size_t(index)), index % 2 == 0 ? look.listRowColorA : look.listRowColorB);
    };
    _itemListView->Init(int(_questList.size()), fill, {}, {}, true);
}

// ---- Touches ----

void MissionPanelUi::OnClickEntryGotoButton(const QuestPtr& quest)
{
    if (const auto record = FindRecord(*quest))
        IShortcutManager::Get().GotoShortcut(record->shortCut);
}

void MissionPanelUi::ClaimOrPreview(const QuestPtr& quest, Claim claim)
{
    const auto record = FindRecord(*quest);
    // A quest with nothing to take shows its rewards, and nothing is sent. Without a record the
    // touch has no effect.
    if (quest->state != QuestState::RESOLVED) {
        if (record)
            missionRewards::Preview(*quest, FetchRewards(record->reward));
        return;
    }
    BeforeClaim([this, quest, claim] {
        // The reply can come after the page has closed. GetGiven is a method of the page, so it is
        // asked only while the page lives, and otherwise the basic rewards of the reply are shown.
        const auto take = [this, life = Opening().GetLife(), quest](const CompleteQuestResult& result) {
            if (result.result != 0)
                return missionRewards::TellFailure();
            std::vector<Reward> given = life.IsAlive() ? GetGiven(result, *quest) : result.basicRewards;
            if (!given.empty())
                missionRewards::ShowTaken(*quest, std::move(given));
        };
        Send({quest->sheetId}, claim, take, {});
    });
}

void MissionPanelUi::OnClick_GetAllRewards()
{
    BeforeClaim([this] {
        const auto life = Opening().GetLife();
        // Called for the ids to claim: refreshes the page, so that the ids match the present
        // quests, or returns none once the page is gone.
        const auto getClaimable = [this, life] {
            if (!life.IsAlive())
                return ClaimAll::Ids();
            OnQuestChanged();
            return _resolvedQuestIDs;
        };
        _claimAll.Start(
            {getClaimable, [this](const ClaimAll::Ids& ids, ClaimAll::OnResult onResult, IResponseErrorProcess onError) {
                 Send(ids, Claim::All, std::move(onResult), std::move(onError));
             }});
    });
}
