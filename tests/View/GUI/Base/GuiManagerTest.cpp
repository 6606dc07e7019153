/*
 * Drives the GUI manager through opening, hiding, closing and going back, with small test screens.
 * Opening with Push hides what is shown and stacks it, and closing the screen that pushed brings
 * it back; much of the rest checks that this stack stays whole when hidden screens close, a scene
 * changes or a listener calls the manager again. `closed` gathers the ids of closed screens in
 * order. The back key, touch locks, the bar at the top and layout paths have tests of their own.
 */
#include "Logic/LogicEvents.h"
#include "Ports/IDashboard.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Controls/UITweenScaleOnPopup.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "tests/View/GUI/Base/Screens.h"

using enum UiId;
using enum UiPush;

TEST_F(ScreensTest, AMainScreenExistsOnce)
{
    const Ref<UiCtrl> first = gui->LoadMainUi(TestMainUi1);
    // It is shown already, so Push stacks nothing and the same object comes back.
    EXPECT_EQ(first, gui->LoadMainUi(TestMainUi1, UiParam{}, Push));
    EXPECT_FALSE(gui->HasStackedUi());

    gui->ShowPopup(TestPopupUi1);
    gui->LoadMainUi(TestMainUi2, {}, Push);
    EXPECT_FALSE(IsShown(first));
    const Ref<UiCtrl> again = gui->LoadMainUi(TestMainUi1);    // the hidden one and its popup go
    EXPECT_NE(first, again);
    // The hidden screen goes first with its child and popup, then the one that covered it.
    EXPECT_EQ((std::vector{TestMainUi1, TestChildUi, TestPopupUi1, TestMainUi2}), closed);
    EXPECT_FALSE(gui->HasStackedUi());
}

TEST_F(ScreensTest, AScreenWithoutALayoutLeavesTheOthersAlone)
{
    const Ref<UiCtrl> main = gui->LoadMainUi(TestMainUi1);
    EXPECT_FALSE(gui->LoadChildUi(main, "Nobody", "GUI/Nobody"));
    // A child without a layout yields an empty Ref, while LoadMainUi throws; either way the screen
    // shown now must stay.
    EXPECT_THROW(gui->LoadMainUi(PopUpUi_Sfx), std::runtime_error);
    EXPECT_TRUE(IsShown(main));
}

TEST_F(ScreensTest, ClosingWhoPushedBringsTheOthersBackBeforeTheResult)
{
    const Ref<UiCtrl> main = gui->LoadMainUi(TestMainUi1);
    const Ref<UiCtrl> below = gui->ShowPopup(TestPopupUi1);
    const Ref<UiCtrl> above = gui->ShowPopup(TestPopupUi1, {}, Push);
    EXPECT_FALSE(IsShown(main) || IsShown(below));
    std::string button;
    above->SetResultCb([&](const UiResult& result) {
        button = result.btId;
        EXPECT_EQ(above, result.uiCtrl);
        EXPECT_TRUE(IsShown(main) && IsShown(below));
    });
    // Closing without a button counts as Cancel.
    above->Close();
    EXPECT_EQ("Cancel", button);
    EXPECT_EQ(below, gui->GetTopMostPopupUi());
    EXPECT_EQ(main, gui->GetCurrMainUi());
}

TEST_F(ScreensTest, AHiddenScreenThatClosesLeavesTheWayBackWhole)
{
    const Ref<UiCtrl> first = gui->LoadMainUi(TestMainUi1);
    const Ref<UiCtrl> hidden = gui->ShowPopup(TestPopupUi1, {}, PushAll);
    const Ref<UiCtrl> last = gui->LoadMainUi(TestMainUi2, {}, Push);
    // `hidden` had pushed `first` away before `last` pushed it in turn; when the middle one
    // closes, the way back must lead past it to `first`.
    hidden->Close();
    EXPECT_EQ(last, gui->GetCurrMainUi());
    last->Close();
    EXPECT_EQ(first, gui->GetCurrMainUi());
    EXPECT_TRUE(IsShown(first));
}

TEST_F(ScreensTest, PopupsStandAboveEachOtherWithinTheirBands)
{
    const auto depthOf = [](const Ref<UiCtrl>& ui) { return ui->GetObject().Get<UIPanel>()->GetDepth(); };
    gui->LoadMainUi(TestMainUi1);
    const Ref<UiCtrl> first = gui->ShowPopup(TestPopupUi1), second = gui->ShowPopup(TestPopupUi1);
    // The box comes between the popups but gets a depth in its own band, so `third` still stands
    // above `second` and below ChatUi.
    const Ref<UiCtrl> box = gui->ShowMsgBox("", "");
    const Ref<UiCtrl> third = gui->ShowPopup(TestPopupUi1);
    EXPECT_EQ(int(GuiLayer::PopupUi), depthOf(first));
    EXPECT_LT(depthOf(first), depthOf(second));
    EXPECT_LT(depthOf(second), depthOf(third));
    EXPECT_LT(depthOf(third), int(GuiLayer::ChatUi));
    EXPECT_LE(int(GuiLayer::MsgBoxUi), depthOf(box));
}

