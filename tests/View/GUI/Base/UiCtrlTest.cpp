/*
 * Follows a screen through its life by letting it write down each step. StoryUi appends a word to
 * the shared string told from each of its handlers, and a test takes the string and compares it,
 * so that a missing, doubled or misplaced step shows up. The event onNews tells which listeners
 * are still connected. ParkedStoryUi is the same screen with caching switched on, for the tests in
 * which a closed screen is kept and opened again.
 */
#include "Engine/Base/Delegate.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "tests/View/GUI/Base/Screens.h"

// A screen that tells what happens to it.
struct StoryParam : UiParam {
    std::string name;
};
struct LongStoryParam : StoryParam {};
struct StoryResult : UiResult {
    int count = 0;
};
struct LongStoryResult : StoryResult {};

static std::string told;
static Event<int> onNews;

class StoryUi : public UiCtrlT<StoryParam, StoryResult> {
public:
    void OnCreate() override { told += "create "; }
    void OnInit() override
    {
        // A dash stands for no parameter at all, an empty name for a parameter that was not filled
        // in.
        told += "init:" + (_uiParam ? _uiParam->name : "-") + " ";
        // This listener lasts from init to close, also while the screen is hidden; the one in
        // OnEnableUI goes with each hiding. So a hidden screen tells "news" but not "seen".
        Listen(onNews, [](int news) { told += "news" + std::to_string(news) + " "; });
    }
    void OnEnableUI() override
    {
        told += "show ";
        ListenWhileEnabled(onNews, [](int) { told += "seen "; });
    }
    void OnDisableUI() override { told += "hide "; }
    void OnRefresh(int flags) override { told += "refresh" + std::to_string(flags) + " "; }
    void OnClose() override
    {
        told += "close ";
        // Thrown after "close" is told, to test that the rest of the closing goes on without this
        // handler.
        if (_uiParam && _uiParam->name == "fails")
            throw std::runtime_error("a screen fails");
    }
    void OnReuse() override { told += "park "; }
    void Count(int count) { _uiResult().count = count; }
    const std::string& GetName() const { return _uiParam->name; }
    FIELDS_ON(StoryUi, UiCtrl)
};
COMPONENT(StoryUi)

class ParkedStoryUi : public StoryUi {
public:
    ParkedStoryUi() { _useCache = true; }
    FIELDS_ON(ParkedStoryUi, UiCtrl)
};
COMPONENT(ParkedStoryUi)

class UiCtrlTest : public ScreensTest {
protected:
    void SetUp() override
    {
        ScreensTest::SetUp();
        // The string is static and outlives a test, so what the last one left must go.
        told.clear();
    }
    template<class T = UiCtrl> Ref<T> Open(UiParamPtr param = {})
    {
        return dynamic_cast<T*>(gui->LoadChildUi({}, "StoryUi", "StoryUi", std::move(param)).Get());
    }
    // Empties the string as it reads it, so each comparison covers just the steps since the one
    // before.
    static std::string Take() { return std::exchange(told, {}); }
};

TEST_F(UiCtrlTest, LivesFromOneOpeningToItsEnd)
{
    const Ref<UiCtrl> ui = Open(StoryParam{.name = "a"});
    EXPECT_EQ("create init:a show ", Take());
    onNews(1);
    EXPECT_EQ("news1 seen ", Take());
    ui->GetObject().SetActive(false);
    onNews(2);
    EXPECT_EQ("hide news2 ", Take());
    ui->GetObject().SetActive(true);
    ui->SetNeedRefresh(1);
    // Flags asked for within a frame are joined, 1 | 4 = 5, and lead to one refresh.
    ui->SetNeedRefresh(4);
    Frame();
    EXPECT_EQ("show refresh5 ", Take());
    ui->Close();
    onNews(3);
    Frame();
    // The listeners are gone as soon as Close returns, so the news sent before the frame leaves no
    // trace; the object itself goes with the frame.
    EXPECT_EQ("close hide ", Take());
    EXPECT_FALSE(ui);
}

TEST_F(UiCtrlTest, TakesItsOwnKindOfParameter)
{
    Open(LongStoryParam{{.name = "longer"}});
    EXPECT_EQ("create init:longer show ", Take());
    // A plain UiParam is not the kind this screen takes, so it gets a default StoryParam in its
    // place.
    Open(UiParam{});    // opened with an empty one of its own
    EXPECT_EQ("create init: show ", Take());
    const Ref<StoryUi> ui = Open<StoryUi>(StoryParam{.name = "first"});
    ui->SetUiParam(StoryParam{.name = "second"});
    EXPECT_EQ("second", ui->GetName());
}

