/*
 * Plays battles up to a certain moment, interferes and checks how they go on and end. The fixture
 * is itself the battle: a test first changes ctx, heroLv or heroIds, which shape the battle at its
 * start, then gets to the moment it needs with PlayToCombat or PlayUntil. From then on simul
 * exists and can be held, cancelled or given orders, and Fight plays whatever is left. The drops
 * are checked with a battle class of their own, which collects what falls.
 */
#include "DB/CharacterDef.h"
#include "Entity/DropItem.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "tests/Logic/Battle/DemoBattle.h"

#include <gtest/gtest.h>

namespace {
    using GameLogicInternal::Actor;
    using Lines = std::vector<std::string>;
    constexpr int plainStage = 20101, roomsStage = 20601, bossStage = 21101;

    class BattleFlow : public testing::Test, public DemoBattle {
    protected:
        BattleFlow() : DemoBattle(plainStage) {}
        // Checks the errors once for all tests of this fixture, while the battle in the base class
        // still exists.
        ~BattleFlow() override { EXPECT_EQ(GetErrors(), Lines()); }

        void SetStage(int stageId) { ctx->stageId = StageId(stageId); }
        bool PlayToCombat(int round = 0)
        {
            // The state alone would not do, since a stage with rooms comes to Combat in each of
            // them. Rounds count from 0, so round 1 is the second fight.
            return PlayUntil([=, this] { return simul->GetState() == BattleState::Combat && simul->GetRoundIdx() == round; });
        }
        void ShowInstantError(const std::string& text, float) override { notice = text; }
        // Looked up anew at each call, because a hero who is called back is another actor than the
        // one who died. The slot has to be filled, as the result is dereferenced unchecked.
        Actor& Hero(int slotIdx) { return *simul->GetActorByPartyIdx(TeamType::Ally, slotIdx); }
        Actor& Enemy(int idx = 0) { return *simul->GetAllActorsForTeam(TeamType::Enemy)[size_t(idx)]; }

        std::string notice;
    };

    TEST_F(BattleFlow, ABattleIsLostWhenItsTimeIsOver)
    {
        ctx->forceScenario = "Plain";    // has no limit of its own
        heroLv = 1;
        ctx->playTimeoutSec = 2;
        EXPECT_EQ(Fight(), VictoryType::Lose);
        EXPECT_FALSE(notice.empty());
        // The play time is kept in milliseconds: 2050 is the limit of 2 seconds and 50 more.
        EXPECT_NEAR(double(ctx->playTime), 2050, 2);
        // The limit in the context is a setting and must not be used up by the fight.
        EXPECT_EQ(ctx->playTimeoutSec, 2);
    }

    TEST_F(BattleFlow, AHeldBattleStandsStill)
    {
        ASSERT_TRUE(PlayToCombat());
        // A condition that never holds turns PlayUntil into plain playing for the given time.
        PlayUntil([] { return false; }, 1);
        simul->HoldBattle(BattleHoldFlags::Dialog);
        simul->HoldBattle(BattleHoldFlags::DevTool);
        // Lifts one of two holds. The battle has to stand still until the second is lifted too.
        simul->ResumeBattle(BattleHoldFlags::Dialog);
        const uint64_t before = hash;
        const float playTime = simul->GetPlayTime();
        PlayUntil([] { return false; }, 10);
        EXPECT_EQ(hash, before);
        // Compared exactly, since not even a fraction of a step may be added while the battle is
        // held.
        EXPECT_EQ(simul->GetPlayTime(), playTime);
        simul->ResumeBattle(BattleHoldFlags::DevTool);
        EXPECT_EQ(Fight(), VictoryType::Win);
    }

    TEST_F(BattleFlow, AHoldOnTheWayDelaysTheFightAndNobodyIsLeftBehind)
    {
        SetStage(roomsStage);
        // Stops between the first and the second room, when the heroes are on their way.
        ASSERT_TRUE(PlayUntil([this] { return simul->GetState() == BattleState::MoveRoom && simul->GetRoundIdx() == 1; }));
        PlayUntil([] { return false; }, 0.5f);
        simul->HoldBattle(BattleHoldFlags::Dialog);
        // Far longer than the way would take, so anything that counts this time as walking would
        // start the fight too early.
        PlayUntil([] { return false; }, 20);
        simul->ResumeBattle(BattleHoldFlags::Dialog);
        ASSERT_TRUE(PlayToCombat(1));
        for (int i = 0; i < 4; i++) {
            // Each slot has a stand of its own in the second room: the hero of slot 2 belongs at
            // MainStand2.
            const Vec3 stand = simul->FindBeacon(1, "MainStand" + std::to_string(i))->GetObject().GetPosition();
            EXPECT_LT((Hero(i)._position - stand).Flat().Length(), 1) << i;
        }
    }

    TEST_F(BattleFlow, ACancelledBattleHasNoWinner)
    {
        ASSERT_TRUE(PlayToCombat());
        simul->CancelBattle();
        EXPECT_EQ(simul->GetState(), BattleState::BattleFinished2);
        // Fight on a battle that is already over only hands back its result.
        EXPECT_EQ(Fight(), VictoryType::None);
        EXPECT_EQ(ctx->starCnt, 0);
    }

    TEST_F(BattleFlow, TheFallenCostStars)
    {
        heroLv = 60;
        ASSERT_TRUE(PlayToCombat());
        simul->FindAllyActorByIdx(2)->Kill();
        EXPECT_EQ(Fight(), VictoryType::Win);
        // One hero lost brings the 3 stars of a full party down to 2.
        EXPECT_EQ(ctx->starCnt, 2);
    }

