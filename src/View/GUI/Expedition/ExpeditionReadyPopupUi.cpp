/*
 * Shows the places heroes can be sent to and leads the player through sending and recalling them.
 * OnInit settles which places are open and selects one; from then on _selectExpedition is the
 * state the steps share, and GetSelected turns it into data when it is needed. Sending runs from
 * Choose through ChooseHeroes to Send, with the fee check and the party screen in between, and
 * CallBack ends an expedition. What changes the data asks for a refresh, and OnRefresh then draws
 * the list and the details from the manager.
 */
#include "View/GUI/Expedition/ExpeditionReadyPopupUi.h"

#include "DB/ExpeditionDB.h"
#include "DB/I18N.h"
#include "DB/RewardGroupDB.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IExpeditionRedMarker.h"
#include "Ports/IScreens.h"
#include "Protocol/ExpeditionCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Rewards/RewardParams.h"

#include <algorithm>

COMPONENT(ExpeditionLevelEntryUiCtrl)
COMPONENT(ExpeditionRewardEntryUi)
COMPONENT(SelectInfoPageView)
COMPONENT(ExpeditionReadyPopupUi)

void ExpeditionLevelEntryUiCtrl::UpdateWith(const ExpeditionData& data, bool isSelected)
{
    TitleLb->SetText(I18N::TranslateNumbered<UiLocalDB>("원정대_이름_{0}", data.sheetId));
    StarLb->SetText(std::to_string(data.starPoint));
    LockSp->SetActive(data.onLock);
    NotifySp->SetActive(data.state == ExpeditionState::Reward);
    PlayingIcon->SetActive(data.state == ExpeditionState::Playing);
    SelectedSp->SetActive(isSelected);
}

void SelectInfoPageView::SetInfo(int pageIdx)
{
    // The cast turns a negative index into a huge number, so this one test covers both ends of the
    // range.
    if (size_t(pageIdx) >= InfoPageObject.size())
        return;
    for (int i = 0; i < int(InfoPageObject.size()); i++) {
        InfoPageObject[size_t(i)]->SetActive(i == pageIdx);
        InfoPageBt.at(size_t(i))->Select(i == pageIdx);
    }
}

void SelectInfoPageView::OnClickEvent()
{
    // A button that isn't in the list gives the length of InfoPageBt, which SetInfo ignores as
    // long as there are no more pages than buttons.
    SetInfo(int(std::ranges::find(InfoPageBt, UISmartButton::current) - InfoPageBt.begin()));
}

// ---- Places ----

void ExpeditionReadyPopupUi::OnInit()
{
    const auto places = IExpeditionManager::Get().GetData();
    // The first place's stars serve as the step from one place to the next. The 1 for an empty
    // list and the lower bound of 1 keep the division below from dividing by zero.
    const int starsOfPlace = places.empty() ? 1 : std::max(places.front()->starPoint, 1);    // that one is open to everybody
    const bool isAllOpen = DeveloperConfig::Get().misc.contentsUnlock && !places.empty();
    const int stars = std::max(_uiParam->starPoint, starsOfPlace);
    // Under the developers' setting the last place's stars are passed instead of the player's. The
    // selection below still goes by the player's own.
    IExpeditionManager::Get().UpdateLock(isAllOpen ? places.back()->starPoint : stars);
    // With 30 stars for the first place and 95 held, 95 / 30 gives 3 and so index 2; the length of
    // the list is the upper bound. An empty list gives -1.
    _selectExpedition = std::min(stars / starsOfPlace, int(places.size())) - 1;    // the farthest that is open
    SelectInfoPageView->SetInfo(0);
    Listen(IExpeditionRedMarker::onRewardRedMark, [this](bool) { SetNeedRefresh(); });
    SetNeedRefresh();
}

std::optional<DashboardModification> ExpeditionReadyPopupUi::OnModifyDashboard()
{
    return DashboardModification{.title = I18N::Translate<GuideLocalDB>("콘텐츠목표가이드_원정대_제목"),
        .layout = DashboardLayoutType::Worldmap,
        .backFrameType = DashboardOpacity::SemiAlpha};
}

// Null if the index fits no place, as with the -1 of an empty list, which the cast makes huge.
// Callers have to test for it.
std::shared_ptr<ExpeditionData> ExpeditionReadyPopupUi::GetSelected() const
{
    const auto places = IExpeditionManager::Get().GetData();
    return size_t(_selectExpedition) < places.size() ? places[size_t(_selectExpedition)] : nullptr;
}

