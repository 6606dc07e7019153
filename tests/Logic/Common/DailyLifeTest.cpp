// Everything that there is once a day: a player without a server goes through a year.
#include "DB/BuildingDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/MiscDB.h"
#include "DB/StageDB.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IExpeditionManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/EntranceFeeCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/HomeCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/QuestCommands.h"
#include "Protocol/RaidCommands.h"
#include "Protocol/ShopCommands.h"
#include "tests/Logic/OfflineGameTest.h"

#include <cstdlib>

namespace {
    // The parameter is the name of a time zone, and each test runs once in every zone listed at
    // the end. Both tests follow one pattern: set the clock, restart the game, let a second pass
    // and live a day. What one day uses up stays used, so the checks of the next day show whether
    // it was renewed.
    class DailyLife : public OfflineGameTest, public testing::WithParamInterface<const char*> {
    protected:
        DailyLife()
        {
            SetZone(GetParam());
            SetTime(begin);
            // Zone and time are set before the old save goes and the game starts, so that nothing
            // is dated by the real clock. The level is saved because each day begins with another
            // Restart.
            GameStatusData::Delete();
            Restart();
            Player().lv = 30;
            GameStatusData::Save();
        }
        // A null zone removes TZ, which differs from setting it to an empty text.
        ~DailyLife() override { SetZone(_zoneBefore.empty() ? nullptr : _zoneBefore.c_str()); }

        static void SetZone(const char* zone)
        {
            zone ? setenv("TZ", zone, true) : unsetenv("TZ");
            // Changing the variable isn't enough: tzset makes the C library read it, and DateUtil
            // keeps a zone of its own that has to be dropped.
            tzset();
            DateUtil::ForgetDeviceZone();
        }
        template<class Command> static bool Send(Command command)
        {
            bool isDone = false;
            // The callbacks write to a local variable, so the answer has to come before DoRequest
            // returns. The offline game answers at once; a refused command leaves isDone false.
            std::make_shared<Command>(std::move(command))
                ->DoRequest([&] { isDone = true; }, [](const NetError&) { return NetErrorResult::Discard; });
            return isDone;
        }
        static std::vector<int64_t> GetPurse()
        {
            // ExpectOnce compares these five; what else a reward may give isn't looked at.
            const PlayerStatus& player = Player();
            return {player.ruby, player.gold, player.guildCoin, player.arenaCoin, player.ancientCoin};
        }
        // The second time it gives nothing.
        template<class Command> static void ExpectOnce(const Command& command, const char* what)
        {
            EXPECT_TRUE(Send(command)) << what;
            // Taken after the first time, so only the repetition is measured. Whether that one is
            // refused doesn't matter, as long as it neither gives nor costs money.
            const auto before = GetPurse();
            Send(command);
            EXPECT_EQ(GetPurse(), before) << what << ", again";
        }

