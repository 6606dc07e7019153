#pragma once
#include "Engine/Base/Registry.h"

// The words that the battle, its scenarios, the data tables, the views and many screens share. Their values are stored in
// tables, scenario files and messages to the server: never change one.

// Rates are whole numbers in ten-thousandths: 10000 is all of it.
namespace BattleConst {
    constexpr int Whole = 10000;                // rates and chances are counted in ten-thousandths
    constexpr int OnePercent = 100;             // of them
    constexpr int CritDmgMulDefault = 13000;    // a critical hit, before the bonuses of both sides
    constexpr int CritDmgMulMin = 11500;
    constexpr int CritDmgMulMax = 25000;
    constexpr int MaxMissRate = 4500;
    constexpr int DefIgnore = 20;    // percent of the defence that a piercing hit disregards
    constexpr int DefMulForDefIgnore = 100 - DefIgnore;
}

// Seconds before an actor may start its next skill.
namespace GlobalCool {
    constexpr float value = 1.0f;
    constexpr float transCool = 0.3f;    // in the skill test tool
}

// A skill's area is one number: its AreaType, and its ActorInclusionType times 256.
namespace AreaFlagMasks {
    constexpr int AreaType = 0xff;
    constexpr int ActorInclusionType = 0xf00;
}

// ---- Teams and actors ----

// Lists indexed by team have three entries. None marks neutral actors.
ENUM(TeamType, int, None, Ally, Enemy)
// A team seen from an actor.
ENUM(RelTeamType, int, Any, Self, Oppy, Current)
ENUM(ActorFilter, int, Alive = 1, Party = 2)
FLAGS(ActorFilter)
ENUM(ActorState, int, Idle, Attack, Move, Dead, Stun, Float, Sink, Motionless, NoWalkable, SpecialAction, VictoryAction)
// The parts that a cast can have, as bits of its CastFlowType.
namespace CastPart {
    constexpr int Precast = 1, Cast = 2, Loop = 4;
}
// What the view animates of a cast.
ENUM(CastState, int, None, PrecastLoop, CastInstant, CastLoop, Finished)
ENUM(UnitState, int, None, Alive, Dead)
ENUM(AttackState, int, None, IsAttacking, TooFar)
ENUM(AIType, int, None, Default, EscortAttack, GimmickDefault, Summon, Invalid = -1)
// Which skills the behaviour may pick.
ENUM(AISkillSelectType, int, Any, OnlyReservedSkill, OnlyActionlessPassiveSkill)
ENUM(CharacterType, int, PC, NPC, Guardian)
ENUM(CharacterFlags, int, IsBoss = 1, IsSiegeObj = 2, IsHidden = 4, IsRange = 8, CanEvolution = 16)
FLAGS(CharacterFlags)
ENUM(CharSpecialOp, int, None, LaserScope)
// Which mover an actor gets.
ENUM(MoveType, int, None, General, Homing, RotateOnly, TranslateOnly, Invalid = -1)
ENUM(MoveGoalType, int, None, Position, Actor)
ENUM(StartMoveResult, int, NoNeedMove, AlreadyMoving, MoveJustStarted)
ENUM(InOutType, int, In, Out)
// The walk to the next room.
ENUM(RoomMoveStep, int, None, Accel, Keep, Deccel)
// How a summoned actor ends: when it is idle after its time, or at once when its time is over.
ENUM(SummonLifeType, int, None, GimmickStyle, DecayOnTimeout)
// When the actors of a force enter their room. None as a filter: at any moment.
ENUM(ActorSpawnMoment, int, RoomMoveStart, RoomArrived, RoomBattleStart, None = -1)
ENUM(ActorTalkLookType, int, Auto, Ally, Enemy, User)
ENUM(BirthGrade, int, None, Normal, High, Hero, NumOfTypes)
ENUM(ElemType, int, Void, Fire, Ice, Poison, Light, Dark)
ENUM(JobType, int, None, Explorer, Gladiator, DragonSlayer, Conqueror, NumOfTypes)
// A hero's role.
ENUM(BattleType, int, None, Defender, Attacker, Magician, Supporter, NumOfTypes_, Invalid = -1)
// The roles that an item suits: 1 shifted left by the role, so None is 1 and not 0.
ENUM(BattleTypeMask, int, None = 1, Defender = 2, Attacker = 4, Magician = 8, Supporter = 16, All = 31)
FLAGS(BattleTypeMask)
// Why an actor cannot be targeted. Any bit suffices.
ENUM(CNBTFlags, int, ByMisc = 1, ByHideSkill = 2, ByPetrified = 4, ByDecay = 8, UntilReachGoal = 16, ByTrigger = 32,
    SkillDummyActor = 64, EscortAttackActor = 128, Static = 256, All = -1)
