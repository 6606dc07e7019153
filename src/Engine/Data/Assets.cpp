#include "Engine/Data/Assets.h"

#include "Engine/Base/Log.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Engine/Scene/World.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <unordered_map>

namespace fs = std::filesystem;

// Every file of the content folders by its path in small letters. Nothing outside them can be named.
class ContentIndex {
public:
    const std::string* Find(std::string_view path)
    {
        Refresh();
        const auto found = _files.find(Lower(path));
        return found == _files.end() ? nullptr : &found->second.place;
    }
    std::vector<std::string> List(std::string_view folder)
    {
        Refresh();
        const std::string start = folder.empty() ? "" : Lower(folder) + "/";
        std::vector<std::string> names;
        for (auto file = _files.lower_bound(start); file != _files.end() && file->first.starts_with(start); ++file)
            names.push_back(fs::path(file->second.name).replace_extension().generic_string());
        std::ranges::sort(names);
        names.erase(std::unique(names.begin(), names.end()), names.end());
        return names;
    }
    void Forget() { _folders.clear(); }

private:
    struct File { std::string name, place; };

    void Refresh()
    {
        const std::vector<std::string> folders{paths::content, paths::built};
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
        for (fs::recursive_directory_iterator entry(folder, failure), end; entry != end; entry.increment(failure))
            if (entry->is_regular_file(failure)) {
                const std::string name = entry->path().lexically_relative(folder).generic_string();
                _files.try_emplace(Lower(name), File{name, entry->path().string()});
            }
    }

    std::map<std::string, File> _files;
    std::vector<std::string> _folders;
};

struct Loaded {
    ContentIndex index;
    std::unordered_map<std::string, assets::Bytes> bytes;           // by the file's place
    std::unordered_map<std::string, Ref<Object>> templates;         // by path in small letters
    std::vector<std::pair<std::string, assets::TemplateLoader>> loaders;
};
static Loaded& All()        // loaders come before main() begins, and templates live on until the process ends
{
    static Loaded& loaded = *new Loaded;
    return loaded;
}

std::optional<std::string> assets::FindFile(std::string_view path)
{
    if (auto place = findDownloaded ? findDownloaded(Lower(path)) : std::nullopt)
        return place;
    const std::string* place = All().index.Find(path);
    return place ? std::optional(*place) : std::nullopt;
}

static std::optional<std::string> FindBytes(std::string_view path)
{
    for (const char* ending : {"", ".json", ".txt", ".bytes"})
        if (auto place = assets::FindFile(std::string(path) + ending))
            return place;
    return {};
}

assets::Bytes assets::LoadBytes(std::string_view path)
{
    const auto place = FindBytes(path);
    if (!place)
        return nullptr;
    Bytes& bytes = All().bytes[*place];
    if (!bytes)
        if (auto content = files::Read(*place))
            bytes = std::make_shared<const std::string>(std::move(*content));
    return bytes;
}

// The loader for the path, and the file.
static std::pair<const assets::TemplateLoader*, std::string> FindTemplate(std::string_view path)
{
    for (const auto& [ending, loader] : All().loaders)
        if (const auto place = assets::FindFile(std::string(path) + ending))
            return {&loader, *place};
    return {};
}

Ref<Object> assets::LoadTemplate(std::string_view path)
{
    const std::string key = Lower(path);
    if (const auto found = All().templates.find(key); found != All().templates.end())
        return found->second;
    const auto [loader, place] = FindTemplate(path);
    if (!loader)
        return {};
    All().templates[key] = {};              // for one that takes over itself
    const Ref<Object> made = (*loader)(path, place);
    return All().templates[key] = made;
}

bool assets::Exists(std::string_view path) { return FindBytes(path) || FindTemplate(path).first; }
std::vector<std::string> assets::List(std::string_view folder) { return All().index.List(folder); }

std::string assets::PreferVariant(std::string_view path, std::string_view suffix)
{
    const std::string variant = std::string(path).append(suffix);
    return Exists(variant) ? variant : std::string(path);
}

void assets::AddTemplateLoader(std::string_view ending, TemplateLoader loader)
{
    All().loaders.emplace(All().loaders.begin(), ending, std::move(loader));
}

void assets::UnloadUnused()
{
    std::erase_if(All().bytes, [](const auto& entry) { return entry.second.use_count() <= 1; });
}

void assets::Forget(std::string_view path)
{
    if (const auto place = FindBytes(path))
        All().bytes.erase(*place);
    All().templates.erase(Lower(path));     // the old template lives on for whoever holds it
    All().index.Forget();
}

void assets::ForgetAll()
{
    All().bytes.clear();
    All().templates.clear();
    All().index.Forget();
}
