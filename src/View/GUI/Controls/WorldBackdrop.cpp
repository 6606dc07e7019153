/*
 * Keeps one instance of a world template far below the scene, made on the first enabling and from
 * then on only switched on and off until the component is destroyed. Each frame the camera's angle
 * is worked out anew from the one the template came with.
 */
#include "View/GUI/Controls/WorldBackdrop.h"

#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilScene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

COMPONENT(WorldBackdrop)

static constexpr Vec3 farFromTheScene{0, -2000, 0};
static constexpr float designAspect = 16 / 9.f;

void WorldBackdrop::OnEnabled()
{
    if (!_made) {
        _made = QvUtil::InstantiatePrefab(this->world);
        if (!_made)
            return;
        _made->SetPosition(farFromTheScene);
        _camera = _made->FindDown<Camera>(true);
        _fieldOfView = _camera ? _camera->fieldOfView : 0;
    }
    _made->SetActive(true);
}

void WorldBackdrop::OnLateFrame()
{
    if (!_camera)
        return;
    constexpr float toRadians = std::numbers::pi_v<float> / 180;
    // On a 4:3 screen this is 1.78 / 1.33 = 1.33, and wider screens than 16:9 keep 1.
    const float more = std::max(1.f, designAspect / _camera->GetAspect());
    _camera->fieldOfView = 2 * std::atan(std::tan(_fieldOfView * toRadians / 2) * more) / toRadians;
}

void WorldBackdrop::OnDisabled()
{
    if (_made)
        _made->SetActive(false);
}

void WorldBackdrop::OnDestroyed()
{
    if (_made)
        ::world::Destroy(_made);
}
