#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Time/DateUtil.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

// Says for a few seconds where something can be got.
class LocationTooltipUi : public UiCtrlT<LocationTooltipUiParam> {
public:
    static inline Ref<LocationTooltipUi> Instance;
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
    Ref<UILabel> _name, _desc;
    DateTime openTime;
    FIELDS_ON(LocationTooltipUi, UiCtrl, _backframe, _name, _desc)
};
