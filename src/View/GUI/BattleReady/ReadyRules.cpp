/*
 * Holds the checks and steps that screens share before a battle: opening the party screen for a
 * stage, refusing a start, and testing for room in the bag and entries left. Refusals go to the
 * battle streak first, so a repeating battle stops along with them.
 */
#include "View/GUI/BattleReady/ReadyRules.h"

#include "DB/I18N.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Popups/MsgBoxUi.h"

void readyrules::OpenParty(int partyType, StageId stageId)
{
    UiCtrl::GoTo(PartySettingUiParam{.targetPartyType = partyType, .battleCtx = std::make_shared<BattleContext>(stageId)});
}

void readyrules::Refuse(BattleStreakCancelReason reason, bool streakTells, std::string_view text)
{
    if (!BattleStreakStatus::TryStop(reason, streakTells))
        talk::Toast(text);
}

bool readyrules::IsBagFull()
{
    // While the bag is still locked, a full one does not hold up the battle.
    if (IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_Bagage))
        return false;
    const IItemManager& items = IItemManager::Get();
    // One full part is enough. Reaching the size counts as full: 100 of 100 is, 99 is not.
    const bool isGearFull = items.GetInventoryItemCnt(ItemType::Gear, false) >= items.GetGearInventorySize();
    const bool isJewelFull = items.GetInventoryItemCnt(ItemType::Jewel, false) >= items.GetJewelInventorySize();
    if (!isGearFull && !isJewelFull)
        return false;
    BattleStreakStatus::Cancel(BattleStreakCancelReason::InventoryFull);
    talk::ShowBox("", Tr("가방이_가득_찼습니다"), MsgBoxType::OkCancel, {Tr("가방"), Tr("확인")})
        ->SetResultCb([isGearFull](const UiResult& result) {
            constexpr int gearPage = 43, jewelPage = 44;
            // When both are full, the gear page opens first.
            if (result.btId != ButtonId::Cancel)
                IShortcutManager::Get().GoToInventoryUi(isGearFull ? gearPage : jewelPage);
        });
    return true;
}

bool readyrules::HasEntriesLeft(const StageDef& stage)
{
    // A limit of -1 means none, so the entries are not counted then.
    return StageUtil::GetDungeonEntranceDailyLimit(stage) == -1 || StageUtil::CountEntriesLeft(stage) > 0
        || DeveloperConfig::Get().misc.dungeonFree;
}
