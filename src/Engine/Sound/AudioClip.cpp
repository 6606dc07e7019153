/*
 * Turns sound recipes into clips and keeps them until the assets change. Entries reads the recipes
 * when first needed and starts a thread that makes the music ahead; Load makes the rest on demand.
 * Both go through SoundEntry::Make, which lets them share an entry. The map has no lock, so the
 * thread works on its own list of entries.
 */
#include "Engine/Sound/AudioClip.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Sound/SoundRecipe.h"

#include <exception>
#include <map>
#include <mutex>
#include <stop_token>
#include <thread>

struct SoundEntry {
    std::string name;
    SoundRecipe recipe;
    bool wasAskedFor = false;

    // By whoever comes first; others wait for him.
    AudioClipRef Make()
    {
        // If the recipe throws, the flag stays unset: the caller gets the exception and the next
        // call tries again.
        std::call_once(_once, [this] {
            _clip = std::make_shared<AudioClip>(AudioClip{name, recipe.Make(AudioClip::sampleRate)});
        });
        return _clip;
    }

private:
    std::once_flag _once;
    AudioClipRef _clip;
};
using SoundEntryRef = std::shared_ptr<SoundEntry>;

static std::map<std::string, SoundEntryRef> entries;    // empty until the first sound is wanted
static std::jthread composer;
AT_START([] {
    assets::onChanged.Add([] {
        // Does not wait. The thread shares ownership of its entries, so clearing the map leaves
        // them alive.
        composer.request_stop();
        entries.clear();
    });
})

// Music takes longer than a frame: it is made beside the game, before somebody wants it.
static void ComposeMusic()
{
    std::vector<SoundEntryRef> music;
    for (const auto& [name, entry] : entries)
        if (entry->recipe.loop && !entry->recipe.tracks.empty())
            music.push_back(entry);
    // Assigning stops and joins a former thread, which may first have to finish the piece it is
    // making.
    composer = std::jthread([music = std::move(music)](const std::stop_token& stop) {
        for (const SoundEntryRef& entry : music)
            try {
                if (!stop.stop_requested())
                    entry->Make();
            } catch (const std::exception&) {    // whoever plays it hears of it
            }
    });
}

static std::map<std::string, SoundEntryRef>& Entries()
{
    if (!entries.empty())
        return entries;
    for (const std::string& path : assets::List("Sounds"))
        for (auto& [name, recipe] : LoadContentJson<TextMap<SoundRecipe>>(path)) {
            // Of two names that differ only in case, the one read later stays.
            SoundEntryRef& entry = entries[Lower(name)] = std::make_shared<SoundEntry>();
            entry->name = name;
            entry->recipe = std::move(recipe);
        }
    ComposeMusic();
    return entries;
}

std::vector<AudioClipRef> audioclips::GetAll()
{
    std::vector<AudioClipRef> clips;
    for (const auto& [name, entry] : Entries())
        if (entry->wasAskedFor)
            clips.push_back(entry->Make());
    return clips;
}

void audioclips::Prepare() { Entries(); }

AudioClipRef audioclips::Load(std::string_view path)
{
    // Only the part after the last slash counts. Without a slash, npos + 1 wraps to 0 and the
    // whole path is the name.
    const auto found = Entries().find(Lower(path.substr(path.rfind('/') + 1)));
    if (found == Entries().end())
        return nullptr;
    found->second->wasAskedFor = true;
    return found->second->Make();
}
