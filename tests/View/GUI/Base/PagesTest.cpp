/*
 * Checks how pages are made, kept and swapped, at three levels: CtrlManager, which holds pages by
 * name, TabCtrl, which reports state changes to callbacks, and TabBaseUiCtrl, which maps a pair of
 * main tab and sub-tab to a page. The tab tests build their buttons by hand and record the
 * callbacks in a string, so that order and number are checked together. StoryTabsUi keeps the
 * callback that opens its last page, which lets a test decide when that page arrives.
 */
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Base/TabBaseUiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "tests/View/GUI/Base/Screens.h"

class PagesTest : public ScreensTest {
protected:
    template<class T> Ref<T> Open(UiParamPtr param = {})
    {
        // The type's name serves as both string arguments, and the cast gives null when the loaded
        // screen is not a T.
        return dynamic_cast<T*>(gui->LoadChildUi({}, TypeName<T>(), TypeName<T>(), std::move(param)).Get());
    }
};

TEST_F(PagesTest, APageIsMadeOnceAndThenOnlyShown)
{
    const Ref<UiCtrl> owner = gui->LoadMainUi(UiId::TestMainUi1);
    CtrlManager pages(*owner);
    const Ref<UiCtrl> first = pages.LoadPanel("first", "GUI/TestChildUi"), second = pages.LoadPanel("second", "GUI/TestChildUi");
    pages.DisableAllExcept("second");
    EXPECT_EQ((std::vector{second}), pages.GetActivePanels());
    // The name alone finds an existing page, so the other path is not used; the page is also shown
    // again after DisableAllExcept had hidden it.
    EXPECT_EQ(first, pages.LoadPanel("first", "another path"));
    EXPECT_TRUE(first->IsShown());
    // A page that exists but is of another type comes back as null.
    EXPECT_FALSE(pages.LoadPanel<TabCtrl>("second", ""));
    EXPECT_FALSE(pages.LoadPanel("third", "GUI/Nobody"));
    second->Close();
    const Ref<UiCtrl> again = pages.LoadPanel("second", "GUI/TestChildUi");
    EXPECT_NE(second, again);
    EXPECT_EQ(again, pages.LoadPanel("second", "GUI/TestChildUi"));
    pages.Destroy("first");
    Frame();
    EXPECT_TRUE(!first && !pages.GetPanel("first"));
}

TEST_F(PagesTest, APageThatShowsAgainIsUpToDate)
{
    const Ref<UiCtrl> owner = gui->LoadMainUi(UiId::TestMainUi1);
    CtrlManager pages(*owner);
    const Ref<UILabel> count = pages.LoadPanel("page", "GUI/TestChildUi")->GetObject().FindDeep("_count")->Get<UILabel>();
    const std::string now = count->GetText();
    // A text that the screen would not write itself: if it is gone after the page shows again, a
    // refresh has run.
    count->SetText("of yesterday");
    pages.Disable("page");
    pages.LoadPanel("page", "");
    Frame();
    EXPECT_EQ(now, count->GetText());
}