        static void TakeMissions(bool isFirstDay)
        {
            std::vector<int> ids;
            for (const auto& mission : IMissionManager::Get().GetQuests()) {
                ids.push_back(mission->sheetId);
                // Missions of type 1 are the ones that must start anew: after the first day none
                // may still be DONE from the day before.
                EXPECT_TRUE(
                    isFirstDay || DailyMissionDB::Get().GetDef(mission->sheetId).type != 1 || mission->state != QuestState::DONE)
                    << mission->sheetId;
            }
            // Taking rewards can complete further missions. Two rounds clear those away, so that
            // ExpectOnce doesn't take a late reward for a second one.
            for (int boxes = 0; boxes < 2; boxes++)
                Send(NetMissionReward(ids, true, true));
            ExpectOnce(NetMissionReward(ids, true, true), "missions");
        }
        static void Shop()
        {
            ExpectOnce(NetBuyShopProduct(1007, 0, 0, 1), "the free summon");
            ExpectOnce(NetBuyShopProduct(1008, 0, 0, 1), "the free high summon");
            for (const ShopProductType shop : {ShopProductType::Stock, ShopProductType::Guild, ShopProductType::Arena,
                     ShopProductType::LostTower, ShopProductType::GearGacha}) {
                // Opening a shop puts its goods into the OfflineBook, where the next lines look
                // them up.
                Send(NetGetShopProducts(shop, 0, false));
                const auto open = std::ranges::find(OfflineBook::Get().shops, int(shop), &OfflineShop::shopId);
                // A failed ASSERT leaves only Shop; the day goes on and the loop over the year
                // ends at HasFailure.
                ASSERT_NE(open, OfflineBook::Get().shops.end());
                EXPECT_TRUE(open->boughtIds.empty() && open->renewCount == 0) << "old goods in shop " << int(shop);
                // Refilled for each shop, so a purchase can't fail for want of money, whatever the
                // shop is paid in.
                Player().ruby = Player().gold = Player().guildCoin = Player().arenaCoin = Player().ancientCoin = 1'000'000;
                // The GearGacha shop is only opened; nothing is bought there.
                EXPECT_TRUE(shop == ShopProductType::GearGacha || Send(NetBuyShopProduct(open->productIds.at(0), 0, 0, 1)));
            }
        }
        static void Fight()
        {
            // Takes the first character; the expedition takes the second, so the two don't need
            // the same one.
            const Party party{.charNos = {ICharacterManager::Get().GetCharacterList().at(0)->charNo}};
            Send(NetGetArenaStatus());
            EXPECT_GE(IArenaDataManager::Get().GetEnterActiveCount(), MiscDB::Get().maxArenaEnergy());
            // The count is read once and all entries are spent, so a full count tomorrow can only
            // come from the renewal.
            for (int left = IArenaDataManager::Get().GetEnterActiveCount(); left > 0; left--) {
                EXPECT_TRUE(Send(NetEnterArenaBattle(OfflineBook::Get().arena.enemies.at(0).uid, {}, party, false)));
                EXPECT_TRUE(Send(NetEndArenaBattle(true, nullptr)));
            }
            Send(NetGetWorldRaidStatus());
            const std::string raid = IWorldRaidManager::Get().raidStatus()->worldRaidUId;
            EXPECT_GT(IWorldRaidManager::Get().GetEnterActiveCount(), 0);
            for (int left = IWorldRaidManager::Get().GetEnterActiveCount(); left > 0; left--) {
                EXPECT_TRUE(Send(NetStartWorldRaid(raid, 0, 0)));
                EXPECT_TRUE(Send(NetExitWorldRaid(raid, 0, 1000, {}, nullptr)));
            }
            // The reward isn't there every day, so it is only asked for when the raid offers it.
            if (IWorldRaidManager::Get().canGetReward())
                ExpectOnce(NetGetWorldRaidReward(raid), "the raid's reward");
            Send(NetGetLostTowerStatus());
            // Each day ends with a victory in the tower, so 0 shows that yesterday's climb is
            // forgotten.
            EXPECT_EQ(ILostTowerManager::Get().GetLostTowerStatus()->curFloor, 0);
            Send(NetEnterLostTowerBattle(StageDifficultyType::Easy, party));
            Send(NetExitLostTowerBattle(VictoryType::Win, {}, {}, 5, nullptr));
            const StageDef& dungeon = StageDB::Get().GetDef(500101);
            // The battle below uses up an entry, which has to be back the next day.
            EXPECT_EQ(StageUtil::CountEntriesLeft(dungeon), StageUtil::GetDungeonEntranceDailyLimit(dungeon));
            Send(NetEnterBattle(StageId(500101), int(CharacterPartyType::Default)));
            Send(NetExitBattle(VictoryType::Win, StageId(500101), 7, nullptr));
        }