    // ---- Coming back ----

    TEST_F(BattleFlow, AHeroIsCalledBackToItsParty)
    {
        SetStage(bossStage);
        heroIds = {110013, 120013, 130013, 240013};    // the last one calls the dead by their names
        ASSERT_TRUE(PlayToCombat());
        const int actorId = Hero(1)._actorId;
        // Set before the death, to see whether the cooldown goes on while the hero is away.
        Hero(1)._skillCoolManager->SetPreCoolTime(Hero(1).GetSkillDef(12001), 100);
        Hero(1).Kill();
        EXPECT_FALSE(simul->FindAllyActorByIdx(1));
        ASSERT_TRUE(PlayUntil([&] { return simul->FindAllyActorByIdx(1); }, 60));
        const Actor& hero = Hero(1);
        EXPECT_NE(hero._actorId, actorId);
        EXPECT_NEAR(double(hero.hp) / double(hero.maxHp), 0.432, 0.01);
        // What has gone from the 100 is the time since the death: if 88 remain, 12 have passed. A
        // cooldown that was reset or had stood still would fall outside the limits.
        const float dead = 100 - hero._skillCoolManager->GetRemainTime(12001);
        EXPECT_TRUE(dead > 1 && dead < 60) << dead;
        EXPECT_EQ(Fight(), VictoryType::Win);
        // A hero who is back at the end costs no star.
        EXPECT_EQ(ctx->starCnt, 3);
    }

    // ---- Orders ----

    TEST_F(BattleFlow, OrdersOfATacticalPauseAreCarriedOutAfterIt)
    {
        SetStage(bossStage);
        ASSERT_TRUE(PlayToCombat());
        PlayUntil([] { return false; }, 2);
        Actor &runner = Hero(0), &shooter = Hero(1), &target = Enemy(1);
        const Vec3 goal = runner._position + Vec3{-2.5f, 0, 0};
        // Goals and targets set after this are only plans. GetTacticData already shows them, but
        // the actors follow them once ApplyTacticData has been called.
        simul->PrepareTacticData();
        simul->SetTacticGoalPos(runner, goal);
        simul->SetTacticAttackTarget(shooter, &target);
        IActor* shown = nullptr;
        Vec3 shownGoal;
        simul->GetTacticData(runner, shown, shownGoal);
        EXPECT_EQ(shownGoal, goal);
        simul->ApplyTacticData();
        EXPECT_EQ(shooter.GetAttackTarget(), &target);
        EXPECT_TRUE(PlayUntil([&] { return (runner._position - goal).Length() < 0.3f; }, 3));
    }

    // ---- The guardian ----

    TEST_F(BattleFlow, TheGuardianStrikesOnceItsPowerIsFull)
    {
        SetStage(bossStage);
        ctx->isDemoBattle = true;    // brings a guardian of its own
        heroLv = 30;
        ASSERT_TRUE(PlayToCombat());
        // The command provides the guardian's skill, after which the power is at its full 1000.
        // Casting spends all of it.
        simul->OnTriggerCustomCmd("CreateTutorialGuardianSkill");
        EXPECT_EQ(simul->GetGuardianMP(), 1000);
        const int64_t before = Enemy().hp;
        simul->CastGuardianSkill(610010, 60, 0, 4001, {60, 60});
        EXPECT_EQ(simul->GetGuardianMP(), 0);
        // The blow does not land with the call, so the battle is given up to 2 seconds for it.
        PlayUntil([&] { return Enemy().hp < before / 2; }, 2);
        EXPECT_LT(Enemy().hp, before / 2);
        // The skill is cast by an actor of its own, who has to leave the field when it is done.
        EXPECT_TRUE(PlayUntil([&] { return !simul->FindActorByDebugName("PartySkillCaster"); }, 10));
    }

    // ---- Drops ----

    class Gatherer : public DemoBattle {
    public:
        using DemoBattle::DemoBattle;
        int goldCnt = 0;
        std::vector<int> boxes;
        void OnItemDropped(IActor&, const FieldDropBoxInfo& box, int totalCnt) override
        {
            // Gold is counted apart and is not part of totalCnt. After two boxes and one drop of
            // gold, boxes holds 2 entries and totalCnt has to be 2.
            goldCnt += box.isGoldDrop;
            if (!box.isGoldDrop)
                boxes.push_back(box.itemBoxType);
            EXPECT_EQ(totalCnt, int(boxes.size()));
        }
    };

    TEST(BattleDrops, EverythingThatTheServerHasDealtIsDropped)
    {
        Gatherer battle(plainStage);
        // Three items with the box types 1, 2 and 0 are dealt before the battle starts.
        battle.ctx->dropItemInfoes = std::make_shared<std::vector<DropItem>>(std::vector<DropItem>{{0, 1}, {0, 2}, {0, 0}});
        EXPECT_EQ(battle.Fight(), VictoryType::Win);
        // Sorted because the order in which the boxes fall does not matter here.
        std::ranges::sort(battle.boxes);
        EXPECT_EQ(battle.boxes, (std::vector{0, 1, 2}));
        EXPECT_EQ(battle.goldCnt, 1);
        // Like totalCnt this leaves the gold out: three boxes and one drop of gold make 3.
        EXPECT_EQ(battle.simul->GetDroppedItemCnt(), 3);
    }
}
