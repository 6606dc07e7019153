/*
 * Drives the row that sweeps a stage. DoInit sets the captions and the handler for results, and
 * DoUpdate sets the stage, the party and the count of the second button; it has to run before a
 * click, because the click path reads _stageDef. A click goes through TrySweep, which checks costs
 * with TryPay and opens the confirmation, and on Ok to Sweep, which sends the command. The result
 * goes to the custom handler or to ShowResult.
 */
#include "View/GUI/BattleRush/BattleSweepCmdUi.h"

#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Entity/Home.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IScreens.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/ReadyRules.h"

COMPONENT(BattleSweepCmdUi)

static int CountTickets() { return IItemManager::Get().GetStackItemQuantity(GameConst::BattleSweepItemId); }

void BattleSweepCmdUi::DoInit(bool isResweeping, OnSweepResult customSweepResultHandler)
{
    _isResweeping = isResweeping;
    _customSweepResultHandler = std::move(customSweepResultHandler);
    // DoUpdate rewrites only the other caption, so this one is set here for good.
    _sweepBt->SetText(GetCaption(1));
    _sweep10Bt->SetText(GetCaption(_multiSweepCnt));
}

std::string BattleSweepCmdUi::GetCaption(int count) const { return Tr(_isResweeping ? "다시_소탕_{0}회" : "소탕_{0}회", count); }

// Possible is what can be swept now, most is what a full day or the repeat limit would allow. A
// normal stage with a daily limit of 5 and 2 entries left gives 2 and 5, if the repeat limit is no
// lower.
BattleSweepCmdUi::Counts BattleSweepCmdUi::CountSweeps() const
{
    Counts counts{GameConst::MaxSweepRepeatCnt, GameConst::MaxSweepRepeatCnt};
    switch (_stageDef->type) {
    case StageType::Normal: break;
    case StageType::Boss: counts.possible = std::min(StageUtil::GetBossTicketCnt(), counts.most); break;
    case StageType::Special:
    case StageType::Weekly: counts.possible = counts.most = StageUtil::GetDungeonEntranceDailyLimit(*_stageDef); break;
    // Leaves possible at 0, which DoUpdate takes as an unknown type. The lower bound of 1 further
    // down is not reached.
    default: return {};
    }
    if (const int limit = StageUtil::GetDungeonEntranceDailyLimit(*_stageDef); limit != -1) {
        counts.possible = std::min(counts.possible, StageUtil::CountEntriesLeft(*_stageDef));
        counts.most = std::min(counts.most, limit);
    }
    // With no entries left it is still 1, so a click on the single sweep gets as far as TryPay,
    // which tells the player what is missing.
    counts.possible = std::max(counts.possible, 1);
    return counts;
}

void BattleSweepCmdUi::DoUpdate(const StageDef& stage, int partyType)
{
    _stageDef = &stage;
    _partyType = partyType;
    const Counts counts = CountSweeps();
    if (!counts.possible)
        return QvDebug::Error(Format("Wrong type:{0}", int(stage.type)));
    _multiSweepCnt = counts.possible;
    // If just one sweep is possible, both buttons would do the same. The second is then disabled
    // below and names the larger count instead.
    _sweep10Bt->SetText(GetCaption(_multiSweepCnt > 1 ? _multiSweepCnt : counts.most));

    const bool canSweep = IWorldManager::Get().GetStage(stage.id)->clearGrade == 3 && stage.sweepOff == 0;
    SetActive(canSweep);
    if (!canSweep)
        return;
    _sweepItemIcon->SetSpriteName("Rush_Icon");
    _sweepItemCnt->SetText(I18N::Number(CountTickets()));
    _sweep10Bt->SetButtonEnabled(_multiSweepCnt != 1);
}

