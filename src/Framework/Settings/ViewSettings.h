/*
 * Keeps the colours, timings, camera data and names that the screens read, grouped in nested
 * structs that together form one settings object. Rarity, grade and promotion step are indexes
 * into colour lists: an update method picks the list and hands it to Paint with the widget and the
 * index. Paint is a private member of the outer struct and stands at its end, yet the nested
 * structs can call it, because a nested struct has the access of a member and bodies are compiled
 * once the outer struct is complete. The update methods change the widgets they get, not the
 * settings. Lists start empty, so code that indexes one must cope with that, as Paint does.
 */
#pragma once
#include "Framework/Math/SmallTypes.h"
#include "Framework/Settings/SettingsObject.h"

#include <algorithm>

// Colours, model cameras and timings of the screens.
struct ViewSettings : SettingsObject<ViewSettings> {
    using Colors = std::vector<Color>;

    struct CaptionTextColors {
        Color enabledBlue = noColor, disabledRed = noColor, lootingLocationOnChat = noColor, enabledExclusiveGearSkill = noColor,
              disabledExclusiveGearSkill = noColor;
        // The names are repeated by hand here and in the structs below, so a new member goes into
        // both the declaration and the list.
        FIELDS(CaptionTextColors, enabledBlue, disabledRed, lootingLocationOnChat, enabledExclusiveGearSkill,
            disabledExclusiveGearSkill)
    };

    // Frames and names of items, heroes and rewards. Widgets that are none are left alone.
    struct Inven {
        // Entry 0 belongs to rarity 0. The two lists are indexed separately and need not have the
        // same length.
        Colors rarityFrameColors, rarityNameColors;    // by rarity
        Color rewardEntryEntranceFeeColor = noColor;
        Colors promoteFrameColor, promoteCharNameColor;    // by step of promotion
        Colors rewardTwoStepGradeColors, rewardThreeStepGradeColors, rewardFourStepGradeColors;
        // Quantity ranges for each kind of reward. Turning a quantity into a grade is not done
        // here: the updateReward methods expect the finished grade, and nothing ties the length of
        // a range list to that of the colour list used for the same reward.
        std::vector<RangePair> rewardEntryGoldQuantityRanges, rewardEntryCrystalQuantityRanges,
            rewardEntryGuildCoinQuantityRanges, rewardEntryArenaCoinQuantityRanges, rewardEntryPExpQuantityRanges;
        Color disabledIconColor = noColor, redJewelSlotColor = noColor, yellowJewelSlotColor = noColor,
              blueJewelSlotColor = noColor, whiteJewelSlotColor = noColor, greenJewelSlotColor = noColor,
              purpleJewelSlotColor = noColor, skyBlueJewelSlotColor = noColor, orangeJewelSlotColor = noColor,
              jobExplorerColor = noColor, jobGladiatorColor = noColor, jobDragonSlayerColor = noColor,
              jobConquerorColor = noColor;
        // The frame sprites for birth grades do not come from these lists but from the fixed
        // gradeFrames below.
        Colors birthGradeColors, birthGradeTextColors;    // by birth grade
        Color soulGaugeColor = noColor, maxSoulGaugeColor = noColor;
        FIELDS(Inven, rarityFrameColors, rarityNameColors, rewardEntryEntranceFeeColor, promoteFrameColor, promoteCharNameColor,
            rewardTwoStepGradeColors, rewardThreeStepGradeColors, rewardFourStepGradeColors, rewardEntryGoldQuantityRanges,
            rewardEntryCrystalQuantityRanges, rewardEntryGuildCoinQuantityRanges, rewardEntryArenaCoinQuantityRanges,
            rewardEntryPExpQuantityRanges, disabledIconColor, redJewelSlotColor, yellowJewelSlotColor, blueJewelSlotColor,
            whiteJewelSlotColor, greenJewelSlotColor, purpleJewelSlotColor, skyBlueJewelSlotColor, orangeJewelSlotColor,
            jobExplorerColor, jobGladiatorColor, jobDragonSlayerColor, jobConquerorColor, birthGradeColors, birthGradeTextColors,
            soulGaugeColor, maxSoulGaugeColor)

        const Colors& rewardEntryGoldFrameColors() const { return rewardFourStepGradeColors; }
        // The accessors tie a kind of reward to a list of steps, so that a reward can move to
        // another list without touching its update method.
        const Colors& rewardEntryCrystalFrameColors() const { return rewardThreeStepGradeColors; }
        // Guild coins, arena coins and player experience share this one list: a changed colour in
        // it shows on all three.
        const Colors& rewardEntryGuildCoinColors() const { return rewardTwoStepGradeColors; }
        const Colors& rewardEntryArenaCoinColors() const { return rewardTwoStepGradeColors; }
        const Colors& rewardEntryPlayerExpColors() const { return rewardTwoStepGradeColors; }

