/*
 * Runs the main window of the open event: day tabs, content tabs within a day, the mission list of
 * the chosen content, and two treasure boxes with a gauge. A choice flows downwards: a day
 * rebuilds the contents, and a content refills the list. Selections are kept as indices and looked
 * up in the manager's lists at each use, since a claim rebuilds those lists. Boxes are redrawn in
 * OnUpdate once the manager's flag is set, which a refresh and each successful claim do.
 */
#include "View/GUI/OpenEvent/OEMainPopUpUICtrl.h"

#include "DB/I18N.h"
#include "DB/OpenQuestDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/OpenEvent/FinalHero.h"
#include "View/GUI/OpenEvent/OEEventListViewItem.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/EventTitle.h"

COMPONENT(OEMainPopUpUICtrl)

static IOpenEventsManager& OpenEvent() { return IOpenEventsManager::Get(); }

// ---- Life ----

void OEMainPopUpUICtrl::OnInit()
{
    constexpr size_t mostDays = 6;
    // The limit is checked before any tab is set up.
    Require(OpenEvent().GetEvtCategories().size() <= mostDays, "Open Events Categories > {0}", mostDays);
    LoadEventTitle(*_title);
    ShowFinalHero();
    SetupCategories();
    SetNeedRefresh();
}

void OEMainPopUpUICtrl::OnRefresh(int)
{
    // No remaining time was written under -1, so the next OnUpdate writes the countdown again.
    _lastRemainSeconds = -1;
    UpdateEvtList();
    OpenEvent().SetNeedUpdateTreasureBox(true);
}

void OEMainPopUpUICtrl::OnUpdate()
{
    OpenEvent().UpdateTime();
    const TimeSpan left = OpenEvent().GetValidTimeSpan();
    // The exchange stores the new second and returns the old one, so the labels are rewritten once
    // a second and not at each update.
    if (const int64_t seconds = TimeUtil::ToIntSec(left); std::exchange(_lastRemainSeconds, seconds) != seconds) {
        _endDayLbl->SetText(std::to_string(left.GetDays()));
        _endTimeLbl->SetText(Format("{0:00}:{1:00}:{2:00}", left.GetHours(), left.GetMinutes(), left.GetSeconds()));
    }
    if (OpenEvent().GetNeedUpdateTreasureBox()) {
        UpdateTreasureBoxes();
        OpenEvent().SetNeedUpdateTreasureBox(false);
    }
}

void OEMainPopUpUICtrl::OnClose() { ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers(); }

// Whom the last reward of all calls.
void OEMainPopUpUICtrl::ShowFinalHero()
{
    const auto& rewards = OpenEvent().GetFinalRewards();
    const bool hasHero = !rewards.empty() && !rewards.back().rewards.empty();
    _icon->SetActive(hasHero);
    if (hasHero)
        openEvent::ShowHero(*_icon, _heroFace, rewards.back().rewards[0].sheetId);
}

void OEMainPopUpUICtrl::OnClickRewardView() { Open(OpenEventFinalRewardUiParam()); }

// ---- Days, and what belongs to one ----

const OEEvtCategory* OEMainPopUpUICtrl::GetCategory() const
{
    const auto& days = OpenEvent().GetEvtCategories();
    // A negative index turns into a huge size_t and gives null, just like one past the end.
    return size_t(_currCategory) < days.size() ? &days[size_t(_currCategory)] : nullptr;
}

const OEEvtContent* OEMainPopUpUICtrl::GetContent() const
{
    const OEEvtCategory* day = GetCategory();
    return day && size_t(_currContent) < day->contents.size() ? &day->contents[size_t(_currContent)] : nullptr;
}

void OEMainPopUpUICtrl::SetupCategories()
{
    _categoriesTab->Clear();
    _contentsTab->Clear();
    _currCategory = 0;
    const auto choose = [this](int day, TabState state) {
        if (state != TabState::Enable)
            return;
        // The day has to be stored first, because SetupContents reads it through GetCategory.
        _currCategory = day;
        SetupContents();
    };
    for (int day = 0; day < int(OpenEvent().GetEvtCategories().size()); day++) {
        const auto showMark = [day](TabBehaviourInfo& tab) {
            // The mark looks the day up by index each time it is drawn, as a reference kept from
            // setup could point into a replaced list.
            const auto& days = OpenEvent().GetEvtCategories();
            tab.button->ShowRedMark(size_t(day) < days.size() && days[size_t(day)].isRedMark);
        };
        _categoriesTab->Setup(day, Tr<QuestLocalDB>(OpenEvent().GetEvtCategories()[size_t(day)].name),
            day == 0 ? TabState::Enable : TabState::Disable, choose, showMark, std::to_string(day + 1));
    }
    _categoriesTab->Show(0);
}

