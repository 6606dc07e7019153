/*
 * Keeps one model on a small stage and films it into a texture. SetModel clears the stage, hangs
 * the new model under the pivot and aims the camera, and OnFrame keeps the picture's shape and the
 * model's layer right. In game the scene loses its fog and gets a dim ambient light while the
 * stage is in use, and ClearModel gives both back. Outside the game the camera stays where it is
 * and only the pivot turns.
 */
#include "View/Model/DollViewController.h"

#include "DB/CharacterDB.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/SceneLight.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Logic/Common/Layers.h"
#include "Ports/IMainFrame.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/HeroViewWithViewport.h"
#include "View/Model/ModelLoader.h"
#include "View/SceneManagers/SceneManager.h"

COMPONENT(DollViewController)

Ref<DollViewController> DollViewController::Find()
{
    const Ref<IDollViewController> shared = IMainFrame::Get().GetDollViewController();
    return dynamic_cast<DollViewController*>(shared.Get());
}

void DollViewController::OnCreated() { renderTex = std::make_shared<Texture>(RenderTargetSize, RenderTargetSize); }

void DollViewController::OnFirstFrame()
{
    if (isInGame)
        _camera->target = renderTex;
}

void DollViewController::OnDestroyed() { ClearModel(false); }

void DollViewController::OnFrame()
{
    // The picture is as wide as the screen's shape asks for.
    const float width = float(screen::Width()), height = float(screen::Height());
    // The height is given in widths and centred on tall screens: 900 by 1600 gives a height of
    // 0.5625 from 0.21875 up, 1600 by 900 gives 1.78 from 0. A screen of height 0 would divide by
    // zero.
    if (height > 0)
        _camera->viewport = {0, std::max(0.f, height - width) * 0.5f / height, 1, width / height};
    if (isInGame && _model)
        _model->ChangeLayer(Layers::Doll, true);
    if (isInGame)
        return;
    for (const Ref<IModel>& model : _modelPivot->FindAllDown<IModel>()) {
        if (const Ref<Collider> touched = model->GetObject().Get<Collider>())
            touched->SetEnabled(false);
        model->ChangeLayer(Layers::Doll, true);
    }
}

void DollViewController::SetModel(Ref<IModel> model)
{
    // This must come before DimScene: it restores the scene's light, so that the values saved next
    // are the scene's own and not the dimmed ones.
    ClearModel(false);
    // Listeners are called between the two models, when GetCurrModel returns none.
    onModelChanged();
    if (model) {
        model->ChangeLayer(Layers::Doll, true);
        model->GetObject().SetParent(_modelPivot.Get(), false);
        model->GetObject().SetLocalPosition({});
        model->GetObject().SetLocalRotation({});
        model->EnableAllRenderers(false);    // it has no pose yet
        // The model may be destroyed before the frame ends, so it is tested again inside.
        routines::EndOfFrame(this, [model] {
            if (model)
                model->EnableAllRenderers(true);
        });
    }
    _model = model;
    // The stage goes on before the camera is placed, because UpdateCameraPos does nothing while
    // the camera's object is inactive.
    _root->SetActive(true);
    UpdateCameraPos();
    if (isInGame)
        DimScene();
}

Ref<CharacterModel> DollViewController::LoadCharacterModel(int charId)
{
    const Ref<CharacterModel> model = GameViewUtil::LoadModel(CharacterDB::Get().GetDef(charId).model);
    SetModel(model);
    return model;
}

void DollViewController::ClearModel(bool enableCamera)
{
    if (_model)
        world::Destroy(Ref<Object>(_model->GetObject()));
    _model = nullptr;
    if (_root)
        _root->SetActive(enableCamera);
    RestoreScene();
}

void DollViewController::DimScene()
{
    _renderSettingSaved = true;
    _dimmedScene = SceneManager::Instance;
    _prevFog = sceneLight.hasFog;
    _prevAmbient = sceneLight.ambient;
    sceneLight.hasFog = false;
    sceneLight.ambient = {0.2f, 0.2f, 0.2f, 1};
}

// A scene that has come meanwhile has light of its own.
void DollViewController::RestoreScene()
{
    if (_renderSettingSaved && _dimmedScene == AnyRef(SceneManager::Instance)) {
        sceneLight.hasFog = _prevFog;
        sceneLight.ambient = _prevAmbient;
    }
    // Cleared even if nothing was restored, so that a later ClearModel can't write stale light
    // into another scene.
    _renderSettingSaved = false;
}

void DollViewController::ShowGround(bool isShown)
{
    if (_ground)
        _ground->SetActive(isShown);
}

void DollViewController::SetYaw(float yaw)
{
    if (isInGame ? !_model : !_modelPivot->FindDown<IModel>())
        return;
    _yaw = yaw;
    UpdateCameraPos();
}

void DollViewController::UpdateCameraPos()
{
    if (!_model || !_camera->GetObject().IsActive())
        return;
    _modelPivot->SetLocalRotation(Quat::AngleAxis(_yaw, {0, 1, 0}));
    if (!isInGame)
        return;
    // Zoom 1 and pelvis 0 ask for the full close look at an upright figure, measured in the space
    // of the root.
    const auto param = HeroViewWithViewport::GetCameraParam(*_model, *_root, 1, 0);
    _camera->GetObject().SetLocalPosition(param.pos);
    _camera->GetObject().SetLocalRotation(param.rot);
    _camera->fieldOfView = param.fov;
}

void DollViewController::PlayAnim(AnimatorParamId trigger, AnyRef playOwner)
{
    if (_model && _model->animator)
        _model->animator->SetTrigger(AnimKey(trigger));
    // Noted even when there is no model to move, so it names the last one who asked, not the last
    // motion that was seen.
    _playOwner = playOwner;
}
