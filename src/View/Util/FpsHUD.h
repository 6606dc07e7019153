#pragma once
#include "Engine/Scene/Component.h"
#include "View/Util/FrameRate.h"

class UILabel;

// For developers: the frame rate in the top-left corner of the interface. It is put into scenes by hand.
class FpsHUD : public Component {
public:
    const std::string& GetText() const { return _text; }

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    float _updateInternal = 0.5f;    // seconds of game time for each text
    int _decimal = 1;
    FrameRate _rate;
    std::string _text = " FPS";
    Ref<UILabel> _label;
    FIELDS(FpsHUD, _updateInternal, _decimal)
};
