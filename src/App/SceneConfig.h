#pragma once
#include "Engine/Draw/Camera.h"
#include "Ports/SceneId.h"
#include "Ports/UiId.h"

// Stands on the top object of every scene, with the world's camera below it, and says what the scene is for. The first one
// builds the main frame; each makes its scene's manager, or opens the main screen of a scene without one.
class SceneConfig : public Component {
public:
    static inline Ref<SceneConfig> Instance;    // of the scene that was loaded last
    static SceneConfig& Get() { return *Instance; }

    Ref<Camera> GetWorldCamera();

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void FixCameraHierarchy();
    void Init();

    SceneId _sceneId = SceneId::None;
    UiId _mainUi = UiId::Invalid;
    bool _inited = false;
    Ref<Camera> _worldCamera;
    FIELDS_ON(SceneConfig, Component, _sceneId, _mainUi)
};
