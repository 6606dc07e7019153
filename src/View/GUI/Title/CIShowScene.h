#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Ui/UIWidget.h"

ENUM(SplashState, int, Init, DuskMoorCI = 2, TitleLive)

// The splash: the developer's logo for two seconds, then the title's scene. It stands in a scene without anything else, before
// the main frame exists.
class CIShowScene : public Component {
public:
    using State = SplashState;

    void UpdateResolution();    // fits the pictures to the screen
    void OnClick();             // a touch skips it

    void OnFirstFrame() override;

private:
    void ChangeState(State state);
    Routine ShowDuskmoorCI(std::function<void()> onComplete);

    Ref<Object> _logo;
    Ref<UIRoot> _uiRoot;
    std::vector<Ref<UIWidget>> _uiObjects, _logoObjects;
    int logoRealWidth = 2560;    // pixels of the screen that the logo's pictures are laid out for
    State _state = State::Init;
    FIELDS_ON(CIShowScene, Component, _logo, _uiRoot, _uiObjects, _logoObjects, logoRealWidth)
    METHODS(CIShowScene, OnClick)
};
