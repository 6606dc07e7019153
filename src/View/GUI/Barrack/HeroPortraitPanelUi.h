#pragma once
#include "DB/ExternalStat.h"
#include "Engine/Scene/Routine.h"
#include "View/GUI/Barrack/PortraitPanelUi.h"
#include "View/GUI/Controls/NumberTween.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

enum class DungeonConditionFlags : int;

// An owned hero with what it wears. When it changes, its power counts to the new value and lines tell what it has gained.
class HeroPortraitPanelUi : public PortraitPanelUi {
public:
    using Hero = std::shared_ptr<ICharacter>;
    static constexpr int costumeSlot = 7;    // after the seven of gear

    std::function<void(const std::shared_ptr<Item>& item, int slot)> cbClickedItemSlot;    // an empty slot has no item
    bool enableChangedValueEffect = true;

    void Setup(Hero hero, DungeonConditionFlags dungeonCondition = {});
    void ShowCostume();    // it wears another one now
    void ShowPresentPower();
    static bool HasSomethingFor(const CharacterDef& def, int slot);    // that nobody wears

    void OnClickEquipSlot();
    void OnEnableUI() override;
    void OnRefresh(int flags) override;
    void OnClose() override;

private:
    struct Change {
        std::string text;
        bool isGain = true;
    };
    void UpdateEquipSlots(const CharacterDef& def);
    std::vector<Change> TakeChanges(int power);
    Routine ShowChanges(std::vector<Change> changes);
    void CountPowerTo(int power);
    void StopCounting();

    std::vector<Ref<ItemEntryUiCtrl>> _gearSlotEntryUiCtrls;
    std::vector<Ref<Object>> _gearPlusMarks;
    Ref<Object> _changedValues, _changedValuesDecrease, _partyMarker;
    Hero _hero;
    DungeonConditionFlags _dungeonCondition{};
    bool isNewHero = true;
    ExternalStat _savedExternalStat;
    int savedTotalPower = 0;
    std::shared_ptr<NumberTween> _counting;
    FIELDS_ON(HeroPortraitPanelUi, PortraitPanelUi, _gearSlotEntryUiCtrls, _gearPlusMarks, _changedValues, _changedValuesDecrease,
        _partyMarker)
    METHODS(HeroPortraitPanelUi, OnClickEquipSlot)
};
