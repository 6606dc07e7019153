// The mailbox and the boards that greet a new player.
#include "Entity/Mail.h"
#include "Entity/PlayerStatus.h"
#include "Entity/Quest.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Ports/IMailManager.h"
#include "Ports/IOpenEventsManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>
#include <utility>

// Opens the contents before the start, then waits and goes home, so that each test begins with the
// greetings out of the way.
static void Begin(Road& road)
{
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    road.GoHome();
}

static int64_t CountGems() { return IPlayerManager::Get().GetPlayerData().cash(); }

TEST(RoadTest, GiftsComeByMail)
{
    Road road;
    Begin(road);
    const auto count = [] { return IMailManager::Get().GetMails().size(); };
    GuiManager::Get().LoadMainUi(UiId::MailMainUi, {}, UiPush::Push);
    road.WaitFor(UiId::MailMainUi, 5);
    road.Wait(1);
    // Both numbers are taken after the mailbox has had a second to fill; the later checks are
    // differences from them.
    const size_t mails = count();
    const int64_t gems = CountGems();
    road.Tap("_excuteAllBt");
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_EQ(CountGems(), gems + 1000);
    road.Tap("_okbt");
    road.Wait(1);
    // One letter fewer although the button is for taking all: the one with a choice of hero stays
    // and must be taken by itself.
    EXPECT_EQ(count(), mails - 1);

    road.Press({900, 440});    // the second: a hero to choose
    road.Tap("_itemRecvBt");
    road.WaitFor(UiId::HeroChoicePopupUi, 5);
    road.Wait(1);
    road.Press({1040, 95});    // him
    road.Wait(1);
    road.Tap("Take");
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_EQ(count(), mails - 2);
    road.GoHome();
    road.Restart();
    // The same after a restart, so the taken letters are gone for good and not just from the
    // screen.
    EXPECT_EQ(count(), mails - 2);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, ATouchOnItsBoxChoosesWhoGetsTheLetter)
{
    Road road;
    Begin(road);
    GuiManager::Get().LoadMainUi(UiId::MailMainUi, {}, UiPush::Push);
    road.WaitFor(UiId::MailMainUi, 5);
    road.Wait(1);
    const Object& main = GuiManager::Get().FindUi(UiId::MailMainUi)->GetObject();
    main.FindDown<TabCtrl>()->Show(5);
    // Finds the label again at each call. The checks look only at the number before the slash, so
    // the total behind it may change.
    const auto count = [&] { return main.FindDeep("_checkedCount")->Get<UILabel>()->GetText(); };
    road.Wait(1);
    road.Press({268, 544});
    EXPECT_TRUE(count().starts_with("1/"));
    // The same place again takes the choice back, from 1 to 0.
    road.Press({268, 544});
    EXPECT_TRUE(count().starts_with("0/"));
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, ANewPlayersFirstDayBringsAReward)
{
    Road road;
    Begin(road);
    const int64_t gems = CountGems();
    GuiManager::Get().ShowPopup(UiId::NewUsrAttentionUi);
    road.Wait(1);
    road.Press({900, 560});
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_EQ(CountGems(), gems + 30);
    road.Tap("_okbt");
    road.Wait(1);
    // The same place once more: the reward has been paid, so the gems stay at 30 above the start.
    road.Press({900, 560});
    road.Wait(1);
    EXPECT_EQ(CountGems(), gems + 30);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, ATaskOfTheWelcomeEventGivesItsReward)
{
    Road road;
    Begin(road);
    const int first = IOpenEventsManager::Get().GetEvtCategories()[0].contents[0].events[0].mission->sheetId;
    // Marks the first task as done in the player's own data, so that its reward is due without
    // playing for it.
    for (const auto& quest : IPlayerManager::Get().GetPlayerData().openQuestListStatus->quests)
        if (quest->sheetId == first)
            quest->state = QuestState::RESOLVED;
    const int64_t gems = CountGems();
    GuiManager::Get().ShowPopup(UiId::OpenEventMainUi);
    road.Wait(1);
    // A reference, so that writing to it changes the event's end under the open popup. It is set
    // to 1 for the first try, which brings a message and no gems, and put back for the second,
    // which pays 20.
    int64_t& end = IPlayerManager::Get().GetPlayerData().openQuestListStatus->validTime;
    const int64_t trueEnd = std::exchange(end, 1);    // long over
    road.Tap("Get");
    road.WaitFor(UiId::MsgBoxUi, 5);
    road.Tap("_okBt2");
    EXPECT_EQ(CountGems(), gems);
    end = trueEnd;
    road.Tap("Get");
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_EQ(CountGems(), gems + 20);
    road.Tap("_okbt");
    road.Wait(1);
    road.Tap("GoTo");    // to where the next one is done
    road.Wait(2);
    EXPECT_FALSE(road.IsOpen(UiId::OpenEventMainUi));
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
