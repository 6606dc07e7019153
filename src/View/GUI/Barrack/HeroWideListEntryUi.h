#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// A card in the list of heroes: an owned one with its power, or one that the player could call. Cards wait in a pool between
// two lists, so whoever takes one sets everything.
class HeroWideListEntryUi : public Component {
public:
    using Callback = std::function<void(HeroWideListEntryUi& entry)>;

    std::shared_ptr<ICharacter> hero;    // null: not owned
    const CharacterDef* charDef = nullptr;
    Callback onClickEntryUi, onClickSummonBt;

    void UpdateWith(const std::shared_ptr<ICharacter>& owned, bool isParty);
    void UpdateWith(const CharacterDef& notOwned);
    void ShowSummonButtonForTutorialTest() { _summonBt->SetActive(true); }
    const Ref<UISmartButton>& GetSummonButton() const { return _summonBt; }

    void OnClickEntryUi();
    void OnClickSummonBt();

private:
    void SetEntry(const CharacterDef& def, int lv, int grade);

    Ref<HeroThumbUi> thumb;
    Ref<UILabel> _name, _desc1, _desc2, _gradeLb, _jobLb, _soulGaugeInfo;
    Ref<Object> _redMark, _partyMarker, _powerRoot;
    Ref<UIProgressBar> _soulGauge;
    Ref<UISmartButton> _summonBt;
    FIELDS_ON(HeroWideListEntryUi, Component, thumb, _name, _desc1, _desc2, _gradeLb, _jobLb, _soulGaugeInfo, _redMark,
        _partyMarker, _powerRoot, _soulGauge, _summonBt)
    METHODS(HeroWideListEntryUi, OnClickEntryUi, OnClickSummonBt)
};
