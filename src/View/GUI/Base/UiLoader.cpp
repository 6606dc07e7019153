/*
 * Checks that a layout holds a UiCtrl, then clones it under a slot and hands back that screen,
 * which remembers the clone's root.
 */
#include "View/GUI/Base/UiLoader.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Log/QvDebug.h"
#include "View/GUI/Base/UiCtrl.h"

Ref<Object> UiLoader::FindLayout(std::string_view path)
{
    const Ref<Object> layout = layouts::Load(path);
    if (layout && layout->FindDown<UiCtrl>(true))
        return layout;
    QvDebug::Assert(false, std::string(layout ? "UiCtrl is missing: " : "Invalid prefabPath : ").append(path));
    return {};
}

// The layout must hold a UiCtrl, as FindLayout checks: the one found is used at once.
Ref<UiCtrl> UiLoader::Make(const Object& layout, Object& slot)
{
    const Ref<Object> object = world::Clone(layout, &slot);
    object->name = layout.name;
    object->SetLayerDeep(slot.layer);
    object->ResetLocalPlace();
    // The depth of a page counts from the screen that it is in.
    if (const Ref<UIPanel> panel = object->Get<UIPanel>(); panel && panel->GetDepth() < int(GuiLayer::_RootUi3D))
        panel->isInner = true;
    const Ref<UiCtrl> ui = object->FindDown<UiCtrl>(true);
    // The UiCtrl may sit below the root, so it is told the root too.
    ui->SetMadeObject(object);
    return ui;
}
