/*
 * Builds the object tree that the client lives in, and finds or fills the interface in it.
 * CreateMainFrameTree makes the main frame first, because that subscribes to the facility reports,
 * then the interface, the network and the remaining facilities. Types that may be absent are
 * looked up by name, and the report of an absent one is sent in its place, so the start does not
 * wait for it. GetUIRoot and CreateUI build the tree on demand, so callers need not know whether
 * it stands.
 */
#include "App/MainframeUtil.h"

#include "App/MainFrame.h"
#include "App/SceneLoadingManager.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Scene/PathDefinitions.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Common/Layers.h"
#include "Logic/GameCommon.h"
#include "Net/NetManager.h"
#include "Protocol/NetBehaviour.h"
#include "View/Camera/CameraUtil.h"
#include "View/Util/UI3DRoot.h"

#include <algorithm>

using Flags = MainFrameFacilityFlags;

// Each name serves as both component type and object name, and the objects are made in this order.
// The flag is what AddFacility reports for a type that is absent; the empty one of SfxManager adds
// no bit, so the start never waits for it.
static constexpr std::pair<std::string_view, Flags> facilities[] = {{"ClockManager", Flags::ClockMgr}, {"SfxManager", {}},
    {"SfxPoolManager", Flags::SfxPoolManager}, {"AssetBundleLoadModule", Flags::AssetBundleLoadModule},
    {"ResolutionManager", Flags::ResolutionMgr}};

// Hears every click on the interface.
class UserInputHandler : public Component {
public:
    void OnEnabled() override { UICamera::onClick.Add<&UserInputHandler::OnClickWithGo>(this); }
    void OnDisabled() override { UICamera::onClick.Remove<&UserInputHandler::OnClickWithGo>(this); }

private:
    void OnClickWithGo(Object*) {}
    FIELDS_ON(UserInputHandler, Component)
};
COMPONENT(UserInputHandler)

static Ref<Component> AddByName(Object& object, std::string_view type)
{
    const ComponentType* known = FindComponentType(type);
    return known ? &object.Add(*known) : nullptr;
}

// Nobody waits for a facility that this build does not have.
static void AddFacility(Object& object, std::string_view type, Flags flag)
{
    // Without this report the main frame's flags would never be complete. A facility that exists
    // is left to report itself.
    if (!AddByName(object, type))
        MainFrameLink::onFacilityCreated(flag);
}

static Object& AddObject(std::string_view name, Object& parent) { return *world::Create(name, &parent); }

static void AddCameras(Object& mainFrame, Object& uiRoot, int uiLayer)
{
    Camera& clearing = AddObject("ClearCamera", mainFrame).Add<Camera>();
    clearing.clearMode = ClearMode::Color;
    // Draws no layer at all: this camera only fills the picture with its colour before the others
    // draw.
    clearing.layerMask = 0;
    clearing.depth = CameraDepth::ClearCamera;

    Object& object = AddObject("UiCamera", uiRoot);
    Camera& camera = object.Add<Camera>();
    camera.isOrthographic = true;
    // One bit per layer: if the layer were number 5, the mask would be 32.
    camera.layerMask = 1u << uiLayer;
    camera.depth = CameraDepth::UICamera;
    // Reaches to both sides of the interface's plane, so widgets moved a little forward or back
    // are not cut off.
    camera.nearPlane = -10;
    camera.farPlane = 10;
    UICamera& touches = object.Add<UICamera>();
    // Touches meet only the layer that this camera draws.
    touches.eventMask = camera.layerMask;
    touches.hasWheel = !QvApplication::IsMobile();
    // So long a delay that tooltips do not appear in practice.
    touches.tooltipDelay = 9999999;
}

// Nameplates over the fighters. They wait until the battle's view wants them.
static void AddWorldSpaceUiDrawer(Object& uiRoot)
{
    Object& drawer = AddObject("WorldSpaceUiDrawer.", uiRoot);
    // Switched off before the components are added, so they do not begin to work while the object
    // is being put together.
    drawer.SetActive(false);
    UIPanel& panel = drawer.Add<UIPanel>();
    panel.queueMode = QueueMode::StartAt;
    panel.startingRenderQueue = 4000;
    // Higher than the 3000 of the root panel, in whose tree this one stands.
    panel.SetDepth(4000);
    AddByName(drawer, "WorldSpaceUIDrawManager");
}

