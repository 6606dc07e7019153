/*
 * Plays arena, raid, rankings, chat and guild war without a server, by sending commands and
 * reading their replies. NetSend is relied on to call back before it returns, so results are
 * captured by reference and used on the next line. Lasting arena state sits in OfflineBook, which
 * tests alter directly to shift a day or set a rank, and the next command has to cope with it. The
 * largest part compares what different lists say of the same player, who must keep his name, level
 * and power in each.
 */
#include "Entity/PlayerStatus.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/ChatCommands.h"
#include "Protocol/EntranceFeeCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/FriendCommands.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/RaidCommands.h"
#include "tests/Logic/OfflineGameTest.h"

#include <algorithm>
#include <map>
#include <set>

namespace {
    class OfflineArena : public OfflineGameTest {
    protected:
        OfflineArena() { Player().ruby = 1'000; }

        static int Count(int state)
        {
            const Quests quests = IArenaDataManager::Get().GetJoinRewards();
            return int(std::ranges::count(quests, state, &Quest::state));
        }
        static void Fight(bool win)
        {
            // The opponent has to come from the current list, as one that is not on it is refused.
            // The callback sets the id before NetEnterArenaBattle is built.
            int64_t opponent = 0;
            NetSend(
                NetGetArenaStatus(), [&](const GetArenaStatusResult& result) { opponent = result.status->enemies.at(0).uid; });
            NetSend(NetEnterArenaBattle(opponent, {}, Party(), false));
            NetSend(NetEndArenaBattle(win, nullptr));
        }
        static int Gems() { return Player().ruby; }
    };

    TEST_F(OfflineArena, FightsBringPointsForRewardsThatAreTakenOnce)
    {
        IArenaDataManager& arena = IArenaDataManager::Get();
        const int entries = arena.GetEnterActiveCount();
        EXPECT_FALSE(arena.IsArenaJoinRewardable() || arena.IsArenaMissionRewardable()) << "nobody has fought";
        for (int fight = 0; fight < 3; fight++)
            Fight(true);
        NetSend(NetEndArenaBattle(true, nullptr));    // a fight that nobody entered
        EXPECT_EQ(arena.GetEnterActiveCount(), entries - 3);
        EXPECT_TRUE(arena.IsArenaMissionRewardable());
        const int waiting = Count(QuestState::RESOLVED);
        EXPECT_GT(waiting, 0);

        std::vector<int> ids;
        for (const auto& quest : arena.GetJoinRewards())
            ids.push_back(quest->sheetId);
        size_t given = 0;
        // Sends the ids of all join rewards, ready or not. The number given must equal the
        // resolved ones the first time and 0 the second, so unready ones are skipped and taken
        // ones are not repeated.
        const auto take = [&] {
            NetSend(
                NetCompleteArenaDailyQuest(ids), [&](const CompleteQuestResult& result) { given = result.basicRewards.size(); });
        };
        take();
        EXPECT_EQ(int(given), waiting);
        take();
        EXPECT_EQ(given, 0);
        EXPECT_FALSE(arena.IsArenaJoinRewardable());
    }

    TEST_F(OfflineArena, AFightCountsThoughANewSeasonBeginsMeanwhile)
    {
        constexpr int daysOfSeason = 31;
        NetSend(NetGetArenaStatus(), [](const GetArenaStatusResult& result) {
            NetSend(NetEnterArenaBattle(result.status->enemies.at(0).uid, {}, Party(), false));
        });
        // Moving the book's day back by a whole season between entering and ending makes the end
        // fall into a new season. The win must be counted there: wins is 1 and has not been wiped
        // by the change.
        OfflineBook::Get().arena.dayNo -= daysOfSeason;
        NetSend(NetEndArenaBattle(true, nullptr));
        EXPECT_EQ(OfflineBook::Get().arena.wins, 1);
    }

    TEST_F(OfflineArena, AnOpponentOfLastSeasonIsRefused)
    {
        int64_t code = 0;
        // The refusal arrives as a warning within the result, so the callback still runs; code
        // would stay 0 if it did not.
        NetSend(NetEnterArenaBattle(1, {}, Party(), false), [&](const EnterArenaResult& result) { code = result.warning; });
        EXPECT_EQ(code, ErrorCode::ERROR_ARENA_ENEMY_RANKING_OVER);    // the party screen leads back to the new list
    }

    TEST_F(OfflineArena, MoreFightsCostMoreEachTime)
    {
        Fight(false);
        const int entries = IArenaDataManager::Get().GetEnterActiveCount(), price = NetChargeArenaEnergy::GetPrice(),
                  gems = Gems();
        NetSend(NetChargeArenaEnergy());
        EXPECT_EQ(IArenaDataManager::Get().GetEnterActiveCount(), entries + 1);
        EXPECT_EQ(Gems(), gems - price);
        EXPECT_GT(NetChargeArenaEnergy::GetPrice(), price);
    }

