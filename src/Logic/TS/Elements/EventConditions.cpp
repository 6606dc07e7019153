/*
 * A message enters through DoTestGM, which narrows it to the type the condition waits for and
 * hands it to that condition's Test. Test checks its own filters first and then, where an actor is
 * concerned, calls Accept, which checks the actor through the virtual IsSelected and makes him
 * current. Since Accept writes to the trigger, it has to come after the filters, or a rejected
 * message would still change the current actor. The intermediate structs add ways of selecting:
 * party slots for deaths, skill ids and everybody for skills.
 */
#include "DB/CharacterDef.h"
#include "Logic/TS/Elements/Elements.h"

// Conditions that wait for a battle message. They hold for that message only, and make the actor whom it is about the
// trigger's current one.
namespace TS {

    // Base slips a shared layer such as ActorEvent or SkillEvent between Condition and the final
    // type, so that Test can use its Accept functions.
    template<ConditionType type, class Msg, class Base = Condition> struct EventConditionOf : Base {
        EventConditionOf()
        {
            // The members belong to a base that depends on a template parameter, so they are found
            // only through this.
            this->conditionType = type;
            this->gmType = Msg::gmType;
        }
        GMType GetFixedGMType() const override { return Msg::gmType; }
        bool DoTestGM(const GameMsg& msg) override
        {
            // A message of another type gives null here and fails the test without reaching Test.
            const Msg* const own = msg.As<Msg>();
            return own && Test(*own);
        }
        virtual bool Test(const Msg& msg) = 0;
    };

    // ---- Actors ----

    struct ActorEvent : Condition {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;

    protected:
        // Whether the message is about somebody whom the condition waits for.
        bool Accept(IActor* msgActor, const char* error) const
        {
            // The cast gives null both for no actor and for an IActor that isn't an Actor; either
            // way the message is refused.
            Actor* const actor = dynamic_cast<Actor*>(msgActor);
            if (!actor || !IsSelected(*actor, error))
                return false;
            SetCurrentActor(actor);
            return true;
        }
        // Layers with more ways of selecting override this and pass the rest on to it. A selection
        // type without a case, such as NeutralTeam, throws only when a message reaches this check,
        // not when the condition is made.
        virtual bool IsSelected(const Actor& actor, const char* error) const
        {
            switch (selType) {
            case ActorSelectType::SpecificForce: return actor._force && Scenario().IsNameMatch(*actor._force, selName);
            case ActorSelectType::AllyTeam: return actor._teamType == TeamType::Ally;
            case ActorSelectType::EnemyTeam: return actor._teamType == TeamType::Enemy;
            // This compares the key of the character definition, so every actor with the same key
            // matches.
            case ActorSelectType::SpecificName: return actor._charDef->nameKey == selName;
            default: ExceptionUtil::Throw("{0} don't support the SelectionType: {1}", error, selType);
            }
        }
    };

    struct TscActorHPChanged : EventConditionOf<ConditionType::OnActorHPChanged, GMActorHPChanged, ActorEvent> {
        int dirFilter = 0;    // 1: healed, 2: hurt
        FIELDS_ON(TscActorHPChanged, Condition, selType, selName, dirFilter)

        // The actions can read the change as the number "Current".
        bool Test(const GMActorHPChanged& msg) override
        {
            // A delta of -30 passes with filter 2 and with any value other than 1 or 2, but not
            // with filter 1. A delta of 0 never passes.
            const bool isWanted = dirFilter == 1 ? msg.delta > 0 : dirFilter == 2 ? msg.delta < 0 : msg.delta != 0;
            if (!isWanted || !Accept(msg.actor, "'TscActorHPChanged'"))
                return false;
            // The sign is kept, so damage of 30 is read as -30. The number is written only after
            // Accept, so a refused message leaves the old one.
            Scenario().SetNumber("Current", PntModType::Absolute, msg.delta, msg.delta);
            return true;
        }
    };

    struct TscActorReachGoal : EventConditionOf<ConditionType::OnActorReachGoal, GMActorReachGoal, ActorEvent> {
        std::string goalName;    // empty: any
        FIELDS_ON(TscActorReachGoal, Condition, selType, selName, goalName)
        bool Test(const GMActorReachGoal& msg) override
        {
            return (goalName.empty() || goalName == msg.goalName) && Accept(msg.actor, "'TscActorReachGoal'");
        }
    };

    // These also know "#2" and "$2", an ally or an enemy by the party slot.
    struct DeathEvent : ActorEvent {
        FIELDS_ON(DeathEvent, Condition, selType, selName)

    protected:
        bool IsSelected(const Actor& actor, const char* error) const override
        {
            // A lone "#" or "$" has no slot behind it and is treated as an ordinary name.
            const bool isSlot = selName.size() >= 2 && (selName[0] == '#' || selName[0] == '$');
            if (selType != ActorSelectType::SpecificName || !isSlot)
                return ActorEvent::IsSelected(actor, error);
            // The digit's character becomes its number: "#2" gives '2' - '0' = 2 and wants the
            // ally in slot 2, "$2" the enemy there. The slot is compared as stored, with no shift.
            return actor._teamType == (selName[0] == '#' ? TeamType::Ally : TeamType::Enemy)
                && actor._slotIdx == selName[1] - '0';
        }
    };
    struct TscOnActorDied : EventConditionOf<ConditionType::OnActorDied, GMActorDied, DeathEvent> {
        bool Test(const GMActorDied& msg) override { return Accept(msg.actor, "'TscActorDied'"); }
    };
    struct TscOnActorWillDie : EventConditionOf<ConditionType::OnActorWillDie, GMActorWillDie, DeathEvent> {
        bool Test(const GMActorWillDie& msg) override { return Accept(msg.actor, "'TscActorWillDie"); }
    };

