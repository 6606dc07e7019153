#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"

struct GameMsg;

// The party's guardian. Its mana grows while the party fights; when it is full, a touch calls the guardian.
class GuardianSkillSlotUiCtrl : public UiCtrl {
public:
    static constexpr int fullMP = 1000;

    void OnClick();
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void UpdateObjects();
    void OnGameMsg(const GameMsg& msg);

    Ref<UIProgressBar> _gaugeBar;    // shrinks as the mana grows
    Ref<TweenAlpha> _clickFlickerAnim;
    Ref<UITexture> _charIcon;
    Ref<Object> _meteorHitFlickersRoot, _gaugeThumbGo, _readyLabelGo, _reservationEffectGo;
    FIELDS_ON(GuardianSkillSlotUiCtrl, UiCtrl, _gaugeBar, _clickFlickerAnim, _charIcon, _meteorHitFlickersRoot, _gaugeThumbGo,
        _readyLabelGo, _reservationEffectGo)
    METHODS(GuardianSkillSlotUiCtrl, OnClick)
};
