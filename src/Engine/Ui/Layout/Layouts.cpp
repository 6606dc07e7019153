#include "Engine/Ui/Layout/Layouts.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Object.h"
#include "Engine/Ui/Layout/LayoutBook.h"
#include "Engine/Ui/Layout/LayoutBuilder.h"
#include "Engine/Ui/Layout/LayoutChecker.h"
#include "Engine/Ui/Layout/LayoutGenerator.h"

#include <filesystem>

namespace fs = std::filesystem;

static std::map<std::string, fs::file_time_type> fileTimes;
static std::map<std::string, Ref<Object>> generated;

static std::string NameOf(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }

static Ref<Object> Build(const LayoutLine& first)
{
    LayoutProblems problems;
    const Ref<Object> made = LayoutBuilder(problems).Build(first);
    for (const std::string& problem : problems.lines)
        enginelog::Error(problem);
    return made;
}

// For a class that is known but has no layout, or a broken one.
static Ref<Object> Generate(std::string_view path)
{
    const std::string name = NameOf(path);
    const ComponentType* type = LayoutBook::ClassFor(name);
    if (!type)
        return {};
    enginelog::Info("No layout: " + std::string(path) + ", generated");
    return Build(GenerateLayout(name, *type));
}

static Ref<Object> LoadFile(std::string_view path, std::string_view file)
{
    fileTimes[std::string(path)] = fs::last_write_time(file);
    try {
        return Build(*LayoutBook::Get().FindLayout(std::string(path)));
    } catch (const LayoutError& failure) {
        enginelog::Error(failure.what());
        return Generate(path);
    }
}
static const bool isHooked = (assets::AddTemplateLoader(".ui", &LoadFile), true);

Ref<Object> layouts::Load(std::string_view path)
{
    if (const Ref<Object> loaded = assets::LoadTemplate(path))
        return loaded;
    Ref<Object>& made = generated[std::string(path)];
    if (!made)
        made = Generate(path);
    return made;
}

std::vector<std::string> layouts::Check()
{
    LayoutProblems problems;
    problems.checksBinding = true;
    for (const std::string& path : LayoutBook::Get().GetPaths())
        problems.Guard([&] {
            LayoutBuilder builder(problems);
            builder.Build(*LayoutBook::Get().FindLayout(path));
            CheckPlaces(builder.GetTop(), problems);
        });
    return problems.lines;
}

void layouts::ForgetAll()
{
    for (const auto& [path, time] : fileTimes)
        assets::Forget(path);
    fileTimes.clear();
    generated.clear();
    LayoutBook::Get().Forget();
}

void layouts::ReloadChanged()
{
    std::vector<std::string> changed;
    for (const auto& [path, time] : fileTimes) {
        const auto file = assets::FindFile(path + ".ui");
        std::error_code failure;
        if (file && fs::last_write_time(*file, failure) != time && !failure)
            changed.push_back(path);
    }
    if (changed.empty())
        return;
    ForgetAll();                        // others may contain them
    for (const std::string& path : changed)
        onChanged.Raise(path);
}
