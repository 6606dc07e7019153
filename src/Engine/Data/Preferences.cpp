/*
 * Keeps a map of texts in memory, filled from a JSON file by the first call that needs it. Getters
 * and setters work on that map alone, and numbers are turned into text and back on the way; only
 * Save writes the file. The path is made anew from paths::data each time, so Reload has to follow
 * a change of that folder, or the old values would be saved into the new one.
 */
#include "Engine/Data/Preferences.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Json.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Engine/Scene/Loop.h"

#include <cstring>

// Every value is kept as a text. The file is read at the first use.
static std::optional<TextMap<std::string>> loaded;
// Reload does not save: changes that should last need a Save before shutdown.
AT_START([] { loop::onShutdown.Add<&preferences::Reload>(); })

static std::string FilePath() { return paths::data + "/Preferences.json"; }

static TextMap<std::string>& Values()
{
    if (!loaded) {
        loaded.emplace();
        try {
            if (const auto text = files::Read(FilePath()))
                ReadJson(*text, *loaded);
        } catch (const JsonError& failure) {
            // Entries read before the failure are dropped too, so a broken file counts as empty.
            enginelog::Error(FilePath() + ": " + failure.what());
            loaded->entries.clear();
        }
    }
    return *loaded;
}

bool preferences::Has(std::string_view key) { return Values().Find(key); }

std::string preferences::GetText(std::string_view key, std::string_view otherwise)
{
    const std::string* found = Values().Find(key);
    return found ? *found : std::string(otherwise);
}
// A text that is no number gives the fallback as well, not 0.
int preferences::GetInt(std::string_view key, int otherwise) { return int(ParseInt(GetText(key)).value_or(otherwise)); }
float preferences::GetFloat(std::string_view key, float otherwise)
{
    return float(ParseDouble(GetText(key)).value_or(otherwise));
}

void preferences::SetText(std::string_view key, std::string_view value) { Values()[key] = value; }
void preferences::SetInt(std::string_view key, int value) { SetText(key, std::to_string(value)); }
void preferences::SetFloat(std::string_view key, float value) { SetText(key, NumberText(value)); }
void preferences::Erase(std::string_view key) { Values().Erase(key); }

void preferences::Save()
{
    // Replace leaves the reason in errno, which is still unread here.
    if (!files::Replace(FilePath(), ToJson(Values(), {.indented = true})))
        enginelog::Error(FilePath() + " cannot be written: " + std::strerror(errno));
}
void preferences::Reload() { loaded.reset(); }
