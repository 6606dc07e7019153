/*
 * Binds each tab to a page that is loaded when the tab is enabled and disabled along with it.
 */
#include "View/GUI/Barrack/PageTabs.h"

#include "DB/I18N.h"

void SetupPageTabs(TabCtrl& tabs, CtrlManager& pages, const std::vector<PageTab>& list)
{
    tabs.Clear();
    for (int i = 0; i < int(list.size()); i++) {
        const PageTab& tab = list[size_t(i)];
        // The tab is copied, but pages is held by reference and must outlive these handlers.
        const auto onActive = [&pages, tab](int, TabState state) {
            if (state == TabState::Disable)
                pages.Disable(tab.name);
            else if (const Ref<UiCtrl> page = state == TabState::Enable ? pages.LoadPanel(tab.name, tab.layout) : nullptr)
                tab.onShow(*page);
        };
        tabs.Setup(i, Tr(tab.title), TabState::Enable, onActive, {}, tab.buttonId);
    }
}
