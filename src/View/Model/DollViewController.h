#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Component.h"
#include "Ports/IDollViewController.h"
#include "View/Model/IModel.h"

class CharacterModel;

// A little stage with one model, filmed into a texture that screens show as a picture.
class DollViewController : public Component, public IDollViewController {
public:
    static constexpr int RenderTargetSize = 512;
    static Ref<DollViewController> Find();    // the one that all screens share

    TextureRef renderTex;
    Event<> onModelChanged;    // another one is about to come

    void SetModel(Ref<IModel> model);
    Ref<CharacterModel> LoadCharacterModel(int charId);
    void ClearModel(bool enableCamera);    // true: shows the empty stage
    Ref<IModel> GetCurrModel() const { return _model; }
    void ShowGround(bool isShown);
    void SetYaw(float yaw);    // degrees

    void PlayAnim(AnimatorParamId trigger, AnyRef playOwner);
    AnyRef GetPlayOwner() const { return _playOwner; }    // who asked for the last motion

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void DimScene();
    void RestoreScene();
    void UpdateCameraPos();

    Ref<Object> _root, _modelPivot;
    Ref<Camera> _camera;
    Ref<Object> _ground;
    Ref<IModel> _model;
    AnyRef _playOwner;
    float _yaw = 0;

    // What the scene had before a model was shown, and which scene it was.
    bool _renderSettingSaved = false, _prevFog = false;
    Color _prevAmbient;
    AnyRef _dimmedScene;
    FIELDS_ON(DollViewController, Component, _root, _modelPivot, _camera)
    MAYBE(DollViewController, _ground)
};
