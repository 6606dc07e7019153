/*
 * Drives the manager of a guild war on a small map of four teams, first with messages as a server
 * sends them, later with commands that answer themselves. Changes go in through
 * OnRecvGuildwarChange; those of spots and of the player carry sequence numbers and may come late
 * or twice. The tests then read owners, positions, supplies and connections back. The fixture
 * keeps the status that it passed to Init, so a test can alter the player or the teams directly.
 * Tests without a server leave online mode and clear the content before their first command.
 */
#include "Logic/Guildwar/GuildwarManager.h"
#include "Entity/UnifiedChanged.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "Entity/GuildwarChange.h"
#include "Logic/Guildwar/GWPathFinder.h"
#include "Logic/Guildwar/GuildwarCosts.h"
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "tests/Framework/ServerTimeTest.h"

#include <map>
#include <random>

// The last two are spot ids for the tiles; ExpectRightConnections counts the linked tiles that
// have the second one.
static constexpr int teamCnt = 4, size = 10, plain = 600, outpost = 200;

// Ten by ten spots, a base in each corner, an outpost beside each.
static std::shared_ptr<GwarMapInfo> MakeMap()
{
    const auto map = std::make_shared<GwarMapInfo>(GwarMapInfo{.id = 9, .xTiles = size, .yTiles = size});
    map->tileAttribs.resize(map->TileCnt());
    for (GwarTileAttrib& tile : map->tileAttribs)
        tile.spotId = plain;
    // An index is y * size + x, so the corners are 0, 9, 90 and 99.
    const int last = size - 1, bases[teamCnt] = {0, last, last * size, last * size + last};
    for (int team = 0; team < teamCnt; team++) {
        map->tileAttribs[bases[team]].spotId = 100 + team;
        map->tileAttribs[bases[team]].teamIdx = team;
        // Odd teams sit at the right edge, so their outpost lies two tiles to the left: team 1 at
        // 9 gets 7, team 2 at 90 gets 92. Adding 2 at 9 would land in the next row, and at 99
        // outside the map.
        map->tileAttribs[bases[team] + (team % 2 ? -2 : 2)].spotId = outpost;
    }
    map->Complete();
    return map;
}

class GuildwarManagerTest : public ServerTimeTest {
protected:
    GuildwarManagerTest() { Begin(); }

