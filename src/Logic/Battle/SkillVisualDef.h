#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"

// How a skill looks and sounds: read by the battle, by the previews and by the models. Times are in seconds. Assets are
// named by their paths. Where the battle reads a time or an area from the skill's row, the one here serves skills that
// are built from a visual alone.

// The stages of a cast, as bits: 1 pre-cast, 2 cast, 4 loop.
ENUM(CastFlowType, int, C = 2, PC = 3, L = 4, CL = 6, PCL = 7)

struct AttachOffset {
    Vec3 position, euler;
    Quat rotation;
    Vec3 scale{1, 1, 1};
    void Reset() { *this = {.euler = euler}; }    // which only the tool reads
    FIELDS(AttachOffset, position, euler, rotation, scale)
};

struct ProjectileParam {
    float height = 0;     // of a cannon's arc
    float timeout = 0;    // ends a missile that flies on, and lets one that clings to its target hit
    float speed2 = 0;     // with which a caught target is brought back
    float radius = 0;     // within which a missile that flies on hits
    FIELDS(ProjectileParam, height, timeout, speed2, radius)
};

ENUM(SfxEntryFlags, int, UseOffset = 1, LocateOnTarget = 2, ByMaxStack = 4)
FLAGS(SfxEntryFlags)

// An effect of one phase.
struct SfxEntry {
    SfxEntryFlags flags{};
    std::string sfx;    // empty: no effect
    float delayTime = 0;
    AttachmentSite attachSite{};
    SfxAttachType attachType{};
    ProjectileType projType{};
    ProjectileParam projParam;
    int projImpactIdx = -1;    // the impact that launches it; -1: every one
    AttachOffset offset;
    bool isProjectile = false, isProjPerTarget = false;    // for the tool that writes these files
    FIELDS(SfxEntry, flags, sfx, delayTime, attachSite, attachType, isProjectile, projType, isProjPerTarget, projParam,
        projImpactIdx, offset)
};

struct SoundEntry {
    std::string soundId;
    int soundIdHash = 0;    // goes before the text
    float delayTime = 0;
    float volume = 0;             // 0: the sound's own
    FxStartStage startStage{};    // for the tool
    int impactIdx = -1;           // -1: when its phase begins
    FIELDS(SoundEntry, soundId, soundIdHash, delayTime, volume, startStage, impactIdx)
};

ENUM(FxEntryFlags, int, UseCameraShake = 1)
FLAGS(FxEntryFlags)

// A shake of the camera.
struct FxEntry {
    FxEntryFlags flags{};
    bool camShakeLocal = false;
    Vec3 camShakeSize;
    float camShakeMass = 0, camShakeDelayTime = 0, camShakeDuration = 0;
    FxStartStage startStage{};
    FIELDS(FxEntry, flags, camShakeLocal, camShakeSize, camShakeMass, camShakeDelayTime, camShakeDuration, startStage)
};

struct SkillVisualDef {
    static constexpr int CURRENT_VERSION = 100;

    int version = 0;    // below 100 the impact flags do not count
    CastFlowType castFlow = CastFlowType::C;
    SkillLocationType location{};
    float precastDuration = 0, castDuration = 0, castImpactTime = 0;
    std::vector<float> castImpactTimes{0};
    std::vector<CastImpactFlags> castImpactFlags{CastImpactFlags::Hit};
    int seImpactIdx = 0;
    AreaType targetArea{};
    float areaValue = 0;
    bool isProjectile = false;
    float projSpeed = 0;
    int projPerTarget = 0;
    float skillDistance = 0, coolTime = 0;
    int gimmickSkillId = 0, gimmickCharId = 0;
    float gimmickCharTTL = 0;
    SkillDragType dragType{};
    float dragSpeed = 0;
    std::vector<SfxEntry> precastSfxes, castSfxes, castLoopSfxes, targetSfxes, wideTargetSfxes, projectileSfxes, stateSfxes;
    std::vector<SoundEntry> precastSounds, castSounds, castLoopSounds, targetSounds, wideTargetSounds, projectileSounds;
    std::vector<FxEntry> miscFXs;
    AnimId precastAnim{}, castAnim{}, castLoopAnim{};
    CCType ccType{};
    float stateDT = 0;
    int skillFocusCurveIdx = 0, skillFocusCamIdx = 0;
    FIELDS(SkillVisualDef, version, castFlow, location, precastDuration, castDuration, castImpactTime, castImpactTimes,
        castImpactFlags, seImpactIdx, targetArea, areaValue, isProjectile, projSpeed, projPerTarget, skillDistance, coolTime,
        gimmickSkillId, gimmickCharId, gimmickCharTTL, dragType, dragSpeed, precastSfxes, castSfxes, castLoopSfxes, targetSfxes,
        wideTargetSfxes, projectileSfxes, stateSfxes, precastSounds, castSounds, castLoopSounds, targetSounds, wideTargetSounds,
        projectileSounds, miscFXs, precastAnim, castAnim, castLoopAnim, ccType, stateDT, skillFocusCurveIdx, skillFocusCamIdx)

    bool HasFlowFlag(int flag) const { return (int(castFlow) & flag) == flag; }
};

// What a file under Models/Character/Skills holds.
struct SkillVisualFile {
    SkillVisualDef SkillVisualData;
    FIELDS(SkillVisualFile, SkillVisualData)
};
