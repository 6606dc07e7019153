#pragma once
#include "DB/LangType.h"

#include <exception>
#include <string>

ENUM(ServerRegion, int, None, SEA, US, EU, CN, KR)

// What runs here, in which language and currency.
namespace QvUtil {
    int VersionStringToInt(std::string_view version);          // "1.2.3" is 123; 0 unless there are three parts
    std::string GetBuildDateInfo();                            // empty when the build left none
    std::string GetVersionText(bool withExtraInfo = false);    // "1.2.3 2018-05-01 QA"
    std::string GetPlatformName();                             // names the folder of downloads: "android", "ios" or none
    LangType GetDeviceLanguage();
    std::string GetDeepLinkLang(LangType language);    // as links into the portal write it
    std::string GetCurrencyCodeByLangType(LangType langType);
    std::string GetCurrencyCode_ServerRegion();
    bool IsDiskFullException(const std::exception& e);
    // Whether the present scene may start the game without a server: every one that is not a title doing its usual work.
    bool CanStartOfflineMode();
}