    // Builds new records and hands them to the same manager. Called again within a test, it acts
    // as a reconnection if the round id stays the same, and as a new round if it differs.
    void Begin(int roundId = 1)
    {
        status = std::make_shared<GuildwarStatus>();
        status->roundId = roundId;
        status->openTimeMS = ClockManager::serverTime();
        status->playerData = std::make_shared<GwarPlayerData>();
        for (int team = 0; team < teamCnt; team++) {
            status->teamDataArray.push_back(std::make_shared<GuildwarTeamData>());
            status->teamDataArray[team]->resource = MakeResource(ClockManager::serverTime());
        }
        for (int i = 0; i < size * size; i++) {
            const auto spot = status->spotDataArray.emplace_back(std::make_shared<GuildwarSpotData>());
            spot->x = i % size;
            spot->y = i / size;
            // The two comparisons give 0 or 1 each: (7, 2) belongs to 1, (2, 7) to 2 and (7, 7) to
            // 3, which matches the team of the base in that corner.
            spot->occuTeam = (spot->x >= size / 2) + 2 * (spot->y >= size / 2);    // each has its quarter
            for (int team = 0; team < teamCnt; team++)
                spot->hps.emplace_back(team, 1000);
        }
        war.Init(9, status, map);
    }
    static std::shared_ptr<GuildwarResource> MakeResource(int64_t time)
    {
        const auto resource = std::make_shared<GuildwarResource>();
        // Ten minutes bring 60, far below the maximum, so the tests of supplies can count in plain
        // steps.
        resource->incSupply = 6;    // a minute
        resource->maxSupply = 1000;
        resource->addVictoryPnt = 1;
        resource->lastUpdateTime_Resource = time;
        return resource;
    }
    // The first value of occuTeam is -1 whoever held the spot before, so a test relies on the new
    // owner and on seqNo alone.
    static GuildwarSpotDataChange Capture(int x, int y, int team, int seqNo)
    {
        return {.x = x, .y = y, .occuTeam = IntChangeOldNow(-1, team), .seqNo = seqNo};
    }
    void Take(GuildwarSpotDataChange spot, bool isNoti = true)
    {
        GuildwarStatusChange change;
        change.spotDataArray = {std::move(spot)};
        war.OnRecvGuildwarChange(change, isNoti);
    }
    // What the manager says of each spot is what the path finder finds out, one by one.
    void ExpectRightConnections()
    {
        // Needs the length that the manager uses, because the vectors are compared as a whole at
        // the end.
        std::vector<int> outposts(GwarConst::maxTeams);
        for (int i = 0; i < size * size; i++) {
            const GuildwarSpotNode& node = *war.GetSpotNode(i);
            const IntPoint2 base = war.GetBasePositionForTeam(node.occuTeam());
            // A plunderer above 3 cuts a spot off even where a way to the base exists. A base is
            // linked whatever its state.
            const bool isLinked = map->tileAttribs[i].IsBase()
                || (node.occuTeam() >= 0 && node.spotData->pluderageTeam <= 3
                    && war.GetMovePath(base.x, base.y, i % size, i / size, true));
            EXPECT_EQ(isLinked, node.isConnectedToBase) << i;
            // A spot that nobody owns has team -1, and max keeps the index valid. It adds nothing
            // to team 0, since without an owner only a base is linked, and a base has another spot
            // id.
            outposts[std::max(0, node.occuTeam())] += isLinked && map->tileAttribs[i].spotId == outpost;
        }
        EXPECT_EQ(outposts, war.GetBaseConnectionCnts());
    }

    GuildwarManager war;
    std::shared_ptr<GwarMapInfo> map = MakeMap();
    std::shared_ptr<GuildwarStatus> status;
};

