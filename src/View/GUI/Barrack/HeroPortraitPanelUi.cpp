/*
 * Shows an owned hero with its worn items, and what has changed since its values were last saved.
 * Setup only takes the hero and asks for a refresh, which does the drawing. A new hero gets its
 * model and its power at once, and its values are saved as the base. For the same hero the power
 * counts from the saved value to the present one, and lines appear one after another for the
 * differences.
 */
#include "View/GUI/Barrack/HeroPortraitPanelUi.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/I18N.h"
#include "Engine/Base/Numbers.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Barrack/ShowOnce.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(HeroPortraitPanelUi)

void HeroPortraitPanelUi::Setup(Hero hero, DungeonConditionFlags dungeonCondition)
{
    routines::StopAll(this);
    StopCounting();
    // Once set, this stays until the next refresh, even if Setup comes again with the same hero
    // before that. It must be compared before the hero is moved into _hero.
    isNewHero |= hero != _hero;
    _hero = std::move(hero);
    _dungeonCondition = dungeonCondition;
    _partyMarker->SetActive(PartyUtil::IsPartyMember(_hero->charNo));
    for (const Ref<ItemEntryUiCtrl>& slot : _gearSlotEntryUiCtrls)
        slot->EnableTouch(false);    // the button below it answers
    SetNeedRefresh();
}

void HeroPortraitPanelUi::OnRefresh(int)
{
    if (!_hero)
        return;
    const CharacterDef& def = CharacterDB::Get().GetDef(_hero->charId);
    const int power = CharacterUtil::GetTotalPower(*_hero, _dungeonCondition);
    const bool isNew = std::exchange(isNewHero, false);
    // A known hero's plate starts with the saved power, from which CountPowerTo goes on. The level
    // is stored from 0 and shown from 1: lv 9 reads as 10.
    ShowPlate(def,
        {.name = UiUtil::GetHeroNameWithGrade(*_hero),
            .grade = _hero->grade,
            .lv1b = _hero->lv + 1,
            .power = isNew ? power : savedTotalPower});
    UpdateEquipSlots(def);
    if (isNew) {
        ShowModel(def, GetBackdropId(def), CharacterUtil::FindCostumeItemDef(*_hero));
        _savedExternalStat = CharacterUtil::BuildExternalStat(*_hero);
        savedTotalPower = power;
        return;
    }
    // Before TakeChanges, which overwrites the saved power that the counting starts from.
    CountPowerTo(power);
    // With the effect off the saved values stay as they are, so the lines shown after it is on
    // again cover everything since.
    if (!enableChangedValueEffect)
        return;
    if (auto changes = TakeChanges(power); !changes.empty()) {
        routines::StopAll(this);
        routines::Start(this, ShowChanges(std::move(changes)));
    }
}

void HeroPortraitPanelUi::OnEnableUI()
{
    if (_hero && HasLostView())
        ShowCostume();
}

void HeroPortraitPanelUi::ShowCostume()
{
    const CharacterDef& def = CharacterDB::Get().GetDef(_hero->charId);
    ShowModel(def, GetBackdropId(def), CharacterUtil::FindCostumeItemDef(*_hero));
}

// ---- What has changed ----

void HeroPortraitPanelUi::ShowPresentPower()
{
    // Shows the power without counting. The saved power is left alone, so the next refresh still
    // finds the difference.
    StopCounting();
    ShowPower(CharacterUtil::GetTotalPower(*_hero, _dungeonCondition));
}

void HeroPortraitPanelUi::CountPowerTo(int power)
{
    StopCounting();
    if (power == savedTotalPower)
        return;
    _counting = NumberTween::Start(float(savedTotalPower), float(power), float(std::abs(power - savedTotalPower)));
    // The tween may still run when the panel is gone, so the panel is tested at each call.
    _counting->onUpdate = [self = Ref(this)](const NumberTween::Event& now) {
        if (self)
            self->ShowPower(int(now.number));
    };
}

void HeroPortraitPanelUi::OnClose()
{
    StopCounting();
    _hero = nullptr;
}

// Else it would write over the power of the next hero.
void HeroPortraitPanelUi::StopCounting()
{
    if (_counting)
        _counting->onUpdate = nullptr;
    _counting = nullptr;
}

