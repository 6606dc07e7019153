// What a player without a server is asked to do, and what he gets for it.
#include "DB/AchievementDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/SoulstoneDB.h"
#include "Entity/Mail.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IMissionManager.h"
#include "Protocol/EventCommands.h"
#include "Protocol/HeroCommands.h"
#include "Protocol/PlayerCommands.h"
#include "Protocol/QuestCommands.h"
#include "Protocol/ShopCommands.h"
#include "Protocol/UnifiedChangedUtil.h"
#include "tests/Logic/OfflineGameTest.h"

#include <set>

namespace {
    class OfflineQuestsTest : public OfflineGameTest {
    protected:
        static std::vector<int> GetIds(const Quests& quests)
        {
            std::vector<int> ids;
            std::ranges::transform(quests, std::back_inserter(ids), &Quest::sheetId);
            return ids;
        }
        // Gathers the distinct values of done in a set: 1 and 1 leave one value and return 1,
        // while 0 and 1 leave two and return -1. No match gives -1 as well, so a place without a
        // going achievement can't pass for one without progress.
        static int GetProgress(int place)    // of all achievements that lead there, when all stand alike
        {
            std::set<int> progress;
            for (const auto& quest : IAchievementManager::Get().GetQuests())
                if (AchievementDB::Get().GetDef(quest->sheetId).shortCut == place && quest->state == QuestState::GOING)
                    progress.insert(quest->goals.at(0).done);
            return progress.size() == 1 ? *progress.begin() : -1;
        }
    };

    TEST_F(OfflineQuestsTest, EachDeedCountsForAllAchievementsThatAskForIt)
    {
        const auto hero = ICharacterManager::Get().GetCharacterList().front();
        const auto gear = IItemManager::Get().GetItems(ItemType::Gear).front();
        const std::pair<int, std::function<void()>> deeds[] = {
            {ShortcutIndexer::worldMap,
                [] {
                    Player().stageListStatus->stages.push_back(std::make_shared<Stage>(Stage{.sheetId = 10101, .clearCount = 1}));
                }},
            {ShortcutIndexer::summonTab, [] { NetSend(NetBuyShopProduct(1007, 0, 0, 1)); }},    // soul stones, too
            {ShortcutIndexer::skill, [&] { hero->skillLvs.at(0)++; }},
            {ShortcutIndexer::reinforcement, [&] { gear->lv++; }},
        };
        PassSecond();
        // Each place must still stand at 0 just before its own deed, so a deed that spills over
        // into the count of a later place fails, too. Apart from the purchase, the deeds change
        // the player's data directly.
        for (const auto& [place, doIt] : deeds) {
            EXPECT_EQ(GetProgress(place), 0) << place;
            doIt();
            PassSecond();
            EXPECT_EQ(GetProgress(place), 1) << place;
        }
    }

    TEST_F(OfflineQuestsTest, TheSummonOfTheTutorialCounts)
    {
        constexpr int firstSummon = 107;
        PassSecond();
        NetSend(NetGetTutorialReward(firstSummon));
        PassSecond();
        EXPECT_EQ(GetProgress(ShortcutIndexer::summonTab), 1);
    }

    TEST_F(OfflineQuestsTest, EverySummonCountsWhateverItIsPaidWith)
    {
        constexpr int newHero = 2602, legendaryExplorer = 1022;
        const auto stones = SoulstoneDB::Get().GetAllDefs();
        // Picks a soul stone that belongs to a hero, and to one the player has not got yet in
        // whatever rarity, so that spending the stones summons somebody new.
        const auto stone = std::ranges::find_if(stones, [](const SoulstoneDef* def) {
            return def->baseCharId != 0 && !ICharacterManager::Get().FindCharacterRegardlessRarity(def->baseCharId);
        });
        ASSERT_NE(stone, stones.end());
        Player().ruby = 10'000;
        DefaultResult found{.changed = std::make_shared<UnifiedChanged>()};
        UnifiedChangedUtil::CreateItem(*found.changed, (*stone)->id, 1000);
        NetLogic::DoProcessDefaultResult({}, found);
        PassSecond();
        int summons = 0;
        // Three ways to pay, in turn: soul stones, the mercenary offer and a shop product. The
        // expected count runs 1, 2, 3, so a summon counted twice fails as well as one left out.
        for (const std::function<void()>& summon : {std::function<void()>([&] { NetSend(NetCharSummon((*stone)->baseCharId)); }),
                 {[] { NetSend(NetNewMercenaryBuyProduct(newHero)); }},
                 {[] { NetSend(NetBuyShopProduct(legendaryExplorer, 0, 0, 1)); }}}) {
            summon();
            PassSecond();
            EXPECT_EQ(GetProgress(ShortcutIndexer::summonTab), ++summons);
        }
    }