// A server that fights a whole war, and a line that delays, repeats and mixes up what it says.
TEST_F(GuildwarManagerTest, AWholeWarArrivesInAnyOrder)
{
    // A fixed seed, so that a failure can be repeated with the same war.
    std::mt19937 random(7);
    const auto below = [&](int count) { return int(random() % unsigned(count)); };
    // What the server knows of a spot. The manager has to arrive at the same values, whatever the
    // line does to the messages.
    struct Spot {
        int occuTeam, plunderer = 0, seqNo = 0, hp = 1000;
    };
    std::vector<Spot> truth;
    for (const auto& spot : status->spotDataArray)
        truth.push_back({spot->occuTeam});
    // A copy, because the manager works on the original and the server's view must not change with
    // it.
    GwarPlayerData player = *status->playerData;
    // Sorted by the turn of arrival; several messages may arrive in one turn.
    std::multimap<int, GuildwarStatusChange> line;

    for (int turn = 0; turn < 3000; turn++) {
        const int idx = below(size * size), x = idx % size, y = idx / size;
        Spot& spot = truth[idx];
        GuildwarStatusChange change;
        // Bases don't change hands here. A turn that hits one sends no spot, and perhaps only news
        // of the player.
        if (!map->tileAttribs[idx].IsBase()) {
            switch (below(3)) {
            case 0:
                // Gives -1 to 3, where -1 is nobody. A new owner also ends the plundering.
                spot.occuTeam = below(teamCnt + 1) - 1;
                spot.plunderer = 0;
                break;
            // Either 0 for none or 4 to 7, on the far side of the bound of 3 that the connections
            // use.
            case 1: spot.plunderer = below(2) ? 4 + below(teamCnt) : 0; break;
            default: spot.hp = below(1000); break;
            }
            // Each message tells the whole state of the spot, not just what this turn changed. So
            // the one with the highest number is enough, and older ones that come later can be
            // dropped without losing anything.
            GuildwarSpotDataChange told = Capture(x, y, spot.occuTeam, ++spot.seqNo);
            told.pluderageTeam = IntChange{spot.plunderer};
            told.hps = {{2, spot.hp}};
            change.spotDataArray = {told};
        }
        // The player stands on the very spot that was just taken or plundered. The server then
        // sends him back to 0, 0, the base of team 0, in the same message as the change of the
        // spot.
        const bool isThrownOut =
            player.x == x && player.y == y && (spot.occuTeam != player.teamIdx || spot.plunderer > 3) && change.spotDataArray;
        if (isThrownOut || below(4) == 0) {
            player.x = isThrownOut ? 0 : x;
            player.y = isThrownOut ? 0 : y;
            player.lastSupply = float(below(500));
            change.playerData =
                std::make_shared<GuildwarPlayerDataChange>(GuildwarPlayerDataChange{.lastSupply = FloatChange{player.lastSupply},
                    .x = IntChange{player.x},
                    .y = IntChange{player.y},
                    .seqNo = ++player.seqNo});
        }
        // One message in three is sent twice, and each copy has its own delay of 0 to 29 turns. So
        // a copy can arrive after newer news of the same spot.
        for (int copies = 1 + (below(3) == 0); copies > 0; copies--)
            line.emplace(turn + below(30), change);
        // Includes this turn, so a message without delay arrives at once.
        while (!line.empty() && line.begin()->first <= turn) {
            war.OnRecvGuildwarChange(line.begin()->second, below(2) == 0);
            line.erase(line.begin());
        }
    }
    // Messages sent in the last turns are still on their way, up to turn 2999 + 29. Without them
    // the manager would rightly differ from the server.
    for (auto& [turn, change] : line)
        war.OnRecvGuildwarChange(change, false);

    for (int i = 0; i < size * size; i++) {
        const GuildwarSpotData& spot = *war.GetSpotStatus(i);
        EXPECT_EQ(truth[i].occuTeam, spot.occuTeam) << i;
        // Compares whether the spot is being plundered, not by whom.
        EXPECT_EQ(truth[i].plunderer > 3, spot.pluderageTeam > 3) << i;
        EXPECT_EQ(truth[i].hp, spot.hps[2].newHp) << i;
    }
    EXPECT_EQ(player.x, war.GetMyPosition().x);
    EXPECT_EQ(player.y, war.GetMyPosition().y);
    EXPECT_EQ(player.lastSupply, war.GetPlayerData()->lastSupply);
    ExpectRightConnections();
}

TEST_F(GuildwarManagerTest, WhoLosesHisSpotIsBackAtTheBaseWithAllHeHas)
{
    status->playerData->x = 3;
    // The player's number is higher than the 5 of the spot's change below. Numbers of different
    // records must not be compared with each other, or the capture would be dropped.
    status->playerData->seqNo = 8;
    war.Init(9, status, map);
    SetTime(DateTime::Of(2018, 3, 9, 12, 10));
    Take(Capture(3, 0, 1, 5));
    EXPECT_EQ(0, war.GetMyPosition().x);
    // Ten minutes at 6 a minute: being thrown back must not cost him what he gained on the lost
    // spot.
    EXPECT_EQ(60, war.GetMyResourcePnt(GwarResType::Supply, 0).pnt);

    // Puts him back by hand, to see whether the next message throws him out again. Its 4 is lower
    // than the 5 that this spot already had.
    status->playerData->x = 3;
    Take(Capture(3, 0, 2, 4));    // came too late
    EXPECT_EQ(3, war.GetMyPosition().x);
}

