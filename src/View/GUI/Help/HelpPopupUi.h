#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Help/HelpContent.h"

class UISmartButton;

// Explains one topic, page by page.
class HelpPopupUi : public UiCtrl {
public:
    // In place of the one that is open.
    static void Show(std::string_view contentName, int defaultTab = 0);

    void OnClickLeftPage() { ChangePage(-1); }
    void OnClickRightPage() { ChangePage(1); }
    void OnClickGoTopHelp();

    void OnTest() override;
    void OnInit() override;

private:
    void LoadContent(std::string_view contentName, int defaultTab);
    void ShowMenu(int tabIdx, TabState state);
    void LoadPage();
    void ChangePage(int step);
    void UpdatePageButtons();
    const HelpContent::Menu& GetMenu() const { return _content->menus.at(size_t(_tab->GetCurrIdx())); }
    const std::string& GetPageName(const HelpContent::Page& page) const;

    Ref<UILabel> _title, _pageDesc;
    Ref<TabCtrl> _tab;
    Ref<Object> _pageNaviRootGo;
    Ref<UISmartButton> _leftPageBt, _rightPageBt;

    CtrlManager _cm{*this};
    Ref<HelpContent> _content;
    std::string _menuPagePath;    // where the content's own pages stand
    int _currPageIdx = 0;
    FIELDS_ON(HelpPopupUi, UiCtrl, _title, _pageDesc, _tab, _pageNaviRootGo, _leftPageBt, _rightPageBt)
    METHODS(HelpPopupUi, OnClickLeftPage, OnClickRightPage, OnClickGoTopHelp)
};

// A page of text alone.
class HelpPageUi : public UiCtrl {
public:
    Ref<UILabel> _mainText;
    FIELDS_ON(HelpPageUi, UiCtrl, _mainText)
};

// Opens a topic: on the object of any button.
class HelpButton : public Component {
public:
    void OnFirstFrame() override;

private:
    std::string _helpContentPath;
    FIELDS_ON(HelpButton, Component, _helpContentPath)
    ALIASES(HelpButton, "content=_helpContentPath")
};
