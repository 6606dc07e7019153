/*
 * Groups the tunable look of battles into one record of plain values, nested by theme.
 * SettingsObject supplies Get(), which hands every reader the same const object, so nothing here
 * changes during a battle. Most members start as zero, an empty string or noColor, so a missing
 * file or a forgotten entry gives a blank value and no error. The few that start with a working
 * number are declared near the end. Most values are read directly; the two skill-focus lists also
 * have accessors that cope with a bad index.
 */
#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Curve.h"
#include "Framework/Settings/SettingsObject.h"

// How battles look and feel: colours, cameras, sounds, speeds. Assets are named by path.
struct BattleVisualSettings : SettingsObject<BattleVisualSettings> {
    // Multipliers and size rates start at 0, not at 1, so a radius multiplied by one that the file
    // leaves out comes to nothing.
    struct FootCircle {
        std::string circleAtlas, bigCircleSpName, smallCircleSpName, plainCircleSpName, dragLineSpName, shadowSpName,
            thickCircleSpName, beamMaterial;
        float beamWidth = 0, beamRepeatLen = 0, beamPanningSpeed = 0;
        // A colour left out is zero in all its parts and cannot be told from one that was set to
        // that on purpose.
        Color partyColor = noColor, partySelectedColor = noColor, nonPartyColor = noColor, enemyColor = noColor,
              conAttackColor = noColor, groupMoveColor = noColor;
        float shadowRadiusMul = 0, smallCircleRadiusMul = 0, bigCircleRadiusMul = 0, smallCircleOpaqueSizeRate = 0,
              bigCircleOpaqueSizeRate = 0;
        // The names repeat the members above letter by letter. A new member needs its name here
        // too, and a renamed one must change in both places.
        FIELDS(FootCircle, circleAtlas, bigCircleSpName, smallCircleSpName, plainCircleSpName, dragLineSpName, shadowSpName,
            thickCircleSpName, beamMaterial, beamWidth, beamRepeatLen, beamPanningSpeed, partyColor, partySelectedColor,
            nonPartyColor, enemyColor, conAttackColor, groupMoveColor, shadowRadiusMul, smallCircleRadiusMul, bigCircleRadiusMul,
            smallCircleOpaqueSizeRate, bigCircleOpaqueSizeRate)
    };
    struct RangeIndicator {
        Color usefulColor = noColor, harmfulColor = noColor, ignoredColor = noColor;
        FIELDS(RangeIndicator, usefulColor, harmfulColor, ignoredColor)
    };
    struct Sfxes {
        std::string protectSfx, goldDropFx, itemDropFx;
        FIELDS(Sfxes, protectSfx, goldDropFx, itemDropFx)
    };
    // Sounds are named by strings here, and an empty one means that the file gave none.
    struct SoundIds {
        std::string battleStart, battleWinPose, battleSuccess, battleFail;
        FIELDS(SoundIds, battleStart, battleWinPose, battleSuccess, battleFail)
    };
    // Each kind of number or caption has its own entry of three colours. Nothing is inherited
    // between them, so a change to all damage colours has to be made in each entry.
    struct CombatResult {
        struct Entry {
            Color fontColorTop = noColor, fontColorBottom = noColor, fontColorEffect = noColor;
            FIELDS(Entry, fontColorTop, fontColorBottom, fontColorEffect)
        };
        Entry enemyNormDmg, enemySkillDmg, allyNormDmg, allySkillDmg;
        // Lists, because combos grow. They are empty until a file fills them and have no accessor
        // here, so a reader must check the index or go through EntryOrFirst.
        std::vector<Entry> comboSeqNumColors, comboDmgColors;
        Entry heal, restoreStemina, restoreFury, cc, immune, buff, debuff, backAttack, allyCriticalCaption, allyMissCaption,
            allyImmuneCaption, enemyCriticalCaption, enemyMissCaption, enemyImmuneCaption;
        FIELDS(CombatResult, enemyNormDmg, enemySkillDmg, allyNormDmg, allySkillDmg, comboSeqNumColors, comboDmgColors, heal,
            restoreStemina, restoreFury, cc, immune, buff, debuff, backAttack, allyCriticalCaption, allyMissCaption,
            allyImmuneCaption, enemyCriticalCaption, enemyMissCaption, enemyImmuneCaption)
    };
    struct GaugeColors {
        Color allyHealth = noColor, allyHealthNonParty = noColor, enemyHealth = noColor, enemyHealthNonParty = noColor,
              stamina = noColor, Fury = noColor, overcharging = noColor, overcharged = noColor;
        FIELDS(GaugeColors, allyHealth, allyHealthNonParty, enemyHealth, enemyHealthNonParty, stamina, Fury, overcharging,
            overcharged)
    };
    // Intensity and fade scale start at 0 as well, so a file that gives just the colour leaves the
    // other two at nothing.
    struct FlashColor {
        Color color = noColor;
        float intensity = 0, fadeTimeScale = 0;
        FIELDS(FlashColor, color, intensity, fadeTimeScale)
    };
    struct ModelFlash {
        FlashColor allySelection, enemySelection, hit, PortraitImpact;
        FIELDS(ModelFlash, allySelection, enemySelection, hit, PortraitImpact)
    };
    // Chosen by position in its list; the accessor below never looks at the name. Inserting an
    // entry in the middle of the file therefore shifts the index of each one after it.
    struct SkillFocusCamAttrib {
        std::string name;
        Vec3 camOffset;
        float forwardBias = 0;
        FIELDS(SkillFocusCamAttrib, name, camOffset, forwardBias)
    };
    // Also chosen by position. This list and the one of cameras are separate and may differ in
    // length: with five cameras and two curves, index 3 gives the fourth camera but the first
    // curve.
    struct SkillFocusCurveAttrib {
        std::string name;
        Curve timeCurve;    // the time scale over the close-up
        float endDelay = 0, pauseEndDelay = 0;
        FIELDS(SkillFocusCurveAttrib, name, timeCurve, endDelay, pauseEndDelay)
    };
    struct ActorTalk {
        float camLookAtYScale = 0, camLookAtXScale = 0, camPitch = 0, camYaw = 0, camDistanceScale = 0;
        FIELDS(ActorTalk, camLookAtYScale, camLookAtXScale, camPitch, camYaw, camDistanceScale)
    };
    struct Ending {
        float victoryAnimMaxTime = 0, camTweenTime = 0, camLookAtHeight = 0, camLookDistance = 0, camLookPitch = 0,
              camNearClip = 0;
        FIELDS(Ending, victoryAnimMaxTime, camTweenTime, camLookAtHeight, camLookDistance, camLookPitch, camNearClip)
    };
    // Placement only. DeveloperConfig has a nested type of the same name with other members; the
    // two are unrelated.
    struct Nameplate {
        float worldPosOffsetScaler = 0, uiPosOffset = 0, dmgFontOffsetFromUiPos = 0;
        FIELDS(Nameplate, worldPosOffsetScaler, uiPosOffset, dmgFontOffsetFromUiPos)
    };
    struct TacticalPause {
        Color dimmerColor = noColor;
        // Both limits start at 0, so without a file the range between them is a single angle.
        float minPitch = 0, maxPitch = 0;
        // Held as a Vec3, unlike the colour above, so it has three parts and no alpha.
        Vec3 charColorAdd;
        float tacticViewTweenTime = 0;
        FIELDS(TacticalPause, dimmerColor, minPitch, maxPitch, charColorAdd, tacticViewTweenTime)
    };
    struct AutoZoomOut {
        float springStrength = 0;
        float camRailingThreshold = 0;    // how far the actors' middle may move before the camera follows
        float headCollisionHOffset = 0;
        bool useFootCollision = false;
        float footCollisionHOffset = 0;
        FIELDS(AutoZoomOut, springStrength, camRailingThreshold, headCollisionHOffset, useFootCollision, footCollisionHOffset)
    };
    struct RoomMoveFactors {
        float runSpeed = 0, runAnimSpeed = 0;
        float transitionTimeForFollowMode = 0, camDistFromActor = 0, camSpringStrength = 0, camPitch = 0, camYaw = 0,
              camLookTargetHeight = 0;
        FIELDS(RoomMoveFactors, runSpeed, runAnimSpeed, transitionTimeForFollowMode, camDistFromActor, camSpringStrength,
            camPitch, camYaw, camLookTargetHeight)
    };
    // Has three colours like CombatResult::Entry, but under other names, so the two types cannot
    // stand in for each other.
    struct FontColorAttrib {
        Color top = noColor, bottom = noColor, outline = noColor;
        FIELDS(FontColorAttrib, top, bottom, outline)
    };
    struct SkillNameView {
        FontColorAttrib descColor, descColorOvercharged, dmgPlusColor;
        FIELDS(SkillNameView, descColor, descColorOvercharged, dmgPlusColor)
    };
    struct CamShakeParam {
        Vec3 size;
        float mass = 0;
        FIELDS(CamShakeParam, size, mass)
    };

