/*
 * Turns version texts into numbers, puts together the version line, translates languages into the
 * codes of device, portal and shops, and judges whether offline play may start or a disk is full.
 * One language table serves both ways: the environment's text is matched against its device codes,
 * and CodesOf looks up a row by language. Build facts come from QvApplication, while the
 * developer's settings can override the version.
 */
#include "Framework/Session/QvUtilClient.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvVersion.h"
#include "Framework/Settings/DeveloperConfig.h"

#include <algorithm>
#include <cerrno>
#include <system_error>

QvVersion QvVersion::Current()
{
    // Zero means no override. Any other number is taken as it is, so it must have the form that
    // VersionStringToInt gives, such as 290 for "2.9.0".
    const int overridden = DeveloperConfig::Get().versionOverride;
    return overridden ? overridden : QvUtil::VersionStringToInt(QvApplication::Settings().version);
}

int QvUtil::VersionStringToInt(std::string_view version)
{
    // Without exactly two dots the answer is 0; with them, a part that is no number throws.
    if (std::ranges::count(version, '.') != 2)
        return 0;
    int value = 0;
    // "2.9.0" grows from 2 to 29 to 290. The last part finds no dot, so its end is the text's end
    // and the step past it stops the loop. Through `<=` an empty last part, as in "2.9.", is still
    // looked at.
    for (size_t start = 0; start <= version.size();) {
        const size_t end = std::min(version.find('.', start), version.size());
        const auto part = ParseInt(version.substr(start, end - start));
        if (!part)
            throw std::invalid_argument("Not a version: " + std::string(version));
        value = value * 10 + int(*part);
        start = end + 1;
    }
    return value;
}

struct AppBuildInfo {
    std::string date;
    FIELDS(AppBuildInfo, date)
};

std::string QvUtil::GetBuildDateInfo()
{
    // Kept once it is found. Without the file the date stays empty, and each call looks for it
    // again.
    static std::string date;
    if (date.empty() && assets::LoadBytes("BuildInfo"))
        date = LoadJsonFile<AppBuildInfo>("BuildInfo", true).date;
    return date;
}

std::string QvUtil::GetVersionText(bool withExtraInfo)
{
    const std::string version = QvVersion::Current().ToString();
    if (!withExtraInfo)
        return version;
    const char* kind = QvApplication::IsLiveMode() ? "LIVE" : QvApplication::IsQAMode() ? "QA" : "DEV";
    return Format("{0} {1} {2}", version, GetBuildDateInfo(), kind);
}

std::string QvUtil::GetPlatformName() { return QvApplication::IsAndroid() ? "android" : QvApplication::IsIPhone() ? "ios" : ""; }

// What the device, the portal and the shops call each language.
struct LanguageCodes {
    LangType language;
    const char *device, *portal, *currency;
};
// The order matters, because the first match wins. "zh_CN" and "zh_SG" must stand before "zh",
// which catches the rest, such as "zh_TW". English must stay first, as CodesOf falls back on the
// first row.
static constexpr LanguageCodes languages[] = {
    {LangType::ENG, "en", "en", "USD"},
    {LangType::KOR, "ko", "ko", "KRW"},
    {LangType::JPN, "ja", "ja", "JPY"},
    {LangType::SCN, "zh_CN", "zh-hans", "CNY"},
    {LangType::SCN, "zh_SG", "zh-hans", "CNY"},
    {LangType::TCN, "zh", "zh-hant", "TWD"},
    {LangType::SPA, "es", "es", "EUR"},
    {LangType::GER, "de", "de", "EUR"},
    {LangType::FRE, "fr", "fr", "EUR"},
    {LangType::RUS, "ru", "ru", "RUB"},
    {LangType::POR, "pt", "pt", "EUR"},
    {LangType::VIE, "vi", "vi", "VND"},
    {LangType::THA, "th", "th", "THB"},
    {LangType::IND, "id", "id", "IDR"},
};
// Where a language has two rows the first one answers; both rows of SCN have the same portal and
// currency codes. A language without a row gets the English ones.
static const LanguageCodes& CodesOf(LangType language)
{
    for (const LanguageCodes& codes : languages)
        if (codes.language == language)
            return codes;
    return languages[0];
}

// From the environment, "ko_KR.UTF-8".
LangType QvUtil::GetDeviceLanguage()
{
    std::string_view system;
    // The first variable that is set and not empty wins, in this order; an empty LC_ALL leaves the
    // choice to the next.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && system.empty())
            system = value;
    QvDebug::Log("System language: " + std::string(system));
    // A bare "zh" would match the row of TCN below, so an iPhone's is answered before the table.
    if (system == "zh" && QvApplication::IsMobileIPhone())
        return LangType::SCN;
    for (const LanguageCodes& codes : languages) {
        const std::string_view device = codes.device;    // all of it: "kok_IN" is not Korean
        // The code must be followed by the end or by something other than a letter: "ko", "ko_KR"
        // and "ko.UTF-8" all match "ko".
        if (system.starts_with(device) && (system.size() == device.size() || !std::isalpha(system[device.size()])))
            return codes.language;
    }
    // Reached with no language set, or with one that has no row, such as "C".
    return LangType::INVALID;
}

std::string QvUtil::GetDeepLinkLang(LangType language) { return CodesOf(language).portal; }
std::string QvUtil::GetCurrencyCodeByLangType(LangType langType) { return CodesOf(langType).currency; }

std::string QvUtil::GetCurrencyCode_ServerRegion()
{
    // The server's region decides, not the player's language. Won are used only for Korea and
    // outside the App Store.
    const bool isKorean = FrontInfo::activeServerRegion() == int(ServerRegion::KR);
    return isKorean && QvApplication::marketType() != MarketType::AppStore ? "KRW" : "USD";
}

bool QvUtil::IsDiskFullException(const std::exception& e)
{
    // An exception of another type gives null and thus false. File system errors derive from
    // system_error and are covered; a used-up quota counts like a full disk.
    const auto* failure = dynamic_cast<const std::system_error*>(&e);
    return failure && (failure->code().value() == ENOSPC || failure->code().value() == EDQUOT);
}

static bool IsEnabledSceneConfig(const Component* component)
{
    return component->GetTypeName() == "SceneConfig" && component->IsEnabled();
}

bool QvUtil::CanStartOfflineMode()
{
    // Offline start is refused in one case only: the scene's name contains "TitleScene" and its
    // SceneConfig object has an enabled component of that type. Each other way out logs its own
    // reason.
    if (scenes::Current().find("TitleScene") == std::string::npos) {
        QvDebug::Log("CanStartOffline reason1");
        return true;
    }
    const Ref<Object> config = world::Find("SceneConfig");
    if (!config) {
        QvDebug::Log("CanStartOffline reason2");
        return true;
    }
    if (std::ranges::any_of(config->GetComponents(), IsEnabledSceneConfig))
        return false;
    QvDebug::Log("CanStartOffline reason3");
    return true;
}