    int GetPower(const ArenaEnemy& player)
    {
        int power = 0;
        for (const ArenaCharacter& hero : player.party)
            power += hero.power;
        return power;
    }

    // One step down the ladder is hardly felt, but the champion is stronger than anybody.
    TEST_F(OfflineArena, IsALadder)
    {
        // Starts from the champion at place 0 and then demands a strict fall from sample to
        // sample. The places lie ever further apart, since neighbours may differ too little to
        // compare.
        int above = GetPower(OfflineOpponents::Get(OfflineOpponents::FindAt(0)));
        for (const int place : {3, 10, 30, 100, 300, 1'000, 2'000, 3'500, 5'300}) {
            const ArenaEnemy player = OfflineOpponents::Get(OfflineOpponents::FindAt(place));
            EXPECT_EQ(player.rank, place);
            EXPECT_LT(GetPower(player), above) << place;
            above = GetPower(player);
        }
        std::set<std::string> names;
        // insert reports false for a name that is already there. Unique names are needed below,
        // where uids are looked up by name.
        for (int place = 0; place <= OfflineOpponents::people; place++)
            EXPECT_TRUE(names.insert(OfflineOpponents::GetName(OfflineOpponents::FindAt(place))).second) << place;
    }

    // What some list says of a player. It is the same whoever asks.
    struct Acquaintances {
        struct Look {
            std::string name, place;
            int lv = 0, power = 0;    // 0: not told
        };
        std::map<int64_t, Look> known;
        std::map<std::string, int64_t> uids;

        Acquaintances()
        {
            // The place numbered people is included, so the ladder has one more place than that
            // number. emplace keeps the first owner of a name, hence names must be unique.
            for (int place = 0; place <= OfflineOpponents::people; place++)
                uids.emplace(OfflineOpponents::GetName(OfflineOpponents::FindAt(place)), OfflineOpponents::FindAt(place));
        }

        void Note(const char* place, int64_t uid, const std::string& name, int lv, int power = 0)
        {
            // try_emplace keeps the look that is already there, so the first report sets the
            // measure and later ones are compared with it. A power of 0 matches anything, and the
            // first real one fills the gap: after 0 and 900, a report of 950 fails.
            Look& look = known.try_emplace(uid, Look{name, place, lv, power}).first->second;
            EXPECT_EQ(name, look.name) << place << ", " << look.place;
            EXPECT_EQ(lv, look.lv) << name << " in " << place << ", " << look.place;
            if (look.power == 0)
                look.power = power;
            EXPECT_TRUE(power == 0 || power == look.power)
                << name << " has " << power << " in " << place << ", else " << look.power;
        }
        void Note(const char* place, const ArenaEnemy& player)
        {
            Note(place, player.uid, player.name, player.lv, GetPower(player));
        }

        // Where nobody tells his number, or one that only that place knows.
        void NoteByName(const char* place, const std::string& name, int lv, int power = 0)
        {
            const auto uid = uids.find(name);
            // ASSERT leaves just this function, so an unknown name is reported and the round goes
            // on with the next player.
            ASSERT_NE(uid, uids.end()) << name << " in " << place;
            Note(place, uid->second, name, lv, power);
        }

        void AskInChat()
        {
            // The level comes from the writer's entry among the opponents, so it is that entry
            // which is compared with the other places. The portrait is checked on the line itself.
            const auto note = [this](const auto& result) {
                EXPECT_FALSE(result.chats.empty());
                for (const auto& line : result.chats) {
                    const ArenaEnemy writer = OfflineOpponents::Get(line->writerUid);
                    EXPECT_EQ(line->writerPortrait, writer.portrait) << line->writer;
                    Note("the chat", line->writerUid, line->writer, writer.lv);
                }
            };
            NetSend(NetChatList(ChatType::Group, 0, {}), note);
            NetSend(NetChatList(ChatType::Channel, 0, {}), note);
            NetSend(NetChatChannel(42), note);    // where kings talk, too
        }

        void AskInWar()
        {
            // Has to come first, since the loop reads the spots from the manager's game status.
            NetSend(NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay));
            for (const auto& spot : IGuildwarManager::Get().gameStatus()->spotStats)
                NetSend(NetGetGuildwarSpotStatus(spot->x, spot->y), [this](const auto& result) {
                    for (const auto& player : result.detailData->players) {
                        NoteByName("a spot of the war", player.playerName, player.lv, player.battlePower);
                        NetSend(NetGetSpotEnemyInfo(player.uid), [this](const auto& reply) {
                            NoteByName("the war's page of him", reply.player->name, reply.player->lv, GetPower(*reply.player));
                        });
                    }
                });
            std::vector<int64_t> kingdoms;
            NetSend(NetGetGwarGuildRanking(GWarRankType::GLOBAL_GUILD, 0, 60), [&](const auto& result) {
                for (const auto& kingdom : result.guildRankings)
                    kingdoms.push_back(kingdom.guildUId);
            });
            // Adds the player's own kingdom in case the ranking leaves it out. If it is there
            // already, it is asked twice, which merely repeats the comparison.
            kingdoms.push_back(IGuildManager::Get().guildId());
            for (const int64_t kingdom : kingdoms)
                NetSend(NetGetMyGwarGuildRanking(kingdom), [this](const auto& result) {
                    for (const auto& member : result.guildMembers)
                        NoteByName("the war's ranking of members", member.name, member.lv);
                });
        }

