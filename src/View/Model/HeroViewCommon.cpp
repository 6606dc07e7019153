/*
 * Does the shared work of the hero viewers: loading and destroying models, swapping the scene's
 * ambient light, stepping the camera aside and timing idle actions. OnEnabled and OnDisabled form
 * a pair, joined by the remembered scene id. A derived viewer keeps the models it gets from
 * LoadModel, destroys them itself and calls DoLobbyActionOccasionally from its own frame.
 */
#include "View/Model/HeroViewCommon.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIViewport.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Common/Layers.h"
#include "Ports/IMainFrame.h"
#include "View/Camera/WorldCameraUtil.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"
#include "View/SceneManagers/SceneManager.h"

void HeroViewCommon::OnCreated()
{
    WorldCameraUtil::ownerType = WorldCameraOwnerType::CharacterView;
    StartActionTimer();
}

void HeroViewCommon::StartActionTimer()
{
    RestartActionTimer();
    // A wait that was set replaces the random one at the start and after each LoadModel; the
    // rounds that follow are random.
    if (_initialActionTimer > 0)
        _actionTimer = _initialActionTimer;
}
void HeroViewCommon::RestartActionTimer() { _actionTimer = BattleRandom::GetFloat(10, 15); }

void HeroViewCommon::OnEnabled()
{
    IMainFrame::Get().HideWorldCamera(WorldCameraHideReason::HeroView);
    if (!SceneManager::Instance)
        return;
    SceneManager::Get().ApplySceneAmbientSetting(ViewSettings::Get().ambientSettings.portraitAmbient);
    // OnDisabled hands this id back, since another scene may have come by then.
    _sceneIdOnApplySceneAmbient = SceneManager::Get()._sceneId;
}

void HeroViewCommon::OnDisabled()
{
    IMainFrame::Get().RestoreWorldCamera(WorldCameraHideReason::HeroView);
    if (SceneManager::Instance)
        SceneManager::Get().RestoreSceneAmbientSetting(_sceneIdOnApplySceneAmbient);
}

Ref<CharacterModel> HeroViewCommon::LoadModel(int charId, Ref<Object> parent, const CostumeItemDef* costumeDef, float modelScale)
{
    // The last loaded model and its costume stay as they were.
    if (charId == 0)
        return {};
    _costumeDef = costumeDef;
    _loadedModel =
        GameViewUtil::LoadModel(CharacterDB::Get().GetDef(charId).model + (costumeDef ? costumeDef->varResSuffix : ""));
    Object& object = _loadedModel->GetObject();
    object.SetParent(parent.Get(), false);
    object.ResetLocalPlace();
    // The file's own scale is kept as a factor: 1.2 with a modelScale of 0.5 gives 0.6.
    object.SetLocalScale(Vec3{1, 1, 1} * (_loadedModel->originalScale * modelScale));
    _loadedModel->ChangeLayer(Layers::HeroView, true);
    StartActionTimer();
    return _loadedModel;
}

void HeroViewCommon::SetViewport(Ref<Object> topLeft, Ref<Object> bottomRight)
{
    const Ref<UIViewport> viewport = _camera ? _camera->GetObject().Get<UIViewport>() : nullptr;
    if (!viewport || !topLeft || !bottomRight)
        return;
    viewport->topLeft = topLeft;
    viewport->bottomRight = bottomRight;
}

Vec3 HeroViewCommon::GetStepAside(float distance) const
{
    const Ref<UIViewport> viewport = _camera->GetObject().Get<UIViewport>();
    if (!viewport || !viewport->fillsScreen)
        return {};
    // The tangent gives half the height seen at that distance, the aspect turns it into half the
    // width. At 60 degrees, aspect 2 and distance 10 that is about 11.5, so a middle of 0.25 steps
    // 2.9 aside.
    const float halfWidth = std::tan(_camera->fieldOfView / 2 * MathUtil::RadianPerDegree) * _camera->GetAspect() * distance;
    return {viewport->GetMiddle() * halfWidth, 0, 0};
}

void HeroViewCommon::DestroyModel(Ref<CharacterModel> model)
{
    if (model)
        world::Destroy(Ref<Object>(model->GetObject()));
}

void HeroViewCommon::Tint(CharacterModel& model) const
{
    const float power = _modelColorIntensity;
    model.SetColor({_modelColor.r * power, _modelColor.g * power, _modelColor.b * power, 1});
}

void HeroViewCommon::DoLobbyActionOccasionally(CharacterModel& model)
{
    if (!_enableIdleAction || !model.animator || _actionTimer <= 0)
        return;
    // Each call takes off a whole frame, so a viewer that calls this for three models in a frame
    // runs the timer down three times as fast.
    _actionTimer = std::max(0.f, _actionTimer - clocks.gameDelta);
    if (_actionTimer > 0)
        return;
    model.animator->SetTrigger(AnimKey(AnimatorParamId::DoLobbyAction));
    RestartActionTimer();
}
