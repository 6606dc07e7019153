/*
 * Reads the style files under GUI once, sorts their lines into maps and answers lookups from
 * there. Get loads on first use and again after Forget. Layouts are parsed only when FindLayout
 * asks for them, and are then kept. The pointers handed out lead into the maps, so they end with
 * Forget.
 */
#include "Engine/Ui/Layout/LayoutBook.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"

#include <algorithm>
#include <filesystem>

static constexpr std::string_view classEnding = "Ctrl";

LayoutBook& LayoutBook::Get()
{
    static LayoutBook book;
    book.Load();
    return book;
}

bool LayoutBook::IsStyleFile(std::string_view path)
{
    return path == "GUI/styles" || path == "GUI/styles.ui" || path.starts_with("GUI/Styles/");
}

void LayoutBook::Load()
{
    if (_isLoaded)
        return;
    // Set before the reading, so a file that failed is not tried again until Forget.
    _isLoaded = true;
    for (const std::string& path : assets::List("GUI")) {
        if (!assets::HasFile(path + ".ui"))
            continue;
        // Without a slash rfind gives npos, and npos + 1 is 0: the whole path is the name. The
        // first path of a name stays.
        _paths.try_emplace(path.substr(path.rfind('/') + 1), path);
        if (IsStyleFile(path))
            ReadFile(path);
    }
}

void LayoutBook::ReadFile(const std::string& path)
{
    try {
        for (LayoutLine& line : LayoutLine::Read(assets::ReadFile(path + ".ui").value_or(""), path + ".ui")) {
            if (line.kind == LayoutLine::Kind::Setting) {
                _values[line.field] = line.words[0];
                continue;
            }
            const bool isKind = line.field.find('.') == line.field.npos;
            // Has to come before the line is moved away below. The first kind of a class stays,
            // while a repeated kind or style replaces its line.
            if (isKind && !line.words.empty() && std::isupper(uint8_t(line.words[0][0])))
                _kindsByClass.try_emplace(line.words[0], line.field);
            _lines[line.field] = std::move(line);
        }
    } catch (const LayoutError& failure) {
        // An error from Read comes before the loop, so that file adds nothing. The files after it
        // are still read.
        enginelog::Error(failure.what());
    }
}

const LayoutLine* LayoutBook::FindKind(std::string_view kind)
{
    const auto found = _lines.find(kind);
    return found == _lines.end() ? nullptr : &found->second;
}

const LayoutLine* LayoutBook::FindStyle(std::string_view kind, std::string_view style)
{
    // For "button" and "main" this tries "button.main", then ".main".
    const std::string name = std::string(".").append(style);
    const LayoutLine* ofKind = FindKind(std::string(kind) + name);
    return ofKind ? ofKind : FindKind(name);
}

std::optional<std::string> LayoutBook::KindOf(const ClassInfo& info)
{
    for (const ClassInfo* type = &info; type; type = type->base)
        if (const auto found = _kindsByClass.find(type->name); found != _kindsByClass.end())
            return found->second;
    return std::nullopt;
}

const std::string& LayoutBook::ValueOf(const std::string& name)
{
    // A value that names another value is not followed. The result can be the argument itself,
    // which must then outlive it.
    const auto found = _values.find(name);
    return found == _values.end() ? name : found->second;
}

std::string LayoutBook::FindPath(std::string_view name)
{
    auto found = _paths.find(name);
    if (found == _paths.end() && name.ends_with(classEnding))
        found = _paths.find(name.substr(0, name.size() - classEnding.size()));
    return found == _paths.end() ? "" : found->second;
}

const LayoutLine* LayoutBook::FindLayout(const std::string& path)
{
    if (const auto found = _layouts.find(path); found != _layouts.end())
        return &found->second;
    const std::string file = path + ".ui";
    const auto text = assets::ReadFile(file);
    if (!text)
        return nullptr;
    std::vector<LayoutLine> lines = LayoutLine::Read(*text, file);
    // Nothing is kept on an error, so the next call reads the file again.
    if (lines.size() != 1 || lines[0].field.empty())
        throw LayoutError(file, lines.empty() ? 1 : lines.back().number, "a layout has one first line with its name");
    return &(_layouts[path] = std::move(lines[0]));
}

std::vector<std::string> LayoutBook::GetPaths() const
{
    std::vector<std::string> paths;
    for (const auto& [name, path] : _paths)
        if (!IsStyleFile(path))
            paths.push_back(path);
    return paths;
}

int64_t LayoutBook::GetNewestTime() const
{
    int64_t newest = INT64_MIN;    // that clock counts from the far future
    for (const auto& [name, path] : _paths) {
        const auto file = assets::FindFile(path + ".ui");
        std::error_code failure;
        // On a failure last_write_time gives the smallest time, which cannot win here.
        if (file)
            newest = std::max<int64_t>(newest, std::filesystem::last_write_time(*file, failure).time_since_epoch().count());
    }
    return newest;
}

const ComponentType* LayoutBook::ClassFor(std::string_view layout)
{
    const ComponentType* type = FindComponentType(layout);
    return type ? type : FindComponentType(std::string(layout).append(classEnding));
}
