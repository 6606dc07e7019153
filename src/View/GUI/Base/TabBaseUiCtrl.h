#pragma once
#include "View/GUI/Controls/UISmartTab.h"

#include <map>

// Which tabs to begin with; -1: the first.
struct TabBaseUiParam : UiParam {
    int mainTabIdx = -1, subTabIdx = -1;
};
struct TabPageUiParam : UiParam {};

// A screen with tabs, maybe with sub-tabs below them, and a screen of its own as the page of each. A page is made when it is
// first chosen, and refreshed whenever it shows again.
class TabBaseUiCtrl : public UiCtrlT<TabBaseUiParam> {
public:
    struct Page {
        UiId uiId;
        UiParamPtr param = {};
        // When set, the page opens once this calls back, say after a request; unless the player has gone elsewhere by then.
        std::function<void(std::function<void(UiParamPtr)> doOpenPageUi)> onAsyncOpen = {};
    };
    struct Tab {
        TabDef def;
        std::vector<Page> pages;    // one for all sub-tabs, or one for each
        std::vector<TabDef> subTabDefs = {};
    };

    int GetMainTabIdx() const { return _mainTab->GetTabIdx(); }
    int GetSubTabIdx() const;             // 0 without sub-tabs
    Ref<UiCtrl> GetCurrPageUi() const;    // null until it is open
    void OnClickClose() { Close(); }
    static inline std::function<AnyRef(UiCtrl& screen, const std::string& sfxId)> bindBackdropSfx;    // the backdrops fill it in

    void OnInit() final;

protected:
    virtual std::vector<Tab> OnSetup() = 0;
    virtual void OnInit_TabGroup() {}         // before the tabs stand
    virtual void OnInit_PostTabBaseUi() {}    // the first page is open

    AnyRef BindNpcSfx(const std::string& sfxId);    // an effect in place of the dark background

    Ref<UISmartTab> _mainTab, _subTab;
    Ref<Object> _backDimmerGo;

private:
    using Cell = std::pair<int, int>;    // main tab and page
    Cell GetCurrCell() const;
    void OnChangeMainTab();
    void OnChangeSubTab();
    void OpenPage(Cell cell, UiParamPtr param);

    std::vector<Tab> _tabs;
    std::map<Cell, Ref<UiCtrl>> _tabPageUis;
    FIELDS_ON(TabBaseUiCtrl, UiCtrl, _mainTab)
    MAYBE(TabBaseUiCtrl, _subTab, _backDimmerGo)
    METHODS(TabBaseUiCtrl, OnClickClose)
};

// A page. Its owner is none when it stands in another kind of screen.
template<class ParamT = TabPageUiParam> class TabPageUiCtrlT : public UiCtrlT<ParamT> {
protected:
    Ref<TabBaseUiCtrl> GetOwnerTabBaseUi() const { return dynamic_cast<TabBaseUiCtrl*>(this->GetParentUi().Get()); }
};
using TabPageUiCtrl = TabPageUiCtrlT<>;
