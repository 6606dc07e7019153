/*
 * Shows help pages in tabs, all in one scroll view. Choosing a tab loads its panel under a name
 * built from the tab's index, and a tab in another state disables the panel of that same name.
 * Closing destroys all of them.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// The rules of the guild war, page by page.
class GwarHelpMainUi : public UiCtrl {
public:
    void OnInit() override;
    void OnClose() override { _cm.DestroyAll(); }

private:
    void ShowPage(int tab, TabState state);

    Ref<TabCtrl> _mainTab;
    Ref<UIScrollView> _scrollView;
    CtrlManager _cm{*this};
    FIELDS_ON(GwarHelpMainUi, UiCtrl, _mainTab, _scrollView)
};
COMPONENT(GwarHelpMainUi)

// A page: its texts stand in the layout.
class GwarHelpPageUi : public UiCtrl {
    FIELDS_ON(GwarHelpPageUi, UiCtrl)
};
COMPONENT(GwarHelpPageUi)

void GwarHelpMainUi::OnInit()
{
    static constexpr const char* titles[] = {"기본개념", "조작", "자원", "거점", "왕국기술"};
    // The slot has to be set before a tab loads a panel.
    _cm.SetSlot(&_scrollView->GetObject());
    _mainTab->Clear();
    for (int i = 0; i < int(std::size(titles)); i++)
        _mainTab->Setup(i, Tr(titles[i]), TabState::Enable, [this](int tab, TabState state) { ShowPage(tab, state); });
    _mainTab->Show(0);
}

void GwarHelpMainUi::ShowPage(int tab, TabState state)
{
    // Tabs count from 0 and pages from 1: tab 0 loads GwarHelpPageUi1, so each title needs a
    // layout with its number.
    const std::string name = Format("GWarHelpPage{0}", tab + 1);
    if (state != TabState::Enable)
        return _cm.Disable(name);
    _cm.LoadPanel(name, Format("GUI/Guildwar/GwarHelpPageUi{0}", tab + 1));
    _scrollView->ResetPosition();
}