// New resources of the team begin at a later time. Whatever comes with them, the player keeps what he gained until then.
// Somebody looks at a spot in the moment of its capture: the server's answer may be faster than its news.
TEST_F(GuildwarManagerTest, NewsOfACaptureCountsAlsoBehindTheSpotsDetails)
{
    GuildwarSpotDetailData detail;
    // Copies the part that both types share, so that the details differ from the spot in nothing
    // but the owner set next.
    static_cast<GuildwarSpotData&>(detail) = *war.GetSpotData(2, 0);
    detail.occuTeam = 1;
    GuildwarUtil::UpdateSpotData(*war.GetSpotData(2, 0), detail);
    // The details have already changed the owner, so this message brings no new one. The
    // connections must be worked out all the same; the spot is the outpost of team 0, so its count
    // changes as well.
    Take(Capture(2, 0, 1, 1));
    EXPECT_EQ(1, war.GetSpotData(2, 0)->occuTeam);
    ExpectRightConnections();
}

TEST_F(GuildwarManagerTest, ResourcesGrowOnceAndForGood)
{
    SetTime(DateTime::Of(2018, 3, 9, 12, 10));
    GuildwarStatusChange change;
    change.teamDataArray = {{.teamIdx = 0, .resource = MakeResource(ClockManager::serverTime())}};
    war.OnRecvGuildwarChange(change, true);
    // The same news comes as a notice and as an answer. Supplies gained up to the new start time
    // may be added only once, so they stay at 60 and don't become 120.
    war.OnRecvGuildwarChange(change, false);
    EXPECT_EQ(60, war.GetPlayerData()->lastSupply);

    SetTime(DateTime::Of(2018, 3, 9, 12, 20));
    change.teamDataArray->front().resource = MakeResource(ClockManager::serverTime());
    // Data of another team's player in the same message must not keep the manager from crediting
    // the second ten minutes: 60 + 60 = 120.
    change.playerData = std::make_shared<GuildwarPlayerDataChange>(GuildwarPlayerDataChange{.teamIdx = 2});    // another's
    war.OnRecvGuildwarChange(change, true);
    EXPECT_EQ(120, war.GetMyResourcePnt(GwarResType::Supply, 0).pnt);
}

TEST_F(GuildwarManagerTest, ATechnologyIsLearnedOnce)
{
    GuildwarStatusChange change;
    change.playerData = std::make_shared<GuildwarPlayerDataChange>(
        GuildwarPlayerDataChange{.addTechId = IntChange{2}, .techLevel = GwarTechLevelChange{2, 0}});
    war.OnRecvGuildwarChange(change, false);
    // The technology is already known, so the list must still hold a single 2 afterwards.
    war.OnRecvGuildwarChange(change, true);
    change.playerData->addTechId.reset();
    // A level for an unknown technology is passed over, but the rest of the message has to count:
    // the 9 below arrives with it.
    change.playerData->techLevel = GwarTechLevelChange{5, 1};    // of one that he doesn't have
    change.playerData->friendlyPnt = IntChange{9};
    war.OnRecvGuildwarChange(change, true);
    EXPECT_EQ(std::vector{2}, war.GetPlayerData()->techIds);
    EXPECT_EQ(9, war.GetPlayerData()->friendlyPnt);
}

TEST_F(GuildwarManagerTest, ANewRoundCountsItsChangesAnew)
{
    Take(Capture(4, 4, 1, 70));
    // The same round again with new records. The manager still remembers number 70 for this spot,
    // so 3 is too old and the owner stays 0.
    Begin(1);
    Take(Capture(4, 4, 2, 3));
    EXPECT_EQ(0, war.GetSpotData(4, 4)->occuTeam);
    // In another round the numbers start from the beginning, and the same 3 counts.
    Begin(2);
    Take(Capture(4, 4, 2, 3));
    EXPECT_EQ(2, war.GetSpotData(4, 4)->occuTeam);
}

