/*
 * Feeds the managers of heroes and parties what a server would send and checks what they make of
 * it. The fixture builds a status with two heroes and one party and hands it to the hero manager
 * in its constructor, so each test starts after a first login. The party manager is given no
 * status directly, yet the tests expect it to know that party. Later news comes as small changes
 * for a single hero, and most tests then look at the same hero object that they fetched before the
 * change. The last test goes through the test server and watches the order of the callbacks.
 */
#include "Logic/Hero/CharacterManager.h"
#include "DB/CharacterDB.h"
#include "Entity/GuildRentCharacter.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyManager.h"
#include "Protocol/HeroCommands.h"
#include "Protocol/PartyCommands.h"
#include "tests/Net/NetTest.h"

namespace {
    // A player whose server says that he has two heroes and a party.
    class ServersHeroes : public NetTest {
    protected:
        static constexpr int64_t bram = 501, tamsin = 502;

        ServersHeroes()
        {
            status->characterInventoryStatus = std::make_shared<CharacterInventoryStatus>();
            auto& inventory = *status->characterInventoryStatus;
            for (const auto& [charNo, charId] : {std::pair(bram, 110013), std::pair(tamsin, 120010)})
                inventory.characters.push_back(std::make_shared<Character>(CharacterUtil::MakeCharacter(charId, charNo)));
            // The party names 999, who is not in the inventory, so loading has to cope with a
            // member whom nobody can find.
            inventory.parties = {{.type = CharacterPartyType::Boss, .charNos = {bram, 999}, .leaderNo = bram}};
            heroes.OnPlayerStatus(status);
        }

        // Delivers a change for one hero. The list is optional and has to be created first; fill
        // then sets just the fields that the test is about, before the manager sees them.
        void Change(int64_t charNo, const std::function<void(CharacterChange&)>& fill)
        {
            UnifiedChanged changed;
            changed.characters.emplace().emplace_back().charNo = charNo;
            fill(changed.characters->back());
            heroes.OnUnifiedChanged(changed);
        }

        std::shared_ptr<PlayerStatus> status = std::make_shared<PlayerStatus>();
        CharacterManager heroes;
        PartyManager parties;
    };

    TEST_F(ServersHeroes, AreNotDoubledByAnotherLogin)
    {
        // The constructor has delivered this status once already. If a login appended its heroes,
        // the count would now be 4 instead of 2.
        heroes.OnPlayerStatus(status);
        EXPECT_EQ(heroes.GetCharacterCnt(), 2);
        EXPECT_EQ(parties.GetTotalPartyCount(), 1);
        EXPECT_EQ(parties.FindPartyForChar(bram, {})->type, CharacterPartyType::Boss);
        // The second argument lists party types to leave out. With Boss left out, no other party
        // holds this hero.
        EXPECT_EQ(parties.FindPartyForChar(bram, {CharacterPartyType::Boss}), nullptr);
    }

    TEST_F(ServersHeroes, EvolveOneStepAtATimeAndKeepTheirFamily)
    {
        const auto hero = heroes.FindCharacter(bram);
        hero->skillLvs[0] = 7;
        // From 110013 the next step is 110014. A jump to 110015 is ignored and leaves the hero as
        // he was, so the single step below still works.
        Change(bram, [](CharacterChange& change) { change.charId = IntChange{110015}; });    // two steps
        EXPECT_EQ(hero->charId, 110013);
        Change(bram, [](CharacterChange& change) { change.charId = IntChange{110014}; });
        // The cached definition has to follow the new charId, or it would still describe 110013.
        EXPECT_EQ(hero->charDefCache()->id, 110014);
        EXPECT_EQ(hero->skillLvs[0], 7);
        EXPECT_EQ(heroes.FindCharacterByCharId(110013), nullptr);
        // At 110014 the hero answers for the lower stage 110013, but not for 110015, which he has
        // not reached. The exact search above no longer finds him under 110013.
        EXPECT_EQ(heroes.FindCharacterByCharIdOrUpperRarity(110013), hero);
        EXPECT_EQ(heroes.FindCharacterByCharIdOrUpperRarity(110015), nullptr);
    }

