#pragma once
#include "DB/BattleVocabulary.h"
#include "DB/BuildingDB.h"
#include "Engine/Base/Vec.h"
#include "Entity/Character.h"
#include "Entity/TimedEvent.h"

#include <span>

class UILabel;

ENUM(HotTimeType, int, None, StageGoldUp, StageCharExpUp, StageSoulStoneUp, StageToolUp, StageStaminaDown,
    StageSpecialStaminaDown, EventBox1Up, EventBox2Up, EventBox3Up)

// Texts, colours and sprites that many screens show.
namespace UiUtil {
    // What is gained or lost, in green or red with an arrow. Nothing for 0.
    std::string MakeCompString(int delta);
    std::string MakeCompString(float delta);
    std::string MakeCompString(float delta, int decimalDigits);

    std::string GetHeroNameWithGrade(ICharacter& hero);    // "Maelis + 2"
    std::string GetGradeString(int birthGrade);
    Color GetBirthGradeColor(int birthGrade);

    // Sockets of gear. Other options have none.
    std::string_view GetJewelSlotSpriteName(ItemOptType type, bool on);
    Color GetJewelSlotSpriteColor(ItemOptType type);
    bool IsJewelSlot(ItemOptType type);
    std::string_view GetEmptyItemWearFrameSpriteName(ItemWearType type);

    std::string GetNationFlagName(int nationCode);
    std::string GetNationName(int nationCode);
    void DisplayGWarTime(std::span<const Ref<UILabel>> guildwarTimeText);    // three labels

    std::string_view GetHotTimeEventIcon(HotTimeType type);
    std::string GetHotTimeEventTitle(HotTimeType type);
    std::string GetHotTimeEventDesc(const HotTime& hotTime);

    std::string GetStringRecvtime(int64_t date);    // "9:05:30" for today, else "2 days ago"

    std::string GetBuildingName(BuildingType type);
    std::string GetBuildingEffectString(BuildingEffectType effectType, int effectVal);
    inline std::string GetBuildingEffectString(const BuildingDef& def)
    {
        return GetBuildingEffectString(def.effectType, def.effectVal);
    }
}
