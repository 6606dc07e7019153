#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Home.h"
#include "View/GUI/Tooltip/StatueItemTooltipUiParam.h"
#include "View/GUI/Tooltip/TooltipUi.h"

struct StatueItemDef;

// A place on a statue that takes one kind of piece.
class StatueSlotUiCtrl : public Component {
public:
    StatueSlotType _slotType{};
    int _slotIdx = 0;
    FIELDS_ON(StatueSlotUiCtrl, Component, _slotType, _slotIdx)
};

// Names a piece of a statue above its icon, while a finger holds that down.
class StatueItemTooltipUiCtrl : public TooltipUi<StatueItemTooltipUiCtrl, StatueItemTooltipUiParam> {
public:
    static void ShowTooltip(const StatueItemDef& statue, UIWidget& clicked);    // in place of the one that is open

    void OnTest() override;
    void OnInit() override;

private:
    Ref<UISprite> _backframe;
    Ref<UILabel> _title, _desc;
    FIELDS_ON(StatueItemTooltipUiCtrl, UiCtrl, _backframe, _title, _desc)
};
