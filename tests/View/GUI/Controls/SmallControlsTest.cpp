/*
 * Runs small controls inside the test screen: the skip button, a progress bar, the inventory sort
 * menu and the root object for tools. The bar and the menu are instantiated from their prefabs,
 * while the skip button is reached through its port and then looked up by id. Clicks are sent to
 * the components directly instead of being played as touches.
 */
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/LogicEvents.h"
#include "Ports/ISkipButton.h"
#include "View/GUI/Controls/ProgressBarUi.h"
#include "View/GUI/Item/InvenSortMenuUiCtrl.h"
#include "tests/View/GUI/Base/Screens.h"

TEST_F(ScreensTest, TheSkipButtonGivesWayToTutorialsAndServesOnce)
{
    int skipped = 0;
    ISkipButton::Get().Show([&] { skipped++; });
    Frame(0.05);
    const Ref<UiCtrl> button = gui->FindUi(UiId::SkipButtonUi);
    ASSERT_TRUE(button);
    EXPECT_TRUE(IsShown(button));
    LogicEvents::onTutorialStartStop(true);
    EXPECT_FALSE(IsShown(button));
    LogicEvents::onTutorialStartStop(false);
    EXPECT_TRUE(IsShown(button));

    // One use ends the offer: the callback runs once and the button hides by itself.
    button->GetObject().Send("OnClickSkipButton");
    EXPECT_EQ(1, skipped);
    EXPECT_FALSE(IsShown(button));

    ISkipButton::Get().Show([&] { skipped++; });
    LogicEvents::onTutorialStartStop(true);
    ISkipButton::Get().Hide();    // what could be skipped ends while a tutorial runs
    // The end of a tutorial brings back only a button that is still wanted; Hide was called in
    // between, so it must stay away.
    LogicEvents::onTutorialStartStop(false);
    EXPECT_FALSE(IsShown(button));
}

TEST_F(ScreensTest, ABarRunsUpToItsNewValue)
{
    const Ref<Object> object = QvUtil::InstantiatePrefab("GUI/Controls/ProgressBarUi", Ref<Object>(panel->GetObject()), true);
    const Ref<ProgressBarUi> progress = object->Get<ProgressBarUi>();
    const Ref<UIProgressBar> bar = object->FindDown<UIProgressBar>(true);
    progress->Init(2, 10);
    // Init sets the bar at once, 2 of 10, without waiting for a frame.
    EXPECT_FLOAT_EQ(0.2f, bar->GetValue());
    progress->SetCurValue(8);
    for (int i = 0; i < 5; i++)
        Frame(0.05);
    // Halfway from 0.2 to 0.8 is 0.5, and the bar must have passed it after 0.25 s without having
    // arrived.
    EXPECT_GT(bar->GetValue(), 0.5f);    // most of the way comes first
    EXPECT_LT(bar->GetValue(), 0.8f);
    for (int i = 0; i < 8; i++)
        Frame(0.05);
    EXPECT_FLOAT_EQ(0.8f, bar->GetValue());
    // A maximum of 0 must give an empty bar, even when a current value is set afterwards.
    progress->Init(8, 0);    // there is nothing to reach
    progress->SetCurValue(5);
    EXPECT_FLOAT_EQ(0, bar->GetValue());
}

TEST_F(ScreensTest, TheSortMenuTellsWhatWasChosen)
{
    const Ref<Object> object = QvUtil::InstantiatePrefab("GUI/Item/InvenSortMenuUi", Ref<Object>(panel->GetObject()), true);
    const Ref<InvenSortMenuUiCtrl> menu = object->Get<InvenSortMenuUiCtrl>();
    menu->SetSortTypeCaptions({"Power", "Level"});
    EXPECT_ANY_THROW(menu->SetSortTypeCaptions(std::vector<std::string>(7))) << "there are six places";
    std::vector<int> types, directions;
    menu->onSortMenuTypeChanged = [&](int idx) { types.push_back(idx); };
    menu->onSortMenuDirChanged = [&](int idx) { directions.push_back(idx); };
    const auto chooseAll = [&](std::string_view menuName) {
        // The search also returns inactive buttons, so places without a caption have to be left
        // out by their own active flag. The parent's state does not matter, which allows the menu
        // to be closed.
        for (const Ref<UISmartButton>& button : object->FindChild(menuName)->FindAllDown<UISmartButton>(true))
            if (!button->_btId.empty() && button->GetObject().IsActiveSelf())
                button->OnClick();
    };
    chooseAll("_sortType");
    chooseAll("_sortDir");
    EXPECT_EQ(types, (std::vector{0, 1}));
    EXPECT_EQ(directions, (std::vector{0, 1}));
    menu->_bAllowBaseButton = true;
    chooseAll("_sortType");
    chooseAll("_sortDir");
    // The lists go on from the first round: the allowed base button adds -1 ahead of 0 and 1. The
    // directions have no such entry and merely repeat.
    EXPECT_EQ(types, (std::vector{0, 1, -1, 0, 1}));
    EXPECT_EQ(directions, (std::vector{0, 1, 0, 1}));
}

TEST_F(ScreensTest, WhatToolsBuildIsMeasuredLikeTheInterface)
{
    const Ref<Object> tool = world::Create("Tool");
    tool->Add(*FindComponentType("DummyUIRoot"));
    // Moves the root first, so that equal positions show that the tool followed it.
    root->SetPosition({0, -100, 0});
    Frame(0.05);
    EXPECT_EQ(root->GetPosition(), tool->GetPosition());
    EXPECT_EQ(root->GetWorldScale(), tool->GetWorldScale());
}
