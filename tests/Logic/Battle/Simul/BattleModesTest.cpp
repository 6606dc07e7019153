/*
 * Fights the battles of special modes: arena, raid, guild war and lost tower. Each mode gets its
 * own context in ctx before the battle starts, with opponents, buffs or the HP of a boss. For
 * bosses whose HP is kept elsewhere, BossBattle plays the server: it receives damage reports
 * through ports.requests, subtracts them from serverHp and answers later out of Step. The tests
 * compare this number with the boss on the field, or the hashes of whole fights with each other.
 */
#include "DB/CharacterDef.h"
#include "Entity/CombatLog.h"
#include "Entity/GuildwarChange.h"
#include "Entity/Ranking.h"
#include "Logic/TS/ScenarioSystem.h"
#include "Logic/TS/SecondRound.h"
#include "Net/ErrorCode.h"
#include "tests/Logic/Battle/DemoBattle.h"

#include <gtest/gtest.h>

namespace {
    using GameLogicInternal::Actor;
    using GameLogicInternal::BattleSimulator;
    using Lines = std::vector<std::string>;
    constexpr int arenaStage = 1000100, raidStage = 2000101, guildwarStage = 3000101, towerStage = 4000101;

    std::shared_ptr<BattlePlayerInfo> MakeOpponent(const std::vector<int>& charIds, int lv)
    {
        const auto player = std::make_shared<BattlePlayerInfo>();
        // An id of 0 becomes an empty place rather than being skipped, so the others keep their
        // positions: {210013, 0, 230013} gives three entries with null in the middle.
        for (const int charId : charIds)
            player->chars.push_back(charId ? std::make_shared<BattleCharacterInfo>(DemoBattle::MakeHero(charId, lv)) : nullptr);
        return player;
    }

    // ---- Arena ----

    class ArenaBattle : public DemoBattle {
    public:
        // Only the opponents get this level; the own party keeps the default. At 5 they are
        // beaten, at 60 they win.
        explicit ArenaBattle(int enemyLv) : DemoBattle(arenaStage)
        {
            ctx->arenaCtx = std::make_shared<ArenaBattleCtx>();
            ctx->arenaCtx->enemyUid = 77;
            ctx->arenaCtx->customEnemy = {MakeOpponent({210013, 220013, 240013}, enemyLv)};
        }
    };

    TEST(BattleModes, AnotherPlayersPartyIsBeatenInTheArena)
    {
        ArenaBattle battle(5);
        EXPECT_EQ(battle.Fight(), VictoryType::Win);
        EXPECT_EQ(battle.simul->GetEnemyPartyMemberCnt(), 3);
        EXPECT_EQ(battle.simul->GetDeadPartyActorCount(TeamType::Enemy), 3);
        // The log is there after a victory and names the opponent by the enemyUid of the context.
        // The lost battle below has none.
        ASSERT_TRUE(battle.ctx->combatLog);
        EXPECT_EQ(battle.ctx->combatLog->taPlayerNo, 77);
        EXPECT_GT(battle.ctx->allyPartyDmgs[1], 0);
        EXPECT_GT(battle.ctx->enemyPartyDmgs[1], 0);
        EXPECT_EQ(battle.GetErrors(), Lines());
    }

    TEST(BattleModes, AnotherPlayersPartyWinsInTheArena)
    {
        ArenaBattle battle(60);
        EXPECT_EQ(battle.Fight(), VictoryType::Lose);
        EXPECT_FALSE(battle.ctx->combatLog);
    }

    // ---- Bosses whose HP the server keeps ----

    // Answers a report after half a second.
    class BossBattle : public DemoBattle, public IBattleRequests {
    public:
        // Set in the constructor, so that the battle finds its requests answered from the start.
        BossBattle(int stageId, int heroLv) : DemoBattle(stageId, heroLv) { ports.requests = this; }

        int64_t serverHp = 100'000;
        std::vector<int64_t> reports;
        int error = 0;

