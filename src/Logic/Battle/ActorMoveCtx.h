#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"

#include <functional>

using ActorCallback = std::function<void(GameLogicInternal::Actor&)>;
using ActorSeqCallback = std::function<void(GameLogicInternal::Actor&, int seq, int total)>;    // for each of several

// Where an actor is to go, and where it stands with it.
struct ActorMoveCtx {
    bool _hasNew = false;    // waits to be started
    bool byTacticalPause = false, byUserClick = false;
    int withSkillId = 0;
    Vec3 goalPos;
    float goalHeading = -1;    // degrees to face there; -1: any
    GameLogicInternal::Actor* goalActor = nullptr;
    MoveGoalType goalType{};
    std::string goalName;        // told on arrival
    bool noCollision = false;    // walks through others
    ActorCallback onArrived;     // a goal with one is tried until it is reached
    float retryTimer = 0;
    bool CNBTUntilReachGoal = false;    // runs in from outside the fight

    bool HasNew() const;
    void SetGoalPos(Vec3 pos, float heading, const std::string& name, ActorCallback whenArrived);
    void SetGoalActor(GameLogicInternal::Actor* actor, int skillId, const std::string& name, ActorCallback whenArrived);
    void MarkAsHandled(bool handled) { _hasNew = !handled; }
    void Clear();
};
