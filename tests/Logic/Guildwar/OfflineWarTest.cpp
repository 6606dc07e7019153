// A war without a server, as a whole: what its screens and its help promise.
#include "DB/CharacterDef.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "DB/GwarStabilityDB.h"
#include "Entity/GuildwarChange.h"
#include "Entity/GuildwarSeason.h"
#include "Entity/Mail.h"
#include "Framework/Math/Random.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IPartyManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/MailCommands.h"
#include "Protocol/OfflineSeason.h"
#include "tests/Logic/OfflineGameTest.h"

#include <set>

// Plays a war through the same commands and managers as the screens. The managers are shared by
// the whole program, so the constructor restarts the game and asks for a war before each test;
// afterwards a test moves the clock, sends commands and asks again to see what came of it.
class OfflineWarTest : public OfflineGameTest {
protected:
    using Usage = NetGetGuildwarStatus::UsageType;
    OfflineWarTest()
    {
        SetTime(DateTime::Of(2018, 3, 5, 3));    // noon in the war's zone
        Restart();
        // Comes after the restart and before the war is made, so that its dice fall the same way
        // in each run.
        Random::Seed(1);
        Ask(Usage::GuildwarPlay);
    }

    // Keeps the time in now, from which Pass goes on. Online mode has to be cleared again at the
    // end, or the next command would not be played offline.
    void SetTime(DateTime utc)
    {
        now = utc;
        FrontInfo::SetOnlineForUnitTest();    // only then it takes a time
        clock->SetServerTime(utc.GetMilliseconds());
        clock->UpdateClock();
        FrontInfo::ClearOnlineMode();
    }
    void Pass(TimeSpan time) { SetTime(now + time); }
    // Runs the war second by second as an open map does, while Pass only moves the clock and
    // leaves the catching up to the next command.
    void LookOn(int seconds)
    {
        for (int i = 0; i < seconds; i++) {
            Pass(TimeSpan::FromSeconds(1));
            War().OnMapEvery100ms();
            War().OnMapEverySecond();
        }
    }
    static void Ask(Usage usage) { NetSend(NetGetGuildwarStatus(-1, usage)); }
    static IGuildwarManager& War() { return IGuildwarManager::Get(); }
    static float GetScore() { return War().CalcTeamScores().at(size_t(War().GetMyTeamIdx())); }
    // The letters have to be asked for first, since the manager holds just what the last answer
    // brought.
    static size_t CountLetters()
    {
        NetSend(NetMailGetList());
        return IMailManager::Get().GetMails().size();
    }

    // The land beside his kingdom's that somebody can take.
    static GuildwarSpotData& FindTarget()
    {
        // Returns the first match in the order of the map, so a later call gives another spot once
        // this one is taken. The reference shows what happens to the spot afterwards. Spots
        // without a score and lairs are passed over, as a victory there would not show what these
        // tests look for.
        for (const auto& spot : War().gameStatus()->spotStats)
            if (War().CanBattleOnTile(spot->x, spot->y) && War().GetSpotDef(spot->x, spot->y)->occuVictoryScore > 0
                && !GuildwarUtil::IsMonsterSpot(War().GetTileAttrib(spot->x, spot->y)->spotId))
                return *spot;
        throw std::runtime_error("no enemies");
    }
    static void Take(const GuildwarSpotData& spot)
    {
        // Sends the end of a won fight without entering it first. The count of occupations is the
        // one that the spot has now.
        NetSend(NetExitGuildwarSpotBattle(spot.x, spot.y, 0, 0, spot.occupationCount, {}, {}, true, false, nullptr));
    }

    DateTime now;
};

TEST_F(OfflineWarTest, LandBringsPointsAlsoWhileHeIsAway)
{
    const float before = GetScore();
    Pass(TimeSpan::FromHours(2));
    Ask(Usage::GuildwarPlay);
    const float afterTwoHours = GetScore() - before;
    EXPECT_GT(afterTwoHours, 0);
    // Ten hours after noon it is ten in the evening, still the same day and the same war.
    Pass(TimeSpan::FromHours(8));
    Ask(Usage::GuildwarPlay);
    // Ten hours are five times two. Asking for more than three times leaves room for land that
    // changes hands meanwhile.
    EXPECT_GT(GetScore() - before, 3 * afterTwoHours);
}

