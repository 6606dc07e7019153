/*
 * Plays the guild, chat, friend and training parts of the offline game through the same commands a
 * server would get. Send and NetSend run a command, and Pass moves the clock forward and lets the
 * managers notice it. Restart stands where a test needs to know that something was saved and is
 * read back. Many rules turn on the day, so invitations, requests, gifts and rents are checked
 * again after time has passed.
 */
#include "DB/CharacterDB.h"
#include "DB/MiscDB.h"
#include "Engine/Base/Json.h"
#include "Entity/Guild.h"
#include "Logic/DataManager.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IChatManager.h"
#include "Ports/IGuildManager.h"
#include "Protocol/ChatCommands.h"
#include "Protocol/FriendCommands.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/PlayerCommands.h"
#include "Protocol/QuestCommands.h"
#include "tests/Logic/OfflineGameTest.h"

#include <sys/syscall.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <set>
#include <span>

// Without a server the device's clock counts. Here it goes ahead as the tests want.
static int64_t passedTime = 0;    // milliseconds
// Defined under the C library's own name, so that calls in this program arrive here. The raw
// system call is needed, as calling clock_gettime would only come back to this function.
extern "C" int clock_gettime(clockid_t id, timespec* at) noexcept
{
    const int result = int(syscall(SYS_clock_gettime, id, at));
    // Just the wall clock is moved; clocks that measure spans stay true. Parts of a second in
    // passedTime are dropped.
    if (result == 0 && id == CLOCK_REALTIME)
        at->tv_sec += passedTime / 1000;
    return result;
}

// Guilds, chat and friends of a game without a server: who are the others, and what do they do from day to day?
class OfflineGuilds : public OfflineGameTest {
protected:
    // The shift is global, and without this the next test would start in the future.
    ~OfflineGuilds() override { passedTime = 0; }
    static IGuildManager& Guild() { return IGuildManager::Get(); }

    // Goes ahead in one leap followed by a single tick, not one tick per second. Code that counts
    // days must therefore cope with several of them passing at once. The clock is updated first,
    // so that the managers already see the new time.
    void Pass(int64_t time)
    {
        passedTime += time;
        clock->UpdateClock();
        for (const auto& manager : DataManager::All())
            manager->OnEverySeconds();
    }
    // 0: done. Else the server's refusal.
    template<class Command> static int Send(Command command)
    {
        // The lambda writes to this local variable, and it is read as soon as NetSend returns.
        // This works because the offline answer comes within the call.
        int code = 0;
        NetSend(
            std::move(command), [](const auto&) {},
            [&](const NetError& error) {
                code = error.code;
                return NetErrorResult::Discard;
            });
        return code;
    }
    static int Found(std::string name)
    {
        // A founder must not be in a guild. When founding is then refused, the player is left
        // without any.
        NetSend(NetGuildExit());
        CreateGuildParam guild;
        guild.name = std::move(name);
        guild.badgeUnits = {1, 1000, 0, 0};
        guild.joinType = GuildJoinType::OPEN;
        guild.tendency = guild.gwarTime = guild.nationId = 1;
        return Send(NetGuildCreate(guild));
    }
    static std::vector<std::string> ReadChat(ChatType type)
    {
        std::vector<std::string> lines;
        NetSend(NetChatList(type, 0, {}), [&](const FindChatResult& result) {
            // Writer, time and text in one string let a comparison notice when any of them has
            // changed.
            for (const auto& line : result.chats)
                lines.push_back(line->writer + " " + std::to_string(line->writeTime) + " " + line->chat);
        });
        return lines;
    }
};

