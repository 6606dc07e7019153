/*
 * Holds the one set of device settings, read from a JSON file at the first call of instance() and
 * kept until shutdown. Loading goes in a fixed order: read the file, upgrade old values, then
 * settle the language, after which Lang and langIdx agree. Changes stay in memory until Save
 * writes them, except that SetLang also stores the language in the preferences of an iPhone.
 */
#include "Logic/Option/DeviceConfig.h"

#include "DB/I18N.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Base/Json.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Files/FileManager.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Text/Format.h"
#include "Ports/INetScreens.h"
#include "Ports/IPortal.h"

static std::string GetPath() { return QvApplication::safeDataPath() + "/DeviceConfig.dat"; }

static std::optional<DeviceConfig> loaded;
// A reference from instance() ends here, and so does a change that wasn't saved; a later call
// would read the file again.
AT_START([] { loop::onShutdown.Add([] { loaded.reset(); }); })

DeviceConfig& DeviceConfig::instance()
{
    if (!loaded) {
        loaded = Load();
        IPortal::Get().SetSDKLanguage(loaded->Lang);    // which may ask for the settings itself
    }
    return *loaded;
}

// What is missing, broken or unreadable keeps its default.
DeviceConfig DeviceConfig::Load()
{
    DeviceConfig config;
    try {
        if (const auto json = FileManager::LoadText(GetPath()); json && !json->empty()) {
            ReadJson(*json, config);
            config.Upgrade();
        }
    } catch (const std::exception& failure) {
        QvDebug::Log(failure.what());
        // ReadJson fills the object in place, so a failure halfway could leave read values among
        // the defaults. All of them go back, and the language is still chosen below.
        config = {};
    }
    config.ChooseLang();
    return config;
}

// Since version 101 there is one more frame rate, between 30 and 60.
void DeviceConfig::Upgrade()
{
    if (version >= CURRENT_VERSION)
        return;
    if (frameRateType == 1 || frameRateType == 2)
        frameRateType++;
    // Goes out with the next Save and keeps the step above from being applied twice.
    version = CURRENT_VERSION;
}

static constexpr std::string_view iPhoneLanguage = "KelmoLangType";    // the phone's own code reads it, too

// A damaged file, or a later version's, may name a language that there is not.
void DeviceConfig::ChooseLang()
{
    if (EnumOf(Lang).NameOf(int64_t(Lang)).empty())
        Lang = LangType::INVALID;
    if (langIdx == -1 || EnumOf(Lang).NameOf(langIdx).empty())
        langIdx = int(Lang);    // as the file names it
    // Asked only while langIdx is still -1: a choice in the file comes first, then this
    // preference, then the device's language.
    if (langIdx == -1 && QvApplication::IsMobileIPhone())
        langIdx = preferences::GetInt(iPhoneLanguage, -1);
    if (langIdx == -1) {
        const LangType device = QvUtil::GetDeviceLanguage();
        langIdx = int(I18N::IsValidLang(device) ? device : LangType::ENG);
    }
    if (LangType(langIdx) == LangType::SCN && !I18N::IsValidLang(LangType::SCN))    // was offered before it had texts
        langIdx = int(LangType::ENG);
    Lang = LangType(langIdx);
}

void DeviceConfig::SetLang(LangType lang)
{
    Lang = lang;
    langIdx = int(lang);
    if (QvApplication::IsMobileIPhone())
        preferences::SetInt(iPhoneLanguage, langIdx);
    IPortal::Get().SetSDKLanguage(lang);
}

bool DeviceConfig::useServerPush() { return IPortal::Get().GetDefaultPushStatus(); }
bool DeviceConfig::useNightPush() { return useServerPush() && IPortal::Get().GetNightPushStatus(); }

void DeviceConfig::SetServerLoc(int locType)
{
    if (locType == loc)
        return;
    QvDebug::Log(Format("DeviceConfig.serverLog Change: {0} -> {1}", loc, locType));
    loc = locType;
}

void DeviceConfig::Save()
{
    try {
        FileManager::SaveText(GetPath(), ToJson(instance()));
    } catch (const std::exception& failure) {
        INetScreens::Get().ShowSystemMsgBox({.text = std::string(R"(Couldn't save the device config:\n\n)") + failure.what()});
    }
}

void DeviceConfig::Reset()
{
    DeviceConfig fresh;
    fresh.ChooseLang();
    instance() = fresh;
    // Copying the fields tells nobody: SetLang passes the language to the SDK and, on an iPhone,
    // to the preference. Save comes last because it writes instance(), not fresh.
    instance().SetLang(fresh.Lang);
    Save();
}
