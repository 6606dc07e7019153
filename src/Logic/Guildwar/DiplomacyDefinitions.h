#pragma once
#include <string>

// What the four nations of the war's map think of the guilds: from -1000 to 1000 points, in seven steps.
namespace DiplomacyDefinitions {
    constexpr int GUILDS = 4, NATIONS = 4, MAX_FRIENDLINESS_POINT = 1000;

    int PredictAgreement(int friendlyPnt);                 // the step that these points mean
    std::string GetAgreementName(int agreement);           // "Friendly"
    std::string GetTendencyName(int nation);               // "Field Clans"
    std::string GetTendencyName(std::string_view word);    // by the word that the server has for it

    // Whether the player may ask for new points of his own: not within so many minutes after the last time.
    bool IsPerformRefresh(int refreshIntervalMinute);
}
