/*
 * Turns a deed of the player into calls to GPGSManager, with most achievement names taken from
 * PortalSettings here. ReportDeed checks the device and the service first; then it unlocks one
 * achievement, leaves the choice to JoinKingdom, or adds one step to three achievements through
 * CountOne.
 */
#include "Logic/Platform/Achievements.h"

#include "Framework/Session/QvApplication.h"
#include "Logic/Platform/GPGSManager.h"
#include "Logic/Platform/PortalSettings.h"

// Three achievements count the same deeds, each up to a goal of its own.
static void CountOne(const std::string& first, const std::string& second, const std::string& third)
{
    for (const std::string* achievement : {&first, &second, &third})
        GPGSManager::AddAchievement(*achievement, 1);
}

void ReportDeed(Deed deed)
{
    // Clearing the first chapter is reported on Android even when UsePGS is false; the other deeds
    // need it.
    const bool hasService = deed == Deed::ClearedFirstChapter || QvApplication::UsePGS();
    if (!QvApplication::IsMobileAndroid() || !hasService)
        return;
    const PortalSettings& names = PortalSettings::Get();
    switch (deed) {
    case Deed::ClearedFirstChapter: return GPGSManager::UnlockAchievement(names.achievement1);
    case Deed::JoinedKingdom: return GPGSManager::JoinKingdom();
    case Deed::GotHero: return CountOne(names.achievement3, names.achievement6, names.achievement9);
    case Deed::BeatBoss: return CountOne(names.achievement4, names.achievement7, names.achievement10);
    case Deed::WonArena: return CountOne(names.achievement5, names.achievement8, names.achievement11);
    }
}
