#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

struct HotTimeEventTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::HotTimeEventTooltipUi;
    std::string _name, _desc;
    int64_t _time = 0;    // when the bonus ends
    Ref<UIWidget> _iconWidget;
    float _spaceWithIcon = 10;
    bool _bForceLocation = false;    // in the middle of the screen
};

// Explains a bonus of a hot time beside its icon, and counts down to its end.
class HotTimeEventTooltipUiCtrl : public UiCtrlT<HotTimeEventTooltipUiParam> {
public:
    static inline Ref<HotTimeEventTooltipUiCtrl> Instance;
    static bool CheckFastReOpen(int targetId) { return _fastReOpen.Check(targetId); }

    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override;

private:
    void Place();

    static inline FastReOpen _fastReOpen;
    Ref<UISprite> _backframe;
    Ref<UILabel> _name, _desc, _time;
    int64_t _shownSeconds = -1;
    FIELDS_ON(HotTimeEventTooltipUiCtrl, UiCtrl, _backframe, _name, _desc, _time)
};