void BattleSweepCmdUi::SetMenuEnabled(bool enabled)
{
    _sweepBt->SetButtonEnabled(enabled);
    // Repeats the test from DoUpdate, so that enabling the menu does not wake a button with
    // nothing more to offer. Call this after DoUpdate, which sets the same button without knowing
    // whether the menu is locked.
    _sweep10Bt->SetButtonEnabled(enabled && _multiSweepCnt != 1);
    _sweepItemCnt->SetAlpha(enabled ? 1 : 0.4f);
    _sweepItemIcon->SetAlpha(enabled ? 1 : 0.4f);
}

// ---- One sweep ----

bool BattleSweepCmdUi::TryPay(int count, int cost) const
{
    // Checks entries, then the fee, then tickets, and stops at the first shortage with its own
    // prompt. Nothing is deducted here.
    if (!readyrules::HasEntriesLeft(*_stageDef)) {
        StageUtil::CheckResetCountDungeon(*_stageDef);
        return false;
    }
    const bool paysEntries = StageUtil::IsSpecialTypeLike(_stageDef->type);
    if ((paysEntries ? StageUtil::CountEntriesLeft(*_stageDef) : StageUtil::GetCurrStamina(*_stageDef)) < cost) {
        switch (_stageDef->feeKind()) {
        case EntranceFeeType::Food: IScreens::Get().GoToPurchaseStamina(); break;
        case EntranceFeeType::SpecialDungeon: StageUtil::CheckResetCountDungeon(*_stageDef); break;
        case EntranceFeeType::BossTicket: IScreens::Get().GoToPurchaseBossTicket(); break;
        default: break;
        }
        return false;
    }
    if (CountTickets() < count) {
        IScreens::Get().GoToPurchaseSweepTicket();
        return false;
    }
    return true;
}

void BattleSweepCmdUi::TrySweep(int count)
{
    if (IsWaiting())
        return;
    // Special types pay in entries, one a sweep, others in stamina: 10 sweeps at 6 stamina cost
    // 60. TryPay compares the cost with the matching stock.
    const int cost = StageUtil::IsSpecialTypeLike(_stageDef->type) ? count : count * StageUtil::CalcRequiredStamina(*_stageDef);
    if (!TryPay(count, cost))
        return;
    if (IPartyManager::Get().GetParty(_partyType)->GetValidCharCnt() == 0)
        return talk::Toast(Tr("파티배치_없음"));
    if (_stageDef->type == StageType::Normal && readyrules::IsBagFull())
        return;
    Open(
        BattleSweepConfirmPopupUiParam{
            .repeat = count, .staminaType = _stageDef->feeKind(), .staminaCnt = cost, .ticketCnt = count},
        [this, count](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                Sweep(count);
        });
}

void BattleSweepCmdUi::Sweep(int count)
{
    const StageDef& stage = *_stageDef;
    // The confirmation may have stood open for a while since TryPay, so the entries are counted
    // again.
    if (stage.dailyLimit != -1 && StageUtil::CountEntriesLeft(stage) < 1) {
        if (StageUtil::IsSpecialTypeLike(stage.type) || stage.type == StageType::Boss)
            return StageUtil::CheckResetCountDungeon(stage);
        return talk::Toast(Tr("입장횟수_초과"));
    }
    const NetBattleSweep command(stage.id, count, true, _isResweeping, DeveloperConfig::Get().misc.dungeonFree);
    talk::Send(*this, command, [this](const SweepStageResult& result) {
        if (_customSweepResultHandler)
            _customSweepResultHandler(result);
        else
            ShowResult(result);
    });
}

void BattleSweepCmdUi::ShowResult(const SweepStageResult& result)
{
    // Stage and party go along, since the result popup can sweep the same stage again.
    Open(BattleSweepResultPopupUiParam{.rewardsList = result.defaultRewards,
        .extraRewards = result.extRewards,
        ._stageDef = _stageDef,
        .lootingItemId = LootingProgressStatus::GetLootingItemId(),
        ._partyType = _partyType});
}