FLAGS(CNBTFlags)
// Whose casters are refused: Self its own team's, Oppy the other team's.
ENUM(CNBTTeamFlags, int, None = 0, StaticSelf = 1, StaticOppy = 2, StaticAll = 3, LiveSelf = 4, LiveOppy = 8, LiveAll = 12,
    SelfMask = 5, OppyMask = 10)
FLAGS(CNBTTeamFlags)
ENUM(CNBTTeamFilter, int, None, Self, Oppy)
// The values of an actor that scenarios read and change.
ENUM(StatPntType, int, MaxHp, CurrHp, MaxMp, CurrMp, Atk, Def, MoveSpeed, numOfTypes, None = -1)

// ---- Flow of a battle ----

ENUM(BattleState, int, None, WaitDeadActorsDisappear, SendRoundCompletionProtocol, MoveRoom, CombatStandby1, CombatStandby2,
    CombatStandby3, ShowCombatStartMsg, Combat, BattleSemiFinished, BattleFinished, BattleFinished2)
// Why the fight stands still.
ENUM(BattleHoldFlags, int, HoldAction = 1, CancelBattle = 2, Dialog = 4, EndingScene = 8, SemiFinished = 16, DevTool = 32)
FLAGS(BattleHoldFlags)
ENUM(RoomId, int, None = -1, Room0, Room1, Room2, Room3, Room4, Room5, Room6, Room7, Room8, Room9)
ENUM(BattleRoundId, int, Invalid = -1, Round0, Round1, Round2, Round3, Round4, Round5, Round6, Round7, Round8, Round9)
ENUM(VictoryType, int, None, Win, Lose)
ENUM(StageType, int, Normal, Tutorial_Unused, Elite_Unused, Boss, GuildRaid, Guildwar, Arena, Special, Daily_Unused, Weekly,
    LostTower, MonsterRush_Unused, Weekly2_Unused)
ENUM(StageGoalType, int, AllSkill, BossKill, Demolition, Defense, Survival, Gain)
ENUM(StageDifficultyType, int, Easy, Normal, Hard)
ENUM(StarAcquisitionCondition, int, None, MissionClear, OneDead, AllAlived, InPlayTime, OutPlayTime, NumberEQGreater,
    NumberEQLess, ScoreEQGreater, ScoreEQLess, TimerEQGreater, TimerEQLess)
// The passive skills that are cast when a fight begins, or when an actor joins it.
ENUM(PassiveExchangeType, int, None, Entrance, Spawn)
ENUM(CustomEnemyDeployOption, int, None, MoveOneToFirstRound, MoveTwoToFirstRound, CopyOneToFirstRound, CopyTwoToFirstRound,
    EnemySpawnDelay10Sec_2R, EnemySpawnDelay20Sec_2R, MyTeam1ChrSpawnDelay5Sec, MyTeam2ChrSpawnDelay5Sec)
ENUM(BattleUiHideReasons, int, RoomMoving = 1, ByTriggerSystem = 2, ByBattleEnd = 4, ByGuardianSpawnCutscene = 8, ByDialog = 16)
FLAGS(BattleUiHideReasons)
ENUM(BattleUiCategory, int, GuardianSkillBt, HeroSkillBt, SkillComboBt)
ENUM(BattleFirstEnterForceType, int, None, Always, Never)
ENUM(BattleDifficultyForceType, int, None, Easy, Normal, Hard)

// ---- Skills ----

// The stage of a cast. WaitFinish: only its projectiles still fly.
ENUM(SkillActionStage, int, None, Precasting, Casting, WaitFinish, Finished)
ENUM(SkillUseState, int, None, Reserved, Casting)
ENUM(SkillFlags, int, Meteor = 1, Chain = 2, IgnoreDef = 4, ForceCritical = 8, TeleportOnUseSkill = 16, KeepSkillTarget = 32,
    Penetrate = 64, BuffTimeInc = 128, BuffTimeDec = 256, DebuffTimeInc = 512, DebuffTimeDec = 1024,
    RemoveUnfavorableBuffs = 2048, RemoveCC = 4096, TargetOnlyRegularMember = 8192)
FLAGS(SkillFlags)
// Why a skill cannot be used now.
ENUM(SkillBlockReason, int, LowHP = 1, LowMP = 2, TooFar = 4, CoolDown = 8, GlobalCool = 16, StateCool = 32,
    TargetChangeFailed = 64, ConditionFailed = 128, NoRevivableActors = 256, IsCasting = 512)