        void AskEverywhere()
        {
            AskInChat();
            AskInWar();
            NetSend(NetGetArenaStatus(), [this](const auto& result) {
                for (const ArenaEnemy& player : result.status->enemies)
                    Note("the arena's opponents", player);
            });
            NetSend(NetGetArenaRanking(), [this](const auto& result) {
                for (const ArenaEnemy& player : result.ranking)
                    Note("the arena's ranking", player);
            });
            NetSend(NetGetPowerRanking(), [this](const auto& result) {
                for (const ArenaEnemy& player : result.ranking)
                    Note("the ranking of parties", player);
            });
            NetSend(NetGetTotalPowerRanking(), [this](const auto& result) {
                for (const TotalPowerRankingData& player : result.rankings)
                    Note("the ranking of heroes", player.uid, player.name, player.lv);
            });
            NetSend(NetGetLostTowerStatus());
            NetSend(NetLostTowerGetRanking(), [this](const auto& result) {
                for (const auto& player : result.Rankings)
                    Note("the lost tower", player.uid, player.name, player.lv);
            });
            NetSend(NetGetMonsterRushRanking(), [this](const auto& result) {
                for (const auto& player : result.Rankings)
                    Note("the monster rush", player.uid, player.name, player.lv);
            });
            NetSend(NetGetWorldRaidStatus());
            // Reports a fight with 100 damage first, so that the player has a score of his own
            // when the ranking is asked for.
            NetSend(NetExitWorldRaid("0", 0, 100, {}, nullptr));
            NetSend(NetGetWorldRaidRanking("0"), [this](const auto& result) {
                for (const ArenaEnemy& player : result.rankings)
                    Note("the raid", player);
            });
            NetSend(NetGuildGetInfo(), [this](const auto& result) {
                for (const auto& member : result.status->members)
                    Note("his kingdom", member->uid, member->name, member->lv);
            });
            // Walks over a copy, because the callbacks call Note, which can add players to known
            // while the loop runs. The copy lives until the loop ends, so look may be captured by
            // reference.
            for (const auto& [uid, look] : std::map(known)) {
                NetSend(NetGetArenaPlayerDetail(uid, 0), [this](const auto& result) { Note("his own page", *result.player); });
                NetSend(NetGetArenaPlayer(uid, 0), [this, uid, &look](const auto& result) {
                    // Sums the heroes as built for the fight, so the strength he fights with has
                    // to match the number the lists show.
                    int power = 0;
                    for (const auto& hero : result.player->GetCharacters())
                        power += CharacterUtil::GetTotalPower(*hero);
                    Note("a fight", uid, look.name, result.player->lv, power);
                });
                NetSend(NetFindFriend(look.name, 0), [this, uid, &look](const auto& result) {
                    for (const Friend& player : result.friends) {
                        Note("the search for friends", player.uid, player.name, player.lv - 1);    // counted from 1
                        // Uid and name have to agree in both directions: a namesake with another
                        // uid fails, and so does the same uid under another name.
                        EXPECT_EQ(player.uid == uid, player.name == look.name) << player.name;
                    }
                });
            }
        }
    };

    TEST_F(OfflineArena, APlayerIsTheSameInAllPlacesAndAfterARestart)
    {
        Acquaintances people;
        people.AskEverywhere();
        EXPECT_GT(people.known.size(), 100);
        Player().lv = 40;
        // The player's own level has just changed, so his old look must go; the others have to be
        // the same after loading and a day later.
        people.known.erase(Player().playerNo);
        GameStatusData::Save();
        Restart();
        clock->SetServerTime(ClockManager::serverTime() + DateUtil::DayInMillisec);
        people.AskEverywhere();
    }

