// What a player does on the map of the guild war, by touches alone.
#include "DB/GwarMapInfo.h"
#include "Engine/Scene/Loop.h"
#include "Entity/GuildwarChange.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "tests/App/GuildwarBorder.h"
#include "tests/App/Road.h"

#include <filesystem>
#include <gtest/gtest.h>

// The game is started and the war's map entered before a test's body runs. Steps go mostly through
// road, while War() is asked directly for what came of them.
class GuildwarRoadTest : public testing::Test {
protected:
    GuildwarRoadTest()
    {
        road.Start();
        road.Wait(1);    // the realm has come in
        EnterGuildwar();
        road.WaitFor(UiId::GuildwarMainUi, 10);
    }
    // Runs after the test's body, so an error logged on the way fails a test whose own checks
    // passed. The first error is read only if the check fails, when the list can't be empty.
    ~GuildwarRoadTest() override { EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front(); }

    static IGuildwarManager& War() { return IGuildwarManager::Get(); }
    // A spot of his guild beside him.
    static IntPoint2 FindNextSpot()
    {
        // Takes the first neighbour that his team holds and that is no base; throws if there is
        // none.
        const IntPoint2 player = War().GetMyPosition();
        for (const GuildwarSpotNode* next : War().GetSpotNode(player.x, player.y)->neighbours)
            if (next->occuTeam() == War().GetMyTeamIdx() && !War().mapInfo()->tileAttribs[size_t(next->index)].IsBase())
                return {next->index % War().mapInfo()->xTiles, next->index / War().mapInfo()->xTiles};
        throw std::runtime_error("no way out of the base");
    }
    // Opens the spot's menu directly instead of touching the map. The way starts where the player
    // stands now, so he has to be moved before this is called.
    void Choose(IntPoint2 spot)
    {
        const IntPoint2 player = War().GetMyPosition();
        GuiManager::Get().ShowPopup(
            GuildwarSpotCmdUiParam{.srcTileX = player.x, .srcTileY = player.y, .destTileX = spot.x, .destTileY = spot.y});
        road.WaitFor(UiId::GuildwarSpotCmdUi, 5);
    }
    Road road;
};

TEST_F(GuildwarRoadTest, ThePlayerSpeaksForHisGuildAndTakesWhatTheNationsGive)
{
    EXPECT_FALSE(War().IsExistResolvedDiplomacyQuest()) << "he has done nothing yet";
    const IntPoint2 base = War().GetMyPosition();
    // He marches to the spot where he already stands, which counts for the wish and leaves his
    // place as it was.
    for (int march = 0; march < 5; march++)    // one of the wishes
        NetSend(NetGuildwarMove(base.x, base.y, 0, false, false));
    // The nation is held by reference and shows the new liking after Apply, while liking and
    // points are copies from before.
    const auto& nation = War().GetGuildwarStatus()->deplomacies.at(0);
    const int liking = nation.friendlyPnts.at(size_t(War().GetMyTeamIdx())), points = War().GetPlayerData()->friendlyPnt;
    road.Tap("_diplomacyBt");
    road.WaitFor(UiId::GwarDiplomacyMainUi, 5);
    // Two taps shift two points, hence the +2 and -2 below.
    road.Tap("changeBt");
    road.Tap("changeBt");
    EXPECT_EQ(points, War().GetPlayerData()->friendlyPnt) << "before Apply the server knows nothing";
    road.Tap("Apply");
    EXPECT_EQ(liking + 2, nation.friendlyPnts.at(size_t(War().GetMyTeamIdx())));
    EXPECT_EQ(points - 2, War().GetPlayerData()->friendlyPnt);

    // Without a fulfilled wish there would be no reward to take, so the test ends here.
    ASSERT_TRUE(War().IsExistResolvedDiplomacyQuest());
    road.Tap("TakeAll");
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_FALSE(War().IsExistResolvedDiplomacyQuest());
}

TEST_F(GuildwarRoadTest, HeMarchesToASpotAndDefendsIt)
{
    // The id of the technique, by which its buff is found on the spot later. It has to be learned
    // before the menu can offer it.
    constexpr int stakes = 5;
    NetSend(NetGwarTechLearn(stakes, false));
    const IntPoint2 spot = FindNextSpot();
    Choose(spot);
    road.Tap("Move");
    road.Wait(1);
    EXPECT_EQ(spot.x, War().GetMyPosition().x);
    EXPECT_EQ(spot.y, War().GetMyPosition().y);

    const auto& buffs = War().GetSpotData(spot.x, spot.y)->buffs;
    // Counts afresh at each call, so the same check serves before and after the question is
    // answered.
    const auto count = [&] { return std::ranges::count(buffs, stakes, &GuildwarSpotBuff::techId); };
    Choose(spot);
    road.Tap("Weapon");    // the first of what helps here
    EXPECT_EQ(0, count()) << "he is asked before";
    road.Tap("_okBt");
    EXPECT_EQ(1, count());
    road.Tap("Weapon");    // it needs a pause
    road.Wait(1);
    // During the pause the tap must not even bring up the question.
    EXPECT_FALSE(road.IsOpen(UiId::MsgBoxUi));
}

