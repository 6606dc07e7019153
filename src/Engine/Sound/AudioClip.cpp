#include "Engine/Sound/AudioClip.h"

#include "Engine/Base/Json.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Assets.h"
#include "Engine/Sound/SoundRecipe.h"

#include <map>

struct SoundEntry {
    std::string name;
    SoundRecipe recipe;
    AudioClipRef clip;          // once it was asked for
};

static void ReadRecipes(const std::string& path, std::map<std::string, SoundEntry>& entries)
{
    const assets::Bytes text = assets::LoadBytes(path);
    for (const JsonPart& part : SplitJson(*text)) {
        try {
            entries[Lower(part.key)] = {part.key, FromJson<SoundRecipe>(part.text), nullptr};
        } catch (const JsonError& failure) {
            enginelog::Error(path + ".json:" + std::to_string(part.line) + ": " + failure.what());
        }
    }
}

static std::map<std::string, SoundEntry> ReadAllRecipes()
{
    std::map<std::string, SoundEntry> entries;
    for (const std::string& path : assets::List("Sounds")) {
        try {
            ReadRecipes(path, entries);
        } catch (const JsonError& failure) {
            enginelog::Error(path + ".json: " + failure.what());
        }
    }
    return entries;
}

AudioClipRef audioclips::Load(std::string_view path)
{
    static std::map<std::string, SoundEntry> entries = ReadAllRecipes();
    const auto found = entries.find(Lower(path.substr(path.rfind('/') + 1)));
    if (found == entries.end())
        return nullptr;
    SoundEntry& entry = found->second;
    if (!entry.clip)
        entry.clip = std::make_shared<AudioClip>(AudioClip{entry.name, entry.recipe.Make(AudioClip::sampleRate)});
    return entry.clip;
}
