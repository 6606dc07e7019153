#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Object.h"
#include "Framework/Settings/ResolutionSettings.h"

struct LayoutDock;

// What an anchor does when the interface gets another shape. Lists have an entry for each ScreenRatioType; a shorter one
// gives its first.
ENUM(AnchorAlign, int, None = 0, PosLeft = 1, PosTop = 2, PosRight = 4, PosBottom = 8, ScaleList = 16, FullScreenWidget = 32,
    PositionList = 64, ZPositionList = 128, FullWidthWidget = 256)
FLAGS(AnchorAlign)

// Keeps something at the edges of the screen, or gives it another place or size for each shape of screens. Layouts add one
// to what they dock to an edge.
class ResolutionAnchor : public Component {
public:
    static inline std::vector<Ref<ResolutionAnchor>> list;    // enabled ones

    void ApplyValue(ScreenRatioType ratio);
    void UpdateResolutionAnchor();    // for the present shape; by message from screens
    void TakePlace();                 // its screen may have moved it since: it keeps that distance from the edge
    // For those who arrange screens: takes over how the object stands now, or how another anchor places its own.
    void UpdateAnchor(bool forcely);
    void CopyFrom(const ResolutionAnchor& other);
    static void AddToDocked(Object& object, const LayoutDock& dock);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFirstFrame() override { UpdateResolutionAnchor(); }

private:
    void PlaceAtEdges(Vec2 screen);

    AnchorAlign _alignFlags = AnchorAlign::None;
    float _posFromTop = 0, _posFromLeft = 0, _posFromBottom = 0, _posFromRight = 0;    // units to the object's own place
    Vec3 _fromMiddle;    // of what fills the screen: it may have moved away
    std::vector<float> _scales, _zPositions;
    std::vector<Vec3> _positions;    // z is left alone
    bool _supressZScaling = false;
    int _placedFor = -1;    // the ScreenRatioType that it stands right for; -1: none yet
    FIELDS_ON(ResolutionAnchor, Component, _alignFlags, _posFromTop, _posFromLeft, _posFromBottom, _posFromRight, _scales,
        _zPositions, _positions, _supressZScaling, _placedFor)
    METHODS(ResolutionAnchor, UpdateResolutionAnchor)
};
