#include "Framework/Compat/QvUtilScene.h"
#include "Logic/LogicEvents.h"
#include "Ports/ISkipButton.h"
#include "View/GUI/Controls/ProgressBarUi.h"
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

    button->GetObject().Send("OnClickSkipButton");
    EXPECT_EQ(1, skipped);
    EXPECT_FALSE(IsShown(button));

    ISkipButton::Get().Show([&] { skipped++; });
    LogicEvents::onTutorialStartStop(true);
    ISkipButton::Get().Hide();    // what could be skipped ends while a tutorial runs
    LogicEvents::onTutorialStartStop(false);
    EXPECT_FALSE(IsShown(button));
}

TEST_F(ScreensTest, ABarRunsUpToItsNewValue)
{
    const Ref<Object> object = QvUtil::InstantiatePrefab("GUI/Controls/ProgressBarUi", Ref<Object>(panel->GetObject()), true);
    const Ref<ProgressBarUi> progress = object->Get<ProgressBarUi>();
    const Ref<UIProgressBar> bar = object->FindDown<UIProgressBar>(true);
    progress->Init(2, 10);
    EXPECT_FLOAT_EQ(0.2f, bar->GetValue());
    progress->SetCurValue(8);
    for (int i = 0; i < 5; i++)
        Frame(0.05);
    EXPECT_GT(bar->GetValue(), 0.5f);    // most of the way comes first
    EXPECT_LT(bar->GetValue(), 0.8f);
    for (int i = 0; i < 8; i++)
        Frame(0.05);
    EXPECT_FLOAT_EQ(0.8f, bar->GetValue());
}
