#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// Which season and which of its rounds it is.
class SeasonRoundInfo : public Component {
public:
    void Show();

private:
    Ref<UILabel> seasonNO, seasonText, roundNO, maxRound;
    FIELDS_ON(SeasonRoundInfo, Component, seasonNO, seasonText, roundNO, maxRound)
};

// A tab of the guild war's home: the season's number over two pages with tabs of their own.
class SeasonTabsUi : public UiCtrl {
protected:
    struct Page {
        const char *title, *name, *layout;
    };
    // `open` may load the page later, say after a request.
    void InitTabs(TabCtrl& tabs, std::array<Page, 2> pages, std::function<void(int tab)> open);
    void LoadPage(const Page& page) { _ctrlManager.LoadPanel(page.name, page.layout); }

    Ref<SeasonRoundInfo> seasonInfo;

private:
    CtrlManager _ctrlManager{*this};
    FIELDS_ON(SeasonTabsUi, UiCtrl, seasonInfo)
};