void ExpeditionReadyPopupUi::OnRefresh(int)
{
    // A click just stores the row's index and asks for another refresh, which moves the mark and
    // fills in the details of the new place.
    LevelListView->Rows<ExpeditionLevelEntryUiCtrl>(
        IExpeditionManager::Get().GetData(),
        [this](ExpeditionLevelEntryUiCtrl& row, const std::shared_ptr<ExpeditionData>& data) {
            row.UpdateWith(*data, row.index == _selectExpedition);
        },
        [this](ExpeditionLevelEntryUiCtrl&, int index) {
            _selectExpedition = index;
            SetNeedRefresh();
        });
    if (const auto data = GetSelected())
        ShowDetail(*data);
}

// ---- One place ----

void ExpeditionReadyPopupUi::ShowDetail(const ExpeditionData& data)
{
    const bool isWaiting = data.state == ExpeditionState::Wait;
    HeroReqInfo->SetActive(isWaiting);
    HeroReqInfo->SetText(I18N::TranslateNumbered<UiLocalDB>("원정대_영웅조건_{0}", data.sheetId));
    SelectInfoPageView->RewardListView->Rows<ExpeditionRewardEntryUi>(
        data.rewardIds, [](ExpeditionRewardEntryUi& entry, int groupId) {
            if (const RewardGroupDef* group = RewardGroupDB::Get().FindDef(groupId))
                entry._reward->Setup(*group);
        });
    // A locked place that waits still shows both buttons, but they can't be pressed.
    for (const Ref<UISmartButton>& button : {BattleReady2, BattleReady10}) {
        button->SetActive(isWaiting);
        button->SetButtonEnabled(!data.onLock);
    }
    BattleCancel->SetActive(data.state == ExpeditionState::Playing);
    BattleReawrd->SetActive(data.state == ExpeditionState::Reward);
    BattleTest->SetActive(data.state == ExpeditionState::Playing && DeveloperConfig::Get().misc.contentsUnlock);
    ShowFee(data, 0, *enterFee2IconSp, *enterFee2Lb);
    ShowFee(data, 1, *enterFee10IconSp, *enterFee10Lb);
    ShowHeroes(data);
    ShowTimeLeft();
}

// Choice 0 is the short stay, 1 the long one. Of several fees for a choice the first counts; a
// choice without any gives nullopt, which hides the icon and makes Choose do nothing.
static std::optional<Reward> GetFee(const ExpeditionData& data, size_t choice)
{
    const auto fees = ExpeditionDB::Get().GetDef(data.sheetId).enterFees();
    return choice < fees.size() && !fees[choice].empty() ? std::optional(fees[choice].front()) : std::nullopt;
}

void ExpeditionReadyPopupUi::ShowFee(const ExpeditionData& data, size_t choice, UISprite& icon, UILabel& amount) const
{
    const auto fee = GetFee(data, choice);
    icon.SetActive(fee.has_value());
    // Fees are negative quantities, so -5 is shown as 5.
    amount.SetText(fee ? std::to_string(-fee->quantity) : "");
    if (fee)
        icon.SetSpriteName(StageUtil::GetEntranceFeeSpriteName(fee->sheetId));
}

// Fills the thumbs from the front without gaps: with numbers 7, 0 and 9, heroes 7 and 9 take
// thumbs 0 and 1 if both are found. The remaining thumbs are hidden, and heroes beyond the last
// thumb are left out.
void ExpeditionReadyPopupUi::ShowHeroes(const ExpeditionData& data)
{
    size_t shown = 0;
    for (const int64_t charNo : data.characterNos)
        if (const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
            hero && shown < ListHeroThumbUi.size()) {
            ListHeroThumbUi[shown]->SetActive(true);
            ListHeroThumbUi[shown++]->UpdateWith(hero);
        }
    for (; shown < ListHeroThumbUi.size(); shown++)
        ListHeroThumbUi[shown]->SetActive(false);
}

// Also called between refreshes, so it looks up the selected place itself. The text is empty
// unless the expedition is under way and its end still lies ahead.
void ExpeditionReadyPopupUi::ShowTimeLeft()
{
    const auto data = GetSelected();
    const int64_t left = data && data->state == ExpeditionState::Playing ? data->endTime - ClockManager::serverTime() : 0;
    _timeLeft->SetText(left > 0 ? DateUtil::FormatTime_HHMMSS(left) : "");
}

void ExpeditionReadyPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    const auto data = GetSelected();
    if (type != LazyUpdateType::Every1s || !data || data->state != ExpeditionState::Playing)
        return;
    // The countdown needs just its label each second; the whole popup is redrawn when UpdateState
    // reports a change.
    ShowTimeLeft();
    if (IExpeditionManager::Get().UpdateState(data->sheetId, ClockManager::serverTime()))
        SetNeedRefresh();
}

// ---- Away and back ----

void ExpeditionReadyPopupUi::Choose(int type)
{
    // Types count from 1 and fees from 0, so type 1 pays by fees[0].
    const auto data = GetSelected();
    const auto fee = data ? GetFee(*data, size_t(type) - 1) : std::nullopt;
    if (!fee)
        return;
    // A fee of -5 is covered by a stamina of 5 or more.
    if (PlayerUtil::CalcCurrentSteminaForFeeType(fee->sheetId) >= -fee->quantity)
        return ChooseHeroes(type);
    // The popup may be gone once the purchase is done, so the callback holds a Ref and tests it.
    IScreens::Get().GoToPurchaseStamina([self = Ref<ExpeditionReadyPopupUi>(this), type] {
        if (self)
            self->ChooseHeroes(type);
    });
}

void ExpeditionReadyPopupUi::ChooseHeroes(int type)
{
    const Ref<UiCtrl> party = GuiManager::Get().LoadMainUi(
        PartySettingUiParam{.targetPartyType = CharacterPartyType::Expedition, .expeditionIndex = _selectExpedition},
        UiPush::Push);
    // A result without OnStart sends nobody but still refreshes, since the party screen was in
    // between.
    if (party)
        party->SetResultCb([self = Ref<ExpeditionReadyPopupUi>(this), type](const PartySettingUiResult& result) {
            if (!self)
                return;
            self->SetNeedRefresh();
            if (result.OnStart)
                self->Send(type, {result.PartySettingCharNos.begin(), result.PartySettingCharNos.end()});
        });
}

// The expedition that has just left tells the server's present time.
static void SetClock(const DefaultResult& reply, int sheetId)
{
    if (!reply.changed || !reply.changed->expedition)
        return;
    // Places that set out earlier would turn the clock back, so only the one just sent to counts.
    for (const auto& expedition : *reply.changed->expedition)
        if (expedition->sheetId == sheetId)
            ClockManager::Get().SetServerTime(expedition->beginTime);
}

void ExpeditionReadyPopupUi::Send(int type, const std::vector<int64_t>& charNos)
{
    // Time has passed on the party screen, so the state is looked at again before anybody is sent.
    const auto data = GetSelected();
    if (!data || data->state != ExpeditionState::Wait)
        return;
    // The id is captured because the selection may have changed by the time the reply comes.
    talk::Send(
        *this, NetExpeditionEnter(data->sheetId, type, charNos), [this, sheetId = data->sheetId](const DefaultResult& reply) {
            if (reply.result == 1)
                return QvDebug::Error("NetExpeditionEnter fail : " + ToJson(reply));
            // The clock goes first: the remaining time that the refresh shows is measured against
            // it.
            SetClock(reply, sheetId);
            SetNeedRefresh();
        });
}

void ExpeditionReadyPopupUi::OnClickBattleCancel()
{
    const Ref<MsgBoxUi> box = talk::ShowBox(Tr("원정대_취소"), Tr("원정대_취소_부가설명"), MsgBoxType::OkCancel);
    box->SetResultCb([self = Ref<ExpeditionReadyPopupUi>(this)](const UiResult& result) {
        if (self && result.btId == ButtonId::Ok)
            self->CallBack();
    });
}

void ExpeditionReadyPopupUi::OnClickBattleReawrd() { CallBack(); }

// Shared by the buttons for cancelling, for the reward and for developers. From Playing it breaks
// the expedition off, from Reward it fetches what was earned; in Wait there is nothing to end.
void ExpeditionReadyPopupUi::CallBack()
{
    const auto data = GetSelected();
    if (!data || data->state == ExpeditionState::Wait)
        return;
    talk::Send(*this, NetExpeditionExit(data->sheetId), [this](ExpeditionResult& result) {
        if (result.result == 1)
            return QvDebug::Error("NetExpeditionExit fail : " + ToJson(result));
        // The refresh comes with or without rewards. These are moved into their popup, so the
        // reply no longer holds them afterwards.
        SetNeedRefresh();
        if (!result.rewards.empty())
            Open(RewardPopupUiParam{.rewardArray = std::move(result.rewards)});
    });
}

void ExpeditionReadyPopupUi::OnClickHelpButton() { HelpPopupUi::Show(HelpContentPaths::Expedition); }