TEST_F(OfflineGuilds, AFoundedGuildGrowsByWhomItsKingInvites)
{
    EXPECT_EQ(Found("moonwell"), ErrorCode::GuildNameAlreadyExist);
    ASSERT_EQ(Found("Sunhold"), 0);
    EXPECT_EQ(Guild().members().size(), 1u);
    // Nine uids, 11 to 19, fill the ten places together with the founder. Those invited take up a
    // place at once, although they are not in the list of members until the next day; that is why
    // 20 is refused.
    for (int64_t uid = 11; uid < 20; uid++)
        EXPECT_EQ(Send(NetGuildInvite(uid, {})), 0);
    EXPECT_EQ(Send(NetGuildInvite(11, {})), ErrorCode::AlreadyExistGuildMember);
    EXPECT_EQ(Send(NetGuildInvite(20, {})), ErrorCode::GuildMemberFull);
    EXPECT_EQ(Send(NetGuildInvite(SampleGuilds::Visit(2000)->members.front()->uid, {})), ErrorCode::JoinedAnotherGuild)
        << "a king";
    EXPECT_EQ(Guild().members().size(), 1u) << "they come the next day";
    // The open invitations have to survive being saved and loaded.
    Restart();
    Pass(DateUtil::DayInMillisec);
    EXPECT_EQ(Guild().members().size(), 10u);
    EXPECT_LT(Guild().status().attentionCnt, 10);
    EXPECT_EQ(Guild().leader(), Guild().self());
    Pass(DateUtil::DayInMillisec);
    NetSend(NetConstructionRanking(), [](const GetTowerDonationRankingResult& result) {
        EXPECT_EQ(result.rankings.size(), 10u);
        for (const auto& rank : result.rankings)
            EXPECT_EQ(rank.pnt, 0) << rank.name << " has given nothing: the towers stand at nothing";
    });
}

TEST_F(OfflineGuilds, WhoWasBanishedMayComeBack)
{
    for (const auto& member : Guild().members())
        if (member != Guild().self()) {
            // After a banishment neither the old membership nor a full guild may stand in the way
            // of the new invitation.
            EXPECT_EQ(Send(NetGuildBanishMember(member->uid, member->name)), 0);
            EXPECT_EQ(Send(NetGuildInvite(member->uid, member->name)), 0) << member->name;
        }
}

TEST_F(OfflineGuilds, AGuildAnswersARequestTheNextDay)
{
    // Gives the first guild with this way of joining. It is searched for again after the day has
    // passed, and has to be the same one.
    const auto find = [](int joinType) { return SampleGuilds::Find({}, joinType, 0).front().id; };
    NetSend(NetGuildExit());
    EXPECT_EQ(Send(NetGuildJoin(find(GuildJoinType::CLOSED))), ErrorCode::ClosedGuild);
    // 0 means that the request was taken, not that the player is a member.
    EXPECT_EQ(Send(NetGuildJoin(find(GuildJoinType::CONFIRM))), 0);
    EXPECT_FALSE(Guild().isJoined());
    Pass(DateUtil::DayInMillisec);
    EXPECT_EQ(Guild().guildId(), find(GuildJoinType::CONFIRM));
    Restart();
    EXPECT_EQ(Guild().self()->job, GuildJobType::NORMAL);
}

TEST_F(OfflineGuilds, NobodyAnswersARequestOfOldTimes)
{
    NetSend(NetGuildExit());
    EXPECT_EQ(Send(NetGuildJoin(SampleGuilds::Find({}, GuildJoinType::CONFIRM, 0).front().id)), 0);
    CreateGuildParam own;
    own.name = "Sunhold";
    own.badgeUnits = {1, 1000, 0, 0};
    // Founding a guild has to cancel the request made before. Were the founding to fail, the
    // request would still stand and the end of this test would say nothing.
    ASSERT_EQ(Send(NetGuildCreate(own)), 0);
    NetSend(NetGuildExit());
    Pass(DateUtil::DayInMillisec);
    EXPECT_FALSE(Guild().isJoined());
}

TEST_F(OfflineGuilds, WhoLeavesTakesAlongWhatHisLentHeroesHaveEarned)
{
    const int64_t income = GuildUtil::GetLendIncome(Guild().own().rents[0]).GetSum();
    // With an income of 0 the comparison below would hold even if nothing were paid.
    ASSERT_GT(income, 0);
    const int gold = Player().gold;
    NetSend(NetGuildExit());
    // The income was read from slot 0 alone and before leaving, so it must be paid once and the
    // other slots must add nothing.
    EXPECT_EQ(Player().gold, gold + income);
}

