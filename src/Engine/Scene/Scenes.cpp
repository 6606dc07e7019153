/*
 * Collects wishes to change scenes and fulfils them at one point of the frame. LoadAsync and
 * UnloadUnused merely queue an AsyncOp and hand it out; ChangeScenes opens the scenes in the order
 * asked, then unloads, and marks each operation done after its work. Progress therefore jumps from
 * 0 to 1.
 */
#include "Engine/Scene/Scenes.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/FrameSteps.h"
#include "Engine/Scene/World.h"
#include "Engine/Scene/WorldAccess.h"

#include <utility>

static std::string currentScene;
static std::vector<std::pair<std::string, std::shared_ptr<AsyncOp>>> asked;
static std::vector<std::shared_ptr<AsyncOp>> unloading;

static std::string PathOf(std::string_view name) { return "Scenes/" + std::string(name); }

bool scenes::Exists(std::string_view name) { return assets::Exists(PathOf(name)); }
const std::string& scenes::Current() { return currentScene; }

void scenes::Load(std::string_view name)
{
    if (!LoadAsync(name))
        enginelog::Error("There is no scene " + std::string(name));
}

std::shared_ptr<AsyncOp> scenes::LoadAsync(std::string_view name)
{
    if (!Exists(name))
        return nullptr;
    return asked.emplace_back(name, std::make_shared<AsyncOp>()).second;
}

std::shared_ptr<AsyncOp> scenes::UnloadUnused() { return unloading.emplace_back(std::make_shared<AsyncOp>()); }

static void Finish(AsyncOp& operation)
{
    operation.progress = 1;
    operation.isDone = true;
}

static void Open(const std::string& name)
{
    const Ref<Object> scene = assets::LoadTemplate(PathOf(name));
    const std::vector<Object*> old = world::Roots();
    for (Object* root : old)
        if (!root->keepAcrossScenes)
            world::DestroyNow(root);
    // Set before Activate, so that callbacks of the new scene already see its name.
    currentScene = name;
    if (!scene)
        return;
    // The template's own top object is not copied; its children become the roots. They are
    // switched on together once all copies exist.
    const std::vector<Object*> made =
        WorldAccess::Copy({scene->GetChildren().begin(), scene->GetChildren().end()}, nullptr, false);
    WorldAccess::Activate(made);
}

void frame_steps::ChangeScenes()
{
    // Scenes asked for by callbacks during Open land in the emptied list and wait for the next
    // call.
    for (const auto& [name, operation] : std::exchange(asked, {})) {
        Open(name);
        Finish(*operation);
    }
    // One unloading serves all requests, including those made while the scenes above were opened.
    if (!unloading.empty())
        assets::UnloadUnused();
    for (const auto& operation : std::exchange(unloading, {}))
        Finish(*operation);
}

void frame_steps::DropScenes()
{
    asked.clear();
    unloading.clear();
    currentScene.clear();
}