FLAGS(SkillBlockReason)
ENUM(SkillDragType, int, None, Dash, Full, TeleportBehind)
ENUM(SkillLocationType, int, SelfPosition, SelfBound, TargetPosition, TargetBound, Buffed, BuffedBound)
ENUM(SkillSpecialOp, int, None, Op1)
// What an impact of a cast does.
ENUM(CastImpactFlags, int, Hit = 1, Drag = 2)
FLAGS(CastImpactFlags)
// What a skill does to those it hits.
ENUM(DealType, int, Damage, DamageDiv, Heal, Mp, None, Revive, Immortal)
// The value from which a dealt amount is computed.
ENUM(DealSourceType, int, None, Atk, MaxHP, CurrHP, HitDmg, TargetCurrHP, TargetCurrMP, TargetMaxHP, TargetMaxMP, Reserved5,
    Reserved6, Reserved7, Reserved8, Reserved9, Reserved10)
ENUM(DmgRangeType, int, Near, Far)
ENUM(DmgPowerType, int, None, Physical, Magical)
// The damage to which a buff applies: kinds of power and ranges.
ENUM(DamageFlags, int, None = 0, PhysicalPower = 1, MagicalPower = 2, AllPower = 3, NearRange = 4, FarRange = 8, AllRange = 12)
FLAGS(DamageFlags)
// Whom a skill reaches, and in which shape.
ENUM(AreaType, int, None, OppyOnTargetCircle, OppyOnCasterCircle, OppyOnHalfRay, OppyOnFanwise, OppyAll, SelfOnTargetCircle,
    SelfOnCasterCircle, SelfOnHalfRay, SelfOnFanwise, SelfAll, AllOnTargetCircle, AllOnCasterCircle, AllOnHalfRay, AllOnFanwise,
    All)
// Whether the caster is among the actors of its own area; with Defer only when nobody else is.
ENUM(ActorInclusionType, int, NotDefined, Always, Defer, Never)
ENUM(TargetChangeType, int, None, MySelf, Buffed, OppyAny, OppyHPLow, OppyMPLow, OppyATKLow, OppyDEFLow, OppyHPHigh, OppyMPHigh,
    OppyATKHigh, OppyDEFHigh, OppySiege, OppyBuffed, OppyClosest, OppyFarthest, OppyAnyDied, OppyAllDied, SelfAny,
    SelfAnyExceptMe, SelfHPLow, SelfMPLow, SelfATKLow, SelfDEFLow, SelfHPHigh, SelfMPHigh, SelfATKHigh, SelfDEFHigh, SelfSiege,
    SelfBuffed, SelfClosest, SelfFarthest, SelfAnyDied, SelfAllDied, NumOfTypes_, Invalid = -1)
ENUM(TCTTeamType, int, None, Self, Oppy)
ENUM(TCTValueScope, int, Any, Max, Min, Buffed, All)
ENUM(TCTStatType, int, None, Me, Member, CurrHP, HP, MP, ATK, DEF, Siege, Buffed, Distance, DistanceInRange, DeadMember)
ENUM(TCTExcludingMe, int, NoCare, ExceptMe, ExceptMeIfOthersExist)

// ---- Results and status effects ----

ENUM(CombatJudgeType, int, Normal, Miss, Critical, Immune)
ENUM(CombatResultCategory, int, DamageOrHealOrMp, CombatJudge, Buff, Immune)
// What a status effect changes. Ca is what its holder gives, Ta what its holder receives. Stored as bits of a 64-bit
// word.
ENUM(BuffType, int, None, DotDamage, DotHeal, DotMp, AtkPower, DefPower, TaHitDamage, HitRate, DodgeRate, CaCriticalRate,
    CaCriticalDamage, CCResistance, CCRate, RunSpeed, Curative, Recovery, Protect, ReflectDmg, ReflectCC, ReflectWE, Immunity,
    ReviveHP, ReviveImmortal, KeepImmortal, Hp, HpResSec, HpResAtk, MpResSec, MpResAtk, MpResDef, HitCallAdd, HitCriCallAdd,
    AtkCallAdd, AtkCriCallAdd, TaCriticalRate, TaCriticalDamage, CaHitDamage, TaRangeHitDamage, BlockRate, NormAtkProbPenetrate,
    NormAtkProbIgnoreDef, NormAtkProbCritical, NormAtkProbCC, NormAtkProbSkill, ConvertDmgToHP, ConvertDmgToTeamHP, LessHPMoreAtk,
    LessHPMoreDef, Hide, Reserved_0, DmgLimitToMaxHP, MpResSkill, SkillDealEnhance, SkillBuffEnhance, BackAttackDmg,
    AtkDefHpPower, BuffType_MAXValue = 63)
ENUM(BuffRemoveType, int, BuffsNonPassive, DebuffsNonPassive, CC)
// What a cancelled fight strips from an actor.
ENUM(BuffRemoveLevel, int, None, OnlyDebuffs, All)
ENUM(CCType, int, None, Stun, Shocked, Silence, Frozen, Stiffen, Blind, Petrified, Taunt, Taunt2_Unused, Snare, Confusion,
    Airborne, Pull, KnockBack, Poisoned, Bleeding, Burn, Fatal, Sink, AggroSuction)