TEST_F(OfflineGuilds, WhoHandsTheCrownOverIsNoKingAnyMore)
{
    const auto heir = Guild().members().at(3);
    EXPECT_EQ(Send(NetGuildChangeJob(heir->uid, heir->name, GuildJobType::ELDER)), 0);
    EXPECT_EQ(Send(NetGuildChangeJob(heir->uid, heir->name, GuildJobType::ELDER)), ErrorCode::InvalidID) << "he is one";
    EXPECT_EQ(Send(NetGuildChangeJob(heir->uid, heir->name, GuildJobType::LEADER)), 0);
    // Making someone else the leader changes two members: there is one king at a time, and the old
    // one becomes an ordinary member.
    EXPECT_EQ(Guild().leader()->uid, heir->uid);
    EXPECT_EQ(Guild().self()->job, GuildJobType::NORMAL);
}

// Tries every hour for 96 hours. The attendance day turns at its own hour and not when the test
// begins, so this span touches 4 or 5 of them, and as many tries succeed.
TEST_F(OfflineGuilds, OneAttendanceADayIsPaid)
{
    constexpr int days = 4;
    int attended = 0;
    for (int hour = 0; hour < days * 24; hour++) {
        attended += Send(NetGuildAttention()) == 0;
        NetSend(NetGuildGetInfo());
        Pass(DateUtil::HourInMillisec);
    }
    EXPECT_LE(attended, days + 1);
    EXPECT_GE(attended, days);
    EXPECT_EQ(Guild().self()->contents[2], attended) << "the members' list counts them";
    // Refused or not, this makes sure that the player has attended today before the guild's count
    // is read.
    NetSend(NetGuildAttention());
    EXPECT_GE(Guild().status().attentionCnt, MiscDB::Get().guildAttentionCount().back()) << "all gifts can be reached";
}

TEST_F(OfflineGuilds, ATowerReachesItsTopInTwoMonths)
{
    constexpr int type = GuildTowerType::Growth, giftsADay = 5;
    const MiscDB& misc = MiscDB::Get();
    int days = 0;
    // The limit of 100 days ends the loop should the tower stop growing.
    for (; days < 100 && GuildUtil::GetTowerLevel(type) < misc.towerLevelMax(); days++) {
        // Filled up daily, so that the purse never decides how fast the tower grows.
        Player().gold = Player().ruby = 1'000'000;
        // The sheet id changes with the level and must be looked up again for each day.
        const int tower = GuildUtil::GetTowerSheetID(type, GuildUtil::GetTowerLevel(type));
        ASSERT_EQ(0,
            Send(NetDonateGuildTower(tower, type,
                {{PredefinedItemId::Gold, giftsADay * misc.goldValue()},
                    {PredefinedItemId::Gem, giftsADay * misc.crystalValue()}})));
        Pass(DateUtil::DayInMillisec);
    }
    EXPECT_GT(days, 40);
    EXPECT_LT(days, 60);
    EXPECT_GT(Guild().status().lv, 1) << "the guild has grown with it";
    // At the top a gift is refused instead of taking gold for nothing.
    EXPECT_EQ(
        Send(NetDonateGuildTower(0, type, {{PredefinedItemId::Gold, misc.goldValue()}})), ErrorCode::ERROR_GUILD_DONATE_MAX);
}

TEST_F(OfflineGuilds, GiftsCountWhileAFullTreasureWaits)
{
    // Looks the treasure up at each call, so no pointer from before Restart is used after it.
    const auto treasure = [] { return Guild().GetGuildTowerAchievementInfo().front(); };
    const auto give = [](int units) {
        Player().gold = 1'000'000;
        EXPECT_EQ(
            Send(NetDonateGuildTower(101, GuildTowerType::Growth, {{PredefinedItemId::Gold, units * MiscDB::Get().goldValue()}})),
            0);
    };
    const auto isFull = [&] { return treasure()->state == QuestState::RESOLVED; };
    treasure()->goals[0] = {100, 134};    // as older games have counted
    Restart();
    // Progress starts at 4, and four days of 5 gifts make 24. Gifts must go on counting past 10,
    // while the full box is still waiting.
    for (int day = 0; day < 4; day++) {    // 4 and 20 of 10
        give(5);
        Pass(DateUtil::DayInMillisec);
    }
    // Each reward takes 10 and leaves the surplus: 24 becomes 14, which is full again, and then 4,
    // which is not.
    for (int box = 0; box < 2; box++) {
        EXPECT_TRUE(isFull()) << box;
        NetSend(NetAchievementReward({treasure()->sheetId}, false));
    }
    EXPECT_FALSE(isFull());
    EXPECT_EQ(treasure()->goals[0].done, 4);
}

