#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/RewardTables.h"
#include "View/GUI/Attention/DailyAttentionBookUiParam.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Quest/MissionRewardButtonUiCtrl.h"

// The attendance book: a reward for each day, and boxes for whole weeks. It opens by itself once a day while today isn't ticked.
class DailyAttentionBookUi : public UiCtrlT<DailyAttentionBookUiParam> {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override;
    void OnClose() override;
    void OnClickHelpBt();
    void OnClickAttendanceBt();

private:
    void ShowDays();
    void UpdateAccRewards();
    void OnClickDay(Object& entry, int day);
    void OnClickAccRewardInfoBt(size_t box);

    Ref<UIListView> _listView;
    Ref<UIProgressBar> _accSlider;
    Ref<UILabel> _accDay;
    Ref<UITexture> _title;
    std::vector<Ref<MissionRewardButtonUiCtrl>> _accRewards;
    Ref<UISmartButton> _sumsBt;                      // leads to where they are taken
    std::vector<AttentionRewardInfo> rewardsList;    // as it was when the book opened
    bool _isNextDay = false;                         // as it is shown
    FIELDS_ON(DailyAttentionBookUi, UiCtrl, _listView, _accSlider, _accDay, _title, _accRewards, _sumsBt)
    METHODS(DailyAttentionBookUi, OnClickHelpBt, OnClickAttendanceBt)
};
