#pragma once

// The names of the battle, for headers that only point to them.

struct CharacterDef;
struct CostumeItemDef;
struct FxEntry;
struct GuardianDef;
struct LeaderSkillProperty;
struct SfxEntry;
struct SkillDef;
struct SkillFocusTimes;
struct SkillVisualDef;
struct SoundDef;
struct SoundEntry;
struct StageDef;

class ActorProxy;
class IActor;
class IBattleSimulator;
class IScenarioSystem;
class ISkillAction;
class IStatusEffect;
class SkillCoolManager;
struct ActorActiveSkillStatus;
struct ActorMoveCtx;
struct BattleCharacterInfo;
struct BattleContext;
struct BattleExternalBuff;
struct BattlePlayerInfo;
struct BattlePorts;
struct BattleSettings;
struct Cmd;
struct CombatResult;
struct ExternalStat;
struct FieldDropBoxInfo;
struct GameMsg;

namespace TS {
    struct ActorDef;
    struct Force;
    struct LocationDef;
}

// What makes the battle go on. Screens, views and scenes reach it through the interfaces above.
namespace GameLogicInternal {
    class Actor;
    class ActorAI;
    class ActorMover;
    class BattleSimulator;
    class ChainEffectManager;
    class ProjectileMove;
    class SkillAction;
    class StatusEffect;
    struct ReviveInfo;
}