    TEST_F(OfflineQuestsTest, WhatWasDoneJustBeforeTheGameEndedCounts)
    {
        PassSecond();
        // No second passes between the purchase and Restart, so the summon has to survive although
        // no tick of the test has followed it.
        NetSend(NetBuyShopProduct(1007, 0, 0, 1));
        Restart();
        PassSecond();
        EXPECT_EQ(GetProgress(ShortcutIndexer::summonTab), 1);
    }

    // The booster gives crystals back at once.
    TEST_F(OfflineQuestsTest, WhatIsPaidCountsWhateverComesIn)
    {
        // The reference points into the quest list of the running game, so the test must not
        // restart before it reads done.
        const QuestGoal& goal = Player().crystalUsedQuestsStatus->quests.back()->goals.at(0);
        Player().ruby = 10'000;
        PassSecond();
        const int price = ILobbyPopUpEventsManager::Get().GetRubyBoosterRequireCount(0);
        ASSERT_GT(price, 0);
        // The price counts, not the change of the balance: if 100 were paid and 30 came back, the
        // purse would be 70 lighter, but done must be 100.
        NetSend(NetGetCrystalBoosterAction());
        // Taking the crystals away by hand is no payment and must not be counted, and neither must
        // the purchase that fails for lack of them.
        Player().ruby = 0;
        NetSend(NetBuyShopProduct(1003, 0, 0, 1));    // refused
        PassSecond();
        EXPECT_EQ(goal.done, price);
    }

    TEST_F(OfflineQuestsTest, LevelsOfGearThatIsGoneStayCounted)
    {
        constexpr int enhanceGear = 18;
        const auto& quests = Player().openQuestListStatus->quests;
        const auto quest = *std::ranges::find(quests, enhanceGear, &Quest::sheetId);
        const auto gear = IItemManager::Get().GetItems(ItemType::Gear);
        PassSecond();
        gear.at(0)->lv += 5;
        PassSecond();
        // A fall takes nothing off the count and does not hide later levels of other gear: 5 up, 5
        // down and 2 up on the second piece make 5 + 0 + 2 = 7.
        gear.at(0)->lv -= 5;
        PassSecond();
        gear.at(1)->lv += 2;
        PassSecond();
        EXPECT_EQ(quest->goals.at(0).done, 7);
    }

    // Also in games whose first day had it as begun.
    TEST_F(OfflineQuestsTest, WhatWaitsForItsHourCanBeTakenOnTheFirstDay)
    {
        static constexpr int tea = 201020;
        // Searches afresh at each call, so after Restart the state comes from the list then in use
        // and not from a quest of the ended game.
        const auto find = [] { return *std::ranges::find(Player().dailyQuestListStatus->quests, tea, &Quest::sheetId); };
        EXPECT_EQ(find()->state, QuestState::RESOLVED);
        find()->state = QuestState::GOING;
        GameStatusData::Save();
        Restart();
        EXPECT_EQ(find()->state, QuestState::RESOLVED);
    }

    TEST_F(OfflineQuestsTest, AchievementsFillAllOfTheirBoxes)
    {
        const auto isDone = [](const auto& quest) { return quest->state == QuestState::DONE; };
        // Only entries of type achievement are resolved by hand. The rest of the list has to get
        // to DONE through the rewards that these bring.
        for (const auto& quest : IAchievementManager::Get().GetQuests())
            if (AchievementDB::Get().GetDef(quest->sheetId).type == AchievementDef::achievement)
                quest->state = QuestState::RESOLVED;
        size_t boxes = 0;
        // Each round asks for the rewards of the whole list, since those taken in one round can
        // resolve entries for the next. The limit of 100 ends the test if some entry stays short
        // of DONE.
        for (; !std::ranges::all_of(IAchievementManager::Get().GetQuests(), isDone); boxes++) {
            ASSERT_LT(boxes, 100u);
            NetSend(NetAchievementReward(GetIds(IAchievementManager::Get().GetQuests()), true));
        }
        EXPECT_EQ(IAchievementManager::Get().GetQuests().size(), AchievementDB::Get().GetAllDefs().size());
    }