    TEST_F(ServersHeroes, SurviveChangesThatMakeNoSense)
    {
        const auto hero = heroes.FindCharacter(bram);
        const auto skills = hero->skillLvs;
        // A hero number of 0, or an unknown number without a charId, must not create a hero.
        // Number 900 in the next test brings both and does become one.
        Change(0, [](CharacterChange& change) { change.charId = IntChange{130010}; });
        Change(777, [](CharacterChange& change) { change.lv = IntChangeDelta(1, 1); });
        EXPECT_EQ(heroes.GetCharacterCnt(), 2);
        // The bad places -1, 99 and 16 are dropped singly. The rest of the same change still
        // counts: slot 4 gets 77 and the level becomes 3.
        Change(bram, [](CharacterChange& change) {
            change.skillLv = {{-1, 5}, {99, 5}};
            change.equipItems = {{16, 5}, {4, 77}};
            change.lv = IntChangeDelta(3, 3);
        });
        EXPECT_EQ(hero->skillLvs, skills);
        EXPECT_EQ(hero->equipItems[4], 77);
        EXPECT_EQ(hero->lv, 3);
        EXPECT_GT(CharacterUtil::GetTotalPower(*hero), 0) << "an item that is gone does no harm";
    }

    TEST_F(ServersHeroes, AddStrengthToTheirFriends)
    {
        const auto hero = heroes.FindCharacter(bram);
        EXPECT_EQ(hero->synergyPower(), 0);
        // Number 900 is new, so this change adds a hero. The synergy was already asked for above
        // and was 0; that result must not linger once a friend arrives.
        Change(900, [](CharacterChange& change) {    // Mirabel, whom Bram likes from the start
            change.charId = IntChange{130052};
            change.lv = IntChangeDelta(4, 4);
        });
        EXPECT_EQ(heroes.FindCharacter(900)->lv, 4);
        EXPECT_EQ(hero->synergyBuffs(), (std::vector<ItemOptTypeAndVal>{{int(ItemOptType::Hp), 180}}));
        EXPECT_EQ(hero->synergyPower(), 3);
    }

    TEST_F(ServersHeroes, MayFollowARentedLeaderWhomTheServerDoesNotKnow)
    {
        heroes.AddRentCharacter({.charNo = 3000, .charId = 210010, .lv = 9, .power = 4321});
        EXPECT_EQ(CharacterUtil::GetTotalPower(*heroes.GetCharacter(3000)), 4321);
        NetJoinParty2 command({.charNos = {bram, 3000}, .leaderNo = 3000});
        // The request goes out without a leader, because 3000 is a rented hero.
        EXPECT_EQ(command.param.leaderNo, 0);
        command.result.changed = std::make_shared<UnifiedChanged>();
        command.result.changed->parties = {{.charNos = {bram, 3000, 0, 0}}};
        // The answer names no leader either, so the command has to put 3000 back before the party
        // manager reads the change.
        command.PreprocessResult();
        parties.OnUnifiedChanged(*command.result.changed);
        EXPECT_EQ(parties.GetCurrParty().leaderNo, 3000);
    }

    // An error after which the client asks again is no answer yet.
    TEST_F(ServersHeroes, SayOnceHowTheirTrainingEnded)
    {
        ASSERT_TRUE(LogIn());
        std::vector<std::string> heard;
        const auto train = [&](TestServer::Answer answer) {
            heard.clear();
            server.AddAnswer("/character/skillup", std::move(answer));
            heroes.SendSkillLevelUp(
                bram, {{.idx = 0, .cnt = 1}}, [&] { heard.push_back("success"); },
                [&](bool isOk) { heard.push_back(isOk ? "end" : "failed"); },
                [&](const NetError& error) {
                    // Code 5 is settled here by discarding it. Other errors are left to the usual
                    // handling, which for RetryRequest means sending again.
                    const bool isRefused = error.code == 5;
                    heard.push_back(isRefused ? "refused" : "trouble");
                    return isRefused ? NetErrorResult::Discard : NetErrorResult::None;
                });
            // The callback with the flag comes last, after success or refusal, so it alone marks
            // the end.
            const auto hasEnded = [&] { return !heard.empty() && (heard.back() == "end" || heard.back() == "failed"); };
            EXPECT_TRUE(RunUntil(hasEnded));
            // Whether the error callback hears of the passing trouble is not at issue here, so it
            // is struck out before the lists are compared.
            std::erase(heard, "trouble");
        };
        train({.code = 5});
        EXPECT_EQ(heard, (std::vector<std::string>{"refused", "failed"}));
        train({.code = ErrorCode::RetryRequest});
        EXPECT_EQ(heard, (std::vector<std::string>{"success", "end"}));
    }
}
