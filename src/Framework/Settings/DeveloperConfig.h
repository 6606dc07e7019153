/*
 * Describes the switches that developers can set, as one record with nested groups. Get() hands
 * out a reference that can be written to, so a change is seen at once by all code that asks
 * afterwards, yet it lasts beyond this run only if Save() follows. The defaults are chosen to
 * leave the game as it is: false, 0, empty, or 1 for factors. Since a live build gets these
 * defaults, a new switch must have a default that suits players.
 */
#pragma once
#include "Framework/Log/LogTag.h"
#include "Framework/Session/SessionTypes.h"

ENUM(EditorFrameRateType, int, Rate60, DependOnClientConfig, Unlimit)

// Switches for developers, kept as JSON in the preferences. A live build always has the defaults. The code that a switch
// changes asks for it; here it is only stored.
struct DeveloperConfig {
    struct FilePair {
        std::string first, second;
        FIELDS(FilePair, first, second)
    };
    // The flag is apart from the list, so the pairs can stay stored while the override is off.
    struct ScenarioFileOverride {
        bool enabled = false;
        std::vector<FilePair> list;
        FIELDS(ScenarioFileOverride, enabled, list)
    };
    struct Nameplate {
        bool showName = false;
        FIELDS(Nameplate, showName)
    };
    struct Misc {
        bool useCustomLogTagFlags = false;
        // None is the default but also a possible choice, so the flag above is needed to tell
        // whether this value counts.
        QvLogTagFlags customLogTagFlags = QvLogTagFlags::None;
        bool disableAssert = false, skillupFree = false, simpleUnitTest = false;
        std::string loginId;
        bool useTLog = false, contentsUnlock = false, dungeonFree = false, tutorialSkipBt = false, battleTreakAlways = false,
             useFastVictory = false;
        int reservedNewPlayerLv = 0, guildwarTeamIdx = 0;
        float idleTimeOnPathFailed = 0;
        bool unlimitSweepBattle = false, gwarDevMode = false, openGwarOnlyUi = false, notShowGwarEnterPopup = false;
        // None is the value 0, below Dev at 100, and names no server stage.
        ServiceType forceServiceType = ServiceType::None;
        bool neverClientSideCheck = false;
        int forceDemoBattle = 0;
        bool showDevTitleUiBt = false, enableBundleDownload = false, useCustomSavedTutorials = false, dontUseActorPool = false,
             dontUseSkillSfxPool = false, guildUsuspation = false, neverLogging = false;
        EditorFrameRateType editorFrameRate = EditorFrameRateType::Rate60;
        bool dontMoveTitleOnChangeLang = false, dontCheckGuildJoinCool = false, drawBones = false, useRealShadow = false;
        int forceRegion = 0;
        FIELDS(Misc, useCustomLogTagFlags, customLogTagFlags, disableAssert, skillupFree, simpleUnitTest, loginId, useTLog,
            contentsUnlock, dungeonFree, tutorialSkipBt, battleTreakAlways, useFastVictory, reservedNewPlayerLv, guildwarTeamIdx,
            idleTimeOnPathFailed, unlimitSweepBattle, gwarDevMode, openGwarOnlyUi, notShowGwarEnterPopup, forceServiceType,
            neverClientSideCheck, forceDemoBattle, showDevTitleUiBt, enableBundleDownload, useCustomSavedTutorials,
            dontUseActorPool, dontUseSkillSfxPool, guildUsuspation, neverLogging, editorFrameRate, dontMoveTitleOnChangeLang,
            dontCheckGuildJoinCool, drawBones, useRealShadow, forceRegion)
    };
    struct Battle {
        int firstEnterForce = 0, battleDifficultyForce = 0;
        // These switches are independent. Nothing here stops allyUseAggro and notUseAggro from
        // both being true, so the code that reads them settles which one wins.
        bool allyUseAggro = false, notUseAggro = false, noSkillFocus = false, skillFocusNoZoom = false, showGimmickHPBar = false,
             enableSkillFocusOnTestScene = false, supressAutoZoomOut = false, skillFocusTimePause = false;
        // A plain number has no unset state: 0 is the default, so an override to 0 cannot be told
        // from no override.
        int overrideAllyBuffATK = 0, overrideEnemyBuffHP = 0, overrideEnemyBuffAtk = 0, overrideEnemyBuffDef = 0;
        bool noBuildingBuff = false, battleSpeedHigh = false;
        FIELDS(Battle, firstEnterForce, battleDifficultyForce, allyUseAggro, notUseAggro, noSkillFocus, skillFocusNoZoom,
            showGimmickHPBar, enableSkillFocusOnTestScene, supressAutoZoomOut, skillFocusTimePause, overrideAllyBuffATK,
            overrideEnemyBuffHP, overrideEnemyBuffAtk, overrideEnemyBuffDef, noBuildingBuff, battleSpeedHigh)
    };
    struct Network {
        bool bluntMode = false;
        // As with the battle overrides, 0 is what a developer who sets nothing has.
        float overrideNetworkTimeout = 0;
        int forceNetError = 0;
        std::string forceNetErrorFilterCmd;
        FIELDS(Network, bluntMode, overrideNetworkTimeout, forceNetError, forceNetErrorFilterCmd)
    };
    struct OldBattle {
        bool fixRandomSeed = false, skipRealBattle = false;
        FIELDS(OldBattle, fixRandomSeed, skipRealBattle)
    };
    struct SpotWar {
        // One of the few values here that do not start at zero or false.
        int warPhaseDurationMin = 180;
        FIELDS(SpotWar, warPhaseDurationMin)
    };
    // Not part of the record below.
    struct CustomLog {
        bool useCustomLogCat = false;
        FIELDS(CustomLog, useCustomLogCat)
    };
    struct Tutorial {
        bool showGimmickHPBar = false;
        FIELDS(Tutorial, showGimmickHPBar)
    };

