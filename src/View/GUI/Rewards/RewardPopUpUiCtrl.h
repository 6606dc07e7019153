#pragma once
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Routine.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Brings rewards into view, six at a time, and presents the new heroes among them before it closes.
class RewardPopUpUiCtrl : public UiCtrlT<RewardPopupUiParam> {
public:
    void OnClickCloseBt();

    void OnTest() override;
    void OnReuse() override;
    void OnInit() override;
    void OnEnableUI() override;
    EscapeKey OnEscapeKey() override;

private:
    void ShowTitle();
    void ShowBunch(int idx);
    void ShowNextBunch();
    void ClearBunch();
    Ref<RewardEntryUiCtrl> TakeEntry();
    Routine Reveal();
    void FadeIn(RewardEntryUiCtrl& entry);
    void ShowAllNow();
    void PresentHeroes(size_t from);
    bool HasItemForMail() const;

    Ref<RewardEntryUiCtrl> _rewardEntryUiTempl;
    Ref<Object> _rewardEntryUiRoot, _on_effect, _off_effect;
    std::vector<Ref<UILabel>> _titles_on_effect;
    Ref<UILabel> _title_off_effect, _soulStoneDesc, _heroIntoMailDesc;
    Ref<UISmartButton> _okbt;
    Ref<Animation> _mainAnimation;
    int _bunchSize = 6, _xPosInterval = 200, PopupHeight = 5;                         // units
    float fShowIntervalTime = 0.1f, _fObjectFxTime = 0.5f, fStartDelayTime = 0.3f;    // seconds; opacity at which a slot shines
    bool bEffectTest = true;

    std::vector<Reward> _totalRewards;
    std::vector<Ref<RewardEntryUiCtrl>> _entries, _rewardObjPool;    // of this page; hidden ones
    int _bunchIterator = 0;                                          // pages shown so far
    bool _isRevealing = false, _isPresenting = false;                // the rewards; the new heroes among them
    routines::Id _reveal = 0;
    std::vector<int> _heroSummonDupChecker;
    FIELDS_ON(RewardPopUpUiCtrl, UiCtrl, _rewardEntryUiTempl, _rewardEntryUiRoot, _on_effect, _off_effect, _titles_on_effect,
        _title_off_effect, _soulStoneDesc, _heroIntoMailDesc, _okbt, _bunchSize, _xPosInterval, PopupHeight, fShowIntervalTime,
        _fObjectFxTime, fStartDelayTime, bEffectTest)
    MAYBE(RewardPopUpUiCtrl, _mainAnimation)
    METHODS(RewardPopUpUiCtrl, OnClickCloseBt)
};
