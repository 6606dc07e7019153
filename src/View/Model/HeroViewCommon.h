#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Draw/Camera.h"

class CharacterModel;
enum class SceneId : int;
struct CostumeItemDef;

// What all viewers share that show heroes on a screen: while one is enabled, the 3D world is hidden and light falls as on a
// portrait. Now and then a hero does something by itself.
class HeroViewCommon : public Component {
public:
    // The free part of the screen, from corner to corner: what is shown stands in its middle.
    void SetViewport(Ref<Object> topLeft, Ref<Object> bottomRight);
    void RestartActionTimer();
    Ref<CharacterModel> GetLoadedModel() const { return _loadedModel; }    // the last one
    const CostumeItemDef* GetCostumeDef() const { return _costumeDef; }    // that it wears, or none

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // None for hero 0.
    Ref<CharacterModel> LoadModel(int charId, Ref<Object> parent, const CostumeItemDef* costumeDef, float modelScale);
    void Tint(CharacterModel& model) const;
    void DoLobbyActionOccasionally(CharacterModel& model);
    Vec3 GetStepAside(float distance) const;    // of the camera, when the scene fills the whole screen
    static void DestroyModel(Ref<CharacterModel> model);

    Ref<Camera> _camera;
    Color _modelColor{1, 1, 1, 1};
    float _modelColorIntensity = 1;
    bool _enableIdleAction = true;
    float _initialActionTimer = 0;    // seconds to the first action; 0: by chance

private:
    void StartActionTimer();

    float _actionTimer = 0;
    SceneId _sceneIdOnApplySceneAmbient{};
    Ref<CharacterModel> _loadedModel;
    const CostumeItemDef* _costumeDef = nullptr;
    FIELDS_ON(HeroViewCommon, Component, _modelColor, _modelColorIntensity, _enableIdleAction, _initialActionTimer)
    MAYBE(HeroViewCommon, _camera)
};