TEST_F(UiCtrlTest, GivesItsOwnKindOfResult)
{
    int count = 0;
    Ref<UiCtrl> ui = Open();
    ui->SetResultCb([&](const StoryResult& result) { count = result.count; });
    ui->Close(StoryResult{{"Ok"}, 3});
    EXPECT_EQ(3, count);

    const Ref<StoryUi> counting = Open<StoryUi>();
    counting->SetResultCb([&](const StoryResult& result) { count = result.btId == "Cancel" ? result.count : -1; });
    counting->Count(7);
    gui->CloseUi(counting);    // by somebody else: what it has so far
    // Setting count back to 3 makes sure that the next value comes from a new call.
    EXPECT_EQ(7, std::exchange(count, 3));

    const Ref<StoryUi> asking = Open<StoryUi>();
    asking->SetResultCb([&](const StoryResult& result) { count = result.btId == "Ok" ? result.count : -1; });
    asking->Count(9);
    auto& button = world::Create("Ok", &asking->GetObject())->Add<UISmartButton>();
    // A click on a button without a handler closes the screen with the button's id, and "ok"
    // arrives in the result as "Ok".
    button._btId = "ok";
    button.OnClick();    // which has no handler
    EXPECT_EQ(9, std::exchange(count, 3));

    ui = Open();
    // A callback may ask for the screen's own result or a base of it, but not for a derived one,
    // which the screen does not produce.
    EXPECT_THROW(ui->SetResultCb([](const LongStoryResult&) {}), std::runtime_error);
    ui->SetResultCb([&](const UiResult& result) { count = int(result.btId.size()); });
    EXPECT_THROW(ui->Close(LongStoryResult{{{"Ok"}, 5}}), std::runtime_error);
    // The callback would have set 2 for "Ok", so the 3 shows that it was not called. The screen is
    // closed in spite of the exception.
    EXPECT_EQ(3, count);
    Frame();
    EXPECT_FALSE(ui);
}

TEST_F(UiCtrlTest, AParkedScreenComesBackAsNew)
{
    const auto open = [&](std::string name) {
        return gui->LoadChildUi({}, "ParkedStoryUi", "ParkedStoryUi", StoryParam{.name = std::move(name)});
    };
    const Ref<UiCtrl> first = open("a"), second = open("b");
    Take();
    first->Close();
    EXPECT_EQ("close hide park ", Take());
    second->Close();    // one of a kind is enough
    Frame();
    // The first is parked and stays alive. The second finds that place taken and is destroyed,
    // which is why no second "park" is told.
    EXPECT_TRUE(first && !second);
    onNews(1);
    EXPECT_EQ("close hide ", Take());
    EXPECT_EQ(first, open("c"));
    onNews(2);
    // It is the same object, yet it tells "create" and "init" again and hears the news once: its
    // old listeners did not survive the parking.
    EXPECT_EQ("create init:c show news2 seen ", Take());
}

TEST_F(UiCtrlTest, AParkedScreenComesBackBelowWhoeverOpensItNow)
{
    const Ref<UiCtrl> first = Open(), second = Open();
    const auto openBelow = [&](const Ref<UiCtrl>& parent) {
        return gui->LoadChildUi(parent, "ParkedStoryUi", "ParkedStoryUi", StoryParam{});
    };
    const Ref<UiCtrl> ui = openBelow(first);
    ui->Close();
    // If the screen stayed below its old parent, it would be hidden along with it.
    first->GetObject().SetActive(false);
    EXPECT_EQ(ui, openBelow(second));
    EXPECT_TRUE(ui->IsShown());
}

TEST_F(UiCtrlTest, AScreenThatFailsToCloseIsGoneAllTheSame)
{
    const Ref<UiCtrl> ui = Open<StoryUi>(StoryParam{.name = "fails"});
    // A part below the failing screen shows whether the children are cleaned up too.
    const Ref<UiCtrl> part = gui->LoadChildUi(ui, "StoryUi", "StoryUi", StoryParam{});
    ui->Close();
    Frame();
    EXPECT_FALSE(ui || part);
}

TEST_F(UiCtrlTest, AParkedScreenKeepsItsParts)
{
    const auto open = [&] { return gui->LoadChildUi({}, "ParkedStoryUi", "ParkedStoryUi", StoryParam{}); };
    const Ref<UiCtrl> ui = open();
    const Ref<StoryUi> part = world::Create("Part", &ui->GetObject())->Add<StoryUi>();
    Frame();
    ui->Close();
    Frame();
    Take();
    EXPECT_EQ(ui, open());
    // Screen and part are both created and initialised anew before either of them shows.
    EXPECT_EQ("create init: create init: show show ", Take());
    ui->Close();
    // Drops parked screens as well, and their parts with them.
    gui->CloseAll();
    Frame();
    EXPECT_FALSE(ui || part);
}
