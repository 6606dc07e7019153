/*
 * Loads layouts as template objects, generates them for classes that have none, and drops them
 * when files change. Load asks the assets first, for which LoadFile is registered as the ".ui"
 * loader, and falls back to Generate. The paths in loaded, the objects in generated and the time
 * in newestTime belong together: ForgetAll clears the first two, and the next LoadFile takes the
 * time anew. Check builds every layout in the book just to collect its mistakes.
 */
#include "Engine/Ui/Layout/Layouts.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/LayoutBook.h"
#include "Engine/Ui/Layout/LayoutBuilder.h"
#include "Engine/Ui/Layout/LayoutChecker.h"
#include "Engine/Ui/Layout/LayoutGenerator.h"

#include <algorithm>

static std::vector<std::string> loaded;    // paths
// By path when made in Load, by class name when made in AddPart.
static std::map<std::string, Ref<Object>> generated;
static int64_t newestTime = 0;    // of the files as they were read

static std::string NameOf(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }

static Ref<Object> Build(const LayoutLine& first)
{
    // checksBinding stays false here, so required fields without an element are not counted as
    // mistakes as they are in Check. Problems are logged and the object is returned all the same.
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

static Ref<Object> LoadFile(std::string_view path)
{
    // Taken only for the first file after a ForgetAll, so a file that changes between two loads
    // still makes ReloadChanged notice.
    if (loaded.empty())
        newestTime = LayoutBook::Get().GetNewestTime();
    // Noted before building, so that ForgetAll also covers a path whose file failed.
    loaded.emplace_back(path);
    try {
        return Build(*LayoutBook::Get().FindLayout(std::string(path)));
    } catch (const LayoutError& failure) {
        enginelog::Error(failure.what());
        return Generate(path);
    }
}

AT_START([] {
    assets::AddTemplateLoader(".ui", &LoadFile);
    assets::onChanged.Add<&layouts::ForgetAll>();
})

Ref<Object> layouts::Load(std::string_view path)
{
    if (const Ref<Object> loaded = assets::LoadTemplate(path))
        return loaded;
    // An empty result stays empty in the map, so the next call tries again.
    Ref<Object>& made = generated[std::string(path)];
    if (!made)
        made = Generate(path);
    return made;
}

Component* layouts::AddPart(Object& row, const ComponentType& type)
{
    Ref<Object>& made = generated[std::string(type.info->name)];
    if (!made)
        made = Build(GenerateRow(type));
    // The generated row is only a pattern that later calls use again, so each part is a clone of
    // it.
    const Ref<Object> part = world::Clone(*made, &row);
    for (Component* component : part->GetComponents())
        if (component->GetType().info == type.info)
            return component;
    return &part->Add(type);
}

// A part whose fields belong to a record of whoever uses it is checked there.
static bool IsPartOfOthers(const std::string& path)
{
    LayoutBook& book = LayoutBook::Get();
    return std::ranges::any_of(book.GetPaths(),
        [&](const std::string& other) { return other != path && book.FindLayout(other)->Mentions(NameOf(path)); });
}

std::vector<std::string> layouts::Check()
{
    LayoutProblems problems;
    problems.checksBinding = true;
    // Each path has its own Guard: a LayoutError is noted and the next layout is still checked.
    // The return inside leaves only this one step.
    for (const std::string& path : LayoutBook::Get().GetPaths())
        problems.Guard([&] {
            const LayoutLine& first = *LayoutBook::Get().FindLayout(path);
            const LayoutNode node = LayoutNode::ResolveTemplate(first);
            if (!node.type && node.attributes.components.empty() && IsPartOfOthers(path))
                return;
            LayoutBuilder builder(problems);
            builder.Build(first);
            CheckLayout(builder.GetTop(), path.starts_with("GUI/Test/"), problems);
        });
    return problems.lines;
}

void layouts::ForgetAll()
{
    // The paths are needed to clear the asset cache, so this comes before the list is emptied.
    for (const std::string& path : loaded)
        assets::Forget(path);
    loaded.clear();
    generated.clear();
    LayoutBook::Get().Forget();
}

void layouts::ReloadChanged()
{
    if (loaded.empty() || LayoutBook::Get().GetNewestTime() == newestTime)
        return;
    // Forgetting comes first, so that whoever loads a layout in answer to onChanged gets the new
    // one.
    ForgetAll();
    onChanged.Raise();
}