TEST_F(GuildwarManagerTest, AScreenThatHoldsASpotFollowsItAcrossAReconnection)
{
    // Both are kept across the second Begin, so the manager has to write the new values into the
    // objects it already has instead of replacing them.
    const auto held = war.GetSpotData(2, 2);
    const auto* node = war.GetSpotNode(2, 2);
    Begin();    // all records come anew
    Take(Capture(2, 2, 3, 1));
    EXPECT_EQ(held->occuTeam, 3);
    EXPECT_EQ(held, war.GetSpotData(2, 2));
    EXPECT_EQ(node, war.GetSpotNode(2, 2)) << "ways over the map stay whole";
}

TEST_F(GuildwarManagerTest, WhatMayBeDoneOnATile)
{
    const GwarTechDef &arrows = GwarTechDB::Get().GetDef(1), &stakes = GwarTechDB::Get().GetDef(5);
    using enum GwarWeaponForbidReason;
    // He stands on the last tile of team 0's quarter: (5, 4) beside him belongs to team 1, and (7,
    // 7) to team 3, out of reach.
    status->playerData->x = 4;
    status->playerData->y = 4;
    war.GetSpotData(5, 3)->state = GuildwarSpotState::Shield;
    struct Case {
        int x, y;
        bool canFight;
        GwarWeaponForbidReason attack, defence;
    };
    // Where several reasons apply, one has to win. The base at (9, 9) is as much out of reach as
    // (7, 7), but the answer names the base. Arrows go to a foreign spot beside him, stakes to the
    // one where he stands, so their answers differ.
    for (const Case& each : {
             Case{5, 4, true, None, NotCurrStandSpot},
             Case{4, 4, false, NotToAllySpot, None},
             Case{5, 3, false, NotToShieldSpot, NotCurrStandSpot},
             Case{7, 7, false, NotAdjOppySpot, NotCurrStandSpot},
             Case{9, 9, false, NotToBase, NotToBase},
         }) {
        EXPECT_EQ(each.canFight, war.CanBattleOnTile(each.x, each.y)) << each.x << each.y;
        EXPECT_EQ(each.attack, war.CanUseWeaponForTile(arrows, each.x, each.y)) << each.x << each.y;
        EXPECT_EQ(each.defence, war.CanUseWeaponForTile(stakes, each.x, each.y)) << each.x << each.y;
    }
}

TEST_F(GuildwarManagerTest, RankingsTellOfTheFirstWhoClimbs)
{
    std::vector<std::pair<int, int>> climbers;
    war.SetOnRankingMoveUp([&](int team, int rank) { climbers.emplace_back(team, rank); });
    const auto score = [&](std::vector<float> points) {
        for (size_t i = 0; i < points.size(); i++)
            status->teamDataArray[i]->resource->lastTotalPoint = points[i];
        war.UpdateRanking();
        std::vector<int> ranks(teamCnt);
        // The list comes in the order of the ranks; this brings it back into the order of the
        // teams.
        for (const GwarMiniScoreData& entry : war.GetSortedRanking())
            ranks[entry.teamIdx] = entry.currRank;
        return ranks;
    };
    // Teams with equal points share a rank and the next one follows without a gap: 30 and 30 are
    // both 0, 10 is 1 and 5 is 2.
    EXPECT_EQ((std::vector{1, 0, 0, 2}), score({10, 30, 30, 5}));
    // A first ranking has nothing to compare with, so nobody has climbed.
    EXPECT_TRUE(climbers.empty());
    EXPECT_EQ((std::vector{1, 3, 2, 0}), score({30, 10, 20, 40}));
    // Team 3 goes from 2 to 0. Team 0 stays at 1 and the others fall, so there is a single call.
    EXPECT_EQ((std::vector{std::pair(3, 0)}), climbers);
}

