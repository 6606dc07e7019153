/*
 * Plays whole demo battles to their end and checks how they come out. Each test builds a battle
 * from a stage and a hero level, lets Fight play it and then reads the winner, the stars, the
 * error lines or the hash. Equal hashes stand for equal fights, which is how a battle is compared
 * with its own repetition and with one that is looked at. The last test plays each chosen skill
 * twice, at a low and at a high level, and compares the greatest value that its measure returned
 * in either battle.
 */
#include "tests/Logic/Battle/ShownBattle.h"

#include "DB/CharacterDB.h"
#include "DB/StageDB.h"

#include <gtest/gtest.h>
#include <set>

namespace {
    using Lines = std::vector<std::string>;

    TEST(DemoBattles, EveryStageIsWonByStrongHeroes)
    {
        for (const StageDef* stage : StageDB::Get().GetAllDefs()) {
            if (stage->stageLv > 60)
                continue;    // there it takes gear
            DemoBattle battle(stage->id, 60);
            EXPECT_EQ(battle.Fight(), VictoryType::Win) << stage->id;
            EXPECT_EQ(battle.ctx->starCnt, 3) << stage->id;
            // The lists are compared whole, so that a failure prints the error lines themselves
            // and not just their number.
            EXPECT_EQ(battle.GetErrors(), Lines()) << stage->id;
        }
    }

    TEST(DemoBattles, WeakHeroesFall)
    {
        // Heroes of level 1 on the stage where Trained sends heroes of level 59. Defeat must leave
        // no star and nobody of the party alive.
        DemoBattle battle(50501, 1);
        EXPECT_EQ(battle.Fight(), VictoryType::Lose);
        EXPECT_EQ(battle.ctx->starCnt, 0);
        EXPECT_EQ(battle.simul->GetAlivePartyActorCount(TeamType::Ally), 0);
        EXPECT_EQ(battle.GetErrors(), Lines());
    }

    template<class Battle> uint64_t GetHash(int stageId, int seed)
    {
        // The seed has to be set between construction and Fight, since Fight starts the battle if
        // that has not been done yet.
        Battle battle(stageId);
        battle.seed = seed;
        battle.Fight();
        return battle.hash;
    }

    TEST(DemoBattles, GoTheSameWayWhoeverLooksOn)
    {
        std::set<uint64_t> hashes;
        for (const int seed : {1, 2})
            for (const int stageId : {10401, 20601, 21101, 3000101}) {
                const uint64_t hash = GetHash<DemoBattle>(stageId, seed);
                EXPECT_EQ(hash, GetHash<DemoBattle>(stageId, seed)) << stageId;
                EXPECT_EQ(hash, GetHash<ShownBattle>(stageId, seed)) << stageId;
                hashes.insert(hash);
            }
        // Two seeds on four stages make 8 fights, and a set keeps equal hashes once. If the seed
        // or the stage did not reach the hash, fewer than 8 would be left.
        EXPECT_EQ(hashes.size(), 8);
    }

    // One skill of one hero at some level, all others at their first, and the most that ever came of them.
    struct Trained : DemoBattle {
        using Measure = int64_t (*)(const Actor& actor, int64_t lostHp);
        Trained(int heroId, int skillId, int skillLv, Measure measure)
            : DemoBattle(50501, 59),
              skillId(skillId),
              skillLv(skillLv),
              measure(measure)
        {
            // The hero under test takes the second place, and the other three are the same in each
            // case.
            heroIds = {110013, heroId, 120013, 140013};
        }
        const int skillId, skillLv;
        const Measure measure;
        int64_t most = 0;

        BattleCharacterInfo GetHero(int64_t charNo) const override
        {
            // The levels are matched to the skills by position, first skillIds and then
            // exSkillIds, and 0 is the first level. With skills {a, b} and one more skill c,
            // training b to 59 gives {0, 59, 0}. Heroes who do not have the skill get zeros only.
            BattleCharacterInfo info = DemoBattle::GetHero(charNo);
            const CharacterDef& hero = CharacterDB::Get().GetDef(info.charId);
            info.skillLvs.clear();
            for (const std::vector<int>* ids : {&hero.skillIds, &hero.exSkillIds})
                for (const int id : *ids)
                    info.skillLvs.push_back(id == skillId ? skillLv : 0);
            return info;
        }
        void Step() override
        {
            // States such as a bonus or a summoned actor's attack are read after each step. No
            // loss belongs to a step, so lostHp is 0 here and a measure of lost HP returns 0.
            DemoBattle::Step();
            for (const Actor* actor : simul->GetAllActors())
                most = std::max(most, measure(*actor, 0));
        }
        void OnGameMsg(const GameMsg& msg) override
        {
            DemoBattle::OnGameMsg(msg);
            // Only losses count, and they are passed on as positive numbers: a delta of -250 is
            // measured as 250.
            if (const auto* changed = msg.As<GMActorHPChanged>(); changed && changed->delta < 0)
                most = std::max(most, measure(static_cast<const Actor&>(*changed->actor), -changed->delta));
        }
    };

    // Those whose growth is no greater blow, healing or bonus of their hero's own.
    TEST(DemoBattles, SkillsThatDealNoDamageGrowToo)
    {
        using Actor = DemoBattle::Actor;
        // Each measure returns 0 as long as its effect or its summoned actor is not there, so a
        // result above 0 also proves that the skill was used. The lambdas capture nothing and can
        // therefore be stored as plain function pointers.
        static constexpr struct {
            int skillId, heroId;
            Trained::Measure measure;
        } cases[] = {
            {2033, 130015,
                [](const Actor& actor, int64_t) -> int64_t {
                    return actor.FindStatusEffectById(2033) ? actor.mpRes.ApplyStat(actor._mpResSecOrig, true) : 0;
                }},
            {13006, 130065,
                [](const Actor& actor, int64_t lostHp) -> int64_t { return actor.FindStatusEffectById(13006) ? lostHp : 0; }},
            {23003, 230035,
                [](const Actor& actor, int64_t) -> int64_t { return actor.GetCharDef().id == 5201010 ? actor.atk.live : 0; }},
            {31001, 310015,
                [](const Actor& actor, int64_t) -> int64_t { return actor.FindStatusEffectById(31001) ? actor._ccResist : 0; }},
            {42001, 420015,
                [](const Actor& actor, int64_t) -> int64_t { return actor.GetCharDef().id / 10 == 520201 ? actor.atk.live : 0; }},
        };
        for (const auto& [skillId, heroId, measure] : cases) {
            const auto play = [&](int skillLv) {
                Trained battle(heroId, skillId, skillLv, measure);
                // Start comes before Fight here because it hands out the object on which the auto
                // skill mode is switched on.
                battle.Start().SetAutoSkillMode(true);
                battle.Fight();
                EXPECT_EQ(battle.GetErrors(), Lines()) << skillId;
                return battle.most;
            };
            const int64_t first = play(0), last = play(59);
            // Checked apart from the growth: a skill that showed up only at the high level would
            // otherwise pass as one that has grown.
            EXPECT_GT(first, 0) << skillId << " was never seen";
            EXPECT_GT(last, first) << skillId;
        }
    }
}
