/*
 * Builds the settings' tab bar from a static table; a tab's handler loads its page when the tab is
 * enabled and disables it otherwise.
 */
#include "View/GUI/GameConfig/GameConfigMainUi.h"

#include "DB/I18N.h"
#include "View/GUI/Base/UiPrefabPath.h"

COMPONENT(GameConfigMainUi)

static constexpr struct {
    // `page` is the key by which the panel is loaded and later disabled, so it must differ from
    // tab to tab.
    const char *title, *page;
    UiId layout;
} tabs[] = {
    {"환경설정창_게임설정_서브탭0", "GameConfigPage", UiId::GameConfigGeneralPageUi},
    {"환경설정창_게임설정_서브탭1", "PushPage", UiId::GameConfigPushPageUi},
    {"환경설정창_게임설정_서브탭3", "LanguagePage", UiId::GameConfigLanguagePageUi},
    {"계정", "AccountPage", UiId::GameConfigAccountPageUi},
};

void GameConfigMainUi::OnInit()
{
    _subTanCtrl->Clear();
    for (int i = 0; i < int(std::size(tabs)); i++)
        _subTanCtrl->Setup(i, Tr(tabs[i].title), TabState::Enable, [this](int idx, TabState state) {
            if (state == TabState::Enable)
                _ctrlManager.LoadPanel(tabs[idx].page, ResourcesPath::GetUiPrefabPath(tabs[idx].layout));
            else
                _ctrlManager.Disable(tabs[idx].page);
        });
    // Comes after the loop, since it is a tab's handler that loads its page.
    _subTanCtrl->Show(0);
}

std::optional<DashboardModification> GameConfigMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("환경_설정"), .layout = DashboardLayoutType::Inventory};
}
