/*
 * Checks when the broker brings up the greetings that wait for the player at home. A test reserves
 * events, gives the broker an occasion to go on, such as the home screen being enabled or a reply
 * of the server, and compares the story that the greetings have written with the expected order.
 * Since the story is shared and taken in pieces, each expectation covers what was told since the
 * last TakeStory. Message boxes, result popups, another scene or a running tutorial stand in the
 * way in turn, to show what holds a greeting back.
 */
#include "View/SceneManagers/HomeEventBroker.h"
#include "DB/StageDB.h"
#include "DB/TutorialTaskDB.h"
#include "Net/NetManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/BattleRush/SweepParams.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "tests/App/AppTest.h"

using enum HomeEventId;

// At home, where greetings are small popups that tell their name.
class HomeEventBrokerTest : public AppTest {
protected:
    HomeEventBrokerTest()
    {
        StartWith("00_Stronghold");
        Broker().RemoveAllEvents();    // of the day on which the test runs
    }

    static HomeEventBroker& Broker() { return *HomeEventBroker::Instance; }
    // Opens the same popup for whichever id, so the tests tell greetings apart by the name that
    // the callback adds to the story.
    static void Reserve(HomeEventId id, const std::string& name)
    {
        Broker().ReserveEvent(id, UiId::InputBoxUi, {}, [name] { story += name + " "; });
    }
    // A greeting must be open, since the popup found is used unchecked. The two frames give the
    // broker time to bring the next one, so what follows may already be in the story afterwards.
    static void CloseGreeting()
    {
        GuiManager::Get().FindCurrPopupUi(UiId::InputBoxUi)->Close();
        Frames(2);
    }
};

TEST_F(HomeEventBrokerTest, OneAfterTheOtherInTheirOrder)
{
    // The book is reserved first but comes last, so the id decides the order and not the time of
    // reserving. Of the two with the id Levelup the later one replaces the earlier: "level2" is
    // never told.
    Reserve(DailyAttentionBookUi, "book");
    Reserve(Levelup, "level2");
    Reserve(Levelup, "level3");
    Broker().OnHomeUiEnabled();
    EXPECT_EQ("level3 ", TakeStory());

    // The box is opened while the greeting is still up, so closing the greeting alone does not
    // bring the book; answering the box does.
    const Ref<MsgBoxUi> box = GuiManager::Get().ShowMsgBox("", "opened by the greeting");
    CloseGreeting();
    EXPECT_EQ("", TakeStory());
    box->DoOK();
    Frames(2);
    EXPECT_EQ("book ", TakeStory());
    CloseGreeting();
    EXPECT_FALSE(GuiManager::Get().FindCurrPopupUi(UiId::InputBoxUi));
}

TEST_F(HomeEventBrokerTest, NotBeforeAReplyIsTakenInAndItsQuestionAnswered)
{
    Reserve(Levelup, "level");
    const Ref<MsgBoxUi> box = GuiManager::Get().ShowMsgBox("", "Buy?", MsgBoxType::OkCancel);
    // The reply alone shows nothing at once, and three frames later the open question still holds
    // the greeting back. Cancelling is as good an answer as agreeing.
    NetManager::onAfterNetResponse("/stage/clear");
    EXPECT_EQ("", TakeStory());
    Frames(3);
    EXPECT_EQ("", TakeStory());
    box->DoCancel();
    Frames(2);
    EXPECT_EQ("level ", TakeStory());
}

TEST_F(HomeEventBrokerTest, NotBeforeAllRewardsHaveBeenSeen)
{
    Reserve(Levelup, "level");
    GuiManager::Get().ShowPopup(BattleSweepResultPopupUiParam{._stageDef = &StageDB::Get().GetDef(10101)});
    NetManager::onAfterNetResponse("/stage/clear");
    Frames(3);
    EXPECT_EQ("", TakeStory());
    // The result popup is not closed by the test: the greeting comes by the passing of frames
    // alone, somewhere between the third and the 123rd.
    Frames(120);
    EXPECT_EQ("level ", TakeStory());
}