// Compares with the saved values and then makes the present ones the base, so a change is told
// once. Option types without a name give no line. The power's line comes last: from 1200 to 1150
// it tells -50 and counts as a loss.
std::vector<HeroPortraitPanelUi::Change> HeroPortraitPanelUi::TakeChanges(int power)
{
    std::vector<Change> changes;
    const ExternalStat stat = CharacterUtil::BuildExternalStat(*_hero);
    for (int i = 0; i < int(ItemOptType::NumOfTypes_); i++) {
        const ItemOptType type = ItemOptType(i);
        const int delta = stat[type] - _savedExternalStat[type];
        const std::string& name = ItemOptTypeS::GetTypeString(type);
        if (delta == 0 || name.empty())
            continue;
        changes.push_back({Format("{0} : {1}", name, ItemOptUiUtil::ToString(type, delta)), delta > 0});
    }
    if (power != savedTotalPower)
        changes.push_back({Format("{0} : {1}", Tr("전투력"), power - savedTotalPower), power > savedTotalPower});
    _savedExternalStat = stat;
    savedTotalPower = power;
    return changes;
}

// Takes the list by value, because the routine lives on after the caller has returned. Three
// changes appear after 0, 0.5 and 1 second.
Routine HeroPortraitPanelUi::ShowChanges(std::vector<Change> changes)
{
    constexpr double betweenLines = 0.5;
    for (const Change& change : changes) {
        const Ref<Object> line = ShowOnce(change.isGain ? *_changedValues : *_changedValuesDecrease, GetObject());
        line->FindDown<UILabel>(true)->SetText(change.text);
        co_await RealSeconds(betweenLines);
    }
}

// ---- What it wears ----

void HeroPortraitPanelUi::UpdateEquipSlots(const CharacterDef& def)
{
    for (int i = 0; i < int(_gearSlotEntryUiCtrls.size()); i++) {
        // The hero's list may be shorter than the row of slots. A missing entry, a 0 or an item
        // that is not found leaves the slot empty.
        const int64_t itemNo = size_t(i) < _hero->equipItems.size() ? _hero->equipItems[size_t(i)] : 0;
        const auto item = itemNo > 0 ? IItemManager::Get().FindItem(itemNo) : nullptr;
        ItemEntryUiCtrl& slot = *_gearSlotEntryUiCtrls[size_t(i)];
        slot.SetActive(bool(item));
        if (item)
            slot.UpdateWith(*item, ItemEntryLook{.redMark = true});
        // There may be fewer plus marks than slots. A mark shows only on an empty slot for which
        // there is something to wear.
        if (size_t(i) < _gearPlusMarks.size())
            _gearPlusMarks[size_t(i)]->SetActive(!item && HasSomethingFor(def, i));
    }
}

bool HeroPortraitPanelUi::HasSomethingFor(const CharacterDef& def, int slot)
{
    const IItemManager& items = IItemManager::Get();
    // For gear the slot's number is the wear type itself, and the hero's battle type narrows the
    // choice.
    if (slot != costumeSlot)
        return !items.GetItems(ItemType::Gear, true, int(def.battle), ItemWearType(slot)).empty();
    return std::ranges::any_of(items.GetItems(ItemType::Costume, true), [&](const auto& item) {
        const CostumeItemDef* const costume = CostumeItemDB::Get().FindDef(item->itemId);
        // Costumes name the character at its lowest rarity, so the hero's id is brought down to
        // that one before comparing.
        return costume && costume->baseCharId == CharacterDB::CharIdToMinRarityCharId(def.id);
    });
}

void HeroPortraitPanelUi::OnClickEquipSlot()
{
    // An id that is not a number counts as slot 0.
    const int slot = int(ParseInt(UISmartButton::current->_btId).value_or(0));
    const int64_t itemNo = size_t(slot) < _hero->equipItems.size() ? _hero->equipItems[size_t(slot)] : 0;
    if (cbClickedItemSlot)
        cbClickedItemSlot(itemNo > 0 ? IItemManager::Get().FindItem(itemNo) : nullptr, slot);
}
