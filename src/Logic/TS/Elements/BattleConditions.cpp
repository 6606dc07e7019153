#include "Logic/Battle/ModeContexts.h"
#include "Logic/TS/Elements/Elements.h"

#include <algorithm>
#include <cmath>

// Questions about the battle: how far it has come, and what kind of battle it is.
namespace TS {

    // ---- Rooms, waves and times ----

    // A room or a wave by its number, or any with -1.
    static bool IsWanted(int wanted, int present) { return wanted == -1 || wanted == present; }

    struct TscRoomId : ConditionOf<ConditionType::RoomId> {
        int roomIdx = 0;    // counts the rooms entered so far: a room that comes again has another one
        FIELDS_ON(TscRoomId, Condition, roomIdx)
        bool DoTest() override { return IsWanted(roomIdx, Simul().GetRoundIdx()); }
    };
    struct TscWaveIdx : ConditionOf<ConditionType::WaveIdx> {
        int waveIdx = 0;
        FIELDS_ON(TscWaveIdx, Condition, waveIdx)
        bool DoTest() override { return IsWanted(waveIdx, Simul().GetWaveIdx()); }
    };
    struct TscFinalRoom : ConditionOf<ConditionType::FinalRoom> {
        bool mode = true;    // false: holds in all other rooms
        FIELDS_ON(TscFinalRoom, Condition, mode)
        bool DoTest() override { return mode == (Simul().GetRoundIdx() + 1 == Simul().GetRoundCnt()); }
    };
    struct TscFinalWave : ConditionOf<ConditionType::FinalWave> {
        bool mode = true;
        FIELDS_ON(TscFinalWave, Condition, mode)
        bool DoTest() override { return mode == (Simul().GetWaveIdx() + 1 == Simul().GetWaveCnt()); }
    };

    struct TscRoomTime : ConditionOf<ConditionType::RoomTime> {
        QuantityComp comp = QuantityComp::EqualOrMore;
        int val = 0;    // full seconds of fighting in this room
        FIELDS_ON(TscRoomTime, Condition, comp, val)
        bool DoTest() override { return TSUtil::Compare(int(Simul().GetRoomTime()), comp, val); }
    };
    struct TscRemainPlayTime : ConditionOf<ConditionType::RemainPlayTime> {
        QuantityComp comp{};
        int num = 0;    // seconds, begun ones count; 0 in a battle without limit
        FIELDS_ON(TscRemainPlayTime, Condition, comp, num)
        bool DoTest() override { return TSUtil::Compare(std::max(0, int(std::ceil(Simul().GetRemainPlayTime()))), comp, num); }
    };

    // ---- What battle it is ----

    struct TscBattleDifficulty : ConditionOf<ConditionType::BattleDifficulty> {
        int difficulty = 0;
        int comp = 0;                         // a QuantityComp2
        std::vector<std::string> captions;    // for authors
        FIELDS_ON(TscBattleDifficulty, Condition, difficulty, comp, captions)
        bool DoTest() override { return TSUtil::Compare(int(Simul().GetBattleDifficulty()), QuantityComp2(comp), difficulty); }
    };

    struct TscPartyMemberCount : ConditionOf<ConditionType::PartyMemberCount> {
        int teamType = int(TeamType::Ally);
        int countingCond = int(ActorCountingCondType::Alived);
        int cnt = 1;
        QuantityComp2 comp = QuantityComp2::EqualOrGreater;
        FIELDS_ON(TscPartyMemberCount, Condition, teamType, countingCond, cnt, comp)

        bool DoTest() override
        {
            const TeamType team = teamType == int(TeamType::Ally) ? TeamType::Ally : TeamType::Enemy;
            if (teamType != int(TeamType::None))
                return TSUtil::Compare(Count(team), comp, cnt);
            QvDebug::Error(LogCat::Scenario, "TscPartyMemberCount Not Support for TeamType:0");
            return false;
        }

    private:
        int Count(TeamType team) const
        {
            switch (ActorCountingCondType(countingCond)) {
            case ActorCountingCondType::Any:
                return team == TeamType::Ally ? Simul().GetAllyPartyMemberCnt() : Simul().GetEnemyPartyMemberCnt();
            case ActorCountingCondType::Alived: return Simul().GetAlivePartyActorCount(team);
            case ActorCountingCondType::Dead: return Simul().GetDeadPartyActorCount(team);
            default: return 0;
            }
        }
    };

    struct TscGuildWarSkill : ConditionOf<ConditionType::GuildWarSkill> {
        int guildWarSkillId = 1;
        int strength = 0;    // that the technology has at least
        FIELDS_ON(TscGuildWarSkill, Condition, guildWarSkillId, strength)
        bool DoTest() override
        {
            const GuildwarBattleCtx* const ctx = Simul().GetGuildwarContext();
            return ctx && std::ranges::count(ctx->gwarRoundSKills, guildWarSkillId) > 0
                && (strength == 0 || GetStrength(*ctx) >= strength);
        }
        bool IsCheckConditionWhenInit() const override { return true; }

        std::vector<EditValue> GetEditValues() const override
        {
            TsvIntNumber id;
            id.num = guildWarSkillId;
            return {"정복전 스킬 ID가 ", id, "이면"};
        }
        void SetEditValue(size_t index, const EditValue& value) override
        {
            if (const auto* const id = std::get_if<TsvIntNumber>(&value); id && index == 1)
                guildWarSkillId = int(id->num);
        }

    private:
        int GetStrength(const GuildwarBattleCtx& ctx) const
        {
            static constexpr int techs[] = {0, 3, 3, 4, 4, 7, 7, 8, 8, 1, 2, 5, 6};    // by skill
            int sum = 0;
            for (const GwarBattleBuff& buff : ctx.battleBuffs)
                if (size_t(guildWarSkillId) < std::size(techs) && buff.byTechId == techs[guildWarSkillId])
                    sum += buff.buffVal;
            return sum;
        }
    };

    // ---- Cut scenes ----

    struct TscCutScenePermitted : ConditionOf<ConditionType::CutScenePermitted> {
        bool state = true;
        FIELDS_ON(TscCutScenePermitted, Condition, state)
        bool DoTest() override { return state == Simul().IsCutScenePermitted(); }
    };
    // The same question: cut scenes are permitted when the player comes for the first time.
    struct TscFirstEnterStage : TscCutScenePermitted {
        TscFirstEnterStage() { conditionType = ConditionType::FirstEnterStage; }
    };

    // A boss's scene is played for the first time, or again if the player wants that. The first answer counts for the battle.
    struct TscBossCutscenePermitted : ConditionOf<ConditionType::BossCutscenePermitted> {
        bool state = true;
        bool oncefirstCutScene = false, firstCutScene = false;    // asked already, and seen before
        FIELDS_ON(TscBossCutscenePermitted, Condition, state, oncefirstCutScene, firstCutScene)
        bool DoTest() override
        {
            if (!std::exchange(oncefirstCutScene, true))
                firstCutScene = Simul().CheckBattleFirstCutScene();
            return firstCutScene ? state == Simul().ports.options->UseBossMotion() : state;
        }
    };

    void AddBattleConditions(KindList& kinds)
    {
        kinds.Add<TscRoomId, TscWaveIdx, TscFinalRoom, TscFinalWave, TscRoomTime, TscBattleDifficulty, TscPartyMemberCount,
            TscFirstEnterStage, TscBossCutscenePermitted>("[전투]");
        kinds.Add<TscRemainPlayTime>("[제어변수]");
        kinds.Add<TscGuildWarSkill>("[정복전]");
        kinds.Add<TscCutScenePermitted>("[안쓰임]");
    }

}
