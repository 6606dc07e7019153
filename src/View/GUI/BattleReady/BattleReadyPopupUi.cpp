/*
 * Runs the popup before a stage's battle: it shows the entries left, the fee and the reason for a
 * lock, and leads on to the party screen. OnRefresh looks up the stage of the popup's parameter
 * and stores it in _stageDef, which the update methods read without a test, so it has to come
 * before them. Entries and fee are renewed on the 100 ms tick as well, the lock only on a refresh.
 */
#include "View/GUI/BattleReady/BattleReadyPopupUi.h"

#include "DB/ChapterDB.h"
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "DB/StockItemDB.h"
#include "Entity/Inventory.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/LogicEvents.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/ReadyRules.h"
#include "View/GUI/PurchaseStamina/ChargeStaminaUiParam.h"

COMPONENT(BattleReadyPopupUi)

static const DeveloperConfig::Misc& Switches() { return DeveloperConfig::Get().misc; }

// ---- Life ----

void BattleReadyPopupUi::OnTest() { SetUiParam(BattleReadyPopupUiParam{.stageId = IWorldManager::InitialTutorialStageId}); }

void BattleReadyPopupUi::OnInit()
{
    _isBattleStreakChecked = false;
    _sweepCmdUi->DoInit(false);
    Refresh();
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
}

void BattleReadyPopupUi::OnRefresh(int)
{
    _stageDef = &StageDB::Get().GetDef(_uiParam->stageId);
    _stagePanel->Show(*_stageDef);
    UpdateEntries();
    UpdateFee();
    if (_fastVictoryBt)
        _fastVictoryBt->SetActive(Switches().useFastVictory);
    _sweepCmdUi->DoUpdate(*_stageDef, CharacterPartyType::Default);
    // Opened without the flag, the popup drops a streak left over from before, so that OnUpdate
    // does not start a battle by itself.
    if (!_uiParam->doBattleStreak)
        BattleStreakStatus::Clear();
    UpdateLock();
}

// A streak that brought the player here goes on by itself.
void BattleReadyPopupUi::OnUpdate()
{
    if (_isBattleStreakChecked || ISceneLoadingManager::Get().IsLoading())
        return;
    // Set before the start, so that a refused start is not tried again in the next frame. While a
    // scene loads, the check waits.
    _isBattleStreakChecked = true;
    if (BattleStreakStatus::LeadsTo(_uiParam->stageId))
        DoBattleStart();
}

void BattleReadyPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every100ms || !_stageDef)
        return;
    UpdateEntries();
    UpdateFee();
}

std::optional<DashboardModification> BattleReadyPopupUi::OnModifyDashboard()
{
    // Looks the stage up afresh and accepts that there is none, with an empty title, instead of
    // relying on _stageDef.
    const StageDef* stage = StageDB::Get().FindDef(_uiParam->stageId);
    return DashboardModification{
        .title = stage ? StageTypeS::GetTypeString(stage->type) : "", .layout = DashboardLayoutType::Inventory};
}

// ---- What it costs ----

void BattleReadyPopupUi::UpdateEntries()
{
    // A dailyLimit of -1 means no limit; the count is then not asked for and its display is
    // hidden.
    const bool isLimited = _stageDef->dailyLimit != -1;
    const int left = isLimited ? StageUtil::CountEntriesLeft(*_stageDef) : 0;
    _dailyLimitGo->SetActive(isLimited);
    _dailyClearLimit->SetText(Format("{0}", _stageDef->dailyLimit));
    _totayClearCntLeft->SetText(Format("{0}", left));
    const bool canBeReset = StageUtil::IsSpecialTypeLike(_stageDef->type) || _stageDef->type == StageType::Boss;
    // With a limit of 3 on a boss stage, the button shows at 0 entries left but not at 1. An
    // unlimited stage also has left at 0, hence the test of isLimited.
    _plusBt->SetActive(isLimited && left == 0 && canBeReset && !Switches().contentsUnlock);
}

void BattleReadyPopupUi::UpdateFee()
{
    const int kind = _stageDef->feeKind();
    // A fee kind found in StockItemDB is a ticket, of which the player's stock is shown too.
    const bool isTicket = StockItemDB::Get().FindDef(kind);
    _currFeeUi->SetActive(isTicket);
    if (isTicket) {
        _currFeeIcon->SetSpriteName("BossTicketA");
        _currFeeLb->SetText(Format("{0}", IItemManager::Get().GetStackItemQuantity(kind)));
    }
    // An empty sprite name leaves the icon as it was.
    if (const std::string_view sprite = isTicket ? "BossTicketA" : StageUtil::GetEntranceFeeSpriteName(kind); !sprite.empty())
        _feeIcon->SetSpriteName(sprite);
    _feeLb->SetText(Format("{0}", StageUtil::CalcRequiredStamina(*_stageDef)));
}

// ---- Whether he may enter ----

