#include "Logic/Platform/Achievements.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Session/QvApplication.h"
#include "Ports/IPortal.h"

#include <exception>

// By the numbers under which the portal knows them. Three count the same deeds, each to another goal.
static void Tell(Deed deed)
{
    IPortal& portal = IPortal::Get();
    const auto count = [&](std::initializer_list<int> achievements) {
        for (const int achievement : achievements)
            portal.AddAchievement(achievement, 1);
    };
    switch (deed) {
    case Deed::ClearedFirstChapter: return portal.UnlockAchievement(1);
    case Deed::JoinedKingdom: return portal.UnlockAchievement(2);
    case Deed::GotHero: return count({3, 6, 9});
    case Deed::BeatBoss: return count({4, 7, 10});
    case Deed::WonArena: return count({5, 8, 11});
    }
}

void ReportDeed(Deed deed)
{
    const bool hasService = deed == Deed::ClearedFirstChapter || QvApplication::UsePGS();
    if (!QvApplication::IsMobileAndroid() || !hasService)
        return;
    try {
        Tell(deed);
    } catch (const std::exception& failure) {
        ExceptionUtil::HandleExceptionLog(failure.what(), {}, enginelog::Type::Exception);
    }
}
