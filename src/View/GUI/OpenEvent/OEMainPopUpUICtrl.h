#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UITexture.h"
#include "Ports/IOpenEventsManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/OpenEvent/OpenEventParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/World/StarAccRewardBtUi.h"

// The open event: a tab for each day with its missions, and treasure boxes for the points that they bring.
class OEMainPopUpUICtrl : public UiCtrlT<OpenEventMainUiParam> {
public:
    void OnInit() override;
    void OnEnableUI() override { SetNeedRefresh(); }
    void OnRefresh(int flags) override;
    void OnUpdate() override;
    void OnClose() override;

    void OnClickRewardView();

    // The two boxes that show, by their places in the list: those that come next.
    static std::array<size_t, 2> ChooseBoxes(const std::vector<OETreasureBox>& boxes);
    // How full the gauge is: the first of the two boxes stands in its middle, the second at its end.
    static float GetGauge(const std::vector<OETreasureBox>& boxes, std::array<size_t, 2> shown, int points);

private:
    const OEEvtCategory* GetCategory() const;
    const OEEvtContent* GetContent() const;
    void ShowFinalHero();
    void SetupCategories();
    void SetupContents();
    void UpdateEvtList();
    void OnClickEvt(int index);
    void Take(const OEEvt& event);
    void UpdateTreasureBoxes();
    void ShowBox(size_t slot, const OETreasureBox& box);
    void OnClickTreasureBox(size_t slot);

    Ref<UITexture> _title, _heroFace;
    Ref<UILabel> _endDayLbl, _endTimeLbl, _startPntLbl;
    Ref<TabCtrl> _categoriesTab, _contentsTab;
    Ref<UIListView> _evtListView;
    Ref<UIProgressBar> _slider;
    Ref<RewardEntryUiCtrl> _icon;
    std::vector<Ref<StarAccRewardBtUi>> _rewardBt;
    std::vector<Ref<UILabel>> _pointLbl;
    std::vector<Ref<RewardEntryUiCtrl>> _rewards;

    int _currCategory = 0, _currContent = 0;
    std::array<size_t, 2> _curSelBox{};
    int64_t _lastRemainSeconds = -1;
    FIELDS_ON(OEMainPopUpUICtrl, UiCtrl, _title, _heroFace, _endDayLbl, _endTimeLbl, _startPntLbl, _categoriesTab, _contentsTab,
        _evtListView, _slider, _icon, _rewardBt, _pointLbl, _rewards)
    METHODS(OEMainPopUpUICtrl, OnClickRewardView)
};
