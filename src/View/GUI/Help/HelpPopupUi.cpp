/*
 * Opens a help popup on a topic, whose layout lists the menus and their pages, and ties help
 * buttons to it. Show replaces a popup that is already open and calls LoadContent, which makes a
 * tab for each menu. Enabling a tab starts at its first page, and ChangePage steps on from there.
 * Both end in LoadPage, which fills the panel and then sets the title and the page buttons to
 * match.
 */
#include "View/GUI/Help/HelpPopupUi.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Framework/Log/ExceptionUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/UISmartButton.h"

COMPONENT(HelpContent)
COMPONENT(HelpPopupUi)
COMPONENT(HelpPageUi)
COMPONENT(HelpButton)

static const std::string textPage = "GUI/Help/HelpTextOnlyPage";

void HelpPopupUi::Show(std::string_view contentName, int defaultTab)
{
    GuiManager& gui = *GuiManager::Instance;
    gui.CloseUi(gui.FindCurrPopupUi(UiId::NewHelpPopupUi));
    if (const auto popup = dynamic_cast<HelpPopupUi*>(gui.ShowPopup(UiId::NewHelpPopupUi).Get()))
        popup->LoadContent(contentName, defaultTab);
}

void HelpPopupUi::OnTest()
{
    // Show loads its topic right after the popup opens, so a frame later _content tells whether
    // one was given.
    routines::NextFrame(this, [this] {
        if (!_content)    // else somebody has opened it with a topic
            LoadContent(HelpContentPaths::Arena, 0);
    });
}
void HelpPopupUi::OnInit() { _tab->Clear(); }

void HelpPopupUi::LoadContent(std::string_view contentName, int defaultTab)
{
    const std::string path = std::string("GUI/HelpContent/").append(contentName);
    const Ref<Object> layout = layouts::Load(path);
    // A layout that is missing and one without a HelpContent both end as null and meet the same
    // check below.
    _content = layout ? layout->Get<HelpContent>() : nullptr;
    Require(_content, "Could not load prefab : {0}", path);
    // Keeps the folder with its slash: "GUI/HelpContent/Arena/ArenaHelp" gives
    // "GUI/HelpContent/Arena/", to which LoadPage adds the names of layouts.
    _menuPagePath = path.substr(0, path.rfind('/') + 1);
    for (int i = 0; i < int(_content->menus.size()); i++)
        _tab->Setup(i, I18N::Translate<GuideLocalDB>(_content->menus[size_t(i)].menuNameKey), TabState::Disable,
            [this](int tabIdx, TabState state) { ShowMenu(tabIdx, state); });
    // Of two menus, 0 and 1 are taken as given; 2 or -1 falls back to the first.
    const bool hasTab = defaultTab >= 0 && defaultTab < int(_content->menus.size());    // some topics have one page for all
    _tab->Show(hasTab ? defaultTab : 0);
}

// Pages of text share one panel.
const std::string& HelpPopupUi::GetPageName(const HelpContent::Page& page) const
{
    return page.prefabName.empty() ? textPage : page.prefabName;
}

void HelpPopupUi::ShowMenu(int tabIdx, TabState state)
{
    if (state == TabState::Enable) {
        _currPageIdx = 0;
        LoadPage();
        return;
    }
    // Goes through all pages of the menu, since ChangePage merely disables those it leaves. The
    // panel for text is kept, because other menus use it too.
    for (const HelpContent::Page& page : _content->menus.at(size_t(tabIdx)).pages)
        if (!page.prefabName.empty())
            _cm.Destroy(page.prefabName);
    _cm.Disable(textPage);
}

void HelpPopupUi::LoadPage()
{
    // at() throws for a menu without pages, so each menu that can be opened needs at least one.
    const HelpContent::Page& page = GetMenu().pages.at(size_t(_currPageIdx));
    const std::string& name = GetPageName(page);
    // The panel is registered under the short name, the one that ChangePage and ShowMenu use to
    // disable or destroy it.
    const Ref<UiCtrl> panel = _cm.LoadPanel(name, page.prefabName.empty() ? textPage : _menuPagePath + name);
    if (const auto text = page.prefabName.empty() ? dynamic_cast<HelpPageUi*>(panel.Get()) : nullptr)
        text->_mainText->SetText(I18N::Translate<GuideLocalDB>(page.textKey));
    UpdatePageButtons();
}

void HelpPopupUi::ChangePage(int step)
{
    // Has to run before the index moves, as it names the page being left.
    _cm.Disable(GetPageName(GetMenu().pages.at(size_t(_currPageIdx))));
    _currPageIdx += step;
    LoadPage();
}

static std::string TranslateTitle(const std::string& key)
{
    // Asks for an empty text when the guides lack the key, which is the sign to try the
    // interface's table.
    const std::string title = I18N::Translate<GuideLocalDB>(key, I18N::TranslationOption::ReturnEmptyIfNoVaue);
    return title.empty() ? Tr(key) : title;
}

void HelpPopupUi::UpdatePageButtons()
{
    const HelpContent::Menu& menu = GetMenu();
    const int pageCount = int(menu.pages.size());
    _pageNaviRootGo->SetActive(!menu.hidePageNavi);
    // Of three pages, the first enables just the right button, the second both, the last just the
    // left. This keeps the steps of ChangePage within the pages.
    _leftPageBt->SetButtonEnabled(_currPageIdx > 0);
    _rightPageBt->SetButtonEnabled(_currPageIdx < pageCount - 1);
    _title->SetText(Format("{0} - {1}", TranslateTitle(_content->title), I18N::Translate<GuideLocalDB>(menu.menuNameKey)));
    _pageDesc->SetText(Format("[{0}/{1}]", _currPageIdx + 1, pageCount));
}

void HelpPopupUi::OnClickGoTopHelp() { GuiManager::Get().ShowPopup(UiId::TopHelpPopupUi, {}, UiPush::Push); }

void HelpButton::OnFirstFrame()
{
    // The handler holds its own copy of the path, so it does not reach back into this component.
    // Without a UISmartButton on the same object nothing is set.
    if (const Ref<UISmartButton> button = GetObject().Get<UISmartButton>())
        button->SetClickHandler([path = _helpContentPath] { HelpPopupUi::Show(path); });
}
