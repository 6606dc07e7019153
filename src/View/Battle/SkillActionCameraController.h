#pragma once
#include "Engine/Scene/Object.h"

class Bloom;
class Camera;
class MeshRenderer;

// Darkens the world while a skill or the tactical pause is in front: one camera draws a coloured layer over everything, another
// draws the chosen fighters and effects again on top of it. Stands on the world camera.
class SkillActionCameraController : public Component {
public:
    static inline Ref<SkillActionCameraController> Instance;
    static SkillActionCameraController& Get() { return *Instance; }

    void EnableSkillActionCamera(Color color);
    void DisableSkillActionCamera();

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void ShineOnWorld(bool isOnWorld);

    Ref<Camera> _worldCamera, _dimmerCamera, _actionCamera;
    Ref<MeshRenderer> _dimmerRenderer;
    Ref<Bloom> _worldCamBloom, _actionCamBloom;
};
