/*
 * Defines the messages of a battle as small structs, each tied at compile time to one GMType
 * value. The sender fills a struct and passes it as a plain GameMsg; a receiver calls As with the
 * struct it wants and gets null for any other kind. Actors are carried as bare pointers that own
 * nothing, so a receiver that needs one for longer must hold it in its own way.
 */
#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/TS/ScenarioTypes.h"

// What happens in a battle, told at once to everybody who watches it. A message lives only while it is told.
//
//   Raise(GMActorDied{.actor = this});
//   if (const auto* died = msg.As<GMActorDied>()) …

// Scenario files refer to the values.
ENUM(GMType, int, None, ActorCreated, ActorWillDestroy, ActorDied, ActorHPChanged, ActorMPChanged, ActorSelectionChanged,
    ActorReachGoal, StatusEffectCreated, StatusEffectRemoved, CharAgentPosChanged, BattleSceneStarted, BattleSceneFinished,
    BattleStateChanging, SkillUse, BeginMoveRoom, EndMoveRoom, ReservedSkillNotify, CreateFontMove, MainUiLoaded_Unused,
    ActorHided, ActorShowHide, ActorTransformed, BattlePaused, BattleResumed, BattleActualStarted, CharacterModified,
    SkillImpactTime, ActorWillDie, AllySkillActionCancelled, RoomCombatStart, BattleInitialized, SkillReservationChanged)

struct GameMsg {
    // Set once by GameMsgOf. Being const, it also rules out assigning one message to another.
    const GMType type;

    // Compares the tag instead of using RTTI, so the cast is right only while each GMType value
    // belongs to a single struct. The result points into the same message and must not be kept.
    template<class Msg> const Msg* As() const { return type == Msg::gmType ? static_cast<const Msg*>(this) : nullptr; }
};

// Puts the tag in both places where it is needed: as a constant for As to compare with, and in the
// base for the message at hand. Structs derived from it should stay plain aggregates without
// constructors, or the form with named fields, as in GMActorDied{.actor = this}, no longer
// compiles.
template<GMType t> struct GameMsgOf : GameMsg {
    static constexpr GMType gmType = t;
    GameMsgOf() : GameMsg{t} {}
};

struct GMActorCreated : GameMsgOf<GMType::ActorCreated> {
    IActor* actor = nullptr;
    bool preCreate = false;    // made ahead of its appearance, hidden until then
};
struct GMActorWillDestroy : GameMsgOf<GMType::ActorWillDestroy> {
    IActor* actor = nullptr;
    bool forceDestroy = false;    // the battle ends: the view must not keep the actor's object
};
struct GMActorDied : GameMsgOf<GMType::ActorDied> {
    IActor* actor = nullptr;
};
// The actor has no HP left. Whoever makes it a zombie now keeps it on the field.
struct GMActorWillDie : GameMsgOf<GMType::ActorWillDie> {
    IActor* actor = nullptr;
};
struct GMActorHPChanged : GameMsgOf<GMType::ActorHPChanged> {
    IActor* actor = nullptr;
    // Negative for a loss: going from 500 to 380 gives -120.
    int64_t delta = 0;    // new HP minus old HP
};
struct GMActorMPChanged : GameMsgOf<GMType::ActorMPChanged> {
    IActor* actor = nullptr;
};
struct GMActorSelectionChanged : GameMsgOf<GMType::ActorSelectionChanged> {
    IActor* actor = nullptr;    // none when nobody is selected any more
};
struct GMActorReachGoal : GameMsgOf<GMType::ActorReachGoal> {
    IActor* actor = nullptr;
    std::string goalName;
};
struct GMStatusEffectCreated : GameMsgOf<GMType::StatusEffectCreated> {
    IActor* actor = nullptr;
    int skillId = 0;
};
struct GMStatusEffectRemoved : GameMsgOf<GMType::StatusEffectRemoved> {
    IActor* actor = nullptr;
    int skillId = 0;
};
class CharacterAgent;
// Carries a CharacterAgent, not an IActor as the actor messages do.
struct GMCharAgentPosChanged : GameMsgOf<GMType::CharAgentPosChanged> {
    CharacterAgent* charAgent = nullptr;
};
struct GMBattleSceneStarted : GameMsgOf<GMType::BattleSceneStarted> {};
struct GMBattleSceneFinished : GameMsgOf<GMType::BattleSceneFinished> {
    // Shared, so a receiver that copies the pointer can keep the result after the message is gone.
    std::shared_ptr<BattleContext> resultCtx;
    TS::EndScenarioPostOp postOp{};
};
// The struct is named unlike its tag, BattleStateChanging. isEnter tells entering a state from
// leaving it.
struct GMBattleState : GameMsgOf<GMType::BattleStateChanging> {
    BattleState state{};
    bool isEnter = false;
    int roundNo = 0;
};
struct GMSkillUse : GameMsgOf<GMType::SkillUse> {
    IActor* actor = nullptr;
    IActor* target = nullptr;
    int skillId = 0;
};
struct GMBeginMoveRoom : GameMsgOf<GMType::BeginMoveRoom> {
    int roundIdx = 0;
    bool skipRoomCamMoving = false;
};
// Carries a room index, while GMBeginMoveRoom carries a round index; the two numbers are not
// interchangeable.
struct GMEndMoveRoom : GameMsgOf<GMType::EndMoveRoom> {
    int roomIdx = 0;
};
struct GMReservedSkillNotify : GameMsgOf<GMType::ReservedSkillNotify> {
    bool show = false;
    int partyIdx = 0, skillIdx = 0;
};
struct GMCreateFontMove : GameMsgOf<GMType::CreateFontMove> {
    Vec3 worldPos;
    TeamType teamType{};
    FontMoveType fontMoveType{};
    int dmg = 0;
};
struct GMActorShowHide : GameMsgOf<GMType::ActorShowHide> {
    IActor* actor = nullptr;
    bool show = false;
};
struct GMActorTransformed : GameMsgOf<GMType::ActorTransformed> {
    IActor* actor = nullptr;
};
struct GMBattlePaused : GameMsgOf<GMType::BattlePaused> {};
struct GMBattleResumed : GameMsgOf<GMType::BattleResumed> {};
struct GMBattleActualStarted : GameMsgOf<GMType::BattleActualStarted> {};
struct GMSkillImpactTime : GameMsgOf<GMType::SkillImpactTime> {
    IActor* actor = nullptr;
    IActor* target = nullptr;
    int skillId = 0;
};
struct GMAllySkillActionCancelled : GameMsgOf<GMType::AllySkillActionCancelled> {
    IActor* actor = nullptr;
    int skillId = 0;
};
struct GMRoomCombatStart : GameMsgOf<GMType::RoomCombatStart> {};
struct GMBattleInitialized : GameMsgOf<GMType::BattleInitialized> {};
struct GMSkillReservationChanged : GameMsgOf<GMType::SkillReservationChanged> {
    IActor* actor = nullptr;
    int skillIdx = 0;
};
