/*
 * Declares the screen that sets an item's old values beside its new ones; OnInit picks which of
 * the Add methods fill the rows.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Forge/ItemEnhanceResultUiParam.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// An item before and after the forge has worked on it.
class ItemEnhanceResultUi : public UiCtrlT<ItemEnhanceResultUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    struct Row {
        Ref<Object> line;
        Ref<UILabel> name, before, after;
        FIELDS(Row, line, name, before, after)
    };
    void AddRow(std::string_view name, std::string_view before, std::string_view after);
    void AddMainOption();
    void AddSubOptions();
    void AddRolledOptions();

    Ref<UILabel> _title;
    Ref<ItemEntryUiCtrl> _previousItemUi, _itemUi;
    std::vector<Row> _rows;
    // Next free entry of _rows. OnInit resets it, and AddRow raises it until the rows run out.
    size_t _rowCount = 0;
    FIELDS_ON(ItemEnhanceResultUi, UiCtrl, _title, _previousItemUi, _itemUi, _rows)
};
