#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"

// What the player orders. A command acts inside IBattleSimulator::GiveCommand; one for somebody who is gone does nothing.

ENUM(CmdType, int, CreateActor, SetAttackTarget, SetMovePos, UseSkill, ReserveSkill)

struct Cmd {
    const CmdType cmdType;
};

template<CmdType t> struct CmdOf : Cmd {
    CmdOf() : Cmd{t} {}
};

struct CmdCreateActor : CmdOf<CmdType::CreateActor> {
    TeamType teamType{};
    Vec3 position;
    float heading = 0;
    const CharacterDef* charDef = nullptr;
    int lv = 0, grade = 0;
    AIType aiType = AIType::Invalid;    // the character's own
    int useSkillId = -1;
    IActor* defaultTarget = nullptr;
};
struct CmdSetAttackTarget : CmdOf<CmdType::SetAttackTarget> {
    int actorId = 0, targetId = 0;
    bool stopMoveFirst = false, byUserInput = false;
};
// To a place, or to an actor.
struct CmdSetMovePos : CmdOf<CmdType::SetMovePos> {
    int actorId = 0;
    MoveGoalType goalType{};
    Vec3 goalPos;
    IActor* goalActor = nullptr;
    bool byTacticalPause = false, byUserClick = false;
};
struct CmdUseSkill : CmdOf<CmdType::UseSkill> {
    int partyIdx = 0, skillIdx = 0;
    int comboLevel = 0, comboSeq = 0;
};
struct CmdReserveSkill : CmdOf<CmdType::ReserveSkill> {
    int partyIdx = 0, skillIdx = 0;
};