    // ---- Skills and status effects ----

    struct SkillEvent : ActorEvent {
        int skillId = -1;    // -1: any
        FIELDS_ON(SkillEvent, Condition, selType, selName, skillId)
        SkillEvent() { selType = ActorSelectType::All; }

    protected:
        bool AcceptSkill(IActor* actor, int usedId, const char* error) const
        {
            // The skill is compared first, so a message about another skill never touches the
            // current actor.
            return (skillId == -1 || skillId == usedId) && Accept(actor, error);
        }
        // The actions can also reach the target of the skill.
        template<class Msg> bool AcceptUse(const Msg& msg, const char* error) const
        {
            if (!AcceptSkill(msg.actor, msg.skillId, error))
                return false;
            // Without a trigger there is nowhere to store the target. A target that is no Actor
            // replaces the previous one with null, so none is left over from an earlier skill.
            if (trigger)
                trigger->currentActorSkillTarget = dynamic_cast<Actor*>(msg.target);
            return true;
        }
        bool IsSelected(const Actor& actor, const char* error) const override
        {
            // All must be answered here, because ActorEvent throws for it. It is also the default
            // that the constructor sets.
            return selType == ActorSelectType::All || ActorEvent::IsSelected(actor, error);
        }
    };
    struct TscOnSkillUse : EventConditionOf<ConditionType::OnSkillUse, GMSkillUse, SkillEvent> {
        bool Test(const GMSkillUse& msg) override { return AcceptUse(msg, "'TscOnSkillUse'"); }
    };
    struct TscOnSkillImpactTime : EventConditionOf<ConditionType::OnSkillImpactTime, GMSkillImpactTime, SkillEvent> {
        // This returns the field instead of the constant in EventConditionOf. Both agree after
        // construction, but this one follows later changes to the field.
        GMType GetFixedGMType() const override { return gmType; }
        bool Test(const GMSkillImpactTime& msg) override { return AcceptUse(msg, "'TscOnSkillImpactTime'"); }
    };
    struct TscStatusEffectCreated : EventConditionOf<ConditionType::OnStatusEffectCreated, GMStatusEffectCreated, SkillEvent> {
        bool Test(const GMStatusEffectCreated& msg) override
        {
            // Only the actor is taken over; the skill target stored in the trigger stays as it
            // was.
            return AcceptSkill(msg.actor, msg.skillId, "'TscStatusEffectCreated'");
        }
    };
    struct TscStatusEffectRemoved : EventConditionOf<ConditionType::OnStatusEffectRemoved, GMStatusEffectRemoved, SkillEvent> {
        bool Test(const GMStatusEffectRemoved& msg) override
        {
            return AcceptSkill(msg.actor, msg.skillId, "'GMStatusEffectRemoved'");
        }
    };

    // ---- The way to the next room ----

    struct TscBattleStateChanged : EventConditionOf<ConditionType::OnBattleStateChanged, GMBattleState> {
        int roundNo = 0;    // -1: any
        int type = 0;       // 0: it ends, 1: it begins; anything else: never
        FIELDS_ON(TscBattleStateChanged, Condition, roundNo, type)
        bool Test(const GMBattleState& msg) override
        {
            // With type 1 and roundNo 2, only the message that MoveRoom begins for round 2 passes.
            // No actor is involved, so the trigger's current one stays.
            return (type == 0 || type == 1) && msg.state == BattleState::MoveRoom && msg.isEnter == (type == 1)
                && (roundNo == -1 || roundNo == msg.roundNo);
        }
    };
    struct TscRoomEnter : EventConditionOf<ConditionType::RoomEnter, GMBattleState> {
        int roundNo = -1;    // -1: any
        int mode = 0;        // 0: it ends, anything else: it begins
        FIELDS_ON(TscRoomEnter, Condition, roundNo, mode)
        GMType GetFixedGMType() const override { return gmType; }
        bool Test(const GMBattleState& msg) override
        {
            // Any mode but 0 means the beginning, so 5 works like 1 here, while a type of 5 in
            // TscBattleStateChanged never holds.
            return msg.state == BattleState::MoveRoom && msg.isEnter == (mode != 0) && (roundNo == -1 || roundNo == msg.roundNo);
        }
    };

    void AddEventConditions(KindList& kinds)
    {
        // Listing a type here is enough to register it, since its message type is read from a
        // fresh instance too.
        kinds.Add<TscActorHPChanged, TscActorReachGoal, TscOnActorDied, TscOnActorWillDie, TscOnSkillUse, TscOnSkillImpactTime,
            TscStatusEffectCreated, TscStatusEffectRemoved>("[액터]");
        kinds.Add<TscBattleStateChanged>("[전투]");
        kinds.Add<TscRoomEnter>("[안쓰임]");
    }

}
