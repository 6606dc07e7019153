/*
 * Checks how the guild manager keeps its picture of the player's guild up to date. The login
 * status comes first, then a full status with members and towers, and after that partial changes
 * and notices. The tests watch that a change touches only what it names, that leaving clears
 * everything, and that attendance follows its own day. The clock is set by ServerTimeTest, so day
 * changes can be placed to the second.
 */
#include "Logic/Guild/GuildManager.h"
#include "Entity/UnifiedChanged.h"

#include "DB/MiscDB.h"
#include "Entity/GetGuildStatusResult.h"
#include "Entity/GuildNoti.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Logic/Guild/GuildUtil.h"
#include "Ports/IPlayerManager.h"
#include "tests/Framework/ServerTimeTest.h"

// A member of a guild at noon. Attendance begins anew at 5 o'clock.
class GuildManagerTest : public ServerTimeTest {
protected:
    GuildManagerTest()
    {
        IPlayerManager::Get().GetServerStatus().resetAttentionHour = 5;
        // Three thresholds of attendance, matched by the three reward flags below.
        MiscDB::Get().guildAttentionCount.Set({5, 10, 20});
        status->guild = std::make_shared<PlayerGuild>();
        status->guild->id = 7;
        status->guild->name = "Knights";
        status->guild->nobility = 2;
        // Ten slots make 0 to 9 the valid indexes; a test below sends 10.
        status->guild->rents.resize(10);
        status->guild->acceptedAttentionRewardIdxes = {0, 0, 0};
        status->guild->todayPnts = {1, 2};
        guild.OnPlayerStatus(status);
    }
    // Wraps a guild change the way replies carry it. Fields left out are to stay as they are.
    void Change(const GuildChange& change)
    {
        UnifiedChanged changed;
        changed.guild = std::make_shared<GuildChange>(change);
        guild.OnUnifiedChanged(changed);
    }
    void TakeFullStatus(std::vector<std::string> names, int size = 50)
    {
        GetGuildStatusResult result;
        result.status = std::make_shared<GuildStatus>();
        result.status->id = 7;
        result.status->size = size;
        for (const std::string& name : names) {
            auto member = std::make_shared<GuildMember>();
            member->name = name;
            // The uid is the length of the name: Lea is 3 and Mina 4. Names of equal length would
            // become the same member.
            member->uid = int64_t(name.size());
            member->job = name == "Lea" ? GuildJobType::LEADER : GuildJobType::NORMAL;
            result.status->members.push_back(member);
        }
        // The last digits of the sheet id give the level: 207 is read as level 7.
        result.status->towers = {{.type = GuildTowerType::Tech, .sheetId = 207}};
        guild.OnGuildStatus(result);
    }

    std::shared_ptr<PlayerStatus> status = std::make_shared<PlayerStatus>();
    GuildManager guild;
};

TEST_F(GuildManagerTest, WhoLeavesTakesNothingElseFromThatReply)
{
    TakeFullStatus({"Lea", "Mina"});
    // 6 attendances reach the first threshold of 5, so a reward is open. The assertion below makes
    // sure that its end comes from leaving.
    Change({.gwarTime = IntChange{1}, .attentionCnt = IntChange{6}});
    ASSERT_TRUE(guild.IsAttentionRewardPossible());
    // An id of 0 means that the player has left. The name and day in the same change must then be
    // ignored, or he would seem to belong to a new guild.
    Change({.id = LongChange{0}, .name = "Ghosts", .dayNo = IntChange{9}});
    EXPECT_FALSE(guild.IsAttentionRewardPossible());
    EXPECT_EQ(guild.status().gwarTime, 0);
    EXPECT_FALSE(guild.isJoined());
    EXPECT_NE(guild.guildName(), "Ghosts");
    EXPECT_TRUE(guild.members().empty());
    EXPECT_FALSE(guild.hasFullGuildStatus());
    EXPECT_EQ(guild.dayNo(), 0);
}

TEST_F(GuildManagerTest, WhoWasRemovedWhileAwayIsNoMemberAfterTheNextLogin)
{
    // A login status without a guild has to clear the one known from before, not be skipped as
    // having no news.
    status->guild = nullptr;
    guild.OnPlayerStatus(status);
    EXPECT_FALSE(guild.isJoined());
}

TEST_F(GuildManagerTest, ChangesReachTheirPlacesAndNothingBesides)
{
    TakeFullStatus({"Lea"});
    Change({.notice = "Hello"});
    // Points come as index and value: index 1 is replaced, while 9 and -1 lie outside the two
    // entries and are dropped. An empty notice means no change, so Hello stays.
    Change({.todayPnts = {{1, 30}, {9, 99}, {-1, 99}},
        .notice = "",
        .towers = {{.type = GuildTowerType::Tech, .donatePnt = IntChange{40}}, {.type = GuildTowerType::War}},
        .rents = {{.idx = 3, .charNo = LongChange{55}}, {.idx = 10, .charNo = LongChange{66}}},
        .curTowerDonation = {{.sheetId = 3, .quantity = LongChange{500}}}});
    EXPECT_EQ(guild.status().notice, "Hello");
    EXPECT_EQ(guild.own().todayPnts, (std::vector{1, 30}));
    EXPECT_EQ(guild.own().rents[3].charNo, 55);
    EXPECT_EQ(guild.GetCurrentDonationQuantity(3), 500);
    // The change named only donated points for this tower, so its sheet id and level remain. The
    // other tower was not in the status and stays at 0.
    EXPECT_EQ(GuildUtil::GetTowerLevel(GuildTowerType::Tech), 7);
    EXPECT_EQ(GuildUtil::GetTowerLevel(GuildTowerType::War), 0);

    Change({.dayNo = IntChange{2}});    // a new day: nothing is donated yet
    EXPECT_EQ(guild.GetCurrentDonationQuantity(3), 0);
}

