/*
 * Keeps one configuration in memory, read from the preferences at the first Get() outside live
 * mode and written back only by Save().
 */
#include "Framework/Settings/DeveloperConfig.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Json.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"

static constexpr std::string_view preferenceKey = "DeveloperConfig";
static std::unique_ptr<DeveloperConfig> loaded;
// Frees the configuration at shutdown; references from Get() end there.
AT_START([] { loop::onShutdown.Add([] { loaded = nullptr; }); })

static std::unique_ptr<DeveloperConfig> Load()
{
    const std::string json = preferences::GetText(preferenceKey);
    try {
        if (!json.empty())
            return std::make_unique<DeveloperConfig>(FromJson<DeveloperConfig>(json));
    } catch (const JsonError& failure) {
        // Unreadable JSON costs a warning and falls through to the defaults. The stored text stays
        // until the next Save().
        QvDebug::Warning(failure.what());
    }
    return std::make_unique<DeveloperConfig>();
}

DeveloperConfig& DeveloperConfig::Get()
{
    if (QvApplication::IsLiveMode()) {
        static DeveloperConfig defaults;
        return defaults;
    }
    if (!loaded)
        loaded = Load();
    return *loaded;
}

void DeveloperConfig::Save()
{
    // Still null if Get() has not loaded anything, as in live mode, so the stored text is left
    // alone.
    if (loaded)
        preferences::SetText(preferenceKey, ToJson(*loaded));
}
