/*
 * Passes achievement calls on to the portal and remembers on the device that the sign-in was
 * cancelled. The calls to the portal run inside Report, which logs a std::exception instead of
 * letting it reach the game.
 */
#include "Logic/Platform/GPGSManager.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/LogService.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/PortalSettings.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPortal.h"

template<class F> static void Report(F&& tellPortal)
{
    try {
        // The lambdas also look up the portal in here, so a std::exception from IPortal::Get is
        // logged like one from the call itself.
        tellPortal();
    } catch (const std::exception& failure) {
        ExceptionUtil::HandleExceptionLog(failure.what(), LogService::GetStackTrace(), LogType::Exception);
    }
}

void GPGSManager::AddAchievement(const std::string& achId, int value)
{
    Report([&] { IPortal::Get().AchievementIncrement(achId, value); });
}

void GPGSManager::UnlockAchievement(const std::string& achId)
{
    Report([&] { IPortal::Get().AchievementUnlock(achId); });
}

void GPGSManager::ShowAchievementsUI()
{
    Report([] { IPortal::Get().ShowAchievements(); });
}

void GPGSManager::JoinKingdom()
{
    // A player without a guild unlocks nothing, so callers needn't check for membership.
    if (IGuildManager::Get().isJoined())
        UnlockAchievement(PortalSettings::Get().achievement2);
}

void GPGSManager::CancelPGS()
{
    DeviceConfig& device = DeviceConfig::instance();
    if (device.cancelPgsLogin)
        return;
    device.cancelPgsLogin = true;
    DeviceConfig::Save();
    QvDebug::Log("cancelPGS");
}
