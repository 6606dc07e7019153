/*
 * Finds content by path, whatever its case, and keeps loaded bytes and templates for reuse.
 * Lookups go through the sources in order: downloaded content if set, then the built-in files,
 * which a ContentIndex knows by their names in small letters. Bytes are cached by the place found,
 * templates by the path asked for. Changing the downloaded source or forgetting a path drops
 * cached entries, so that later loads read anew, while replaced templates are kept alive for their
 * holders.
 */
#include "Engine/Data/Assets.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <unordered_map>
#include <utility>

namespace fs = std::filesystem;

// Every file of the content folders by its path in small letters. Nothing outside them can be named.
class ContentIndex {
public:
    // The pointer leads into the index and holds only until the folders are read again.
    const std::string* Find(std::string_view path)
    {
        Refresh();
        const auto found = _files.find(Lower(path));
        return found == _files.end() ? nullptr : &found->second.place;
    }
    std::vector<std::string> List(std::string_view folder)
    {
        Refresh();
        // The slash keeps "ui" from also matching "uikit/a". As the map is sorted, the files of a
        // folder stand together from lower_bound on.
        const std::string start = folder.empty() ? "" : Lower(folder) + "/";
        std::vector<std::string> names;
        for (auto file = _files.lower_bound(start); file != _files.end() && file->first.starts_with(start); ++file)
            names.push_back(file->second.name);
        return names;
    }
    // An empty list never equals the two folders in Refresh, so the next lookup reads them again.
    void Forget() { _folders.clear(); }

private:
    struct File {
        std::string name, place;
    };

    void Refresh()
    {
        const std::vector<std::string> folders{paths::content, paths::built};
        // The folders are scanned only when the paths have changed or after Forget; otherwise this
        // comparison is the whole cost.
        if (_folders == folders)
            return;
        _folders = folders;
        _files.clear();
        for (const std::string& folder : folders)
            Add(folder);
    }
    void Add(const std::string& folder)
    {
        std::error_code failure;
        // The error code keeps a missing or unreadable folder from throwing: the iterator becomes
        // the end and the folder adds nothing more.
        for (fs::recursive_directory_iterator entry(folder, failure), end; entry != end; entry.increment(failure))
            if (entry->is_regular_file(failure)) {
                const std::string name = entry->path().lexically_relative(folder).generic_string();
                // try_emplace keeps the first entry, so a file in the content folder wins over one
                // of the same name in the built folder.
                _files.try_emplace(Lower(name), File{name, entry->path().string()});
            }
    }

    std::map<std::string, File> _files;
    std::vector<std::string> _folders;
};

using Sources = std::vector<assets::Source*>;    // the first one first; none stands for the built-in files

struct Loaded {
    ContentIndex index;
    Sources sources{nullptr};
    std::unordered_map<std::string, assets::Bytes> bytes;      // by where they stand
    std::unordered_map<std::string, Ref<Object>> templates;    // by path in small letters
    std::vector<Ref<Object>> oldTemplates;                     // they live on for whoever holds them
    std::vector<std::pair<std::string, assets::TemplateLoader>> loaders;
};
static Loaded& All()    // loaders come before main() begins
{
    // Never deleted, so it can still be used while other static objects are destroyed.
    static Loaded& loaded = *new Loaded;
    return loaded;
}
AT_START([] { loop::onShutdown.Add([] { All().templates.clear(); }); })

// A file, or something in the downloaded content.
struct Place {
    std::string path;
    assets::Source* source = nullptr;

    std::optional<std::string> Read() const { return source ? source->Read(path) : files::Read(path); }
};

static std::optional<Place> FindIn(assets::Source* source, std::string_view path)
{
    if (source)
        return source->Has(path) ? std::optional(Place{Lower(path), source}) : std::nullopt;
    const std::string* file = All().index.Find(path);
    return file ? std::optional(Place{*file}) : std::nullopt;
}

using Endings = std::initializer_list<const char*>;
static constexpr Endings byteEndings{"", ".json", ".txt", ".bytes"};

static std::optional<Place> FindPlace(std::string_view path, const Sources& sources, Endings endings)
{
    // Source goes before ending: a downloaded "a.json" is found ahead of a built-in "a".
    for (assets::Source* source : sources)
        for (const char* ending : endings)
            if (auto place = FindIn(source, std::string(path) + ending))
                return place;
    return std::nullopt;
}

