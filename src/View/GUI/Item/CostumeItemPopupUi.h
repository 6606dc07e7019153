/*
 * Declares the popup that joins a turning costume model, the hero's texts and an item panel.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Item/CostumeItemPopupUiParam.h"
#include "View/GUI/Item/CostumeModelUi.h"
#include "View/GUI/Item/ItemPanelUi.h"

// A costume, and its hero in it.
class CostumeItemPopupUi : public UiCtrlT<CostumeItemPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    // The model is drawn relative to the popup's panel, so its render queue must follow when the
    // popup moves forward.
    void OnDepthRaised(int /*depthOffset*/) override { _modelUi->UpdateRenderQueue(); }

private:
    Ref<ItemPanelUi> _itemPanel;
    Ref<CostumeModelUi> _modelUi;
    Ref<UILabel> _heroName, _heroDesc;
    FIELDS_ON(CostumeItemPopupUi, UiCtrl, _itemPanel, _modelUi, _heroName, _heroDesc)
};
