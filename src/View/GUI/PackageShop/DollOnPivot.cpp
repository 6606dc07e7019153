/*
 * Puts a figure on a pivot in place of whatever stood there, scales it and lifts it above the
 * panel it belongs to. The pivot is emptied first, even if no new model is found, so a repeated
 * call doesn't pile up figures.
 */
#include "View/GUI/PackageShop/DollOnPivot.h"

#include "Engine/Data/Assets.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Files/ResourcesPath.h"
#include "View/Model/DollModel.h"

void ShowDoll(Object& pivot, std::string_view name)
{
    constexpr int abovePanel = 50;
    constexpr float size = 0.62f;    // of the one who talks over the whole screen
    for (Object* before : pivot.GetChildren())
        world::Destroy(before);
    const std::string path = ResourcesPath::dialogDollModelRootDir + name;
    // An empty name is refused before the path is looked up, as the path would then be the bare
    // root.
    const Ref<Object> made = !name.empty() && assets::Exists(path) ? QvUtil::InstantiatePrefab(path, pivot, true) : nullptr;
    const Ref<UIPanel> panel = pivot.FindUp<UIPanel>();
    if (made)
        made->SetLocalScale({size, size, size});
    // A higher queue is drawn later: a panel at 3000 puts the figure at 3050.
    if (made && panel)
        made->Get<DollModel>()->SetRenderQueue(panel->GetRenderQueue() + abovePanel);
}
