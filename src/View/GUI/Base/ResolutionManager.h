#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"
#include "Framework/Settings/ResolutionSettings.h"

#include <array>
#include <functional>
#include <optional>

// Fits the interface to the shape of the screen: picks the design size that comes closest, and cuts bars off the cameras'
// pictures where the screen has another shape still. Layouts are built for that size; what is open already follows by its
// anchors.
class ResolutionManager : public Component {
public:
    static inline Ref<ResolutionManager> Instance;    // null while it is switched off
    static ResolutionManager& Get() { return *Instance; }
    static constexpr ScreenRatioType DefaultScreenRatio = ScreenRatioType::SR_185_9;

    ResolutionOpType GetOpType() const;
    ScreenRatioType GetCurrRatioType() const { return _currRatioType; }
    const ResolutionDef& GetCurrResolutionDef() const;
    static Vec2 GetScreenBounds(ScreenRatioType ratio);    // its size in units, around the middle
    Vec2 GetCurrScreenBounds() const { return GetScreenBounds(_currRatioType); }
    int GetCurrScreenWidth() const { return _currScreenWidth; }    // pixels
    int GetCurrScreenHeight() const { return _currScreenHeight; }
    float GetScreenWidthRatio() const { return float(_currScreenWidth) / float(_currScreenHeight); }

    static ScreenRatioType DetermineScreenRatio(bool& exactMatch, int screenWidth, int screenHeight);
    void DoUpdate();    // picks and applies anew
    // No while something is open that was built for the present shape and wouldn't follow: until then there are bars.
    static inline std::function<bool()> mayReshape;
    std::array<int, 4> GetSizes() const { return {_currScreenWidth, _currScreenHeight, _prevScreenWidth, _prevScreenHeight}; }

    // Developers may try other shapes; the choice is kept for the next start.
    static int forceRatioType();    // -1: none
    static void SetForceRatioType(int ratio);
    static bool enableOverrideOpType();
    static void SetEnableOverrideOpType(bool enabled);
    static ResolutionOpType overrideOpType();
    static void SetOverrideOpType(ResolutionOpType type);
    // For this run alone: the closest shape, or always 3:2, whatever else is chosen. False: as chosen again.
    void ForceSetOpDynamic(bool enable, bool force3_2 = false);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnUpdate();
    void WatchScreenSize();
    bool TakeClosestRatio();    // true: the screen has just that shape
    void ApplyDesignSize();
    void ModifyCameraViewport();
    void UpdateCameraRects() const;

    struct Applied {    // what DoUpdate has seen
        int width = 0, height = 0;
        ResolutionOpType opType{};
        bool operator==(const Applied&) const = default;
    };
    Applied GetWanted() const { return {_currScreenWidth, _currScreenHeight, GetOpType()}; }

    Rect _modCamRect{0, 0, 1, 1};
    ScreenRatioType _currRatioType = DefaultScreenRatio;
    bool _needViewportCut = false, _isSizeChanging = false, _isReshapeDue = false;
    int _currScreenWidth = 1280, _currScreenHeight = 720;
    int _prevScreenWidth = 0, _prevScreenHeight = 0;
    Applied _applied;
    std::optional<int> _forcedForThisRun;    // as forceRatioType
    FIELDS_ON(ResolutionManager, Component)
};
