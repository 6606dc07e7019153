/*
 * Looks up the field of view for the current screen shape, from the component's own list for the
 * type None and from the shared settings otherwise, and writes it to the camera on the same
 * object.
 */
#include "View/Camera/CameraResolutionAnchor.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"

#include <algorithm>

COMPONENT(CameraResolutionAnchor)

CameraResolutionAnchor::Attrib CameraResolutionAnchor::FindAttrib(ScreenRatioType ratio) const
{
    if (_type == Type::None) {
        const auto own = std::ranges::find(_attribs, ratio, &Attrib::ratioType);
        return own == _attribs.end() ? Attrib() : *own;
    }
    // Indexed by _type, so the order must follow CameraResolutionType: Lobby is 1 and picks
    // fovLobby. None is -1 and must have returned above.
    static constexpr float ResolutionDef::*fields[] = {&ResolutionDef::fovBattle, &ResolutionDef::fovLobby,
        &ResolutionDef::fovPartySettingBackdrop, &ResolutionDef::fovArenaInfoBackDrop};
    const auto& resolutions = ResolutionSettings::Get().resolutions;
    const auto def = std::ranges::find(resolutions, ratio, &ResolutionDef::ratioType);
    return def == resolutions.end() ? Attrib() : Attrib{ratio, (*def).*fields[int(_type)]};
}

void CameraResolutionAnchor::UpdateResolutionAnchor()
{
    const auto ratio = getCurrentRatio ? getCurrentRatio() : std::nullopt;
    const Ref<Camera> camera = GetObject().Get<Camera>();
    if (!ratio || !camera)
        return;
    // A shape without an entry gives zeros, which leave the camera unchanged.
    const Attrib attrib = FindAttrib(*ratio);
    if (attrib.fov != 0)
        camera->fieldOfView = attrib.fov;
    if (attrib.othoSize != 0)
        camera->orthographicSize = attrib.othoSize;
}
