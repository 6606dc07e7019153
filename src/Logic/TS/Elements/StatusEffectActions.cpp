/*
 * Gives status effects and head marks to chosen actors and takes them away. DoAction passes the
 * selection fields to ForEachActor, and a callback then does the work on one actor at a time. The
 * two giving actions look up their caster first and do nothing without one, because both the
 * effect and the skill definition come through it. AddStatusEffectActions enters the five types in
 * a KindList.
 */
#include "DB/SkillDB.h"
#include "Logic/TS/Elements/Elements.h"

// Actions that give status effects and marks, and take them away.
namespace TS {

    // A caster may be an actor or one of the simulation's dummies. With a dummy, definitions come
    // straight from SkillDB.
    struct TsaSetStatusEffect : ActionOf<ActionType::SetStatusEffect> {
        std::string casterName = "이름";    // or a team; empty: nobody
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int selCnt = 0;    // below 1: all
        int skillId = 0;
        FIELDS_ON(TsaSetStatusEffect, Action, casterName, selType, selName, selCnt, skillId)

        void DoAction() override
        {
            // Dummies are tried first, so the empty name and the two team names win over an actor
            // who bears the same name.
            Actor* const standIn = FindStandIn();
            Actor* const caster = standIn ? standIn : Simul().FindActorByName(casterName);
            if (!caster)
                return;
            // Actors have their own versions of skills.
            const auto findSkill = [&](int id) { return standIn ? SkillDB::Get().FindDef(id) : caster->FindSkillDef(id); };
            const SkillDef* const skillDef = findSkill(skillId);
            if (!skillDef)
                return;
            ForEachActor(selType, selName,
                [&](Actor& target) {
                    // The filter is asked about the main skill alone; what addSkill lists is given
                    // without asking again.
                    if (!target.IsAlive() || !BattleUtil::TestSkillTargetFilter(*skillDef, target))
                        return;
                    target.AddStatusEffect(caster, *skillDef);
                    // One level deep: the addSkill lists of the added skills are not followed. An
                    // id without a definition is skipped and the rest still go on.
                    for (const int addedId : skillDef->addSkill)
                        if (const SkillDef* const added = findSkill(addedId))
                            target.AddStatusEffect(caster, *added);
                },
                {.maxCnt = selCnt});
        }

    private:
        Actor* FindStandIn() const
        {
            // Null means an ordinary name, which DoAction then looks up among the actors.
            return casterName.empty()    ? Simul()._dummyNeutralActor
                : casterName == "아군팀" ? Simul()._dummyAllyActor
                : casterName == "적군팀" ? Simul()._dummyEnemyActor
                                         : nullptr;
        }
    };

    // Draws one of the skills for each actor.
    struct TsaSetStatusEffectRandom : ActionOf<ActionType::SetStatusEffectRandom> {
        std::string casterName = "이름";
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int selCnt = 0;
        std::vector<int> skillIds;
        FIELDS_ON(TsaSetStatusEffectRandom, Action, casterName, selType, selName, selCnt, skillIds)

        void DoAction() override
        {
            // The name goes straight to FindActorByName, without dummies. An empty skillIds must
            // stop here, as the draw below indexes into it.
            Actor* const caster = Simul().FindActorByName(casterName);
            if (!caster || skillIds.empty())
                return;
            ForEachActor(selType, selName,
                [&](Actor& target) {
                    // Drawn inside the callback, so two targets can get different skills. The draw
                    // comes before the test for life: moving it behind would change how many
                    // random numbers are used, and so the later draws.
                    const SkillDef* const skillDef = caster->FindSkillDef(skillIds[BattleRandom::GetInt(int(skillIds.size()))]);
                    if (skillDef && target.IsAlive())
                        target.AddStatusEffect(caster, *skillDef);
                },
                {.maxCnt = selCnt});
        }
    };

    struct TsaClearStatusEffect : ActionOf<ActionType::ClearStatusEffect> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int selCnt = 0;    // the dead count as well
        int skillId = -1;
        FIELDS_ON(TsaClearStatusEffect, Action, selType, selName, selCnt, skillId)
        void DoAction() override
        {
            ForEachActor(selType, selName,
                [&](Actor& actor) {
                    // The dead use up places of selCnt but are left alone: with selCnt 2 and one
                    // dead actor among the two picked, one actor loses the effect.
                    if (actor.IsAlive())
                        actor.RemoveStatusEffect(skillId);
                },
                {.maxCnt = selCnt, .includeDead = true});
        }
    };

    // An effect above the heads of actors.
    struct TsaSetStatusMark : ActionOf<ActionType::SetStatusMark> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        std::string sfxId;
        FIELDS_ON(TsaSetStatusMark, Action, selType, selName, sfxId)
        void DoAction() override
        {
            // Without options, the defaults of ForEachActor decide how many actors are marked and
            // whether the dead are.
            ForEachActor(selType, selName, [&](Actor& actor) { actor.SetStatusMark(sfxId); });
        }
    };

    struct TsaClearStatusMark : ActionOf<ActionType::ClearStatusMark> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        FIELDS_ON(TsaClearStatusMark, Action, selType, selName)
        void DoAction() override
        {
            ForEachActor(selType, selName, [](Actor& actor) { actor.ClearStatusMark(); });
        }
    };

    void AddStatusEffectActions(KindList& kinds)
    {
        // A new action type in this file has to be named here too, or this function does not
        // register it.
        kinds.Add<TsaSetStatusEffect, TsaSetStatusEffectRandom, TsaClearStatusEffect, TsaSetStatusMark, TsaClearStatusMark>();
    }

}
