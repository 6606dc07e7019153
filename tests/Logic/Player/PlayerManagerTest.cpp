/*
 * Checks what PlayerManager stores when a reply changes the player, and whom it tells. The fixture
 * is portal, phone and home in one and also listens to the logic events. Whatever reaches it
 * appends a word to story, so comparing one string checks both what was told and in which order.
 * Change empties the story, applies one set of changes and returns the words it caused.
 */
#include "Logic/Player/PlayerManager.h"

#include "DB/BuildingDB.h"
#include "DB/MiscDB.h"
#include "Engine/Scene/World.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameConst.h"
#include "Logic/LogicEvents.h"
#include "Logic/NetLogic.h"
#include "Net/NetProtocolBase.h"
#include "Net/RestUri2.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/ILocalPush.h"
#include "Ports/IPortal.h"
#include "View/GUI/PlayerLvUp/PlayerLvUpPopupUiParam.h"
#include "tests/Logic/Platform/RestorePlatform.h"

#include <gtest/gtest.h>

namespace {
    // Notes what the portal, the phone and the home are told, and which events are raised.
    class PlayerManagerTest : public testing::Test, IPortal, ILocalPush, IHomeEventBroker {
    protected:
        PlayerManagerTest()
        {
            // The fees in these tests are stamped with the server time, which comes from this
            // clock.
            world::Create("Clock")->Add<ClockManager>();
            Port<IPortal>::Fill(this);
            Port<ILocalPush>::Fill(this);
            Port<IHomeEventBroker>::Fill(this);
            LogicEvents::onCharactersModified.Add<&PlayerManagerTest::OnHeroes>(this);
            LogicEvents::onRaidStatusModified.Add<&PlayerManagerTest::OnFees>(this);
            LogicEvents::onArenaDataModified.Add<&PlayerManagerTest::OnArena>(this);
            player.InitForOffline();
        }
        ~PlayerManagerTest() override
        {
            // The portal and push ports get their real objects back, and the handlers below are
            // removed because they are bound to this fixture, which is about to be destroyed.
            RestorePlatform();
            Port<IHomeEventBroker>::Fill(nullptr);
            LogicEvents::onCharactersModified.Remove<&PlayerManagerTest::OnHeroes>(this);
            LogicEvents::onRaidStatusModified.Remove<&PlayerManagerTest::OnFees>(this);
            LogicEvents::onArenaDataModified.Remove<&PlayerManagerTest::OnArena>(this);
            // The current command is static, and one test sets it to the arena reset.
            NetLogic::currCmd.clear();
        }

        std::string Change(const UnifiedChanged& changed)
        {
            story.clear();
            player.OnUnifiedChanged(changed);
            return story;
        }
        UnifiedChanged MakeFee(int type, int now)
        {
            UnifiedChanged changed;
            changed.entranceFeeStorage = EntranceFeeStorageStatus(type, {now, ClockManager::serverTime()});
            return changed;
        }
        int GetFee(int type) { return player.GetPlayerData().entranceFeeListStatus->GetIntTimed(type)->now; }

        PlayerManager player;
        std::string story;

    private:
        void OnHeroes() { story += "heroes "; }
        void OnFees() { story += "fees "; }
        void OnArena() { story += "arena "; }
        void SendPlayerInfos() override { story += "infos "; }
        void SendCustomTracking(std::string_view event) override { story += std::string(event) + " "; }
        void RegisterLocalPush(const std::string&, const std::string&, int pushId, int64_t seconds) override
        {
            story += "push" + std::to_string(pushId) + " after " + std::to_string(seconds) + " ";
        }
        void UnregisterLocalPush(int pushId) override { story += "no push" + std::to_string(pushId) + " "; }
        void ReserveEvent(HomeEventId, UiId, UiParamPtr param, std::function<void()>) override
        {
            const auto& levels = *param.As<PlayerLvUpPopupUiParam>();
            story += "popup " + std::to_string(levels.currLv) + "-" + std::to_string(levels.nextLv) + " ";
        }
    };

