/*
 * Shows one territory quest with its progress, its rewards and the row of all quests, and lets the
 * player go to the task, finish it for a price or collect the rewards. OnInit fills everything
 * from the parameters and the quest's definition, which the later steps rely on. The main button
 * depends on the state: a resolved quest is completed on the server and leads to the reward popup,
 * any other closes the window and may follow the shortcut.
 */
#include "View/GUI/TerritoryQuest/TerritoryQuestPopUpUi.h"

#include "DB/BuildingQuestDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShortcutManager.h"
#include "Ports/IWorldManager.h"
#include "Protocol/HomeCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PackageShopParams.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(TerritoryQuestRewardPreviewEntryUi)
COMPONENT(TerritoryQuestPopUpUiCtrl)

static constexpr int questOfNewPlayers = 810000;

static std::string GetNumberText(int seq) { return Format("{0} {1}", Tr("퀘스트"), seq); }

// ---- The row of all quests ----

void TerritoryQuestRewardPreviewEntryUi::Setup(int questSeqNo, const std::optional<Reward>& reward, int state)
{
    _questSeqNo->SetText(GetNumberText(questSeqNo));
    _rewardUi->SetActive(reward.has_value());
    if (reward)
        _rewardUi->Setup(*reward);
    _completionMarkerGo->SetActive(state == Done);
    // Finished and later quests are both dimmed; just the present one stays bright.
    _overlayDimmerGo->SetActive(state != Present);
}

void TerritoryQuestPopUpUiCtrl::ShowRewardPreview()
{
    BuildingQuestDB& quests = BuildingQuestDB::Get();
    _allQuestIdList.clear();
    // Several keys may lead to the same quest, so repeated ids are left out and the order of the
    // keys is kept.
    for (const int key : quests.GetIndexMap(1).keys)
        if (const int id = quests.FindDefIdByIndexMap(1, key); !std::ranges::count(_allQuestIdList, id))
            _allQuestIdList.push_back(id);
    const auto fill = [this, &quests](Object& entry, int index) {
        const BuildingQuestDef& def = quests.GetDef(_allQuestIdList.at(size_t(index)));
        const std::vector<Reward> rewards = def.rewards();
        // The sequence numbers give the state: with quest 5 open, 3 gives -1, 5 gives 0 and 8
        // gives 1. Of the rewards the row shows the first, if there is one.
        const int order = def.seq - _currQuestDef->seq;
        layouts::FindPart<TerritoryQuestRewardPreviewEntryUi>(entry)->Setup(
            def.seq, rewards.empty() ? std::nullopt : std::optional(rewards[0]), order < 0 ? -1 : order > 0);
    };
    const auto present = std::ranges::find(_allQuestIdList, _currQuestDef->id);
    // The list opens at the present quest, or at the start if the index doesn't contain it.
    const int focus = present == _allQuestIdList.end() ? 0 : int(present - _allQuestIdList.begin());
    _rewardPreviewListView->Init(int(_allQuestIdList.size()), focus, fill);
}

// ---- The quest ----

void TerritoryQuestPopUpUiCtrl::OnTest()
{
    const BuildingQuestDef& def = BuildingQuestDB::Get().GetDef(810001);
    SetUiParam(TerritoryQuestPopUpUiParam{.sheetId = def.id,
        .shortCut = def.shortCut,
        .title = def.title,
        .subtitle = def.subtitle,
        .description = def.desc,
        .questState = QuestState::GOING,
        .done = 1,
        .cnt = 3,
        .rewards = def.rewards()});
}

void TerritoryQuestPopUpUiCtrl::OnInit()
{
    _currQuestDef = BuildingQuestDB::Get().FindDef(_uiParam->sheetId);
    // Without a definition the window stays unfilled, and OnClickBt ignores clicks for the same
    // reason.
    if (!_currQuestDef)
        return;
    _titlebarLb->SetText(GetNumberText(_currQuestDef->seq));
    _titleLb->SetText(_uiParam->title);
    _subTitleLb->SetText(_uiParam->subtitle);
    // The description carries the places for the numbers: "{0}/{1}" with 1 done of 3 becomes
    // "1/3".
    _descLb->SetText(Format(_uiParam->description, _uiParam->done, _uiParam->cnt));
    _buttonLb->SetText(Tr(_uiParam->questState == QuestState::RESOLVED ? "보상받기" : "바로가기"));
    missionRewards::ShowIn(_rewards, _uiParam->rewards);
    ShowResolveButton();
    ShowRewardPreview();
}