        void LiveADay(bool isFirstDay)
        {
            // These checks compare the date and do the resets, so they come before everything that
            // is to be had anew.
            ContentResetUtil::CheckDailyAttentionBookReset([](bool) {});
            ContentResetUtil::CheckArenaReset([](bool) {});
            ContentResetUtil::CheckGuildReset([](bool) {});
            // Comes before the rest of the day: what is completed later stays unclaimed, and
            // tomorrow's check has something to find.
            TakeMissions(isFirstDay);
            ExpectOnce(NetAttentionCheck(), "attendance");
            // Begins at 1 and stops before NumOfTypes_, which is only the count.
            for (int building = 1; building < int(BuildingType::NumOfTypes_); building++)
                ExpectOnce(NetBuildingActivate(building), "a building");
            Shop();
            Fight();
            ExpectOnce(NetGuildAttention(), "the kingdom's attendance");
            ExpectOnce(NetGetGuildAttentionReward(0), "the kingdom's gift");
            // The slot has to be emptied before it is filled again. On the first day nobody is out
            // yet; later the party of the last visit must be back.
            EXPECT_TRUE(isFirstDay || Send(NetExpeditionExit(1)));
            EXPECT_TRUE(Send(NetExpeditionEnter(1, 1, {ICharacterManager::Get().GetCharacterList().at(1)->charNo})));
            EXPECT_TRUE(Send(NetChargeStamina(false)));
            for (const int64_t money : GetPurse())
                EXPECT_GE(money, 0);
        }

        const DateTime begin = DateTime::Of(2027, 1, 4, 12);

    private:
        // Members are initialised before the constructor's body runs, so this still reads the zone
        // from before SetZone.
        const std::string _zoneBefore = getenv("TZ") ? getenv("TZ") : "";
    };

    // An hour later each day, so that he plays at all of them. Then he comes once a month, and every day around a 29th of February.
    TEST_P(DailyLife, HasEverythingOnceADayAtAnyHour)
    {
        DateTime now = begin;
        // 25 hours turn noon into 13:00, then 14:00 and so on. The daily visits up to February are
        // 27, enough to pass through all 24 hours. The first failure ends the walk, as later days
        // build on the earlier ones.
        for (bool isFirstDay = true; now < DateTime::Of(2028, 3, 3) && !HasFailure(); isFirstDay = false) {
            SCOPED_TRACE(DateUtil::FormatTime_YYYYMMDD_HMMSS(now));
            SetTime(now);
            Restart();
            PassSecond();
            LiveADay(isFirstDay);
            const bool isDaily = now < DateTime::Of(2027, 2, 1) || now > DateTime::Of(2028, 2, 20);
            now = now + (isDaily ? TimeSpan::FromHours(25) : TimeSpan::FromDays(30));
        }
    }

    // The device's date was wrong for a day, and is right again.
    TEST_P(DailyLife, HasEverythingAlsoAfterADateThatWasWrong)
    {
        // The clock jumps 40 days ahead and then 39 back, so on the third visit everything saved
        // last carries a date in the future.
        for (const int day : {0, 40, 1}) {
            SCOPED_TRACE(day);
            SetTime(begin + TimeSpan::FromDays(day));
            Restart();
            PassSecond();
            // On day 1 this is the expedition that left on day 40: its start lies ahead, and yet
            // it must be finished and not keep the player waiting for weeks.
            EXPECT_TRUE(day == 0 || IExpeditionManager::Get().FindExpeditionData(1)->state == ExpeditionState::Reward);
            LiveADay(day == 0);
        }
    }

    // Seoul has no summer time, the other two change their clocks. Test names may not contain a
    // slash, so only the part after it is used: "Europe/Berlin" becomes "Berlin".
    INSTANTIATE_TEST_SUITE_P(Zones, DailyLife, testing::Values("Asia/Seoul", "Europe/Berlin", "America/Los_Angeles"),
        [](const auto& zone) { return std::string(zone.param).substr(std::string(zone.param).find('/') + 1); });
}
