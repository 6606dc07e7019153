#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Object.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Controls/UIHoleDimmer.h"

// Looks every frame for what the player is to touch, wherever it moves, and keeps the hole over it. What cannot be found ends the
// tutorial.
class TutorialButtonDetector : public Component {
public:
    void StartDetect(ButtonFindType findType, const std::string& buttonId, bool allowHoleTouch);
    void StartDetectArea(UIWidget& area);    // only shows it

    void OnFrame() override;

private:
    void Begin(ButtonFindType findType, const std::string& buttonId, bool allowHoleTouch);
    void DetectOrFocus(bool doFocus);
    bool Find();
    void HandleMissing();
    void PlaceHole();

    Ref<Object> _holePivot, _pointingHandGo;
    Ref<UIHoleDimmer> _holeDimmer;
    Ref<Collider> _holeCollider;
    float _holeTweenDuration = 1;    // seconds, from the whole screen to the target

    static constexpr double isReported = -1;
    ButtonFindParam _buttonFindParam;
    Ref<UIWidget> _highlightArea;
    bool _isFound = false, _buttonFoundNotified = false, _allowHoleTouch = false;
    double _safeLocalTime = 0;               // stands still while the server is awaited
    double _detectStartTime = isReported;    // or when it was seen last
    float _holeTweenTime = 0;
    FIELDS_ON(TutorialButtonDetector, Component, _holePivot, _pointingHandGo, _holeDimmer, _holeCollider, _holeTweenDuration)
};

// The hole takes the finger's touch and passes it on to what lies below it: a button, or a fighter on the battlefield.
class TutorialTouchDetector : public Component {
public:
    void OnClick();
    void OnPress(bool isPressed);

private:
    void RelayClickEvent(bool asLongTouchDown);
    FIELDS_ON(TutorialTouchDetector, Component)
    METHODS(TutorialTouchDetector, OnClick, OnPress)
};
