#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// Excited: looks chosen whatever is chosen, such as the parent of sub-tabs. Tabs are told Enable and Disable when they are
// chosen and left, and Lock when a locked one is touched.
ENUM(TabState, int, None /* not set up */, Enable, Disable, Lock, Excited)

// What one tab says, and the picture of its frame. A text that comes from a callback follows the language.
struct TabDef {
    using GetLabelCb = std::function<std::string()>;

    std::string label, spName;
    GetLabelCb labelCb;

    TabDef(std::string label, std::string spName = {}) : label(std::move(label)), spName(std::move(spName)) {}
    TabDef(const char* label, std::string spName = {}) : TabDef(std::string(label), std::move(spName)) {}
    TabDef(GetLabelCb labelCb, std::string spName = {})
        : label(labelCb ? labelCb() : ""),
          spName(std::move(spName)),
          labelCb(std::move(labelCb))
    {
    }
};

// One tab, as the layout makes it and the screen sets it up.
struct TabBehaviourInfo {
    Ref<UISmartButton> button;
    Ref<Object> delimiter, lockGo;
    std::string title;
    TabState state = TabState::None;
    std::function<void(int idx, TabState)> onActive;
    std::function<void(TabBehaviourInfo&)> onUpdate;    // every frame
    FIELDS(TabBehaviourInfo, button)
    MAYBE(TabBehaviourInfo, delimiter, lockGo)
};

// The tabs of a screen, which are mostly paired with the pages of a CtrlManager:
//
//   _tab->Setup(0, Tr("기술"), TabState::Enable, [this](int, TabState state) { … });
//   _tab->Show(0);
class TabCtrl : public UiCtrl {
public:
    std::vector<TabBehaviourInfo> buttons;
    // When set, a touch only asks here; the screen goes on with ChangeTab if it agrees.
    std::function<void(int idx)> onCustomChangeTab;

    int GetCurrIdx() const { return _currIdx; }    // -1: none
    // Methods with an index return false when there is no such tab.
    bool Setup(int idx, std::string_view title, TabState state, std::function<void(int, TabState)> onActive = {},
        std::function<void(TabBehaviourInfo&)> onUpdate = {}, std::string_view buttonId = {});
    bool SetState(int idx, TabState state);
    bool Show(int idx);
    virtual void CustomChangeTab(int idx);    // what a touch does
    void ChangeTab(int idx);
    void Clear();    // hides all until they are set up again
    void OnButtonClick();

    void OnInit() override;
    void OnClose() override { _currIdx = -1; }    // the next opening shows its tab anew
    void OnUpdate() override;

protected:
    virtual void SetLook(const TabBehaviourInfo& tab, bool isChosen) const;

    bool _useColor = true;    // of the tab's text
    Color _selectedColor = Color::Rgb(0xf3b94d), _normalColor = Color::Rgb(0xa9b8d4), _lockedColor = Color::Rgb(0x6d7fa3);

private:
    bool Has(int idx) const { return idx >= 0 && idx < int(buttons.size()); }
    void Tell(int idx, TabState state) const;

    int _currIdx = -1;
    FIELDS_ON(TabCtrl, UiCtrl, buttons, _useColor, _selectedColor, _normalColor, _lockedColor)
    METHODS(TabCtrl, OnButtonClick)
};
