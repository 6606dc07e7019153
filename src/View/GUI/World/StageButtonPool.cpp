/*
 * Lends stage buttons to maps and takes them back, so that a new map can reuse what an earlier one
 * gave up. Two lists hold the idle buttons, normal stages apart from the others, because the two
 * kinds come from different layouts. Acquire takes a button from its list or instantiates one;
 * Release parks it under the root UI and puts it back.
 */
#include "View/GUI/World/StageButtonPool.h"

#include "DB/StageDB.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Session/ContentReset.h"
#include "View/GUI/Base/UiCtrl.h"

#include <utility>

using Buttons = std::vector<Ref<StageButton>>;
static Buttons normalButtons, otherButtons;

AT_START([] {
    ContentReset::parts[ContentReset::Screens].Add(&stagebuttons::DestroyAll);
    // At shutdown the lists only let go of their references; DestroyAll is the one that destroys
    // the objects.
    loop::onShutdown.Add([] {
        normalButtons.clear();
        otherButtons.clear();
    });
})

static bool IsNormal(const StageDef& stage) { return stage.type == StageType::Normal; }
static Buttons& PoolOf(const StageDef& stage) { return IsNormal(stage) ? normalButtons : otherButtons; }

Ref<StageButton> stagebuttons::Acquire(StageId stageId, Object& parent, Vec3 worldPosition)
{
    const StageDef& stage = StageDB::Get().GetDef(stageId);
    Buttons& pool = PoolOf(stage);
    // A reference may have gone empty while it waited, and back() must yield a live button.
    std::erase_if(pool, [](const Ref<StageButton>& button) { return !button; });
    Ref<StageButton> button;
    if (pool.empty()) {
        const char* layout = IsNormal(stage) ? "GUI/World/StageButton_Normal" : "GUI/World/StageButton_Boss";
        button = QvUtil::InstantiatePrefab(layout, Ref<Object>(parent))->FindDown<StageButton>(true);
    } else {
        button = pool.back();
        pool.pop_back();
    }
    Object& object = button->GetObject();
    object.SetParent(&parent, false);
    object.SetLayerDeep(parent.layer);
    // The reset has to come before SetPosition, whose result it would wipe out.
    object.ResetLocalPlace();
    object.SetPosition(worldPosition);
    button->Begin(stage, stageId);
    object.SetActive(true);
    return button;
}

void stagebuttons::Park(const Ref<Object>& object)
{
    constexpr std::string_view name = "WorldmapPool";
    if (!object || !UiCtrl::rootUiCtrl)
        return;
    Object& root = UiCtrl::rootUiCtrl->GetObject();
    Ref<Object> holder = root.FindChild(name);
    if (!holder)
        holder = world::Create(name, &root);
    object->SetActive(false);
    object->SetParent(holder.Get(), false);
}

void stagebuttons::Release(const Ref<StageButton>& button)
{
    if (!button)
        return;
    Park(button->GetObject());
    // The stage it last stood for picks the list, so it returns to its own kind of layout.
    PoolOf(button->GetDef()).push_back(button);
}

void stagebuttons::DestroyAll()
{
    for (Buttons* pool : {&normalButtons, &otherButtons})
        for (const Ref<StageButton>& button : std::exchange(*pool, {}))
            if (button)
                world::Destroy(button->GetObject());
}
