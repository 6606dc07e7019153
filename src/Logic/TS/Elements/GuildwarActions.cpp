/*
 * Fills the enemy rounds of a guild war from one another and puts off the spawn of a later round.
 * TsaCharacterCopy and TsaCharacterMove share one path, which works on the server's players if
 * there are any and otherwise on the actor definitions of the scenario's forces. The random
 * choices go through BattleRandom. DelaySpawn2REnemy marks enemies as delayed, and
 * CountDelayedEnemies later counts those of the present round that are still to come.
 */
#include "Entity/ArenaBattlePlayer.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/TS/Elements/Elements.h"
#include "Logic/TS/SecondRound.h"

#include <algorithm>

// Actions that deal the enemies of a guild war out anew before they appear. Their rounds count from 1.
namespace TS {

    // One of the round's enemies, drawn at random, takes all free places of the other round.
    static void CopyOrMoveActorDefOverRound(ScenarioSystem& scenario, int from, int to, bool isCopy)
    {
        // Both indices count from 0 here, since the caller has already taken 1 off the rounds.
        const Force* const source = scenario.FindSpawnEnemyForceForRound(from);
        Force* const target = scenario.FindSpawnEnemyForceForRound(to);
        if (!source || !target)
            return;
        // The list shares its pointers with the source force, so switching the chosen one off
        // below takes it out of the source round itself.
        std::vector<std::shared_ptr<ActorDef>> enabled;
        std::ranges::copy_if(source->actorDefs, std::back_inserter(enabled), &ActorDef::enabled);
        if (enabled.empty())
            return;
        const auto chosen = enabled[BattleRandom::GetInt(int(enabled.size()))];
        if (!isCopy)
            chosen->enabled = false;
        // The copy is taken before any place is written. If both rounds were the same force, the
        // loop could otherwise overwrite the enemy it is copying.
        const ActorDef enemy = chosen->Clone();
        for (const auto& place : target->actorDefs) {
            if (place->enabled)
                continue;
            // Position, goal and delay belong to the place and are kept; the rest comes from the
            // chosen enemy. After a move that enemy is already disabled, so enabled has to be set
            // again.
            ActorDef clone = enemy.Clone();
            clone.spawnPos = place->spawnPos;
            clone.goalPos = place->goalPos;
            clone.delayTime = place->delayTime;
            clone.enabled = true;
            clone.force = target;
            *place = clone;
        }
    }

    // The server may have sent a player for each round: then his heroes go over.
    static void CopyOrMoveHeroes(GuildwarBattleCtx& ctx, int cnt, int from, int to, bool isCopy)
    {
        const auto& players = ctx.customEnemiesFromServer;
        // A round outside the list and a round with a null player both count as missing, so the
        // pointers can be followed after this test.
        const auto hasRound = [&](int round) { return round >= 0 && round < int(players.size()) && players[round]; };
        if (!hasRound(from) || !hasRound(to))
            return QvDebug::Error(LogCat::Scenario, "There is no enemy player in the rounds of a copy or move.");
        ArenaBattlePlayer &source = *players[from], &target = *players[to];
        source.GetCharacters();    // they know where their gear is before they go
        // This is a copy of the list, so dropping nulls and shuffling leave the source's own order
        // alone. A player without a list gives an empty one.
        auto heroes = source.characters.value_or(ArenaBattlePlayer::Characters{});
        std::erase(heroes, nullptr);
        // Each hero changes places with himself or a later one. The first cnt entries are then a
        // random draw in which no entry is taken twice.
        for (size_t i = 0; i < heroes.size(); i++)
            std::swap(heroes[i], heroes[BattleRandom::GetInt(int(i), int(heroes.size()))]);
        // The count is kept between 0 and the heroes there are: 5 out of 3 gives 3, and -1 gives
        // none.
        heroes.resize(std::min(heroes.size(), size_t(std::max(0, cnt))));
        for (const auto& hero : heroes)
            target.AddCharacter(hero);
        if (!isCopy)
            for (const auto& hero : heroes)
                source.RemoveCharacter(hero);
        // The battle's own player infos are built anew from the changed players, or it would go on
        // with the old line-ups. The shorter list sets the limit.
        for (size_t i = 0; i < std::min(ctx.customEnemies.size(), players.size()); i++)
            if (players[i]) {
                ctx.customEnemies[i] = std::make_shared<BattlePlayerInfo>();
                ctx.customEnemies[i]->InitWith(*BattleSimulator::Get().ports.heroes, *players[i]);
            }
    }

