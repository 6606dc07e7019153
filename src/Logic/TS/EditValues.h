/*
 * Defines the pieces from which an element's editable sentence is built. GetEditValues returns a
 * list of EditValue, a variant of plain strings and the small structs here, and SetEditValue takes
 * one back together with its index. The structure's type tells an editor what kind of input to
 * offer, and its fields carry the current value with limits and captions. The caption tables at
 * the end are indexed by enumeration values, so their order is tied to ElementTypes.h.
 */
#pragma once
#include "Logic/TS/Values.h"

#include <variant>

// How a tool for authors shows and edits the parameters of conditions and actions. No battle needs any of it.
//
// An element gives a sentence of texts and values. What the author has changed comes back by its place in the sentence.
namespace TS {
    // Point comes first, so it is what an empty AmountType{} means.
    ENUM(AmountType, int, Point, Percent)

    struct TsvNull : Value {};
    // Has no data, like TsvNull: which alternative the variant holds is all that it says.
    struct TsvNextLine : Value {};
    struct TsvBoolOption : Value {
        std::string caption;
        bool value = false;
    };
    struct TsvText : Value {
        std::string text;
        float fieldWidth = 0, fieldHeight = 0;
        std::string substTextForEmpty;
    };
    struct TsvOnOff : Value {
        bool state = false;
        std::vector<std::string> stateText;
    };
    // Both caption pairs are in the order off, on, to fit a state of 0 or 1. One pair is worded as
    // a command for actions, the other as a state for conditions.
    struct TsvSwitch : Value {
        bool forAction = false;
        int state = 0;
        static constexpr const char* actionCaptions[] = {"끈다.", "켠다."};
        static constexpr const char* conditionCaptions[] = {"꺼짐", "켜짐"};
    };
    // Unless limits are given, the range is that of the whole int64_t, so no number is shut out.
    struct TsvIntNumber : Value {
        int64_t num = 0, minVal = INT64_MIN, maxVal = INT64_MAX;
        int fieldWidth = 100;
        int64_t defaultVal = 0;
        std::string substTextForDefaultVal;    // shown in place of the default
    };
    // Both limits begin at 0, not at an open range as in TsvIntNumber, so whoever makes one has to
    // give the limits too.
    struct TsvFloatNumber : Value {
        float num = 0, minVal = 0, maxVal = 0;
    };
    struct TsvRandomIntNumber : Value {
        int randFrom = 0, randTo = 0;
    };
    // An empty modType is Absolute, the first name of PntModType.
    struct TsvModifyNumber : Value {
        PntModType modType{};
        int randFrom = 0, randTo = 0;
    };
    struct TsvQualifiedNumber : Value {
        int cnt = 0;
        QuantityComp2 comp{};
    };
    struct TsvNumSelection : Value {
        int num = 0;
        std::vector<std::string> captions;
        int uiWidth = 0;
    };
    // The choice is held as the text itself and not as a place in textList, so it survives a
    // reordered list. TsvNumSelection holds a number instead.
    struct TsvTextSelection : Value {
        std::string value;
        std::vector<std::string> textList;
    };
    struct TsvKeyValueList : Value {
        std::vector<std::string> keys, values;
    };
    // Keeps only the number. Which enumeration it belongs to isn't recorded, so the element that
    // gave it must cast it back.
    struct TsvEnum : Value {
        int enumValue = 0;
        float fieldWidth = 0;
    };
    struct TsvColor : Value {
        float r = 0, g = 0, b = 0;
    };
    struct TsvTriggerSystemIdx : Value {
        int idx = 0;
    };
    struct TsvRoomId : Value {
        int roomId = 0;
    };
    struct TsvSkillId : Value {
        int skillId = 0;
        bool treatInvalidIdAsAny = false;
    };
    struct TsvSkillIdList : Value {
        std::vector<int> skillIds;
    };
    struct TsvStatPntType : Value {
        StatPntType pntType{};
    };
    // A fresh one means Absolute, Point and 0; a maker that wants to add or to use a percentage
    // must say so.
    struct TsvStatPntModification : Value {
        StatPntType pntType{};
        int value = 0;
        AmountType amountType{};
        PntModType modType{};
    };
    // Starts at EqualOrLess, while TsvCompareOp2 starts at Equal, because their enumerations begin
    // with different names.
    struct TsvCompareOp : Value {
        QuantityComp comp{};
    };
    struct TsvCompareOp2 : Value {
        QuantityComp2 comp{};
    };
    struct TsvPointModOp : Value {
        PntModType modType{};
    };
    // TsvGetGenericPnt comes in through Values.h, as elements also keep it as a field of their
    // own.
    struct TsvGetGenericPntArray : Value {
        std::vector<TsvGetGenericPnt> array;
    };
    struct TsvLocation : Value {
        LocationType locType{};
        std::string locName;
    };
    // Apart from TsvLocation because its type is LocationType2, whose first value is None: a fresh
    // one names no place.
    struct TsvLocation2 : Value {
        LocationType2 locType{};
        std::string locName;
    };
    struct TsvActorSelection : Value {
        ActorSelectType selType{};
        std::string selName;
        int selCnt = 0;
        bool useQualifier = false;                     // at most `selCnt`, or all
        std::vector<ActorSelectType> selTypeFilter;    // what the author may choose
        bool useCaption2 = false;