void TerritoryQuestPopUpUiCtrl::ShowResolveButton()
{
    const auto& price = _currQuestDef->resolveCash;
    // All of it must hold: the quest has a price with more than one entry, something is still left
    // to do, the required stage is cleared, and the player has enough chargingPnt. The cost is
    // worked out only then, from what is done and what is needed.
    const bool canPay = price && price->size() > 1 && _uiParam->done < _uiParam->cnt
        && IWorldManager::Get().IsClearedStage(StageId(_currQuestDef->requireStageToResolve))
        && IPlayerManager::Get().GetPlayerData().chargingPnt >= MiscDB::Get().minChargingPnt();
    _resolveQuestBt->SetActive(canPay);
    if (canPay)
        _resolveQuestCostLb->SetText(
            std::to_string(QuestUtil::GetResolveCost(*_currQuestDef, {.cnt = _uiParam->cnt, .done = _uiParam->done})));
}

void TerritoryQuestPopUpUiCtrl::OnClickBt()
{
    if (!_currQuestDef || IsWaiting())
        return;
    if (_uiParam->questState == QuestState::RESOLVED)
        return Complete();
    // Copied before Close, so that the shortcut doesn't depend on the closed window's parameters.
    const TerritoryQuestPopUpUiParam quest = *_uiParam;
    Close();
    if (!quest.neverShortcut)
        IShortcutManager::Get().GotoShortcut(quest.shortCut, true);
}

void TerritoryQuestPopUpUiCtrl::OnClickRevolseQuestBt()
{
    // A quest that is already resolved has nothing left to pay for.
    if (_uiParam->questState != QuestState::NEW && _uiParam->questState != QuestState::GOING)
        return talk::Toast(Tr("아직_사용할_수_없습니다."));
    // Further clicks are ignored while an answer is awaited, so that the request isn't sent twice.
    if (!IsWaiting())
        talk::Send(*this, NetBuildingQuestResolve({_uiParam->sheetId}), [this](const DefaultResult&) {
            Close();
            talk::Toast(Tr("퀘스트가_완료되었습니다."));
        });
}

// ---- Its rewards ----

// The first days of a new player bring more: he is told when he has just finished his first quest.
static void InviteToNewUserAttendance()
{
    static constexpr int firstDays = 7;
    const AttentionInfo* board = IAttentionDataManager::Get().GetNewUsrAttentionInfo();
    const int64_t age = ClockManager::serverTime() - GeneralOption::Get().createAccountTime;
    // The account's age is measured by the server's clock: after 6 days he is still invited, after
    // 8 no longer. The first entry of the board must not be 1 either.
    if (board && !board->_attentionCheck.empty() && board->_attentionCheck[0] != 1 && board->_attentionPassable
        && age <= firstDays * TimeStampConst::Day)
        IHomeEventBroker::Get().ReserveEvent(HomeEventId::ChargingAttend, UiId::ChargingAttendPopUpUi);
}

static void OfferStarterPackage()
{
    if (IChargingEventsManager::Get().IsShowStarterPackageBt())
        IHomeEventBroker::Get().ReserveEvent(HomeEventId::StarterPackage, StarterPackagePopupUiParam::screen,
            StarterPackagePopupUiParam{.openType = StarterPackageOpenType::ByClearQuest});
}

void TerritoryQuestPopUpUiCtrl::Complete()
{
    // Kept apart from the parameters, because the window is closed before the id is compared.
    const int questId = _uiParam->sheetId;
    talk::Send(*this, NetBuildingQuestCompleter({questId}), [this, questId](const CompleteQuestResult& result) {
        Close();
        const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = result.basicRewards});
        // Set on the reward popup, so both offers are reserved after the player is through with
        // his rewards, the attendance before the package. The callback captures nothing, as this
        // window is gone by then.
        if (popup && questId == questOfNewPlayers)
            popup->SetResultCb([] {
                InviteToNewUserAttendance();
                OfferStarterPackage();
            });
    });
}
