/*
 * Turns friendliness points into one of seven steps, gives steps and nations their translated
 * names, and limits how often new points may be asked for.
 */
#include "Logic/Guildwar/DiplomacyDefinitions.h"

#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"

#include <algorithm>

static constexpr struct {
    // The rows must rise, since the first limit that isn't exceeded wins: 99 points give step 3,
    // 100 give step 4.
    int high;    // the most points that it takes
    const char* name;
} agreements[] = {{-600, "협약_전쟁"}, {-300, "협약_험악"}, {-100, "협약_불신"}, {99, "협약_중립"}, {299, "협약_호의"},
    {599, "협약_친밀"}, {DiplomacyDefinitions::MAX_FRIENDLINESS_POINT, "협약_동맹"}};
static constexpr int lastAgreement = int(std::size(agreements)) - 1;

int DiplomacyDefinitions::PredictAgreement(int friendlyPnt)
{
    const auto found = std::ranges::find_if(agreements, [&](const auto& agreement) { return friendlyPnt <= agreement.high; });
    // Points above the last limit find no row and count as the last step.
    return std::min(int(found - agreements), lastAgreement);
}

std::string DiplomacyDefinitions::GetAgreementName(int agreement)
{
    return Tr(agreements[std::clamp(agreement, 0, lastAgreement)].name);
}

std::string DiplomacyDefinitions::GetTendencyName(int nation)
{
    static constexpr const char* words[NATIONS] = {"전쟁", "주술", "기술", "농경"};
    return GetTendencyName(words[std::clamp(nation, 0, NATIONS - 1)]);
}

std::string DiplomacyDefinitions::GetTendencyName(std::string_view word) { return Tr(std::string(word) + "민족"); }

bool DiplomacyDefinitions::IsPerformRefresh(int refreshIntervalMinute)
{
    // Shared by all callers. It is set only when a refresh is granted, so refused attempts don't
    // prolong the wait. The first call passes; with 5 minutes, the next passes once more than 300
    // seconds are over.
    static std::optional<double> timeWhenRefresh;
    if (timeWhenRefresh && clocks.unscaled - *timeWhenRefresh <= refreshIntervalMinute * 60)
        return false;
    timeWhenRefresh = clocks.unscaled;
    return true;
}