TEST_F(OfflineGuilds, ANameBelongsToOnePlayer)
{
    std::set<std::string> heroes;
    for (const CharacterDef* hero : CharacterDB::Get().GetAllDefs())
        heroes.insert(hero->Name());
    // Uids of the made-up players begin at 1, and the last one is included.
    for (int64_t uid = 1; uid <= OfflineOpponents::people; uid++)
        EXPECT_FALSE(heroes.contains(OfflineOpponents::GetName(uid))) << OfflineOpponents::GetName(uid);

    NetSend(NetGuildExit());
    NetSend(NetGuildJoin(SampleGuilds::Find({}, GuildJoinType::OPEN, 0).front().id));
    const std::string king = Guild().leader()->name;
    EXPECT_EQ(Send(NetChangePlayerName(king, false)), ErrorCode::PlayerNameAlreadyExist);
    // Set directly, since the command has just refused this name. The player must then be told
    // apart by his number; a search by name would find the king and give him that job.
    Player().name = king;    // in an older game
    NetSend(NetGuildGetInfo());
    EXPECT_EQ(Guild().self()->uid, Player().playerNo);
    EXPECT_EQ(Guild().self()->job, GuildJobType::NORMAL);
}

TEST_F(OfflineGuilds, AMemberIsTheSameInTheListAndInTheChat)
{
    // The player is in the list too, and his own words must not be empty for the check below.
    Player().intro = "I like towers.";
    NetSend(NetGuildGetInfo());
    for (const auto& member : Guild().members()) {
        const ArenaEnemy card = OfflineOpponents::Get(member->uid);
        EXPECT_EQ(card.name, member->name);
        EXPECT_EQ(card.lv, member->lv);
        // Comparing the JSON covers what the parties contain, and shows both texts when they
        // differ.
        EXPECT_EQ(ToJson(card.party), ToJson(member->party)) << member->name;
        EXPECT_FALSE(member->party.empty());
        EXPECT_FALSE(member->intro.empty());
    }
}

TEST_F(OfflineGuilds, WhatWasWrittenStaysInTheChat)
{
    NetSend(NetChatGuild("I have donated today"));
    NetSend(NetChatWhisper("Robin", "Hello"));
    const std::vector<std::string> before = ReadChat(ChatType::Group);
    // The span below takes the last two lines, which is undefined for fewer.
    ASSERT_GT(before.size(), 1u);
    EXPECT_TRUE(before.back().ends_with("I have donated today"));
    Pass(DateUtil::MinuteInMillisec);
    Restart();
    const std::vector<std::string> after = ReadChat(ChatType::Group);
    // Searches for both lines side by side. As each carries its time, a line written anew or put
    // between them would be noticed.
    EXPECT_FALSE(std::ranges::search(after, std::span(before).last(2)).empty())
        << "what stood there still does, with nothing new in between";
    EXPECT_EQ(ReadChat(ChatType::Whisper).size(), 1u);
}

TEST_F(OfflineGuilds, ALineStandsInItsChannelOnly)
{
    const auto isThere = [] {
        return std::ranges::any_of(ReadChat(ChatType::Channel), [](const std::string& line) { return line.ends_with("Hello"); });
    };
    NetSend(NetChat("Hello"));
    EXPECT_TRUE(isThere());
    // A line belongs to the channel it was written in: it is gone from view in channel 2 and must
    // be back in 1, even after a restart.
    NetSend(NetChatChannel(2));
    EXPECT_FALSE(isThere());
    NetSend(NetChatChannel(1));
    Restart();
    EXPECT_TRUE(isThere());
}

TEST_F(OfflineGuilds, WhomThePlayerHasBlockedStaysBlocked)
{
    NetSend(NetChatBlock(21, true));
    Restart();
    EXPECT_TRUE(IChatManager::Get().FindBlockedPlayer(21));
}

