#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"
#include "Framework/Settings/ResolutionSettings.h"

#include <functional>

ENUM(CameraResolutionType, int, None = -1, Battle, Lobby, PartySettingBackdrop, ArenaInfoBackDrop)

// Gives a camera the field of view that suits the screen's shape.
class CameraResolutionAnchor : public Component {
public:
    using Type = CameraResolutionType;
    Type _type = Type::None;

    void UpdateResolutionAnchor();    // again whenever the interface takes another shape
    void OnFirstFrame() override { UpdateResolutionAnchor(); }

    // The shape in force. None while the interface does not adapt.
    static inline std::function<std::optional<ScreenRatioType>()> getCurrentRatio;

private:
    struct Attrib {
        ScreenRatioType ratioType{};
        float fov = 0, othoSize = 0;    // 0 leaves the camera's own
        FIELDS(Attrib, ratioType, fov, othoSize)
    };
    Attrib FindAttrib(ScreenRatioType ratio) const;

    std::vector<Attrib> _attribs;    // for the type None
    FIELDS(CameraResolutionAnchor, _type, _attribs)
    METHODS(CameraResolutionAnchor, UpdateResolutionAnchor)
};
