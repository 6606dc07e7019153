/*
 * Finds the text for an enumeration's member by using its number as an index into a table of keys.
 * Lookups that return a std::string reference keep their translated texts in a static Captions;
 * those that return a std::string by value translate at each call. Both ways check the range, so a
 * number outside the table never reads past its end.
 */
#include "Logic/Common/DisplayNames.h"

#include "DB/LocalizeDB.h"
#include "Logic/Common/Captions.h"

// The position is the number of the StageType. An entry put in the middle would shift the names of
// all that follow, here and in stageTypeToolNames, which has the same order.
static constexpr const char* stageTypeKeys[] = {"탐험지역", "던전타입_튜토리얼", "던전타입_정예", "던전타입_보스전",
    "던전타입_레이드", "던전타입_정복전", "던전타입_투기장", "던전타입_도전의탑", "던전타입_일일던전", "던전타입_요일던전",
    "던전타입_심연의나락"};
static constexpr const char* stageTypeToolNames[] = {
    "일반", "튜토리얼", "정예", "보스전", "레이드", "정복전", "투기장", "도전의탑", "일일던전", "요일던전", "심연의나락"};
static constexpr const char* birthGradeKeys[] = {"태생필터_용병전체", "태생필터_일반", "태생필터_고급", "태생필터_영웅"};
static constexpr const char* rarityKeys[] = {"아이템성급_일반", "아이템성급_고급", "아이템성급_희귀", "아이템성급_영웅",
    "아이템성급_전설", "아이템성급_유물", "아이템성급_파멸", "아이템성급_신화", "아이템성급_영원", "아이템성급_공허"};
static constexpr const char* difficultyKeys[] = {"난이도_쉬움", "난이도_보통", "난이도_어려움"};
static constexpr const char* partyKeys[] = {"파티이름_탐험", "파티이름_결투장_방어", "파티이름_결투장_공격",
    "파티이름_연맹전_공격", "파티이름_레이드", "파티이름_시험던전", "파티이름_연맹전_방어", "파티이름_연맹전_내정", "원정대",
    "파티이름_괴수토벌", "파티이름_보스던전", "파티이름_도전", "파티이름_레이드2", "파티이름_요일던전1", "파티이름_요일던전2",
    "파티이름_요일던전3"};
static constexpr const char* jobKeys[] = {
    "순위없음", "용병_적성_탐험가", "용병_적성_검투사", "용병_적성_사냥꾼", "용병_적성_정복자"};
static constexpr const char* bannedKeys[] = {"", "이미_사용된_영웅입니다", "사용할_수_없는_영웅입니다."};

// The count is deduced from the array, so the range check follows a table that grows.
template<size_t count> static const char* KeyOf(const char* const (&keys)[count], int index)
{
    return index >= 0 && size_t(index) < count ? keys[index] : "";
}

const std::string& StageTypeS::GetTypeString(StageType type)
{
    // Static, because the caller gets a reference into it: the string has to outlive the call.
    static Captions captions(stageTypeKeys);
    return captions[int(type)];
}
std::string_view StageTypeS::GetTypeStringForTool(StageType type) { return KeyOf(stageTypeToolNames, int(type)); }

const std::string& BirthGradeFilterS::GetTypeString(BirthGrade grade)
{
    static Captions captions(birthGradeKeys);
    return captions[int(grade)];
}
const std::string& ItemRarityNames::GetTypeString(int rarity)
{
    static Captions captions(rarityKeys);
    return captions[rarity];
}
const std::string& StageDificultyTypeName::GetTypeString(int difficulty)
{
    static Captions captions(difficultyKeys);
    return captions[difficulty];
}

std::string CharacterPartyTypeNames::GetPartyName(int partyType) { return Tr(KeyOf(partyKeys, partyType)); }
std::string JobNames::GetJobName(int jobType)
{
    const std::string_view key = KeyOf(jobKeys, jobType);
    // A job type outside the table reads like job 0.
    return Tr(key.empty() ? jobKeys[0] : key);
}
std::string CharacterBannedReasonMsgs::GetMsg(CharacterBannedReason reason) { return Tr(KeyOf(bannedKeys, int(reason))); }