TEST_F(OfflineWarTest, AVictoryBringsWhatTheSpotIsWorth)
{
    const GuildwarSpotData& spot = FindTarget();
    const float before = GetScore();
    Take(spot);
    // The worth of the spot is multiplied by the team's points for a victory; the score may differ
    // from that by 1.
    EXPECT_NEAR(War().GetSpotDef(spot.x, spot.y)->occuVictoryScore * War().GetMyTeamData()->resource->addVictoryPnt,
        GetScore() - before, 1);
}

// Each page tells of the same war and the same season, also after a restart.
TEST_F(OfflineWarTest, AllPagesAgree)
{
    Take(FindTarget());
    // The second pass repeats the checks on what was saved, without another fight. So one battle
    // today must still be one.
    for (const bool isLater : {false, true}) {
        if (isLater)
            Restart();
        Ask(Usage::LobbyUI);
        const IGuildwarSeasonManager& season = IGuildwarSeasonManager::Get();
        ASSERT_TRUE(War().gameStatus());
        // The lobby shows whole points, so the score is cut in the same way. The player's team
        // comes first in the list.
        EXPECT_EQ(int64_t(GetScore()), season.GetMatchingsTeamInfo().at(0).guildPointValue);
        EXPECT_EQ(8, season.GetMatchingsTeamInfo().size());
        EXPECT_EQ(1, season.GetGuildwarStatus()->todayBattleCnt);
        for (size_t i = 0; i < War().gameStatus()->spotStats.size(); i++)
            EXPECT_EQ(War().gameStatus()->spotStats[i]->occuTeam, season.GetGuildwarStatus()->spotDataArray.at(i)->occuTeam);

        NetSend(NetGetGuildwarSeasonStatus(1, 1, 0));
        std::vector<GWarGuildRankingData> ranking;
        NetSend(NetGetGwarGuildRanking(GWarRankType::GLOBAL_GUILD, 0, 1000),
            [&](const auto& reply) { ranking = reply.guildRankings; });
        // Must hold before ranking[0] is read below.
        ASSERT_EQ(1000, ranking.size());
        EXPECT_EQ(ranking[0].name, War().GetGuildwarSeasonStatus()->currSeasonBestTeamData->name);
        const auto own = std::ranges::find(ranking, IGuildManager::Get().guildId(), &GWarGuildRankingData::guildUId);
        ASSERT_NE(ranking.end(), own);
        EXPECT_EQ(int64_t(GetScore()), own->score);
        EXPECT_EQ(1, std::ranges::count(ranking, own->leaderName, &GWarGuildRankingData::leaderName));    // he leads only his own
        std::vector<GuildwarLog> logs;
        NetSend(NetGwarLog(GWarLogType::None, 0), [&](const auto& reply) { logs = reply.logs; });
        ASSERT_FALSE(logs.empty());
        // The latest entry stands at the end, and it is the player's own capture.
        EXPECT_EQ(War().GetMyTeamIdx(), logs.back().guildIdx);
    }
}

// Whoever fought is rewarded for each round, and once more for ten of them.
TEST_F(OfflineWarTest, ASeasonHasTenRounds)
{
    const int season = OfflineBook::Get().warSeason.no;
    for (int round = 1; round <= OfflineSeason::ROUNDS; round++) {
        EXPECT_EQ(round, OfflineSeason::GetRound());
        // He fights in the odd rounds only, so the same season shows rounds with a reward and
        // rounds without.
        const bool hasFought = round % 2;
        if (hasFought)
            Take(FindTarget());
        // Counted after the fight and before the day ends, so the difference is what the end of
        // the round brought.
        const size_t letters = CountLetters();
        Pass(TimeSpan::FromDays(1));
        Ask(Usage::GuildwarPlay);
        // A true hasFought adds 1. The last round is left out, because its end also closes the
        // season.
        if (round < OfflineSeason::ROUNDS)
            EXPECT_EQ(letters + hasFought, CountLetters()) << round;
    }
    EXPECT_EQ(season + 1, OfflineBook::Get().warSeason.no);
    EXPECT_EQ(1, OfflineSeason::GetRound());
    EXPECT_TRUE(OfflineSeason::CanTakeReward());
    const size_t letters = CountLetters();
    // The reward for the season arrives as one letter and can't be taken a second time.
    NetSend(NetGuildwarSeasonReward());
    EXPECT_EQ(letters + 1, CountLetters());
    EXPECT_FALSE(OfflineSeason::CanTakeReward());
}