TEST_F(PagesTest, TabsTellWhoIsLeftAndWhoIsChosen)
{
    const Ref<TabCtrl> tabs = Open<TabCtrl>();
    std::string story;
    tabs->buttons.clear();
    for (int i = 0; i < 3; i++) {
        TabBehaviourInfo& tab = tabs->buttons.emplace_back();
        tab.button = world::Create("Tab", &tabs->GetObject())->Add<UISmartButton>();
        tabs->Setup(i, "", i == 2 ? TabState::Lock : TabState::Disable,
            [&](int idx, TabState state) { story += std::to_string(idx) + EnumName(state) + " "; });
    }
    tabs->OnInit();    // the buttons came later than the tabs
    tabs->Show(0);
    tabs->Show(0);
    EXPECT_FALSE(tabs->Show(3));
    for (const int clicked : {1, 2}) {
        tabs->buttons[size_t(clicked)].button->OnClick();
        Frame(1);
    }
    // The first Show(0) gives "0Enable", the second adds nothing, and index 3 is refused. The
    // click on 1 disables 0 and enables 1. The click on 2 reports the lock and leaves 1 chosen.
    EXPECT_EQ("0Enable 0Disable 1Enable 2Lock ", story);
    EXPECT_TRUE(tabs->buttons[1].button->IsSelected());

    // With this handler set, Show asks it instead of changing the tab: the setup callbacks stay
    // silent and the current index remains 1.
    tabs->onCustomChangeTab = [&](int idx) { story = "asks" + std::to_string(idx); };
    tabs->Show(0);
    EXPECT_EQ("asks0", story);
    EXPECT_EQ(1, tabs->GetCurrIdx());
    const std::string words = "a text that stands in memory of its own";
    tabs->onCustomChangeTab = [&, words](int) {
        tabs->onCustomChangeTab = nullptr;    // it may replace itself
        // Emptying the member drops the function that is running, yet its captured text is read
        // afterwards. Show must therefore keep the handler alive until the call returns. The text
        // is long so that it does not fit inside the string object, where a stale read could go
        // unnoticed.
        story = words;
    };
    tabs->Show(0);
    EXPECT_EQ(words, story);
    story.clear();
    tabs->OnClose();    // parked: the next opening shows its page again
    tabs->Show(1);
    EXPECT_EQ("1Enable ", story);
    tabs->Clear();
    EXPECT_FALSE(tabs->buttons[1].button->GetObject().IsActive());
}

// What a layout does.
static void AddButtons(UISmartTab& tabs)
{
    // Reaches the field by its name through the class description. The cast is unchecked, so the
    // type written here must match the declared type of the field.
    auto& buttons = *static_cast<std::vector<Ref<UISmartButton>>*>(ClassOf<UISmartTab>().Find("_buttons")->In(&tabs));
    buttons.clear();
    for (int i = 0; i < 2; i++)
        buttons.emplace_back(world::Create("Tab", &tabs.GetObject())->Add<UISmartButton>());
}

// Two main tabs; the second has two sub-tabs, and its second page comes when it is ready.
class StoryTabsUi : public TabBaseUiCtrl {
public:
    std::function<void(UiParamPtr)> open;
    void OnInit_TabGroup() override
    {
        _subTab = world::Create("SubTab", &GetObject())->Add<UISmartTab>();
        AddButtons(*_mainTab);
        AddButtons(*_subTab);
    }
    std::vector<Tab> OnSetup() override
    {
        // Tab A has one page and no sub-tabs. The second page of B carries a function that
        // receives the opener and merely stores it, so nothing opens until the test calls open.
        return {{"A", {{UiId::TestChildUi}}},
            {"B", {{UiId::TestChildUi}, {UiId::TestChildUi, {}, [this](auto doOpen) { open = doOpen; }}}, {"B1", "B2"}}};
    }
    void Choose(int mainTab) { _mainTab->SetTabIdx(mainTab, true); }
    FIELDS_ON(StoryTabsUi, TabBaseUiCtrl)
};
COMPONENT(StoryTabsUi)

TEST_F(PagesTest, EachPairOfTabsHasItsPage)
{
    const Ref<StoryTabsUi> ui = Open<StoryTabsUi>(TabBaseUiParam{.mainTabIdx = 1, .subTabIdx = 1});
    ASSERT_TRUE(ui && ui->open);
    EXPECT_FALSE(ui->GetCurrPageUi());
    ui->open({});
    const Ref<UiCtrl> late = ui->GetCurrPageUi();
    EXPECT_TRUE(late && late->IsShown());

    ui->Choose(0);
    const Ref<UiCtrl> first = ui->GetCurrPageUi();
    EXPECT_TRUE(first->IsShown() && !late->IsShown());
    ui->open({});    // too late: the player has gone on
    EXPECT_TRUE(first->IsShown() && !late->IsShown());
    // B comes back with sub-tab 1, which hands out a fresh opener; calling that one shows the page
    // made earlier instead of a second copy.
    ui->Choose(1);
    EXPECT_EQ(1, ui->GetSubTabIdx());
    ui->open({});
    EXPECT_EQ(late, ui->GetCurrPageUi());
    EXPECT_TRUE(late->IsShown());
}
