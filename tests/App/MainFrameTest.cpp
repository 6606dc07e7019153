#include "Engine/Ui/UICamera.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/GameLogic.h"
#include "Logic/LogicEvents.h"
#include "Net/Networks.h"
#include "Protocol/NetBehaviour.h"
#include "tests/App/AppTest.h"

TEST_F(AppTest, TheFirstSceneBuildsTheMainFrameOnce)
{
    std::vector<int> flags;
    // Collects the flags in the order in which the parts report, and that order is what is
    // expected below.
    const auto listener = MainFrameLink::onFacilityCreated.Add([&](MainFrameFacilityFlags flag) { flags.push_back(int(flag)); });
    scenes::Load("Bare");
    Frames(2);
    EXPECT_EQ((std::vector{1, 4, 2, 256, 16, 32}), flags);
    EXPECT_TRUE(MainFrame::Get().IsInitialized());
    EXPECT_EQ(OnlineMode::Offline, FrontInfo::onlineMode());
    const Ref<MainFrame> first = MainFrame::Instance;
    const GameLogic* logic = GameLogic::Instance;
    EXPECT_TRUE(logic);

    SceneLoadingManager::Get().LoadScene("Field", nullptr, ScenePush::None, {});
    Frames(20);
    EXPECT_EQ("Field", scenes::Current());
    EXPECT_EQ(first, MainFrame::Instance);
    EXPECT_EQ(logic, GameLogic::Instance);
    // Still six after the second scene: the frame and the logic were carried over and nothing was
    // built again.
    EXPECT_EQ(6u, flags.size());
    // The listener holds a reference to the local list, so it must go before the test returns.
    MainFrameLink::onFacilityCreated.Remove(listener);
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(AppTest, ListenersGetEveryPeriodAtItsTime)
{
    StartWith("Bare");
    std::string periods;
    LogicEvents::onLazyUpdate.Add([&](LazyUpdateType type) { periods += EnumName(type) + " "; }, &*MainFrame::Instance);
    // One frame of ten seconds. Making up for it would tell 200 periods of 50 ms; at most four
    // calls are allowed.
    Frames(1, 10);    // a stall is not made up for
    EXPECT_LE(std::ranges::count(periods, ' '), 4);
    periods.clear();
    // Slightly more than 50 ms, so that each frame completes a period in spite of rounding. 1200
    // of them make 60.12 seconds: 600 periods of 100 ms, 60 seconds, 12 times five and one minute.
    Frames(1200, 0.0501);
    const auto count = [&](std::string_view name) {
        int found = 0;
        for (size_t at = 0; (at = periods.find(name, at)) != periods.npos; at++)
            found++;
        return found;
    };
    EXPECT_EQ(1200, count("Every50ms"));
    EXPECT_EQ(600, count("Every100ms"));
    // The blank ends the name, so that a longer one beginning alike would not be counted.
    EXPECT_EQ(60, count("Every1s "));
    EXPECT_EQ(12, count("Every5s"));
    EXPECT_EQ(1, count("Every60s"));
}

TEST_F(AppTest, TheBackKeyGoesToTheScreensThenTheSceneThenAsksWhetherToQuit)
{
    StartWith("Field");
    auto& manager = static_cast<StorySceneManager&>(*SceneManager::Instance);
    // The screens are asked first: if they take the key, the scene is not needed, and a question
    // appears only if they want one. If neither takes it, the frame asks by itself.
    const struct {
        bool screenTakes, screenAsks, sceneTakes;
        bool isAsked;
    } cases[] = {
        {true, false, false, false}, {true, true, false, true}, {false, false, true, false}, {false, false, false, true}};
    for (const auto& c : cases) {
        screens.takesEscape = c.screenTakes;
        screens.asksToQuit = c.screenAsks;
        manager.takesEscape = c.sceneTakes;
        UICamera::Key("Escape");
        // The loop goes by reference, so the difference of the addresses gives the number of the
        // failing case.
        EXPECT_EQ(c.isAsked, !boxes.boxes.empty()) << &c - cases;
        if (c.isAsked)
            UICamera::Key("Escape");    // closes the question again
        EXPECT_TRUE(boxes.boxes.empty());
    }
    UICamera::Key("Escape");
    boxes.Answer(true);
    EXPECT_TRUE(loop::IsQuitting());
    EXPECT_TRUE(TakeStory().ends_with("closeAll "));
}

TEST_F(AppTest, ASceneMayStopTheTime)
{
    StartWith("Field");
    auto& manager = static_cast<StorySceneManager&>(*SceneManager::Instance);
    manager.wantsPause = true;
    // Lets the wish for a pause take effect before the clock and the counter are read.
    Frames(2);
    const double now = clocks.game;
    const int updates = manager.updates;
    Frames(5);
    EXPECT_EQ(now, clocks.game);
    // The scene is still updated in each of the five frames while the game's clock stands;
    // otherwise it could not end its own pause.
    EXPECT_EQ(updates + 5, manager.updates);
}

TEST_F(AppTest, PausesAreToldAndEverythingIsOnTheDiskBefore)
{
    StartWith("Bare");
    preferences::SetInt("key", 7);
    LogicEvents::onApplicationPaused.Add([] { story += "paused "; }, &*MainFrame::Instance);
    LogicEvents::onApplicationResumed.Add([] { story += "resumed "; }, &*MainFrame::Instance);
    loop::SetPaused(true);
    // The test does not save by itself, so finding the 7 after reading anew shows that the pause
    // has written it.
    preferences::Reload();
    EXPECT_EQ(7, preferences::GetInt("key"));
    loop::SetPaused(false);
    EXPECT_EQ("paused resumed ", TakeStory());
}

TEST_F(AppTest, AfterAPauseABattleLogsInAgainUnlessTheGameIsOffline)
{
    StartWith("Field");
    static_cast<StorySceneManager&>(*SceneManager::Instance).wantsPause = true;
    const NetBehaviour& session = *Networks::netBehaviours[0];
    const NetState before = session.GetState();
    const auto leaveAndComeBack = [] {
        loop::SetPaused(true);
        loop::SetPaused(false);
    };
    // Offline first: going away and coming back must leave the session as it is.
    leaveAndComeBack();
    EXPECT_EQ(before, session.GetState());
    FrontInfo::SetOnlineForUnitTest();
    loop::SetPaused(false);    // was not away
    EXPECT_EQ(before, session.GetState());
    leaveAndComeBack();
    EXPECT_NE(before, session.GetState());
}

TEST_F(AppTest, TheWayToTheTitleForgetsTheSession)
{
    StartWith("Field");
    // Each part writes its number, with a dash if the logic has gone by then; only 9 and 10 come
    // that late. The number is captured by value because the loop goes on. Each part must also
    // find the empty scene loaded.
    for (int part = 0; part < ContentReset::Count_; part++)
        ContentReset::parts[size_t(part)].Add(
            [part] {
                story += std::to_string(part) + (GameLogic::Instance ? "" : "-") + " ";
                EXPECT_EQ("EmptyScene", scenes::Current());
            },
            &*MainFrame::Instance);
    // Without its listener this part stays silent, and the story goes from 4 to 6.
    ContentReset::parts[ContentReset::Notices].Clear();    // it is called before, too
    MainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
    // What happens within the call itself; the resets need the frames that follow.
    EXPECT_EQ("closeAll None loading closeMain close lock ", TakeStory());
    Frames(20);
    EXPECT_EQ("hide 0 1 2 3 4 6 7 8 9- 10- unlock hide ", TakeStory());
    EXPECT_EQ(SceneId::TitleSceneLive, SceneLoadingManager::Get().GetCurrSceneId());
    EXPECT_FALSE(IMainFrame::isResetContentGoing);
    // The reset has taken the logic away, and starting offline must build it again.
    MainFrame::Get().StartOfflineMode();
    EXPECT_TRUE(GameLogic::Instance);
}