    float battleFinishIdleTime = 0, noMovePlaneAlpha = 0, noMovePlaneAlphaMin = 0, raidBossHeightForDmgFont = 0;
    FootCircle footCircle;
    RangeIndicator rangeIndicator;
    Sfxes sfxes;
    SoundIds soundIds;
    CombatResult combatResult;
    GaugeColors gaugeColors;
    ModelFlash modelFlash;
    bool skillFocusUseWorldView = false;
    // Separate from tacticalPause.dimmerColor: changing one leaves the other as it is.
    Color skillFocusDimmerColor = noColor;
    std::vector<SkillFocusCamAttrib> skillFocusCamAttribs;
    std::vector<SkillFocusCurveAttrib> skillFocusCurveAttribs;
    // Three full sets of the same values, one for each look. They share nothing, so a common
    // change of pitch or distance must be made three times.
    ActorTalk actorTalkAllyLook, actorTalkEnemyLook, actorTalkUserLook;
    Ending ending;
    Nameplate nameplate;
    TacticalPause tacticalPause;
    AutoZoomOut autoZoomOut;
    RoomMoveFactors roomMove;
    int escortCharLv = 50;
    // Unlike most values above, these work without a file. The rate called double is 1.5 by
    // default: used as a factor on time, it would pass 60 seconds of battle in 40.
    float longTouchTime = 0.5f, battleDoubleSpeedRate = 1.5f, hpWhiteBarSpeed = 0.5f, hpWhiteBarMinSpeed = 0.1f;
    SkillNameView skillNameView;
    CamShakeParam critHitCamShake;
    FIELDS(BattleVisualSettings, battleFinishIdleTime, noMovePlaneAlpha, noMovePlaneAlphaMin, raidBossHeightForDmgFont,
        footCircle, rangeIndicator, sfxes, soundIds, combatResult, gaugeColors, modelFlash, skillFocusUseWorldView,
        skillFocusDimmerColor, skillFocusCamAttribs, skillFocusCurveAttribs, actorTalkAllyLook, actorTalkEnemyLook,
        actorTalkUserLook, ending, nameplate, tacticalPause, autoZoomOut, roomMove, escortCharLv, longTouchTime,
        battleDoubleSpeedRate, hpWhiteBarSpeed, hpWhiteBarMinSpeed, skillNameView, critHitCamShake)

    // Beyond the end: the first entry.
    const SkillFocusCamAttrib& GetSkillFocusCamAttrib(int idx) const { return EntryOrFirst(skillFocusCamAttribs, idx); }
    // An index is good from 0 to size - 1. With three curves, 2 gives the third, while 3 and -1
    // both give the first. An empty list gives a static blank entry, so the reference can be used
    // without a check, but a wrong index goes unnoticed.
    const SkillFocusCurveAttrib& GetSkillFocusCurveAttrib(int idx) const { return EntryOrFirst(skillFocusCurveAttribs, idx); }
};