void OEMainPopUpUICtrl::SetupContents()
{
    _contentsTab->Clear();
    // Back to the first content, since an index from the previous day may not exist in this one.
    _currContent = 0;
    const OEEvtCategory* day = GetCategory();
    if (!day)
        return;
    const auto choose = [this](int content, TabState state) {
        if (state != TabState::Enable)
            return;
        _currContent = content;
        UpdateEvtList();
    };
    for (int content = 0; content < int(day->contents.size()); content++) {
        const auto showMark = [this, content](TabBehaviourInfo& tab) {
            const OEEvtCategory* day = GetCategory();
            tab.button->ShowRedMark(day && size_t(content) < day->contents.size() && day->contents[size_t(content)].isRedMark);
        };
        _contentsTab->Setup(content, Tr<QuestLocalDB>(day->contents[size_t(content)].name),
            content == 0 ? TabState::Enable : TabState::Disable, choose, showMark);
    }
    _contentsTab->Show(0);
}

// ---- Missions ----

void OEMainPopUpUICtrl::UpdateEvtList()
{
    const OEEvtContent* content = GetContent();
    const ListSettings::UiAttrib& look = ListSettings::Get().uiAttrib;
    const auto fill = [this, &look](Object& entry, int index) {
        // Rows can be filled after Init has returned, so the content is fetched again and the
        // index checked against its present length.
        const OEEvtContent* content = GetContent();
        if (content && size_t(index) < content->events.size())
            layouts::FindPart<OEEventListViewItem>(entry)->UpdateWith(
                content->events[size_t(index)], index % 2 == 0 ? look.listRowColorA : look.listRowColorB);
    };
    _evtListView->Init(content ? int(content->events.size()) : 0, 0, fill, {}, [this](Object&, int index) { OnClickEvt(index); });
}

void OEMainPopUpUICtrl::OnClickEvt(int index)
{
    const OEEvtContent* content = GetContent();
    // The list reports only the row; which button in it was pressed comes from
    // UISmartButton::current, so without one there is nothing to do.
    if (!content || size_t(index) >= content->events.size() || !content->events[size_t(index)].mission || !UISmartButton::current)
        return;
    const OEEvt event = content->events[size_t(index)];    // a claim makes the lists anew
    const std::string& button = UISmartButton::current->_btId;
    const OpenEventDef* def = OpenQuestDB::Get().FindDef(event.mission->sheetId);
    if (button == "GoTo" && def)
        IShortcutManager::Get().GotoShortcut(def->shortCut);
    else if (button == "Get" && !IsWaiting())
        Take(event);
}

void OEMainPopUpUICtrl::Take(const OEEvt& event)
{
    // Relies on OnClickEvt having checked that the mission exists. The callback owns a copy of the
    // rewards, as the event is gone by the time the answer comes.
    talk::Send(*this, NetCompleteOpenEvent({event.mission->sheetId}),
        [this, rewards = event.rewards](const DefaultResult&) {
            Open(RewardPopupUiParam{.rewardArray = rewards});
            OpenEvent().SetNeedUpdateTreasureBox(true);
            UpdateEvtList();
        },
        {{ErrorCode::TimeLimit, Tr("이벤트_종료됨")}});
}

// ---- Treasure boxes ----

std::array<size_t, 2> OEMainPopUpUICtrl::ChooseBoxes(const std::vector<OETreasureBox>& boxes)
{
    std::array<size_t, 2> shown{0, 1};
    // The first slot moves to the box after the last one done, but stops at the last but one so
    // that the second slot stays filled. Of three boxes, none done gives 0 and 1; the first done
    // gives 1 and 2, and so does the second. With fewer than two boxes the result points past the
    // end, and callers have to check.
    for (size_t i = 1; i < boxes.size(); i++)
        if (boxes[i - 1].state == QuestState::DONE)
            shown[0] = i + 1 == boxes.size() ? i - 1 : i;
    shown[1] = shown[0] + 1;
    return shown;
}

