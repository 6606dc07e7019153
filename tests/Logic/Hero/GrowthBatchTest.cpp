/*
 * Checks batches that show growth at once and tell the server later. Using books or raising skills
 * changes the hero and the items immediately; Send then passes on what has gathered, and the
 * answer either settles the result or has it taken back. The fixture logs in, fills the managers
 * from one status and gives the player books. Since answers arrive later, the tests run the loop
 * until the callback has put its flag into the list of ends.
 */
#include "Logic/Hero/GrowthBatch.h"
#include "DB/CharLevelDB.h"
#include "DB/ItemDB.h"
#include "DB/StockItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Hero/CharacterManager.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemManager.h"
#include "Logic/Player/PlayerManager.h"
#include "Ports/IPlayerManager.h"
#include "tests/Net/NetTest.h"

namespace {
    // A hero with skills and ten books, and a server that has yet to agree.
    class Growth : public NetTest {
    protected:
        static constexpr int64_t heroNo = 501, bookNo = 77;

        Growth()
        {
            LogIn();
            const auto status = std::make_shared<PlayerStatus>();
            status->characterInventoryStatus = std::make_shared<CharacterInventoryStatus>();
            status->characterInventoryStatus->characters = {
                std::make_shared<Character>(CharacterUtil::MakeCharacter(110015, heroNo))};
            player.OnPlayerStatus(status);
            heroes.OnPlayerStatus(status);
            hero = heroes.FindCharacter(heroNo);
            items.CreateItem(ItemDB::Get().GetDef(StockItemDB::Get().FindExpItemDef().front()->id), bookNo, false)->stack = 10;
            // Heroes cannot outgrow the player's level, so without this the books would have no
            // effect.
            IPlayerManager::Get().GetPlayerData().lv = 30;
            // Takes away the requests of the login, so that a later count sees those of the test.
            server.TakeRequests();
        }

        void Read(int count)
        {
            batch.Use({{bookNo, heroNo, count}}, [](const DefaultResult&) {});
        }
        std::function<void(bool)> Count()
        {
            return [this](bool isOk) { ends.push_back(isOk); };
        }
        int CountRequests(std::string_view path)
        {
            const auto requests = server.TakeRequests();
            return int(std::ranges::count(requests, path, &TestServer::Request::path));
        }
        int GetBooks() const
        {
            // A stack that is used up disappears from the manager, so a missing book counts as 0.
            const auto book = items.FindItem(bookNo);
            return book ? book->stack : 0;
        }

        PlayerManager player;
        CharacterManager heroes;
        ItemManager items;
        std::shared_ptr<Character> hero;
        BookBatch batch;
        std::vector<bool> ends;
    };

    TEST_F(Growth, IsTakenBackWhenTheServerRefusesIt)
    {
        Read(3);
        // After three books 7 are left, and 5 more make 12. Taking back has to return the 15 that
        // were used, not restore the 10 from the start, and must bring the vanished item back as
        // well.
        items.FindItem(bookNo)->stack += 5;    // a letter brought them
        Read(12);                              // the last one: the item is gone
        EXPECT_GT(hero->lv + hero->exp, 0);
        EXPECT_EQ(GetBooks(), 0);
        server.AddAnswer("/item/use", {.code = ErrorCode::InvalidValue});
        batch.Send(Count());
        EXPECT_TRUE(GrowthBatch::IsUnderWay());
        ASSERT_TRUE(RunUntil([&] { return !ends.empty(); }));
        EXPECT_EQ(ends, std::vector{false});
        EXPECT_EQ(hero->lv + hero->exp, 0);
        EXPECT_EQ(GetBooks(), 15);
        EXPECT_EQ(screens.boxes.size(), 1u);
        EXPECT_FALSE(GrowthBatch::IsUnderWay());
    }

    TEST_F(Growth, SurvivesALostAnswerAndAnExpiredSessionAndIsSentAsOne)
    {
        Read(2);
        Read(1);
        // The two queued errors are used up first, then the standing answer below applies.
        server.AddAnswer("/item/use", {.code = ErrorCode::SessionExpired});
        server.AddAnswer("/item/use", {.code = ErrorCode::RetryRequest});
        server.SetAnswer("/item/use", {.resp = R"({"changed":{"characters":[{"charNo":501,"exp":{"now":42}}],
            "stackItems":[{"itemNo":77,"stack":{"delta":-3,"now":7}}]}})"});
        {
            // The batch is moved into a local that dies right after Send, while the answer is
            // still to come. Whatever the answer needs must therefore outlive the batch.
            BookBatch ofAPage = std::exchange(batch, {});
            ofAPage.Send(Count());
        }    // the page has gone
        ASSERT_TRUE(RunUntil([&] { return !ends.empty(); }));
        EXPECT_EQ(ends, std::vector{true});
        // The server's word replaces what was shown in advance, even where the two differ.
        EXPECT_EQ(hero->exp, 42);
        EXPECT_EQ(GetBooks(), 7);
        // Both readings travel in one request, which is tried three times: expired session, retry,
        // success.
        EXPECT_EQ(CountRequests("/item/use"), 3);
    }

    TEST_F(Growth, OfSkillsIsTakenBackToo)
    {
        hero->lv = 9;
        hero->skillLvs.at(0) = 2;
        SkillBatch skills;
        // Skill 0 goes from 2 to 5 at once, and the prices add up to 700. The refusal has to undo
        // both skills and also forget the gold.
        skills.Raise(heroNo, 0, 3, 600);
        skills.Raise(heroNo, 1, 1, 100);
        EXPECT_EQ(hero->skillLvs[0], 5);
        EXPECT_EQ(skills.GetGold(), 700);
        server.AddAnswer("/character/skillup", {.code = ErrorCode::NotEnoughMoney});
        skills.Send(Count());
        ASSERT_TRUE(RunUntil([&] { return !ends.empty(); }));
        EXPECT_EQ(ends, std::vector{false});
        EXPECT_EQ(hero->skillLvs[0], 2);
        EXPECT_EQ(hero->skillLvs[1], 0);
        EXPECT_EQ(skills.GetGold(), 0);
    }
}
