/*
 * Disturbs running battles with random orders and checks that they still finish without errors.
 * PlayUntil asks its condition over and over, and there MaybeOrder now and then picks one of the
 * orders and the actors it concerns. Some orders also step the battle themselves while it is held
 * or frozen. All draws of a run, the party included, come from one generator, so the seed printed
 * by a failure brings back the same sequence.
 */
#include "Logic/Battle/BattleCommands.h"
#include "tests/Logic/Battle/ShownBattle.h"

#include <gtest/gtest.h>
#include <random>

namespace {
    // A player who taps everywhere, changes his mind, pauses and goes on.
    class RestlessPlayer {
    public:
        // This generator treats a seed of 0 like 1, so without the added one the first two runs
        // would draw the same numbers.
        RestlessPlayer(DemoBattle& battle, int seed) : _battle(battle), _dice(unsigned(seed + 1)) {}

        void MaybeOrder()
        {
            constexpr int oneIn = 15;
            // The test for actors comes first because Anybody cannot draw from an empty list.
            // After that, one call in 15 on average leads to an order.
            if (_battle.simul->GetAllActors().empty() || Draw(oneIn) != 0)
                return;
            using Order = void (RestlessPlayer::*)();
            constexpr Order orders[] = {&RestlessPlayer::Move, &RestlessPlayer::Follow, &RestlessPlayer::Attack,
                &RestlessPlayer::UseSkill, &RestlessPlayer::Tactics, &RestlessPlayer::SwitchAutoSkill, &RestlessPlayer::Hold,
                &RestlessPlayer::Freeze, &RestlessPlayer::Talk};
            (this->*orders[Draw(int(std::size(orders)))])();
        }
        // Gives 0 to cnt - 1, so cnt has to be above 0.
        int Draw(int cnt) { return int(_dice() % unsigned(cnt)); }

    private:
        GameLogicInternal::BattleSimulator& Simul() { return *_battle.simul; }
        GameLogicInternal::Actor& Anybody()
        {
            // Both teams are in this list, so enemies are given orders too.
            const auto& actors = Simul().GetAllActors();
            return *actors[size_t(Draw(int(actors.size())))];
        }
        Vec3 NearBy(const GameLogicInternal::Actor& actor)
        {
            // Up to 4 units off in x and in z, in whole steps. The braces fix the order of the two
            // draws, which keeps a seed repeatable.
            return actor._position + Vec3{float(Draw(9) - 4), 0, float(Draw(9) - 4)};
        }
        void Wait(int maxSteps)
        {
            // Takes 0 to maxSteps - 1 steps, so an order may also be taken back at once.
            for (int i = Draw(maxSteps); i > 0; i--)
                _battle.Step();
        }

        void Move()
        {
            const auto& actor = Anybody();
            CmdSetMovePos move;
            move.actorId = actor._actorId;
            move.goalType = MoveGoalType::Position;
            move.goalPos = NearBy(actor);
            move.byUserClick = Draw(2);
            Simul().GiveCommand(move);
        }
        void Follow()
        {
            CmdSetMovePos move;
            move.actorId = Anybody()._actorId;
            move.goalType = MoveGoalType::Actor;
            // Drawn separately from the one who follows, so an actor may be told to follow
            // himself. Attack and Tactics can hit on the same actor twice in the same way.
            move.goalActor = &Anybody();
            Simul().GiveCommand(move);
        }
        void Attack()
        {
            CmdSetAttackTarget attack;
            attack.actorId = Anybody()._actorId;
            attack.targetId = Anybody()._actorId;
            attack.stopMoveFirst = attack.byUserInput = true;
            Simul().GiveCommand(attack);
        }
        void UseSkill()
        {
            CmdReserveSkill reserve;
            // Parties have four heroes, so index 4 asks for somebody who is not there.
            reserve.partyIdx = Draw(5);
            reserve.skillIdx = Draw(3);
            Simul().GiveCommand(reserve);
            Anybody().SetSkillReservation(Draw(2));
        }
        void Tactics()
        {
            // Goals and targets are gathered between Prepare and Apply, and take effect with the
            // latter.
            Simul().PrepareTacticData();
            auto& actor = Anybody();
            Simul().SetTacticGoalPos(actor, NearBy(actor));
            Simul().SetTacticAttackTarget(actor, &Anybody());
            Simul().ApplyTacticData();
        }
        void SwitchAutoSkill()
        {
            Simul().SetAutoSkillMode(!Simul().IsAutoSkillMode());
            Simul().TurnOffAllySkillReservations();
        }
        void Hold()
        {
            // The same flag has to be lifted again, since a battle goes on only when none of its
            // holds is left.
            Simul().HoldBattle(BattleHoldFlags::DevTool);
            Wait(40);
            Simul().ResumeBattle(BattleHoldFlags::DevTool);
        }
        void Freeze()
        {
            Simul().StopPlayback();
            Wait(10);
            Simul().ResumePlayback();
        }
        void Talk()
        {
            auto& actor = Anybody();
            Simul().OnActorDialog(&actor, true);
            Wait(10);
            Simul().OnActorDialog(&actor, false);
        }

        DemoBattle& _battle;
        std::minstd_rand _dice;
    };

    TEST(DemoBattles, ComeToAnEndWhateverThePlayerOrders)
    {
        constexpr int stages[] = {20101, 20601, 11101, 500401};
        constexpr int heroes[] = {110015, 120015, 120024, 130055, 130015, 210015, 220035, 230035, 240015, 420015, 440015};
        for (int seed = 0; seed < 100; seed++) {
            // Seed 27, for example, plays the stage at index 3, 500401, with heroes of level 5 + 7
            // = 12.
            ShownBattle battle(stages[seed % 4], 5 + seed % 20);
            RestlessPlayer player(battle, seed);
            battle.seed = seed;
            // Drawn before the battle starts. The same hero may come up more than once.
            for (int& heroId : battle.heroIds)
                heroId = heroes[player.Draw(int(std::size(heroes)))];
            EXPECT_TRUE(battle.PlayUntil([&] {
                // The order is given before the state is read, so a battle that ends during the
                // order's own steps is noticed right away.
                player.MaybeOrder();
                return battle.simul->GetState() == BattleState::BattleFinished2;
            })) << seed;
            EXPECT_EQ(battle.GetErrors(), std::vector<std::string>()) << seed;
        }
    }
}