ENUM(ImmunityType, int, None, CC_Stun, CC_Shocked, CC_Silence, CC_Frozen, CC_Stiffen, CC_Blind, CC_Petrified, CC_Taunt, CC_Snare,
    CC_Confusion, CC_Airborne, CC_Pull, CC_KnockBack, CC_Poisoned, CC_Bleeding, CC_Burn, CC_Fatal, CC_All, PhysicalDamage,
    MagicalDamage, AllDamage, WeakenEffect, NumOfTypes_)
// How a status effect changes the look of its holder.
ENUM(SEShaderFxType, int, None, Petrified, Sandified, Hidding, Golden)
ENUM(MPRestoreReason, int, BySecond, ByAttack, ByDefence)

// ---- What is seen ----

ENUM(AnimId, int, None, Stand, CombatStand, Run, Attack0, Attack1, Attack2, Precast0, Precast1, Precast2, Precast3, Precast4,
    Precast5, Precast6, Precast7, Precast8, Precast9, Cast0, Cast1, Cast2, Cast3, Cast4, Cast5, Cast6, Cast7, Cast8, Cast9,
    CastLoop0, CastLoop1, CastLoop2, CastLoop3, CastLoop4, CastLoop5, CastLoop6, CastLoop7, CastLoop8, CastLoop9, Hit, Stun,
    Dying, Dead, Reserve1, Reserve2, Reserve3, Reserve4, Victory, SpecialAction0, SpecialAction1, SpecialAction2, SpecialAction3,
    SpecialAction4, SpecialAction5, SpecialAction6, SpecialAction7, SpecialAction8, SpecialAction9)
ENUM(SkillVisualPhase, int, Precast, Cast, CastLoop, Target, WideTarget, Projectile, State, Misc)
// When a camera shake of a cast starts.
ENUM(FxStartStage, int, AtPrecast, AtCast, AtFirstImpact, AtEveryImpact, AtHit, temp_AtEveryTargetSfx)
ENUM(AttachmentSite, int, None, Base, Center, LeftWeapon, RightWeapon, Hit, Head, BGCenter, Top, LeftHand, RightHand)
ENUM(SfxAttachType, int, None, FixedPos, FixedPosAndRot, FollowPos_Unused, AsChild, AsChildNoScale, FollowPos, FollowPosAndRot)
ENUM(ProjectileType, int, Missile, Cannon, TargetAttach, PickupMissile, IntersectMissile)
ENUM(MissileCruiseMode, int, Straight, Follow)
ENUM(ModelFlashType, int, Hit, Selection, PortraitImpact)
ENUM(FontMoveLayer, int, JudgeText, Dmg, Immune, Buff, NumOfTypes_)
ENUM(FontMoveType, int, Damage)

// ---- Items ----

ENUM(ItemType, int, None, Gear, Jewel, Material, Reel_Unused, Soulstone, Stock, Construction, Siege, Costume, NumOfTypes_)
ENUM(ItemTypeBits, int, Gear = 2, Jewel = 4, Material = 8, Reel_Unused = 16, Soulstone = 32, Stock = 64, Construction = 128)
FLAGS(ItemTypeBits)
ENUM(ItemWearType, int, All = -2, None, Helmet, Armor, Glove, Shoes, Weapon, Necklace, Ring, Costume, RedJewel, BlueJewel,
    YellowJewel, WhiteJewel, GreenJewel, PurpleJewel, SkyBlueJewel, OrangeJewel, NumOfType)
ENUM(ItemWearSlotId, int, Helmet, Armor, Glove, Shoes, Weapon, Necklace, Ring, Costume)
ENUM(ItemViewCategory, int, Gear, Rune, Reel, Soulstone, Misc)
// A stat option of an item, jewel, set or synergy. The holes are jewel sockets, not stats.
ENUM(ItemOptType, int, None, Hp, HpRes, Mp, MpRes, AtkPower, DefPower, HitRate, DodgeRate, CriticalRate, CriticalDamage,
    CCResistance, AttResistance, RunSpeed, AtkSpeed_Unused, RandHole, ColorHole, RedHole, YellowHole, BlueHole, CriticalRateDec,
    CriticalDamageDec, WhiteHole, GreenHole, PurpleHole, SkyBlueHole, OrangeHole, HpPer, MpPer, AtkPer, DefPer, Curative,
    Recovery, CaHitDamage, TaHitDamage, HPSteal, TrueDamage, ExpUp, DefPower2, AtkPower2, HpPower2, NumOfTypes_)
// Pertth is ten-thousandths.
ENUM(StatUnitType, int, None = -1, Point, Percent, Pertth)
ENUM(StatIncType, int, Inc, Dec, IncOrDec)
