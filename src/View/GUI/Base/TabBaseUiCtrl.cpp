/*
 * Builds a tabbed screen that keeps one page screen per cell, a pair of main tab and page index. A
 * main tab change sets up the sub-tabs or goes straight to OnChangeSubTab, which opens the page at
 * once or after its onAsyncOpen calls back. OpenPage then shows that cell's page and hides the
 * others. The methods index into _tabs, so OnInit has to fill it before a tab bar can call back.
 */
#include "View/GUI/Base/TabBaseUiCtrl.h"

#include "Framework/Log/ExceptionUtil.h"
#include "View/GUI/Base/GuiManager.h"

#include <algorithm>

static std::vector<TabDef> DefsOf(const std::vector<TabBaseUiCtrl::Tab>& tabs)
{
    std::vector<TabDef> defs;
    for (const TabBaseUiCtrl::Tab& tab : tabs)
        defs.push_back(tab.def);
    return defs;
}

void TabBaseUiCtrl::OnInit()
{
    OnInit_TabGroup();
    _tabs = OnSetup();
    // An empty list passes this test too, so the Require below checks for it separately.
    const bool hasPages = std::ranges::none_of(_tabs, [](const Tab& tab) { return tab.pages.empty(); });
    Require(!_tabs.empty() && hasPages, "{0}: PageUiId setting error.", GetObject().name);
    const int first = std::max(_uiParam->mainTabIdx, 0);
    // A bar whose layout names handlers keeps them.
    const UISmartTab::ChangeCb onChange = [this] { OnChangeMainTab(); };
    _mainTab->Setup(first, DefsOf(_tabs), _mainTab->onTabChanged.IsEmpty() ? onChange : nullptr, true);
    OnInit_PostTabBaseUi();
}

void TabBaseUiCtrl::OnChangeMainTab()
{
    const int main = GetMainTabIdx();
    const std::vector<TabDef>& subTabs = _tabs.at(size_t(main)).subTabDefs;
    if (_subTab)
        _subTab->SetActive(!subTabs.empty());
    if (!_subTab || subTabs.empty())
        return OnChangeSubTab();
    // The sub-tab asked for counts only on the main tab asked for. With mainTabIdx 2 and subTabIdx
    // 1, tab 2 begins at sub-tab 1 and tab 0 at sub-tab 0.
    const bool isWanted = _uiParam->mainTabIdx == main && _uiParam->subTabIdx >= 0;
    _subTab->Setup(
        isWanted ? _uiParam->subTabIdx : 0, subTabs, [this] { OnChangeSubTab(); }, true);
}

int TabBaseUiCtrl::GetSubTabIdx() const
{
    return _subTab && !_tabs.at(size_t(GetMainTabIdx())).subTabDefs.empty() ? _subTab->GetTabIdx() : 0;
}

TabBaseUiCtrl::Cell TabBaseUiCtrl::GetCurrCell() const
{
    const int main = GetMainTabIdx();
    // Sub-tabs that share a single page all map to index 0, so switching between them refreshes
    // that page instead of making another.
    return {main, _tabs.at(size_t(main)).pages.size() == 1 ? 0 : GetSubTabIdx()};
}

Ref<UiCtrl> TabBaseUiCtrl::GetCurrPageUi() const
{
    const auto page = _tabPageUis.find(GetCurrCell());
    return page != _tabPageUis.end() ? page->second : nullptr;
}

void TabBaseUiCtrl::OnChangeSubTab()
{
    const Cell cell = GetCurrCell();
    const Page& page = _tabs[size_t(cell.first)].pages.at(size_t(cell.second));
    if (!page.onAsyncOpen)
        return OpenPage(cell, {});
    // Until the answer comes the earlier page stays. An answer for a cell that is no longer chosen
    // is dropped.
    page.onAsyncOpen(IfOpen([this, cell](UiParamPtr param) {
        if (cell == GetCurrCell())
            OpenPage(cell, std::move(param));
    }));
}

void TabBaseUiCtrl::OpenPage(Cell cell, UiParamPtr param)
{
    for (const auto& [other, ui] : _tabPageUis) {
        if (!ui)
            continue;
        if (other == cell && ui->IsShown())
            ui->Refresh();
        else if (other == cell)
            ui->SetNeedRefresh();
        ui->SetActive(other == cell);
    }
    // Looked up after the loop, so a page made here is not also refreshed by it.
    Ref<UiCtrl>& ui = _tabPageUis[cell];
    const Page& page = _tabs[size_t(cell.first)].pages[size_t(cell.second)];
    if (!ui)
        ui = GuiManager::Get().LoadChildUi(this, page.uiId, param ? std::move(param) : page.param);
}

AnyRef TabBaseUiCtrl::BindNpcSfx(const std::string& sfxId)
{
    const AnyRef sfx = bindBackdropSfx ? bindBackdropSfx(*this, sfxId) : AnyRef();
    // Without an effect the dark background stays.
    if (_backDimmerGo && sfx.Get())
        _backDimmerGo->SetActive(false);
    return sfx;
}
