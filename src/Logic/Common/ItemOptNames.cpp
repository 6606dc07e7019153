/*
 * Turns an option of gear into words: its name, its name with a percent mark, or a sentence with
 * the value filled in. Two tables are indexed by the number of ItemOptType, so a new option needs
 * a row at the same place in both. The unit found there decides whether a mark is added, how the
 * value is scaled and whether a sentence is made at all.
 */
#include "Logic/Common/ItemOptNames.h"

#include "Logic/Common/Captions.h"

#include <cmath>

// By ItemOptType.
static constexpr const char* nameKeys[] = {"장비옵션_없음", "장비옵션_생명력", "장비옵션_생명회복(초당)", "장비옵션_마나",
    "장비옵션_마나회복(초당)", "장비옵션_공격력", "장비옵션_방어력", "장비옵션_적중", "장비옵션_회피", "장비옵션_치명타",
    "장비옵션_치명타데미지", "장비옵션_상태이상면역", "장비옵션_속성효과면역", "장비옵션_이동속도", "장비옵션_공격속도",
    "장비옵션_무작위_보석_홈", "장비옵션_다색_보석_홈", "장비옵션_붉은색_보석_홈", "장비옵션_노란색_보석_홈",
    "장비옵션_푸른색_보석_홈", "장비옵션_치명타저항", "장비옵션_치명타피해량", "장비옵션_하얀색_보석_홈",
    "장비옵션_초록색_보석_홈", "장비옵션_보라색_보석_홈", "장비옵션_하늘색_보석_홈", "장비옵션_주황색_보석_홈",
    "장비옵션_생명력_%증가", "장비옵션_마나_%증가", "장비옵션_공격력_%증가", "장비옵션_방어력_%증가", "장비옵션_받는_회복량",
    "장비옵션_스킬_회복량", "장비옵션_공격시_피해량", "장비옵션_피격시_피해량", "장비옵션_생명력_흡수", "장비옵션_고정피해_증가"};

using enum StatUnitType;
static constexpr struct {
    StatUnitType unit;
    const char* descKey;    // of a text with a place for the value
} descriptions[] = {{Point, "없음"}, {Point, "생명력_{0}_증가"}, {Point, "N/A"}, {Point, "N/A"}, {Point, "N/A"},
    {Point, "공격력_{0}_증가"}, {Point, "방어력_{0}_증가"}, {Pertth, "적중률_{0}%_증가"}, {Pertth, "회피율_{0}%_증가"},
    {Pertth, "치명타율_{0}%_증가"}, {Pertth, "치명타_공격시_데미지_{0}%_증가"}, {Pertth, "상태이상_저항_{0}%_증가"}, {Pertth, ""},
    {Percent, "이동속도_{0}%_증가"}, {Percent, "공격속도_{0}%_증가"}, {None, ""}, {None, ""}, {None, ""}, {None, ""}, {None, ""},
    {Pertth, "치명타_저항_{0}%_증가"}, {Pertth, "치명타_피격시_피해량_{0}%_감소"}, {None, ""}, {None, ""}, {None, ""}, {None, ""},
    {None, ""}, {Pertth, "생명력_{0}%_증가"}, {Pertth, "마나_{0}%_증가"}, {Pertth, "공격력_{0}%_증가"},
    {Pertth, "방어력_{0}%_증가"}, {Pertth, "받는_회복량_{0}%_증가"}, {Pertth, "스킬_회복량_{0}%_증가"},
    {Pertth, "공격시_데미지_{0}%_증가"}, {Pertth, "피격시_피해량_{0}%_감소"}, {Point, ""}, {Point, ""}};
// Catches a row added to one table only. Swapped rows pass, so keep the order of the enum.
static_assert(std::size(nameKeys) == std::size(descriptions));

const std::string& ItemOptTypeS::GetTypeString(ItemOptType type)
{
    // Kept for the whole run, since callers receive a reference. The type must lie within
    // nameKeys.
    static Captions captions(nameKeys);
    return captions[int(type)];
}

std::string ItemOptTypeS::GetNameAlone(ItemOptType type)
{
    const StatUnitType unit = ItemOptTypeUtil::GetUnit(type);
    return GetTypeString(type) + (unit == Pertth || unit == Percent ? " %" : "");
}

StatUnitType ItemOptTypeUtil::GetUnit(ItemOptType type)
{
    // A negative type becomes a huge size_t, so one test covers both ends.
    return size_t(type) < std::size(descriptions) ? descriptions[size_t(type)].unit : Point;
}

std::string ItemOptTypeUtil::MakeDescString(ItemOptType type, int optVal)
{
    if (size_t(type) >= std::size(descriptions))
        return {};
    const auto& [unit, descKey] = descriptions[size_t(type)];
    // Tested before the sentence key, so that a socket yields its name.
    if (unit == None)
        return ItemOptTypeS::GetTypeString(type);
    if (!*descKey)
        return {};
    // The sentences themselves say whether the stat rises or falls, so the sign is dropped.
    // Widening first keeps abs defined for the lowest int.
    const int64_t size = std::abs(int64_t(optVal));
    // 150 ten-thousandths become 1.5; dividing as float keeps the fraction.
    return unit == Pertth ? Tr(descKey, float(size) / 100) : Tr(descKey, size);
}
