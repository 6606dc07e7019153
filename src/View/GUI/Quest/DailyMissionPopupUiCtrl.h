#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "Engine/Ui/UITweener.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Quest/DailyMissionPopupUiParam.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A notice over any screen: a daily mission has just been done. It goes away by itself. It begins when no other
// notice and no popup shows.
class DailyMissionPopupUiCtrl : public UiCtrlT<DailyMissionPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;

private:
    std::vector<Ref<RewardEntryUiCtrl>> _entryRewards;
    Ref<UITexture> _icon;
    Ref<UILabel> _point, _name, _desc;
    Ref<UITweener> _anim;    // the last one: the notice ends with it
    bool _hasBegun = false;
    static inline Ref<DailyMissionPopupUiCtrl> _newest;
    Ref<DailyMissionPopupUiCtrl> _before;    // has to end first
    FIELDS_ON(DailyMissionPopupUiCtrl, UiCtrl, _entryRewards, _icon, _point, _name, _desc, _anim)
};
