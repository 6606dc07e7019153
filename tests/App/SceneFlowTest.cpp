/*
 * Checks scene changes by the story that the test's scene managers and screens write while they
 * run. LoadScene and PopScene only begin a change, and Frames carries it on. TakeStory hands over
 * what was written since the last call, so each comparison covers one stretch of time. The tests
 * then disturb the change: with a pop, with failures, with a move to the title or with a scene
 * that does not exist.
 */
#include "Engine/Draw/Camera.h"
#include "Logic/GameLogic.h"
#include "tests/App/AppTest.h"

COMPONENT(StorySceneManager)

static SceneLoadingManager& Flow() { return *SceneLoadingManager::Instance; }

TEST_F(AppTest, TheSceneThatTheClientBeginsWithLoadsByItself)
{
    // Loaded past the SceneLoadingManager, as at the start of the process, so no loading, lock or
    // hide is told. postInit follows only in the fifth frame.
    scenes::Load("Field");
    Frames(3);
    EXPECT_EQ("test init mainUi ", TakeStory());
    Frames(1);
    EXPECT_EQ("", TakeStory());
    Frames(1);
    EXPECT_EQ("postInit ", TakeStory());
    EXPECT_TRUE(SceneManager::Get().IsPostInitDone());
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(AppTest, EverySceneChangeGoesThroughTheEmptyScene)
{
    StartWith("Field");
    const Ref<SceneManager> old = SceneManager::Instance;
    std::string seen;
    Flow().LoadScene(SceneNames::Home, nullptr, ScenePush::None, [] { story += "done "; });
    // All this happens inside LoadScene itself, before a single frame has run.
    EXPECT_EQ("None loading closeMain close lock ", TakeStory());
    // The limit of 30 frames turns a change that never ends into a failed check and not a hanging
    // test.
    for (int frame = 0; frame < 30 && Flow().IsLoading(); frame++) {
        Frames(1);
        if (!seen.ends_with(scenes::Current() + " "))
            seen += scenes::Current() + " ";
        // Holding a Ref does not keep the old manager alive: it reads as empty once the scene is
        // gone, which must be so after the first frame.
        EXPECT_FALSE(old);
    }
    EXPECT_EQ("EmptyScene 00_Stronghold ", seen);
    EXPECT_EQ("init mainUi postInit unlock hide done ", TakeStory());
    EXPECT_EQ(SceneId::HomeScene, Flow().GetCurrSceneId());
    // The empty scene in between must not count as the previous one.
    EXPECT_EQ("Field", SceneManager::Get().prevSceneName);
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(AppTest, PoppingLeadsBackToThePushedSceneWithItsParameter)
{
    StartWith("Bare");
    const auto param = std::make_shared<SceneParam>();
    Flow().LoadScene(SceneNames::Home, param, ScenePush::None, {});
    Frames(20);
    Flow().LoadScene("Field", nullptr, ScenePush::Push, {});
    // The push is still loading. The refused pop logs the first of the two errors counted at the
    // end, and the pop from an empty stack logs the second.
    EXPECT_FALSE(Flow().PopScene(nullptr, {}));    // refused, and nothing lost
    Frames(20);
    EXPECT_EQ(SceneId::HomeScene, Flow().GetLastPushedSceneId());
    TakeStory();

    EXPECT_TRUE(Flow().PopScene(nullptr, {}));
    Frames(20);
    EXPECT_EQ("closeStacked3 Pop loading closeMain close lock init pushed popUi mainUi postInit unlock hide ", TakeStory());
    EXPECT_EQ("00_Stronghold", scenes::Current());
    // Compares the pointers, so it must be the very same parameter and not an equal one.
    EXPECT_EQ(param, SceneManager::Get()._param);
    EXPECT_FALSE(Flow().HasSceneToPop());
    EXPECT_FALSE(Flow().PopScene(nullptr, {}));
    EXPECT_EQ("", TakeStory());    // nothing is closed for nothing
    EXPECT_EQ(2u, TakeErrors().size());
}

TEST_F(AppTest, WhoFailsDuringAChangeHoldsNobody)
{
    StartWith("Field");
    // Set only after the first scene stands, so the failures fall into the change. Both are
    // logged, yet the lock is lifted, the callback runs and the new scene keeps updating.
    StoryScreens::fails = true;
    Flow().LoadScene(SceneNames::Home, nullptr, ScenePush::None, [] { story += "done "; });
    Frames(20);
    EXPECT_EQ("None loading closeMain close lock init mainUi postInit unlock hide done ", TakeStory());
    EXPECT_EQ((std::vector<std::string>{"a screen fails", "a scene fails"}), TakeErrors());
    EXPECT_LT(0, static_cast<StorySceneManager&>(*SceneManager::Instance).updates);
}

TEST_F(AppTest, TheEndOfOneChangeMayBeginTheNext)
{
    StartWith("Bare");
    // The callback runs when the manager is already free for another change. Called earlier, it
    // would find the first one still under way.
    Flow().LoadScene("Field", nullptr, ScenePush::None,
        [] { Flow().LoadScene(SceneNames::Home, nullptr, ScenePush::None, [] { story += "home "; }); });
    Frames(40);
    EXPECT_TRUE(TakeStory().ends_with("home "));
}

TEST_F(AppTest, TheWayToTheTitleIsOpenDuringEveryChange)
{
    // Breaks the change off after 0 to 9 frames, to meet each of its stages.
    for (int frames = 0; frames < 10; frames++) {
        StartWith("Field");
        Flow().LoadScene(SceneNames::Home, nullptr, ScenePush::Push, [] { story += "home "; });
        Frames(frames);
        // Must be read before the move to the title, which changes the loading state. The callback
        // may have run only if the change was over by then.
        const bool isHome = !Flow().IsLoading();
        MainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
        Frames(20);
        EXPECT_EQ(SceneNames::LiveTitle, scenes::Current()) << frames;
        EXPECT_FALSE(Flow().IsLoading() || Flow().HasSceneToPop() || GameLogic::Instance) << frames;
        const std::string whole = TakeStory();
        EXPECT_EQ(isHome, whole.find("home ") != whole.npos) << whole;
        EXPECT_TRUE(frames > 0 || whole == "Push loading closeMain close lock closeAll None loading lock hide unlock hide ")
            << whole;
        // The title has taken GameLogic down, and the next round needs it again.
        MainFrame::Get().StartOfflineMode();
    }
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(AppTest, AMissingSceneEndsTheClientAfterItsMessage)
{
    StartWith("Bare");
    Flow().LoadScene("Nowhere", nullptr, ScenePush::None, {});
    Frames(20);
    ASSERT_EQ(1u, boxes.boxes.size());
    EXPECT_TRUE(boxes.boxes[0].text.ends_with("Nowhere"));
    // The client waits for the answer, so that the message can be read before it ends.
    EXPECT_FALSE(loop::IsQuitting());
    boxes.Answer(true);
    EXPECT_TRUE(loop::IsQuitting());
    EXPECT_EQ(1u, TakeErrors().size());
}

TEST_F(AppTest, TheWorldIsHiddenWhileAnyReasonHoldsIt)
{
    StartWith("Field");
    const Object& camera = MainFrame::Get().GetWorldCamera()->GetObject();
    using enum WorldCameraHideReason;
    MainFrame::Get().HideWorldCamera(HeroView);
    MainFrame::Get().HideWorldCamera(HeroView);
    MainFrame::Get().HideWorldCamera(SceneMainUiPushed);
    // Hides are counted for each reason. HeroView was hidden twice, so one restore leaves one, and
    // the camera stays off even after the other reason is gone. The third restore brings it back.
    MainFrame::Get().RestoreWorldCamera(HeroView);
    MainFrame::Get().RestoreWorldCamera(SceneMainUiPushed);
    EXPECT_FALSE(camera.IsActive());
    MainFrame::Get().RestoreWorldCamera(HeroView);
    EXPECT_TRUE(camera.IsActive());
}