        // Without a count: useQualifier stays false and selCnt 0. The third argument decides
        // between the constructors, a list here and an int in the other.
        TsvActorSelection(ActorSelectType type, std::string name, std::vector<ActorSelectType> filter, bool useCaption2)
            : selType(type),
              selName(std::move(name)),
              selTypeFilter(std::move(filter)),
              useCaption2(useCaption2)
        {
        }
        // Giving a count is what turns useQualifier on, even when the count is 0. The captions for
        // an actor named before can't be asked for here.
        TsvActorSelection(ActorSelectType type, std::string name, int cnt, std::vector<ActorSelectType> filter)
            : selType(type),
              selName(std::move(name)),
              selCnt(cnt),
              useQualifier(true),
              selTypeFilter(std::move(filter))
        {
        }
    };
    struct TsvActorTalk : Value {
        bool useActorName = false;
        std::string actorName, title, text, soundId;
        float timeout = 0;
        bool showTypewriteTimeFactor = false;
        float typingTime = 0;
        ActorTalkLookType lookType{};
    };
    // This struct and the next ones wrap a single enumeration each. Having a type of their own
    // lets the receiver of an EditValue see which enumeration is meant.
    struct TsvVictory : Value {
        VictoryType val{};
    };
    struct TsvSuccess : Value {
        SuccessType val{};
    };
    struct TsvTeamType : Value {
        TeamType val{};
    };
    struct TsvRelTeamType : Value {
        RelTeamType val{};
    };
    struct TsvAttachSite : Value {
        AttachmentSite val{};
    };
    struct TsvAttachType : Value {
        SfxAttachType val{};
    };
    struct TsvEndScenarioPostOpType : Value {
        EndScenarioPostOp postOp{};
    };

    // A piece of the sentence: a text that stands as it is, or a value that can be edited.
    using EditValue = std::variant<std::string, TsvNull, TsvNextLine, TsvBoolOption, TsvText, TsvOnOff, TsvSwitch, TsvIntNumber,
        TsvFloatNumber, TsvRandomIntNumber, TsvModifyNumber, TsvQualifiedNumber, TsvNumSelection, TsvTextSelection,
        TsvKeyValueList, TsvEnum, TsvColor, TsvTriggerSystemIdx, TsvRoomId, TsvSkillId, TsvSkillIdList, TsvStatPntType,
        TsvStatPntModification, TsvStatusModOp, TsvCompareOp, TsvCompareOp2, TsvPointModOp, TsvGetGenericPnt,
        TsvGetGenericPntArray, TsvLocation, TsvLocation2, TsvActorSelection, TsvActorTalk, TsvVictory, TsvSuccess, TsvTeamType,
        TsvRelTeamType, TsvAttachSite, TsvAttachType, TsvEndScenarioPostOpType>;

    // ---- Captions, by the values of their enumerations ----

    struct ActorSelectTypeS {
        // Indexed by ActorSelectType, with 17 entries for its 17 names. SpecificName, for example,
        // is 8 and finds "특정 액터", the ninth caption. A new name needs a caption at the same place
        // in both tables.
        static constexpr const char* values[] = {"현재 액터", "현재 액터의 포스", "현재 액터의 팀", "현재 액터의 상대팀", "포스",
            "중립 액터들", "아군 액터들", "적군 액터들", "특정 액터", "모든 액터들", "현재 액터의 스킬 타겟", "현재 액터의 타겟",
            "아군 파티원들", "적군 파티원들", "특정 중립 액터", "특정 아군 액터", "특정 적군 액터"};
        // In a sentence that has named an actor before.
        static constexpr const char* values2[] = {"그 액터", "그 액터의 포스", "그 액터의 팀", "그 액터의 상대팀", "포스",
            "중립 액터들", "아군 액터들", "적군 액터들", "액터", "모든 액터들", "그 액터의 스킬 타겟", "그 액터의 타겟",
            "아군 파티원", "적군 파티원", "특정 중립 액터", "특정 아군 액터", "특정 적군 액터"};
    };
    struct GenericPntTypeNames {
        // In the order of GenericPntType: Static is 0 and takes the first caption, RewardPnt is 7
        // and takes the eighth.
        static constexpr const char* value[] = {
            "상수", "랜덤", "넘버", "타이버", "스코어", "지정액터의 스텟", "현재액터의 스텟", "보상포인트"};
    };
    struct ActorCountingCondTypeS {
        // Any, Alived and Dead are 0, 1 and 2. The alias below serves ActorAliveCondType, which is
        // the same enumeration.
        static constexpr const char* values[] = {"Any", "살아있는", "죽은"};
    };
    using ActorAliveCondTypeS = ActorCountingCondTypeS;
    struct CNBTTeamFilterS {
        static constexpr const char* values[] = {"ANY팀", "같은팀", "상대팀"};
    };
}