TEST_F(ScreensTest, GoesBackToAScreenInThreeWays)
{
    // Each mode starts from the same stack: the first screen and a popup, hidden below the second
    // screen with a popup. The modes differ in whether the hidden popup comes back, and in the
    // last case the target screen goes as well.
    const struct {
        UiStackBackMode mode;
        bool hasPopup;
        UiId shown;
    } cases[] = {{UiStackBackMode::KeepLastFrame, true, TestMainUi1},
        {UiStackBackMode::KeepLastFrameButClosePopupUis, false, TestMainUi1},
        {UiStackBackMode::CloseLastFrameAllUis, false, Invalid}};
    for (const auto& c : cases) {
        gui->LoadMainUi(TestMainUi1);
        gui->ShowPopup(TestPopupUi1);
        gui->LoadMainUi(TestMainUi2, {}, Push);
        gui->ShowPopup(TestPopupUi1, {}, Push);
        closed.clear();
        bool isDone = false;
        gui->StackBackTo(TestMainUi1, c.mode, [&] {
            isDone = true;
            EXPECT_TRUE(closed.empty());    // told when the way back is over
        });
        EXPECT_TRUE(isDone);
        EXPECT_FALSE(closed.empty());
        EXPECT_EQ(c.shown, gui->GetCurrMainUiId());
        EXPECT_EQ(c.hasPopup, gui->IsPopUpUiActivate());
        EXPECT_FALSE(gui->HasStackedUi());
        gui->CloseAll();
    }
    bool isDone = false;
    // Nothing is open to go back to, but the callback must come nevertheless, or whoever waits for
    // it would hang.
    gui->StackBackTo(HomeMainUi, UiStackBackMode::KeepLastFrame, [&] { isDone = true; });
    EXPECT_TRUE(isDone);
}

TEST_F(ScreensTest, TheBackKeyGoesToTheTopAndThenBack)
{
    gui->LoadMainUi(TestMainUi1);
    gui->LoadMainUi(TestMainUi2, {}, Push);
    const Ref<UiCtrl> popup = gui->ShowPopup(TestPopupUi1);
    const Ref<UiCtrl> box = gui->ShowMsgBox("", "", MsgBoxType::YesNo | MsgBoxType::IgnoreEscapeKey);
    gui->ShowInstantError("touches and keys pass through");

    const auto press = [&] { return gui->HandleEscapeKey(); };
    // The key passes over the error text and meets the box, which ignores it, so nothing closes
    // and the answer is to ask about quitting.
    EXPECT_EQ(press(), EscapeKey::AskToQuit);
    EXPECT_TRUE(IsShown(box));
    box->Close();
    EXPECT_EQ(press(), EscapeKey::Taken);
    EXPECT_FALSE(IsShown(popup));
    gui->LockUserInput();
    EXPECT_EQ(press(), EscapeKey::AskToQuit);
    gui->UnlockUserInput();
    EXPECT_EQ(press(), EscapeKey::Taken);
    EXPECT_EQ(TestMainUi1, gui->GetCurrMainUiId());
    EXPECT_EQ(press(), EscapeKey::Pass);    // the last one stays
}

TEST_F(ScreensTest, TheBarsBackButtonLeavesAPopupThatHasItsTitleThere)
{
    gui->LoadMainUi(TestMainUi1);
    const Ref<UiCtrl> mail = gui->ShowPopup(MailMainUi);
    EXPECT_EQ(gui->HandleEscapeKey(true), EscapeKey::Taken);
    EXPECT_FALSE(IsShown(mail));
    EXPECT_EQ(TestMainUi1, gui->GetCurrMainUiId());
}

TEST_F(ScreensTest, ASceneChangeClosesAllButWhatIsMeantToStay)
{
    gui->LoadMainUi(TestMainUi1);
    const Ref<UiCtrl> staying = gui->ShowPopup(TestPopupUi1, UiParam{.dontCloseOnSceneChange = true});
    gui->ShowPopup(TestPopupUi1);
    gui->CloseStackedUis(SceneId::None);
    EXPECT_EQ((std::vector{staying}), gui->GetPopupUis());
    EXPECT_FALSE(gui->GetCurrMainUi());
}

