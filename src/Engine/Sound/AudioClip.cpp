#include "Engine/Sound/AudioClip.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Sound/SoundRecipe.h"

#include <map>

struct SoundEntry {
    std::string name;
    SoundRecipe recipe;
    AudioClipRef clip;    // once it was asked for
};

static std::map<std::string, SoundEntry> entries;    // empty until the first sound is wanted
AT_START([] { assets::onChanged.Add([] { entries.clear(); }); })

static std::map<std::string, SoundEntry>& Entries()
{
    if (!entries.empty())
        return entries;
    for (const std::string& path : assets::List("Sounds"))
        for (auto& [name, recipe] : LoadContentJson<TextMap<SoundRecipe>>(path))
            entries[Lower(name)] = {name, std::move(recipe), nullptr};
    return entries;
}

std::vector<AudioClipRef> audioclips::GetAll()
{
    std::vector<AudioClipRef> clips;
    for (const auto& [name, entry] : Entries())
        if (entry.clip)
            clips.push_back(entry.clip);
    return clips;
}

AudioClipRef audioclips::Load(std::string_view path)
{
    const auto found = Entries().find(Lower(path.substr(path.rfind('/') + 1)));
    if (found == Entries().end())
        return nullptr;
    SoundEntry& entry = found->second;
    if (!entry.clip)
        entry.clip = std::make_shared<AudioClip>(AudioClip{entry.name, entry.recipe.Make(AudioClip::sampleRate)});
    return entry.clip;
}