TEST_F(OfflineWarTest, ARoundRanksAllWhoStandInTheLobby)
{
    Take(FindTarget());
    Ask(Usage::LobbyUI);
    // A copy taken before the round ends, as the lobby showed it to the player.
    const auto lobby = IGuildwarSeasonManager::Get().GetMatchingsTeamInfo();
    OfflineSeason::EndRound(*War().GetGuildwarStatus());
    const auto& round = OfflineBook::Get().warSeason.rounds.back().teamDataArray;
    ASSERT_EQ(lobby.size(), round.size());
    for (const auto& team : round) {
        const auto told = std::ranges::find(lobby, team->guildUId, &GuildwarTeamInfo::guildUId);
        ASSERT_NE(lobby.end(), told);
        // The lobby counts ranks from 0, the finished round from 1.
        EXPECT_EQ(told->guildRankingValue + 1, team->rank) << team->name;
    }
}

TEST_F(OfflineWarTest, HisTeamFollowsHisKingdom)
{
    // Changes the kingdom in place, behind its manager. The war learns of it through the event
    // below, so that call has to come after the last change.
    auto& kingdom = const_cast<GuildStatus&>(IGuildManager::Get().status());
    for (GuildTower& tower : kingdom.towers)
        tower.sheetId++;
    kingdom.nationId++;
    LogicEvents::onGuildModified();
    EXPECT_EQ(kingdom.nationId, War().GetMyTeamData()->nationId);
    EXPECT_EQ(GuildUtil::GetTowerLevel(GuildTowerType::Tech), GuildwarUtil::GetTowerLevel(GuildTowerType::Tech));
}

TEST_F(OfflineWarTest, HeroesBringASpotWhatTheirPagePromises)
{
    const GuildwarSpotData& spot = FindTarget();
    Take(spot);
    const auto hero = ICharacterManager::Get().GetCharacterList().at(0);
    // One hero and three empty seats; a charNo of 0 empties the first seat too.
    const auto govern = [&](int64_t charNo) {
        // The answer's change is handed to the manager here, otherwise the spot would not show the
        // new values.
        NetSend(NetSetNomivationGWarSpot(spot.x, spot.y, spot.occupationCount, {charNo, 0, 0, 0}),
            [](const GuildwarChangeResult& reply) { War().OnRecvGuildwarChange(*reply.guildwarChange, false); });
    };
    const auto countGovernedSpots = [] {
        const auto missions = IGuildwarSeasonManager::Get().GetGwarMissonQuests();
        return (*std::ranges::find(missions, 1004, [](const auto& quest) { return quest->sheetId; }))->goals.at(0).done;
    };
    hero->lv = 20;
    // He goes in, leaves and comes back. The gains below must be those of one hero, not the sum of
    // two visits.
    for (const int64_t charNo : {hero->charNo, int64_t(0), hero->charNo})
        govern(charNo);
    EXPECT_FLOAT_EQ(0.5f, spot.stabilityDelta);
    // A hero with a rarity of 2 brings 3 / 6 = 0.5.
    EXPECT_FLOAT_EQ(float(hero->charDefCache()->rarity + 1) / 6, spot.expDelta);
    EXPECT_EQ(1, countGovernedSpots()) << "he has left it and come back";
    const std::vector<int64_t> nobodyElse;
    // With an empty list passed along he can be chosen; without the list, heroes who govern a spot
    // are left out.
    EXPECT_TRUE(IPartyManager::Get().GetPartyForGuildwar(PartySortType::Lv, nobodyElse).Contains(hero->charNo));
    EXPECT_FALSE(IPartyManager::Get().GetPartyForGuildwar(PartySortType::Lv).Contains(hero->charNo));
}

// Before the player has looked at today's war, too.
TEST_F(OfflineWarTest, PointsGrowAllDay)
{
    War().ClearContent();
    // Even the last of the ranking has points by noon, and the player is ahead of the last
    // hundred.
    EXPECT_GT(OfflineSeason::GetRanking().back().score, 0);
    EXPECT_GT(OfflineSeason::GetOwn().score, 0);
    EXPECT_LT(OfflineSeason::GetOwn().rank, 900);
}