        void SendRaidDamage(const RaidContext&, int64_t damage, std::function<void(const RaidReply&)> onDone,
            std::function<bool(int)> onError) override
        {
            reports.push_back(damage);
            // The damage counts on the server at once, though the answer comes later.
            serverHp -= damage;
            // The callbacks and the damage are copied, but error and serverHp are read through
            // this when the answer is given. A test can therefore still change both while the
            // answer is on its way. There is room for one answer, so a second report before it
            // would replace the first.
            _answer = [=, this] { error ? void(onError(error)) : onDone({serverHp, {}}); };
            _answerTime = simul->GetTime() + 0.5f;
        }
        void SendGuildwarDamage(const GuildwarBattleCtx&, int64_t damage,
            std::function<void(const GuildwarSpotDataChange*)> onDone, std::function<bool(int)> onError) override
        {
            // Shares the bookkeeping and the delay of the raid and only translates the answer.
            SendRaidDamage(
                {}, damage,
                [=, this](const RaidReply&) {
                    GuildwarSpotDataChange change{.occupationCount = 4};
                    // HP is sent for each team. The entry of team 1 is there to be passed over, as
                    // SpotBattle fights for team 2.
                    change.hps = std::vector<GuildwarSpotHpChange>{{1, 5}, {2, serverHp}};
                    // The change lives in this lambda, so the pointer is good only during the
                    // call.
                    onDone(&change);
                },
                onError);
        }
        void Step() override
        {
            DemoBattle::Step();
            // The answer is taken out before it is called. A callback that sends the next report
            // fills _answer anew, and clearing it afterwards would lose that report's answer.
            if (_answer && simul->GetTime() >= _answerTime)
                std::exchange(_answer, {})();
        }

    private:
        std::function<void()> _answer;
        float _answerTime = 0;
    };

    TEST(BattleModes, DamageToTheRaidBossIsReportedUntilTheServerSaysThatItHasFallen)
    {
        BossBattle battle(raidStage, 10);
        battle.ctx->raidCtx = std::make_shared<RaidContext>();
        battle.ctx->raidCtx->bossLv = 5;
        // The same number as serverHp, so that both sides start out even.
        battle.ctx->raidCtx->maxHp = battle.ctx->raidCtx->currHp = 100'000;
        ASSERT_TRUE(battle.PlayUntil([&] { return battle.reports.size() == 3; }, 60));
        const auto* const boss = battle.simul->FindActorByActorNo(1);
        ASSERT_TRUE(boss);
        EXPECT_EQ(boss->_lv0, 5);
        // Reports come 3 seconds apart, and waiting for an answer adds to that. Up to the third
        // report there are three such spans and two answers of half a second: 9 + 1 = 10.
        EXPECT_NEAR(battle.simul->GetPlayTime(), 3 * 3 + 2 * 0.5f, 0.2f);
        // The boss has already lost what is not yet reported. If 3000 of the 100,000 were reported
        // and 500 more dealt, he has 96,500, and with the 500 that makes the server's 97,000.
        EXPECT_EQ(battle.serverHp, boss->hp + battle.ctx->raidCtx->tempAccumDmg);

        // Set while the third report waits for its answer, so that one comes back as an error. It
        // has to end the battle as a win, without a fourth report.
        battle.error = ErrorCode::ERROR_WORLD_RAID_ALREADY_BOSS_DIE;
        EXPECT_EQ(battle.Fight(), VictoryType::Win);
        EXPECT_EQ(battle.reports.size(), 3);
        EXPECT_EQ(battle.GetErrors(), Lines());
    }

    class SpotBattle : public BossBattle {
    public:
        SpotBattle() : BossBattle(guildwarStage, 30)
        {
            ctx->guildwarCtx = std::make_shared<GuildwarBattleCtx>();
            GuildwarBattleCtx& spot = *ctx->guildwarCtx;
            spot.spotId = 310;
            spot.occuCnt = 4;
            // Has to be the team under which SendGuildwarDamage sends serverHp.
            spot.myTeamIdx = 2;
            spot.bossLv = 10;
            spot.maxHp = spot.currHp = serverHp;
            spot.siegeAttackSheetId = 801001;
            // Two parties of defenders, met one after the other before the keeper of the spot. The
            // gap in the first one is intended.
            spot.customEnemies = {MakeOpponent({210013, 0, 230013}, 1), MakeOpponent({220013}, 1)};
            spot.battleBuffs = {{.buffType = GwarBattleBuffType::IncGiveDmg, .isAllyBuff = true, .buffVal = 20}};
        }
        // Null until the keeper has entered, which is why tests also use it as a condition to wait
        // for.
        Actor* FindBoss() { return simul->FindActorByActorNo(1); }
    };

    TEST(BattleModes, DefendersSiegeWeaponsAndBuffsComeToTheFightForASpot)
    {
        SpotBattle battle;
        ASSERT_TRUE(battle.PlayUntil([&] { return battle.simul->GetState() == BattleState::Combat; }));
        std::vector<int> charIds, damageRates;
        for (const Actor* actor : battle.simul->GetAllActors()) {
            charIds.push_back(actor->_charDef->id);
            damageRates.push_back(actor->_dmgFixedGiveMul);
        }
        // The empty place of the first defender is one of the spot's own guards.
        EXPECT_EQ(charIds, (std::vector{110013, 120013, 130013, 140013, 210013, 5105010, 230013}));
        // The buff of 20 arrives as 2000 on the four heroes. It is an ally buff, so the three
        // defenders stay at 0.
        EXPECT_EQ(damageRates, (std::vector{2000, 2000, 2000, 2000, 0, 0, 0}));
        EXPECT_EQ(battle.Fight(), VictoryType::Win);
        EXPECT_EQ(battle.GetErrors(), Lines());
    }