    struct TsaCharacterCopy : ActionOf<ActionType::CharacterCopy> {
        int randomChrCount = 1, fromRound = 2, toRound = 1;
        FIELDS_ON(TsaCharacterCopy, Action, randomChrCount, fromRound, toRound)
        void DoAction() override { CopyOrMove(true); }

    protected:
        void CopyOrMove(bool isCopy)
        {
            GuildwarBattleCtx* const ctx = Simul().GetGuildwarContext();
            if (!ctx)
                return;
            // This is tested before 1 is taken off, so that round 0 cannot become index -1.
            if (fromRound < 1 || toRound < 1)
                return QvDebug::Error(LogCat::Scenario, "Enemies go from round 1 or a later one to another.");
            if (!ctx->customEnemiesFromServer.empty())
                return CopyOrMoveHeroes(*ctx, randomChrCount, fromRound - 1, toRound - 1, isCopy);
            // This caps the number of passes, however large the count in the scenario is. A count
            // of 0 or less makes no pass.
            constexpr int most = 100;
            for (int i = 0; i < std::min(randomChrCount, most); i++)
                CopyOrMoveActorDefOverRound(Scenario(), fromRound - 1, toRound - 1, isCopy);
        }
    };
    // It inherits the fields and their defaults, so the constructor has to replace the action type
    // that came with the copy.
    struct TsaCharacterMove : TsaCharacterCopy {
        TsaCharacterMove() { actionType = ActionType::CharacterMove; }
        void DoAction() override { CopyOrMove(false); }
    };

    void DelaySpawn2REnemy(ScenarioSystem& scenario, float delay)
    {
        constexpr size_t third = 2;    // the party and the first round come before it
        if (scenario._forces.size() <= third)
            return;
        scenario._forces[third]->spawnMoment = ActorSpawnMoment::None;
        for (const auto& actorDef : scenario._forces[third]->actorDefs) {
            // The delay is added to the one already there: 3 seconds and a delay of 5 give 8, and
            // a second run gives 13.
            actorDef->delayTime += delay;
            actorDef->isDelayedSpawn = true;
        }
    }

    int CountDelayedEnemies(const ScenarioSystem& scenario)
    {
        const BattleSimulator& simul = *BattleSimulator::Instance;
        // With several waves the wave index stands for the round. It is compared with
        // spawnRoundId, so both must count the same way.
        const int round = simul.GetWaveCnt() > 1 ? simul.GetWaveIdx() : simul.GetRoundIdx();
        const auto isToCome = [](const auto& def) { return def->isDelayedSpawn && def->enabled && !def->autoSpawned; };
        int cnt = 0;
        for (const auto& force : scenario._forces)
            if (force->team == TeamType::Enemy && int(force->spawnRoundId) == round)
                cnt += int(std::ranges::count_if(force->actorDefs, isToCome));
        return cnt;
    }

    struct TsaDelaySpawn2REnemy : ActionOf<ActionType::DelaySpawn2REnemy> {
        float delayTime = 0;
        FIELDS_ON(TsaDelaySpawn2REnemy, Action, delayTime)
        void DoAction() override
        {
            if (Simul().GetGuildwarContext())
                TS::DelaySpawn2REnemy(Scenario(), delayTime);
        }
    };

    void AddGuildwarActions(KindList& kinds) { kinds.Add<TsaCharacterCopy, TsaCharacterMove, TsaDelaySpawn2REnemy>(); }

}