TEST_F(HomeEventBrokerTest, GreetingsOfTheRealmWaitUntilTheWarIsLeft)
{
    EnterGuildwar();
    Frames(40);
    ASSERT_EQ(SceneId::GuildwarScene, ISceneLoadingManager::Get().GetCurrSceneId());
    // Throws away what the way into the war has told, so that the next check sees the greeting
    // alone.
    TakeStory();
    Reserve(Levelup, "level");
    NetManager::onAfterNetResponse("/guildwar/move");
    Frames(3);
    EXPECT_EQ("", TakeStory());
    LeaveGuildwar();
    Frames(40);
    // Leaving changes the scene and may add its own words first, so only the end of the story is
    // compared.
    EXPECT_TRUE(TakeStory().ends_with("level "));
}

// As the dialog at the end of a chapter, when the last battle has also brought a new level.
TEST_F(HomeEventBrokerTest, WhatIsReservedAfterAGreetingWaitsOnOtherScreens)
{
    Reserve(Levelup, "level");
    Broker().OnHomeUiEnabled();
    CloseGreeting();
    // Reserved with a callback and no popup, so nothing has to be closed after it.
    Broker().ReserveEvent(ChapterDialog, [] { story += "dialog "; });
    GuiManager::Get().LoadMainUi(UiId::BarrackMainUi, {}, UiPush::Push);
    Broker().OnHomeUiEnabled();
    EXPECT_EQ("level dialog ", TakeStory());
}

TEST_F(HomeEventBrokerTest, GreetingsEndWithTheSession)
{
    // Static, so that the object whose address is handed over outlives the test's body.
    static SceneScreens realScreens;
    ISceneScreens::Fill(&realScreens);
    Reserve(Levelup, "level");
    Reserve(DailyAttentionBookUi, "book");
    Broker().OnHomeUiEnabled();
    MainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
    Frames(20);
    EXPECT_FALSE(GuiManager::Get().GetObject().FindChild("BigCollider")->IsActive());    // touches reach the title
    SceneLoadingManager::Get().LoadScene(SceneNames::Home, {}, ScenePush::None, {});
    Frames(20);
    // The book was still waiting when the session ended; the new home does not bring it up,
    // although it was reserved before.
    EXPECT_EQ("level close init mainUi postInit ", TakeStory());
}

TEST_F(HomeEventBrokerTest, AReservedTutorialComesBeforeLesserThings)
{
    // Writes down each condition it is asked for and agrees to PartySettingUiEnter alone. The
    // assignment in the return also sets isActive, so a refusal leaves no tutorial active.
    struct : ITutorialManager {
        bool HasActiveTutorial() const override { return isActive; }
        bool TryStartTutorial(TutorialCustomConditionType cond) override
        {
            story += EnumName(cond) + " ";
            return isActive = cond == TutorialCustomConditionType::PartySettingUiEnter;
        }
        bool isActive = false;
    } tutorials;
    ITutorialManager::Fill(&tutorials);
    Reserve(ContentsUnlock, "contents");
    const Ref<MsgBoxUi> box = GuiManager::Get().ShowMsgBox("", "In between");
    Broker().OnTutorialCustomCondition(TutorialCustomConditionType::PartySettingUiEnter);
    EXPECT_EQ("", TakeStory());
    box->DoOK();
    Broker().OnHomeUiEnabled();
    // Reserved while the tutorial is active, and therefore dropped: it is missing from both later
    // stories. The contents, reserved before the tutorial began, are kept and come after it.
    Reserve(Levelup, "lost");
    EXPECT_EQ("PartySettingUiEnter ", TakeStory());
    tutorials.isActive = false;
    Broker().OnHomeUiEnabled();
    // With no condition waiting, the broker still asks for a tutorial with None before it turns to
    // the greetings.
    EXPECT_EQ("None contents ", TakeStory());

    // One that cannot begin yet keeps no other one back.
    CloseGreeting();
    const Ref<MsgBoxUi> next = GuiManager::Get().ShowMsgBox("", "In between");
    Broker().OnTutorialCustomCondition(TutorialCustomConditionType::NpcQuestResolved);
    next->DoOK();
    TakeStory();
    // The refused condition is followed by the question for None in the same pass, so a tutorial
    // that cannot start does not block the others.
    Broker().OnHomeUiEnabled();
    EXPECT_EQ("NpcQuestResolved None ", TakeStory());
    // The manager is a local object, so the port must let go of it before the test returns.
    ITutorialManager::Fill(nullptr);
}