TEST_F(OfflineWarTest, TheRankingCountsWhatHisLandHasBroughtSince)
{
    // Asks for a page of one entry; the player's own line comes with it whatever his rank.
    const auto getScore = [] {
        int64_t score = 0;
        NetSend(
            NetGetGwarGuildRanking(GWarRankType::GLOBAL_GUILD, 0, 1), [&](const auto& reply) { score = reply.myRanking->score; });
        return score;
    };
    const int64_t before = getScore();
    // Only the clock moves. The war is not asked for again, so the ranking has to add the two
    // hours by itself.
    Pass(TimeSpan::FromHours(2));
    EXPECT_GT(getScore(), before);
}

// A fight that has begun before counts.
TEST_F(OfflineWarTest, NobodyEntersOutsideTheHoursOfHisKingdom)
{
    const GuildwarSpotData& spot = FindTarget();
    // Counts just the error about the opening hours. With any other error it stays false.
    const auto isRefused = [](const auto& command) {
        bool isRefused = false;
        NetSend(command, {}, [&](const NetError& error) {
            isRefused = error.code == ErrorCode::ERROR_GWAR_NOT_OPEN_TIME;
            return NetErrorResult::Discard;
        });
        return isRefused;
    };
    const_cast<GuildStatus&>(IGuildManager::Get().status()).gwarTime = GuildWarTimeType::GuildWarTimeType2;    // until noon
    // It is noon first, and noon itself is already closed. Then the clock goes back to eleven,
    // when the same commands must be let in. The lobby is open at both times.
    for (const bool isClosed : {true, false}) {
        Pass(isClosed ? TimeSpan() : TimeSpan::FromHours(-1));
        EXPECT_EQ(isClosed, isRefused(NetGetGuildwarStatus(-1, Usage::GuildwarPlay)));
        EXPECT_EQ(isClosed, isRefused(NetEnterGuildwarSpotBattle(spot.x, spot.y, true, spot.occupationCount, false, {})));
        EXPECT_FALSE(isRefused(NetGetGuildwarStatus(-1, Usage::LobbyUI)));
    }
    // Back at noon entering is refused again, but the end of a fight is accepted.
    Pass(TimeSpan::FromHours(1));
    Take(spot);
    EXPECT_EQ(War().GetMyTeamIdx(), spot.occuTeam);
}

// The message that the war is over lies above a fight that goes on.
TEST_F(OfflineWarTest, AFightThatOutlastsItsRoundCountsForNone)
{
    Take(FindTarget());
    // Closes the round in the book while the manager still holds the old war, just as for a player
    // who sits in a fight.
    OfflineSeason::EndRound(*War().GetGuildwarStatus());
    const GuildwarSpotData& spot = FindTarget();
    Take(spot);
    EXPECT_NE(War().GetMyTeamIdx(), spot.occuTeam);
    // The first fight went with its round, and the second must not be counted for the new one.
    EXPECT_EQ(0, OfflineBook::Get().warSeason.todayFights);
    EXPECT_TRUE(OfflineBook::Get().warSeason.logs.empty());
}

TEST_F(OfflineWarTest, ADateThatWasWrongDoesNotStayInTheHistory)
{
    const int64_t time = now.GetMilliseconds();
    // The first entry lies five hours ahead of the clock. The one after it must keep its own time
    // and not be moved behind the wrong one.
    NetGwarLog::AddForOffline({}, time + TimeSpan::FromHours(5).GetTotalMilliseconds());
    EXPECT_EQ(time, NetGwarLog::AddForOffline({}, time).time);
}

TEST_F(OfflineWarTest, StabilityDecidesWhatVictoriesAreWorth)
{
    // A little more than a minute, so that what happens once a minute has happened.
    LookOn(61);
    const auto team = War().GetMyTeamData();
    // The stability is cut to a whole number before its row is looked up.
    EXPECT_FLOAT_EQ(
        GuildwarUtil::FindStabilityDef(int(GuildwarUtil::GetMyTeamStability()))->winPnt, team->resource->addVictoryPnt);
}