        // Works with any pointer-like type that can be tested and has SetColor, since both
        // parameters are templates. Frame and name may be of different types.
        void updateItemColor(int rarity, const auto& frame, const auto& name) const
        {
            // Each list is clamped by its own length. With seven frame colours and five name
            // colours, rarity 6 takes frame entry 6 but name entry 4.
            Paint(frame, rarityFrameColors, rarity);
            Paint(name, rarityNameColors, rarity);
        }
        // The parameter is called rarity but counts steps of promotion: it indexes the promote
        // lists, not the rarity lists that updateItemColor uses.
        void updateCharColor(int rarity, const auto& frame, const auto& name) const
        {
            Paint(frame, promoteFrameColor, rarity);
            Paint(name, promoteCharNameColor, rarity);
        }
        // Indexed by birth grade. Grades 0 and 1 share the normal frame, so the first name stands
        // twice to keep the other grades at their own index.
        static constexpr const char* gradeFrames[] = {
            "Inven_Char_Boader1_Normal", "Inven_Char_Boader1_Normal", "Inven_Char_Boader2_Rare", "Inven_Char_Boader3_Hero"};
        void updateCharBirthGradeFrame(int nBirthGrade, const auto& frame) const
        {
            // The upper bound 3 is the last index of gradeFrames and must change with its length.
            // Grade 5 gets the entry for 3, and grade -1 the entry for 0.
            if (frame)
                frame->SetSpriteName(gradeFrames[std::clamp(nBirthGrade, 0, 3)]);
        }
        // Returns the colour instead of painting, for callers that need the value itself. It goes
        // through EntryOrFirst and not Paint, so the clamping to the nearest end does not apply
        // here.
        Color GetSoulItemColor(int birthGrade, bool isText) const
        {
            return EntryOrFirst(isText ? birthGradeTextColors : birthGradeColors, birthGrade);
        }
        // The grade counts from 0 in this and the other updateReward methods: a caller that counts
        // from 1 would pass over the first colour. With four gold colours, grades 3 and 4 both
        // show the last one.
        void updateRewardGoldFrame(int nGrade, const auto& frame) const { Paint(frame, rewardEntryGoldFrameColors(), nGrade); }
        void updateRewardCrystalFrame(int nGrade, const auto& frame) const
        {
            Paint(frame, rewardEntryCrystalFrameColors(), nGrade);
        }
        void updateRewardGuildCoinFrame(int nGrade, const auto& frame) const
        {
            Paint(frame, rewardEntryGuildCoinColors(), nGrade);
        }
        void updateRewardArenaCoinFrame(int nGrade, const auto& frame) const
        {
            Paint(frame, rewardEntryArenaCoinColors(), nGrade);
        }
        void updateRewardPexpFrame(int nGrade, const auto& frame) const { Paint(frame, rewardEntryPlayerExpColors(), nGrade); }
    };
    struct PreloadResources {
        std::string white;
        FIELDS(PreloadResources, white)
    };
    struct AmbientSettings {
        AmbientSetting portraitAmbient;
        FIELDS(AmbientSettings, portraitAmbient)
    };
    struct Sounds {
        std::string volumeChangeTestSoundId;
        FIELDS(Sounds, volumeChangeTestSoundId)
    };
    struct TimeColor {
        // Indexed by the grade that updateArenaTimeColor gets; while the list is empty the label
        // keeps the colour it has.
        Colors arenaTimeColor;
        FIELDS(TimeColor, arenaTimeColor)
        void updateArenaTimeColor(int nGrade, const auto& label) const { Paint(label, arenaTimeColor, nGrade); }
    };
    struct SystemColor {
        std::string key;
        Color color = noColor;
        FIELDS(SystemColor, key, color)
    };
    struct SystemColors {
        // A list and not a map: nothing here keeps two entries from having the same key.
        std::vector<SystemColor> colors;
        FIELDS(SystemColors, colors)
        Color FindColor(std::string_view key) const;             // white for an unknown key
        std::string FindColorHex(std::string_view key) const;    // "RRGGBB"
    };
    struct LostTower {
        Colors slateColors, slateFlashColors, difficultyColors;
        FIELDS(LostTower, slateColors, slateFlashColors, difficultyColors)
    };
    struct CommonScrollViewFactor {
        float scrollWheelFactor = 0, momentumAmount = 0, momentumDampingFactor = 0;
        FIELDS(CommonScrollViewFactor, scrollWheelFactor, momentumAmount, momentumDampingFactor)
    };
    struct Arena {
        Colors tierColors;
        FIELDS(Arena, tierColors)
    };
    struct ModelCamAttrib {
        std::string name;
        Vec3 lookPos, lookRot;    // degrees
        float fov = 0, zoomFov = 0, zoomDist = 0, zoomDistExtra = 0;
        FIELDS(ModelCamAttrib, name, lookPos, lookRot, fov, zoomFov, zoomDist, zoomDistExtra)
    };
    struct HemisphereAndRimLightColor {
        Color skyColor = noColor, groundColor = noColor;
        float colorPower = 0;
        Color rimColor = noColor;
        FIELDS(HemisphereAndRimLightColor, skyColor, groundColor, colorPower, rimColor)
    };
    struct GachaColor {
        Color starRed = noColor, starGreen = noColor, starBlue = noColor;
        FIELDS(GachaColor, starRed, starGreen, starBlue)
    };
    struct ButtonAccelInfo {    // a held button repeats faster and faster
        float phaseTime = 0, loopTime = 0;
        int inc = 0;
        FIELDS(ButtonAccelInfo, phaseTime, loopTime, inc)
    };
    struct ModelColliderAttrib {
        std::string name;
        float height = 0, radius = 0;
        FIELDS(ModelColliderAttrib, name, height, radius)
    };
    struct BadgeSpriteInfo {
        // The badge number is stored in the entry itself, so it is not the entry's place in
        // badgeSpriteInfos.
        int badge = 0;
        std::string spriteName;
        FIELDS(BadgeSpriteInfo, badge, spriteName)
    };
    struct QuestTicker {
        float lobbyTickerTime = 0;
        FIELDS(QuestTicker, lobbyTickerTime)
    };

