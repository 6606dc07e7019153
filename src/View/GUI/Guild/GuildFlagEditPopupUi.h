#pragma once
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagEditPopupUiParam.h"
#include "View/GUI/Guild/GuildFlagImg.h"

struct GuildFlagDef;

// A shape or a sign to choose.
class GuildFlagShapeEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const GuildFlagDef& shape, bool isChosen);

private:
    Ref<UITexture> _icon;
    Ref<Object> _selected;
    FIELDS_ON(GuildFlagShapeEntryUiCtrl, UIListEntry, _icon, _selected)
};

// The editor of badges: shapes, signs and colours, beside what comes out.
class GuildFlagEditPopupUi : public UiCtrlT<GuildFlagEditPopupUiParam> {
public:
    void OnClickSave();
    void OnClickRandom();
    void OnClickColorBtn(int part, int color);

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    struct ColorButton {
        Ref<UISprite> color;
        Ref<Object> chosen;
        FIELDS(ColorButton, color, chosen)
    };
    void ShowTab(int tab);
    void ShowShapes();
    void ShowColors(std::vector<ColorButton>& buttons, int chosen);

    Ref<TabCtrl> _tabCtrl;
    Ref<GuildFlagImg2> _preview;
    Ref<UIListView> _itemListView;
    Ref<Object> _itemArea, _colorListView;
    std::vector<ColorButton> _colorList1, _colorList2;    // of the shape, of the sign

    std::vector<const GuildFlagDef*> _shapes[2];    // shapes, signs
    std::vector<int> _badgeUnits;
    int _shown = 0;    // which of the shapes
    FIELDS_ON(
        GuildFlagEditPopupUi, UiCtrl, _tabCtrl, _preview, _itemListView, _itemArea, _colorListView, _colorList1, _colorList2)
    METHODS(GuildFlagEditPopupUi, OnClickSave, OnClickRandom, OnClickColorBtn)
};