    TEST_F(PlayerManagerTest, SeveralLevelsAtOnceGiveOnePopup)
    {
        player.GetPlayerData().lv = 3;
        UnifiedChanged changed;
        changed.lv = IntChangeDelta(3, 6);
        // Three levels give one popup from 3 to 6, and one tracking event for the level reached.
        // Stored levels are one lower than the tracked ones, so 6 becomes Level_07.
        EXPECT_EQ(Change(changed), "popup 3-6 Level_07 heroes arena ");
        NetProtocolBase::onReplyApplied();    // the portal has heard of it by that event
        // Even an empty change raises the arena event, which is why that word ends the other
        // stories too.
        EXPECT_EQ(Change({}), "arena ");
    }

    TEST_F(PlayerManagerTest, ThePortalHearsOfMoneyOnceForEachReply)
    {
        UnifiedChanged changed;
        changed.gold = IntChangeDelta(5, 77);
        changed.ancientCoin = IntChangeDelta(1, 1);
        Change(changed);
        EXPECT_EQ(player.GetPlayerData().gold, 77);
        NetProtocolBase::onReplyApplied();
        // The change of gold is remembered until the reply has been applied and is then reported.
        // The second call finds nothing new, so "infos" appears once.
        NetProtocolBase::onReplyApplied();
        EXPECT_EQ(story, "heroes arena infos ");
    }

    TEST_F(PlayerManagerTest, ThePhoneTellsWhenStaminaIsFull)
    {
        const int max = GameConst::StaminaMax(0);
        // Stamina is full, so there is nothing to wait for and a reminder set earlier is
        // withdrawn.
        EXPECT_EQ(Change(MakeFee(EntranceFeeType::Food, max)), "no push10000 fees arena ");
        // Two points are missing, so the reminder is set for the time they need to come back, 721
        // seconds.
        EXPECT_EQ(Change(MakeFee(EntranceFeeType::Food, max - 2)), "push10000 after 721 fees arena ");
    }

    TEST_F(PlayerManagerTest, TheRaidsEntriesAreRefilledWithTheArenas)
    {
        const int max = MiscDB::Get().guildraidEnergyChargyMax();
        Change(MakeFee(EntranceFeeType::GuildRaid, 1));
        Change(MakeFee(EntranceFeeType::Arena, 5));
        // An ordinary change of the arena entries leaves the raid's single entry alone.
        EXPECT_EQ(GetFee(EntranceFeeType::GuildRaid), 1);
        NetLogic::currCmd = RestUri2::DailyResetArena;
        // The same change as before, but now it arrives while the daily arena reset is the current
        // command, and that fills the raid's entries up to max.
        Change(MakeFee(EntranceFeeType::Arena, 5));
        EXPECT_EQ(GetFee(EntranceFeeType::GuildRaid), max);
        player.GetPlayerData().entranceFeeListStatus->GetIntTimed(EntranceFeeType::GuildRaid)->now = max + 3;
        Change(MakeFee(EntranceFeeType::Arena, 5));
        // The refill raises a low number but does not cut a high one, so the three entries above
        // max are kept.
        EXPECT_EQ(GetFee(EntranceFeeType::GuildRaid), max + 3);
    }

    TEST_F(PlayerManagerTest, BuildingsMakeTheHeroesStronger)
    {
        const auto buff = [&](ItemOptType stat) { return player.GetBuildingBuff()[size_t(stat)]; };
        const auto promised = [](int building) { return BuildingDB::Get().GetDef(building).effectVal; };
        // A new player already has this building at level 0. Definition ids are type times 100
        // plus level plus 1, so type 2 gives 201 here and 205 at level 4.
        EXPECT_EQ(buff(ItemOptType::AtkPower), promised(201));
        UnifiedChanged changed;
        changed.buildings = {{.buildingType = 2, .level = 4}, {.buildingType = 4, .level = 99}, {.buildingType = 9, .level = 1}};
        Change(changed);
        EXPECT_EQ(buff(ItemOptType::AtkPower), promised(205));
        // Level 99 has no definition, so the stat falls to 0 instead of keeping its earlier value.
        EXPECT_EQ(buff(ItemOptType::Hp), 0);    // no such level
        // The reply names three buildings and the list holds six, so the changes are merged into
        // it and the others stay.
        EXPECT_EQ(player.GetPlayerData().buildingListStatus->buildings.size(), 6);
    }
}