    TEST(BattleModes, DefendersWhoWereDelayedComeOnceAndNobodyLeavesBefore)
    {
        for (const float delay : {0.0f, 8.0f}) {
            SpotBattle battle;
            // Started by hand, because the scenario has to exist before its spawn can be delayed.
            battle.Start();
            TS::DelaySpawn2REnemy(static_cast<TS::ScenarioSystem&>(*battle.simul->_sss), delay);
            const auto cntDefenders = [&] {
                const auto& enemies = battle.simul->GetAllActorsForTeam(TeamType::Enemy);
                // 220013 is the only member of the second party, so this counts how often that
                // party has come.
                return std::ranges::count(enemies, 220013, [](const Actor* enemy) { return enemy->_charDef->id; });
            };
            ASSERT_TRUE(battle.PlayUntil([&] { return cntDefenders() > 0; }));
            EXPECT_EQ(battle.simul->GetRoundIdx(), 1);
            // With a delay of 8 the round has to last at least that long before the defender
            // appears; with 0 this holds at once.
            EXPECT_GE(battle.simul->GetStateTime(), delay);
            battle.PlayUntil([&] { return battle.simul->GetState() == BattleState::Combat; });
            // Counted again when the fight begins, as a delayed spawn must not be followed by the
            // regular one.
            EXPECT_EQ(cntDefenders(), 1);
            EXPECT_EQ(battle.Fight(), VictoryType::Win);
            EXPECT_EQ(battle.GetErrors(), Lines());
        }
    }

