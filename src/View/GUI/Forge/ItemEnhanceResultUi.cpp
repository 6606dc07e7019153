/*
 * Compares an item before and after work at the forge, row by row, for several screens that share
 * this class. OnInit hides all rows, then fills them from the top through AddRow: either the
 * single value given as stat, or the main option followed by what the kind of work calls for.
 * Evolved pieces are matched by option type, changed options by position. The parameter needs both
 * items, as without them only the title is set.
 */
#include "View/GUI/Forge/ItemEnhanceResultUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>

COMPONENT(ItemEnhanceResultUi)

using enum ItemEnhanceResultUiParam::Rows;

// Test data for each screen, found by its id. Equal item ids mean that the work changes the piece
// itself, different ones that it becomes another.
static constexpr struct {
    UiId screen;
    const char* title;
    ItemEnhanceResultUiParam::Rows rows;
    int before, after;    // items
} samples[] = {{UiId::ItemEnhanceResultUi, "강화", Enhance, 110405, 110405},
    {UiId::ItemPromoteResultUi, "제련", Evolve, 110105, 110205}, {UiId::ItemCraftResuiltUi, "장비_제작", Evolve, 110001, 110101},
    {UiId::ItemAlchemyResultSuccessUi, "연금술", Evolve, 110402, 110502},
    {UiId::ItemLapidaryResultSuccessUi, "보석세공", Lapidary, 210002, 210003},
    {UiId::ItemCarveResultUi, "보석각인", Enhance, 110305, 110305},
    {UiId::ItemOptionResultUi, "옵션변경", Options, 110403, 110403}};

void ItemEnhanceResultUi::OnTest()
{
    const auto sample = std::ranges::find(samples, uiId, [](const auto& each) { return each.screen; });
    if (sample == std::end(samples))
        return;
    const auto make = [](int itemId) { return IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), 0, true); };
    const std::shared_ptr<Item> before = make(sample->before), item = make(sample->after);
    if (!before || !item)
        return;
    // The comparison gives 1 on the enhancing screen and 0 elsewhere, so that only there the
    // sample has gained a level.
    item->lv = uiId == UiId::ItemEnhanceResultUi;
    ItemEnhanceResultUiParam param{
        .shownAs = uiId, .title = Tr(sample->title), .previousItem = before, .item = item, .type = sample->rows};
    // Both samples have the same item id, so their options are set by hand: the first keeps its
    // type and grows, the second changes from hit rate to dodge rate.
    if (uiId == UiId::ItemOptionResultUi) {
        before->optTypes = {int(ItemOptType::CriticalRate), int(ItemOptType::HitRate), 0, 0};
        before->optVals = {300, 250, 0, 0};
        item->optTypes = {int(ItemOptType::CriticalRate), int(ItemOptType::DodgeRate), 0, 0};
        item->optVals = {500, 400, 0, 0};
    }
    if (uiId == UiId::ItemCarveResultUi)
        param.stat = {ItemOptType::AtkPower, 40, 85};
    SetUiParam(std::move(param));
}

void ItemEnhanceResultUi::OnInit()
{
    _title->SetText(_uiParam->title);
    _rowCount = 0;
    // Rows start hidden because AddRow only switches on those it fills.
    for (const Row& row : _rows)
        row.line->SetActive(false);
    if (!_uiParam->item || !_uiParam->previousItem)
        return;
    _previousItemUi->UpdateWith(*_uiParam->previousItem);
    _itemUi->UpdateWith(*_uiParam->item);
    // A stat replaces the option rows altogether, whatever the type says.
    if (const auto& stat = _uiParam->stat) {
        AddRow(ItemOptTypeS::GetTypeString(stat->type), ItemOptUiUtil::ToString(stat->type, stat->before),
            ItemOptUiUtil::ToString(stat->type, stat->after));
    } else {
        AddMainOption();
        // Enhance and Lapidary add nothing here; for them the main option is all there is.
        if (_uiParam->type == Options)
            AddRolledOptions();
        else if (_uiParam->type == Evolve)
            AddSubOptions();
    }
    SoundManager::Get().PlaySoundId("sfx_gear_result");
}

void ItemEnhanceResultUi::AddRow(std::string_view name, std::string_view before, std::string_view after)
{
    // Further rows are dropped silently once the layout has no line left.
    if (_rowCount == _rows.size())
        return;
    const Row& row = _rows[_rowCount++];
    row.line->SetActive(true);
    row.name->SetText(name);
    row.before->SetText(before);
    row.after->SetText(after);
}

void ItemEnhanceResultUi::AddMainOption()
{
    const ItemOptType type = ItemUtil::GetOptType(*_uiParam->item, 0);
    const int before = ItemUtil::GetItemBaseOptVal(*_uiParam->previousItem);
    const int after = ItemUtil::GetItemBaseOptVal(*_uiParam->item);
    // An unchanged main option is left out, as after a change of sub options, but Lapidary shows
    // it regardless. An old value of 0 appears as a dash.
    if (_uiParam->type == Lapidary || before != after)
        AddRow(ItemOptTypeS::GetTypeString(type), before > 0 ? ItemOptUiUtil::ToString(type, before) : "-",
            ItemOptUiUtil::ToString(type, after));
}

// Finds the value by type, as the position may differ between two pieces. Sub options count from
// 1, because index 0 is the main option, so four entries in optTypes mean indices 1 to 4. If a
// type occurs twice the first one counts; 0 stands for a type the item lacks.
static int GetSubOptVal(const IItem& item, ItemOptType type)
{
    for (int i = 1; i <= int(item.optTypes.size()); i++)
        if (ItemUtil::GetOptType(item, i) == type)
            return ItemUtil::GetOptVal(item, i);
    return 0;
}

// The new piece may have them in another order.
void ItemEnhanceResultUi::AddSubOptions()
{
    const IItem& item = *_uiParam->item;
    for (int i = 1; i <= int(item.optTypes.size()); i++) {
        const ItemOptType type = ItemUtil::GetOptType(item, i);
        if (type == ItemOptType::None)
            continue;
        // An option the old piece did not have comes back as 0 and is shown as new, with a dash on
        // the left.
        const int before = GetSubOptVal(*_uiParam->previousItem, type);
        AddRow(ItemOptTypeS::GetTypeString(type), before > 0 ? ItemOptUiUtil::ToString(type, before) : "-",
            ItemOptUiUtil::ToString(type, ItemUtil::GetOptVal(item, i)));
    }
}

// Compares position by position, since the type itself may have changed. In the test sample row 2
// has hit rate 250 on the left and dodge rate 400 on the right, so each side carries its own name
// and the row is labelled with the number. Positions that are empty in the new item are skipped.
void ItemEnhanceResultUi::AddRolledOptions()
{
    const auto describe = [](IItem& item, int index) {
        const ItemOptType type = ItemUtil::GetOptType(item, index);
        return type == ItemOptType::None
            ? std::string("-")
            : ItemOptTypeS::GetTypeString(type) + " " + ItemOptUiUtil::ToString(type, ItemUtil::GetOptVal(item, index));
    };
    for (int i = 1; i <= int(_uiParam->item->optTypes.size()); i++)
        if (ItemUtil::GetOptType(*_uiParam->item, i) != ItemOptType::None)
            AddRow(std::to_string(i), describe(*_uiParam->previousItem, i), describe(*_uiParam->item, i));
}