TEST_F(GuildwarManagerTest, TheDiplomacyClockFollowsTheServer)
{
    GuildwarDiplomacyClock clock;
    std::string diary;
    clock.onResetDeplomaciesData = [&](int step) { diary += "step" + std::to_string(step) + " "; };
    clock.onSeqSyncStateChanged = [&](bool isSynced) { diary += isSynced ? "synced " : "alone "; };
    clock.onResetup = [&](bool hasAdvanced) { diary += hasAdvanced ? "next " : "behind "; };
    status->openTimeMS = ClockManager::serverTime();
    status->deplomacySeq = 1;
    SetTime(DateTime::Of(2018, 3, 9, 12, 45));
    clock.Init(*status);
    // A step lasts an hour from the opening, of which 45 minutes are over.
    EXPECT_EQ(TimeSpan::FromMinutes(15), clock.remainTime());
    SetTime(DateTime::Of(2018, 3, 9, 13, 0, 1));
    clock.OnEverySecond();
    clock.OnChangeDeplomacySeq(3);
    clock.OnChangeDeplomacySeq(2);
    clock.OnChangeDeplomacySeq(3);
    // One string for all callbacks, so their order is checked along with their arguments. The late
    // 2 and the repeated 3 must not add a step of their own.
    EXPECT_EQ("synced alone step2 next behind synced alone step3 next synced ", diary);
}

// Without a server the commands play the war, and their answers go the same way.
TEST_F(GuildwarManagerTest, TheWarGoesOnWithoutAServer)
{
    FrontInfo::ClearOnlineMode();
    war.ClearContent();
    // Both calls need the same command object and this order, because HandleResult works on the
    // answer that the offline request leaves in it.
    const auto run = [](auto command) {
        command.result.changed = std::make_shared<UnifiedChanged>();
        command.DoRequestOffline();
        command.HandleResult();
    };
    run(NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay));
    ASSERT_TRUE(war.gameStatus());
    const IntPoint2 base = war.GetBasePositionForTeam(0);
    const auto path = war.GetMovePath(base.x, base.y, base.x + 3, base.y + 2, false);
    ASSERT_TRUE(path);
    const float supplies = war.GetMyResourcePnt(GwarResType::Supply, 0).pnt;
    run(NetGuildwarMove(base.x + 3, base.y + 2, 15, false, false));
    EXPECT_EQ(base.x + 3, war.GetMyPosition().x);

    // A reference to the living record, so the checks below see what each command did to it.
    const GuildwarSpotData& spot = *war.GetSpotData(5, 1);
    const int64_t full = spot.hps.at(0).newHp;
    const auto leave = [&](int64_t damage, bool isWin) {
        run(NetExitGuildwarSpotBattle(5, 1, base.x + 3, base.y + 2, 0, {}, {damage}, isWin, false, nullptr));
    };
    // Reports damage while the fight is still going on. It counts at once, and the 500 at the end
    // come on top: 1000 + 500.
    NetPlayingGwarSpotBattle(0, 5, 1, base.x + 3, base.y + 2, {1000}).DoRequestOffline();
    leave(500, false);
    EXPECT_EQ(full - 1500, spot.hps[0].newHp) << "the next fight goes on from there";
    EXPECT_EQ(GuildwarSpotState::Battle, spot.state);
    // A victory changes the owner and gives the spot its full strength again, so the earlier
    // damage is gone.
    leave(0, true);
    EXPECT_EQ(0, spot.occuTeam);
    EXPECT_EQ(full, spot.hps[0].newHp);
    EXPECT_EQ(1, GuildwarCosts::OfFight(*war.GetSpotDef(5, 1))) << "the button shows it";
    // The move cost the 15 that it was sent with, and the two fights that were left cost 1 each.
    EXPECT_EQ(supplies - 15 - 2, war.GetMyResourcePnt(GwarResType::Supply, 0).pnt);
}

