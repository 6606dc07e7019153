#include "View/GUI/Forge/ItemEnhanceResultUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "View/Sound/SoundManager.h"

COMPONENT(ItemEnhanceResultUi)

using enum ItemEnhanceResultUiParam::Rows;

void ItemEnhanceResultUi::OnTest()
{
    const std::shared_ptr<Item> item = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(110405), 0, true);
    if (!item)
        return;
    const std::shared_ptr<Item> before = item->clone();
    item->lv = 1;
    SetUiParam(ItemEnhanceResultUiParam{.title = Tr("강화"), .previousItem = before, .item = item});
}

void ItemEnhanceResultUi::OnInit()
{
    _title->SetText(_uiParam->title);
    _rowCount = 0;
    for (const Row& row : _rows)
        row.line->SetActive(false);
    if (!_uiParam->item || !_uiParam->previousItem)
        return;
    _previousItemUi->UpdateWith(*_uiParam->previousItem);
    _itemUi->UpdateWith(*_uiParam->item);
    if (const auto& stat = _uiParam->stat) {
        AddRow(ItemOptTypeS::GetTypeString(stat->type), ItemOptUiUtil::ToString(stat->type, stat->before),
            ItemOptUiUtil::ToString(stat->type, stat->after));
    } else {
        AddMainOption();
        if (_uiParam->type == Options)
            AddRolledOptions();
        else if (_uiParam->type == Evolve)
            AddSubOptions();
    }
    SoundManager::Get().PlaySoundId("sfx_gear_result");
}

void ItemEnhanceResultUi::AddRow(std::string_view name, std::string_view before, std::string_view after)
{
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
    if (_uiParam->type == Lapidary || before != after)
        AddRow(ItemOptTypeS::GetTypeString(type), before > 0 ? ItemOptUiUtil::ToString(type, before) : "-",
            ItemOptUiUtil::ToString(type, after));
}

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
        const int before = GetSubOptVal(*_uiParam->previousItem, type);
        AddRow(ItemOptTypeS::GetTypeString(type), before > 0 ? ItemOptUiUtil::ToString(type, before) : "-",
            ItemOptUiUtil::ToString(type, ItemUtil::GetOptVal(item, i)));
    }
}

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