    // Each place has one owner; the player's is his own, and whom he has beaten stands below him.
    TEST_F(OfflineArena, EachPlaceBelongsToOnePlayer)
    {
        for (const int rank : {5'359, 40, 1, 0}) {
            OfflineBook::Get().arena.rank = rank;
            // His own rank is in the set from the start, so an opponent on the player's place is
            // caught just like two who share one. Five opponents and he himself make 6.
            std::set<int> places{rank};
            NetSend(NetGetArenaStatus(), [&](const GetArenaStatusResult& result) {
                for (const ArenaEnemy& enemy : result.status->enemies)
                    EXPECT_TRUE(places.insert(enemy.rank).second) << enemy.name << " stands at " << enemy.rank;
            });
            EXPECT_EQ(places.size(), 6);
            NetSend(NetGetArenaRanking(), [&](const GetArenaRankingResult& result) {
                // The index in the ranking is the place. If his rank lies beyond the end of the
                // list, none of its entries may be his.
                for (int place = 0; place < int(result.ranking.size()); place++)
                    EXPECT_EQ(result.ranking[size_t(place)].uid == Player().playerNo, place == rank) << place;
            });
        }
    }

    TEST_F(OfflineArena, PaysForEachDayAndBeginsAnewEachMonth)
    {
        ::OfflineArena& arena = OfflineBook::Get().arena;
        // Three days bring 3 letters. After 40 the letters stop at 7 and the season has changed,
        // so the rank goes back to 100. With -40 the book lies ahead of the clock: no letter, but
        // the rank is reset as well.
        for (const auto& [days, letters] : {std::pair(3, 3), {40, 7}, {-40, 0}}) {
            arena.rank = 0;
            NetSend(NetGetArenaStatus());
            const size_t before = IMailManager::Get().GetMails().size();
            arena.dayNo -= days;
            NetSend(NetGetArenaStatus());
            EXPECT_EQ(IMailManager::Get().GetMails().size() - before, letters) << days;
            EXPECT_TRUE(std::abs(days) < 31 || arena.rank == 100) << days;
        }
    }

    TEST_F(OfflineArena, PaysWhoeverPlaysWithoutOpeningIt)
    {
        NetSend(NetGetArenaStatus());
        OfflineBook::Get().arena.rank = 0;
        const auto countLetters = [] { return IMailManager::Get().GetMails().size(); };
        const size_t before = countLetters();
        for (int day = 0; day < 9; day++) {
            SetTime(DateTime::FromMilliseconds(ClockManager::serverTime()) + TimeSpan::FromDays(1));
            PassSecond();
        }
        const size_t after = countLetters();
        // Other events may send letters as well, so 9 is a lower bound. The check after it is
        // exact: opening the arena now must add none, as the days are paid already.
        EXPECT_GE(after - before, 9);
        NetSend(NetGetArenaStatus());
        EXPECT_EQ(after, countLetters()) << "nothing is left for it to pay";
    }

    TEST_F(OfflineArena, ThePlayersOwnPageShowsHisWholeParty)
    {
        Party party = *IPartyManager::Get().GetParty(CharacterPartyType::Default);
        // The party is a copy, so the guardian has to be handed back with AddParty before the page
        // is built.
        party.guardianNo = IGuardianManager::Get().GetGuardianList().at(0)->charNo;
        IPartyManager::Get().AddParty(CharacterPartyType::Default, party);
        const int64_t self = Player().playerNo, leader = CharacterUtil::FindPartyLeader(party, true);
        ASSERT_NE(0, leader);
        const ArenaEnemy page = OfflineOpponents::Get(self);
        ASSERT_TRUE(page.guardian);
        EXPECT_EQ(ICharacterManager::Get().GetCharacter(leader)->charId, page.party.at(size_t(page.fixedLeaderIdx())).charId);
        const auto armed = OfflineOpponents::GetArmed(self);
        ASSERT_TRUE(armed->GetGuardian());
        EXPECT_EQ(leader, armed->GetCharacter(armed->fixedLeaderIdx())->charNo);
    }

    TEST_F(OfflineArena, TheBossOfTheRaidKeepsItsWoundsAndComesBackWhenItHasFallen)
    {
        const auto look = [] {
            NetSend(NetGetWorldRaidStatus());
            // Returns a copy, so before keeps its numbers while later fights change the manager's
            // status.
            return *IWorldRaidManager::Get().raidStatus();
        };
        const WorldRaidStatus before = look();
        ASSERT_GT(before.bossCurHP, 0);
        NetSend(NetExitWorldRaid(before.worldRaidUId, before.bossRegenCount, 500, {}, nullptr));
        const WorldRaidStatus after = look();
        // At least 500 must be gone, while the score rises by exactly 500.
        EXPECT_LE(after.bossCurHP, before.bossCurHP - 500);
        EXPECT_EQ(after.myAccScore, before.myAccScore + 500);
        // A blow as large as the boss's whole health surpasses what is left of it. The boss falls
        // and is back at full health; the excess does not carry over.
        NetSend(NetExitWorldRaid(before.worldRaidUId, before.bossRegenCount, after.bossMaxHP, {}, nullptr));
        EXPECT_EQ(look().bossCurHP, before.bossMaxHP);
    }
}
