/*
 * Runs the tower screen, from which the player goes on to the special and the weekly dungeons. Its
 * entries come from serialized data; each asks the lock manager whether its button type is open.
 * OnInit draws the locks, OnEnableUI sets the red marks of the open entries, and a touch is told
 * apart by the id of the button.
 */
#include "DB/ConstraintDB.h"
#include "DB/I18N.h"
#include "Engine/Draw/Material.h"
#include "Engine/Ui/UITexture.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/SpecialDungeon/SpecialDungeonParams.h"

// One of the ways that begin at the tower.
struct TowerSubMenu {
    Ref<Object> _locker, _backgroundflag;
    Ref<UILabel> _minLv;
    ButtonType _buttonType{};
    Ref<UISmartButton> _button;    // its id is the entry's number

    bool IsOpen() const
    {
        // The developer switch comes first and opens every entry without asking the lock manager.
        return DeveloperConfig::Get().misc.contentsUnlock || !IContentsLockManager::Get().IsLockedByBtnId(_buttonType);
    }
    void ShowLock() const;
    FIELDS(TowerSubMenu, _locker, _backgroundflag, _minLv, _buttonType, _button)
};

// Leads to the special dungeons and to those of the week.
class Tower_MainUiCtrl : public UiCtrlT<TowerMainUiParam> {
public:
    void OnClickMenu();

    void OnInit() override;
    void OnEnableUI() override;
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("도전의_탑"), .layout = DashboardLayoutType::Worldmap};
    }

private:
    std::vector<TowerSubMenu> _towerSubMenu;
    FIELDS_ON(Tower_MainUiCtrl, UiCtrl, _towerSubMenu)
    METHODS(Tower_MainUiCtrl, OnClickMenu)
};
COMPONENT(Tower_MainUiCtrl)

void TowerSubMenu::ShowLock() const
{
    const bool isOpen = IsOpen();
    // An open entry needs no reason. A locked one may have none either, and then its level text
    // stays empty.
    const ConstraintDef* reason = isOpen ? nullptr : IContentsLockManager::Get().GetConstraintDef(int(_buttonType), 0);
    _locker->SetActive(!isOpen);
    _minLv->SetText(reason ? Format("Lv. {0}", reason->corpsLv) : "");
    _button->SetButtonEnabled(isOpen);
    // The search goes through the whole flag, so that each texture below it turns gray; null takes
    // the gray material away again.
    for (const Ref<UITexture>& texture : _backgroundflag->FindAllDown<UITexture>(true))
        texture->SetMaterial(isOpen ? nullptr : materials::Plain("QV Unlit/Gray"));
}

void Tower_MainUiCtrl::OnInit()
{
    for (const TowerSubMenu& entry : _towerSubMenu)
        entry.ShowLock();
}

void Tower_MainUiCtrl::OnEnableUI()
{
    const IWorldManager& world = IWorldManager::Get();
    for (const TowerSubMenu& entry : _towerSubMenu) {
        // A locked entry gets no mark, as its button cannot be pressed.
        if (!entry.IsOpen())
            continue;
        if (entry._buttonType == ButtonType::LBT_Tower)
            entry._button->ShowRedMark(world.HasSpecialDungeonRedmark());
        else if (entry._buttonType == ButtonType::LBT_WeeklyDungeon)
            entry._button->ShowRedMark(world.HasWeeklyDungeonRedmark());
    }
}

void Tower_MainUiCtrl::OnClickMenu()
{
    // The handler takes no argument and reads the button being pressed from a static, so it only
    // works as the answer to a press. The ids are compared as text; others lead nowhere.
    if (UISmartButton::current->_btId == "0")
        GoTo(UiId::SpecialDungeonUi);
    else if (UISmartButton::current->_btId == "1")
        GoTo(WeeklyDungeonUiParam{.isClickBigButton = true});
}
