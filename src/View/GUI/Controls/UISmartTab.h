#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// What one tab says. A text that comes from a callback follows the language.
struct OldTabDef {
    using GetLabelCb = std::function<std::string()>;

    std::string label, spName;
    GetLabelCb labelCb;

    OldTabDef(std::string label, std::string spName = {}) : label(std::move(label)), spName(std::move(spName)) {}
    OldTabDef(const char* label, std::string spName = {}) : OldTabDef(std::string(label), std::move(spName)) {}
    OldTabDef(GetLabelCb labelCb, std::string spName = {})
        : label(labelCb ? labelCb() : ""),
          spName(std::move(spName)),
          labelCb(std::move(labelCb))
    {
    }
};

// A bar of buttons of which one is chosen.
class UISmartTab : public UiCtrl {
public:
    using ChangeCb = std::function<void()>;

    static inline Ref<UISmartTab> current;    // whose change is being told
    UIEventList onTabChanged;

    int GetTabIdx() const { return _tabIdx; }    // -1: none yet
    int GetCount() const { return int(_tabDefs.empty() ? _buttons.size() : _tabDefs.size()); }
    void Setup(int tabIdx, ChangeCb overrideChangeCb, bool notifyInitialChange);
    // Buttons without a definition are hidden.
    void Setup(int tabIdx, std::vector<OldTabDef> defs, ChangeCb overrideChangeCb, bool notifyInitialChange);
    void SetTabIdx(int idx, bool notifyThisChange);
    void OnButtonClick();

    void OnInit() override;

private:
    void LayOut(std::vector<OldTabDef> defs);
    void OnChangeTab(bool notify);
    void OnLanguageChanged();

    std::vector<Ref<UISmartButton>> _buttons;
    std::vector<Ref<Object>> _splitters;    // each behind the tab of its number
    bool _useColor = true, _rightAlign = false;
    Color _selectedColor{1, 1, 1, 1}, _normalColor{0.5f, 0.5f, 0.5f, 1};
    int _tabIdx = -1;
    std::vector<OldTabDef> _tabDefs;
    std::optional<Vec3> _button0Pos;    // as the layout has it
    float _buttonXInterval = 0;
    FIELDS_ON(UISmartTab, UiCtrl, onTabChanged, _useColor, _rightAlign, _selectedColor, _normalColor, _buttons)
    MAYBE(UISmartTab, _splitters)
    METHODS(UISmartTab, OnButtonClick)
};
