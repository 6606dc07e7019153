// The client and a server with a player of its own: what he does in his guild, and a war in which the other guilds move.
#include "DB/ItemDef.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "tests/App/GuildwarBorder.h"
#include "tests/App/Road.h"
#include "tests/App/ServerProcess.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>
#include <utility>

// Both tests wait on the client's own state and not on a fixed time, because the server answers
// from another process with its own clock.
class ServersGuildTest : public testing::Test {
protected:
    ServersGuildTest()
    {
        DeviceConfig::instance().firstLanguageSetting = true;    // he has chosen one
        // Each frame gives the server 5 ms of real time. Without it the client would run through
        // its frames faster than replies can come.
        road.onFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(5)); };
    }

    static IGuildwarManager& War() { return IGuildwarManager::Get(); }
    // Asks before the first frame, so a condition that already holds costs nothing. The limit of
    // 3000 frames is at least 15 s of real time while road.onFrame sleeps 5 ms. ASSERT_LT leaves
    // only this function: the calling test goes on with its next line.
    void WaitUntil(std::string_view what, const std::function<bool()>& isSo)
    {
        for (int i = 0; !isSo(); i++) {
            ASSERT_LT(i, 3000) << what << " at " << road.Describe();
            road.Wait(Road::frame);
        }
    }

    // Declared before the road, so the server's address is set when the road is built, and the
    // server outlives it.
    const ServerProcess _server;
    Road road;
};

TEST_F(ServersGuildTest, ThePlayerFightsAmongTheOthersUntilTheWarIsOver)
{
    DeveloperConfig::Get().misc.tutorialSkipBt = true;
    road.Start();
    EnterGuildwar();
    road.WaitFor(UiId::GuildwarMainUi, 20);
    WaitUntil("the second guild takes a spot", [] { return War().GetSpotData(5, 3)->occuTeam == 1; });

    const auto [from, to] = FindGuildwarBorder();
    // He must stand on the near tile of the border before he can attack the far one, so the march
    // is awaited before the command popup gets both tiles.
    NetSend(NetGuildwarMove(from.x, from.y, 0, false, false));
    WaitUntil("he marches", [&] { return War().GetMyPosition().x == from.x && War().GetMyPosition().y == from.y; });
    GuildwarSceneManager::Find()->ScrollToTilePos(to.x, to.y);
    road.Wait(2);
    GuiManager::Get().ShowPopup(
        GuildwarSpotCmdUiParam{.srcTileX = from.x, .srcTileY = from.y, .destTileX = to.x, .destTileY = to.y});
    road.WaitFor(UiId::GuildwarSpotCmdUi, 5);
    road.Tap("Attack");
    road.WaitFor(UiId::PartySettingMainUi, 50);
    road.Tap("Start");
    // The fight runs without the sleep, as its many frames would take long in real time. The sleep
    // comes back afterwards, since the next wait depends on the server again.
    const auto slowly = std::exchange(road.onFrame, {});
    road.WaitFor(UiId::GwarBattleResultMainUi, 400);
    road.onFrame = slowly;

    // The condition also acts: it closes each message box that it meets, until home is open. After
    // the fight the server lets a second of the war pass in about 1 ms instead of 50, so 15 s of
    // waiting cover up to 15,000 seconds of war and not just 300.
    WaitUntil("he is told that the war is over, and goes home", [this] {
        if (road.IsOpen(UiId::SystemMsgBoxUi))
            road.Tap("_okBt2");
        return road.IsOpen(UiId::HomeMainUi);
    });
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// Each command is followed by a wait for its effect in the client's data, so the next one starts
// from a state that the server has confirmed.
TEST_F(ServersGuildTest, TheServerKeepsWhatThePlayerDoesInHisGuild)
{
    constexpr int gift = 5'000;
    road.Start();
    const IGuildManager& guild = IGuildManager::Get();
    // Both are read before anything is sent. The donation is checked as a rise over this value, so
    // the test needn't know how many points the gold is worth.
    const int64_t hero = ICharacterManager::Get().GetCharacterList().at(0)->charNo, donated = guild.totalTowerPnt();
    NetSend(NetGuildGetInfo());
    WaitUntil("its members are known", [&] { return guild.members().size() > 3; });
    NetSend(NetGuildAttention());
    WaitUntil("he has attended", [&] { return guild.HasAttendedToday(); });
    NetSend(NetDonateGuildTower(101, GuildTowerType::Growth, {{PredefinedItemId::Gold, gift}}));
    WaitUntil("he has given gold", [&] { return guild.totalTowerPnt() > donated; });
    NetSend(NetRegHeroTraining(0, hero));
    WaitUntil("a hero trains", [&] { return guild.GetTrainingCenterInfo().slotInfo.at(0)->characterId == hero; });
    NetSend(NetRegisterGuildRentCharacter({{1, hero}}));
    WaitUntil("a hero is lent", [&] { return guild.own().rents.at(1).charNo == hero; });

    // The founding comes after the leaving has been confirmed, and the new name shows that the
    // guild is the one he has made.
    NetSend(NetGuildExit());
    WaitUntil("he leaves", [&] { return !guild.isJoined(); });
    CreateGuildParam founding;
    founding.name = "Moorwatch";
    founding.badgeUnits = {1, 1000, 1, 1};
    NetSend(NetGuildCreate(founding));
    WaitUntil("he founds another one", [&] { return guild.guildName() == founding.name; });
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
