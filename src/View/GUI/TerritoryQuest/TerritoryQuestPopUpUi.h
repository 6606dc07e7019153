/*
 * Declares the popup that shows a quest of the home, and the small entry from which its row of
 * quests is built. The popup takes its texts, progress and rewards from a
 * TerritoryQuestPopUpUiParam, while an entry is set up through Setup with a number, a reward that
 * may be missing, and a state.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/TerritoryQuest/TerritoryQuestPopUpUiParam.h"

struct BuildingQuestDef;

// A quest in the row of all quests of the home: done, the present one, or still to come.
class TerritoryQuestRewardPreviewEntryUi : public Component {
public:
    // The values run -1, 0, 1, so the sign of an entry's distance from the present quest is its
    // state. Setup takes it as a plain int.
    enum State { Done = -1, Present, Later };
    void Setup(int questSeqNo, const std::optional<Reward>& reward, int state);

private:
    Ref<UILabel> _questSeqNo;
    Ref<RewardEntryUiCtrl> _rewardUi;
    Ref<Object> _completionMarkerGo, _overlayDimmerGo;
    FIELDS_ON(TerritoryQuestRewardPreviewEntryUi, Component, _questSeqNo, _rewardUi, _completionMarkerGo, _overlayDimmerGo)
};

// What an inhabitant of the home asks for, and what he gives.
class TerritoryQuestPopUpUiCtrl : public UiCtrlT<TerritoryQuestPopUpUiParam> {
public:
    void OnClickBt();
    // METHODS below repeats this spelling, so both must change together.
    void OnClickRevolseQuestBt();

    void OnTest() override;
    void OnInit() override;

private:
    void ShowResolveButton();
    void ShowRewardPreview();
    void Complete();

    Ref<UILabel> _titlebarLb, _titleLb, _subTitleLb, _descLb, _buttonLb, _resolveQuestCostLb;
    std::vector<Ref<RewardEntryUiCtrl>> _rewards;
    Ref<Object> _resolveQuestBt;
    Ref<UIListView> _rewardPreviewListView;
    std::vector<int> _allQuestIdList;
    // Not owned by the popup, and null until a quest is set.
    const BuildingQuestDef* _currQuestDef = nullptr;
    FIELDS_ON(TerritoryQuestPopUpUiCtrl, UiCtrl, _titlebarLb, _titleLb, _subTitleLb, _descLb, _buttonLb, _resolveQuestCostLb,
        _rewards, _resolveQuestBt, _rewardPreviewListView)
    METHODS(TerritoryQuestPopUpUiCtrl, OnClickBt, OnClickRevolseQuestBt)
};
