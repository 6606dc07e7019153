#pragma once
#include "Framework/Settings/ViewSettings.h"

class UISmartButton;

// Calls again and again while a button is held: faster, and with larger steps, the longer it lasts.
class ButtonPressingRepeat {
public:
    using Phases = std::vector<ViewSettings::ButtonAccelInfo>;

    std::function<void(UISmartButton& bt, int seqNo, int inc)> onPressing;
    std::optional<Phases> customAccelInfos;    // none: those of the settings

    void OnFirstPress(UISmartButton& button);
    void OnUpdate(UISmartButton& button);
    void Reset();

private:
    const Phases& GetPhases() const;
    void Fire(UISmartButton& button, int inc);

    int _seqNo = 0, _phaseIdx = 0;
    double _lastPhaseTime = 0, _lastFireTime = 0;    // in real time
};
