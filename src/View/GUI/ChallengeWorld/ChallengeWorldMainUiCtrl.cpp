/*
 * Leads from the challenge screen to the single ways to fight. When the screen opens, OnInit has
 * the listed buttons set their names and locks. A click then either tells why the button is locked
 * or opens the popup or screen for its type.
 */
#include "View/GUI/ChallengeWorld/ChallengeWorldMainUiCtrl.h"

#include "DB/ConstraintDB.h"
#include "DB/I18N.h"
#include "DB/SpecialLobbyDB.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IScreens.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/BattleReadyParams.h"
#include "View/GUI/Controls/Locker.h"
#include "View/GUI/MonsterRush/MonsterRushParams.h"
#include "View/Util/GameViewUtil.h"

COMPONENT(ChallangeMapButton)
COMPONENT(ChallengeWorldMainUiCtrl)

using enum SpecialLobbyType;

static std::string GetName(SpecialLobbyType type)
{
    switch (type) {
    case WeeklyDungeon: return Tr("거울의_전당");
    case LostTower: return Tr("무한던전");
    case Arena: return Tr("투기장");
    case Elemental: return Tr("원소의_고원");
    default: break;
    }
    // The type's number is the id in the table, so the two must agree. A type without an entry
    // gets an empty name.
    const SpecialLobbyDef* lobby = SpecialLobbyDB::Get().FindDef(int(type));
    return lobby ? lobby->Name() : "";
}

static ButtonType GetLock(SpecialLobbyType type)
{
    using enum ButtonType;
    // Indexed by the type's number, so the order must follow SpecialLobbyType. The ten entries
    // cover 0 to 9; a further type needs one here too.
    static constexpr ButtonType locks[] = {BT_Unknow, LBT_Tower, LBT_Tower2, LBT_Tower3, LBT_Tower4, LBT_Tower5,
        LBT_WeeklyDungeon, LBT_Abyss, LBT_Arena, LBT_Elemental};
    return type == None ? BT_Unknow : locks[int(type)];
}

void ChallangeMapButton::Setup()
{
    _stageLabel->SetText(GetName(_specialLobbyType));
    // Set first, because the lock check below and the reason given in OnButtonClick both go by it.
    _locker->_buttonType = GetLock(_specialLobbyType);
    // With contentsUnlock on, the lock stays hidden and the manager is not asked.
    _locker->SetShown(
        !DeveloperConfig::Get().misc.contentsUnlock && IContentsLockManager::Get().IsLockedByBtnId(_locker->_buttonType));
}

void ChallangeMapButton::OnButtonClick()
{
    if (_locker->IsLocked()) {
        // Without a matching constraint the toast is empty, but the button still leads nowhere.
        const ConstraintDef* reason = IContentsLockManager::Get().GetConstraintDef(int(_locker->_buttonType), 0);
        return talk::Toast(reason ? reason->Desc() : "");
    }
    switch (_specialLobbyType) {
    case None: return;
    case WeeklyDungeon: return IScreens::Get().ShowPopup(UiId::WDBattleReadyPopupUi, WDBattleReadyPopupUiParam{});
    case LostTower: return IShortcutManager::Get().GoToLostInAbyssUi(ShortcutIndexer::lostInAbyss);
    case Arena: return IShortcutManager::Get().GoToArenaUi(ShortcutIndexer::battleField);
    case Elemental: return UiCtrl::GoTo(UiId::ElementalPlateauMainUi);
    default:
        // Types without a case of their own share the popup below, told apart by id. The monster
        // rush joins them unless the layout sets _showsEntry.
        if (_specialLobbyType == MonsterRush && _showsEntry)
            return IScreens::Get().ShowPopup(UiId::MonsterRushReadyPopupUi, MonsterRushReadyPopupUiParam{});
        return IScreens::Get().ShowPopup(
            UiId::SDBattleReadyPopupUi, SDBattleReadyPopupUiParam{._specialLobbyId = int(_specialLobbyType)});
    }
}

void ChallengeWorldMainUiCtrl::OnClickTower() { UiCtrl::GoTo(UiId::TowerMainUi); }

void ChallengeWorldMainUiCtrl::OnInit()
{
    // A button missing from this list gets neither name nor lock here.
    for (const Ref<ChallangeMapButton>& button : _challangeMapButtonList)
        button->Setup();
}

std::optional<DashboardModification> ChallengeWorldMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("도전"), .layout = DashboardLayoutType::Worldmap, .backFrameType = DashboardOpacity::SemiAlpha};
}
