#include "View/GUI/Tooltip/StatueItemTooltipUi.h"

#include "DB/StatueItemDB.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/UISmartButton.h"

#include <algorithm>

COMPONENT(StatueSlotUiCtrl)
COMPONENT(StatueItemTooltipUiCtrl)

void StatueItemTooltipUiCtrl::ShowTooltip(const StatueItemDef& statue, UIWidget& clicked)
{
    if (Instance)
        Instance->Close();
    if (!UISmartButton::pressingButton)
        return;
    const Ref<UiCtrl> tooltip =
        GuiManager::Get().ShowPopup(StatueItemTooltipUiParam{.statueDef = &statue, .clickedWidget = clicked});
    const Ref<UIPanel> panel = tooltip ? tooltip->GetObject().Get<UIPanel>() : nullptr;
    if (const UIPanel* below = UIPanel::Find(clicked.GetObject()); panel && below)
        panel->Raise(below->GetDepth() + 1 - panel->GetDepth());
}

void StatueItemTooltipUiCtrl::OnTest()
{
    SetUiParam(StatueItemTooltipUiParam{.statueDef = StatueItemDB::Inst().GetAllDefs().front()});
}

void StatueItemTooltipUiCtrl::OnInit()
{
    Instance = this;
    _title->SetText(Format("[ff8844]{0} [ff4444]", _uiParam->statueDef->Name()));
    _desc->SetText(_uiParam->statueDef->Desc());
    Place();
}

// Its upper left corner, above the icon as far as the screen allows.
void StatueItemTooltipUiCtrl::Place()
{
    const Ref<UIRoot> root = UIRoot::First();
    const Object* parent = GetObject().GetParent();
    if (!root || !parent || !_uiParam->clickedWidget)
        return;
    const Vec3 middle = parent->ToLocal(root->GetObject().GetPosition());
    const UIBounds frame = UIBounds::Of(*_backframe, &GetObject()), icon = UIBounds::Of(*_uiParam->clickedWidget, parent);
    const Vec3 size = frame.GetSize();
    const Vec2 half = UIRoot::GetScreenSize() * 0.5f;
    const float x = std::max(middle.x - half.x, std::min(icon.min.x, middle.x + half.x - size.x));
    const float y =
        std::max(middle.y - half.y - size.y, std::min(icon.max.y + size.y + _uiParam->spaceWithIcon, middle.y + half.y));
    GetObject().SetLocalPosition({x - frame.min.x, y - frame.max.y, 0});
}

void StatueItemTooltipUiCtrl::OnClose()
{
    _fastReOpen.OnClosed();
    Instance = nullptr;
}