    TEST(BattleModes, TheKeeperOfASpotLosesWhatOthersHaveDealt)
    {
        SpotBattle battle;
        // One report is out and its answer still to come.
        ASSERT_TRUE(battle.PlayUntil([&] { return battle.reports.size() == 1 && battle.FindBoss(); }));
        // Others strike in the meantime. The pending answer reads serverHp only when it is given,
        // so it already carries this loss: after a report of 2000 it would say 91,000.
        battle.serverHp -= 7000;
        ASSERT_TRUE(battle.PlayUntil([&] { return battle.ctx->guildwarCtx->lastRecvHp == battle.serverHp; }));
        const Actor& keeper = *battle.FindBoss();
        EXPECT_EQ(battle.serverHp, keeper.hp + battle.ctx->guildwarCtx->tempAccumDmg);

        // The spot grows while it is fought for, and its keeper with it.
        GuildwarSpotDataChange growth{.occupationCount = 4};
        // Carries a new level but no HP, so the keeper goes to the full HP of his new level.
        growth.lv = IntChange{.now = 1};
        battle.simul->ApplyGuildwarSpotHpChange(growth, true);
        EXPECT_EQ(keeper._lv0, 28);
        EXPECT_EQ(keeper.maxHp, 450'000);
        EXPECT_EQ(keeper.hp, 450'000);
        // With level 1 the spot moves on from id 310 to 311.
        EXPECT_EQ(311, battle.ctx->guildwarCtx->spotId) << "the same kind of spot";

        // News that others have taken it fell the keeper.
        battle.simul->EndBattle(TS::SuccessType::Success, TS::EndScenarioPostOp::None, true);
        EXPECT_FALSE(keeper.IsAlive());
        EXPECT_EQ(battle.Fight(), VictoryType::Win);
        EXPECT_EQ(battle.GetErrors(), Lines());
    }

    TEST(BattleModes, AKeeperComesAsHisSpotHasGrownMeanwhile)
    {
        SpotBattle battle;
        ASSERT_TRUE(battle.PlayUntil([&] { return battle.simul->GetState() == BattleState::Combat; }));
        GuildwarSpotDataChange growth{.occupationCount = 4};
        growth.lv = IntChange{.now = 1};
        // The assignment inside the list lowers serverHp as well, so the news and the later
        // answers agree. Only the entry of team 2 concerns this battle.
        growth.hps = std::vector<GuildwarSpotHpChange>{{1, 5}, {2, battle.serverHp = 70'000}};
        // The keeper is not on the field yet, so the news has to be kept until he comes.
        battle.simul->ApplyGuildwarSpotHpChange(growth, true);
        ASSERT_TRUE(battle.PlayUntil([&] { return battle.FindBoss(); }));
        const Actor& keeper = *battle.FindBoss();
        EXPECT_EQ(keeper._lv0, 28);
        EXPECT_EQ(keeper.maxHp, 450'000);
        // Unlike in the test before, the news names the HP, so he comes with 70,000 of his
        // 450,000.
        EXPECT_EQ(keeper.hp, 70'000);
        // Waits for the first answer after the news, since only then has the server's number moved
        // on.
        ASSERT_TRUE(battle.PlayUntil([&] { return battle.ctx->guildwarCtx->lastRecvHp < 70'000; }));
        EXPECT_EQ(battle.serverHp, keeper.hp + battle.ctx->guildwarCtx->tempAccumDmg);
    }

    // Used on a spot it counts in the fight, whoever defends it, and stronger forms count more.
    TEST(BattleModes, EachTechnologyOfASpotChangesItsFight)
    {
        // Plays one fight and returns its hash. The fights differ in nothing but these arguments,
        // so different hashes show that the technology had an effect.
        const auto fight = [](int skillId, int techId, int strength, bool hasGarrison) {
            SpotBattle battle;
            GuildwarBattleCtx& spot = *battle.ctx->guildwarCtx;
            // Keeps the first party of defenders or none at all; then only the spot's own fighters
            // are left.
            spot.customEnemies.resize(hasGarrison ? 1 : 0);
            spot.gwarRoundSKills = {skillId};
            spot.battleBuffs = {{.buffType = GwarBattleBuffType::buffBySenario, .byTechId = techId, .buffVal = strength}};
            battle.Fight();
            EXPECT_EQ(battle.GetErrors(), Lines());
            return battle.hash;
        };
        constexpr struct {
            int skillId, techId;
            const char* name;
        } technologies[] = {
            {10, 2, "Scouting"}, {1, 3, "Taunt"}, {3, 4, "Raid"}, {12, 6, "War Drums"}, {5, 7, "Ambush"}, {7, 8, "Traps"}};
        for (const bool hasGarrison : {false, true}) {
            // The measure for the six technologies, taken anew for each kind of defence, because
            // the garrison changes the hash too.
            const uint64_t bare = fight(0, 0, 0, hasGarrison);
            for (const auto& [skillId, techId, name] : technologies) {
                const uint64_t weak = fight(skillId, techId, 1, hasGarrison);
                EXPECT_NE(bare, weak) << name;
                // The stronger form is compared with the weak one and not with the bare fight,
                // which would not show that strength matters.
                EXPECT_NE(weak, fight(skillId, techId, 3, hasGarrison)) << name;
            }
        }
    }

    // ---- Lost tower ----

    TEST(BattleModes, HeroesEnterTheNextFloorAsTheyLeftTheLastOne)
    {
        DemoBattle battle(towerStage);
        const auto tower = battle.ctx->lostTowerCtx = std::make_shared<LostTowerBattleCtx>();
        // Shares are given in ten-thousandths and by party position: the second hero enters with
        // 40 percent of his HP and 50 percent of his MP.
        tower->allyExternalBuffs[1]->hpPer = 4000;
        tower->allyExternalBuffs[1]->mpPer = 5000;
        tower->customEnemy = {MakeOpponent({210013, 220013}, 1)};
        const auto fallen = std::make_shared<BattleExternalBuff2>();
        // A share of 0 stands for one who fell earlier. He must not enter at all, so only the
        // second opponent is on the field.
        fallen->hpPer = 0;
        tower->customEnemy[0]->chars[0]->externalBuff = fallen;

        ASSERT_TRUE(battle.PlayUntil([&] { return battle.simul->GetState() == BattleState::Combat; }));
        const BattleSimulator& simul = *battle.simul;
        const Actor &fresh = *simul.FindAllyActorByIdx(0), &tired = *simul.FindAllyActorByIdx(1);
        // The first hero's buff was left as it was, and he has to start unhurt.
        EXPECT_EQ(fresh.hp, fresh.maxHp);
        // Whole-number arithmetic, which rounds down: 1234 HP would give 493.
        EXPECT_EQ(tired.hp, tired.maxHp * 4 / 10);
        EXPECT_EQ(tired.mp, tired._maxMp / 2);
        ASSERT_EQ(simul.GetTeamActorCount(TeamType::Enemy), 1);
        EXPECT_EQ(simul.GetAllActorsForTeam(TeamType::Enemy)[0]->_charDef->id, 220013);
        EXPECT_EQ(battle.Fight(), VictoryType::Win);
        EXPECT_EQ(battle.GetErrors(), Lines());
    }
}