std::string BattleReadyPopupUi::FindLockReason() const
{
    // An empty result means that the stage is open, which UpdateLock relies on. The level is
    // tested before the previous stage, so a player who lacks both is told of the level first.
    if (Switches().contentsUnlock)
        return {};
    const ChapterDef* chapter = ChapterDB::Get().FindDef(StageId(_stageDef->id).GetChapterNo());
    // The stored level is one below the number it is compared with: for a required 10, lv 9 passes
    // and lv 8 is refused. A chapter that is not found locks nothing.
    if (chapter && IPlayerManager::Get().GetPlayerData().lv + 1 < chapter->playerLvs[0])
        return Tr("군단레벨_경고", chapter->playerLvs[0]);
    const auto isCleared = [](int stageId) { return IWorldManager::Get().GetStage(stageId)->clearCount > 0; };
    // The -1 has to be tested first, as it is no stage to look up. A stage once cleared stays open
    // even if the one before it is not cleared.
    if (_stageDef->prevStageId == -1 || isCleared(_stageDef->id) || isCleared(_stageDef->prevStageId))
        return {};
    const StageId previous = _stageDef->prevStageId;
    return Tr<GuideLocalDB>("잠금설명_스테이지_{0}완료시_개방",
        Format("{0}-{1}", StageUtil::ToSmallStageNo(previous.GetChapterNo()), previous.GetStageNo()));
}

void BattleReadyPopupUi::UpdateLock()
{
    const std::string reason = FindLockReason();
    _battleReadyBt->SetClickMsgForDiabledState(reason);
    _battleReadyBt->SetButtonEnabled(reason.empty());
    _battleReadyBtLockImg->SetActive(!reason.empty());
}

// ---- On to the party ----

void BattleReadyPopupUi::DoBattleStart()
{
    using enum BattleStreakCancelReason;
    // Entries come before the fee, so nobody is offered stamina for a stage that has no entries
    // left today.
    if (!readyrules::HasEntriesLeft(*_stageDef))
        return readyrules::Refuse(DailyLimit, true, Tr("입장횟수_초과"));
    if (Switches().dungeonFree || StageUtil::GetCurrStamina(*_stageDef) >= StageUtil::CalcRequiredStamina(*_stageDef))
        return GoToParty();
    if (_stageDef->feeKind() == EntranceFeeType::Food)
        OfferStamina();
}

void BattleReadyPopupUi::OfferStamina()
{
    // Any button but Ok ends a streak. After Ok only a running streak goes on by itself; otherwise
    // the popup stays open and the player starts again.
    const auto goOn = [this](const UiResult& result) {
        if (result.btId != ButtonId::Ok)
            BattleStreakStatus::TryStop(BattleStreakCancelReason::LackOfStemina, false);
        else if (BattleStreakStatus::IsProgressing())
            GoToParty();
    };
    Open(ChargeStaminaUiParam{.customTitle = Tr("연속전투확인창_타이틀"),
             .customMsg = Tr("행동력_부족") + "\\n" + Tr("크리스탈를_행동력으로")},
        goOn);
}

void BattleReadyPopupUi::GoToParty()
{
    // Copied before Close, since the popup's parameter should not be relied on afterwards.
    const StageId stageId = _uiParam->stageId;
    Close();
    readyrules::OpenParty(CharacterPartyType::Default, stageId);
}

void BattleReadyPopupUi::OnClickPlusBt()
{
    // Tests limit, switch and entries again, because the button shown may date from the last tick.
    if (_stageDef->dailyLimit != -1 && !Switches().contentsUnlock && StageUtil::CountEntriesLeft(*_stageDef) == 0)
        StageUtil::CheckResetCountDungeon(*_stageDef);
}

// For developers: the stage is won without a fight.
void BattleReadyPopupUi::WinAtOnce(int clearPoint)
{
    // Needs the developer switch, and refuses client types that come after
    // CLIENT_TYPE_PUBLISHER_QA in the enum.
    if (!Switches().useFastVictory || FrontInfo::remotedClientType > ClientType::CLIENT_TYPE_PUBLISHER_QA)
        return;
    const StageId stageId = _uiParam->stageId;
    // The exit is sent only once the entry has been answered. By then this method has returned, so
    // stageId and clearPoint are captured by copy. The popup closes on the second answer, after
    // the chapter map, if it is the current screen, has been told to refresh.
    talk::Send(*this, NetEnterBattle(stageId, CharacterPartyType::Default), [=, this](const EnterStageResult&) {
        talk::Send(*this, NetExitBattle(VictoryType::Win, stageId, clearPoint, nullptr), [this](const ExitStageResult&) {
            const Ref<UiCtrl> map = GuiManager::Get().GetCurrMainUi();
            if (map && map->uiId == UiId::ChapterMapMainUi)
                map->SetNeedRefresh();
            Close();
        });
    });
}