TEST_F(GuildwarRoadTest, HisHeroesGovernASpot)
{
    const IntPoint2 spot = FindNextSpot();
    const int64_t hero = ICharacterManager::Get().GetCharacterList().at(0)->charNo;
    Choose(spot);
    road.Tap("Detail");
    road.WaitFor(UiId::GuildwarSpotDetailUi, 5);
    road.Tap("Party");
    road.WaitFor(UiId::PartySettingMainUi, 5);
    // Stands for choosing by hand: one hero and three empty places marked by 0, so one hero is
    // counted on the spot.
    GuiManager::Get().GetCurrMainUi()->Close(PartySettingUiResult{{}, {hero, 0, 0, 0}});
    road.WaitFor(UiId::GuildwarSpotDetailUi, 5);
    EXPECT_EQ(1, War().GetSpotData(spot.x, spot.y)->GetHeroCountOnSpot());
}

// The screens with heroes switch the map's camera off. The war goes on, and a phone call may come.
TEST_F(GuildwarRoadTest, TheMapIsKeptWhileHeChoosesHisParty)
{
    const auto [from, to] = FindGuildwarBorder();
    // He has to stand on his own side of the border first, since the menu takes his place as the
    // start of the attack.
    NetSend(NetGuildwarMove(from.x, from.y, 0, false, false));
    Choose(to);
    road.Tap("Attack");
    road.WaitFor(UiId::PartySettingMainUi, 5);
    road.Wait(0.5);
    // Pausing and resuming at once stands for the phone call, while the party screen covers the
    // map.
    loop::SetPaused(true);
    loop::SetPaused(false);
    road.Wait(0.5);
    EXPECT_FALSE(GuildwarSceneManager::Find()->GetTileMgr().GetVisibleTiles().empty()) << "its armies would go";
}

TEST_F(GuildwarRoadTest, TheMapCanBeWrittenAndRead)
{
    const std::string file = std::filesystem::temp_directory_path() / "guildwar-map-test";
    HexTileManager& tiles = GuildwarSceneManager::Find()->GetTileMgr();
    tiles.ExportMapInfo(file);
    const auto map = HexTileManager::LoadMapFile(file);
    // Removed before the checks, so a failure leaves no file behind, and the last line can expect
    // that a file which is gone gives no map.
    std::filesystem::remove(file);
    ASSERT_TRUE(map);
    // Both maps are compared in their written form, which has to survive the way through the file.
    EXPECT_EQ(War().mapInfo()->Write(), map->Write());
    EXPECT_FALSE(HexTileManager::LoadMapFile(file));
}

// His party deals damage, of which the server hears while the fight goes on.
TEST_F(GuildwarRoadTest, HeFightsForASpotAndComesBackToTheMap)
{
    const auto [from, to] = FindGuildwarBorder();
    NetSend(NetGuildwarMove(from.x, from.y, 0, false, false));
    Choose(to);
    road.Tap("Attack");
    road.WaitFor(UiId::PartySettingMainUi, 5);
    road.Tap("Start");
    // The fight is fought to its end without further touches, hence the long wait.
    road.WaitFor(UiId::GwarBattleResultMainUi, 400);
    road.Tap("_touchCloseBt");
    road.WaitFor(UiId::GuildwarMainUi, 20);
    // The menu from which he attacked must not come back with the map.
    EXPECT_FALSE(road.IsOpen(UiId::GuildwarSpotCmdUi));
}

// Another guild takes the spot while he thinks about giving up.
TEST_F(GuildwarRoadTest, ASpotThatIsLostDuringThePauseEndsThePauseToo)
{
    const auto [from, to] = FindGuildwarBorder();
    NetSend(NetGuildwarMove(from.x, from.y, 0, false, false));
    Choose(to);
    road.Tap("Attack");
    road.Tap("Start");
    road.WaitFor(UiId::BattleMainUi, 30);
    road.Wait(2);
    road.PressBack();
    // Leaves the question open, so the change arrives while the battle is paused.
    road.Tap("GiveUp");
    GuildwarStatusChange change;
    // Some team other than his own; the remainder leads from the last team back to team 0.
    const int others = (War().GetMyTeamIdx() + 1) % GwarConst::maxTeams;
    change.spotDataArray = {{.x = to.x,
        .y = to.y,
        .occupationCount = 1000,
        .occuTeam = IntChangeOldNow(others, others),
        .winnerTeam = IntChange{others},    // it may be a lair, which nobody holds
        .seqNo = 1'000'000}};
    // Handed straight to the battle scene. The result must then come up through the pause without
    // another tap.
    BattleSceneManager::Find()->OnGuildwarChange(change);
    road.WaitFor(UiId::GwarBattleResultMainUi, 10);
    road.Tap("_touchCloseBt");
    road.WaitFor(UiId::GuildwarMainUi, 20);
}