TEST_F(GuildManagerTest, AStatusThatLooksOddIsStillTaken)
{
    // The stated size of 1 contradicts the two members, yet neither the members nor the leader may
    // be lost.
    TakeFullStatus({"Lea", "Mina"}, 1);
    ASSERT_TRUE(guild.leader());
    EXPECT_EQ(guild.leader()->name, "Lea");
}

TEST_F(GuildManagerTest, MembersComeAndGoOnce)
{
    TakeFullStatus({"Lea", "Mina"});
    GuildNoti noti;
    noti.joinMember = std::make_shared<GuildMember>();
    noti.joinMember->name = "Viola";
    noti.joinMember->uid = 5;
    guild.OnGuildNotice(noti);
    // The same notice may arrive twice; the uid keeps the second from adding another Viola.
    guild.OnGuildNotice(noti);
    EXPECT_EQ(guild.members().size(), 3);

    GuildNoti gone;
    gone.terminateMemberUid = 5;
    // Were the name to decide, Lea would go and Viola stay.
    gone.terminateMemberName = "Lea";    // the number decides
    guild.OnGuildNotice(gone);
    ASSERT_EQ(guild.members().size(), 2);
    EXPECT_EQ(guild.members()[0]->name, "Lea");
}

TEST_F(GuildManagerTest, AttendanceBeginsAnewAtItsOwnHour)
{
    // Attendance counts as given when the last day equals the current attendance day.
    Change({.attentionCnt = IntChange{20}, .lastAttentionDayNo = IntChange{guild.attentionDayNo()}});
    EXPECT_FALSE(guild.IsAttentionPossible());
    EXPECT_TRUE(guild.IsAttentionRewardPossible());    // 20 reaches the last threshold
    Change({.attentionCnt = IntChange{3}, .acceptedAttentionRewardIdxes = {{1, 1, 1}}});
    // Within one attendance day the count does not fall, so a late reply with 3 leaves 20.
    EXPECT_EQ(guild.status().attentionCnt, 20);
    EXPECT_FALSE(guild.IsAttentionRewardPossible());

    SetTime(DateTime::Of(2018, 3, 10, 4, 59));
    EXPECT_FALSE(guild.IsAttentionPossible());
    SetTime(DateTime::Of(2018, 3, 10, 5));
    // The manager must turn the day before it applies the change. Otherwise 3 would lose against
    // yesterday's 20, and the old reward flags would stay.
    Change({.attentionCnt = IntChange{3}});    // comes before anybody has looked at the clock
    EXPECT_TRUE(guild.IsAttentionPossible());
    EXPECT_EQ(guild.status().attentionCnt, 3);
    EXPECT_EQ(guild.own().acceptedAttentionRewardIdxes, (std::vector{0, 0, 0}));
}

TEST_F(GuildManagerTest, TheDayOfJoiningEndsAtTheResetHourOfTheNextDate)
{
    // Joining at 2 o'clock on the 9th, before that date's own reset, still lasts until the 10th at
    // 5:00:00, 27 hours later. That second is included, the next is not.
    Change({.joinTime = LongChange{DateTime::Of(2018, 3, 9, 2).GetMilliseconds()}});
    SetTime(DateTime::Of(2018, 3, 10, 5));
    EXPECT_TRUE(guild.IsJoinToday());
    SetTime(DateTime::Of(2018, 3, 10, 5, 0, 1));
    EXPECT_FALSE(guild.IsJoinToday());
    // The clock goes back into the day of joining, but a day once ended must not open again.
    SetTime(DateTime::Of(2018, 3, 9, 12));
    EXPECT_FALSE(guild.IsJoinToday());    // until he joins again
}

TEST_F(GuildManagerTest, ARedMarkTellsOfEmptyLendingSlots)
{
    struct Button : IRedmarkable {
        std::map<RedMarkIndex, bool> marks;
        void SetRedmark(RedMarkIndex index, bool state) override { marks[index] = state; }
        void RefreshRedmark() override {}
    } button;
    guild.AddRedmarkListener(RedMarkIndex::guildGroup, button);
    // Marks today's attendance as given, so that it is not the reason for the mark.
    Change({.lastAttentionDayNo = IntChange{guild.attentionDayNo()}});
    guild.OnEverySeconds();
    EXPECT_TRUE(button.marks[RedMarkIndex::guildGroup]);
    // Ten slots exist, but filling slots 0 and 1 must be enough to put the mark out.
    Change({.rents = {{.idx = 0, .charNo = LongChange{55}}, {.idx = 1, .charNo = LongChange{66}}}});    // his rank opens two
    guild.OnEverySeconds();
    EXPECT_FALSE(button.marks[RedMarkIndex::guildGroup]);
}
