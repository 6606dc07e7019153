/*
 * Sets up a scene when it is loaded: the camera rig for battles, the main frame's tree if it is
 * not there yet, and then the manager that runs the scene. Init does the work exactly once, from
 * OnCreated or from OnFirstFrame, depending on whether the main frame has started. A scene without
 * a manager opens its main screen directly.
 */
#include "App/SceneConfig.h"

#include "App/MainFrame.h"
#include "App/MainframeUtil.h"
#include "Engine/Draw/SceneLight.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Ports/ISceneScreens.h"
#include "View/Camera/CameraController.h"
#include "View/Camera/CameraResolutionAnchor.h"
#include "View/Camera/CameraShaker.h"
#include "View/SceneManagers/SceneManager.h"

COMPONENT(SceneConfig)

Ref<Camera> SceneConfig::GetWorldCamera()
{
    if (!_worldCamera)
        _worldCamera = GetObject().FindDown<Camera>(true);
    return _worldCamera;
}

void SceneConfig::OnCreated()
{
    Instance = this;
    // Comes before Init, so the scene's manager finds the rig in place.
    if (_sceneId == SceneId::BattleScene || _sceneId == SceneId::SkillTestScene)
        FixCameraHierarchy();
    // In the first scene of a run the main frame has not started yet, so Init waits for
    // OnFirstFrame.
    if (MainFrame::Instance && MainFrame::Get().HasStarted())
        Init();
}

void SceneConfig::OnFirstFrame()
{
    QvDebug::Log("SceneConfig.Start");
    if (!_inited)
        Init();
    if (DeveloperConfig::Get().misc.useRealShadow)
        sceneLight.hasSoftShadows = true;
}

// A battle moves its camera by a rig above it.
void SceneConfig::FixCameraHierarchy()
{
    const Ref<Camera> camera = GetWorldCamera();
    if (!camera)
        return;
    Object& seen = camera->GetObject();
    if (const Ref<CameraShaker> shaker = seen.Get<CameraShaker>())
        world::Destroy(Ref<Component>(shaker));
    Object& rig = *world::Create("CameraController", seen.GetParent());
    // The rig takes over the camera's place under the same parent, so it stands where the camera
    // stood. MainFrame::GetWorldCameraController relies on the rig being the camera's direct
    // parent.
    rig.SetLocalPosition(seen.GetLocalPosition());
    rig.SetLocalRotation(seen.GetLocalRotation());
    rig.SetLocalScale(seen.GetLocalScale());
    rig.Add<CameraController>()._targetCamera = seen;
    seen.SetParent(&rig);
    if (_sceneId == SceneId::BattleScene)
        seen.Add<CameraResolutionAnchor>()._type = CameraResolutionType::Battle;
}

// Managers are looked up by name, so a build may lack one. That gives null, just as for a scene
// that is not in the table.
static const ComponentType* FindManagerType(SceneId id)
{
    static constexpr std::pair<SceneId, std::string_view> managers[] = {{SceneId::TitleSceneDev, "TitleSceneManager"},
        {SceneId::TitleSceneLive, "TitleSceneManager"}, {SceneId::HomeScene, "HomeSceneManager"},
        {SceneId::BattleScene, "BattleSceneManager"}, {SceneId::GuildwarScene, "GuildwarSceneManager"},
        {SceneId::SkillTestScene, "SkillTestSceneManager"}};
    for (const auto& [scene, type] : managers)
        if (scene == id)
            return FindComponentType(type);
    return nullptr;
}

void SceneConfig::Init()
{
    // Set first, so OnFirstFrame does not run this again.
    _inited = true;
    // Leaves a standing tree alone, so only the scene that comes first really builds it.
    MainframeUtil::CreateMainFrameTree(_sceneId == SceneId::SkillTestScene);
    if (!FrontInfo::HasSetOnlineMode() && QvUtil::CanStartOfflineMode())
        FrontInfo::SetOnlineMode(false);
    if (const ComponentType* type = FindManagerType(_sceneId)) {
        Object& object = *world::Create(type->info->name, &MainFrame::Get().GetObject());
        // The cast is unchecked: each type named in FindManagerType has to derive from
        // SceneManager.
        auto& manager = static_cast<SceneManager&>(object.Add(*type));
        // These fields are filled after Add, so code of the manager that runs during Add does not
        // see them yet.
        manager._sceneId = _sceneId;
        manager._sceneDataBase = GetObject().Get<SceneData>();
        manager._mainUiId = _mainUi;
    } else if (_mainUi != UiId::Invalid) {
        ISceneScreens::Get().LoadMainUi(_mainUi, SceneId::None);
    }
}