    // This and zoomedCamSpringStrength are the two plain numbers that start at something other
    // than zero.
    float uiParkingTime = 20;
    CaptionTextColors captionTextColors;
    Inven inven;
    Colors guildFlagColors;
    PreloadResources preloadResources;
    AmbientSettings ambientSettings;
    Sounds sounds;
    TimeColor timeColor;
    SystemColors systemColors;
    LostTower lostTower;
    std::vector<CommonScrollViewFactor> commonScrollViewFactors;
    Arena arena;
    std::vector<ModelCamAttrib> modelCamAttribs;
    float zoomedCamSpringStrength = 20, zoomedCamLookYPosOnDyingAnim = 0;
    HemisphereAndRimLightColor hemisphereAndRimLightColor;
    GachaColor gachaColor;
    std::vector<ButtonAccelInfo> buttonAccelInfos;
    std::vector<ModelColliderAttrib> modelColliderAttribs;
    std::vector<BadgeSpriteInfo> badgeSpriteInfos;
    QuestTicker questTicker;
    float npcDialogAutoNextTime = 0, tutorialDialogAutoNextTime = 0;
    FIELDS(ViewSettings, uiParkingTime, captionTextColors, inven, guildFlagColors, preloadResources, ambientSettings, sounds,
        timeColor, systemColors, lostTower, commonScrollViewFactors, arena, modelCamAttribs, zoomedCamSpringStrength,
        zoomedCamLookYPosOnDyingAnim, hemisphereAndRimLightColor, gachaColor, buttonAccelInfos, modelColliderAttribs,
        badgeSpriteInfos, questTicker, npcDialogAutoNextTime, tutorialDialogAutoNextTime)

    const ModelCamAttrib& GetModelCamAttrib(int index) const { return EntryOrFirst(modelCamAttribs, index); }
    Vec3 GetModelCamPos(int index) const;    // zero for an unknown index
    // The settings keep lookRot as a Vec3 in degrees, while callers get the rotation as a Quat.
    Quat GetModelCamRot(int index) const;
    std::string GetBadgeSpriteName(int badge) const;    // empty for an unknown badge

private:
    // Gives a widget the colour of its grade; beyond the ends the nearest one.
    static void Paint(const auto& widget, const Colors& colors, int grade)
    {
        // The test for an empty list has to come before the clamp: without colours the upper bound
        // would be -1, below the lower one, which std::clamp does not allow, and there would be no
        // entry to read. With four colours, grade 7 takes entry 3 and grade -2 takes entry 0.
        if (widget && !colors.empty())
            widget->SetColor(colors[size_t(std::clamp(grade, 0, int(colors.size()) - 1))]);
    }
};
