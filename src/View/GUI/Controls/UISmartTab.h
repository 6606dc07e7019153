#pragma once
#include "View/GUI/Controls/TabCtrl.h"

using OldTabDef = TabDef;

// The tabs of older screens: a TabCtrl with one list of handlers for all, which also run when the chosen tab is touched again.
class UISmartTab : public TabCtrl {
public:
    using ChangeCb = std::function<void()>;

    static inline Ref<UISmartTab> current;    // whose change is being told
    UIEventList onTabChanged;

    UISmartTab();
    int GetTabIdx() const { return GetCurrIdx(); }    // -1: none yet
    int GetCount() const { return int(_tabDefs.empty() ? _buttons.size() : _tabDefs.size()); }
    void Setup(int tabIdx, ChangeCb overrideChangeCb, bool notifyInitialChange);
    // Buttons without a definition are hidden.
    void Setup(int tabIdx, std::vector<TabDef> defs, ChangeCb overrideChangeCb, bool notifyInitialChange);
    void SetTabIdx(int idx, bool notifyThisChange);
    void CustomChangeTab(int idx) override { SetTabIdx(idx, true); }

    void OnInit() override;
    void OnClose() override {}    // keeps its tab

protected:
    void SetLook(const TabBehaviourInfo& tab, bool isChosen) const override;

private:
    void TakeButtons();
    void LayOut(std::vector<TabDef> defs);
    void AlignRight();
    void OnLanguageChanged();

    std::vector<Ref<UISmartButton>> _buttons;
    std::vector<Ref<Object>> _splitters;    // each behind the tab of its number
    bool _rightAlign = false;
    std::vector<TabDef> _tabDefs;
    std::optional<Vec3> _button0Pos;    // as the layout has it
    float _buttonXInterval = 0;
    FIELDS_ON(UISmartTab, TabCtrl, onTabChanged, _rightAlign, _buttons)
    MAYBE(UISmartTab, _splitters)
};
