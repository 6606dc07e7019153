/*
 * Tells the kind of build and platform from settings that are loaded once, and asks the operating
 * system for machine name, version and memory. The device's id is kept in the preferences instead.
 */
#include "Framework/Session/QvApplication.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Data/Paths.h"
#include "Engine/Data/Preferences.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"

#include <random>
#include <sys/sysinfo.h>
#include <sys/utsname.h>
#include <unistd.h>

BuildSettings& QvApplication::Settings()
{
    // Loaded at the first call and then kept as a copy, so a change through the returned reference
    // lasts for the whole process.
    static BuildSettings settings = [] {
        const auto loaded = QvUtil::LoadSettingsByName<BuildSettings>("BuildSettings");
        return loaded ? *loaded : BuildSettings();
    }();
    return settings;
}

OsType QvApplication::GetOsType()
{
    // Either flag is enough, built for or running on, and Android wins when both systems are set.
    return IsAndroid() || IsMobileAndroid() ? OsType::Android : IsIPhone() || IsMobileIPhone() ? OsType::Ios : OsType::Pc;
}

MarketType QvApplication::marketType()
{
    switch (GetOsType()) {
    case OsType::Android: return MarketType::GooglePlay;
    case OsType::Ios: return MarketType::AppStore;
    default: return MarketType::None;
    }
}

// Made at the first start, so that several clients on one machine are several devices.
std::string QvApplication::GetDeviceId()
{
    constexpr std::string_view key = "device_id";
    if (!preferences::Has(key)) {
        // Four random numbers of eight hex digits each give 32 digits, saved at once so that the
        // next start finds the same id.
        std::random_device chance;
        preferences::SetText(key, Format("{0:X8}{1:X8}{2:X8}{3:X8}", chance(), chance(), chance(), chance()));
        preferences::Save();
    }
    return preferences::GetText(key);
}

std::string QvApplication::GetMachineName()
{
    char name[256]{};
    // A name that is cut off may come without its end mark; the zeroed last byte, held back here,
    // supplies it.
    gethostname(name, sizeof name - 1);
    return name;
}

std::string QvApplication::GetOsText()
{
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.release;
}

int QvApplication::GetMemorySize()
{
    struct sysinfo system {};
    sysinfo(&system);
    // The total is counted in units of `mem_unit` bytes. Widening before the product avoids
    // overflow, and the shift turns bytes into megabytes: 4294967296 becomes 4096.
    return int(uint64_t(system.totalram) * system.mem_unit >> 20);
}

int QvApplication::GetOsVersion()
{
    const std::string text = GetOsText();
    QvDebug::Log(text);
    if (!IsMobileIPhone())
        return 0;
    const std::string word = text.substr(text.rfind(' ') + 1);    // "11.4.1"
    // "Darwin 11.4.1" leaves "11.4.1", then "11". Without a dot the whole word is parsed.
    const auto version = ParseInt(word.substr(0, word.find('.')));
    if (!version)
        QvDebug::Log("Failed to parse the system's version: " + text);
    return int(version.value_or(0));
}

const std::string& QvApplication::safeDataPath() { return IsMobileIPhone() ? paths::cache : paths::data; }
