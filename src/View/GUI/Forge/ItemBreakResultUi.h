#pragma once
#include "Engine/Scene/Routine.h"
#include "Logic/UnifiedReward.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Forge/ItemBreakResultUiParam.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// Shows the materials one after the other, each with a flash.
class ItemBreakResultUi : public UiCtrlT<ItemBreakResultUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    struct Line {
        Ref<Object> line;
        Ref<ItemEntryUiCtrl> entry;
        Ref<UISprite> flash;
        FIELDS(Line, line, entry, flash)
    };
    Routine Reveal(size_t count);

    std::vector<Line> _lines;
    FIELDS_ON(ItemBreakResultUi, UiCtrl, _lines)
};