TEST_F(ScreensTest, TouchesAreLockedForEachReasonByItself)
{
    const auto isLocked = [&] { return UICamera::HitTest({5, 5}) && UICamera::HitTest({1275, 715}); };
    using enum UserInputLockReason;
    gui->LockUserInput();
    gui->LockUserInput();
    gui->UnlockUserInput();
    Frame();
    EXPECT_TRUE(isLocked());
    gui->LockUserInput(SceneLoading);
    // One default lock is still open at this point, two taken and one given back; the end of
    // SceneLoading clears it too.
    gui->UnlockUserInput(SceneLoading);    // whoever forgot to unlock
    Frame();
    EXPECT_FALSE(isLocked());
}

// The bar at the top, as far as screens see it.
struct StoryDashboard : IDashboard {
    std::string title;
    // The port is filled for the life of this object and emptied after, so no screen calls a bar
    // that is gone.
    StoryDashboard() { Fill(this); }
    ~StoryDashboard() override { Fill(nullptr); }
    bool Exists() const override { return true; }
    bool IsShown() const override { return true; }
    void Apply(const DashboardModification& wish) override { title = wish.title; }
};

TEST_F(ScreensTest, EachScreenHasTheBarAsItWantsItOrFoundIt)
{
    StoryDashboard dashboard;
    gui->LoadMainUi(TestMainUi1);
    const std::string first = dashboard.title;
    const Ref<UiCtrl> popup = gui->ShowPopup(TestPopupUi1);    // has no wish
    gui->LoadMainUi(TestMainUi2, {}, Push);
    EXPECT_NE(first, dashboard.title);
    gui->GetCurrMainUi()->Close();
    // Closing brings the stacked screen back with the title it had, though the popup on top of it
    // has no wish.
    EXPECT_EQ(first, dashboard.title);
    EXPECT_TRUE(IsShown(popup));
}

TEST(UiPrefabPath, NamesEveryScreensLayout)
{
    EXPECT_EQ("GUI/OldMap/VictoryUi/OldMapVictoryUi", ResourcesPath::GetUiPrefabPath(OldMapVictoryUi));
    EXPECT_EQ("GUI/Guildwar/GuildwarLog", ResourcesPath::GetUiPrefabPath(GwarLog));
    int missing = 0;
    // An id without a path throws, and exactly seven do; a new screen without one raises the count
    // and fails the test.
    for (const EnumInfo::Member& member : EnumOf(UiId{}).members)
        try {
            ResourcesPath::GetUiPrefabPath(UiId(member.value));
        } catch (const std::runtime_error&) {
            missing++;
        }
    EXPECT_EQ(7, missing);
}

TEST_F(ScreensTest, WhoHearsOfAClosedScreenMayCloseTheHiddenOnes)
{
    gui->LoadMainUi(TestMainUi1);
    gui->ShowPopup(TestPopupUi1)->SetResultCb([&] { gui->CloseStackedUis(SceneId::None); });
    gui->LoadMainUi(TestMainUi2, {}, Push);
    // The popup's callback calls CloseStackedUis while LoadMainUi is itself closing hidden
    // screens, so the stack changes under the manager's hands.
    gui->LoadMainUi(TestMainUi1);    // closes the hidden one of that name, and the popup with it
    EXPECT_FALSE(gui->HasStackedUi());
}

TEST_F(ScreensTest, APopupWithAnEntranceOfItsOwnGetsNoOther)
{
    const auto scaleOf = [](const Ref<UiCtrl>& popup) { return popup->GetObject().GetLocalScale().x; };
    // A popup grows in by default, so it starts below full size.
    EXPECT_LT(scaleOf(gui->ShowPopup(TestPopupUi1)), 1);
    LogicEvents::onUiStateChanged.Add(
        [](UiCtrl& ui, UiState state) {
            // By Inited the popup has its own tween, and the manager adds none; the scale stays 1.
            if (state == UiState::Inited)
                ui.GetObject().GetOrAdd<UITweenScaleOnPopup>();
        },
        gui.Get());
    EXPECT_EQ(scaleOf(gui->ShowPopup(TestPopupUi1)), 1);
}

TEST_F(ScreensTest, OneScreenThatFailsLeavesTheOthersTheirEnd)
{
    gui->LoadMainUi(TestMainUi1);
    const Ref<UiCtrl> below = gui->ShowPopup(TestPopupUi1), above = gui->ShowPopup(TestPopupUi1);
    above->SetResultCb([] { throw std::runtime_error("a listener fails"); });
    // The exception from `above` must not leave CloseAll, nor keep `below` and the main screen
    // open.
    gui->CloseAll();
    EXPECT_FALSE(IsShown(below));
    EXPECT_EQ(gui->GetCurrMainUiId(), Invalid);
}
