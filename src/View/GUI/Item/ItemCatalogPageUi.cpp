/*
 * Lists gear definitions that pass both the chosen class tab and the drop-down filter, whether the
 * player owns them or not. Either choice goes through ShowOthers, which scrolls back to the start
 * and asks for a refresh; OnRefresh then rebuilds the list from the database. A touch opens a
 * popup with the definition alone, without an item.
 */
#include "View/GUI/Item/ItemCatalogPageUi.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Item/ItemUtil.h"
#include "View/GUI/Item/ItemPopupUiParam.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

#include <algorithm>

COMPONENT(ItemCatalogPageUi)

// What the drop-down offers: everything, three grades, and what only some heroes can wear.
static constexpr struct {
    std::string_view caption;
    // Tells whether a piece stays in the list. The last two filters keep only gear tied to a hero
    // or job, where charIdOrJobType isn't -1.
    bool (*keeps)(const GearItemDef&);
} filters[] = {{"전체", [](const GearItemDef&) { return true; }},
    {"아이템성급_영웅", [](const GearItemDef& gear) { return gear.rarity == 3; }},
    {"아이템성급_전설", [](const GearItemDef& gear) { return gear.rarity == 4; }},
    {"아이템성급_유물", [](const GearItemDef& gear) { return gear.rarity == 5; }},
    {"전용_무기", [](const GearItemDef& gear) { return gear.charIdOrJobType != -1 && ItemUtil::IsWeapon(gear); }},
    {"전용_장신구", [](const GearItemDef& gear) { return gear.charIdOrJobType != -1 && ItemUtil::IsAccessory(gear); }}};

void ItemCatalogPageUi::OnInit()
{
    std::vector<std::string> captions;
    for (const auto& filter : filters)
        captions.push_back(Tr(filter.caption));
    // The index is reset together with the menu, so that both begin at the filter that keeps
    // everything.
    _dropDownUi->Setup(std::move(captions), _dropDownIndex = 0, [this](int index) {
        _dropDownIndex = index;
        ShowOthers();
    });
    _tabCtrl->Clear();
    for (int i = 0; i <= int(BattleType::Supporter); i++)
        _tabCtrl->Setup(
            i, i == 0 ? Tr("전체") : BattleTypeS::GetTypeString(BattleType(i)), TabState::Disable, [this](int, TabState state) {
                if (state == TabState::Enable)
                    ShowOthers();
            });
    _tabCtrl->Show(0);
}

void ItemCatalogPageUi::ShowOthers()
{
    // The new list may be shorter than the old one, and a kept position could lie beyond its end.
    _itemListView->ResetPosition();
    SetNeedRefresh();
}

bool ItemCatalogPageUi::IsListed(const GearItemDef& gear) const
{
    const int battleType = _tabCtrl->GetCurrIdx();
    // Below 1 no class is asked for. Otherwise the class is a bit number in battleMask: for class
    // 3 a mask of 8 passes, as 8 >> 3 & 1 is 1, while a mask of 4 gives 0.
    return gear.HasGearItemFlag(GearItemFlags::ShowCatalog) && FrontInfo::CanService(int(gear.serviceType))
        && (battleType < 1 || int(gear.battleMask) >> battleType & 1) && filters[_dropDownIndex].keeps(gear);
}

void ItemCatalogPageUi::OnRefresh(int /*flags*/)
{
    // Emptied first, since copy_if appends.
    _itemDefs.clear();
    std::ranges::copy_if(GearItemDB::Get().GetAllDefs(), std::back_inserter(_itemDefs),
        [this](const GearItemDef* gear) { return IsListed(*gear); });
    _itemListView->Init(
        int(_itemDefs.size()),
        [this](Object& entry, int index) {
            ItemEntryUiCtrl& slot = *layouts::FindPart<ItemEntryUiCtrl>(entry);
            slot.UpdateWith(*_itemDefs[size_t(index)]);
            // The list handles the touch, so the slot must not take it.
            slot.EnableTouch(false);
        },
        {}, [this](Object&, int index) { Open(ItemPopupUiParam{.itemDef = _itemDefs[size_t(index)]}); }, true);
}