static void AddInterface(Object& mainFrame, bool skillTestSceneMode)
{
    const int uiLayer = layers::Find("UI");
    Object& root = AddObject(PathDefinitions::UI_ROOT, mainFrame);
    // Set apart from the origin of the 3D world.
    root.SetPosition({0, -100, 0});
    root.layer = uiLayer;
    root.Add<UIRoot>();
    UIPanel& panel = root.Add<UIPanel>();
    panel.queueMode = QueueMode::StartAt;
    panel.SetDepth(3000);
    AddObject("DisabledUisRoot", root).SetActive(false);
    if (QvApplication::IsDevMode())
        AddObject("DeviceUTC", root).Add<UILabel>().SetEnabled(false);
    AddCameras(mainFrame, root, uiLayer);
    if (skillTestSceneMode)
        AddWorldSpaceUiDrawer(root);
    // Has to come before GuiManager is added at the end, since that looks for these slots.
    for (const char* slot : {PathDefinitions::UI_SLOT, "UiSfxSlot", "SystemUiSlot"})
        AddObject(slot, root);
    AddObject("SFX Root", mainFrame);
    root.Add<UserInputHandler>();
    AddFacility(root, "GuiManager", Flags::GuiMgr);    // finds its slots below it
}

static void AddNetwork(Object& mainFrame)
{
    Object& object = AddObject("NetManager", mainFrame);
    // Inactive while the components are added, so that neither starts before the other is there.
    // Afterwards only the client application type switches the object on.
    object.SetActive(false);
    object.Add<NetManager>();
    object.Add<NetBehaviour>();
    object.SetActive(GameCommon::appType == AppType::Client);
}

bool MainframeUtil::CreateMainFrameTree(bool skillTestSceneMode)
{
    // Either of the two counts as a finished tree, which makes repeated calls harmless. It also
    // means that skillTestSceneMode matters only in the call that builds.
    if (MainFrame::Instance || UIRoot::First())
        return false;
    Object& mainFrame = *world::Create(PathDefinitions::MAIN_FRAME);
    mainFrame.keepAcrossScenes = true;
    // Has to be the first component: it subscribes to the facility reports, and those sent before
    // that would be lost.
    mainFrame.Add<MainFrame>();
    mainFrame.Add<TimeSystem>();
    mainFrame.Add<SceneLoadingManager>();
    AddInterface(mainFrame, skillTestSceneMode);
    AddNetwork(mainFrame);
    for (const auto& [type, flag] : facilities)
        AddFacility(AddObject(type, mainFrame), type, flag);
    mainFrame.Add<AudioListener>();
    // Does nothing if the last report has already started PostInit. Otherwise PostInit runs now
    // and its assertion names the problem.
    MainFrame::Get().TryPostInit();
    return true;
}

// A root above the object wins whatever its layer; the layer decides only when there is none
// above. No root on that layer gives none.
Ref<UIRoot> MainframeUtil::GetUIRoot(Ref<Object> trans, int layer)
{
    CreateMainFrameTree(false);
    if (const Ref<UIRoot> above = trans ? trans->FindUp<UIRoot>() : nullptr)
        return above;
    const std::vector<Ref<UIRoot>> all = world::All<UIRoot>();
    const auto found = std::ranges::find(all, layer, [](const Ref<UIRoot>& root) { return root->GetObject().layer; });
    return found == all.end() ? nullptr : *found;
}

Ref<UIPanel> MainframeUtil::CreateUI(Ref<Object> trans, int layer)
{
    if (layer == Layers::UI3D)
        return UI3DRootUtil::CreateUI(trans, layer);
    if (layer != Layers::UI) {
        QvDebug::Error("UI 레이어가 아닙니다");
        return {};
    }
    const Ref<UIRoot> root = GetUIRoot(trans, layer);
    const Ref<UIPanel> panel = root ? root->GetObject().FindDown<UIPanel>(true) : nullptr;
    // Without an object this only answers the interface's panel, and nothing is moved.
    if (!trans || !panel)
        return panel;
    Object* top = trans.Get();
    // Climbs to the outermost ancestor but stops below the main frame, which must not be moved
    // itself. For a label in a window that has no parent, the window is what moves.
    while (top->GetParent() && !top->GetParent()->Get<MainFrame>())
        top = top->GetParent();
    return UI3DRootUtil::PutBelow(*panel, *top);
}

void MainframeUtil::SettingDevOption(bool enable)
{
    constexpr std::string_view name = "DevOptionOpenerPanel";
    const Ref<UIRoot> root = UIRoot::First();
    if (!root)
        return;
    // The child's name is the only record of whether the button exists, which is why a new one is
    // named right after it is made. Switching on twice makes no second button, and switching off
    // without one does nothing.
    const Ref<Object> opener = root->GetObject().FindChild(name);
    if (opener && !enable)
        world::DestroyNow(opener);
    else if (opener)
        opener->SetActive(true);
    else if (enable)
        QvUtil::InstantiatePrefab("GUI/DevOption/DevOptionOpenerPanel", root->GetObject(), true)->name = name;
}