static assets::Bytes Load(std::string_view path, const Sources& sources)
{
    const auto place = FindPlace(path, sources, byteEndings);
    if (!place)
        return nullptr;
    assets::Bytes& bytes = All().bytes[place->path];
    // A failed read leaves an empty entry, which counts as not loaded, so the next call tries
    // again.
    if (!bytes)
        if (auto content = place->Read())
            bytes = std::make_shared<const std::string>(std::move(*content));
    return bytes;
}

assets::Bytes assets::LoadBytes(std::string_view path) { return Load(path, All().sources); }
assets::Bytes assets::LoadBuiltIn(std::string_view path) { return Load(path, {nullptr}); }

static const assets::TemplateLoader* FindLoader(std::string_view path)
{
    for (assets::Source* source : All().sources)
        for (const auto& [ending, loader] : All().loaders)
            if (FindIn(source, std::string(path) + ending))
                return &loader;
    return nullptr;
}

Ref<Object> assets::LoadTemplate(std::string_view path)
{
    const std::string key = Lower(path);
    if (const auto found = All().templates.find(key); found != All().templates.end())
        return found->second;
    const TemplateLoader* loader = FindLoader(path);
    if (!loader)
        return {};
    // A loader that asks for its own path finds this empty entry and gets an empty Ref instead of
    // calling itself without end.
    All().templates[key] = {};    // for one that takes over itself
    const Ref<Object> made = (*loader)(path);
    // The result is kept even if it is empty, so the loader does not run again for this path until
    // the entry is dropped.
    return All().templates[key] = made;
}

bool assets::Exists(std::string_view path) { return FindPlace(path, All().sources, byteEndings) || FindLoader(path); }

std::vector<std::string> assets::List(std::string_view folder)
{
    std::vector<std::string> names;
    for (Source* source : All().sources)
        std::ranges::move(source ? source->List(folder) : All().index.List(folder), std::back_inserter(names));
    // Endings go because loading adds them itself: "ui/Main.json" is listed as "ui/Main". Files
    // that differ only in ending, or stand in both sources, then fall together, and unique needs
    // them sorted side by side.
    for (std::string& name : names)
        name = fs::path(name).replace_extension().generic_string();
    std::ranges::sort(names);
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

// The single empty ending means the name must be given in full, unlike in Exists.
bool assets::HasFile(std::string_view path) { return FindPlace(path, All().sources, {""}).has_value(); }

std::optional<std::string> assets::ReadFile(std::string_view path)
{
    const auto place = FindPlace(path, All().sources, {""});
    return place ? place->Read() : std::nullopt;
}

// Asks only the built-in files, since downloaded content has no place on disk to return.
std::optional<std::string> assets::FindFile(std::string_view path)
{
    const std::string* file = All().index.Find(path);
    return file ? std::optional(*file) : std::nullopt;
}

void assets::SetDownloaded(Source* source)
{
    // The new sources are in place and the caches cleared before onChanged runs, so listeners that
    // load again get the new content. Bytes already handed out stay with their holders.
    All().sources = source ? Sources{source, nullptr} : Sources{nullptr};
    All().bytes.clear();
    for (const auto& [path, made] : std::exchange(All().templates, {}))
        All().oldTemplates.push_back(made);
    onChanged();
}

void assets::AddTemplateLoader(std::string_view ending, TemplateLoader loader)
{
    // Placed in front, so within a source the loader added last is tried first.
    All().loaders.emplace(All().loaders.begin(), ending, std::move(loader));
}

void assets::UnloadUnused()
{
    // A count of 1 means that only the cache still holds the bytes; 0 is an entry left by a failed
    // read.
    std::erase_if(All().bytes, [](const auto& entry) { return entry.second.use_count() <= 1; });
    onUnloadUnused();
}

void assets::Forget(std::string_view path)
{
    const std::string key = Lower(path);    // looking for its place would read all folders again for each of many files
    // The keys are full places with folder and ending, so the path is looked for inside them. This
    // may drop other files whose place contains it; they are just read again when next asked for.
    std::erase_if(All().bytes, [&](const auto& entry) { return Lower(entry.first).find(key) != key.npos; });
    if (const auto known = All().templates.extract(key))
        All().oldTemplates.push_back(known.mapped());
    All().index.Forget();
}
