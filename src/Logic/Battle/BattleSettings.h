#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Base/Vec.h"

#include <functional>

// The numbers that tune a battle. Whoever creates a battle fills them from the settings and the developer's switches.

// The measures of a model that count in the fight: the same with and without a window.
struct ModelMetrics {
    float height = 1.8f;
    float dyingLength = 1.2f;    // of its animation, in seconds
    float specialActionLength = 1.5f;
    FIELDS(ModelMetrics, height, dyingLength, specialActionLength)
};

struct SkillFocusTimes {
    float endDelay = 0.3f, pauseEndDelay = 0.1f;    // seconds after the impact that counts
    FIELDS(SkillFocusTimes, endDelay, pauseEndDelay)
};

struct BattleSettings {
    float dragSkillSpacing = 1.3f;        // left between two actors after a dash or a pull
    float preCoolTimeRandomMax = 0.5f;    // of the enemies' first normal attacks
    float battleFinishIdleTime = 1;
    float roomMoveRunSpeed = 6, roomMoveRunAnimSpeed = 1.5f;
    std::string protectSfx = "sfx_Protect";
    std::vector<SkillFocusTimes> skillFocusTimes{{}};    // by curve; others take the first
    TextMap<Vec2> roomSizes;                             // by room camera: width and depth
    TextMap<ModelMetrics> models;                        // by model; others have the defaults
    FIELDS(BattleSettings, dragSkillSpacing, preCoolTimeRandomMax, battleFinishIdleTime, roomMoveRunSpeed, roomMoveRunAnimSpeed,
        protectSfx, skillFocusTimes, roomSizes, models)

    // After how many seconds an effect ends by itself, as its file says. 0: it does not. Asked for those that hit at their end.
    std::function<float(const std::string& sfx)> getSfxDecayTime = [](const std::string&) { return 0.f; };

    Vec2 GetRoomSize(std::string_view cameraName) const;
    const ModelMetrics& GetModelMetrics(std::string_view model) const;
};

// What developers may switch. Everything is off in a live build.
struct BattleCheats {
    bool battleCheat = false;    // without it the next two lines do not count
    bool allyImmortal = false, enemyImmortal = false, allyDontConsumeMP = false, enemyDontConsumeMP = false,
         supressAutoSkill = false, supressTargetChange = false, dontConsumeGuardianMP = false;
    float allyAtkMul = 1, enemyAtkMul = 1;
    static constexpr int withoutLevels = 1, immuneAlways = 3;
    int dontCCResist = 0;    // 1: levels do not help, 2: no resistance
    int forceJudge = 0;      // 1: miss, 2: critical, 3: immune
    int overrideAllyBuffATK = 0;
    BattleFirstEnterForceType firstEnterForce{};
    BattleDifficultyForceType battleDifficultyForce{};
    bool battleSpeedHigh = false, allyUseAggro = false, notUseAggro = false;
    bool noSkillFocus = false, skillFocusNoZoom = false, skillFocusTimePause = false, enableSkillFocusOnTestScene = false;
    bool dontUseActorPool = false, dontUseSkillSfxPool = false;
    bool turnOffBattleSfx = false, turnOffBattleSound = false;
    float idleTimeOnPathFailed = 0;
};