float OEMainPopUpUICtrl::GetGauge(const std::vector<OETreasureBox>& boxes, std::array<size_t, 2> shown, int points)
{
    if (boxes.empty())
        return 0;
    // Standing exactly on the first box gives the middle, whatever the distances to its
    // neighbours. A lone box has no second one beside it and skips this.
    if (shown[1] < boxes.size() && points == boxes[shown[0]].percent)
        return 0.5f;
    // The scale runs from the box before the pair, or 0, to the second box. With boxes at 10, 20
    // and 30 and the last two shown, 15 points give (15 - 10) / (30 - 10) = 0.25. A lone box at 10
    // with 4 points gives 0.4.
    const int lower = shown[0] == 0 ? 0 : boxes[shown[0] - 1].percent;
    const int upper = boxes[std::min(shown[1], boxes.size() - 1)].percent;
    return upper > lower ? float(points - lower) / float(upper - lower) : 0;
}

void OEMainPopUpUICtrl::UpdateTreasureBoxes()
{
    const auto& boxes = OpenEvent().GetTreasureBoxes();
    // Kept in the member because a click reports only its slot, and OnClickTreasureBox needs the
    // box behind it.
    _curSelBox = ChooseBoxes(boxes);
    for (size_t slot = 0; slot < _curSelBox.size(); slot++) {
        const bool hasBox = _curSelBox[slot] < boxes.size();
        // The at() calls throw if the layout has wired fewer than two of these, before ShowBox
        // indexes them unchecked.
        _rewardBt.at(slot)->SetActive(hasBox);
        _rewards.at(slot)->SetActive(hasBox);
        _pointLbl.at(slot)->SetActive(hasBox);
        if (hasBox)
            ShowBox(slot, boxes[_curSelBox[slot]]);
    }
    const int points = OpenEvent().GetCurrentGauagePoint();
    _startPntLbl->SetText(std::to_string(points));
    _slider->SetActive(!boxes.empty());
    _slider->SetValue(GetGauge(boxes, _curSelBox, points));
}

void OEMainPopUpUICtrl::ShowBox(size_t slot, const OETreasureBox& box)
{
    using enum StarAccRewardBtUi::State;
    _rewardBt[slot]->Setup(int(slot),
        box.state == QuestState::DONE           ? Done
            : box.state == QuestState::RESOLVED ? Resolved
                                                : Unsettled,
        box.sheetId);
    // The handler takes the index as the slot given to Setup above, not as a place in the list of
    // boxes.
    _rewardBt[slot]->SetClickHandler([this](int index, int) { OnClickTreasureBox(size_t(index)); });
    if (!box.rewards.empty())
        _rewards[slot]->Setup(box.rewards[0]);
    _pointLbl[slot]->SetText(std::to_string(box.percent));
}

void OEMainPopUpUICtrl::OnClickTreasureBox(size_t slot)
{
    const auto& boxes = OpenEvent().GetTreasureBoxes();
    if (_curSelBox[slot] >= boxes.size() || IsWaiting())
        return;
    const OETreasureBox box = boxes[_curSelBox[slot]];    // a claim makes the list anew
    OpenEvent().SetSelectTreasureBoxRewards(box.sheetId, box.rewards);
    // A box that can't be claimed, be it too early or already done, only shows its contents.
    if (box.state != QuestState::RESOLVED) {
        Open(CommonRewardPopupUiParam{.rewardArray = box.rewards});
        return;
    }
    // Boxes are claimed in order: the second slot has to wait while the first is still claimable.
    // The first index is one less than the second, which was checked above, so it is in range.
    if (slot == 1 && boxes[_curSelBox[0]].state == QuestState::RESOLVED)
        return talk::ShowWithEffect(Tr("이전_보물상자_보상을_먼저_받아야_합니다."), "InstantMsgPopup", {});
    talk::Send(*this, NetCompleteOpenEvent({box.sheetId}),
        [this, rewards = box.rewards](const DefaultResult&) {
            // The next OnUpdate then chooses the boxes anew, and the pair may move on by one.
            OpenEvent().SetNeedUpdateTreasureBox(true);
            Open(RewardPopupUiParam{.rewardArray = rewards});
        },
        {{ErrorCode::TimeLimit, Tr("이벤트_종료됨")}});
}
