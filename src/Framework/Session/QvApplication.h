#pragma once
#include "Engine/Base/Registry.h"

ENUM(BuildMode, int, Dev, QA, Live)
ENUM(OsType, int, None, Android, Ios, Pc)
ENUM(MarketType, int, None, GooglePlay, AppStore, Amazon, AlternativeStore, PartnerStore = 101)

// "Settings/BuildSettings" says which kind of build runs. Without that file it is the shipped one for Android phones.
struct BuildSettings {
    BuildMode buildMode = BuildMode::Live;
    bool isAndroid = true, isIPhone = false;                // built for
    bool isMobileAndroid = true, isMobileIPhone = false;    // running on
    bool usePGS = true;                                     // achievements through the Android play-games service
    std::string version = "2.9.0";
    FIELDS(BuildSettings, version, buildMode, isAndroid, isIPhone, isMobileAndroid, isMobileIPhone, usePGS)
};

// Kind of build and platform. Cheap to ask anywhere.
namespace QvApplication {
    BuildSettings& Settings();    // tests may change them

    inline BuildMode GetBuildMode() { return Settings().buildMode; }
    inline bool IsLiveMode() { return GetBuildMode() == BuildMode::Live; }
    inline bool IsQAMode() { return GetBuildMode() == BuildMode::QA; }
    inline bool IsDevMode() { return GetBuildMode() == BuildMode::Dev; }
    inline bool IsAndroid() { return Settings().isAndroid; }
    inline bool IsIPhone() { return Settings().isIPhone; }
    inline bool IsMobileAndroid() { return Settings().isMobileAndroid; }
    inline bool IsMobileIPhone() { return Settings().isMobileIPhone; }
    inline bool IsMobile() { return IsMobileAndroid() || IsMobileIPhone(); }
    inline bool UsePlugins() { return IsMobile(); }
    inline bool UsePGS() { return Settings().usePGS; }
    inline bool UseTranslatedMaker() { return IsDevMode(); }    // "??" before texts from no text table
    constexpr bool IsNetworkTestBuild() { return false; }
    constexpr bool IsForceLogging() { return false; }
    constexpr bool orvanta() { return false; }    // the publisher's own variant
    constexpr bool isAlternativeStore() { return false; }

    OsType GetOsType();
    MarketType marketType();
    std::string GetDeviceId();
    std::string GetMachineName();
    std::string GetOsText();
    int GetMemorySize();    // of the device, in megabytes
    int GetOsVersion();     // of an iPhone, 0 elsewhere
    inline bool IsIPhoneOS9() { return GetOsVersion() > 8; }
    const std::string& safeDataPath();    // home of player files and logs
}