TEST_F(OfflineWarTest, HisKingdomFollowsTheRally)
{
    int followed = 0;
    constexpr int orders = 8;
    for (int i = 0; i < orders; i++) {
        const GuildwarSpotData& spot = FindTarget();
        // Kept as a value, because spot changes with the war and is compared with it below.
        const int owner = spot.occuTeam;
        NetSend(NetGwarOperation(spot.x, spot.y));
        // Gives each order up to five minutes and stops as soon as the spot has a new owner.
        for (int second = 0; second < 300 && spot.occuTeam == owner; second++)
            LookOn(1);
        // Another team may have been faster, so a new owner alone is not enough.
        followed += spot.occuTeam == War().GetMyTeamIdx();
    }
    // Dice decide the fights, so half of the orders will do: 4 of 8.
    EXPECT_GE(followed, orders / 2);
}

// The page of the garrison and the fight show the same heroes.
TEST_F(OfflineWarTest, EachSpotHasDefendersOfItsOwn)
{
    std::set<std::vector<int>> parties;
    for (const auto& spot : War().gameStatus()->spotStats)
        if (spot->standCnt > 0) {
            std::vector<int> fighting, told;
            NetSend(NetEnterGuildwarSpotBattle(spot->x, spot->y, true, spot->occupationCount, false, {}),
                [&](const EnterGuildwarSpotBattleResult& reply) {
                    for (const auto& hero : reply.enemies.at(0)->GetCharacters())
                        fighting.push_back(hero->charId * 100 + hero->lv);
                });
            const auto detail = War().GetSpotDetailStatusForOffline(spot->x, spot->y);
            // Stops the test before players[0] is read from an empty list.
            ASSERT_EQ(spot->standCnt, int(detail->players.size()));
            NetSend(NetGetSpotEnemyInfo(detail->players[0].uid), [&](const GetGuildwarEnemyResult& reply) {
                for (const ArenaCharacter& hero : reply.player->party)
                    told.push_back(hero.charId * 100 + hero.lv);
            });
            EXPECT_EQ(told, fighting);
            parties.insert(fighting);
        }
    // Equal parties fall together in the set, so this counts how many different ones there are.
    EXPECT_GT(parties.size(), 3);
}

// Its leader, whoever guards its base, and no one twice.
TEST_F(OfflineWarTest, AKingdomHasTheSamePeopleOnAllPages)
{
    for (int team = 0; team < int(War().gameStatus()->teamStats.size()); team++) {
        const GuildwarTeamData& kingdom = *War().GetTeamStatus(team);
        std::set<std::string> people;
        NetSend(NetGetMyGwarGuildRanking(kingdom.guildUId), [&](const GetMyGwarGuildRankingResult& reply) {
            for (const auto& member : reply.guildMembers)
                EXPECT_TRUE(people.insert(member.name).second) << member.name;
        });
        EXPECT_EQ(kingdom.memberCnt, int(people.size()));
        EXPECT_TRUE(people.contains(kingdom.leaderName)) << kingdom.leaderName;
        const IntPoint2 base = War().GetBasePositionForTeam(team);
        const auto garrison = War().GetSpotDetailStatusForOffline(base.x, base.y);
        EXPECT_EQ(2, garrison->players.size());
        for (const GuildwarSpotPlayerEntry& guard : garrison->players) {
            EXPECT_TRUE(people.contains(guard.playerName)) << guard.playerName;
            // The guard's own page must name the same kingdom as the ranking that listed him.
            NetSend(NetGetSpotEnemyInfo(guard.uid),
                [&](const GetGuildwarEnemyResult& reply) { EXPECT_EQ(kingdom.guildName, reply.player->guildName); });
        }
    }
}

// A game that was saved by an older client has neither a season nor the war's time.
TEST_F(OfflineWarTest, AnOlderWarGoesOn)
{
    // A value, not a reference, since the restart replaces the records.
    const int owner = FindTarget().occuTeam;
    OfflineBook::Get().warSeason = OfflineWarSeason();
    // Opened a minute ago, so the war still belongs to today and has to go on with the same
    // owners.
    War().GetGuildwarStatus()->openTimeMS = now.GetMilliseconds() - 60'000;
    Restart();
    Ask(Usage::GuildwarPlay);
    EXPECT_EQ(owner, FindTarget().occuTeam);
    // One day earlier, so the saved war is over. Asking must bring a new one that opened within
    // the last 24 hours.
    War().GetGuildwarStatus()->openTimeMS -= 86'400'000;
    Restart();
    Ask(Usage::GuildwarPlay);
    EXPECT_GT(War().GetGuildwarStatus()->openTimeMS, now.GetMilliseconds() - 86'400'000);
}