    // Both overrides rest at an empty value, 0 here and no text below, so neither can express that
    // value as a wish.
    int versionOverride = 0;
    std::string deviceIdOverride, codeTest;
    bool battleCheat = false, allyImmortal = false, enemyImmortal = false;
    // Factors, so 1 changes nothing and 0 would wipe out the attack. At 1.5, an attack of 200
    // would become 300.
    float allyAtkMul = 1, enemyAtkMul = 1;
    bool supressTargetChange = false, supressAutoSkill = false, allyDontConsumeMP = false, enemyDontConsumeMP = false,
         dontConsumeGuardianMP = false;
    int forceJudge = 0, dontCCResist = 0;
    ScenarioFileOverride sfo;
    Nameplate np;
    Misc misc;
    Battle battle;
    Network network;
    OldBattle oldBattle;
    SpotWar spotWar;
    // The stored JSON is made from this list. A group that is declared above but has no member
    // named here is not kept, and a new member must be added here to survive a restart.
    FIELDS(DeveloperConfig, versionOverride, deviceIdOverride, codeTest, battleCheat, allyImmortal, enemyImmortal, allyAtkMul,
        enemyAtkMul, supressTargetChange, supressAutoSkill, allyDontConsumeMP, enemyDontConsumeMP, dontConsumeGuardianMP,
        forceJudge, dontCCResist, sfo, np, misc, battle, network, oldBattle, spotWar)

    static inline bool showConsoleLog = false, checkmemoryProfile = false;    // not stored

    // Do not keep the reference past shutdown, when the object is destroyed. In live mode it leads
    // to a separate object that Save() does not write.
    static DeveloperConfig& Get();
    static DeveloperConfig& Instance() { return Get(); }
    // Writes the whole record, not just what changed. Before Get() has loaded one there is nothing
    // to write, and the call does nothing.
    static void Save();
};