    TEST_F(OfflineQuestsTest, OlderGamesGetWhatIsNewInTheTables)
    {
        const auto count = [] {
            return std::tuple(IAchievementManager::Get().GetQuests().size(), IAchievementManager::Get().GetHeroQuests().size(),
                IMissionManager::Get().GetQuests().size());
        };
        const auto all = count();
        // The same three ids are struck from each list, wherever they occur. After loading, the
        // counts must equal those taken before, so what is missing is added and the rest is not
        // doubled.
        for (const auto list : {&PlayerStatus::achievementListStatus, &PlayerStatus::characterAchievementListStatus,
                 &PlayerStatus::dailyQuestListStatus})
            std::erase_if((Player().*list)->quests,
                [](const auto& quest) { return quest->sheetId == 100200 || quest->sheetId == 2 || quest->sheetId == 204060; });
        GameStatusData::Save();
        Restart();
        EXPECT_EQ(count(), all);
    }

    // Missions for certain hours are a gift on top.
    TEST_F(OfflineQuestsTest, TheDaysLastBoxCanBeHadAtAnyHour)
    {
        int points = 0, needed = 0;
        for (const auto& quest : IMissionManager::Get().GetQuests()) {
            const DailyMissionDef& def = DailyMissionDB::Get().GetDef(quest->sheetId);
            // Adds up what can be earned at any hour, -1 standing for no begin time. Against it
            // stands the highest count among the boxes: with boxes at 20, 60 and 100 points,
            // needed would be 100.
            if (def.type == 1 && def.beginTimeOfDay() == -1)
                points += def.clearPnt;
            if (def.type == 102)
                needed = std::max(needed, quest->goals.at(0).cnt);
        }
        EXPECT_GE(points, needed);
    }

    TEST_F(OfflineQuestsTest, WhatIsLeftInAFullAttendanceBookComesByMail)
    {
        AttentionStatus& book = *Player().attention;
        book.cnt = book.accCnt = 28;
        book.doneAcc = 1002;    // the first sum was taken
        // The last check lies a day back, so the next PassSecond begins a new day with a book that
        // is already full.
        book.lastCheckTime = ClockManager::serverTime() - TimeStampConst::Day;
        PassSecond();    // and he stays where he is
        EXPECT_EQ(book.accCnt, 0);
        const auto letter = IMailManager::Get().GetMails().front();
        ASSERT_EQ(letter->rewards.size(), 1u);
        // The three sums not yet taken come as one reward of 140 + 210 + 280 = 630.
        EXPECT_EQ(letter->rewards[0].quantity, 140 + 210 + 280);
    }

    TEST_F(OfflineQuestsTest, WhoReturnsAfterAMonthIsWelcomedOnceMore)
    {
        const auto getBoard = [] { return IAttentionDataManager::Get().GetComebackUsrAttentionInfo(); };
        EXPECT_FALSE(getBoard()->_attentionPassable);
        // Taken once, before the clock moves: both later times are reckoned from it, so the second
        // visit comes one day after the first and not 41.
        const DateTime now = DateTime::FromMilliseconds(ClockManager::serverTime());
        SetTime(now + TimeSpan::FromDays(40));
        Restart();
        EXPECT_TRUE(getBoard()->_attentionPassable);
        PassSecond();
        NetSend(NetCheckComebackAttention(0));
        EXPECT_FALSE(getBoard()->_attentionPassable);
        SetTime(now + TimeSpan::FromDays(41));
        Restart();
        EXPECT_EQ(getBoard()->_curAttentionDay, 2);
        EXPECT_TRUE(getBoard()->_attentionPassable);
    }

    TEST_F(OfflineQuestsTest, TheWelcomeEventHasOneFinalReward)
    {
        for (const auto& quest : Player().openQuestListStatus->quests)
            if (quest->sheetId < 100)
                quest->state = QuestState::DONE;
        GameStatusData::Save();
        Restart();
        const auto take = [](int id) {
            const int gems = Player().ruby;
            NetSend(NetCompleteOpenEvent({id}));
            return Player().ruby > gems;
        };
        EXPECT_TRUE(take(202));
        // A refused call returns false, so || goes on to the next and all three ids are tried. The
        // reward is gone for 202 itself as well as for the other two.
        EXPECT_FALSE(take(202) || take(201) || take(203));
    }
}