TEST_F(GuildwarManagerTest, ASavedWarEndsWithItsMap)
{
    GameStatusData saved;
    war.SaveForOffline(saved);
    ASSERT_TRUE(saved.war);
    GuildwarManager next;
    next.LoadForOffline(saved);    // no map 9 is left
    EXPECT_FALSE(next.gameStatus());
}

// Heroes who govern a spot make it grow, and the beasts come back to a lair that somebody has emptied.
TEST_F(GuildwarManagerTest, WithoutAServerTheLandLives)
{
    FrontInfo::ClearOnlineMode();
    war.ClearContent();
    NetGetGuildwarStatus command(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay);
    command.DoRequestOffline();
    command.HandleResult();
    // Gives the first spot of a category as a reference, so a test can change the war itself. It
    // throws if there is none.
    const auto find = [&](GwarSpotCategory category) -> GuildwarSpotData& {
        for (const auto& spot : war.gameStatus()->spotStats)
            if (war.GetSpotDef(spot->x, spot->y)->category == category)
                return *spot;
        throw std::runtime_error("no such spot");
    };
    GuildwarSpotData &outpost = find(GwarSpotCategory::ExBase), &lair = find(GwarSpotCategory::Monster);
    const int64_t strength = outpost.hps.at(1).newHp;
    outpost.state = GuildwarSpotState::Shield;    // nobody disturbs it
    // An hour ahead, well beyond the 900 seconds that are played here.
    outpost.lastOccupationTime = ClockManager::serverTime() + DateUtil::HourInMillisec;
    outpost.expDelta = 1000;
    lair.hps.at(0).newHp = 0;
    const int64_t begin = ClockManager::serverTime();
    for (int second = 1; second <= 900; second++) {
        FrontInfo::SetOnlineForUnitTest();    // only then the clock takes a time
        clock->SetServerTime(begin + second * 1000);
        clock->UpdateClock();
        FrontInfo::ClearOnlineMode();
        // OnMapEvery100ms is left out on purpose of the shield: that call ends shields, and the
        // outpost needs its own until the end.
        war.OnMapEverySecond();
    }
    EXPECT_GT(outpost.lv, 0);
    EXPECT_GT(outpost.hps[1].newHp, strength);
    EXPECT_GT(lair.hps[0].newHp, 0);
}

// Two hours in which the player only looks on.
TEST_F(GuildwarManagerTest, WithoutAServerTheOthersFightOn)
{
    FrontInfo::ClearOnlineMode();
    war.ClearContent();
    NetGetGuildwarStatus command(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay);
    command.DoRequestOffline();
    command.HandleResult();
    std::vector<int> captures(teamCnt);
    // Counts the captures as they happen. Comparing owners at the end would miss a spot that
    // changed hands more than once.
    LogicEvents::onGuildwarSpotDataModified.Add(
        [&](const std::vector<GuildwarSpotDataChange>& changes) {
            // A change without occuTeam is no capture. An owner of -1 would become a huge index
            // and make at() throw.
            for (const GuildwarSpotDataChange& change : changes)
                if (change.occuTeam)
                    captures.at(size_t(change.occuTeam->now))++;
        },
        clock.Get());
    const int64_t begin = ClockManager::serverTime();
    for (int second = 1; second <= 7200; second++) {
        FrontInfo::SetOnlineForUnitTest();    // only then the clock takes a time
        clock->SetServerTime(begin + second * 1000);
        clock->UpdateClock();
        FrontInfo::ClearOnlineMode();
        war.OnMapEvery100ms();    // taken spots don't stay shielded
        war.OnMapEverySecond();
    }
    // The smallest of the four counts, so each team needs at least 4 captures, the player's own
    // included.
    EXPECT_GT(std::ranges::min(captures), 3);
    for (int team = 0; team < teamCnt; team++) {
        const IntPoint2 base = war.GetBasePositionForTeam(team);
        EXPECT_EQ(team, war.GetSpotData(base.x, base.y)->occuTeam) << "bases never fall";
    }
}
