#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

class TestListRow : public UIListEntry {
public:
    Ref<UILabel> _name, _value;
    Ref<Object> _chosen;
    FIELDS_ON(TestListRow, UIListEntry, _name, _value, _chosen)
};

class TestListSlot : public UIListEntry {
public:
    Ref<UISprite> _icon, _frame;
    Ref<UILabel> _count;
    FIELDS_ON(TestListSlot, UIListEntry, _icon, _frame, _count)
};

// Lists of thousands of rows and slots, and a bar of tabs that filters them.
class TestListUi : public UiCtrl {
public:
    void OnInit() override;

private:
    void ShowRows(size_t count);

    Ref<UIListView> _rows, _slots;
    Ref<TabCtrl> _filter;
    int _chosenRow = 0;
    FIELDS_ON(TestListUi, UiCtrl, _rows, _slots, _filter)
};
