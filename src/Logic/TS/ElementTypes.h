/*
 * Numbers the kinds of elements and the choices that their fields offer. Values follow from a
 * name's place in its list, beginning with 0, and other code leans on that order: Catalogue.cpp
 * uses ConditionType and ActionType as table indexes, and EditValues.h has caption arrays in the
 * same order. A new name therefore belongs at the end of its list, along with its caption or
 * class.
 */
#pragma once
#include "Logic/TS/ScenarioTypes.h"

// The words of conditions and actions. Scenario files hold their values: never change one.
namespace TS {
    // Which actors an element is about. "Current" is the actor that the trigger is about at this moment.
    ENUM(ActorSelectType, int, Current, CurrentForce, CurrentTeam, CurrentOppTeam, SpecificForce, NeutralTeam, AllyTeam,
        EnemyTeam, SpecificName, All, CurrentSkillTarget, CurrentTarget, AllyParty, EnemyParty, NeutralSpecificName,
        AllySpecificName, EnemySpecificName)
    ENUM(LocationType2, int, None, Beacon, SpecificActor, CurrentActor)
    ENUM(PntModType, int, Absolute, Add, Sub)
    ENUM(QuantityComp, int, EqualOrLess, EqualOrMore)
    ENUM(QuantityComp2, int, Equal, EqualOrLess, EqualOrGreater)
    // Where a number comes from.
    ENUM(GenericPntType, int, Static, Random, Number, Timer, Score, StatOfSpecificActor, StatOfCurrentActor, RewardPnt)
    ENUM(ActorCountingCondType, int, Any, Alived, Dead)
    using ActorAliveCondType = ActorCountingCondType;

    // FinalRoom, the tenth name, is 9, so the tenth kind in the sorted table must be its class. A
    // name put in before it would make it 10, and a stored 9 would then mean something else. A
    // name without a registered class leaves a gap, which shifts all later kinds by one place.
    ENUM(ConditionType, int, ActorCount, OnActorReachGoal, ActorHP, Number, Phase, RoomId, RoomEnter, Switch, Timer, FinalRoom,
        RoomTime, OnActorHPChanged, OnStatusEffectCreated, OnStatusEffectRemoved, OnSkillUse, ActorFoundInRange, OnActorDied,
        StatusEffectTest, OnSkillImpactTime, TutorialState, OnActorWillDie, ActorZombieMode, CutScenePermitted, BattleDifficulty,
        ActorMinHP, Score, PartyMemberCount, GuildWarSkill, ActorMP, TutorialRun, OnBattleStateChanged, FirstEnterStage,
        BossCutscenePermitted, WaveIdx, FinalWave, RemainPlayTime, RewardPnt)
    ENUM(ActionType, int, ActorUseSkill, ActorAllowSkills, EndScenario, PlaySfx, ModifyActorStatus, MoveRoom, ResumeBattle,
        RemoveActor, PauseBattle, RemoveTimer, SetActorPosition, SetPhase, SetMoveGoal, SetMoveGoalPermanent, SetSwitch,
        SetNumber, SetTimer, SetAggro, SpawnActor, StartActorTalk, ShowMeshPart, DoSpecialAction, ShowTextBalloon, SetStatusMark,
        ClearStatusMark, PlaySound, PopupMessage, SetScreenText, SetStatusEffect, SetStatusEffectRandom, CallTrigger,
        ShowHideActor, ShowHideUI, HoldTrigger, FadeScreen, ActivateActorAI, ActivateActorBattle, ActivateActorCNBT,
        ClearStatusEffect, TutorialState, StartRoomBattle, StartCutSceneMode, SetPlaybackSpeed, SetActorZombieMode,
        SetActorCollision, CustomCommand, SetActorMinHP, SetScore, ReserveVictory, DelaySpawn2REnemy, CharacterCopy,
        CharacterMove, StartTutorial, HoldBattle, ActorAttack, SetCameraView, SetRewardPnt)
}