TEST_F(OfflineGuilds, HelpInTrainingCountsBothWays)
{
    const auto members = Guild().members();
    const auto helped =
        std::ranges::find_if(members, [](const auto& member) { return member->uid % 4 > 0 && member != Guild().self(); });
    int64_t last = 0;
    for (int i = 0; i < MiscDB::Get().trainingCenterSendHelpLimitCount(); i++)
        NetSend(NetGuildTrainingHelp((*helped)->uid, 0, (*helped)->uid * 10 + 1), [&](const TrainingCenterHelpExpResult& result) {
            // Joins level and experience into one number that also rises when a new level sets the
            // experience back: level 3 with 0 gives 30,000,000, more than level 2 with 9,000,000.
            const int64_t now = result.cur_level * 10'000'000LL + result.cur_experience;
            EXPECT_GT(now, last);
            last = now;
        });

    const auto countGuests = [] {
        size_t guests = 0;
        NetSend(NetGetGuildTrainingGuest(), [&](const TrainingCenterHelpListResult& result) { guests = result.helpList.size(); });
        return guests;
    };
    EXPECT_EQ(countGuests(), 0u) << "nobody trains here";
    NetSend(NetRegHeroTraining(0, ICharacterManager::Get().GetCharacterList()[0]->charNo));
    Pass(DateUtil::DayInMillisec);
    // Moves to 23 hours after the last reset, whatever the hour now. With 20 hours left, 4 have
    // passed, and the clock goes on by 19.
    Pass(23 * DateUtil::HourInMillisec
        - (DateUtil::DayInMillisec - int64_t(Guild().GetRemainingAttentionResetTime().GetTotalMilliseconds())));
    NetSend(NetGetGuildTrainingRoomInfo());
    EXPECT_GT(countGuests(), 0u);
    // Guests who may still help and help already received share one daily limit.
    EXPECT_EQ(countGuests(),
        size_t(MiscDB::Get().trainingCenterReceiveHelpLimitCount() - Guild().GetTrainingCenterInfo().helpReceiveCount));
}

TEST_F(OfflineGuilds, AHeroTrainsOnWhileThePlayerIsAway)
{
    constexpr int days = 40, daysOfLevel = 2;
    Player().lv = 50;
    const auto hero = ICharacterManager::Get().GetCharacterList()[0];
    const int before = hero->lv;
    NetSend(NetRegHeroTraining(0, hero->charNo));
    Pass(days * DateUtil::DayInMillisec);
    NetSend(NetGetGuildTrainingRoomInfo());
    // 40 days at 2 days a level are 20 levels, earned in a single leap of the clock. They must
    // arrive in the very hero object fetched before it.
    EXPECT_GE(hero->lv, before + days / daysOfLevel);
    EXPECT_LE(hero->lv, before + days / daysOfLevel + 2) << "a tower and guests help a little";
}

TEST_F(OfflineGuilds, HeroesOfOthersAreForRentThreeTimesADay)
{
    const auto ask = [] {
        GetGuildRentCharacterListResult answer;
        NetSend(NetGetGuildRentCharacterList(0), [&](const GetGuildRentCharacterListResult& result) { answer = result; });
        return answer;
    };
    NetSend(NetGuildGetInfo());    // now his own party is known there
    for (const GuildRentCharacterSimple& hero : ask().rents)
        EXPECT_NE(hero.ownerName, Player().name);
    EXPECT_EQ(ask().rentCnt, 3);
    // Two hired heroes in one battle use up two of the three rents. The list is asked for twice
    // here, so its order has to be the same each time.
    NetSend(NetEnterGuildwarSpotBattle(0, 0, true, 0, false, {ask().rents[0].charNo, ask().rents[1].charNo}));
    EXPECT_EQ(ask().rentCnt, 1);
    Pass(DateUtil::DayInMillisec);
    EXPECT_EQ(ask().rentCnt, 3);
}

TEST_F(OfflineGuilds, FriendsAreFoundInSmallLetters)
{
    // Both spellings must find more than three players, so capitals in the search may not matter.
    for (const char* name : {"Lin", "lin"})
        NetSend(NetFindFriend(name, 0), [&](const FindFriendResult& result) { EXPECT_GT(result.friends.size(), 3u) << name; });
}
