/*
 * Builds and finds a root for interface things in the 3D world and moves object trees below it.
 * CreateUI3DTree makes the root with its panel and camera unless one is found; CreateUI needs that
 * root and doesn't make it. It passes the topmost parent of the given object to PutBelow, which
 * returns the panel that the tree now belongs to.
 */
#include "View/Util/UI3DRoot.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Common/Layers.h"
#include "View/Camera/CameraUtil.h"

COMPONENT(UI3DRoot)

Ref<UI3DRoot> UI3DRootUtil::FindUI3DRoot() { return UI3DRoot::Instance ? UI3DRoot::Instance : world::First<UI3DRoot>(); }

static void AddCamera(Object& root)
{
    const Ref<Object> object = world::Create("MainCamera for UI3D", &root);
    object->tag = Tags::MainCamera;
    object->SetLocalPosition({0, 300, -300});
    object->SetLocalRotation(Quat::Euler({60, 0, 0}));

    Camera& camera = object->Add<Camera>();
    camera.clearMode = ClearMode::Color;
    camera.background = {0, 0, 0, 1};
    camera.layerMask = LayerMasks::Default | LayerMasks::UI3D | LayerMasks::TransparentFX;
    camera.depth = CameraDepth::WorldUiCamera;
    camera.nearPlane = 0.1f;
    camera.farPlane = 1000;
    camera.fieldOfView = 35;

    UICamera& events = object->Add<UICamera>();
    events.eventType = UICamera::EventType::UI3D;
    // The camera draws three layers, but events are limited to this one.
    events.eventMask = LayerMasks::UI3D;
}

bool UI3DRootUtil::CreateUI3DTree()
{
    if (FindUI3DRoot())
        return false;
    const Ref<Object> root = world::Create("UI3DRoot");
    root->layer = Layers::UI3D;
    root->Add<UI3DRoot>();
    UIPanel& panel = root->Add<UIPanel>();
    panel.queueMode = QueueMode::StartAt;
    panel.startingRenderQueue = 3001;
    panel.SetDepth(3001);
    AddCamera(*root);
    return true;
}

Ref<UIPanel> UI3DRootUtil::CreateUI(Ref<Object> trans, int layer)
{
    if (layer != Layers::UI3D) {
        QvDebug::Error("UI3D 레이어가 아닙니다");
        return {};
    }
    const Ref<UI3DRoot> root = FindUI3DRoot();
    if (!root) {
        QvDebug::Error("UI3DRoot 오브젝트를 찾을 수 없습니다");
        return {};
    }
    const Ref<UIPanel> panel = root->GetObject().FindDown<UIPanel>(true);
    if (!trans || !panel)
        return {};
    Object* top = trans.Get();
    while (top->GetParent())
        top = top->GetParent();
    return PutBelow(*panel, *top);
}

Ref<UIPanel> UI3DRootUtil::PutBelow(UIPanel& panel, Object& top)
{
    Object& host = panel.GetObject();
    // Host and top lie on one branch here, so hanging top below host would close a circle. This
    // happens when an object already below the root is passed again: its topmost parent is then
    // above the panel or is the panel's object.
    if (&host == &top || host.IsBelow(top) || top.IsBelow(host))
        return Ref<UIPanel>(top.Add<UIPanel>());
    top.SetParent(&host);
    // Scale and position are relative to the parent, so they are set after it has changed.
    top.SetLocalScale({1, 1, 1});
    top.SetLocalPosition({});
    for (Object* child : host.GetChildren())
        child->SetLayerDeep(host.layer);
    return panel;
}
