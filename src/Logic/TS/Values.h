#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/TS/ElementTypes.h"

// Parameters of conditions and actions that are more than a number or a text.
namespace TS {
    // One for each kind of value, and three that none has.
    ENUM(ValueType, int, Static, NullValue, NextLine, BoolOption, Text, OnOff, Switch, IntNumber, FloatNumber, RandomIntNumber,
        ModifyNumber, QualifiedNumber, NumSelection, KeyValueList, Enum, Color, TriggerSystemIdx, RoomId, SkillId, SkillIdList,
        StatPntType, StatPntModification, StatusModOp, CompareOp, CompareOp2, PointModOp, GenericPnt, GenericPntArray,
        GetGenericPnt, GetGenericPntArray, Location, Location2, UnitSelection, ActorTalk, Victory, Success, TeamType, RelTeamType,
        AttachSite, AttachType, EndScenarioPostOpType, TextSelection)

    struct Value {
        ValueType valueType{};    // stays Static, and nobody reads it
        FIELDS(Value, valueType)

        static std::string Trim(const std::string& s);    // without white space at both ends
    };

    // A number that is known only when it is needed: TSUtil::GetGenericPntValue.
    struct TsvGetGenericPnt : Value {
        GenericPntType genPntType{};
        int pntFrom = 0, pntTo = 0;    // Static: the first; Random: both included
        std::string genName;           // of the number, the timer or the actor; the index of a score
        StatPntType statType{};
        FIELDS_ON(TsvGetGenericPnt, Value, genPntType, pntFrom, pntTo, genName, statType)

        explicit TsvGetGenericPnt(int count = 0) : pntFrom(count), pntTo(count) {}
        TsvGetGenericPnt(GenericPntType type, std::string name) : genPntType(type), genName(std::move(name)) {}
    };

    // How a stat is changed.
    struct TsvStatusModOp : Value {
        PntModType modType{};
        bool isPercent = false;    // of what the actor has without any changes
        FIELDS_ON(TsvStatusModOp, Value, modType, isPercent)
    };
}
