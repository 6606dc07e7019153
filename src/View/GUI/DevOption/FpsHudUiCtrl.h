#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Util/FrameRate.h"

// Figures for developers, above all screens: the frame rate, the server's time with what the network does, and the sizes of the
// screen. Each is switched on by itself. It goes with the other screens when the title comes.
class FpsHudUiCtrl : public UiCtrl {
public:
    static inline Ref<FpsHudUiCtrl> Instance;    // null until somebody wants it

    enum class Display { Fps, ServerTime, Resolution };
    static void Show(Display display, bool isShown);    // makes the overlay when it must
    static bool IsShown(Display display);
    void OnClickResolutionUpdate();

    void OnInit() override;
    void OnUpdate() override;

private:
    Object& GetFrame(Display display) const;
    void UpdateFps();
    void UpdateServerTime();
    void UpdateResolution();

    Ref<Object> _fpsFrameGo, _serverTimeFrameGo, _resolutionFrameGo;
    Ref<UILabel> _fpsLb, _serverTimeLb, _resolutionLb;
    float _updateInternal = 0.5f;    // seconds of game time for each reading
    int _decimal = 1;
    FrameRate _rate;
    FIELDS_ON(FpsHudUiCtrl, UiCtrl, _fpsFrameGo, _serverTimeFrameGo, _resolutionFrameGo, _fpsLb, _serverTimeLb, _resolutionLb,
        _updateInternal, _decimal)
    METHODS(FpsHudUiCtrl, OnClickResolutionUpdate)
};
